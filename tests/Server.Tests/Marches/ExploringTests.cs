/*
 * Tests scouts, fog, moving the city and bookmarks. The constructor gives the Lord a scout camp
 * and gold, and a test that needs a second scout or a larger camp builds on that. Orders go out
 * through SendScout or the local Move, which return the error code, and time is skipped until the
 * scout or march has got far enough. Results are then read from notices, from stored mail and from
 * the entities themselves. Many tests try the refused cases first, so that the later success shows
 * which condition had been missing.
 */
using static Protomsg.ErrorCode;
using static Protomsg.MailType;
using static Protomsg.ScoutCommandTarget;

namespace Server.Tests;

public sealed class ExploringTests : MarchTest
{
    /// <summary>
    /// Runs before each test, since xUnit makes a new instance for every one.
    /// </summary>
    public ExploringTests() => Gm(Lord, "build 28 1", "give gold 5000");

    [Fact]
    public void A_scout_opens_its_block_reports_what_lay_there_and_comes_home()
    {
        // Drops the record of opened land, so that the place is covered again and there is
        // something to scout.
        Server.Run(turn => turn.Db.Delete<Fog>(LordId));
        var place = Near(100, 10);
        Landmark(55_001, EntityType.KEntityTypeVillage, place);
        var order = new ScoutCommand { TargetType = KScoutCommandTargetClearFog, FogIndex = (uint)Fog.TileAt(place), WaitFor = 20_000 };
        // A camp of level 1 has one scout, so the second slot is refused.
        Assert.Equal(KEcscoutBadScoutIndex, SendScout(order, slot: 2));
        // The village exists but lies in the fog, and it is answered as if it were not there. The
        // same request succeeds once the block is open.
        Assert.Equal(KEcmapNotFoundEntity, Lord.CodeOf(new MsgCL2GSVisitVillageRequest { EntityId = 55_001 }));

        Assert.Equal(default, SendScout(order));
        // Stops while the scout is still waiting at its goal, so the checks that follow show that
        // the block opens on arrival and not on the way home.
        SkipUntil(() => OutScouts()[0].Status == ScoutCommandStatus.KScoutCommandStatusWaiting);

        Assert.Equal(25, Lord.Notice<MsgGS2CLClearMapFogNotice>().ClearFogIndex.Count);
        Assert.Equal([KScoutFindVillageEmail], Mails(LordId));
        Assert.Equal(KEcscoutAlreadyClear, SendScout(order));
        Assert.Single(Lord.Ask<MsgGS2CLVisitVillageReply>(new MsgCL2GSVisitVillageRequest { EntityId = 55_001 }).Reward.Res);
        Assert.Equal(KEcmapDoneVisitVillage, Lord.CodeOf(new MsgCL2GSVisitVillageRequest { EntityId = 55_001 }));

        Restart(downSeconds: 200);
        Assert.Empty(OutScouts());
        // The value 2 has bit 1 set and no other: one visited village, remembered across the
        // restart.
        Assert.Equal(2ul, Enter(1).Notice<MsgGS2CLMapDataNotice>().VillageData.Bitmap[0]);
    }

    [Fact]
    public void A_map_opens_the_block_that_its_show_has_marked_whatever_the_camp_and_is_not_spent_on_known_land()
    {
        Gm(Lord, "townhall 12", "build 28 12", "give 502100001 2");
        Server.Run(turn => turn.Db.Delete<Fog>(LordId));
        // The tile travels in the parameters of the item, so the server opens the block that the
        // player was shown.
        var use = new MsgCL2GSItemUseRequest { Id = 502100001, Count = 1, Params = { (ulong)Fog.TileAt(Near(300, 0)) } };

        Assert.Equal(default, Lord.CodeOf(use));
        Assert.Equal(25, Lord.Notice<MsgGS2CLClearMapFogNotice>().ClearFogIndex.Count);
        // Two maps were given, so the refusal is about land that is already open and not about a
        // missing item.
        Assert.Equal(KEcscoutAlreadyClear, Lord.CodeOf(use));
    }

    [Fact]
    public void A_cave_is_explored_once()
    {
        Landmark(50_001, EntityType.KEntityTypeCave, Near(15, 0));
        var order = new ScoutCommand { TargetType = KScoutCommandTargetVisitCave, TargetId = 50_001 };
        Assert.Equal(default, SendScout(order));
        Skip(10);
        // Ten seconds on, the scout is at work in the cave and cannot be called back.
        Assert.Equal(KEcscoutNotAllowed, SendScout(new ScoutCommand { TargetType = KScoutCommandTargetMoveBack }));
        Skip(60);

        Assert.NotEmpty(Lord.Notice<MsgGS2CLMailNewNotice>().Mail.Ress.Ress.Res);
        Assert.Equal(KEcmapDoneVisitVillage, SendScout(order));
    }

