namespace Client;

/// <summary>A round command button.</summary>
public partial class UI_Model_CommandBtn_SubView
{
    /// <summary>Replaces its icon and what a tap does.</summary>
    public void Offer(string icon, Action action)
    {
        ClientUtils.LoadSprite(m_btn_noTextButton_PolygonImage, icon);
        m_btn_noTextButton_GameButton.OnOrder(action);
    }
}
