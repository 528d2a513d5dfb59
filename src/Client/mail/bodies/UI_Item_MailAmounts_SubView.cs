namespace Client;

/// <summary>A row of currencies with their amounts: a caravan's load, or what a building has cost.</summary>
public partial class UI_Item_MailAmounts_SubView
{
    public void Refresh(IEnumerable<TransportResourceInfo> load) => Refresh(load.Select(goods => ((int)goods.resourceTypeId, goods.load)));

    public void Refresh(IEnumerable<(int Currency, long Amount)> amounts)
    {
        var shown = amounts.Where(each => each.Amount > 0 && Data.Find<CurrencyDefine>(each.Currency) != null).ToList();
        m_UI_Item_AssistanceRes.Repeat(shown.Count, (cell, i) =>
        {
            ClientUtils.LoadSprite(cell.m_img_icon_PolygonImage, Data.Get<CurrencyDefine>(shown[i].Currency).iconID);
            cell.m_lbl_languageText_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(shown[i].Amount);
        });
    }
}
