namespace Client;

/// <summary>The head of the battle log: when and where.</summary>
public partial class UI_Item_MailBattleLogTitle_SubView
{
    private const int DateText = 200503, ClockText = 200504, PlaceText = 200505;

    /// <param name="time">In seconds since 1970.</param>
    /// <param name="position">As players read positions.</param>
    public void Refresh(long time, (int X, int Y) position)
    {
        var (at, (x, y)) = (ServerTimeModule.Instance.ConvertToUTCTime(time), position);
        m_lbl_date_LanguageText.text = $"{Text(DateText, at.Month, at.Day)} {Text(ClockText, $"{at.Hour:d2}", $"{at.Minute:d2}", $"{at.Second:d2}")}";
        m_UI_Model_Link.SetLinkText(Text(PlaceText, x, y));
        m_UI_Model_Link.SetPos(x, y);
        m_UI_Model_Link.RegisterPosJumpEvent(UI.s_emailBattleLog.Close);
    }
}
