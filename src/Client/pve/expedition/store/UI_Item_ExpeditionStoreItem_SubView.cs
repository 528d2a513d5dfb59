namespace Client;

/// <summary>One offer of the medal store: goods, or a hero's emblems.</summary>
public partial class UI_Item_ExpeditionStoreItem_SubView
{
    private const int LeftText = 805031;

    /// <summary>The row of the goods; 0 for emblems.</summary>
    public int ItemID { get; private set; }

    public void RefreshItem(int id, bool isSoldOut)
    {
        ItemID = id;
        if (Data.Find<ExpeditionShopDefine>(id) is not { } goods || Data.Find<ItemDefine>(goods.itemID) is not { } item)
            return;

        m_UI_Model_Item.Refresh(item, goods.number, isRegisterListener: true);
        m_UI_Model_Item.SetGray(isSoldOut);
        m_btn_buy.SetVisible(!isSoldOut);
        m_lbl_soldOut_LanguageText.SetVisible(isSoldOut);
        m_btn_buy.SetText(ClientUtils.FormatComma(goods.price));
    }

    /// <param name="itemId">The emblem.</param>
    /// <param name="price">In medals.</param>
    /// <param name="left">How many can still be bought; null for any number.</param>
    public void RefreshHead(int itemId, int price, long? left)
    {
        if (Data.Find<ItemDefine>(itemId) is not { } item)
            return;

        m_UI_Model_Item.Refresh(item, isRegisterListener: true);
        m_btn_buy.SetText(ClientUtils.FormatComma(price));
        m_lbl_lastNum_LanguageText.SetVisible(left != null);
        m_lbl_lastNum_LanguageText.Set(LeftText, ClientUtils.FormatComma(left ?? 0));
        m_UI_Model_Item.SetGray(left == 0);
        m_btn_buy.SetEnabled(left != 0);
    }

    public void OnBuy(Action buy)
    {
        m_btn_buy.RemoveAllClickEvent();
        m_btn_buy.OnClick(buy);
    }
}
