/*
 * Sends orders the way a client does and compares the answers, the notices and the stored state
 * with what is expected. New marches go through Send, or through a plain Ask where a refusal is
 * wanted, and later orders through Command with the slot of the march. Find then tells where an
 * entity is or whether it has gone, and PlayerOf and Census show what an order has cost or
 * brought. Most set-ups use a second hero for a second march, since one hero cannot be out twice.
 */
using static Protomsg.ErrorCode;
using static Protomsg.MarchCommandTarget;

namespace Server.Tests;

public sealed class OrderTests : MarchTest
{
    [Fact]
    public void A_gatherer_arrives_when_the_window_says_and_brings_its_load_home_across_a_restart()
    {
        var (farm, food) = (Farm(), PlayerOf(LordId).Food);
        var march = Send(Order(KMarchCommandTargetCollect, farm), count: 500);
        // The last term is the radius of 500 infantry, brought to map units by the 1000. The 500
        // must match the size of the march sent above.
        var reach = 2890 + 1500 + (1000 * MarchRules.Radius(Tables, new Dictionary<int, int> { [Infantry] = 500 }));

        var seconds = SkipUntil(() => Find(march)!.Path == null);
        // SkipUntil counts whole seconds, so its count may lie up to one above the calculated time
        // but not below it: 20.3 would be seen as 21. The 15,000 is the distance at which Farm
        // puts the mine.
        Assert.InRange(seconds - MarchRules.Seconds(15_000, reach, Tables.Get<TroopDefine>(Infantry).speed), 0, 1);
        // Hero 1002 is used because the captain is out; with him the refusal would come for that
        // reason and not for the mine being held.
        Assert.Equal(KEcmapPosAlreadyHold,
            (ErrorCode)Lord.Ask<MsgGS2CLCreateMarchReply>(NewMarch(Order(KMarchCommandTargetCollect, farm), hero: 1002)).ErrorCode);

        // Gathering and the way home both fall within the hour that the server is down, so they
        // have to be made up when it opens again.
        Restart(downSeconds: 3600);
        var load = 500 * Tables.Get<TroopDefine>(Infantry).capacity;
        Assert.Equal(food + load, PlayerOf(LordId).Food);
        // The mine began with 12,000 and has lost just what the 500 could carry.
        Assert.Equal(12_000 - load, Server.Run(turn => turn.Db.Get<Wild>(farm).Amount));
        Assert.Equal([Soldiers, 0, 0, 0], Census(LordId));
    }

    [Fact]
    public void A_gatherer_speeds_up_with_a_boost_and_recalled_keeps_what_it_has_and_an_emptied_mine_goes()
    {
        var (farm, food) = (Farm(), PlayerOf(LordId).Food);
        var march = Send(Order(KMarchCommandTargetCollect, farm), count: 2000);
        SkipUntil(() => Find(march)!.Path == null);
        Skip(100);
        // The boost comes halfway, so both rates show in the load: 100 seconds at 5 make 500, and
        // 100 at 7.5 make 750.
        Gm(Lord, "status 40501");
        Skip(100);
        Assert.Equal(default, Command(1, Order(KMarchCommandTargetMoveBack)));
        SkipUntil(() => Find(march) == null);
        Assert.Equal(food + 500 + 750, PlayerOf(LordId).Food);

        // After the first 1250 the mine has 10,750 left. Even at 5 a second that takes 2150
        // seconds, so 3000 leave time for the way there and back.
        Send(Order(KMarchCommandTargetCollect, farm), count: 2000);
        Skip(3000);
        // The mine is removed when it is empty, and the two loads together come to its whole
        // 12,000.
        Assert.Null(Find(farm));
        Assert.Equal(food + 12_000, PlayerOf(LordId).Food);
    }

    [Fact]
    public void Research_opens_the_stone_of_the_map()
    {
        var quarry = Server.Run(turn => Mines.Add(turn, Tables.Get<ResourceGatherTypeDefine>(Mines.RowId(3, 1)), Near(0, 15)).Id);
        var order = Order(KMarchCommandTargetCollect, quarry);
        // The same order is refused before the research and accepted after it, so nothing but the
        // technology can make the difference.
        Assert.Equal(KEctechnologyRequestScienceLimit, (ErrorCode)Lord.Ask<MsgGS2CLCreateMarchReply>(NewMarch(order)).ErrorCode);

        Gm(Lord, "tech 101");
        Send(order);
    }

