/*
 * Checks what can be bought, with gems in the shops and with purchases reported by the store, and
 * what follows from it: gifts, supplies, funds, login runs, larger training batches and gift
 * codes. Store purchases go through Buy, which reaches the server without the player's connection;
 * everything else is asked as a client would. Tests restart the server or move its clock between
 * steps to show that limits and timetables are stored. A refusal is often proved by comparing the
 * notices on entering before and after.
 */
using System.Text.Json.Nodes;
using static Protomsg.ErrorCode;
using static Protomsg.RechargeMallType;

namespace Server.Tests;

public class ShopTests : WorldTest
{
    private const long Day = TimeSpan.SecondsPerDay;
    /// <summary>
    /// Keys of PriceDefine; Buy looks up the recharge_id that the store would report.
    /// </summary>
    private const int FirstPurchase = 1, SmallBundle = 2, LargeBundle = 3, Bargain = 11, Granary = 21, HalfPriceMine = 23, Fund = 25;
    private const int Gems = 31, MasonsGift = 41, ChestOfVip0 = 50, ChestOfVip2 = 52;

    /// <summary>
    /// Number of the latest order. It grows with refused purchases too, so a test can ask about the
    /// last order and the one before it.
    /// </summary>
    private long _orders;

    /// <summary>
    /// The cases end at different checks. For offer 2004, a count of uint.MaxValue is an invalid
    /// parameter, while 9999 passes that check and fails for lack of resources.
    /// </summary>
    [Theory]
    [InlineData(2, 2001, 0, KEcgeneralInvalidParameter)]
    [InlineData(2, 2004, uint.MaxValue, KEcgeneralInvalidParameter)]
    [InlineData(2, 2004, 9999, KEcgeneralNotEnoughResource)]
    [InlineData(2, 3001, 1, KEcshopItemNotExist)]
    [InlineData(1, 1001, 1, KEcshopUnknown)]
    [InlineData(3, 3002, 31, KEcshopItemCountNotEnough)]
    [InlineData(3, 3003, 1, KEcvipLvNotEnough)]
    public void A_refused_order_changes_nothing(uint shop, uint offer, uint count, ErrorCode code)
    {
        var player = Enter();
        var before = player.Notices.ToArray();

        Assert.Equal(code, player.CodeOf(new MsgCL2GSShopBuyItemRequest { Type = shop, Id = offer, Count = count }));

        Assert.Equal(before, Enter().Notices);
    }

    [Fact]
    public void The_market_takes_the_price_of_a_hot_fix_from_the_moment_it_is_installed()
    {
        const int Pack = 101030002;
        Gm(Enter(), "give gems 1000");
        // Read after the gift, because a new player already owns some gems; only the difference
        // counts.
        var gems = Server.Run(turn => turn.PlayerOf(1).Gems);

        // The hot fix changes the table's text, row by row and column by column, and the world is
        // opened again with it. Two packs at the new price of 7 must cost 14.
        Server.Reopen(HotfixOf(typeof(ItemDefine), (rows, columns) =>
            rows.Single(row => row[columns.IndexOf(nameof(ItemDefine.item_id))] == $"{Pack}")[columns.IndexOf(nameof(ItemDefine.price_gem))] = "7"));
        Enter().Ask<MsgGS2CLItemBuyReply>(new MsgCL2GSItemBuyRequest { Id = Pack, Count = 2 });

        Assert.Equal(gems - 14, Server.Run(turn => turn.PlayerOf(1).Gems));
    }

    [Fact]
    public void No_offer_of_any_shop_is_free()
    {
        Assert.All(Tables.All<ShopBasicDefine>(), row =>
        {
            var price = ShopRules.PriceOf(Tables.Get<ItemDefine>(row.item), row.currency_type);
            // Tests a single piece at the largest discount of the offer. DefaultIfEmpty supplies 0
            // where an offer has no discounts, since Max fails on an empty sequence of numbers.
            Assert.True(ShopRules.PackPrice(1, row.discount.DefaultIfEmpty().Max(), price) > 0, $"Offer {row.id}");
        });
    }

