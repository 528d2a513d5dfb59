/*
 * Checks how the client turns the server's entity messages into land object nodes, their data and
 * the notifications about them. The first test stores entities in the local server and follows
 * them through views, a reconnect and removal; the others mostly hand single messages to the
 * client with the inherited helpers. Sent runs an action and returns which of the given
 * notifications it caused, in order, so many assertions check order as well as presence. Objects
 * of a test have ids from Id upwards, which keeps them apart from the player's own city, a node
 * that exists from the start.
 */
using Google.Protobuf;
using Protomsg;
using Server;
using static Client.CmdConstant;
using static Protomsg.EntityType;

namespace Client.Tests;

public class ViewSyncTests : MapTest
{
    /// <summary>
    /// A row's position matters: row i becomes the entity Id + i, placed i units beside the castle,
    /// and ExpectAll pairs rows and objects by that order.
    /// </summary>
    private static readonly (EntityType Type, int Row, RssType Kind)[] s_kinds =
    [
        (KEntityTypeMarch, 0, RssType.Troop), (KEntityTypeGuildMarch, 0, RssType.Troop), (KEntityTypeCastle, 0, RssType.City),
        (KEntityTypeBarbarians, 1001, RssType.Monster), (KEntityTypeCollect, 30001, RssType.Stone),
        (KEntityTypeGuildFort, 12, RssType.GuildFortress2), (KEntityTypeGuildFlag, 3, RssType.GuildFlag),
        (KEntityTypeTemple, 10001, RssType.HolyLand), (KEntityTypePass, 20001, RssType.CheckPoint),
        (KEntityTypeBarbarianFort, 2001, RssType.BarbarianCitadel), (KEntityTypeScout, 0, RssType.Scouts),
        (KEntityTypeCave, 90001, RssType.Cave), (KEntityTypeVillage, 80001, RssType.Village),
        (KEntityTypeGuildCollect, 9, RssType.GuildWoodResCenter), (KEntityTypeGuildResource, 6, RssType.GuildStone),
        (KEntityTypeTransport, 0, RssType.Transport), (KEntityTypeSummon, 1002, RssType.SummonAttackMonster),
    ];

    /// <summary>
    /// The order is part of the test: a fortress must announce the first four in this sequence when
    /// it is added and the last two when it is removed.
    /// </summary>
    private static readonly string[] s_closing =
        [LandObjAdd, LandObjHUDUpdate, LandObjTerritoryUpdate, OnAoiLineUpdate, LandObjTerritoryRemove, LandObjRemove];

    /// <summary>
    /// Evaluated anew at each use, so it shows the nodes of that moment; the player's home city has
    /// a lower id and is left out.
    /// </summary>
    private static List<LandObjDataBase> Others => Nodes.GetLandObjDatas<LandObjDataBase>().FindAll(data => data.objectId >= Id);