    [Theory]
    [InlineData("gone", KEcmapNotFoundEntity)]
    [InlineData("too many", KEcmapNotEnougthTroopCount)]
    [InlineData("over capacity", KEcmapMarchArmyCountLimit)]
    [InlineData("twice", KEcmapRepeatTroop)]
    [InlineData("nobody", KEcmapTroopCountZero)]
    [InlineData("hero out", KEcmapHeroAlreadyMarch)]
    [InlineData("foreign hero", KEcheroNotOwned)]
    [InlineData("tired", KEcmapApNotEnough)]
    [InlineData("level", KEcmapKillBarbariansLvNotEnough)]
    [InlineData("shield", KEcmapCastleInPeaceShield)]
    [InlineData("own city", KEcmapBattleToFriend)]
    [InlineData("slots", KEcmapMarchCountLimit)]
    [InlineData("other province", KEcmapStateNotConnected)]
    [InlineData("off the map", KEcmapInvalidPos)]
    [InlineData("rout", KEcmapUnknownMarchCommandType)]
    public void A_refused_march_changes_nothing(string fault, ErrorCode code)
    {
        var stroll = Order(KMarchCommandTargetPosition, place: Near(9, 9));
        // A request that is in order as it stands: 100 infantry against a band of level 1. Each
        // case then spoils one thing in it or in the lord's state.
        var request = NewMarch(Order(KMarchCommandTargetBattle, Band(1)), count: 100);
        var troops = request.Army.CurrentTroops;
        // Each case takes care that no other rule refuses first. "Over capacity" gives the lord
        // 900,000 soldiers, so that having too few is not the reason; "slots" fills three marches
        // with heroes 1002 to 1004, so that the captain is still free for the fourth; "tired"
        // takes away all but one action point. "Shield" aims at a lord who has just been settled
        // and whose peace shield still stands.
        Action prepare = fault switch
        {
            "gone" => () => request.Command.TargetId = 999,
            "too many" => () => troops[0].TroopUints = uint.MaxValue,
            "over capacity" => () => { Gm(Lord, $"troops {Infantry} 900000"); troops[0].TroopUints = 900_000; },
            "twice" => () => troops.Add(troops[0]),
            "nobody" => () => troops[0].TroopUints = 0,
            "hero out" => () => Send(stroll, 10),
            "foreign hero" => () => request.Army.Hero2 = 1006,
            "tired" => () => Gm(Lord, $"give ap -{PlayerOf(LordId).ActionPoints - 1}"),
            "level" => () => request.Command.TargetId = (ulong)Band(2, y: 9),
            "shield" => () => request.Command.TargetId = (ulong)PlayerOf(Settle(2).Id).CastleEntityId,
            "own city" => () => request.Command.TargetId = (ulong)PlayerOf(LordId).CastleEntityId,
            "slots" => () => { Gm(Lord, "hero 1004"); Send(stroll, 10, 1002); Send(stroll, 10, 1003); Send(stroll, 10, 1004); },
            "other province" => () => request.Command = Order(KMarchCommandTargetPosition, place: new MapPoint(3_600_000, 3_600_000)),
            "off the map" => () => request.Command = Order(KMarchCommandTargetPosition, place: new MapPoint(long.MinValue, long.MaxValue)),
            _ => () => request.Command = Order(KMarchCommandTargetForceMoveBack),
        };
        // Must come before the snapshot, because some cases send marches or spend points
        // themselves, and only the refused request is to change nothing.
        prepare();
        var (before, soldiers) = (PlayerOf(LordId), Census(LordId));

        Assert.Equal(code, (ErrorCode)Lord.Ask<MsgGS2CLCreateMarchReply>(request).ErrorCode);
        Assert.Equal(before, PlayerOf(LordId));
        Assert.Equal(soldiers, Census(LordId));
        // An attack would cost the lord his own shield; a refused one must leave it up.
        Assert.True(Server.Run(turn => Statuses.HasShield(turn, turn.PlayerOf(LordId))));
    }

    [Fact]
    public void Action_points_come_back_when_no_fight_begins()
    {
        var points = PlayerOf(LordId).ActionPoints;
        var band = Band(1, x: 20);
        Attack(band);
        Assert.Equal(points - 40, PlayerOf(LordId).ActionPoints);
        // A second order against the same band costs nothing more: the 40 points are paid once.
        Assert.Equal(default, Command(1, Order(KMarchCommandTargetBattle, band)));
        Assert.Equal(points - 40, PlayerOf(LordId).ActionPoints);
        // Giving up the attack before any fight brings the 40 points back.
        Assert.Equal(default, Command(1, Order(KMarchCommandTargetStation)));
        Assert.Equal(points, PlayerOf(LordId).ActionPoints);
    }

