namespace Client;

/// <summary>What something costs the alliance in one of its currencies.</summary>
public partial class UI_Model_GuildRes_SubView
{
    /// <summary>Nothing is shown for a cost of 0.</summary>
    public void setNum(long num, bool isEnough)
    {
        this.SetVisible(num > 0);
        m_lbl_resnum_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(num);
        m_lbl_resnum_LanguageText.ShowPrice(isEnough, Color.Black);
    }
}