    [Fact]
    public void Every_kind_of_entity_follows_the_server_through_change_view_reconnect_and_removal()
    {
        // The test asks for its views itself.
        WorldMainCamera.Instance!.RemoveViewChange(Global<PVPGlobalMediator>().OnWorldViewChange);
        var (x, y) = Player.CastlePos;
        // Server positions are in thousandths of a client unit, so neighbours stand one unit
        // apart. The castle alone is given to the player, which makes it a second city that
        // outlasts the view.
        var entities = s_kinds.Select((kind, i) => new Entity
        {
            Id = Id + i,
            Type = kind.Type,
            ConfigId = kind.Row,
            Level = 1,
            OwnerId = kind.Type == KEntityTypeCastle ? Player.Rid : 0,
            Place = new MapPoint(x + (i * 1000), y),
        }).ToList();
        Store(entities);
        ExpectAll(level: 1);
        // Kept so that the comparison after the change can show that the same data was updated and
        // not replaced.
        var first = Others;

        // The shift of 2500 is 2.5 units on the client, so a conversion that cut positions to
        // whole units would fail.
        entities.ForEach(entity => (entity.Level, entity.Y) = (2, y + 2500));
        Store(entities);
        ExpectAll(level: 2);
        Assert.Equal(first, Others);

        Map.SendMapMove(-5, 8000);
        StepUntil(() => Others.Count == 1, "the view to leave all but the player's second city");
        // Both coordinates are clamped to the map: -5 becomes 0 and 8000 becomes 7194.
        Assert.Equal(new Vector2(0, 7194), Map.GetMapMoveCenter());
        Assert.True(Nodes.ContainsId(Player.MyCityEntityId));
        // The data that the test still holds must be marked Removed, even though its nodes are
        // gone.
        Assert.All(first.Except(Others), data => Assert.Equal(LandObjLoadStatus.Removed, data.LoadStatus));

        // The last place asked for was the far corner, yet after the links drop, everything beside
        // the castle has to return at level 3 without a new SendMapMove.
        LocalServer.Faults.DropLinks();
        entities.ForEach(entity => entity.Level = 3);
        Store(entities);
        ExpectAll(level: 3);
        // The one extra node is the home city; a higher count would mean that the reconnect had
        // left duplicates.
        Assert.Equal(s_kinds.Length + 1, Nodes.GetAllLandObjNode().Count);

        // The new connection has never been asked for this place.
        Map.SendMapMove(-5, 8000);
        StepUntil(() => Others.Count == 1, "all but the player's second city to leave");
        Map.SendMapMove(x / 1000, y / 1000);
        ExpectAll(level: 3);
        // The predicate returns true for each entity, so the list is emptied in the same pass that
        // removes them from the server.
        LocalServer.Run(turn => entities.RemoveAll(entity =>
        {
            turn.Remove(entity);
            return true;
        }));
        StepUntil(() => Others.Count == 0, "their removal");

        void ExpectAll(int level)
        {
            // Each change raises the level, so waiting for it tells the new state from the old one
            // before kinds and positions are compared.
            StepUntil(() => Others.Count(data => data.Level.Value == level) == s_kinds.Length, $"all at level {level}");
            Assert.Equal(
                entities.Zip(s_kinds, (entity, kind) => (entity.Id, kind.Kind, new Vector2(entity.X, entity.Y) / 1000)),
                Others.OrderBy(data => data.objectId).Select(data => (data.objectId, data.objectType, data.objectPos)));
        }
    }

    [Fact]
    public void A_broken_component_costs_only_itself()
    {
        var broken = new SyncData { Type = 2, Content = ByteString.CopyFrom(0x12, 0x7F, 1) };
        // Has the same content as broken and differs only in its Type.
        var nameless = new SyncData { Type = 13, Content = broken.Content };
        var heard = Listen(LandObjAdd);

        // The castle carries both bad components ahead of a good row, whose level 9 must still
        // arrive.
        LocalServer.Broadcast(new MsgGS2CLAddSyncEntitieNotice
        {
            SyncData =
            {
                Entity(KEntityTypeCastle, Id, At(1, 2), broken, nameless, Row(0, level: 9)),
                Entity(KEntityTypeScout, Id + 1, Army(1001, (10101, 5)), new EntityScoutData { ScoutIndex = 2 }),
                Entity(KEntityTypeTrap, Id + 2, At(1, 2)),
                Entity(KEntityTypeCollect, Id + 3, new MapData(), Row(77), At(3, 4)),
            },
        });
        StepUntil(() => heard.Count > 0, "the batch");

        // The batch is announced once, as a list. The trap, Id + 2, is missing from it, while the
        // entity after it still comes through.
        Assert.Equal([Id, Id + 1, Id + 3], heard[0].BodyAs<List<LandObjDataBase>>().Select(data => data.objectId));
        Assert.Equal((9, new Vector3(1, 0, 2)), (DataOf<CastleLandObjData>().Level.Value, DataOf<CastleLandObjData>().Pos.Value));
        Assert.Equal((2, 0), (DataOf<ScoutLandObjData>(Id + 1).scoutsIndex, DataOf<IArmyData>(Id + 1).ArmyCount));
        // Row 77 gives no kind, so the object stays at RssType.None but keeps its place.
        Assert.Equal((RssType.None, new Vector2(3, 4)), (Others[^1].objectType, Others[^1].objectPos));
        Assert.Equal(2, Logged.Count(line => line.Contains("is left out")));
    }

