namespace Client;

/// <summary>The row of an item that can be used or bought. <see cref="Show"/> clears it; the other calls each add one offer.</summary>
public partial class UI_Item_StandardUseItemView
{
    public const int BuyText = 300075, BuyAndUseText = 300097, CountText = 145048;

    private const int OwnedText = 110001;

    private ItemDefine m_item = null!;

    public UI_Model_Item_SubView Cell => m_UI_Item_Bag.m_UI_Model_Item;

    /// <param name="item">Gives name and picture.</param>
    /// <param name="content">What a chest would give here, which is described in its place.</param>
    public void Show(ItemDefine item, ItemDefine? content = null)
    {
        m_item = item;
        Cell.Refresh(item);
        m_lbl_itemName_LanguageText.text = ItemTips.NameOf(item);
        m_lbl_itemDesc_LanguageText.text = ItemTips.DescriptionOf(content ?? item);
        m_lbl_itemCount_LanguageText.text = "";
        m_UI_Model_Blue_big.SetVisible(false);
        m_UI_Model_Yellow.SetVisible(false);
        m_UI_Model_Green.SetVisible(false);
        m_pl_quick.SetVisible(false);
    }

    public void ShowOwned() =>
        m_lbl_itemCount_LanguageText.Set(OwnedText, ClientUtils.FormatComma(Proxy<BagProxy>().GetItemNum(m_item.item_id)));

    public void OfferUse(Action use)
    {
        ShowOwned();
        Offer(m_UI_Model_Blue_big, use);
    }

    public void OfferPurchase(int captionId, long gems, Action buy)
    {
        Offer(m_UI_Model_Yellow, buy);
        m_UI_Model_Yellow.SetText(Text(captionId));
        m_UI_Model_Yellow.ShowGems(gems);
    }

    /// <summary>The green button; disabled without an action.</summary>
    public void OfferGift(int captionId, Action? take)
    {
        m_UI_Model_Green.SetVisible(true);
        m_UI_Model_Green.OnClick(take);
        m_UI_Model_Green.SetText(Text(captionId));
        m_UI_Model_Green.Enable(take != null);
    }

    /// <summary>The bubble beside the button, which uses several at once.</summary>
    public void OfferBatch(long count, Action use)
    {
        m_pl_quick.SetVisible(true);
        m_UI_Model_StandardButton_MiniBlue.SetText(Text(CountText, count));
        Offer(m_UI_Model_StandardButton_MiniBlue, use);
    }

    private static void Offer(ButtonSubView button, Action? action)
    {
        button.SetVisible(true);
        button.m_btn_languageButton_GameButton.OnOrder(action);
    }
}