    [Fact]
    public void Gems_cannot_be_bought_with_gems()
    {
        var player = Enter();
        var packs = Tables.All<ItemDefine>()
            .Where(item => item is { type: (int)ItemType.KItemTypeResource, subType: (int)CurrencyType.KCurrencyTypeEmoney }).ToList();

        // Assert.All passes on an empty list, so the list is checked first.
        Assert.NotEmpty(packs);
        Assert.All(packs, pack => Assert.Equal(
            KEcshopItemNotExist, player.CodeOf(new MsgCL2GSItemBuyAndUseRequest { Id = (uint)pack.item_id, Count = 1 })));
    }

    [Fact]
    public void Every_product_can_be_bought_by_somebody_and_each_bundle_sends_its_gift()
    {
        var player = Enter();
        // Opens what is tied to rank, an item or an alliance. The town hall is then set to the
        // level of each timed pack in turn, as those packs go on sale when their level is reached.
        Gm(player, "give vip 100000", "give 305200000 1", "alliance OAK");
        Assert.True(Buy(FirstPurchase));
        Gm(player, [.. Tables.All<RechargeLimitTimeBagDefine>().Select(pack => $"townhall {pack.data1}")]);

        Assert.All(Tables.All<RechargeSaleDefine>(), bundle => Assert.True(Buy(bundle.price)));
        Assert.All(
            Tables.All<PriceDefine>().Where(row => (RechargeType)row.recharge_type is not (RechargeType.KRechargeTypeFirst
                or RechargeType.KRechargeTypeValuable)),
            row => Assert.True(Buy(row.id)));

        // One gift waits for each sale bundle and each daily special; the other products bought
        // here must add none.
        var bundles = Tables.All<RechargeSaleDefine>().Count + Tables.All<RechargeDailySpecialDefine>().Count;
        Assert.Equal(bundles, Server.Run(turn => Gifts.Waiting(turn, turn.PlayerOf(1)).Count));
    }

    [Fact]
    public void The_gift_of_an_offer_that_was_bought_without_an_alliance_waits_for_one()
    {
        var player = Enter();
        Assert.True(Buy(FirstPurchase) && Buy(SmallBundle));
        // The orders run one after another as the sequence is read. Joining the first alliance
        // brings the gift out, leaving removes it, and a second alliance does not receive it
        // again.
        Assert.Equal([1, 0, 0], new[] { "alliance OAK", "alliance leave", "alliance ELM" }.Select(order =>
        {
            Gm(player, order);
            return Server.Run(turn => turn.Db.Table<Gift>().Count());
        }));
    }

    [Fact]
    public void A_timed_pack_waits_for_a_player_whose_computer_sleeps()
    {
        var player = Enter();
        // Prepares the city so that the upgrade is accepted. The upgrade is what brings the pack:
        // a player without it is refused, as the case of Gems and MasonsGift below shows.
        Gm(player, "townhall 5", "build 6 6", "build 13 5", "give food 999999", "give wood 999999", "give stone 999999");
        Assert.Equal(default, player.CodeOf(new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = 1 }));

        Clock.Sleep(Day);
        // The first sign of life after a day of silence; the pack must still be on sale then.
        player.Ping();
        Enter();

