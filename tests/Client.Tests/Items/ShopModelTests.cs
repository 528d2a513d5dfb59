/*
 * Checks the shop and recharge models without windows: table rows and server notices go in, and
 * the tests read the proxies' answers, the requests sent and the windows asked for. Merchant,
 * List, Report and Entry build the notices. List sends the full list of goods and Report a change
 * to one entry, so a test lists first and then reports step by step. The last test also runs the
 * payment SDK from login to purchase.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Protomsg;
using static Protomsg.RechargeMallType;

namespace Client.Tests;

public sealed class ShopModelTests : ModelTest
{
    private const int Food1K = 101030001;
    private const int Product = 900_007;

    private static StoreProxy Shops => Proxy<StoreProxy>();

    private static RechargeProxy Malls => Proxy<RechargeProxy>();

    [Fact]
    public void The_merchants_goods_are_replaced_and_shelved_and_he_leaves_on_time()
    {
        Merchant((1, 1));
        // The second visit replaces the first, so item 1 is gone. Goods are shelved by group and
        // sorted by id within it: 4 in group 1, 7 in group 2, then 5 and 9 in group 3.
        Merchant((9, 3), (4, 1), (5, 3), (7, 2));
        Assert.Equal(
            ["4", "7", "5 9"], Shops.GetMysteryStoreGoodses()!.Select(shelf => string.Join(' ', shelf.items.Select(goods => goods.ID))));
        Assert.Equal((false, true), (Shops.HasItemByItemId_MysteryStore(1), Shops.OpenMysteryStore()));

        // The merchant's five seconds are over. Opening him now returns false and asks for the
        // window that says he has gone.
        Wait(5);
        Assert.Equal((false, false), (Shops.OpenMysteryStore(), Shops.RefreshItemList_MysteryStore()));
        Assert.Equal([UI.s_mysteryStore, UI.s_mysteryStoreGone], Requested.Select(asked => asked.Window));
    }

    [Fact]
    public void A_purchase_needs_the_paid_gems_and_counts_only_when_the_server_agrees()
    {
        Merchant((1, 1));
        TipRemindProxy.HideRemindIgnoreTime(TipRemindProxy.StoreBuyRemind);
        var (goods, sold) = (Shops.GetMysteryStoreGoodses()![0].items[0], new List<int>());
        (Player.Denar, Player.PayDenar) = (100, 6);
        // Two packs at 5 gems less 30 % cost 7. The 6 paid gems are too few, and the 100 others do
        // not help.
        Assert.False(Shops.BuyItem_MysteryStore(goods, () => sold.Add(0)));

        Player.PayDenar = 7;
        // Has to follow the change, so that the currency model takes over the new balance before
        // the purchase.
        Proxy<CurrencyProxy>().UpdateCurrency();
        Shops.BuyItem_MysteryStore(goods, () => sold.Add(1));
        // Sent while the first purchase is unanswered, so it is dropped and its callback never
        // runs. The refusal then ends the first without a sale; the third is sent and confirmed,
        // which makes two requests and one sale.
        Shops.BuyItem_MysteryStore(goods, () => sold.Add(2));
        Receive(new MsgGS2CLShopBuyItemReply { Type = 1, ErrorCode = 203 });
        Wait(1);
        Shops.BuyItem_MysteryStore(goods, () => sold.Add(3));
        Receive(new MsgGS2CLShopBuyItemReply { Type = 1 });

        Assert.Equal([3], sold);
        Assert.Equal(2, Sent<MsgCL2GSShopBuyItemRequest>().Length);
    }

    [Fact]
    public void The_first_purchase_leads_along_the_stages_until_the_last()
    {
        // next_id links the stages: 1001 leads to 1002, which names no successor and is therefore
        // the last.
        Row(1001, new RechargeFirstDefine { id = 1001, next_id = 1002 });
        Row(1002, new RechargeFirstDefine { id = 1002, need_denar = 500 });
        List(Entry(KRechargeMallTypeFirst, 1001, entry => entry.Point = 900));
        Assert.Equal(1, Malls.GetTotalReddot());

        // Deleting the entry marks the first stage as done. The next stage can already be looked
        // up through next_id, before the server has sent an entry for it.
        Report(Entry(KRechargeMallTypeFirst, 1001, entry => entry.IsDelete = true));
        Assert.Equal((true, true, 0), (Malls.IsFirstRechargeDone(), Malls.TryGetCurRiseRoadCfg(out _), Malls.GetTotalReddot()));
        Report(Entry(KRechargeMallTypeRise, 1002, entry => entry.Point = 500));
        // Carries no points, and the 500 reported before must survive it. As 500 is what the stage
        // needs, the reminder stays at 1.
        Report(Entry(KRechargeMallTypeRise, 1002));
        Assert.Equal((500, 1), (Malls.GetCurRiseRoadPoint(), Malls.GetTotalReddot()));

        Report(Entry(KRechargeMallTypeRise, 1002, entry => entry.IsDelete = true));
        Assert.Null(Malls.GetRechargeDataByMallType((int)KRechargeMallTypeRise));
    }

    [Fact]
    public void Packs_on_sale_are_listed_by_their_end()
    {
        Row(1, new RechargeLimitTimeBagDefine { id = 1, limitTime = 3 });
        Row(2, new RechargeLimitTimeBagDefine { id = 2, limitTime = 1 });
        var now = (ulong)ServerNow;
        // Pack 1 has one period that ends in 90 seconds and one that ends now; the running one
        // counts. Pack 2 ends in 50 and so comes first, although it was listed second.
        List(
            Entry(KRechargeMallTypeLimitedTime, 1, entry => entry.TimeList.Add([new() { EndTime = now + 90 }, new() { EndTime = now }])),
            Entry(KRechargeMallTypeLimitedTime, 2, entry => entry.EndTime = now + 50));
        Assert.Equal([new(2, ServerNow + 50), new LimitTimePackageInfo(1, ServerNow + 90)], Malls.GetLimitTimePackageInfos());

        // Pack 1 now ends in 10 seconds, ahead of pack 2 with its 50, so the order turns round.
        Report(Entry(KRechargeMallTypeLimitedTime, 1, entry => entry.TimeList.Add(new RechargeTimeLimit { EndTime = now + 10 })));
        Assert.Equal([1, 2], Malls.GetLimitTimePackageInfos().Select(pack => pack.PackageId));
    }

    /// <summary>
    /// The step needs level 5. Below that it cannot be claimed and reminds of nothing; at level 5
    /// it counts 1 both before and after the fund is bought, and 0 once it has been received.
    /// </summary>
    [Fact]
    public void The_fund_reminds_until_it_is_bought_and_then_counts_what_is_due()
    {
        var step = Row(1, new RechargeFundDefine { id = 1, needLv = 5 });
        List(Entry(KRechargeMallTypeGrowthFund, 1));
        Malls.WatchChargePage((int)EnumRechargeListPageType.ChargeGrowing);
        Assert.Equal((0, EnumGrowthFundItemStatus.CantClaim), State());
        Player.Level = 5;
        // The level is set first, so that whatever reacts to the notification already reads 5.
        Notify(CmdConstant.UpdateMainRoleLevel);
        Assert.Equal((1, EnumGrowthFundItemStatus.CanClaimNotBuy), State());
        Report(Entry(KRechargeMallTypeGrowthFund, 1, entry => entry.BuyTimes = 1));
        Assert.Equal((1, EnumGrowthFundItemStatus.CanClaim), State());
        Report(Entry(KRechargeMallTypeGrowthFund, 1, entry => entry.IsReceived = true));
        Assert.Equal((0, EnumGrowthFundItemStatus.Claimed), State());

        (int, EnumGrowthFundItemStatus) State() => (Malls.GetGrowingReddotCount(), Malls.CheckGrowthFundItemStatus(step));
    }

    [Fact]
    public void A_paid_product_is_blocked_until_the_server_reports_it()
    {
        var price = Row(Product, new PriceDefine { id = Product, recharge_id = Product, price = "4.99", recharge_type = 4 });
        Row(1, new RechargeGemMallDefine { id = 1, price = Product });
        List(Entry(KRechargeMallTypeGem, 1));
        // Until the SDK has delivered its prices, a dash is shown instead of the table's price.
        Assert.Equal("-", Malls.GetPriceString(Product));
        var paid = 0;
        (StandInSdk.Current.Prices, StandInSdk.Current.Purchased) = (() => [price], (_, _, _) => ++paid > 0);
        StandInSdk.Current.Switches.BuysUnasked = true;
        var isLoggedIn = false;
        TessivSDK.shareInstance().ChangeGame((int)SystemLanguage.English);
        TessivLogin.shareInstance().AutoLogin((_, _) => isLoggedIn = true);
        // Login has to finish before the character is set and payment is initialized, and the test
        // goes on when the SDK's price has arrived.
        StepUntil(() => isLoggedIn);
        TessivSDK.shareInstance().setCharID($"{Rid}");
        TessivPayment.shareInstance().initialize(null);
        StepUntil(() => Malls.GetPriceString(Product).Contains("4.99"));
        // Listening starts after the setup, so that what is collected belongs to the purchases.
        var (tracked, shown) = (Listen(CmdConstant.EventTracking), Listen(CmdConstant.UpdateGemShopInfo));

        Buy();
        // The second tap must not reach the SDK, since the server has not yet reported the first
        // purchase. The five tracking events below come from the first tap alone.
        Buy();
        Assert.Equal(1, paid);
        Assert.Equal(
            ["initiated_checkout ", "Purchases USD|4.99", $"PurchasesID {Product}", "earn_virtual_currency USD|4.99", "Purchases499 "],
            tracked.Select(report => report.BodyAs<EventTrackingData>()).Select(report => $"{report.enumEventTracking} {report.value}"));

        // The server's report lifts the block, so the next tap pays a second time.
        Report(Entry(KRechargeMallTypeGem, 1, entry => entry.BuyTime = 1));
        Buy();
        Assert.Equal((2, 1), (paid, Assert.Single(shown).Body));

        void Buy()
        {
            Malls.CallSdkBuyByPcid($"{Product}", price.price);
            Step(10);
        }
    }

    /// <summary>
    /// Fields that fill does not set keep their protobuf defaults, 0 or false, and a report can
    /// carry those too.
    /// </summary>
    private static RechargeMallData Entry(RechargeMallType mall, uint id, Action<RechargeMallData>? fill = null)
    {
        var entry = new RechargeMallData { MallType = mall, GoodsId = id };
        fill?.Invoke(entry);
        return entry;
    }

    private static void List(params RechargeMallData[] entries) =>
        Receive(new MsgGS2CLRechargeMallListNotice { DataList = new() { Datas = { entries } } });

    private static void Report(RechargeMallData entry) => Receive(new MsgGS2CLRechargeSuccessNotice { Data = entry });

    /// <summary>He stays five seconds, and sells two packs of 5 paid gems each at 30 % off.</summary>
    private void Merchant(params (int Id, int Group)[] offers)
    {
        Row(1, new ShopTypeDefine { id = 1, exist_time = 5 });
        // The visit starts now, so with an exist_time of 5 it ends five seconds later.
        var visit = new MysticalShopParam { ShowTime = (ulong)ServerNow };
        var shop = new ShopData { ShopType = 1, ParamEx = new Any { Value = visit.ToByteString() } };
        foreach (var (id, group) in offers)
        {
            Row(id, new ShopBasicDefine { id = id, group = group, item = Food1K, currency_type = 9, astrict = 5 });
            shop.Items.Add(new ShopBaseItemData { Id = (uint)id, Num = 2, Discount = 30 });
        }

        Shops.CacheShopData(new MsgGS2CLShopNotice { ShopData = shop });
    }
}
