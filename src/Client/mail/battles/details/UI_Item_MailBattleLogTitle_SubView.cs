namespace Client;

/// <summary>The head of the battle log: when and where.</summary>
public partial class UI_Item_MailBattleLogTitle_SubView
{
    private const int PlaceText = 200505;

    /// <param name="time">In seconds since 1970.</param>
    /// <param name="position">As players read positions.</param>
    public void Refresh(long time, (int X, int Y) position)
    {
        var (x, y) = position;
        m_lbl_date_LanguageText.text = Dates.DayOfYearAndSecond(ServerTimeModule.Instance.ConvertToUTCTime(time));
        m_UI_Model_Link.SetLinkText(Text(PlaceText, x, y));
        m_UI_Model_Link.SetPos(x, y);
        m_UI_Model_Link.RegisterPosJumpEvent(UI.s_emailBattleLog.Close);
    }
}
