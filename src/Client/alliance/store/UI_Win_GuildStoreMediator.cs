/*
 * Runs the shop window, whose two pages share one list, one shelf and one count input: buying with
 * merit and restocking with the alliance's funds. m_isRestocking decides on purse, price, listed
 * goods and button. Stock is requested on focus and after each successful order; OnStock stores it
 * and RefreshAllView rebuilds the list, keeping the chosen item while it is still listed. An order
 * passes its conditions, then perhaps a question, and is sent through OneMore.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance's shop: members buy from its stock with their merit, and officers restock it from the alliance's funds.</summary>
public sealed class UI_Win_GuildStoreMediator(SceneObject go) : WindowMediator<UI_Win_GuildStoreView>(go)
{
    private const int ShopTitle = 730253, RestockTitle = 733111, OwnedText = 145021, InStockText = 733107;
    private const int NoAllianceText = 732029, MeritShortText = 733101, StockShortText = 733102, MissingRightText = 730136;
    private const int FundsShortText = 732015;
    private const int QuestionText = 101210, QuestionTitle = 300075, BoughtOneText = 300073, BoughtText = 733104, RestockedText = 733109;
    private const int MeritTip = 4020, FundsTip = 4021;

    private bool m_isRestocking;
    /// <summary>
    /// An itemType, or 0 when nothing is chosen.
    /// </summary>
    private int m_curSelectedItemId;

    /// <summary>The item for which the count has been entered.</summary>
    private int m_countedItem;

    /// <summary>What was chosen has been sold out, perhaps to an ally in this very moment, and the next goods have taken its place.</summary>
    private bool m_isUnaskedChoice;

    /// <summary>
    /// The list's callbacks read this by index, so it must be replaced before the list is filled.
    /// </summary>
    private List<GuildStoreListViewData> m_listViewData = [];

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    private UI_Item_ItemShelf_SubView Shelf => view.m_pl_mes;

    private int Count => Shelf.m_pl_input.Count;

    /// <summary>
    /// The selection holds an itemType and is used as the key here, so the shop's table has to be
    /// keyed by itemType.
    /// </summary>
    private AllianceShopItemDefine? Selected => Data.Find<AllianceShopItemDefine>(m_curSelectedItemId);

    /// <summary>What the page pays with: the player's merit, or the alliance's funds.</summary>
    private long Purse => m_isRestocking
        ? Alliance.Store.GetStoreResCount(GuildCurrencyType.KGuildCurrencyTypeGuildPoint)
        : Proxy<PlayerProxy>().PersonalGuildPoint;

    /// <summary>
    /// Members buy and restock while the window is in the background, so the stock is asked for
    /// again at each focus.
    /// </summary>
    public override void WinFocus() => AskForStock();

    protected override void Listen()
    {
        On<MsgGS2CLGuildShopItemListNotice>(notice => OnStock(notice.ItemList));
        On<MsgGS2CLGuildShopBuyItemListReply>(reply =>
        {
            // The waiting sign goes before the error check, so a failed reply does not leave it
            // standing.
            view.m_pl_wait.SetVisible(false);
            if (reply.ErrorCode != 0)
                return;

            // The funds are set before the list is rebuilt, so that prices are judged against the
            // new amount.
            Alliance.Store.UpdateStoreResCount(GuildCurrencyType.KGuildCurrencyTypeGuildPoint, (long)reply.GuildScore);
            OnStock(reply.ItemList);
        });
        // Either command can change the purse. Title and price are redrawn, but the list is left
        // alone.
        On([CmdConstant.AllianceStoreUpdate, CmdConstant.UpdateCurrency], RefreshTitle);
    }

    /// <summary>
    /// Brings the funds for the restocking page, whose figure stays hidden until the depot is
    /// known.
    /// </summary>
    protected override void InitData() => Alliance.SendQueryStoreRequest();

    protected override void BindUIData()
    {
        // The stock can be known from the last visit.
        Shelf.m_pl_input.Changed += OnEditViewCurNumChanged;
        // With the stock known from before, its goods are shown at once while the new request is
        // under way.
        view.m_pl_wait.SetVisible(!Alliance.Store.IsStockKnown);
        ShowPage(isRestocking: false);
    }

    protected override void BindUIEvent()
    {
        view.m_bg.setCloseHandle(Close);
        view.m_bg.AddPageListener(0, isOn => OnTab(isOn, isRestocking: false));
        view.m_bg.AddPageListener(1, isOn => OnTab(isOn, isRestocking: true));
        view.m_bg.ActivePage(0);
        view.m_btn_buy.OnOrder(OnClickBtnBuy);
        view.m_btn_stock.OnOrder(OnClickBtnStock);
        Explain(view.m_btn_info1_GameButton, MeritTip);
        Explain(view.m_btn_info2_GameButton, FundsTip);
    }

    private static void Explain(GameButton button, int row) =>
        button.OnClick(() => HelpTip.CreateTip(row, button.Object).SetStyle(HelpTipData.Style.arrowUp).Show());

    private static void AskForStock() => Send(new MsgCL2GSGuildShopBuyItemListRequest());

    private static long StockOf(int itemId) => Alliance.Store.GetStoreItemCountByItemType(itemId);

    /// <summary>
    /// The list is not rewound, because this also runs while the player is browsing. A null stock
    /// empties the shelves and still counts as known, so the buying page then shows as sold out.
    /// </summary>
    private void OnStock(GuildShopItemAllInfo? stock)
    {
        Alliance.Store.SetStoreItems(stock);
        RefreshAllView(rewind: false);
    }

    /// <summary>
    /// Ignores tabs being switched off and the page that is already shown, so activating page 0 at
    /// the start does not build it a second time.
    /// </summary>
    private void OnTab(bool isOn, bool isRestocking)
    {
        if (isOn && isRestocking != m_isRestocking)
            ShowPage(isRestocking);
    }

    /// <summary>
    /// Zeroing the choice makes the refresh pick the page's first goods without marking them as
    /// unasked, and zeroing the counted item makes the count start at 1.
    /// </summary>
    private void ShowPage(bool isRestocking)
    {
        (m_isRestocking, m_curSelectedItemId, m_countedItem) = (isRestocking, 0, 0);
        RefreshAllView(rewind: true);
    }

    private void RefreshAllView(bool rewind)
    {
        RefreshTitle();

        // The buying page lists goods in stock, the restocking page all of them. Before the stock
        // is known the list is empty.
        m_listViewData = Alliance.Store.IsStockKnown
            ? GuildStoreListViewData.Read(row => m_isRestocking || StockOf(row.itemType) > 0) : [];
        var goods = m_listViewData.SelectMany(row => row.Items).Select(row => row.itemType).ToList();
        // The right side is read before either field is set. If item 7 was chosen and just 3 and 9
        // are left, the choice becomes 3 and counts as unasked; coming from 0 it does not. Without
        // any goods the choice is 0.
        if (!goods.Contains(m_curSelectedItemId))
            (m_isUnaskedChoice, m_curSelectedItemId) = (m_curSelectedItemId != 0, goods.FirstOrDefault());
        var rows = new ListView.FuncTab
        {
            GetSelfPrefabsSize = true,
            ItemEnter = ItemEnter,
            GetItemPrefabName = item => TemplateOf(m_listViewData[item.index]),
        };
        view.m_sv_list_ListView.Fill(m_listViewData.Count, rows, rewind);
        OnItemSelected();
    }

    /// <summary>
    /// The title must be tested first, because a title row has no items either and would pass for
    /// an empty section.
    /// </summary>
    private static string TemplateOf(GuildStoreListViewData row) => row.IsTitle ? UI_Item_GuildStoreLineView.VIEW_NAME
        : row.Items.Length == 0 ? UI_Item_GuildStoreEmptyView.VIEW_NAME : UI_Item_GuildStoreView.VIEW_NAME;

    /// <summary>
    /// A row for an empty section needs no filling, as its template already says all.
    /// </summary>
    private void ItemEnter(ListView.ListItem item)
    {
        var row = m_listViewData[item.index];
        if (row.IsTitle)
            item.go.ViewAs<UI_Item_GuildStoreLineView>().m_lbl_Text_LanguageText.Set(row.Title);
        else if (row.Items.Length > 0)
            item.go.ViewAs<UI_Item_GuildStoreView>().Cells.Fill(row.Items.Length, (cell, i) => FillCell(cell, row.Items[i].itemType));
    }

    private void FillCell(UI_Model_Item_SubView cell, int itemId)
    {
        // On the restocking page the cell is given 0 instead of the stock.
        cell.Refresh(Data.Find<ItemDefine>(itemId), m_isRestocking ? 0 : StockOf(itemId), isSelect: itemId == m_curSelectedItemId);
        cell.m_btn_animButton_GameButton.OnClick(() =>
        {
            (m_isUnaskedChoice, m_curSelectedItemId) = (false, itemId);
            // The cells are drawn again so that the mark moves from the old choice to the new one.
            view.m_sv_list_ListView.ForceRefresh();
            OnItemSelected();
        });
    }

    private void RefreshTitle()
    {
        view.m_bg.setWindowTitle(Text(m_isRestocking ? RestockTitle : ShopTitle));
        view.m_pl_title1.SetVisible(!m_isRestocking);
        view.m_pl_title2.SetVisible(m_isRestocking);
        view.m_btn_buy.SetVisible(!m_isRestocking);
        view.m_btn_stock.SetVisible(m_isRestocking);
        view.m_lbl_num2_LanguageText.SetVisible(Alliance.Store.IsDepotKnown);
        (m_isRestocking ? view.m_lbl_num2_LanguageText : view.m_lbl_num1_LanguageText).text = ClientUtils.FormatComma(Purse);
        // The purse may have changed, so whether the price can be paid is judged again.
        OnEditViewCurNumChanged();
    }

    private void OnItemSelected()
    {
        Shelf.m_pl_detail_PolygonImage.SetVisible(Selected != null);

        // Shelves of which nothing is known yet are not sold out.
        view.m_pl_soldOut.SetVisible(Selected == null && Alliance.Store.IsStockKnown);
        // Without a choice, or without a definition of the item, the count and the counted item
        // stay as they are.
        if (Selected is not { itemType: var itemId } || Data.Find<ItemDefine>(itemId) is not { } item)
            return;

        Shelf.ShowDetail(item);
        if (m_isRestocking)
            Shelf.m_lbl_own_num_LanguageText.Set(InStockText, ClientUtils.FormatComma(StockOf(itemId)));
        else
            Shelf.m_lbl_own_num_LanguageText.Set(OwnedText, ClientUtils.FormatComma(Proxy<BagProxy>().GetItemNum(itemId)));

        // The stock also changes while the player enters a count.
        ShowCount(itemId == m_countedItem ? Count : 1);
        // Set after the comparison above, which needs the previous item. A count of 5 entered for
        // item 7 thus survives a refresh, while choosing item 9 starts at 1.
        m_countedItem = itemId;
    }

    /// <summary>
    /// Buying is limited by the stock, restocking by the general limit of the input.
    /// </summary>
    private void ShowCount(int count) =>
        Shelf.m_pl_input.Show(count, m_isRestocking ? UI_Item_CountInput_SubView.InputLimit : StockOf(m_curSelectedItemId));

    /// <summary>Whoever has entered a number has got it. A tap in haste must not add the single piece that is offered now.</summary>
    private void BeginAnew(int itemId, int count)
    {
        // The player may have chosen another item while the request was under way, and that item's
        // count must not be reset.
        if (m_curSelectedItemId == itemId)
            ShowCount(1);
        // A new object equals nothing the button stood for before. A count of 1 needs none, since
        // the offer stays the same.
        if (count > 1)
            (m_isRestocking ? view.m_btn_stock : view.m_btn_buy).StandsFor = new object();
    }

    /// <summary>
    /// The count is widened before multiplying: 100,000 pieces at 30,000 make 3,000,000,000, which
    /// an int cannot hold.
    /// </summary>
    private long CostOf(AllianceShopItemDefine goods) => (long)Count * (m_isRestocking ? goods.stockPrice : goods.sellingPrice);

    /// <summary>
    /// Runs when the count changes and with each refresh of the title. Without a choice the button
    /// keeps its last price.
    /// </summary>
    private void OnEditViewCurNumChanged()
    {
        if (Selected is not { } goods)
            return;

        var cost = CostOf(goods);
        (m_isRestocking ? view.m_btn_stock : view.m_btn_buy).ShowPrice(cost, Purse >= cost);
    }

    /// <summary>Whether nothing stands in the way; otherwise the player is told what does.</summary>
    private bool Passes(params ReadOnlySpan<(bool IsMet, int Fault)> conditions)
    {
        // Reports the first unmet condition and stops, so the caller's order decides which tip is
        // seen. The conditions themselves have all been evaluated by then.
        foreach (var (isMet, fault) in conditions)
        {
            if (isMet)
                continue;

            Tip.CreateTip(fault, Tip.TipStyle.Middle).Show();
            return false;
        }

        return true;
    }

    private void OnClickBtnBuy()
    {
        if (Selected is not { } goods || Data.Find<ItemDefine>(goods.itemType) is not { } item)
            return;

        // Count and cost are read once, so the question and the request agree even if the input
        // changes while the question is open.
        var (count, cost) = (Count, CostOf(goods));
        // ShowLeft is asked after the conditions have passed, with the same item and count that
        // Buy gives to OneMore; if it returns true, no order is made here.
        if (!Passes(
            (Alliance.HasJoinGuild(), NoAllianceText), (Purse >= cost, MeritShortText),
            (StockOf(goods.itemType) >= count, StockShortText)) || ShowLeft((item.item_id, count)))
            return;

        // An unasked choice brings up the question even if the player has switched it off, since
        // the item under the finger was not the one chosen.
        if (!m_isUnaskedChoice && !PersonalSettings.IsOn(EnumClientSettingType.AllianceItemPurchaseConfirm))
        {
            Buy(item, count);
            return;
        }

        var question = Text(QuestionText, ClientUtils.FormatComma(cost), count, ItemTips.NameOf(item));
        Alert.CreateAlert(question, Text(QuestionTitle)).SetLeftButton().SetRightButton()
            .SetCurrencyRemind(isHidden =>
            {
                if (isHidden)
                    PersonalSettings.SwitchOff(EnumClientSettingType.AllianceItemPurchaseConfirm);
                // Confirming makes the item a deliberate choice, so the mark is cleared. If
                // another item has been selected meanwhile, its mark stays.
                m_isUnaskedChoice &= m_curSelectedItemId != item.item_id;
                Buy(item, count);
            }, cost, EnumCurrencyType.individualPoints).Show();
    }

    /// <summary>
    /// OneMore returns an action, and the brackets at its end run it. The missed callback shows the
    /// tip, without the flying item or a new request for stock.
    /// </summary>
    private void Buy(ItemDefine item, int count)
    {
        var request = new MsgCL2GSGuildShopBuyItemRequest { ShopItemId = (uint)item.item_id, Count = (ulong)count };
        OneMore((item.item_id, count), () => Request<MsgGS2CLGuildShopBuyItemReply>(request, reply =>
        {
            if (reply.ErrorCode != 0)
                return;

            BeginAnew(item.item_id, count);
            Tell();
            Global<GlobalEffectMediator>().FlyItemEffect(item.item_id, count, Shelf.m_pl_item.m_root_RectTransform);
            // The reply is not used to change the stock, so the new numbers have to be asked for.
            AskForStock();
        }, missed: _ => Tell()), count)();

        void Tell()
        {
            var name = ItemTips.NameOf(item);
            Tip.CreateTip(count == 1 ? Text(BoughtOneText, name) : Text(BoughtText, name, count)).Show();
        }
    }

    /// <summary>
    /// Unlike buying, this asks no question and does not check the stock, which it adds to. It
    /// requires the right to restock, which is checked before the funds.
    /// </summary>
    private void OnClickBtnStock()
    {
        if (Selected is not { } goods || Data.Find<ItemDefine>(goods.itemType) is not { } item)
            return;

        var count = Count;
        if (!Passes(
            (Alliance.HasJoinGuild(), NoAllianceText), (Alliance.CheckIsR45(Proxy<PlayerProxy>().Rid), MissingRightText),
            (Purse >= CostOf(goods), FundsShortText)))
            return;

        var request = new MsgCL2GSGuildShopAddItemRequest { ShopItemId = (uint)goods.itemType, Count = (ulong)count };
        // The request is built first, because it also serves as the key for ShowLeft and OneMore.
        if (ShowLeft(request))
            return;

        OneMore(request, () => Request<MsgGS2CLGuildShopAddItemReply>(request, reply =>
        {
            if (reply.ErrorCode != 0)
                return;

            BeginAnew(item.item_id, count);
            Tell();
        }, missed: _ => Tell()), count)();

        void Tell()
        {
            Tip.CreateTip(RestockedText, ItemTips.NameOf(item), count).Show();
            // Restocking spends the alliance's funds and fills its shelves, so both depot and
            // stock are asked for again, on the missed path too.
            Alliance.SendQueryStoreRequest();
            AskForStock();
        }
    }
}