    [Fact]
    public void An_update_creates_nothing_and_an_entity_keeps_its_class()
    {
        // For an id without a node, a castle update still announces the HUD change and a barbarian
        // update announces nothing; neither creates a node.
        Assert.Equal([LandObjHUDUpdate], Sent(s_closing, () => Update(KEntityTypeCastle, At(1, 1))));
        Assert.Empty(Sent(s_closing, () => Update(KEntityTypeBarbarians, At(1, 1))));
        Assert.Empty(Others);

        Add(KEntityTypeCollect, At(1, 1));
        // The id is already taken by a collect object, so the castle is ignored as a whole: the
        // class stays, and so does the position (1, 1).
        Add(KEntityTypeCastle, At(9, 9));

        Assert.Equal(Vector2.One, DataOf<RssCollectLandObjData>().objectPos);
    }

    [Fact]
    public void A_fortress_announces_its_territory_when_it_comes_changes_and_goes()
    {
        var dots = new AllMarchDot { RptDot = { new MarchDot { EntityMarchId = Id + 1 } } };
        Assert.Equal(s_closing[..4], Sent(s_closing, () => Add(KEntityTypeGuildFort, Building(1), Row(2), dots)));
        Assert.Equal([Id + 1], DataOf<LandObjDataBase>().marchDic.Keys);
        DataOf<LandObjDataBase>().isNeedUpdataAoi = false;

        string[] names = [LandObjTerritoryUpdate, AllianceBuildingEnd];
        // With the status still at 1, new hit points and an empty owner announce neither a
        // territory update nor an end of building.
        Assert.Empty(Sent(names, () => Update(KEntityTypeGuildFort, Building(1, hp: 50), new EntityOwnerData())));
        // Going from status 1 to 2 announces the end of building first and the territory after it.
        Assert.Equal([AllianceBuildingEnd, LandObjTerritoryUpdate],
            Sent(names, () => Update(KEntityTypeGuildFort, Building(2, built: 99))));
        Assert.Equal([LandObjTerritoryUpdate],
            Sent(names, () => Update(KEntityTypeGuildFort, new EntityOwnerData { GuildIcon = 0x81020304 })));
        // The icon is split into its four bytes, highest first. Its top byte, 0x81, has the sign
        // bit set, so splitting it as a signed number would give a negative first value.
        Assert.Equal([0x81, 2, 3, 4], DataOf<GuildFortLandObjData>().guildFlagSigns);

        Assert.Equal([LandObjTerritoryRemove, LandObjRemove], Sent(s_closing, () => Remove(Id)));
        // A guild resource has no territory to take back, so its removal announces LandObjRemove
        // alone.
        Add(KEntityTypeGuildResource, Row(4));
        Assert.Equal([LandObjRemove], Sent(s_closing, () => Remove(Id)));

        static GuildBuildingData Building(int status, int hp = 0, ulong built = 0) =>
            new() { BuildingStatus = (MapBuildingStatus)status, Hp = hp, ConstructTime = built };
    }

    [Fact]
    public void What_is_the_players_outlasts_the_view_until_the_server_lets_it_go()
    {
        // The first message creates the march; the second, for the same id, has to count as a
        // change of the troop.
        Send(GuideMapObjectInfo, Entity(KEntityTypeMarch, Id, At(1, 1)));
        Assert.Equal([OnTroopDataChanged],
            Sent([OnTroopDataChanged], () => Send(GuideMapObjectInfo, Entity(KEntityTypeMarch, Id, At(2, 2)))));
        // Leaving the view removes neither the march nor the home city, and the unknown id 12345
        // is passed over in silence.
        Assert.Empty(Sent(s_closing, () => Remove(Id, Player.MyCityEntityId, 12345)));

        // With IsOnlyUnmonitor the server only stops following the march: the node stays, but from
        // now on an ordinary removal takes it away.
        Receive(new MsgGS2CLRemovePlayerEntityNotice { EntityIds = { Id }, IsOnlyUnmonitor = true });
        Assert.Equal(new Vector2(2), DataOf<ArmyLandObjData>().objectPos);
        Remove(Id);
        // Without that flag the notice removes the node at once, so the home city needs no further
        // Remove.
        Receive(new MsgGS2CLRemovePlayerEntityNotice { EntityIds = { (ulong)Player.MyCityEntityId } });

        Assert.Empty(Nodes.GetAllLandObjNode());
    }

