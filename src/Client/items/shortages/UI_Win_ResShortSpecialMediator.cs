/*
 * Shows what a cost still lacks in resources and in one item, and closes once neither is lacking.
 * BindUIData reads the opening numbers, fills both panels and takes out one that has nothing to
 * show. Later changes of currency or bag items run Refresh, which counts anew.
 */
using Protomsg;

namespace Client;

/// <summary>The shortage of a cost that needs an item too. Opened with food, wood, stone, gold, the item's id and its count.</summary>
public sealed class UI_Win_ResShortSpecialMediator(SceneObject go) : WindowMediator<UI_Win_ResShortSpecialView>(go)
{
    private const int ItemIdAt = 4, ItemCountAt = 5;
    private const int CountText = 145048, SpendText = 300072;

    private ItemDefine? m_item;
    private long m_needed;

    /// <summary>
    /// An item that the data doesn't know counts as not missing, so its panel is left out and the
    /// resources alone decide when the window closes.
    /// </summary>
    private long MissingItems => m_item == null ? 0 : Math.Max(0, m_needed - Proxy<BagProxy>().GetItemNum(m_item.item_id));

    protected override void Listen() => On([CmdConstant.UpdateCurrency, CmdConstant.ItemInfoChange], Refresh);

    protected override void BindUIData()
    {
        var cost = OpenData<long[]>();
        (m_item, m_needed) = (Data.Find<ItemDefine>((int)cost[ItemIdAt]), cost[ItemCountAt]);
        view.m_pl_res.Show(cost);
        view.m_UI_Model_Item.Refresh(m_item, isRegisterListener: true);
        view.m_lbl_item_name_LanguageText.text = m_item == null ? "" : ItemTips.NameOf(m_item);
        ShowMissingItems();
        if (view.m_pl_res.IsCovered)
            Omit(view.m_pl_res.m_root_RectTransform);
        if (MissingItems == 0)
            Omit(view.m_pl_item);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_btn_bug.OnClick(AskToBuy);
    }

    /// <summary>
    /// Called only while the window is filled: a panel that is covered later keeps its place, and
    /// its height is taken off just once.
    /// </summary>
    private void Omit(Engine.UI.RectTransform panel)
    {
        panel.SetVisible(false);
        view.m_UI_Model_Window_TypeMid.m_root_RectTransform.Height -= panel.Height;
    }

    private void Refresh()
    {
        view.m_pl_res.Refresh();
        ShowMissingItems();
        if (view.m_pl_res.IsCovered && MissingItems == 0)
            Close();
    }

    private void ShowMissingItems()
    {
        var (missing, price) = (MissingItems, m_item?.price_gem ?? 0);
        view.m_lbl_item_Stockedup_LanguageText.SetVisible(missing == 0);
        view.m_lbl_item_count_LanguageText.SetVisible(missing > 0);
        view.m_lbl_item_count_LanguageText.Set(CountText, ClientUtils.FormatComma(missing));
        view.m_btn_bug.SetVisible(missing > 0 && price > 0);
        view.m_btn_bug.ShowGems(missing * price);
    }

    private void AskToBuy()
    {
        // The button shows only while items are missing, which needs a known item. The count is
        // fixed here so that the purchase matches the price in the question.
        var (item, count) = (m_item!, MissingItems);
        var price = count * item.price_gem;
        Alert.CreateAlert(Text(SpendText, ClientUtils.FormatComma(price))).SetLeftButton().SetRightButton(InTurn(item, Buy)).Show();

        void Buy()
        {
            // With 5 asked about and only 3 still missing, nothing is bought; with 7 missing, the
            // 5 are.
            if (MissingItems >= count && !Proxy<CurrencyProxy>().ShortOfDenar(price))
                Request<MsgGS2CLItemBuyReply>(() => Proxy<BagProxy>().BuyItem(item.item_id, count));
        }
    }
}
