using Protomsg;

namespace Client;

/// <summary>An offer of the VIP store: locked, on sale or sold out.</summary>
public partial class UI_Item_VipStoreItem_SubView
{
    private const int RequiresText = 800120, LeftText = 800121;

    public void SetInfo(StoreItemBaseData goods, Action buy)
    {
        var item = Data.Find<ItemDefine>(goods.ItemId);
        m_pl_item.Refresh(item, isRegisterListener: true);
        m_lbl_itemName_LanguageText.text = item == null ? "" : ItemTips.NameOf(item);
        m_img_cutOff.Show(goods.Discount);

        var least = goods.Restrict is [(int)ShopBuyLimitType.VipLv, var level, ..] ? level : 0;
        var isLocked = Proxy<PlayerProxy>().VipLevel < least;
        m_lbl_vipLimit_LanguageText.SetVisible(isLocked);
        m_lbl_vipLimit_LanguageText.Set(RequiresText, least);
        m_pl_buy.SetVisible(!isLocked);
        m_lbl_itemCount_LanguageText.Set(LeftText, ClientUtils.FormatComma(goods.RemainCount));
        m_lbl_itemSoldOut_LanguageText.SetVisible(goods.IsBuy);
        m_btn_buy.SetVisible(!goods.IsBuy);
        m_btn_buy.ShowPrice(goods);
        m_btn_buy.m_btn_languageButton_GameButton.OnOrder(buy);
    }
}
