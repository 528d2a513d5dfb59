/*
 * Offers goods from the role's expedition data and emblems of three heroes, and buys them by
 * requests to ExpeditionProxy. An order passes RequireMedals and then Buy, which notes it in a
 * queue. Answers come back through Listen, and a successful purchase or restock redraws the store
 * from the role's data with Refresh. The first emblem waits for an answer of its own, which also
 * sets the HeroShowcase to its first hero.
 */
using SprotoType;

namespace Client;

/// <summary>Sells goods and emblems of heroes for campaign medals.</summary>
public sealed class UI_Win_ExpeditionStoreMediator(SceneObject go) : WindowMediator<UI_Win_ExpeditionStoreView>(go)
{
    private const int TooFewMedals = 805046, RestocksText = 805032, LimitedHelp = 6001;
    /// <summary>
    /// Sent as the type of an order. With Head the itemId is the number of the offer, 1 to 3; with
    /// Goods it is the id of the row.
    /// </summary>
    private const long Head = 1, Goods = 2;

    /// <summary>The goods that have been ordered, the oldest first, and 0 for an emblem; each answer is for one of them.</summary>
    private readonly Queue<int> m_curBuyItemIDs = [];
    private UI_Item_ExpeditionStoreItem_SubView[] m_shopItems = [];
    private HeroShowcase m_showcase = null!;
    /// <summary>
    /// Stays 0 until the answer about the limited hero arrives. LimitedHead looks the row up at
    /// each use, so it follows this id.
    /// </summary>
    private int m_curHead1Id;

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    private static RoleInfoEntity Role => Proxy<PlayerProxy>().CurrentRoleInfo;

    private static List<int> Prices => Data.Config.refreshPrice;

    private static int Restocks => (int)(Role.expedition?.refreshCount ?? 0);

    private ExpeditionHeadDefine? LimitedHead => Data.Find<ExpeditionHeadDefine>(m_curHead1Id);

    public override void WinClose() => m_showcase.Stop();

    protected override void Listen()
    {
        OnRaw(Shop_GetLimitHeroInfo.TagName, note =>
        {
            if (note.Body is Shop_GetLimitHeroInfo.response answer)
                OnGetLimitHeroInfo(answer);
        });
        OnRaw(Shop_BuyExpeditionStore.TagName, note =>
        {
            if (note.Body is Shop_BuyExpeditionStore.response answer)
                OnBought(answer.result);
        });
        OnRaw(Shop_RefreshExpeditionStore.TagName, note =>
        {
            if (note.Body is Shop_RefreshExpeditionStore.response { result: true })
                Refresh();
        });
    }

