namespace Client;

/// <summary>The four resources that a battle has brought.</summary>
public partial class UI_Item_MailWarRes_SubView
{
    /// <param name="plunder">The amounts.</param>
    /// <param name="none">Stands for an amount of 0.</param>
    public void Refresh(Plunder plunder, string none = "-")
    {
        Show(m_UI_Model_ResourcesFood, plunder.Food);
        Show(m_UI_Model_ResourcesWood, plunder.Wood);
        Show(m_UI_Model_ResourcesStone, plunder.Stone);
        Show(m_UI_Model_ResourcesGold, plunder.Gold);

        void Show(UI_Model_ResourcesConsume_SubView cell, long amount) =>
            cell.m_lbl_languageText_LanguageText.text = amount == 0 ? none : HotfixUtil.CurrencyFormatByLanguage(amount);
    }
}