    [Fact]
    public void An_allys_city_that_the_view_has_left_is_the_alliances_to_move_and_to_remove()
    {
        const int Alliance = 3;
        Player.GuildId = Alliance;
        // CityObjectIndex ties the member to the city entity that is added below under the same
        // id.
        var ally = new GuildMemberData { PlayerId = 9, CityObjectIndex = Id };
        Shortcuts.Proxy<AllianceProxy>().UpdateGuildMembers(new MsgGS2CLGuildQueryReply { Members = { ally } });
        Add(KEntityTypeCastle, At(1, 1), new EntityOwnerData { PlayerId = 9, GuildId = Alliance });
        var city = DataOf<CastleLandObjData>();
        city.gameobject = new SceneObject("city");

        // While the city is in view, the alliance can neither move nor remove it. The Remove that
        // follows ends the view's hold, but the node stays because the owner is an ally.
        Nodes.UpdateMemberPos(Id, Point(5, 6), isMoveInLowLod: false);
        Send(AllianceMemberRemoveEntity, Id);
        Remove(Id);
        Assert.Equal((Vector2.One, true), (city.objectPos, Nodes.ContainsId(Id)));

        // The same two calls take effect now that the view has let go: the city moves once, and
        // then its node disappears.
        Assert.Single(Sent([MoveOtherCity], () => Nodes.UpdateMemberPos(Id, Point(5, 6), isMoveInLowLod: true)));
        Assert.Equal(new Vector3(5, 0, 6), city.gameobject.Position);
        Send(AllianceMemberRemoveEntity, Id);
        Assert.False(Nodes.ContainsId(Id));

        // The player's own city is not moved by this path, whatever position it is given.
        var home = DataOf<CastleLandObjData>(Player.MyCityEntityId).objectPos;
        Nodes.UpdateMemberPos(Player.MyCityEntityId, Point(5, 6), isMoveInLowLod: true);
        Assert.Equal(home, DataOf<CastleLandObjData>(Player.MyCityEntityId).objectPos);

        // Who has left the alliance goes with the view, like any stranger.
        Add(KEntityTypeCastle, At(1, 1), new EntityOwnerData { PlayerId = 9 });
        Remove(Id);
        Assert.False(Nodes.ContainsId(Id));
    }

    [Fact]
    public void A_city_announces_each_change_once_and_its_tower_reaches_the_player()
    {
        string[] names = [MapUpdateOtherCityGuild, MoveOtherCity, CityWallDataChange, MapUpdateBuildingHead, MapUpdateOtherCity];
        // Six components lead to five notifications, each sent once and in the order of names.
        IMessage[] changed =
        [
            At(5, 5), new EntityOwnerData { PlayerId = Id, GuildId = Id }, Army(1001), new CityWallData { EndBurnTime = 9 },
                Row(0, level: 4),
            new CastleExtendData { KillCount = Id, BattlePower = Id },
        ];
        Add(KEntityTypeCastle, At(1, 1), Row(0));
        Assert.Equal(names, Sent(names, () => Update(KEntityTypeCastle, changed)));
        // Repeating the same values must announce nothing. Battle(true) is silent too while the
        // city has no gameobject; after one is set below, Battle(false) announces the change.
        Assert.Empty(Sent([.. names, CityBattleStatusChange], () => Update(KEntityTypeCastle, [.. changed, Battle(true)])));
        var city = DataOf<CastleLandObjData>();
        Assert.Equal((Id, Id, 256), (city.killCount, city.battlePower, city.armyStatus));
        city.gameobject = new SceneObject("city");
        Assert.Single(Sent([CityBattleStatusChange], () => Update(KEntityTypeCastle, Battle(false))));

        // The tower's hit points come from the count of 30501 alone: 230, not the sum of 300.
        Add(Entity(KEntityTypeCastle, Player.MyCityEntityId, Army(0, (10101, 70), (30501, 230))));
        Assert.Equal(230, Player.TowerHp);
    }

    [Fact]
    public void A_view_is_asked_for_once_and_again_at_another_level()
    {
        var replies = Listen(nameof(MsgGS2CLViewMapReply));
        Map.SendMapMove(9000, 100);
        // Differs from the move before only in x, 9999 instead of 9000, and must not lead to
        // another request.
        Map.SendMapMove(9999, 100);
        // The place stays the same, but the other level makes the next move a new request,
        // answered with ViewLod 1.
        Map.IsSeenFromAfar = true;
        Map.SendMapMove(9999, 100);

        StepUntil(() => replies.Exists(reply => reply.BodyAs<MsgGS2CLViewMapReply>().ViewLod == 1));
        Assert.Equal(2, replies.Count);
    }

