/*
 * Checks which requests the client sends, and which tips it shows, when the player orders marches
 * about. A test first puts marches and targets on the map through the helpers of MarchTest, then
 * calls the march proxy or FightHelper as the user interface would. Server answers are played in
 * with Receive, so a test decides when and in what order they arrive. What went out is read back
 * through Sent and Commands, and refusals are checked with ExpectTip.
 */
using Protomsg;
using static Protomsg.EntityPropertyType;
using static Protomsg.MarchCommandTarget;

namespace Client.Tests;

public class MarchOrderTests : MarchTest
{
    /// <summary>
    /// Filters the recorded requests anew at each access, so a test can read it before and after an
    /// answer and see what the answer set off.
    /// </summary>
    private MsgCL2GSMarchCommandRequest[] Commands => Sent<MsgCL2GSMarchCommandRequest>();

    [Fact]
    public void A_new_march_names_only_the_kinds_that_go()
    {
        Marches.SituStation = true;
        Marches.SendNewMsgMarchRequest(
            Hero, 1002, [new() { unitId = Infantry, unitCount = -5 }, new() { unitId = Cavalry, unitCount = 30 }], TroopAttackType.Collect,
            Target, (5000, 6000), isSituStation: false);

        var request = Assert.Single(Sent<MsgCL2GSCreateMarchRequest>());
        // Only the cavalry is expected: the entry with the count -5 is dropped instead of being
        // sent as a negative or zero number.
        Assert.Equal(new Protomsg.ArmyData { Hero1 = Hero, Hero2 = 1002, CurrentTroops = { Soldiers(Cavalry, 30) } }, request.Army);
        // The place was given as (5000, 6000), and At(5, 6) is 5000 and 6000 in thousandths, so
        // the coordinates go out unscaled.
        Assert.Equal(
            new MarchCommand { TargetType = KMarchCommandTargetCollect, TargetId = Target, Position = At(5, 6), IsQuarter = 1 },
            request.Command);
    }

    [Fact]
    public void An_attack_goes_to_every_selected_march_and_finds_the_place_of_its_target()
    {
        SelectThree();
        AddMonster();

        Marches.TroopMapMarCh(2, TroopAttackType.Attack, Target);

        // The march named in the call comes first, then the rest in the order of their selection:
        // 2, then 1 and 3.
        Assert.Equal([2u, 1u, 3u], Commands.Select(request => request.MarchIndex));
        // The call gave no position, so (130, 140) can only come from the monster that AddMonster
        // placed there.
        Assert.All(Commands, request => Assert.Equal(At(130, 140), request.Command.Position));
        Assert.Empty(Marches.MultiSelectTroopList);
    }

    [Fact]
    public void A_group_moves_to_the_places_that_the_server_chooses()
    {
        SelectThree();
        // The currently selected march becomes the main one, even though the order below names
        // march 1.
        Marches.CurSelectTroopId = Own + 3;

        Marches.TroopMapMarCh(1, TroopAttackType.Space, 0, new TroopPosInfo { x = 9000, y = 8000 });
        var asked = Assert.Single(Sent<MsgCL2GSMultiMarchRequest>()).Command;
        // Prepend puts the main march in front of the others, so one comparison covers both: 3
        // leads, 1 and 2 follow.
        Assert.Equal([3u, 1u, 2u], asked.RptMarchPos.Select(march => march.MarchIdx).Prepend(asked.MainMarchIdx));
        // No march has its command yet, because the single places are known only from the reply.
        Assert.Empty(Commands);

        // The reply turns into one command per march, each with its own place: march 2 gets At(2,
        // 8), whose X is 2000.
        Receive(new MsgGS2CLMultiMarchReply { RptMarchPos = { Enumerable.Range(1, 3).Select(Place) } });
        Assert.Equal([(1u, 1000L), (2u, 2000L), (3u, 3000L)], Commands.Select(request => (request.MarchIndex, request.Command.Position.X)));

        static MarchPos Place(int index) => new() { MarchIdx = (uint)index, Position = At(index, 8) };
    }

