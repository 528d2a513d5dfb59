/*
 * Tests using, buying and choosing items, speeding up work and gaining action points. xUnit builds
 * the class anew for each test, so each starts with the same bag and one building work in
 * progress, both made by the constructor. The request helpers send one message and hand back its
 * reply or error code, while State, Building and CountOf read the server's own state through
 * Server.Run, so that a test can compare what was told with what was kept.
 */
using Google.Protobuf;

namespace Server.Tests;

public sealed class ItemTests : WorldTest
{
    private const uint Food = 101030002, Chest = 102020001, SpeedChest = 202020001, GoldenKey = 502040002, Potion = 502080001;
    private const uint FiveMinutes = 201010013, BuildingHour = 201020004, TrainingHour = 201030004;
    private const int Barracks = 4, Hours = 3;

    private readonly Caller _player;

    public ItemTests()
    {
        _player = Enter();
        foreach (var id in new[] { Food, Chest, SpeedChest, GoldenKey, Potion, FiveMinutes, BuildingHour, TrainingHour })
            Gm(_player, $"give {id} 5");
        var work = new Work { Kind = WorkKind.Building, Queue = 1, Subject = Barracks };
        // Starting the work inside a turn, not by a request, makes it last exactly 3 × 3600 =
        // 10,800 seconds, on which the later sums rest.
        Server.Run(turn => TimedWork.Start(turn, turn.PlayerOf(1), work, Hours * 3600, Goods.None));
    }

    /// <summary>
    /// The text picks the request in A_refused_request_changes_nothing. A new row needs an arm
    /// there, since unmatched text falls through to FinishForFree, as "free at VIP 0" does.
    /// </summary>
    public static TheoryData<string, ErrorCode> Refusals => new()
    {
        { "none", ErrorCode.KEcgeneralInvalidParameter },
        { "minus one", ErrorCode.KEcgeneralInvalidParameter },
        { "more than held", ErrorCode.KEcgeneralNotEnoughItem },
        { "unknown item", ErrorCode.KEcitemNotExist },
        { "no effect", ErrorCode.KEcitemUnknown },
        { "no choice", ErrorCode.KEcgeneralInvalidParameter },
        { "choice near 2^63", ErrorCode.KEcgeneralInvalidParameter },
        { "other queue's item", ErrorCode.KEcgeneralInvalidParameter },
        { "kind that wraps", ErrorCode.KEcgeneralInvalidParameter },
        { "idle building", ErrorCode.KEcarmyBadWorkStatus },
        { "buy unpriced", ErrorCode.KEcshopItemNotExist },
        { "buy too dear", ErrorCode.KEcgeneralNotEnoughResource },
        { "buy so many that 32 bits wrap", ErrorCode.KEcgeneralNotEnoughResource },
        { "buy for an idle building", ErrorCode.KEcarmyBadWorkStatus },
        { "several, one lacking", ErrorCode.KEcgeneralNotEnoughItem },
        { "several, of the wrong kind", ErrorCode.KEcgeneralInvalidParameter },
        { "free at VIP 0", ErrorCode.KEcvipLvNotEnough },
    };

    /// <summary>
    /// The empty with makes a copy, so a later change of the player by the server does not alter a
    /// value held for comparison.
    /// </summary>
    private Player State => Server.Run(turn => turn.PlayerOf(1) with { });

    private Work Building => Server.Run(turn => TimedWork.Of(turn, turn.PlayerOf(1), WorkKind.Building).Single());

