/*
 * Plays the building rules of a city through real requests: sites, upgrades, builders, cancelling,
 * harvests, trees, roads and the automatic layout. The constructor brings player 1 to a fixed
 * small city, and each test changes it with Do, which expects success, or Ask, which returns the
 * error code. Both leave the notices of that request on the caller, where Told and Notice read
 * them. State and City give snapshots to compare before and after. Reading City or Store sends a
 * request of its own and so wipes the notices; check those first.
 */
using Google.Protobuf;
using static Protomsg.ErrorCode;
using static Protomsg.BuildingStatus;

namespace Server.Tests;

public sealed class CityTests : WorldTest
{
    /// <summary>
    /// These are building numbers within the player's city, whereas the constants below are types
    /// from the tables. NewOne is the number that the next building gets once the constructor has
    /// left seven.
    /// </summary>
    private const uint Hall = 1, Wall = 2, Barracks = 4, Storehouse = 5, Lodge = 6, NewOne = 8;
    private const uint FarmType = 2, OakType = 51, RoadType = 200, Contract = 502020001;

    /// <summary>
    /// Each case is built to fail for one reason. Where the sum wraps, x plus the building's size
    /// overflows to a negative number, which a plain upper bound would let through. The 83 roads
    /// lie on different cells, so that the limit is met and not the check for doubles, while the
    /// 5000 equal cells must be refused for their number before they are compared. In lists with
    /// one bad cell the good one comes first, which shows a request that is carried out halfway.
    /// </summary>
    private static readonly Dictionary<string, (IMessage Request, ErrorCode Code)> s_refused = new()
    {
        ["on the town hall"] = (Create(FarmType, 18, 18), KEccityPositionOccupied),
        ["on a road"] = (Create(FarmType, 18, 8), KEccityPositionOccupied),
        ["across the wall of this age"] = (Create(FarmType, 32, 8), KEccityInvalidPosition),
        ["where the sum wraps"] = (Create(FarmType, int.MaxValue, 8), KEccityInvalidPosition),
        ["nowhere"] = (new MsgCL2GSCityCreateBuildingRequest { ConstructionType = FarmType }, KEccityInvalidPosition),
        ["a second town hall"] = (Create(1, 7, 7), KEccityForbidBuild),
        ["a second barracks"] = (Create(9, 7, 7), KEccityBuildingOverLimit),
        ["a mine too early"] = (Create(5, 7, 7), KEccityLowCastleLevel),
        ["a road as a building"] = (Create(RoadType, 7, 7), KEccityInvalidConstructionType),
        ["no such type"] = (Create(uint.MaxValue, 7, 7), KEccityInvalidConstructionType),
        ["the hall before its wall"] = (Upgrade(Hall), KEccityNotMeetRequirement),
        ["at once before its wall"] = (new MsgCL2GSCityInstantUpgrageBuildingRequest { BuildingId = Hall }, KEccityNotMeetRequirement),
        ["beyond the last level"] = (Upgrade(Lodge), KEccityCanNotUpgrade),
        ["a neighbour's id"] = (Upgrade(NewOne), KEccityBuildingNotExisit),
        ["cancel nothing"] = (new MsgCL2GSCityCancelBuildingRequest { BuildingId = Hall }, KEccityNoUpgrading),
        ["move the wall"] = (Move(Wall, 7, 7), KEccityBuildingUnmovable),
        ["move onto another"] = (Move(Barracks, 12, 18), KEccityPositionOccupied),
        ["remove the barracks"] = (new MsgCL2GSCityRemoveBuildingRequest { BuildingId = Barracks }, KEccityBuildingCannotRemove),
        ["hire for no time"] = (new MsgCL2GSCityBuyBuildQueueTimeRequest(), KEccityQueueExtendFail),
        ["hire beyond the gems"] = (new MsgCL2GSCityBuyBuildQueueTimeRequest { Count = 3 }, KEcgeneralNotEnoughResource),
        ["one cell twice"] = (Lay(At(7, 7), At(7, 7)), KEccityPositionOccupied),
        ["a road outside"] = (Lay(At(7, 7), At(5, 7)), KEccityInvalidPosition),
        ["more roads than allowed"] = (Lay([.. Enumerable.Range(0, 83).Select(i => At(6 + (i % 10), 6 + (i / 10)))]), KEccityRoadOverLimit),
        ["a huge list"] = (Lay([.. Enumerable.Repeat(At(7, 7), 5000)]), KEcgeneralInvalidParameter),
        ["remove a road twice"] = (new MsgCL2GSCityRemoveRoadRequest { Coords = { At(20, 6), At(20, 6) } }, KEccityBuildingNotExisit),
        ["move a road onto one"] = (MoveRoads([At(20, 6)], [At(20, 7)]), KEccityPositionOccupied),
        ["move with a cell short"] = (MoveRoads([At(20, 6), At(20, 7)], [At(7, 7)]), KEcgeneralInvalidParameter),
        ["harvest without a farm"] = (Harvest(), KEccityBuildingNotExisit),
    };

