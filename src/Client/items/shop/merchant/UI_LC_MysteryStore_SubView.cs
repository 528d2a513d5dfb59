namespace Client;

/// <summary>A shelf of the merchant, with its title and up to four packs.</summary>
public partial class UI_LC_MysteryStore_SubView
{
    /// <summary>A group's title has the id that follows this one by the group's number.</summary>
    private const int Titles = 787004;

    public void OnRefreshItem(List<StoreItemBaseData> goods)
    {
        m_lbl_lineText_LanguageText.Set(Titles + (goods is [var first, ..] ? first.GroupType : 1));
        new[] { m_img_shoping1, m_img_shoping2, m_img_shoping3, m_img_shoping4 }.Fill(goods.Count, (slot, i) =>
            slot.OnRefreshItem(goods[i]));
    }
}
