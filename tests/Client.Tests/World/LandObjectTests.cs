/*
 * Feeds components to the data objects behind marches, monsters, mines, holy lands, caravans and
 * scouts, and checks what they derive from them. Some tests go through Add, Update and Remove, as
 * server entities would, and fetch the result with DataOf; others create a data object and call
 * Set directly. An update may carry only some components, so much of the checking is about what
 * must survive one that lacks a value. Notifications are caught with Sent where a change has to be
 * announced.
 */
using System.Reflection;
using Protomsg;
using Tables;
using static Client.ArmyStatus;
using static Client.CmdConstant;
using static Protomsg.EntityType;

namespace Client.Tests;

public class LandObjectTests : MapTest
{
    /// <summary>
    /// A row reads as command status, target, number of path points, path reason and fight. A march
    /// without points is not moving: (2, 2) gives ATTACK_MARCH with two points, and BATTLEING alone
    /// with none while it fights.
    /// </summary>
    [Fact]
    public void A_marchs_status_follows_from_command_path_and_fight()
    {
        (int Command, int Target, int Points, PathReason Reason, bool Fights, ArmyStatus Expected)[] cases =
        [
            (0, 2, 0, 0, false, STATIONING), (2, 1, 0, 0, false, SPACE_MARCH), (2, 2, 2, 0, false, ATTACK_MARCH),
            (2, 3, 2, 0, false, RETREAT_MARCH), (2, 4, 2, 0, false, FAILED_MARCH), (2, 5, 2, 0, false, COLLECT_MARCH),
            (2, 6, 2, 0, false, RALLY_JOIN_MARCH), (2, 7, 2, 0, false, RALLY_MARCH), (2, 8, 2, 0, false, REINFORCE_MARCH),
            (4, 1, 2, 0, false, RETREAT_MARCH), (5, 1, 2, 0, false, None), (6, 5, 0, 0, true, COLLECTING | BATTLEING),
            (7, 7, 0, 0, false, RALLY_WAIT), (7, 8, 0, 0, false, GARRISONING), (7, 8, 0, 0, true, GARRISONING | BATTLEING),
            (7, 1, 0, 0, false, None), (2, 2, 0, 0, true, BATTLEING), (2, 2, 2, 0, true, ATTACK_MARCH | BATTLEING),
            (2, 2, 2, PathReason.Chase, true, BATTLEING | FOLLOWUP), (2, 2, 2, PathReason.BattleBegin2Slot, false, BATTLEING | MOVE),
            (3, 2, 2, PathReason.BattleBegin2Slot, false, STATIONING),
        ];
        Assert.All(cases, each =>
        {
            // Both fight flags are set together, because a garrisoned march and one in the field
            // are rows of the same table.
            var march = new ArmyLandObjData { pathReason = each.Reason, IsBattle = each.Fights, garrisonBattle = each.Fights };
            march.Set(Command(each.Command, each.Target));
            // The points are all zero; the status depends on how many there are, not on where they
            // lie.
            march.movePath.AddRange(new Vector2[each.Points]);
            // An attacker alone does not make a fight: rows without the fight flag keep their
            // plain marching status although the list is filled.
            march.UpdateAtkIdList(5);
            march.UpdateArmyStatus();
            Assert.Equal(each.Expected, (ArmyStatus)march.armyStatus);
        });
    }

    [Fact]
    public void Whatever_moves_walks_its_path_from_now_and_ignores_the_component_once_it_is_drawn()
    {
        // The entity stands at (100, 100), so the way is 30 to the first point and 40 to the
        // second, 70 in all.
        var path = new MoveData { PathFind = new PathData { CurKingdomPath = { Point(130, 100), Point(130, 140) } } };
        Assert.All([KEntityTypeMarch, KEntityTypeBarbarians, KEntityTypeScout, KEntityTypeTransport], type =>
        {
            Add(type, At(100, 100), path, Command(2, 1), new MoveSpeedData { MoveSpeed = 20_000 });
            var mover = DataOf<MovingLandObjData>();
            // 70 at 20 per second takes 3.5 seconds, and the arrival is rounded up to whole
            // seconds: 4000 ms.
            Assert.Equal(4000, mover.arrivalMillTime - mover.startMillTime);

            Clock.Run(2);
            // Two seconds cover 40: the first leg of 30 and 10 of the second, which puts the mover
            // on segment 1.
            Assert.True(Vector2.Distance(new Vector2(130, 110), mover.GetMovePos()) < 0.5f);
            Assert.Equal(1, mover.GetMoveIndex());

            // From here on the object counts as drawn, and the empty MoveData in the next update
            // must not wipe its path.
            mover.gameobject = new SceneObject("formation");
            Update(type, new MoveData(), new MoveSpeedData { MoveSpeed = 28_000 });
            // The new speed applies from the present place: 30 remain, 30 / 28 is about 1.07
            // seconds, rounded up to 2000 ms. Counting from the start would give 3000.
            Assert.Equal((3, 2000), (mover.movePath.Count, mover.arrivalMillTime - mover.startMillTime));
            Remove(Id);
        });
    }

