namespace Client;

/// <summary>
/// The commands at the foot of a map object's pop-up, as a group of one, two or three. The window shows the one that it needs.
/// </summary>
public partial class UI_Item_WorldObjectPopBtns_SubView
{
    /// <summary>Of the three, the first two.</summary>
    public void SetAttackFightActive()
    {
        m_UI_Model_3gbtn1.SetVisible(true);
        m_UI_Model_3gbtn2.SetVisible(true);
        m_UI_Model_3gbtn3.SetVisible(false);
    }
}
