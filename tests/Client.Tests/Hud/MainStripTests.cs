/*
 * Checks the main screen's strip: warnings, the main task, the rows of marches and the countdown
 * of packs. Warnings and task replies are delivered by hand, while marches are really sent through
 * the local server by SendTwoMarches. Since flashes, animations and taps take time, pauses are
 * part of what is tested and cannot simply be shortened.
 */
using Google.Protobuf;
using Protomsg;
using static Protomsg.MapAlarmType;

namespace Client.Tests;

public class MainStripTests : PlayerTest
{
    private const string Strip = "UI_Item_Queue/";

    /// <summary>
    /// Gives the last character of each flash's name, once the suffix of an instantiated object is
    /// off: "UE_IF_WarnFlash_2(Clone)" becomes "2".
    /// </summary>
    private static string[] Flashes =>
        [.. UI.s_mainInterface.uiObj!.SelfAndDescendants().Select(node => node.Name).Where(name => name.StartsWith("UE_IF_WarnFlash"))
            .Select(name => name.Replace("(Clone)", "")[^1..])];

    [Fact]
    public void A_friendly_flash_replaces_a_hostile_one_and_ends_by_itself_while_its_button_stays()
    {
        Warn(KMapAlarmScout, source: 1);
        var first = LoosePath.Find("UE_IF_WarnFlash_1");
        Warn(KMapAlarmMarchAttack, source: 2);
        // A second hostile warning keeps the running flash, the very same object, instead of
        // starting another.
        Assert.Same(first, LoosePath.Find("UE_IF_WarnFlash_1"));

        Warn(KMapAlarmReenforce, source: 3);
        Assert.Equal(["2"], Flashes);
        Driver.Pause(5);
        Assert.Empty(Flashes);
        Assert.NotNull(LoosePath.Find("btn_warn"));
    }

    [Fact]
    public void An_ignored_warning_keeps_its_button_without_a_flash_even_if_that_was_still_loading()
    {
        // With no pause, the warning is ignored before its flash has had time to load. The pause
        // further down gives a late flash the chance to appear wrongly.
        Warn(KMapAlarmMarchAttack, source: 1, seconds: 0);
        Shortcuts.Proxy<WarWarningProxy>().ShieldAllWarning();
        Driver.Pause(0.5);

        Assert.Empty(Flashes);
        Assert.NotNull(LoosePath.Find("btn_warn"));
    }