    [Fact]
    public void A_march_leaves_the_map_to_gather_and_is_built_again_for_its_way_home()
    {
        Add(KEntityTypeMarch, At(1, 1), Command(2, 5));
        var march = DataOf<ArmyLandObjData>();
        march.gameobject = new SceneObject("formation");
        string[] names = [OnCloseSelectMainTroop, OnTroopSelectCancel];
        var marches = Shortcuts.Proxy<TroopProxy>();
        // The march has to be the selected one, or gathering would have no selection to close.
        marches.CurSelectTroopId = Id;

        Assert.Equal(names, Sent(names, () => Update(KEntityTypeMarch, Command(6, 5), new EntityMarchData { CollectEntityId = Id + 1 })));
        // The data object stays while its formation is dropped; LoadStatus remains Loaded, so the
        // loader does not build the formation again during gathering.
        Assert.Equal((null, LandObjLoadStatus.Loaded, Id + 1), (march.gameobject, march.LoadStatus, march.collectEntityId));
        // With another troop selected, an update of the gathering march must not disturb that
        // selection.
        marches.CurSelectTroopId = Id + 1;
        Assert.Empty(Sent(names, () => Update(KEntityTypeMarch, new AttackTargetData())));

        Add(KEntityTypeMarch, Command(2, 3));
        // The command to return resets the status to None on the same data object, which lets the
        // formation be loaded anew.
        Assert.Equal(LandObjLoadStatus.None, march.LoadStatus);
    }

    [Fact]
    public void An_army_adds_up_its_troops_and_takes_strikes_only_as_it_comes_into_view()
    {
        var strikes = new MultiStrikeData { MultiStrike = 2, RptAtkId = { 7, 7, Id + 1 } };
        // Two groups of two billion exceed the range of an int, and type 10201 comes twice, so the
        // total must be a long and equal types must be added.
        Add(KEntityTypeMarch, Army(1001, (10101, 2_000_000_000), (10201, 5), (10201, 6), (10301, 2_000_000_000)),
            new AttackTargetData { TarEntityId = Id + 1 }, strikes);
        // An empty strike component on an update must leave the list from the first appearance as
        // it is.
        Update(KEntityTypeMarch, new MultiStrikeData());

        var march = DataOf<ArmyLandObjData>();
        var hero = Shortcuts.Data.Get<HeroDefine>(1001);
        // 2,000,000,000 + 5 + 6 + 2,000,000,000 = 4,000,000,011, with 5 + 6 = 11 for the repeated
        // type.
        Assert.Equal((4_000_000_011, 11, Id + 1), (march.armyCount, march.soldiers[10201], march.AttackId));
        // Attacker 7 was reported twice and is listed once.
        Assert.Equal([7, Id + 1], march.AtkIdList);
        // A stored skill is the table's number times 100 plus a level: number 12 at level 5 would
        // be 1205.
        Assert.Equal(((hero.skill[0] * 100) + 1, (hero.awakening_skills * 100) + 5), (march.mainHeroSkills![0], march.mainHeroSkills[^1]));

        var skills = march.mainHeroSkills;
        Update(KEntityTypeMarch, Army(0));
        // An army without a main hero keeps the very same skill list; another hero replaces it.
        Assert.Same(skills, march.mainHeroSkills);
        Update(KEntityTypeMarch, Army(1002));
        Assert.NotEqual(skills, march.mainHeroSkills);
    }

