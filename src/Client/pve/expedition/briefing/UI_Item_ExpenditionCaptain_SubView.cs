namespace Client;

/// <summary>The captain of an enemy in a stage's briefing.</summary>
public partial class UI_Item_ExpenditionCaptain_SubView
{
    public void Show(int heroId, int level, Action clicked)
    {
        m_UI_Model_CaptainHead.SetHero(heroId, level);
        m_btn_btn_GameButton.OnClick(clicked);
    }
}