    protected override void InitData()
    {
        m_shopItems =
        [
            view.m_pl_storeItem1, view.m_pl_storeItem2, view.m_pl_storeItem3, view.m_pl_storeItem4, view.m_pl_storeItem5, view.m_pl_storeItem6,
        ];
        // The hero comes after item and price in heroHead2, but after item, price and limit in
        // heroHead3, hence the indexes 2 and 3. The function reads LimitedHead on each call, so
        // the first id becomes right once the answer is in.
        m_showcase = new(view, () => [LimitedHead?.heroID ?? 0, Data.Config.heroHead2[2], Data.Config.heroHead3[3]]);
        view.m_pl_commodity1.SetVisible(false);
        Refresh();
        // Without an Answerer nothing is asked, and the showcase begins at index 1, past the
        // limited hero. Otherwise it stands still until OnGetLimitHeroInfo calls ShowFirst.
        if (Expedition.Answerer == null)
            m_showcase.Turn(1);
        else
            Expedition.Ask(new Shop_GetLimitHeroInfo.request());
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.m_btn_close_GameButton.OnClick(Close);
        view.m_btn_info_GameButton.OnClick(() =>
            HelpTip.CreateTip(LimitedHelp, view.m_btn_info_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
        view.m_btn_left_GameButton.OnClick(() => m_showcase.Turn(-1));
        view.m_btn_right_GameButton.OnClick(() => m_showcase.Turn(1));
        view.m_btn_Free.OnClick(Restock);
        view.m_btn_refresh.OnClick(() =>
        {
            // The price is handed over as a function, which gives null once the restocks are used
            // up. Restock checks the same limit itself, since the free button calls it directly.
            GemSpending.Ask(() => Restocks < Prices.Count ? Prices[Restocks] : null, Restock);
        });
    }

    private static void Restock()
    {
        if (Restocks < Prices.Count)
            Expedition.Ask(new Shop_RefreshExpeditionStore.request());
    }

    private void Refresh()
    {
        RefreshItems();
        RefreshHead2And3();
        RefreshRefreshTimes();
        view.m_pl_conquerorMedal.SetRes(EnumCurrencyType.conquerorMedal, Role.expeditionCoin);
        view.m_pl_gem.SetRes(EnumCurrencyType.denar, Proxy<PlayerProxy>().GetAllGemNum(0));
    }

    private void RefreshItems()
    {
        // Sorting by id makes the slots independent of the order in which Values yields the
        // offers.
        var goods = (Role.expedition?.shopItem?.Values.AsEnumerable() ?? []).OrderBy(offer => offer.itemId).ToList();
        m_shopItems.Fill(goods.Count, (slot, index) =>
        {
            var id = (int)goods[index].itemId;
            slot.RefreshItem(id, isSoldOut: goods[index].buyCount > 0);
            slot.OnBuy(() => SendBuyItemMsg(id));
        });
    }

    private void RefreshHead2And3()
    {
        if (Data.Config.heroHead2 is [var second, var secondPrice, ..])
            Offer(view.m_pl_commodity2, 2, second, secondPrice, left: null);
        // More bought than the limit gives 0, not a negative number: limit 10 and headCount 12
        // leave Max(0, -2) = 0, for which RefreshHead greys the emblem and disables its button.
        if (Data.Config.heroHead3 is [var third, var thirdPrice, var limit, ..])
            Offer(view.m_pl_commodity3, 3, third, thirdPrice, Math.Max(0, limit - (Role.expedition?.headCount ?? 0)));
    }

    private void Offer(UI_Item_ExpeditionStoreItem_SubView slot, int offer, int item, int price, long? left)
    {
        slot.RefreshHead(item, price, left);
        // Runs again with each Refresh. OnBuy removes the former handler first, so one click does
        // not place several orders.
        slot.OnBuy(() =>
        {
            if (RequireMedals(price))
                Buy(new Shop_BuyExpeditionStore.request { type = Head, itemId = offer }, goods: 0);
        });
    }

    private void OnGetLimitHeroInfo(Shop_GetLimitHeroInfo.response answer)
    {
        m_curHead1Id = (int)answer.id;
        // An id without a row leaves the first offer hidden, as InitData set it, and the showcase
        // is not started from here.
        if (LimitedHead is not { } head)
            return;

        view.m_pl_commodity1.SetVisible(true);
        Offer(view.m_pl_commodity1, 1, head.itemID, head.price, left: null);
        view.m_lbl_time_LanguageText.CountDownTo(answer.nextRefreshTime);
        m_showcase.ShowFirst();
    }

    private void SendBuyItemMsg(int id)
    {
        if (Data.Find<ExpeditionShopDefine>(id) is { } goods && RequireMedals(goods.price))
            Buy(new Shop_BuyExpeditionStore.request { type = Goods, itemId = id }, id);
    }

    private void Buy(Shop_BuyExpeditionStore.request order, int goods)
    {
        if (!Expedition.RequireOpen())
            return;

        // Only an order that passed RequireOpen takes a place in the queue, and it does so before
        // the request goes out, so that its answer finds it there.
        m_curBuyItemIDs.Enqueue(goods);
        Expedition.Ask(order);
    }

    private void OnBought(bool isSold)
    {
        // A refused order leaves the queue too; otherwise the next answer would be matched with
        // the wrong goods.
        m_curBuyItemIDs.TryDequeue(out var id);
        if (!isSold)
            return;

        Refresh();
        // The slot is sought after Refresh by the id that it holds now. Emblems, queued as 0, and
        // goods that no slot holds any more have no flight.
        if (id != 0 && Array.Find(m_shopItems, slot => slot.ItemID == id) is { } slot)
            Global<GlobalEffectMediator>().FlyItemEffect(Data.Get<ExpeditionShopDefine>(id).itemID, 1, slot.m_UI_Model_Item.m_root_RectTransform);
    }

    private static bool RequireMedals(int price)
    {
        if (Role.expeditionCoin < price)
            Tip.CreateTip(TooFewMedals, Tip.TipStyle.Top).Show();
        return Role.expeditionCoin >= price;
    }

    private void RefreshRefreshTimes()
    {
        var (count, done) = (Prices.Count, Restocks);
        view.m_lbl_refreshNum_LanguageText.Set(RestocksText, Math.Max(0, count - done), count);
        // After the last restock the last price stays. With prices 0, 50, 100 and 3 restocks done,
        // the index is Min(3, 2) = 2, so 100 is shown on a disabled button. The list must hold at
        // least one price.
        var price = Prices[Math.Min(done, count - 1)];
        view.m_btn_Free.SetVisible(price == 0);
        view.m_btn_refresh.SetVisible(price != 0);
        view.m_btn_refresh.SetNum(ClientUtils.FormatComma(price));
        view.m_btn_refresh.m_lbl_line2_LanguageText.Color = Proxy<PlayerProxy>().GetAllGemNum(0) < price ? RS.red : Color.White;
        view.m_btn_refresh.Enable(done < count);
    }
}