    /// <summary>
    /// In the first case nothing happens on the way and the report is full. In the second the city
    /// gets a shield after the scout has left, so both sides hear of a failed attempt.
    /// </summary>
    [Theory]
    [InlineData("", KMailScoutCastle, KMailBeScoutedCastle)]
    [InlineData("status 30101", KMailScoutFailedCastleInPeaceShield, KMailScoutedFailedCastleInPeaceShield)]
    public void Spying_on_a_city_warns_its_owner_and_mails_both(string meanwhile, MailType toSpy, MailType toOwner)
    {
        var (rival, rivalId) = Settle(2);
        var order = new ScoutCommand { TargetType = KScoutCommandTargetDoScout, TargetId = (ulong)PlayerOf(rivalId).CastleEntityId };
        // A new city starts under a shield, which has to be taken down before a scout may leave
        // for it.
        Assert.Equal(KEcmapCastleInPeaceShield, SendScout(order));
        rival.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());

        Assert.Equal(default, SendScout(order));
        Gm(rival, meanwhile);
        // The warning goes out when the scout leaves, so it is there in both cases.
        Assert.Equal(MapAlarmType.KMapAlarmScout, rival.Notice<MsgGS2CLMapAddAlarmNotice>().Datas.Datas.Single().AlarmType);
        Skip(60);

