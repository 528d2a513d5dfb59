namespace Client;

/// <summary>What something costs the alliance in one of its currencies.</summary>
public partial class UI_Model_GuildRes_SubView
{
    /// <summary>In red if the storehouse does not cover it; nothing is not shown.</summary>
    public void setNum(int amount, bool isEnough)
    {
        this.SetVisible(amount > 0);
        m_lbl_resnum_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(amount);
        m_lbl_resnum_LanguageText.Color = isEnough ? Color.Black : Color.Red;
    }
}