    /// <summary>
    /// In the first case 1002 falls in the group of 1001 and ends the list, so 3001 is not reached
    /// even though its own group is new. An id without a row, 9001, ends it in the same way.
    /// </summary>
    [Fact]
    public void Only_fresh_statuses_of_different_groups_are_kept_and_the_first_other_ends_the_list()
    {
        (int[] Ids, int Left, int[] Kept)[] cases =
            [([1001, 2001, 1002, 3001], 10, [1001, 2001]), ([1001], 9, [1001]), ([1001], 8, []), ([1001, 9001, 2001], 10, [1001])];
        var tables = CoreUtils.dataService;
        CoreUtils.dataService = DispatchProxy.Create<IDataService, StatusRows>();
        var city = new CastleLandObjData();
        try
        {
            Assert.All(cases, each =>
            {
                // Rows last ten seconds, so the time left gives the age: 9 left means one second
                // old and kept, 8 left means two seconds old and dropped.
                var end = (ulong)(Shortcuts.ServerNow + each.Left);
                city.Set(new SkillStatusData { StatusSet = { each.Ids.Select(id =>
                    new SkillStatus { StatusId = id, StatusExpireTime = end }) } });
                Assert.Equal(each.Kept, city.LstSkillStatusDatas.Select(status => status.StatusID));
            });
        }
        finally
        {
            CoreUtils.dataService = tables;
        }
    }

    [Fact]
    public void A_mine_knows_who_gathers_there_and_keeps_its_first_kind()
    {
        Add(KEntityTypeCollect, Row(10001), new CollectData { MarchEntityId = Id + 1 });
        var mine = DataOf<RssCollectLandObjData>();
        // Neither side has a guild here; two zeros must not be taken for the same alliance.
        Assert.Equal(RssPointState.CollectedNoByally, Gatherer(Player.Rid + 1, guild: 0, "12|7"));
        Player.GuildId = 3;
        Assert.Equal(RssPointState.CollectedByally, Gatherer(Player.Rid + 1, guild: 3, "x|8"));
        // Leaving the guild changes the state without a new update, so it has to be worked out on
        // reading or on the change itself.
        Player.GuildId = 0;
        Assert.Equal(RssPointState.CollectedNoByally, mine.rssPointStateType);
        // The player's own id decides before any guild is compared.
        Assert.Equal(RssPointState.CollectedByMe, Gatherer(Player.Rid, guild: 3, "13"));
        Assert.Equal(RssPointState.Uncollected, Gatherer(0, guild: 0, ""));
        Update(KEntityTypeCollect, Row(20001));

        // The head text is "head|frame", and a part that is missing or not a number keeps its
        // former value: 13 comes from "13", 8 from "x|8". The kind stays Farmland though the row
        // has changed.
        Assert.Equal((13, 8, RssType.Farmland, Id + 1), (mine.headId, mine.headFrameID, mine.objectType, mine.CollectArmyObjectId));
        // The model, unlike the kind, follows the new row.
        Assert.Equal(Shortcuts.Data.Get<ResourceGatherTypeDefine>(20001).modelId, mine.PrefabName.Value);

        RssPointState Gatherer(long player, ulong guild, string head)
        {
            Update(KEntityTypeCollect, new EntityOwnerData { PlayerId = (ulong)player, GuildId = guild, PlayerHead = head });
            return mine.rssPointStateType;
        }
    }

    [Fact]
    public void A_barbarian_chases_while_it_has_a_way_to_go_and_drops_its_fight_mark_once()
    {
        Add(KEntityTypeBarbarians, Row(1001), new BarbariansData { Orientation = 90 });
        var monster = DataOf<BarbarianLandObjData>();
        Assert.Equal(MONSTER_STANBY, (ArmyStatus)monster.armyStatus);
        // An orientation of 90 degrees points along positive Y.
        Assert.Equal(1, monster.InitTarget.Y, 1e-6);

        monster.movePath.AddRange(new Vector2[3]);
        // With three points, index 1 still has a point ahead, so the fight is a chase; index 2 is
        // the last point, and the monster stands and fights.
        monster.autoMoveIndex = 1;
        Update(KEntityTypeBarbarians, new AttackTargetData { TarEntityId = 5 }, Battle(true));
        Assert.Equal(BATTLEING | FOLLOWUP, (ArmyStatus)monster.armyStatus);
        monster.autoMoveIndex = 2;
        Update(KEntityTypeBarbarians);
        Assert.Equal(ENMU_FORMATION_STATE.FIGHT, monster.State);

        // Two components in one update both say that the fight is over, but the mark is removed
        // once.
        Assert.Single(Sent([MapRemoveMonsterFightHud], () => Update(KEntityTypeBarbarians, Battle(false), Battle(false))));
    }