    [Fact]
    public void Of_two_orders_the_later_counts_although_the_server_is_still_being_asked_about_the_earlier()
    {
        SelectThree();
        Marches.TroopMapMarCh(1, TroopAttackType.Space, 0, new TroopPosInfo { x = 9000, y = 8000 });
        // March 3 now waits for two answers: that to the group move and that to this reinforcement
        // query.
        Marches.DragTroopSendReenforce(Target, Marches.GetArmyDataByIndex(3), null, DragReenType.Troop);
        Marches.TroopMapMarCh(2, TroopAttackType.Retreat, 0);
        Marches.TroopMapMarCh(3, TroopAttackType.Retreat, 0);

        // The reply still names all three marches, but 2 and 3 have been told to retreat since, so
        // it may only move march 1.
        Receive(new MsgGS2CLMultiMarchReply { RptMarchPos = { Enumerable.Range(1, 3).Select(index => new MarchPos { MarchIdx = (uint)index }) } });
        Receive(new MsgGS2CLReenforceQueryInfoReply { Info = new ReenforceInfo { EntityId = Target, Capacity = 1000 } });

        // The retreats went out at once and therefore stand first. March 1 follows with the
        // group's reply, and the reinforcement reply adds nothing for march 3.
        Assert.Equal(
            [(2u, KMarchCommandTargetMoveBack), (3u, KMarchCommandTargetMoveBack), (1u, KMarchCommandTargetPosition)],
            Commands.Select(request => (request.MarchIndex, request.Command.TargetType)));
    }

    [Fact]
    public void A_refused_group_move_says_why()
    {
        SelectThree();
        Marches.TroopMapMarCh(1, TroopAttackType.Space, 0, new TroopPosInfo());

        // The reply carries a place as well as an error code. The error has to win, so the place
        // must not become a command.
        Receive(new MsgGS2CLMultiMarchReply { ErrorCode = (int)ErrorCode.KEcmapStateNotConnected, RptMarchPos = { new MarchPos() } });

        Assert.Empty(Commands);
        ExpectTip(Text(730263));
    }

    /// <summary>
    /// With code 0 the march command was accepted and the war fever request follows. With 5038 it
    /// was refused, and no fever may start.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(5038, 0)]
    public void War_fever_waits_for_the_players_consent_and_then_for_the_servers(int errorCode, int fevers)
    {
        // A new player's shield would bring a question of its own.
        Shortcuts.Send(new MsgCL2GSRemovePeaceShieldRequest());
        // The shield goes only when the server has answered, so the test steps the game until the
        // check no longer objects.
        StepUntil(() => !Marches.CheckAttackMyBuff(), "the shield's end");
        Player.Level = 10;
        AddMarch(1);
        AddForeignMarch();

        Marches.TroopMapMarCh(1, TroopAttackType.Attack, Target);
        Assert.Empty(Commands);
        // Added with += because the constructor of MarchTest has put its recorder here; a plain
        // assignment would drop it and leave Sent without the later requests.
        Net.netClient!.OnSendMessage += (_, request) =>
        {
            // The answer has to be there before the local server's own.
            if (request is MsgCL2GSMarchCommandRequest)
                Receive(new MsgGS2CLMarchCommandReply { ErrorCode = errorCode });
        };
        Driver.Tap("UI_Common_AlertSure2/UI_Model_StandardButton_Blue");

        Assert.Single(Commands);
        Assert.Equal(fevers, Sent<MsgCL2GSStartWarManiaRequest>().Length);
    }

    /// <summary>
    /// Each case meets one obstacle: a player of level 1 before an unshielded city, and a player of
    /// level 10 before a shielded one.
    /// </summary>
    [Theory]
    [InlineData(1, false, 181186)]
    [InlineData(10, true, 181187)]
    public void A_city_is_safe_from_beginners_and_under_its_shield(int level, bool isShielded, int tip)
    {
        Player.Level = level;
        AddMarch(1);
        AddTarget(
            EntityType.KEntityTypeCastle, 0, Owner(Stranger),
            Part(KEntityPropertyTypeCastleExtendData, new CastleExtendData { InPeaceShield = isShielded, CampId = 101 }));

        Marches.TroopMapMarCh(1, TroopAttackType.Attack, Target);

        ExpectTip(Text(tip, CoreUtils.Config.attackCityLevel));
        Assert.Empty(Commands);
    }