    [Theory]
    [MemberData(nameof(Refusals))]
    public void A_refused_request_changes_nothing(string what, ErrorCode code)
    {
        var before = Everything();

        // Some cases aim at narrowing. A kind of 2^32 + 2 would become 2, the building kind, if
        // cut to 32 bits. At 40 gems a pack, 107,374,183 packs cost 4,294,967,320, which would
        // wrap to 24. Where several items are used, the first entry is valid and the second fails,
        // so the food must stay in the bag as well.
        Assert.Equal((int)code, what switch
        {
            "none" => Use(Food, 0).ErrorCode,
            "minus one" => Use(Food, uint.MaxValue).ErrorCode,
            "more than held" => Use(Food, 1000).ErrorCode,
            "unknown item" => Use(5, 1).ErrorCode,
            "no effect" => Use(GoldenKey, 1).ErrorCode,
            "no choice" => Use(Chest, 1).ErrorCode,
            "choice near 2^63" => Use(Chest, 1, 1UL << 63, 1).ErrorCode,
            "other queue's item" => Use(TrainingHour, 1, 2, Barracks).ErrorCode,
            "kind that wraps" => Use(FiveMinutes, 1, (1UL << 32) + 2, Barracks).ErrorCode,
            "idle building" => Use(BuildingHour, 1, Barracks + 1).ErrorCode,
            "buy unpriced" => Buy(Chest, 1),
            "buy too dear" => Buy(GoldenKey, 1),
            "buy so many that 32 bits wrap" => Buy(Food, 107_374_183),
            "buy for an idle building" => BuyAndUse(FiveMinutes, 2, Barracks + 1),
            "several, one lacking" => UseSeveral(1, Entry(Food, 1), Entry(Chest, 6, 0)),
            "several, of the wrong kind" => UseSeveral(1, Entry(Food, 1), Entry(Potion, 1)),
            _ => FinishForFree(),
        });

        Assert.Equal(before, Everything());
    }

    [Fact]
    public void Packs_and_chests_give_what_was_chosen()
    {
        var (before, packs) = (State, CountOf(Food));

        Assert.Equal(20_000ul, Assert.Single(Use(Food, 2).Reward.Res).Value);
        // The second argument 1 uses the chosen packs at once; without it, as in the next line,
        // the chosen food pack goes into the bag.
        Use(Chest, 2, 2, 1);
        Use(Chest, 1, 0);
        Assert.Equal(0, UseSeveral(1, Entry(Food, 1), Entry(Chest, 1, 1), Entry(Chest, 1, 3)));
        Assert.Equal((0, 0), (BuyAndUse(Food), Buy(Food, 3)));

        // Four food packs are used at 10,000 each: two, one among several and one just bought.
        // Four are bought at 40 gems. The bag loses 3 packs, gains 1 from a chest and 3 by
        // purchase, hence one more.
        var expected = before with
        {
            Food = before.Food + 40_000, Wood = before.Wood + 10_000, Stone = before.Stone + 10_000, Gold = before.Gold + 2_500,
            Gems = before.Gems - 160,
        };
        Assert.Equal(expected, State);
        Assert.Equal((packs + 1, 0), (CountOf(Food), CountOf(Chest)));
    }

    [Fact]
    public void Speed_ups_shorten_a_work_until_the_VIP_ends_it_for_free()
    {
        Gm(_player, "give vip 100");
        var end = Building.EndTime;

        Use(FiveMinutes, 2, 2, Barracks);
        Use(SpeedChest, 1, 0, 1, Barracks);
        BuyAndUse(FiveMinutes, 2, Barracks);
        UseSeveral(2, Entry(BuildingHour, 1, BuildingHour), Entry(FiveMinutes, 3, FiveMinutes));
        // The five-minute items take off 600, 300 and 900 seconds, and two hours, one from the
        // chest and one from the bag, 7,200. That makes 9,000 and leaves 1,800.
        Assert.Equal(end - 9_000, Building.EndTime);

        // 1,800 - 1,679 leaves 121 seconds, one too many for this VIP level; a second later 120
        // are left and the work may be ended.
        Gm(_player, "time +1679");
        Assert.Equal((int)ErrorCode.KEcvipAccelerateTimeOverStep, FinishForFree());
        Gm(_player, "time +1");
        Assert.Equal(0, FinishForFree());
        Assert.Equal(2u, _player.Notice<MsgGS2CLCityBuildingUpdateNotice>().Data.Level);
        Assert.Equal((int)ErrorCode.KEcarmyBadWorkStatus, Use(FiveMinutes, 1, 2, Barracks).ErrorCode);
    }