    [Fact]
    public void The_owner_hears_of_a_march_in_the_order_that_the_client_needs()
    {
        var march = Send(Order(KMarchCommandTargetPosition, place: Near(8, 0)));
        Assert.Equal(["AddPlayerEntity", "MarchCommandUpdate", "EntityMovePath"], MapNotices());
        // Ten seconds are enough for the 8000 units, so these are the notices of the arrival.
        Skip(10);
        Assert.Equal(["MarchCommandUpdate", "EntityStopMove", "PlayerEntityUpdate"], MapNotices());
        Assert.Equal(Near(8, 0), Find(march)!.Place);
        Command(1, Order(KMarchCommandTargetMoveBack));
        Assert.Equal(["MarchCommandUpdate", "EntityMovePath", "PlayerEntityUpdate"], MapNotices());
        Skip(10);
        Assert.Equal(["PlayerEntityUpdate", "RemovePlayerEntity"], MapNotices());

        // Cuts "MsgGS2CL", eight letters, from the front and "Notice", six, from the end:
        // MsgGS2CLEntityMovePathNotice becomes EntityMovePath. Only names with Entity or March are
        // kept, in the order in which they came.
        string[] MapNotices() =>
            [.. Lord.Notices.Select(notice => notice.GetType().Name[8..^6])
                .Where(name => name.Contains("Entity") || name.Contains("March"))];
    }

    [Fact]
    public void Marches_sent_together_get_places_of_their_own()
    {
        Send(Order(KMarchCommandTargetPosition, place: Near(8, 0)));
        Send(Order(KMarchCommandTargetPosition, place: Near(8, 0)), hero: 1002);
        // The second march leads and the first is listed as its companion.
        var command = new MultiMarchCommand { MainMarchIdx = 2, RptMarchPos = { new MarchPos { MarchIdx = 1 } },
            Position = Near(0, 12).ToWire() };

        var places = Lord.Ask<MsgGS2CLMultiMarchReply>(new MsgCL2GSMultiMarchRequest { Command = command }).RptMarchPos;

        // The leader comes first and gets the very spot that was asked for; the other is placed
        // 2000 to 5000 away, so that they do not stand on each other.
        Assert.Equal([2u, 1], places.Select(place => place.MarchIdx));
        Assert.Equal(command.Position, places[0].Position);
        Assert.InRange(Near(0, 12).DistanceTo(new MapPoint(places[1].Position.X, places[1].Position.Y)), 2000, 5000);
        Assert.Equal(KEcmapNotFoundMarch, Command(3, Order(KMarchCommandTargetMoveBack)));
    }

    [Fact]
    public void What_a_march_holds_open_in_the_fog_takes_orders()
    {
        Send(Order(KMarchCommandTargetPosition, place: Near(9, 9)));
        // Settle had cleared the fog; without this row it is back, and only what the march itself
        // opens can be ordered to.
        Server.Run(turn => turn.Db.Delete<Fog>(LordId));

        // 60,000 from the city lies in the fog and is refused, while the next place is only 3000
        // from where the march is going.
        Assert.Equal(KEcmapInvalidPos, Command(1, Order(KMarchCommandTargetPosition, place: Near(60, 0))));
        Assert.Equal(default, Command(1, Order(KMarchCommandTargetPosition, place: Near(12, 9))));
    }

    [Fact]
    public void The_search_finds_the_nearest_free_mine_and_always_what_the_province_has()
    {
        var (near, far) = (Farm(y: 10), Farm(y: -30));
        Assert.Equal((ulong)near, Search(MapSearchType.KMapSearchTypeFood, 1).EntityId);
        Send(Order(KMarchCommandTargetCollect, near));
        // No time has passed, so the nearer mine is taken as soon as a gatherer is on the way to
        // it, not when he arrives. The answer is the one 30,000 off on the other side.
        Assert.Equal((ulong)far, Search(MapSearchType.KMapSearchTypeFood, 1).EntityId);
        Assert.Equal(3, Find((long)Search(MapSearchType.KMapSearchTypeWood, 3).EntityId)!.Level);
        Assert.Equal((int)KEcmapMapSearchNone, Search(MapSearchType.KMapSearchTypeWood, 4).ErrorCode);
        Assert.Equal((int)KEcmapMapSearchNone, Search(MapSearchType.KMapSearchTypeGem, 1).ErrorCode);
        Assert.Equal((int)KEcmapKillBarbariansLvNotEnough, Search(MapSearchType.KMapSearchTypeBarbarians, 2).ErrorCode);
        var band = (long)Search(MapSearchType.KMapSearchTypeBarbarians, 1).EntityId;
        Assert.Equal(1, Find(band)!.Level);
        // Hero 1002 leads because the captain is out gathering. A band under attack is left out of
        // the search as a mine is.
        Send(Order(KMarchCommandTargetBattle, band), count: 100, hero: 1002);
        Assert.NotEqual((ulong)band, Search(MapSearchType.KMapSearchTypeBarbarians, 1).EntityId);

        MsgGS2CLMapSearchReply Search(MapSearchType type, uint level) =>
            Lord.Ask<MsgGS2CLMapSearchReply>(new MsgCL2GSMapSearchRequest { SearchType = type, SearchLevel = level, SearchParam = 1 });
    }
}