        Assert.True(Buy(MasonsGift));
    }

    /// <summary>
    /// In the first four cases a product is refused because it was bought already. In the others a
    /// harmless purchase of gems comes first, and the refused product is one whose conditions a new
    /// player does not meet.
    /// </summary>
    [Theory]
    [InlineData(FirstPurchase, FirstPurchase)]
    [InlineData(SmallBundle, SmallBundle)]
    [InlineData(Bargain, Bargain)]
    [InlineData(ChestOfVip0, ChestOfVip0)]
    [InlineData(Gems, LargeBundle)]
    [InlineData(Gems, Fund)]
    [InlineData(Gems, ChestOfVip2)]
    [InlineData(Gems, HalfPriceMine)]
    [InlineData(Gems, MasonsGift)]
    public void What_is_not_on_sale_is_not_granted_also_after_a_restart(int bought, int refused)
    {
        Enter();
        Assert.True(Buy(bought));
        Restart();
        // Taken after the restart, so that the comparison covers the refused purchase alone.
        var before = Enter().Notices.ToArray();

        Assert.False(Buy(refused));

        Assert.Equal(before, Enter().Notices);
    }

    [Fact]
    public void Purchases_without_a_link_are_there_on_entering_and_two_in_one_second_differ()
    {
        var before = Enter().Notice<MsgGS2CLPlayerBaseNotice>();
        // Cuts the connection, so both purchases arrive while the player is away.
        Restart();

        Assert.True(Buy(Gems) && Buy(Gems));

        var player = Enter();
        var after = player.Notice<MsgGS2CLPlayerBaseNotice>();
        Assert.Equal((400ul, 210ul), (after.Payemoney - before.Payemoney, after.Emoney - before.Emoney));
        // Both purchases fall into the same second by the clock. The second is dated one second
        // later, which keeps them apart, and the newer time stands first in the list.
        Assert.Equal((ulong)Clock.Seconds + 1, Entries(player, KRechargeMallTypeGem).First().BuyTime);
    }

    [Fact]
    public void A_purchase_that_breaks_off_is_refused()
    {
        Enter();
        // Without its table the purchase fails while being carried out. It has to end as a plain
        // refusal, and a new order must succeed once the table is back.
        Server.Run(turn => turn.Db.Execute("alter table offers rename to lost"));

        Assert.False(Buy(Gems));

        Server.Run(turn => turn.Db.Execute("alter table lost rename to offers"));
        Assert.True(Buy(Gems));
    }

    [Fact]
    public void The_store_can_ask_later_which_orders_were_delivered()
    {
        Enter();
        Assert.Equal((true, false), (Buy(FirstPurchase), Buy(FirstPurchase)));
        Restart();

        // The first order was delivered, the second was refused as a repeat. The restart shows
        // that the answer comes from the file and not from memory.
        Assert.Equal((true, false), (Server.HasDelivered(_orders - 1), Server.HasDelivered(_orders)));
    }

    [Fact]
    public void Supplies_come_once_on_each_of_their_days_and_an_extension_adds_to_them()
    {
        Enter();
        Assert.True(Buy(Granary) && Buy(Granary));
        var claim = new MsgCL2GSRechargeReceiveSupplyRequest { Id = 1 };

        // Each purchase covers 7 days and the second is added to the first, so 14 days can be
        // claimed, each of them once. The restart at the end of a round moves on by a day; the
        // fifteenth day finds nothing.
        for (var day = 0; day < 14; day++, Restart(Day))
        {
            var player = Enter();
            Assert.Equal((default, KEcrechargeAlreadyReceived), (player.CodeOf(claim), player.CodeOf(claim)));
        }

        Assert.Equal(KEcrechargeNoFund, Enter().CodeOf(claim));
    }

    [Fact]
    public void Fund_and_road_pay_only_what_is_due_and_once()
    {
        var player = Enter();
        var (step, road) = (new MsgCL2GSRechargeReceiveFundRequest { Id = 1 }, new MsgCL2GSRechargeReceiveRiseRequest());
        Assert.Equal(KEcrechargeNoFund, player.CodeOf(step));
        Gm(player, "give vip 300", $"purchase {Fund}", $"purchase {FirstPurchase}", $"purchase {Gems}");
        // The fund is owned now, but its first step waits for a higher town hall, and the road
        // needs more points than these purchases gave.
        Assert.Equal((KEcrechargeCastleLevel, KEcrechargePointNotEnough), (player.CodeOf(step), player.CodeOf(road)));

        Gm(player, "townhall 4", $"purchase {SmallBundle}");

        Assert.Equal((default, KEcrechargeAlreadyReceived), (player.CodeOf(step), player.CodeOf(step)));
        // The small bundle has brought just enough points for one reward, so the second claim
        // lacks points again.
        Assert.Equal((default, KEcrechargePointNotEnough), (player.CodeOf(road), player.CodeOf(road)));

        // The second step has come with a later version.
        Server.Run(turn => turn.Db.Execute("delete from offers where Mall = ? and Key = 2", (int)KRechargeMallTypeGrowthFund));
        // The row of step 2 was deleted above, yet the step can be claimed once its level is
        // reached. The gap must not make the fund purchasable again either.
        Gm(player, "townhall 6");
        Assert.Equal(default, player.CodeOf(new MsgCL2GSRechargeReceiveFundRequest { Id = 2 }));
        Assert.False(Buy(Fund));
    }

    [Fact]
    public void A_missed_day_ends_the_run_of_logins()
    {
        // Each number is the time away before an entry: an entry on the same day starts the run at
        // 1, two following days make 2 and 3, and a skipped day starts again at 1.
        uint[] days = [.. new[] { 0, Day, Day, 2 * Day }.Select(away =>
        {
            Restart(away);
            return Enter().Notice<MsgGS2CLVipInfoNotice>().LoginDays;
        })];

        Assert.Equal([1u, 2, 3, 1], days);
    }

    [Fact]
    public void The_merchant_keeps_his_timetable_through_an_absence_and_restocks_five_times()
    {
        var terms = Tables.Get<ShopTypeDefine>(1);
        Gm(Enter(), "build 21", "give gems 750");
        // The first visit comes terms.time after the building stands, and each later one after a
        // stay and a pause. This is the start of the visit 100 rounds on; the long factor keeps
        // the product from overflowing an int.
        var arrival = Clock.Seconds + terms.time + (100L * (terms.exist_time + terms.cooling_time));
        // Opens the world 5 seconds into that visit.
        Restart(arrival + 5 - Clock.Seconds);

        var player = Enter();
        // Shop and gems are read before the refreshing, since each request replaces the notices.
        var shop = player.Notices.OfType<MsgGS2CLShopNotice>().Single(notice => notice.ShopData.ShopType == 1).ShopData;
        var gems = player.Notice<MsgGS2CLPlayerBaseNotice>().Emoney;
        var codes = Enumerable.Range(0, 6).Select(_ => player.CodeOf(new MsgCL2GSShopRefreshRequest { Type = 1 })).ToList();

        Assert.Equal((true, (ulong)arrival, 16), (shop.IsFirstOpen, shop.ParamEx.Unpack<MysticalShopParam>().ShowTime, shop.Items.Count));
        Assert.Equal([0, 0, 0, 0, 0, KEcshopRefreshCountNotEnough], codes);
        // Five refreshes cost 750 gems together, and the refused sixth costs nothing.
        Assert.Equal(gems - 750, Enter().Notice<MsgGS2CLPlayerBaseNotice>().Emoney);
    }

    [Fact]
    public void A_muster_roll_makes_one_batch_larger()
    {
        var player = Enter();
        Gm(player, "give food 999999", "give wood 999999", "give gems 99999", "give 502130001 1");
        var room = Server.Run(turn => Attributes.Sum(turn, turn.PlayerOf(1), TrainingRules.CapacityOf(1)));
        Assert.Equal(KEcarmyCount, Train(room + 1));

        Assert.Equal(default, player.CodeOf(new MsgCL2GSItemUseRequest { Id = 502130001, Count = 1 }));

        // The roll adds 500 to one batch. One soldier more than that is refused and leaves the
        // roll in place; a batch that fits without it does not use it, so room + 500 still passes.
        // After that even room + 1 is too many.
        Assert.Equal([KEcarmyCount, 0, 0, KEcarmyCount], new[] { room + 501, room, room + 500, room + 1 }.Select(Train));

        ErrorCode Train(long count) =>
            player.CodeOf(new MsgCL2GSInstantTrainRequest { Army = new() { ArmyId = 10101, Count = (ulong)count } });
    }

    [Fact]
    public void A_muster_roll_comes_back_with_the_batch_that_has_used_it_up()
    {
        const uint Roll = 502130001, LargeRoll = 502130002, Militia = 10101;
        var player = Enter();
        Gm(player, "guide", "give food 999999", $"give {Roll} 1", $"give {LargeRoll} 1");
        Use(Roll);
        Train(20);
        // Size of the extra, batches it still covers, and rolls in the bag. A batch of 20 fits
        // without the roll, while 21 needs it, so only cancelling the latter has something to give
        // back.
        Assert.Equal((500, 1, 0), Rolls());
        Cancel();
        Assert.Equal((500, 1, 0), Rolls());
        Train(21);
        Assert.Equal((500, 0, 0), Rolls());
        Cancel();
        Assert.Equal((500, 1, 0), Rolls());

        // One of another size has been taken up meanwhile.
        Train(21);
        // The larger roll now holds the place of the one that the running batch has used up. On
        // cancelling, the two cannot be merged, so the smaller returns to the bag as an item.
        Use(LargeRoll);
        Cancel();
        Assert.Equal((2000, 1, 1), Rolls());

        void Use(uint item) => Assert.Equal(default, player.CodeOf(new MsgCL2GSItemUseRequest { Id = item, Count = 1 }));

        void Train(ulong count) =>
            Assert.Equal(default, player.CodeOf(new MsgCL2GSTrainRequest { Army = new() { ArmyId = Militia, Count = count } }));

        void Cancel() => Assert.Equal(default, player.CodeOf(new MsgCL2GSCancelTrainRequest { ArmyId = Militia }));

        (long, long, long) Rolls() => Server.Run(turn => ExtraTraining.Of(turn, turn.PlayerOf(1)) is var extra
            ? (extra.Soldiers, extra.Batches, Bag.CountOf(turn, turn.PlayerOf(1), (int)Roll)) : default);
    }

    /// <summary>
    /// The accepted code shows that case and outer spaces do not matter. A wrong key, an unknown
    /// account and a stamp 601 seconds old share answer 1. An unknown code gives 2, and "a&amp;b=c"
    /// getting that far shows that its signature matched although the form escapes these
    /// characters.
    /// </summary>
    [Theory]
    [InlineData("the key", "7", "HearthFire ", 0, 0)]
    [InlineData("another", "7", "HEARTHFIRE", 0, 1)]
    [InlineData("the key", "8", "HEARTHFIRE", 0, 1)]
    [InlineData("the key", "7", "HEARTHFIRE", 601, 1)]
    [InlineData("the key", "7", "a&b=c", 0, 2)]
    public async Task A_gift_code_needs_the_key_an_account_and_the_time(string key, string account, string code, int age, int answer)
    {
        // The options count from the next start, so they are set before the restart.
        Options = Options with { GiftCodeKey = "the key" };
        Restart();
        Enter();
        var form = new Dictionary<string, string>
        {
            ["cmd"] = GiftCodeForm.Command,
            ["tessivid"] = account,
            ["code"] = code,
            ["timestamp"] = $"{Clock.Seconds - age}",
        };
        // Signed last, when the other fields are complete; a field changed afterwards would no
        // longer match.
        form["sign"] = GiftCodeForm.Signature(form, key);

        using var http = new HttpClient(new HttpClientHandler { UseProxy = false });
        var response = await http.PostAsync($"{Server.Site}/cdkey", new FormUrlEncodedContent(form), TestContext.Current.CancellationToken);

        var body = JsonNode.Parse(await response.Content.ReadAsStringAsync(TestContext.Current.CancellationToken))!;
        Assert.Equal(answer, (int)body["error"]!["code"]!);
        Assert.Equal(answer == 0 ? 1 : 0, Server.Run(turn => Bag.CountOf(turn, turn.PlayerOf(1), 101090100)));
    }

    /// <summary>
    /// By date, the sale starts on data1 and lasts data2 seconds: 172,800 are two days, so 31
    /// January ends on 2 February. Weeks end as Monday begins, and a sale asked about exactly then
    /// runs to the next Monday. December ends in the next year.
    /// </summary>
    [Theory]
    [InlineData(SaleTerm.Date, "2024-01-31 10:00", "2024-02-02")]
    [InlineData(SaleTerm.Week, "2026-03-08 23:59", "2026-03-09")]
    [InlineData(SaleTerm.Week, "2026-03-09 00:00", "2026-03-16")]
    [InlineData(SaleTerm.Month, "2026-12-31 12:00", "2027-01-01")]
    public void A_term_ends_at_midnight(SaleTerm term, string now, string end)
    {
        var sale = new RechargeSaleDefine { giftType = (int)term, data1 = "2024|1|31", data2 = 172_800 };

        Assert.Equal(Seconds(end + " 00:00"), OfferRules.EndOfSale(sale, Seconds(now)));

        // The added Z makes the time UTC, whatever the zone of the computer that runs the test.
        static long Seconds(string time) =>
            DateTimeOffset.Parse(time + "Z", System.Globalization.CultureInfo.InvariantCulture).ToUnixTimeSeconds();
    }

    private static IEnumerable<RechargeMallData> Entries(Caller player, RechargeMallType mall) =>
        player.Notice<MsgGS2CLRechargeMallListNotice>().DataList.Datas.Where(entry => entry.MallType == mall);

    /// <summary>
    /// Reports a purchase for player 1, the first to enter, under a fresh order number. False means
    /// that nothing was granted.
    /// </summary>
    private bool Buy(int price) => Server.Purchase(++_orders, 1, Tables.Get<PriceDefine>(price).recharge_id);
}