    [Fact]
    public void Action_points_get_dearer_and_the_rations_come_once_until_the_next_day()
    {
        // Starts 50 below the limit, which the ration fills. Two potions then add 100 and six
        // purchases 600, so these may pass the limit: 50 + 100 + 600 = 750.
        Gm(_player, "give gems 1000", $"give ap {Defaults.vitalitylimit - State.ActionPoints - 50}");
        var before = State;

        Assert.Equal(0, Claim());
        Assert.Equal(before.ActionPoints + 50, State.ActionPoints);
        Assert.Equal((int)ErrorCode.KEcLordRecvApCountLimit, Claim());
        Use(Potion, 2);
        for (var i = 0; i < 6; i++)
            Assert.Equal(100u, _player.Ask<MsgGS2CLGemToApReply>(new MsgCL2GSGemToApRequest()).AddAp);
        Assert.Equal((before.Gems - 1_100, before.ActionPoints + 750), (State.Gems, State.ActionPoints));

        Restart();
        var again = Enter();
        Assert.Equal((6u, 1u), CountsIn(again));
        Gm(again, "time +86400");
        Assert.Equal((0u, 0u), CountsIn(again));

        int Claim() => _player.Ask<MsgCL2GSRecvApReply>(new MsgCL2GSRecvApRequest()).ErrorCode;

        static (uint, uint) CountsIn(Caller told) =>
            (told.Notice<MsgGS2CLPlayerAPDataNotice>().DailyGemToApCount, told.Notice<MsgGS2CLPlayerAPDataNotice>().DailyRecvApCount);
    }

    [Fact]
    public void What_a_work_no_longer_needs_stays_in_the_bag()
    {
        // Rounds up: (10,800 + 3,599) / 3,600 gives 3. One hour more than that and a five-minute
        // item are offered, and both must be left over.
        var hours = (uint)((Building.EndTime - Clock.Seconds + 3599) / 3600);
        Gm(_player, $"give {BuildingHour} {hours + 2}");
        var (held, minutes) = (CountOf(BuildingHour), CountOf(FiveMinutes));

        Assert.Equal(0, UseSeveral(2, Entry(BuildingHour, hours + 1, BuildingHour), Entry(FiveMinutes, 1, FiveMinutes)));
        Assert.Equal((held - hours, minutes), (CountOf(BuildingHour), CountOf(FiveMinutes)));
        Assert.Equal((int)ErrorCode.KEcarmyBadWorkStatus, UseSeveral(2, Entry(FiveMinutes, 1, FiveMinutes)));
    }

    private static ItemParamInfo Entry(uint id, uint count, params ulong[] arguments) =>
        new() { ItemId = id, Count = count, Params = { arguments } };

    /// <summary>
    /// The meaning of the arguments depends on the item: a chest takes the choice first, a speed-up
    /// the kind of work and then the building.
    /// </summary>
    private MsgGS2CLItemUseReply Use(uint id, uint count, params ulong[] arguments) =>
        _player.Ask<MsgGS2CLItemUseReply>(new MsgCL2GSItemUseRequest { Id = id, Count = count, Params = { arguments } });

    private int Buy(uint id, uint count) =>
        _player.Ask<MsgGS2CLItemBuyReply>(new MsgCL2GSItemBuyRequest { Id = id, Count = count }).ErrorCode;

    private int BuyAndUse(uint id, params ulong[] arguments) =>
        _player.Ask<MsgGS2CLItemBuyAndUseReply>(new MsgCL2GSItemBuyAndUseRequest { Id = id, Count = 1, Params = { arguments } }).ErrorCode;

    /// <summary>
    /// The tests send use type 1 with packs and chests, and 2 with speed-ups, whose entries carry
    /// their own item id as argument.
    /// </summary>
    private int UseSeveral(uint useType, params ItemParamInfo[] entries) => _player.Ask<MsgGS2CLItemMultiUseReply>(
        new MsgCL2GSItemMultiUseRequest { UseType = useType, TargetType = 2, TargetId = Barracks, ItemParamInfo = { entries } }).ErrorCode;

    private int FinishForFree() => _player.Ask<MsgGS2CLVipFreeAccelerateReply>(
        new MsgCL2GSVipFreeAccelerateRequest { Type = VipFreeAccelerateType.Building, Param = Barracks }).ErrorCode;

    private long CountOf(uint id) => Server.Run(turn => Bag.CountOf(turn, turn.PlayerOf(1), (int)id));

    /// <summary>
    /// Records and protobuf messages compare by value, so two calls are equal when player, end time
    /// and bag have the same contents.
    /// </summary>
    private (Player, long, IMessage) Everything() => (State, Building.EndTime, Server.Run(turn => Bag.OnEntry(turn, turn.PlayerOf(1))[0]));
}