    private Caller _player;

    /// <summary>Past the guide, and without its trees, the first city has seven buildings and free corners.</summary>
    public CityTests()
    {
        _player = Enter();
        Gm(_player, "guide");
        // The rows are deleted past the game's own building code, so the same turn also reports
        // the change of power.
        Server.Run(turn =>
        {
            turn.PowerChanged(turn.PlayerOf(1));
            return turn.Db.Execute("delete from buildings where PlayerId = 1 and Number >= ?", (int)NewOne);
        });
    }

    public static TheoryData<string> Refusals => [.. s_refused.Keys];

    /// <summary>
    /// The empty with-expression copies the record inside the turn; without it, a test would hold
    /// the live player and its "before" would change along with it.
    /// </summary>
    private Player State => Server.Run(turn => turn.PlayerOf(1) with { });

    private MsgGS2CLCityInfoReply City => _player.Ask<MsgGS2CLCityInfoReply>(new MsgCL2GSCityInfoRequest());

    /// <summary>
    /// Only the name of a case is passed as theory data, and the request is looked up by it.
    /// Account 8 builds first, so that number 8 can exist in another city while it is free in this
    /// one.
    /// </summary>
    [Theory]
    [MemberData(nameof(Refusals))]
    public void A_refused_request_changes_nothing(string what)
    {
        Gm(Enter(account: 8), "build 2");
        var before = (State, City);

        Assert.Equal(s_refused[what].Code, Ask(s_refused[what].Request));
        // This has to come before City is read again, since that request clears the notices.
        Assert.Empty(_player.Notices);
        Assert.Equal(before, (State, City));
    }

    /// <summary>
    /// The site needs 3 seconds. The other 600 seconds of the downtime are a sixth of an hour in
    /// which the farm already yields, hence Speed / 6 at the end.
    /// </summary>
    [Fact]
    public void A_site_is_paid_for_and_stands_after_its_time_also_over_a_restart()
    {
        var before = State;
        Do(Create(FarmType, 7, 7));
        Assert.Equal((NewOne, 0u, KBuildingStatusUpgrading), Told());
        Assert.Equal(NewOne, Assert.IsType<MsgGS2CLCityBuildQueueNotice>(_player.Notices[^1]).Queue.Works[0].BuildingId);
        Assert.Equal(before.Wood - 95, State.Wood);
        Assert.Equal(KEccityUpgrading, Ask(Upgrade(NewOne)));

        Restart(downSeconds: 3 + 600);
        _player = Enter();
        Assert.Equal((1u, KBuildingStatusNormal), (City.Map.Buildings[^1].Level, City.Map.Buildings[^1].Status));
        Assert.Equal(before.Power + 5, State.Power);
        Assert.Equal(Store().Speed / 6, _player.Ask<MsgGS2CLCollectResourceReply>(Harvest()).Value);
    }

    /// <summary>
    /// The contract and the purchase each add 172,800 seconds of hire, 345,600 together. The skip
    /// of 345,540 leaves 60: the storehouse would take longer and is refused, while the wall still
    /// fits.
    /// </summary>
    [Fact]
    public void The_second_builder_takes_only_what_ends_within_his_hire()
    {
        Gm(_player, "townhall 10", "build 9 8", "build 15 8", "give food 999999", "give wood 999999", "give stone 999999");
        Do(Upgrade(Barracks));
        Assert.Equal(KEccityWorkNotAvailable, Ask(Upgrade(Wall)));

        Do(new MsgCL2GSItemUseRequest { Id = Contract, Count = 1 });
        Do(new MsgCL2GSCityBuyBuildQueueTimeRequest { Count = 1 });
        Assert.Equal(Clock.Seconds + (2 * 172_800), City.Queue.Works[1].ExpiredTime);
        Do(Upgrade(Wall));
        Assert.Equal(KEccityWorkQueueBusy, Ask(Upgrade(Storehouse)));

        Gm(_player, $"time +{(2 * 172_800) - 60}");
        Do(Upgrade(Barracks));
        Assert.Equal(KEccityWorkNotAvailable, Ask(Upgrade(Storehouse)));
        Do(Upgrade(Wall));
    }