    [Fact]
    public void A_visit_is_remembered_beyond_the_entity_and_only_within_the_servers_bitmap()
    {
        // The bitmap is a single word with only bit 63 set, which stands for cave 50_063. Cave
        // 50_064 would be bit 64, past the end, so the update below it is not remembered.
        Map.InitCaveData([1UL << 63]);
        Map.UpdateMapCave(50_064);
        Map.UpdateMapVillage(55_065);
        // Lies exactly 2^32 beyond 55_000; an offset cut to 32 bits would become 0 and wrongly
        // mark that village as visited.
        Map.UpdateMapVillage(55_000 + (1L << 32));
        // Covers the edges: 49_999 lies one below the first cave, an offset of -1 that must not be
        // read as a set bit.
        long[] caves = [49_999, 50_000, 50_063, 50_064], villages = [55_000, 55_065];

        // The entities come only after the visits were recorded, so their state has to be taken
        // from the map's own record.
        Add([.. caves.Select(id => Entity(KEntityTypeCave, id)), .. villages.Select(id => Entity(KEntityTypeVillage, id))]);

        Assert.Equal([50_063, 55_065], Nodes.GetLandObjDatas<LandObjDataBase>().Where(Map.GetViallAgeState).Select(data => data.objectId));
    }

    [Fact]
    public void A_move_of_the_city_counts_only_with_a_place_and_no_refusal()
    {
        var home = Player.CastlePos;
        // Both replies are announced, but the first carries an error and the second no position,
        // so neither may change CastlePos, as the check against home shows.
        Assert.Equal(2, Sent([MoveCastle], () =>
        {
            Receive(new MsgGS2CLMoveCastleReply { ErrorCode = 5057, Position = Point(1, 1) });
            Receive(new MsgGS2CLMoveCastleReply());
        }).Length);
        // The same forced move is announced as LoadFinishChangePos before the arrival step and as
        // ForceMoveCastle after it; CastlePos changes in both cases.
        Player.Steps.Forget(LoginStep.Arrival);
        string[] forced = [LoadFinishChangePos, ForceMoveCastle];
        Assert.Equal(home, Player.CastlePos);
        Assert.Equal([LoadFinishChangePos], Sent(forced, () => Receive(new MsgGS2CLCityBurnMoveNotice { Position = Point(1, 2) })));
        Assert.Equal((1000, 2000), Player.CastlePos);

        Player.Steps.Take(LoginStep.Arrival);
        Assert.Equal([ForceMoveCastle], Sent(forced, () => Receive(new MsgGS2CLCityBurnMoveNotice { Position = Point(2, 2) })));
        Assert.Equal((2000, 2000), Player.CastlePos);
        Receive(new MsgGS2CLMoveCastleReply { Position = Point(3, 4) });
        Assert.Equal((3000, 4000), Player.CastlePos);
    }

    /// <summary>With the rows that the server needs to describe each kind.</summary>
    private void Store(List<Entity> entities) => LocalServer.Run(turn => entities.ConvertAll(entity =>
    {
        var load = new TransportPackage { GuildPackage = new() }.ToByteArray();
        // Times at long.MaxValue never come due, so neither the end nor a patrol disturbs the
        // test.
        turn.Save(new Wild { Id = entity.Id, EndTime = long.MaxValue, NextPatrol = long.MaxValue });
        if (entity.Type is KEntityTypeMarch or KEntityTypeGuildMarch)
            turn.Save(new March { Id = entity.Id, PlayerId = Player.Rid });
        if (entity.Type == KEntityTypeScout)
            turn.Save(new Scout { Id = entity.Id, PlayerId = Player.Rid, Slot = 1 });
        if (entity.Type == KEntityTypeTransport)
            turn.Save(new Caravan { Id = entity.Id, PlayerId = Player.Rid, Slot = 1, Package = load });
        if (entity.Type is KEntityTypeGuildFort or KEntityTypeGuildFlag or KEntityTypeGuildCollect)
        {
            // Saved again under the same id for each guild building, so that all of them belong to
            // one alliance.
            turn.Save(new Server.Alliance { Id = Id });
            turn.Save(new Stronghold { Id = entity.Id, AllianceId = Id, Kind = entity.Type, Type = entity.ConfigId });
        }

        return turn.Save(entity);
    }));
}
