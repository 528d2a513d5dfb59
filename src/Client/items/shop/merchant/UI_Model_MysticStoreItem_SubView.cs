/*
 * Draws one offer and sells it through StoreProxy. A pack that is sold out turns grey and shows a
 * label in place of its button; otherwise a tap orders it, and Fly runs once the server has sold
 * it.
 */
namespace Client;

/// <summary>One pack on the merchant's shelf.</summary>
public partial class UI_Model_MysticStoreItem_SubView
{
    public void OnRefreshItem(StoreItemBaseData goods)
    {
        m_UI_Model_Item.Refresh(Data.Find<ItemDefine>(goods.ItemId), goods.Num, isRegisterListener: true);
        m_UI_Model_Item.SetGray(goods.IsBuy);
        m_img_cutBg.Show(goods.Discount);
        m_lbl_soldOut_LanguageText.SetVisible(goods.IsBuy);
        m_btn_buy.SetVisible(!goods.IsBuy);
        m_btn_buy.ShowPrice(goods);
        m_btn_buy.m_btn_languageButton_GameButton.OnOrder(() => Proxy<StoreProxy>().BuyItem_MysteryStore(goods, () => Fly(goods)));
    }

    private void Fly(StoreItemBaseData goods)
    {
        // The answer can come after this cell has been destroyed. There is then nothing to fly
        // from, and a tip tells of the purchase instead.
        if (gameObject.Exists())
            Proxy<StoreProxy>().PlayItemFlyAnim_MysteryStore(goods.ItemId, m_UI_Model_Item.m_root_RectTransform, (int)goods.Num);
        else
            ShopNews.ShowBought(Data.Get<ItemDefine>(goods.ItemId), goods.Num, m_UI_Model_Item.m_root_RectTransform);
    }
}