    [Fact]
    public void The_music_of_war_lasts_as_long_as_an_enemy_is_coming_whatever_allies_do()
    {
        var sounds = SoundRecorder.Start();
        Warn(KMapAlarmMarchAttack, source: 1);
        Warn(KMapAlarmReenforce, source: 2);
        Assert.True(WorldMapLogicMgr.Instance.TroopMgr!.CheckHaveTroopAtkMe());
        Assert.DoesNotContain("music_pvp_end", sounds);

        // Only source 1, the attacker, is removed. The ally's march is still under way and must
        // not keep the music going.
        Receive(new MsgGS2CLRemoveAlarmNotice { TargetEntityId = 1, SrcEntityIds = { 1 } });
        Assert.Contains("music_pvp_end", sounds);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_claim_is_celebrated_only_when_the_server_grants_it(int error, bool isGranted)
    {
        Receive(new MsgGS2CLTaskMainTaskUpdateNotice { MainTask = new TaskData { TaskId = 10, Status = 2, Value = 1 } });
        Driver.Pause(0.5);
        var rewards = Listen(CmdConstant.TipRewardGroup);
        // The server's own answer is suppressed, so that the tap alone can be seen to give nothing
        // and the reply's error code decides.
        LocalServer.Faults.IgnoreNext<MsgCL2GSTaskMainTaskAwardRequest>();
        Driver.DoubleTap(Driver.PointOf("sv_list_tasks/10"));
        Assert.Empty(rewards);

        Receive(new MsgGS2CLTaskMainTaskAwardReply { TaskId = 10, ErrorCode = error });
        Driver.Pause(1);

        Assert.Equal(isGranted ? 1 : 0, rewards.Count);
        Assert.Equal(isGranted, LoosePath.Find("sv_list_tasks/10") == null);
        // A row may be hidden at any scale, but one that is active must have its full size, with
        // no animation left half done.
        Assert.All(UI.s_mainInterface.uiObj!.Find("UI_Item_HotTask")!.SelfAndDescendants().Where(node => node.Name is "10" or "15"),
            row => Assert.True(!row.ActiveInHierarchy || row.LocalScale == Vector3.One));
    }

    [Fact]
    public void A_tap_selects_a_march_a_double_tap_all_and_a_drag_takes_one_out()
    {
        var marches = SendTwoMarches();
        var (selections, drags) = (Listen(CmdConstant.TouchTroopSelect), Listen(CmdConstant.SelectTroopDragMove));
        var newest = Driver.PointOf(Strip + "UI_Item_MainIFArm");

        Driver.Tap(newest);
        // A single tap is not reported at once, since a second one may still follow; it arrives
        // after the short pause.
        Assert.Empty(selections);
        Driver.Pause(0.3);
        Assert.Equal([(marches[1], false, false)], Taken(selections));

        // The windows take no input while the camera flies to the march.
        StepUntil(() => !WorldMainCamera.Instance!.IsAutoMoving());
        Driver.Pause(0.5);
        Driver.DoubleTap(newest);
        Driver.Pause(0.3);
        // A double tap sends one request per march, and only the last carries the closing flag.
        // The newest march stands in the first row, so its id is marches[1].
        Assert.Equal([(marches[1], true, false), (marches[0], true, true)], Taken(selections));
        Assert.NotNull(LoosePath.Find(Strip + "img_choose[1]"));

        Driver.Drag(newest, newest + new Vector2(-200, 0), 0.4);
        Assert.Equal([(marches[1], false, false)], Taken(drags));

        static (long, bool, bool)[] Taken(List<Notification> heard)
        {
            // The list is built before clearing, because a lazy query would read the emptied list.
            // Clearing lets each assertion see only what came since the one before.
            var requests = heard.Select(each => each.BodyAs<TouchTroopSelectParam>()).ToList();
            heard.Clear();
            return [.. requests.Select(request => (request.armyObjectId, request.isMultSelect, request.isMultLast))];
        }
    }

    [Fact]
    public void After_a_reconnect_each_march_has_one_row()
    {
        SendTwoMarches();
        // The reply to entering the game marks the end of the reconnect; without waiting for it,
        // the old rows would be counted.
        var entries = Listen(nameof(MsgGS2CLEnterGameReply));
        LocalServer.Faults.DropLinks();
        StepUntil(() => entries.Count > 0);
        Driver.Pause(1);

        Driver.Expect(Strip + "lbl_count", "2/");
        Assert.NotNull(LoosePath.Find(Strip + "UI_Item_MainIFArm[1]"));
        // Indices start at zero, so [2] would be a third row, left over from before the link
        // dropped.
        Assert.Null(LoosePath.Find(Strip + "UI_Item_MainIFArm[2]"));
    }

    /// <summary>
    /// 86399 is the last second below a day. Days are padded to two digits but not cut, so 8640000
    /// seconds give 100d.
    /// </summary>
    [Theory]
    [InlineData(59, "00:00:59")]
    [InlineData(86399, "23:59:59")]
    [InlineData(86400, "01d 00:00:00")]
    [InlineData(8640000, "100d 00:00:00")]
    public void A_pack_counts_down_in_hours_and_from_a_day_on_in_days(long seconds, string shown) =>
        Assert.Equal(shown, UI_Item_MainIFEventBtn_SubView.FormatTime(seconds));

    private void Warn(MapAlarmType type, ulong source, double seconds = 0.5)
    {
        // The content's type depends on the alarm: a scout is known by its player, any other march
        // by its entity. That entity id is what a removal notice must name.
        IMessage content = type == KMapAlarmScout ? new ScoutAlarmData { PlayerId = source } : new MarchAlarmData { EntityId = source };
        var alarm = new MapAlarmData { AlarmType = type, AlarmContent = content.ToByteString() };
        Receive(new MsgGS2CLMapAddAlarmNotice { Datas = new MapAlarmDatas { TargetEntityId = 1, Datas = { alarm } } });
        if (seconds > 0)
            Driver.Pause(seconds);
    }

    private long[] SendTwoMarches()
    {
        const int Infantry = 10101;
        foreach (var command in (string[])["townhall 12", $"troops {Infantry} 200", "hero 1004", "hero 1005"])
            Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = command });

        // A new start passes over the show of the new age, which would hide the strip.
        StepUntil(() => Player.Level == 12);
        // The count of entries is read before the reload, so that ReachGame waits for a new entry
        // and is not content with the old one.
        var entries = Entries;
        Send(CmdConstant.ReloadGame);
        ReachGame(entries + 1);
        foreach (var hero in (uint[])[1004, 1005])
        {
            var goal = new vector2d { X = Player.CastlePos.x + 30000, Y = Player.CastlePos.y };
            // Each march takes 100 of the 200 soldiers, so both can leave.
            var troop = new Protomsg.TroopData { TroopId = Infantry, TroopUints = 100 };
            Shortcuts.Send(new MsgCL2GSCreateMarchRequest
            {
                Command = new MarchCommand { TargetType = MarchCommandTarget.KMarchCommandTargetPosition, Position = goal },
                Army = new Protomsg.ArmyData { Hero1 = hero, CurrentTroops = { troop } },
            });
        }

        // The strip must show both marches before their ids are read, since the server creates
        // them only after the requests.
        Driver.Expect(Strip + "lbl_count", "2/");
        return [.. Shortcuts.Proxy<TroopProxy>().GetPlayerArmys().Select(army => army.objectId)];
    }
}