    /// <summary>
    /// The refund is half, rounded down. The farm costs 95 wood and returns 47, so 48 are lost; the
    /// wall costs 240 food and 560 wood, so 120 and 280 are lost.
    /// </summary>
    [Fact]
    public void Cancelling_gives_half_back_and_clears_a_site()
    {
        var before = (State, City);
        Do(Create(FarmType, 7, 7));
        Do(new MsgCL2GSCityCancelBuildingRequest { BuildingId = NewOne });
        Assert.Equal((NewOne, 0u, KBuildingStatusNone), Told());
        Do(Upgrade(Wall));
        Do(new MsgCL2GSCityCancelBuildingRequest { BuildingId = Wall });
        Assert.Equal((Wall, 1u, KBuildingStatusNormal), Told());

        // Lets the time of both works pass, so that a cancelled work which still came to its end
        // would change the city.
        Gm(_player, "time +60");
        Assert.Equal(before.City, City);
        Assert.Equal((before.State.Food - 120, before.State.Wood - 48 - 280), (State.Food, State.Wood));
    }

    [Fact]
    public void At_once_takes_what_is_there_and_gems_for_the_time_and_the_rest()
    {
        // Sets the wood to exactly 100, with a negative gift if there is more. The wall needs 560,
        // so all 100 are taken and the missing 460 are paid in gems.
        Gm(_player, $"give wood {100 - State.Wood}");
        var before = State;
        Do(new MsgCL2GSCityInstantUpgrageBuildingRequest { BuildingId = Wall });

        Assert.Equal((Wall, 2u, KBuildingStatusNormal), Told());
        var gems = GemPrices.AtOnce(Tables, EnumSpeedUpType.buiding, 5, new Cost(Wood: 460));
        Assert.Equal((before.Food - 240, 0, before.Gems - gems), (State.Food, State.Wood, State.Gems));
    }

    /// <summary>
    /// The wall is at 24 with the work for 25 under way when the planner lifts the whole town to
    /// 25. Finishing that work must not add a level on top and make it 26, for which there is no
    /// level.
    /// </summary>
    [Fact]
    public void A_town_that_grows_under_its_builders_hands_stops_at_the_highest_level()
    {
        const int Highest = 25;
        Gm(_player, $"townhall {Highest}", $"build 6 {Highest - 1}", "give food 9999999", "give wood 9999999", "give stone 9999999", "give gold 9999999");
        Do(Upgrade(Wall));
        Server.Run(turn =>
        {
            CityPlanner.Grow(turn, turn.PlayerOf(1), Highest);
            return true;
        });

        Gm(_player, "finish");

        Assert.Equal(Highest, Server.Run(turn => Building.LevelOf(turn, turn.PlayerOf(1), EnumCityBuildingType.CityWall)));
    }

    /// <summary>
    /// An hour's yield is in store when the upgrade begins. It stays there, can't be harvested
    /// meanwhile, and is handed out unchanged afterwards.
    /// </summary>
    [Fact]
    public void A_producer_rests_while_it_is_upgraded_keeps_its_store_and_fills_no_further_than_its_capacity()
    {
        Gm(_player, "townhall 10", "build 2 9", "give wood 999999", "give stone 999999", "time +3600");
        var hour = Store().Speed;
        Do(Upgrade(NewOne));
        var resting = _player.Notice<MsgGS2CLCollectInfoNotice>().Info;
        Assert.Equal((hour, 0ul), (resting.Store, resting.Speed));
        Gm(_player, "time +60");
        Assert.Equal(0ul, _player.Ask<MsgGS2CLCollectResourceReply>(Harvest()).Value);

        Gm(_player, "finish");
        Assert.True(_player.Notice<MsgGS2CLCollectInfoNotice>().Info.Speed > hour);
        Assert.Equal(hour, _player.Ask<MsgGS2CLCollectResourceReply>(Harvest()).Value);
        // Long enough to overfill the farm. The second harvest must bring nothing, so the two
        // together give just the capacity.
        Gm(_player, "time +999999");
        var food = State.Food;
        Do(Harvest());
        Do(Harvest());
        Assert.Equal(food + Tables.Get<CityResourcesLvDefine>(210).resources_max, State.Food);
    }

    /// <summary>
    /// The hour before the bonus has to be settled at the old speed. Were the store worked out anew
    /// from the raised speed, it would exceed the hour's yield.
    /// </summary>
    [Fact]
    public void A_bonus_raises_the_yield_from_the_moment_in_which_it_is_gained()
    {
        Gm(_player, "build 2", "time +3600");
        var hour = Store().Speed;

        Gm(_player, "give vip 100000");

        var raised = _player.Notice<MsgGS2CLCollectInfoNotice>().Info;
        Assert.Equal(hour, raised.Store);
        Assert.True(raised.Speed > hour);
    }