    [Fact]
    public void Holy_lands_show_their_state_and_their_holders_colour()
    {
        (uint Status, bool IsTaken, long Left, int Temple, int Pass)[] cases =
            [(0, true, 60, 0, 0), (1, true, 60, 3, 1), (1, true, -1, 3, 3), (2, false, -1, 2, 2), (3, true, -1, 4, 3),
                (3, false, 60, 1, 1)];
        // Both objects are reused for all the rows, so each Set must fully replace the state left
        // by the row before.
        var (temple, pass) = (new TempleLandObjData(), new PassLandObjData());
        Assert.All(cases, each =>
        {
            temple.Set(new TempleData { Status = each.Status, IsCaptured = each.IsTaken });
            // A negative Left puts the end time in the past. For status 1 this moves the pass from
            // 1 to 3, while the temple stays at 3 and takes no account of time.
            pass.Set(new PassData { Status = each.Status, IsCaptured = each.IsTaken, EndTime = (ulong)(Shortcuts.ServerNow + each.Left) });
            Assert.Equal((each.Temple, each.Pass), (temple.holyLandStatus, pass.holyLandStatus));
        });

        // The flag is cleared first, so finding it true afterwards proves that the calls below
        // raised it.
        temple.TerritoryUpdate = false;
        // The sign sits in the upper bits of the icon, above the lowest 16; 10 << 16 therefore
        // selects sign row 10. The pass has no owner and stays white.
        temple.Set(new EntityOwnerData { GuildId = 4, GuildIcon = 10 << 16 });
        temple.Set(new TempleData());
        Assert.True(temple.TerritoryUpdate);
        Assert.Equal((Color.Parse(Shortcuts.Data.Get<AllianceSignDefine>(10).colour), Color.White),
            (temple.TerritoryColor, pass.TerritoryColor));
    }

    [Fact]
    public void A_caravan_keeps_its_load_through_a_command_without_one_and_a_scout_knows_its_cave()
    {
        var package = new GuildTransportPackage { ResourceSet = { new TransportResource { SubType = 3, Value = Id } }, ToPlayerId = 9 };
        Add(KEntityTypeTransport, new TransportCommand { TargetId = 5, CommandPackage = new() { GuildPackage = package } });
        // This command has a new target but no package: targetId becomes 6, while the load and the
        // receiver 9 are kept.
        Update(KEntityTypeTransport, new TransportCommand { TargetId = 6 });
        var caravan = DataOf<TransportLandObjData>();
        Assert.Equal((Id, 9, 6, 0),
            (Assert.Single(caravan.transportResourceInfo).load, caravan.targetRid, caravan.targetId, caravan.TargetId));

        // Target 4 marks a cave. Working there shows as SURVEYING and must not set
        // IsInScoutWorking as well.
        var visit = new ScoutCommand { TargetType = (ScoutCommandTarget)4, CommandStatus = ScoutCommandStatus.KScoutCommandStatusWorking };
        Add(Entity(KEntityTypeScout, Id + 1, visit, new EntityScoutData { ScoutIndex = 3 }));
        var scout = DataOf<ScoutLandObjData>(Id + 1);
        Assert.Equal((SURVEYING, true, false, 0.6f),
            ((ArmyStatus)scout.armyStatus, scout.IsInCave, scout.IsInScoutWorking, scout.armyRadius));
    }

    private static MarchCommand Command(int status, int target) =>
        new() { CommandStatus = (MarchCommandStatus)status, TargetType = (MarchCommandTarget)target };

    /// <summary>Every status below 9000 lasts ten seconds.</summary>
    public class StatusRows : DispatchProxy
    {
        /// <summary>
        /// Null for ids from 9000 on plays the part of a missing row; any other kind of table call
        /// gets null too.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? args) =>
            args is [int and < 9000] ? new SkillStatusDefine { remain_time = 10 } : null;
    }
}