    [Theory]
    [InlineData(10001, 1)]
    [InlineData(30001, 0)]
    public void Stone_needs_its_technology(int resource, int commands)
    {
        AddMarch(1);
        AddTarget(EntityType.KEntityTypeCollect, resource);

        Marches.TroopMapMarCh(1, TroopAttackType.Collect, Target, new TroopPosInfo());

        Assert.Equal(commands, Commands.Length);
    }

    [Theory]
    [InlineData(EntityType.KEntityTypeCollect, 10001, 0, TroopAttackType.Collect)]
    [InlineData(EntityType.KEntityTypeCollect, 10001, -1, TroopAttackType.Space)]
    [InlineData(EntityType.KEntityTypeCollect, 10001, Stranger, TroopAttackType.Attack)]
    [InlineData(EntityType.KEntityTypeCastle, 0, Stranger, TroopAttackType.Attack)]
    [InlineData(EntityType.KEntityTypeGuildFlag, 3, Stranger, TroopAttackType.Attack)]
    [InlineData(EntityType.KEntityTypeBarbarianFort, 2001, 0, TroopAttackType.Attack)]
    public void The_target_and_its_owner_choose_the_order(EntityType type, int configId, long owner, TroopAttackType order)
    {
        // A negative owner stands for the player, whose id is known only at run time and so cannot
        // be an attribute argument. Owner 0 is nobody.
        AddTarget(type, configId, Owner(owner < 0 ? Player.Rid : owner));

        Assert.Equal(order, Marches.GetTroopAttackType(Target));
    }

    /// <summary>
    /// The 300 + 200 soldiers already there leave room for 500 of 1000. So 500 still fit and 501 do
    /// not, while one soldier is refused if the same march is there already.
    /// </summary>
    [Theory]
    [InlineData(500, Stranger, 0)]
    [InlineData(501, Stranger, 730275)]
    [InlineData(1, Own + 1, 730274)]
    public void A_dragged_reinforcement_goes_only_where_there_is_room(int soldiers, long alreadyThere, int tip)
    {
        var army = new Protomsg.ArmyData { CurrentTroops = { Soldiers(Infantry, 300), Soldiers(Cavalry, 200) } };
        var info = new ReenforceInfo { EntityId = Target, EntityType = EntityType.KEntityTypeCastle, Capacity = 1000 };
        info.Reenforces.Add(new ReenforceArmyData { EntityId = (ulong)alreadyThere, Army = army });
        // AddMarch(1) has the entity id Own + 1, which is the army already present in the third
        // case.
        Marches.DragTroopSendReenforce(Target, AddMarch(1, soldiers), null, DragReenType.Troop);

        Receive(new MsgGS2CLReenforceQueryInfoReply { Info = info });
        // The same answer comes a second time and must not send a second command: the query is
        // used up by the first.
        Receive(new MsgGS2CLReenforceQueryInfoReply { Info = info });

        Assert.Equal(tip == 0 ? [KMarchCommandTargetJoinReenforce] : [], Commands.Select(request => request.Command.TargetType));
        if (tip != 0)
            ExpectTip(Text(tip));

        // The notice names the army by its entity id. Once it is gone, the stored count of
        // reinforcements has to fall to 0.
        Receive(new MsgGS2CLReenforceLeaveArmyNotice { EntityId = Target, LeaveEntityId = (ulong)alreadyThere });
        Assert.Equal(0, Marches.GetHaveReenForceNum(Target));
    }

    [Fact]
    public void A_full_rally_is_not_joined()
    {
        FightHelper.Instance.JoinRally(Target, Stranger, 0, 0, rallyTroopNum: 0, timespan: 60);

        ExpectTip(Text(730275));
        Assert.False(CoreUtils.uiManager!.ExistUI(UI.s_createMainTroops));
    }

    [Fact]
    public void A_march_that_is_refused_for_its_soldiers_names_them()
    {
        var home = new ArmyInfoData { ArmyInfo = { new Protomsg.ArmyInfo { ArmyId = Infantry, Count = 10 } } };
        Receive(new MsgGS2CLAllArmyNotice { Infos = { home } });
        Marches.SendNewMsgMarchRequest(Hero, 0, [new() { unitId = Infantry, unitCount = 11 }], TroopAttackType.Space, 0, default, false);

        // The reply holds only an error code, so the client has to find the scarce kind itself: 11
        // infantry were asked for and 10 are at home.
        Receive(new MsgGS2CLCreateMarchReply { ErrorCode = (int)ErrorCode.KEcmapNotEnougthTroopCount });

        ExpectTip(Text(200010, Text(2200001)));
    }