        // One letter for each side and no more: the arrays are compared whole.
        Assert.Equal([[toSpy], [toOwner]], [Mails(LordId), Mails(rivalId)]);
        if (toSpy == KMailScoutCastle)
            Assert.Contains(Lord.Notice<MsgGS2CLMailNewNotice>().Mail.Content.Unpack<ScoutMailContent>().ArmyData.Troops, kind =>
                kind.TroopUints == Soldiers);
    }

    [Fact]
    public void The_warning_of_two_scouts_of_one_player_goes_with_the_last()
    {
        // The larger camp allows the second scout that slot 2 needs.
        Gm(Lord, "townhall 12", "build 28 12");
        var (rival, rivalId) = Settle(2);
        rival.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        var order = new ScoutCommand { TargetType = KScoutCommandTargetDoScout, TargetId = (ulong)PlayerOf(rivalId).CastleEntityId };
        Assert.Equal([default, default], [SendScout(order), SendScout(order, slot: 2)]);

        Assert.Equal(default, SendScout(new ScoutCommand { TargetType = KScoutCommandTargetMoveBack }));
        rival.Ping();
        // One scout has turned back but the other is still coming, so the warning has to stay.
        Assert.Empty(rival.Notices.OfType<MsgGS2CLRemoveAlarmNotice>());

        Assert.Equal(default, SendScout(new ScoutCommand { TargetType = KScoutCommandTargetMoveBack }, slot: 2));
        rival.Ping();
        // The notice names the player and not a scout, which is why it must wait for the last one.
        Assert.Equal([(ulong)LordId], rival.Notice<MsgGS2CLRemoveAlarmNotice>().ScoutPlayers);
    }

    [Fact]
    public void A_city_moves_only_to_free_ground_in_reach_and_with_everybody_at_home()
    {
        Gm(Lord, "give gems 5000");
        // The gems are read before the refused moves, so the price checked at the end also shows
        // that refusals cost nothing.
        var (farm, goal, gems) = (Find(Farm())!.Place, Near(-20, 0), PlayerOf(LordId).Gems);
        Assert.Equal(KEcmapPosAlreadyHold, Move(farm));
        Assert.Equal(KEcmapPosAlreadyHold, Move(Near(3, -3)));
        Assert.Equal(KEcmapStateNotConnected, Move(new MapPoint(3_620_000, 3_700_000)));
        Assert.Equal(KEcmapInvalidPos, Move(new MapPoint(600_000, 600_000)));
        var march = Send(Order(MarchCommandTarget.KMarchCommandTargetPosition, place: Near(9, 9)));
        // The same goal is accepted further down, so the march outside is the one thing in the way
        // here.
        Assert.Equal(KEcmapMoveCastleMarchMovingLimit, Move(goal));
        Command(1, Order(MarchCommandTarget.KMarchCommandTargetMoveBack));
        SkipUntil(() => Find(march) == null);

        Assert.Equal(default, Move(goal));
        // A move to a chosen place costs 1200 gems.
        Assert.Equal((goal, gems - 1200), (Find(PlayerOf(LordId).CastleEntityId)!.Place, PlayerOf(LordId).Gems));
        Assert.Equal(default, Lord.CodeOf(new MsgCL2GSMoveCastleRequest { Type = MoveCastleType.KMoveCastleTypeRandom }));
        Assert.True(Find(PlayerOf(LordId).CastleEntityId)!.Place.DistanceTo(goal) > 50_000);

        ErrorCode Move(MapPoint place) =>
            Lord.CodeOf(new MsgCL2GSMoveCastleRequest { Type = MoveCastleType.KMoveCastleTypePosition, Position = place.ToWire() });
    }

    [Fact]
    public void An_attacker_turns_back_when_the_city_has_moved_away()
    {
        var (rival, rivalId) = Settle(2);
        rival.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        Gm(rival, "give gems 5000");
        var march = Attack(PlayerOf(rivalId).CastleEntityId);
        // Long enough for the march to be on its way, and too short for it to arrive.
        Skip(10);

        Assert.Equal(default, rival.CodeOf(new MsgCL2GSMoveCastleRequest { Type = MoveCastleType.KMoveCastleTypeRandom }));

        // No time is skipped after the move, so the march turns at once and not when it reaches
        // the empty place.
        Assert.Equal(MarchCommandTarget.KMarchCommandTargetMoveBack, Find(march)!.Errand);
    }

    [Fact]
    public void A_city_cannot_leave_a_fight()
    {
        var (rival, rivalId) = Settle(2);
        rival.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        // With gems at hand, the refusal below cannot be about the price.
        Gm(rival, "give gems 5000");
        var castle = PlayerOf(rivalId).CastleEntityId;
        Attack(castle);
        SkipUntil(() => Find(castle)!.BattleId != 0);

        Assert.Equal(KEcgeneralBattling, rival.CodeOf(new MsgCL2GSMoveCastleRequest { Type = MoveCastleType.KMoveCastleTypeRandom }));
    }

    [Fact]
    public void Bookmarks_are_their_owners_alone_and_are_kept()
    {
        var id = Lord.Ask<MsgGS2CLAddLabelReply>(new MsgCL2GSAddLabelRequest { LabelId = 1000, Pos = City.ToWire(), Content = "Home" }).Id;
        // To another player the bookmark does not exist; the answer does not tell him that it is
        // someone else's.
        Assert.Equal(KEclabelNoExist, Settle(2).Link.CodeOf(new MsgCL2GSDeleteLabelRequest { Id = id }));
        Assert.Equal(KEclabelNoExist, Lord.CodeOf(new MsgCL2GSModifyLabelRequest { Id = id, LabelId = 2000 }));
        Assert.Equal(default, Lord.CodeOf(new MsgCL2GSModifyLabelRequest { Id = id, LabelId = 1001, Content = "Hearth" }));
        Restart();

        var kept = Enter(1).Notice<MsgGS2CLLabelListNotice>().Data.Datas.Single();
        // The change gave no position, so the old one must have stayed.
        Assert.Equal((1001u, "Hearth", City.X), (kept.LabelId, kept.Content, kept.Pos.X));
    }

    /// <summary>
    /// Slots count from 1, and the first scout is the default.
    /// </summary>
    private ErrorCode SendScout(ScoutCommand command, uint slot = 1) =>
        Lord.CodeOf(new MsgCL2GSScoutRequest { ScoutIndex = slot, Command = command });

    private List<Scout> OutScouts() => Server.Run(turn => Scouts.Of(turn, turn.PlayerOf(LordId)));

    /// <summary>
    /// Keeps types numbered from KMailScoutCastle upwards, which leaves out letters with lower
    /// numbers. The rows are read into an array within the turn.
    /// </summary>
    private MailType[] Mails(long playerId) =>
        Server.Run(turn => turn.RowsOf<StoredMail>(turn.PlayerOf(playerId)).Select(mail => (MailType)mail.Read().MailType)
        .Where(type => type >= KMailScoutCastle).ToArray());

    /// <summary>
    /// Saves an entity under a fixed id that the test can name in its requests. The config row is
    /// one for caves and another for everything else.
    /// </summary>
    private void Landmark(long id, EntityType type, MapPoint place) =>
        Server.Run(turn =>
            turn.Save(new Entity { Id = id, Type = type, Place = place, ConfigId = type == EntityType.KEntityTypeCave ? 90001 : 80001 }));
}
