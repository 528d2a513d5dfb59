/*
 * Follows marches from server notices through WorldMapLogicMgr to the formations drawn on the map,
 * including battle music, attackers' slots and reports of the moved view. Draw makes a formation
 * for an army and waits until the manager knows it; only then can SendOn or SendAgainst set it
 * moving. These two send the command before the path. Time passes through Clock.Run or StepUntil,
 * and positions, states, sounds and requests are checked afterwards.
 */
using Protomsg;
using static Client.ENMU_FORMATION_STATE;

namespace Client.Tests;

/// <summary>From the server's notices to the formations, through the real handlers.</summary>
public class MarchOnMapTests : MarchTest
{
    /// <summary>
    /// Formations asserts that the troop manager is not null, so this has to run before a test
    /// touches it.
    /// </summary>
    public MarchOnMapTests() => WorldMapLogicMgr.Instance.Initialize();

    private static ITroopMgr Formations => WorldMapLogicMgr.Instance.TroopMgr!;

    [Fact]
    public void A_march_walks_round_the_corners_of_its_path_and_stands_when_it_is_told()
    {
        var formation = Draw(AddForeignMarch());

        SendOn(At(100, 100), At(104, 100), At(104, 104), At(100, 104));
        // Six units at 2 a second: 4 along the first leg and 2 up the second.
        Clock.Run(3);
        AssertAt(formation, 104, 102);
        // After 14 units of travel on a path of 12 the formation waits at the end, yet remains in
        // MOVE until the server's command says that it stands.
        Clock.Run(4);
        Assert.Equal((MOVE, new Vector2(100, 104)), (formation.State, formation.Object.Position.XZ()));

        Order(MarchCommandStatus.KMarchCommandStatusStation, MarchCommandTarget.KMarchCommandTargetStation, At(100, 104));
        Assert.Equal(IDLE, formation.State);
        // Standing keeps the heading of the last leg, which ran towards lower x.
        Assert.Equal(-1, formation.Object.Forward.X, 0.001);
    }

    [Fact]
    public void After_a_stall_of_several_legs_it_heads_on_and_not_back()
    {
        var army = AddForeignMarch();
        var formation = Draw(army);
        SendOn(At(100, 100), At(101, 100), At(101, 101), At(102, 101), At(102, 120));

        // Moving the start back by 3 seconds acts as a stall. With the second that follows, 8
        // units are due: three legs of 1, then 5 of the last, from 101 to 106.
        army.startMillTime -= 3000;
        Clock.Run(1);

        AssertAt(formation, 102, 106);
    }

    [Fact]
    public void A_march_that_leaves_the_view_is_forgotten_at_once_and_goes_after_its_fade()
    {
        var army = AddForeignMarch();
        var formation = Draw(army);

        Shortcuts.Notify(CmdConstant.LandObjRemove, new List<LandObjDataBase> { army });
        // The manager and the army let go at once, while the object itself lives on for its fade.
        Assert.True(Formations.GetTroop(Target) == null && army.gameobject == null && formation.Exists());
        Clock.Run(0.7);

        Assert.True(formation.IsMissing());
    }

    [Fact]
    public void A_reconnect_takes_every_formation_away_also_one_that_fades()
    {
        Troop[] formations = [Draw(AddForeignMarch()), Draw(AddForeignMarch(Target + 1))];
        // Leaves the first formation fading, no longer listed by the manager but still on the map,
        // so clearing has to reach beyond the list.
        Formations.RemoveTroop(Target);

        Shortcuts.Global<PVPGlobalMediator>().Clear(isNet: false);

        Assert.All(formations, formation => Assert.True(formation.IsMissing()));
        Assert.Empty(Formations.GetTroops());
    }

    [Fact]
    public void The_music_of_war_waits_for_an_accepted_order_and_ends_with_the_last_battle()
    {
        ArmyLandObjData[] armies = [AddMarch(1), AddMarch(2)];
        AddForeignMarch();
        // Formations are loaded over several steps. The recording begins only after both are
        // there.
        StepUntil(() => armies.All(army => Formations.IsContainTroop(army.objectId)));
        var sounds = SoundRecorder.Start();
        Marches.OnMapMarCh(1, TroopAttackType.Attack, Target, null, isSituStation: false);
        // A refused order must not start the music, although the client has already sent it.
        Receive(new MsgGS2CLMarchCommandReply { ErrorCode = (int)ErrorCode.KEcmapNotEnougthTroopCount });
        Assert.Empty(Music());

        Array.ForEach(armies, army => SendAgainst(army, Target));
        // One of two fighting marches goes. No end is heard yet, because the other is still in
        // battle.
        Formations.RemoveTroop(armies[0].objectId);
        Assert.Equal(["music_pvp_start", "music_pvp_start"], Music());

        // The reconnect takes away the last battle, and a single end follows.
        Shortcuts.Notify(CmdConstant.NetWorkReconnecting);
        Assert.Equal(["music_pvp_start", "music_pvp_start", "music_pvp_end"], Music());

        string[] Music() => [.. sounds.Where(sound => sound.StartsWith("music_pvp", StringComparison.Ordinal))];
    }

    [Fact]
    public void The_music_of_war_ends_when_the_march_is_sent_on_against_barbarians()
    {
        var army = AddMarch(1);
        AddForeignMarch(Stranger);
        AddMonster();
        StepUntil(() => Formations.IsContainTroop(army.objectId));
        var sounds = SoundRecorder.Start();

        SendAgainst(army, Stranger);
        Assert.DoesNotContain("music_pvp_end", sounds);
        // The second target is a monster rather than a player's march, so the war music stops even
        // though the army goes on to fight.
        SendAgainst(army, Target);
        Assert.Contains("music_pvp_end", sounds);
    }

