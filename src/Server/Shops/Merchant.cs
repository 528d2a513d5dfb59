/*
 * Keeps one saved visit per player for a travelling shop and lets the player buy from it and
 * restock it. Requests reach the visit through VisitTo, which creates it, or moves it on once its
 * stay is over. Notice is the hub: it fills empty shelves, saves the visit, schedules the next
 * change and builds the message, so entering, building the inn, buying and restocking all end
 * there. Take and Restock depend on it, since they refuse while the shelves are empty.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using SQLite;

namespace Server;

/// <summary>The merchant's present visit to a player, or else his next. The id is the player's.</summary>
[Table("merchant_visits")]
internal sealed class MerchantVisit : KeyedRow
{
    public long ArrivalTime { get; set; }

    /// <summary>
    /// Restocks made during this visit. A later visit is a new object that starts at 0, so its
    /// first restock is free again.
    /// </summary>
    public int Refreshes { get; set; }

    /// <summary>A <see cref="ShopData"/> with the goods; empty until the player has seen him.</summary>
    public byte[] Shelves { get; set; } = [];
}

/// <summary>
/// Visits a city that has an inn, by a fixed timetable. Visits are worked out when somebody asks, so an absence replays nothing.
/// </summary>
internal static class Merchant
{
    private const uint Shop = (uint)ShopType.KShopTypeMystery;
    private const string ComesOrGoes = "merchant";

    [Entry(EntryOrder.Shops)]
    public static IMessage[] OnEntry(Turn turn, Player player) => [Notice(turn, player)];

    [OnDeed]
    public static void OnInnBuilt(Turn turn, Player player, Deed deed)
    {
        if (deed is { Kind: DeedKind.Built, Subject: (long)EnumCityBuildingType.CourierStation })
            Tell(turn, player.Id);
    }

    /// <summary>
    /// Runs at the moments that Notice schedules. For a player who is away it does nothing, so the
    /// chain of schedules rests until another notice is built, as OnEntry does.
    /// </summary>
    [Due(ComesOrGoes)]
    public static void Tell(Turn turn, long playerId)
    {
        if (turn.World.IsPlaying(playerId) && turn.PlayerOf(playerId) is var player)
            turn.Push(player, Notice(turn, player));
    }

    /// <summary>Takes packs off the shelf, and returns what one holds.</summary>
    public static ShopBaseItemData Take(Turn turn, Player player, ShopBasicDefine row, uint count)
    {
        var visit = Present(turn, player);
        var shelves = ShopData.Parser.ParseFrom(visit.Shelves);
        var goods = shelves.Items.FirstOrDefault(each => each.Id == row.id) ?? throw new Refusal(ErrorCode.KEcshopItemNotExist);
        // The count is raised in the parsed copy, and a refusal throws before that copy reaches
        // Shelves. With astrict 5 and 3 already bought, 2 more pass and 3 more are refused.
        Refusal.Unless((goods.BuyCount += count) <= row.astrict, ErrorCode.KEcshopItemCountNotEnough);
        visit.Shelves = shelves.ToByteArray();
        turn.Push(player, Notice(turn, player));
        return goods;
    }

    public static void Restock(Turn turn, Player player)
    {
        var visit = Present(turn, player);
        Refusal.Unless(visit.Refreshes < Terms(turn).num, ErrorCode.KEcshopRefreshCountNotEnough);
        // The first restock costs nothing but counts towards the limit: with num 3, one is free
        // and two are paid.
        if (visit.Refreshes > 0)
            turn.Pay(player, Goods.Gems(ShopRules.RefreshPrice(Terms(turn), visit.Refreshes)));
        (visit.Refreshes, visit.Shelves) = (visit.Refreshes + 1, Draw(turn));
        turn.Push(player, Notice(turn, player));
    }

    [Gm("merchant", "brings the merchant to the inn now")]
    public static void Call(Turn turn, Player player, GmWords words)
    {
        Refusal.Unless(HasInn(turn, player), ErrorCode.KEcpmInvalidCommand);
        // The fresh visit has empty shelves and no restocks, so the notice that follows unpacks
        // new goods.
        turn.Save(new MerchantVisit { Id = player.Id, ArrivalTime = turn.Now });
        Tell(turn, player.Id);
    }

    private static ShopTypeDefine Terms(Turn turn) => turn.Tables.Get<ShopTypeDefine>((int)Shop);

    private static bool HasInn(Turn turn, Player player) =>
        Building.Of(turn, player).Exists(building => building is { Kind: EnumCityBuildingType.CourierStation, Level: > 0 });

    /// <summary>Null for a city that has never had an inn.</summary>
    private static MerchantVisit? VisitTo(Turn turn, Player player)
    {
        var terms = Terms(turn);
        if (turn.Find<MerchantVisit>(player.Id) is not { } visit)
        {
            // The inn is looked for only when there is no visit yet. Once one is saved, the
            // timetable runs on without another look at the building.
            if (!HasInn(turn, player))
                return null;
            turn.Save(visit = new MerchantVisit { Id = player.Id, ArrivalTime = turn.Now + terms.time });
        }

        var (sinceLeaving, round) = (turn.Now - visit.ArrivalTime - terms.exist_time, (long)terms.exist_time + terms.cooling_time);
        if (sinceLeaving < 0)
            return visit;

        // Skips whole rounds to the first visit that is not yet over. With arrival 1000, a stay of
        // 100 and a cooling time of 300, a question at 1499 gives 399 / 400 = 0 and so arrival
        // 1400, which is still running; at 1500 it gives 1 and so arrival 1800.
        var next = new MerchantVisit { Id = player.Id, ArrivalTime = visit.ArrivalTime + (((sinceLeaving / round) + 1) * round) };
        turn.Save(next);
        return next;
    }

    /// <summary>
    /// Shelves are filled only after the arrival, and VisitTo replaces a finished visit with an
    /// empty one, so goods on the shelves prove that he is here.
    /// </summary>
    private static MerchantVisit Present(Turn turn, Player player) =>
        VisitTo(turn, player) is { Shelves.Length: > 0 } visit ? visit : throw new Refusal(ErrorCode.KEcshopUnknown);

    /// <summary>Also saves the visit, unpacks his goods if he has just come, and sees to the next notice.</summary>
    private static MsgGS2CLShopNotice Notice(Turn turn, Player player)
    {
        // The client counts from the time of arrival, so one that lies ahead is not told.
        var shop = new ShopData { ShopType = Shop, ParamEx = Any.Pack(new MysticalShopParam()) };
        if (VisitTo(turn, player) is not { } visit)
            return new MsgGS2CLShopNotice { ShopData = shop };

        var isHere = visit.ArrivalTime <= turn.Now;
        if (isHere)
        {
            shop.IsFirstOpen = visit.Shelves.Length == 0;
            if (shop.IsFirstOpen)
                visit.Shelves = Draw(turn);
            shop.MergeFrom(visit.Shelves);
            // Goods whose table row is gone are left out of the message but stay in the saved
            // shelves. ToList completes the query before Remove changes the collection that it
            // reads.
            foreach (var dropped in shop.Items.Where(goods => turn.Tables.Find<ShopBasicDefine>((int)goods.Id) == null).ToList())
                shop.Items.Remove(dropped);
            shop.RefreshCount = (uint)visit.Refreshes;
            shop.ParamEx = Any.Pack(new MysticalShopParam { ShowTime = (ulong)visit.ArrivalTime });
        }

        turn.Save(visit);
        // The next change is his departure if he is here, otherwise his arrival. At the very
        // second of departure VisitTo already yields the following visit.
        turn.Schedule(ComesOrGoes, player.Id, visit.ArrivalTime + (isHere ? Terms(turn).exist_time : 0));
        return new MsgGS2CLShopNotice { ShopData = shop };
    }

    private static byte[] Draw(Turn turn)
    {
        var shelves = new ShopData();
        foreach (var (group, places) in Terms(turn).commodity_num.Select(Amount.Parse))
        {
            var left = turn.Tables.All<ShopBasicDefine>().Where(row => row.shop_type == Shop && row.group == group).ToList();
            // A chosen row leaves the list, so one group's draw cannot repeat it, and a group with
            // fewer rows than places simply fills fewer.
            for (var place = 0; place < places && left.Count > 0; place++)
            {
                var row = Pick(turn.Dice, left, left.ConvertAll(each => each.prob));
                left.Remove(row);
                shelves.Items.Add(new ShopBaseItemData
                {
                    Id = (uint)row.id,
                    GroupId = (uint)group,
                    Num = (uint)Pick(turn.Dice, row.num, row.num_weight),
                    Discount = (uint)Pick(turn.Dice, row.discount, row.discount_weight),
                });
            }
        }

        return shelves.ToByteArray();
    }

    /// <summary>
    /// Picks by weight: the ticket is lowered by each weight until it falls below zero. With
    /// weights 10, 30 and 60, ticket 35 becomes 25 and then -5, which picks the second choice. A
    /// weight of 0 is never picked, and the weights need a sum above 0, or no index is found and
    /// the lookup throws.
    /// </summary>
    private static T Pick<T>(Random dice, List<T> choices, List<int> weights)
    {
        var ticket = dice.Next(weights.Sum());
        return choices[weights.FindIndex(weight => (ticket -= weight) < 0)];
    }
}