    [Fact]
    public void The_march_window_needs_a_free_slot()
    {
        Assert.True(Marches.GetIsCityCreateTroop());
        Assert.Single(Marches.GetAvailableHeros());
        // This march takes the new player's one slot and also his one hero, whom March puts at its
        // head.
        AddMarch(1);

        FightHelper.Instance.OpenCreateArmyPanel(Target);

        ExpectTip(Text(200107));
        Assert.Empty(Marches.GetAvailableHeros());
    }

    [Fact]
    public void The_next_march_is_composed_after_the_answer_to_the_last()
    {
        Marches.Departure.Send<MsgGS2CLCreateMarchReply>(() =>
            Marches.SendNewMsgMarchRequest(Hero, 0, [new() { unitId = Infantry, unitCount = 1 }], TroopAttackType.Space, 0, default, false));

        // The slot is still free here. The tip about a missing slot can only appear if the check
        // waits for the reply, after AddMarch has taken the slot.
        FightHelper.Instance.OpenCreateArmyPanel(Target);
        AddMarch(1);
        Receive(new MsgGS2CLCreateMarchReply());

        ExpectTip(Text(200107));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_window_of_the_next_march_does_not_come_over_one_that_the_player_has_opened_meanwhile(bool isElsewhere)
    {
        // The server does not answer this with a march, so the test can.
        Marches.Departure.Send<MsgGS2CLCreateMarchReply>(() => Shortcuts.Send(new MsgCL2GSRemovePeaceShieldRequest()));
        FightHelper.Instance.OpenCreateArmyPanel(Target);
        if (isElsewhere)
        {
            UI.s_WinArmyShow.Show(null);
            // The other window has to be active before the reply comes, or the waiting one would
            // find nothing in its way.
            StepUntil(() => UI.s_WinArmyShow.IsActive);
        }

        Receive(new MsgGS2CLCreateMarchReply());

        Assert.Equal(!isElsewhere, UI.s_createAnmy.IsOpen);
    }

    [Theory]
    [InlineData(EntityType.KEntityTypeTemple, 1, OpenPanelType.None, 730264)]
    [InlineData(EntityType.KEntityTypeTemple, 1, OpenPanelType.Reinfore, 500800)]
    [InlineData(EntityType.KEntityTypeGuildFlag, 3, OpenPanelType.None, 732029)]
    [InlineData(EntityType.KEntityTypeBarbarianFort, 2001, OpenPanelType.None, -1)]
    public void Strongholds_are_closed_to_a_player_without_an_alliance(EntityType type, int configId, OpenPanelType order, int refusal)
    {
        AddTarget(type, configId);

        // Tuple elements are evaluated from left to right, so the call has set tip before it is
        // read. A refusal of -1 in the data means that the attack is allowed.
        Assert.Equal((refusal < 0, refusal), (FightHelper.Instance.IsHolylandCanAttack(Target, out var tip, order), tip));
    }

    [Fact]
    public void A_fight_is_judged_by_the_share_of_the_enemys_power()
    {
        // Shares of 1, just under 1, 0.5, 0.4 and just under 0.4 give five consecutive text ids,
        // so equal power and exactly 0.4 belong to the better side of their bounds. The numbers
        // exceed the range of int.
        long[] powers = [10_000_000_000, 9_999_999_999, 5_000_000_000, 4_000_000_000, 3_999_999_999];

        Assert.Equal(
            Enumerable.Range(200053, 5), powers.Select(power => FightHelper.Instance.GetFightingDifficultTip(power, 10_000_000_000)));
    }

    /// <summary>
    /// Adds marches 1 to 3 and selects them in that order, on which the expected order of commands
    /// and group members depends.
    /// </summary>
    private static void SelectThree()
    {
        for (var index = 1; index <= 3; index++)
            Marches.AddMultiSelectTroopId(AddMarch(index).objectId);
    }
}