    [Fact]
    public void Trees_need_no_builder_and_things_slide_over_their_own_cells()
    {
        // Keeps the only builder busy, so the tree below can succeed only if it needs none.
        Do(Upgrade(Wall));
        var wood = State.Wood;
        Do(Create(OakType, 7, 7));
        Assert.Equal((NewOne, 1u, KBuildingStatusNormal), Told());
        Do(new MsgCL2GSCityRemoveBuildingRequest { BuildingId = NewOne });
        Assert.Equal(wood - 50 + 12, State.Wood);

        Do(Move(Barracks, 26, 17));
        Do(Lay(At(7, 7), At(8, 7), At(9, 7)));
        // The new cells 8 and 9 are still covered by the roads being moved, so the old ones must
        // be lifted before the new ones are checked.
        Do(MoveRoads([At(7, 7), At(8, 7), At(9, 7)], [At(8, 7), At(9, 7), At(10, 7)]));
        Do(new MsgCL2GSCityRemoveRoadRequest { Coords = { At(9, 7) } });

        var seen = Enter(account: 8).Ask<MsgGS2CLQueryKingdomPlayerCityInfoReply>(
            new MsgCL2GSQueryKingdomPlayerCityInfoRequest { PlayerId = 1 }).Map;
        Assert.Equal(At(26, 17), seen.Buildings.Single(building => building.Id == Barracks).Position);
        // Of 8, 9 and 10 the middle one was removed, which leaves two separate runs; the third, at
        // 20, was there from the start.
        Assert.Equal([8u, 10u, 20u], seen.Road.Rows.Single(row => row.Y == 7).E.Select(run => run.X));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(9)]
    [InlineData(14)]
    [InlineData(25)]
    public void A_laid_out_city_has_all_that_its_level_allows_and_nothing_overlaps(int level)
    {
        Gm(_player, $"city {level}");
        var city = Server.Run(turn => new CityGround(turn, turn.PlayerOf(1)));

        // Gathers every covered cell in a list and not a set, because a cell used twice must
        // remain visible to the check for doubles. Buildings without a footprint add nothing.
        var cells = city.Buildings.SelectMany(building => CityGrid.Footprint(Tables, building.Kind, building.X, building.Y)?.Cells ?? [])
            .Concat(city.Roads.Select(road => (road.X, road.Y))).ToList();
        Assert.Distinct(cells);
        Assert.Subset(city.Bounds.Cells.ToHashSet(), cells.ToHashSet());
        Assert.All(city.Buildings, building => Assert.InRange(building.Level, 1, level));
        Assert.All(CityPlanner.Plan.Where(type => !BuildingRules.IsTree(type)),
            type => Assert.Equal(BuildingRules.CountLimit(Tables, type, level), city.CountOf((int)type)));
    }

    private static CityCoord At(int x, int y) => new() { X = x, Y = y };

    private static MsgCL2GSCityCreateBuildingRequest Create(uint type, int x, int y) => new() { ConstructionType = type, Coord = At(x, y) };

    private static MsgCL2GSCityUpgradeBuidlingRequest Upgrade(uint id) => new() { BuildingId = id };

    private static MsgCL2GSCityMoveBuildingRequest Move(uint id, int x, int y) => new() { BuildingId = id, Coord = At(x, y) };

    /// <summary>
    /// The braces add the cells to the message's own repeated field, which can't be assigned.
    /// </summary>
    private static MsgCL2GSCityAddRoadRequest Lay(params CityCoord[] cells) => new() { RoadType = RoadType, Coords = { cells } };

    private static MsgCL2GSCityMoveRoadRequest MoveRoads(CityCoord[] from, CityCoord[] to) => new() { Olds = { from }, News = { to } };

    private static MsgCL2GSCollectResourceRequest Harvest() => new() { Type = CurrencyType.KCurrencyTypeFood };

    private CollectInfo Store() => Assert.Single(_player.Ask<MsgGS2CLCollectInfoReply>(new MsgCL2GSCollectInfoRequest()).Infos);

    /// <summary>
    /// Expects exactly one building notice from the last Do; a second one fails the test as well.
    /// </summary>
    private (uint, uint, BuildingStatus) Told()
    {
        var building = _player.Notice<MsgGS2CLCityBuildingUpdateNotice>().Data;
        return (building.Id, building.Level, building.Status);
    }

    private void Do(IMessage request) => Assert.Equal(default, Ask(request));

    /// <summary>
    /// Needs no reply type: requests are served in order, so the last message before the ping's
    /// answer is the reply. It is taken out of Notices, leaving what the request caused besides.
    /// This holds only as long as a handler sends its reply after its notices.
    /// </summary>
    private ErrorCode Ask(IMessage request)
    {
        _player.Send(request);
        _player.Ping();
        var reply = _player.Notices[^1];
        _player.Notices.Remove(reply);
        return (ErrorCode)(int)reply.Descriptor.FindFieldByName("error_code").Accessor.GetValue(reply);
    }
}