    [Fact]
    public void A_target_answers_its_first_attacker_and_then_the_next()
    {
        var (first, second) = (AddForeignMarch(Target + 1).objectId, AddForeignMarch(Target + 2).objectId);
        Formations.UpdateTarget(first, Target);
        Formations.UpdateTarget(second, Target);
        Assert.Equal(first, Opponent());

        // Target 0 withdraws an attacker. The next one then moves up, and with none left the
        // answer is 0.
        Formations.UpdateTarget(first, 0);
        Assert.Equal(second, Opponent());
        Formations.UpdateTarget(second, 0);
        Assert.Equal(0, Opponent());

        static long Opponent() => Formations.GetAttackerPos(Target, out var attacker, out _) ? attacker : 0;
    }

    /// <summary>
    /// A monster's slots are 45 degrees wide and centred, so slot 1 reaches from 337.5 through 0 to
    /// 22.5 inclusive. Holy land fits slots of 30 degrees: 344 is just short of 345, where slot 1
    /// would begin again. Check points give 0 at some angles.
    /// </summary>
    [Theory]
    [InlineData(RssType.Monster, 22.5f, 1)]
    [InlineData(RssType.Monster, 23, 2)]
    [InlineData(RssType.Monster, 337.4f, 8)]
    [InlineData(RssType.Monster, 337.5f, 1)]
    [InlineData(RssType.HolyLand, 344, 12)]
    [InlineData(RssType.CheckPoint, 90, 0)]
    [InlineData(RssType.CheckPoint, 300, 6)]
    [InlineData(RssType.CheckPoint, 361, 0)]
    [InlineData(RssType.Rune, 10, 0)]
    public void Attackers_stand_in_slots_around_their_target(RssType kind, float angle, int slot)
    {
        // Changes the kind of an ordinary monster, so that one entity serves for all rows.
        AddMonster().objectType = kind;

        Assert.Equal(slot, Formations.CalStanceIndex(Target, angle));
    }

    [Fact]
    public void Who_looks_away_and_back_before_the_server_has_answered_gets_the_first_view_again()
    {
        var map = new PVPGlobalMediator();
        Shortcuts.Proxy<RssProxy>().SetMapMoveCenter(new Vector2(500, 500));

        // No reply arrives between the two moves. The second must still be sent, although it
        // returns to the starting centre, or the server's last word would be the view at 900.
        map.CheckMapViewOutDis(900, 500);
        map.CheckMapViewOutDis(500, 500);

        Assert.Equal(500_000, Sent<MsgCL2GSViewMapRequest>()[^1].Position.X);
    }

    [Theory]
    [InlineData(29.9f, 1)]
    [InlineData(30, 2)]
    public void The_first_move_of_the_view_is_reported_and_then_only_long_ones(float distance, int reports)
    {
        var map = new PVPGlobalMediator();
        Shortcuts.Proxy<RssProxy>().SetMapMoveCenter(new Vector2(500, 500));
        // Only requests after this point count, whatever the setup has sent.
        var before = Sent<MsgCL2GSViewMapRequest>().Length;

        // A move of 2 units is reported because it is the first. From there the second covers
        // about 29.97 or 30.07 units, on either side of the limit of 30.
        map.CheckMapViewOutDis(502, 500);
        map.CheckMapViewOutDis(500, 500 + distance);

        Assert.Equal(reports, Sent<MsgCL2GSViewMapRequest>().Length - before);
    }

    private static void AssertAt(Troop formation, float x, float z) =>
        Assert.Equal(0, Vector2.Distance(new Vector2(x, z), formation.Object.Position.XZ()), 0.15);

    private static void Order(MarchCommandStatus status, MarchCommandTarget target, vector2d from) =>
        LandObjSimulator.Simulate_MarchCommandUpdateNotice(Target, from, from, target, status);

    /// <summary>
    /// The target is free to choose, unlike in Order, which concerns the march Target itself. The
    /// short path sets the army moving after its battle command.
    /// </summary>
    private static void SendAgainst(ArmyLandObjData army, long target)
    {
        var command = new MarchCommand
        {
            StartPos = At(100, 100), TargetId = (ulong)target, TargetType = MarchCommandTarget.KMarchCommandTargetBattle,
            CommandStatus = MarchCommandStatus.KMarchCommandStatusMoving,
        };
        Receive(new MsgGS2CLMarchCommandUpdateNotice { EntityId = (ulong)army.objectId, Command = command });
        LandObjSimulator.Simulate_EntityMovePathNotice(army.objectId, speed: 2000, radius: 1000, [At(100, 100), At(110, 100)]);
    }

    private static void SendOn(params vector2d[] path)
    {
        Order(MarchCommandStatus.KMarchCommandStatusMoving, MarchCommandTarget.KMarchCommandTargetPosition, path[0]);
        LandObjSimulator.Simulate_EntityMovePathNotice(Target, speed: 2000, radius: 1000, path);
    }

    /// <summary>As the map's loader does with what is in view.</summary>
    private Troop Draw(ArmyLandObjData army)
    {
        // The army is marked as loaded before its object is requested. The object comes through a
        // callback, so steps are run until the manager holds the troop.
        army.LoadStatus = LandObjLoadStatus.Loaded;
        CoreUtils.assetService.Instantiate("Formation", made => Formations.InitTroopObj(made, army));
        StepUntil(() => Formations.IsContainTroop(army.objectId));
        return Formations.GetTroop(army.objectId)!;
    }
}
