/*
 * Drives ActivityProxy with server messages and checks the schedules, red dots, menu entries and
 * calendar bars it makes of them. The constructor, which xUnit runs anew for each test, notes the
 * server time and adds one task row. A test then adds event rows through Event, sends their times
 * through Announce and reports task values through Progress. Progress for an event that has not
 * been announced leaves no schedule, so tests that need one announce first.
 */
using Protomsg;
using Tables;

namespace Client.Tests;

public sealed class ActivityTests : ModelTest
{
    private const int Day = 86400, Id = 9001, Other = 9002, TaskId = 900101;

    private readonly long _now;

    public ActivityTests()
    {
        // Taken once, so that times given as _now plus an offset keep their meaning after Wait has
        // moved the clock.
        _now = ServerNow;
        Row(TaskId, new ActivityTaskDefine { id = TaskId, condition = 5, param = [1, 10], reward = ["1*1*1"], paging = 2 });
    }

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    private static ActivityScheduleData Schedule => Events.GetActivitySchedule(Id)!;

    [Fact]
    public void A_task_lights_the_dot_until_its_claim_is_granted()
    {
        Event(Id, 401);
        Progress(10);
        // The progress came before the event was announced, so it has nothing to attach to.
        Assert.Null(Events.GetActivitySchedule(Id));

        Announce((Id, -Day, Day));
        Progress(9);
        Assert.Equal(1, Events.GetTotalReddot());
        // Once read, the event adds no dot of its own, as the zero after the grant shows. The dot
        // counted after the update therefore comes from the finished task.
        Events.ReadActivity(Events.GetActivityById(Id)!);
        // Three billion is above int.MaxValue (2,147,483,647), so progress cut down to an int
        // would fail the comparison below.
        var done = new TaskData { TaskId = TaskId, Value = 3_000_000_000 };
        Receive(new MsgGS2CLPlayerActivityTaskUpdateNotice { ActivityId = Id, MainTask = done });
        // A reply with an error code is a refusal: the dot and the progress must both stay.
        Receive(new MsgCL2GSActivityTaskAwardReply { ActivityId = Id, TaskId = TaskId, ErrorCode = 1 });
        Assert.Equal((1, 3_000_000_000), (Events.GetTotalReddot(), Schedule.GetBehaviorSchedule(TaskId, 5)));

        Receive(new MsgCL2GSActivityTaskAwardReply { ActivityId = Id, TaskId = TaskId });
        Assert.Equal(0, Events.GetTotalReddot());

        // A new proxy starts without the old one's memory, so the read mark must have been kept
        // outside it.
        Facade.RemoveProxy(ActivityProxy.ProxyNAME);
        Facade.RegisterProxy(new ActivityProxy());
        Announce((Id, -Day, Day));
        Assert.True(Events.GetActivityById(Id)!.IsRead);
    }

    [Fact]
    public void The_last_days_become_an_event_of_their_own_that_keeps_the_progress()
    {
        var main = Event(Id, 402);
        (main.showID, main.postpositionID, main.showTime) = (Other, Other, 100);
        Event(Other, 403).prepositionID = Id;
        Announce((Id, -Day, 105));
        Progress(7);
        Assert.Equal((_now + 5, _now + 5), (Events.GetActivityById(Id)!.TimeEnd, Events.GetActivityById(Other)!.TimeBegin));

        Wait(6);
        // The clock is past the split, and the server repeats the unsplit times. This must neither
        // bring the main event back nor lose the progress of 7.
        Receive(new MsgGS2CLActivityStatusNotice { ActivityId = Id, TimeBegin = (ulong)(_now - Day), TimeEnd = (ulong)(_now + 105) });
        Assert.Equal(Other, Assert.Single(Events.GetActivityMenuList()).ActivityId);
        Assert.Equal(7, Events.GetActivitySchedule(Other)!.GetBehaviorSchedule(TaskId, 5));

        // The server names just the main event; the one split off from it has to go too.
        Receive(new MsgGS2CLActivityRemoveNotice { ActivityId = Id });
        Assert.Empty(Events.GetActivityMenuList());
        Assert.Empty(Player.GetActivityTimeInfo());
    }

    /// <summary>
    /// Begin and end are days from the start of the week, and a bar's indexes run from 0 to 6. So
    /// 1.5 to 3.5 gives 1-3, and -1 to 2.5 is clipped to 0-2. An event that covers the whole week,
    /// ended as it began or ends before it begins gets no bar.
    /// </summary>
    [Theory]
    [InlineData(1.5, 3.5, "1-3")]
    [InlineData(-1, 2.5, "0-2")]
    [InlineData(5.5, 9, "5-6")]
    [InlineData(-1, 9, "")]
    [InlineData(-1, 0, "")]
    [InlineData(3, 2, "")]
    public void A_bar_lies_on_the_days_of_its_event(double begin, double end, string bar)
    {
        Event(Id, 700).ifShow = 1;
        // Announce adds _now again, so it is taken off here.
        var start = Events.GetWeekStartTime() - _now;
        Announce((Id, start + (long)(begin * Day), start + (long)(end * Day)));
        Assert.Equal(bar, string.Concat(Events.GetActivityDateList().Select(each => $"{each.StartIndex}-{each.EndIndex}")));
    }

    [Fact]
    public void A_forecast_hides_while_its_contest_runs_which_knows_its_stage()
    {
        Event(Other, 300).forecastType = 301;
        Event(Id, 301).subactivity = [71, 72, 73];
        foreach (var stage in new[] { 1, 2, 3 })
            Row(70 + stage, new ActivityStageDefine { id = 70 + stage, stageid = stage, duration = 2 });
        // Set wrong beforehand, so that the 2 below must have been worked out from the announced
        // times: the contest began two days ago, and a first stage of duration 2 is just over.
        Events.curStage_StrongPlayer = 3;
        Announce((Other, -9 * Day, 9 * Day), (Id, -2 * Day, 4 * Day));
        Assert.Equal(2, Events.curStage_StrongPlayer);
        Progress(10);

        Assert.Equal(Id, Assert.Single(Events.GetActivityMenuList()).ActivityId);
        Assert.Equal((2, 72, 1), (Events.curStage_StrongPlayer, Events.curStageId_StrongPlayer, Schedule.GetReddotNum()));
    }

    [Fact]
    public void The_openings_box_waits_for_the_end_and_outlasts_a_refusal_and_a_reconnect()
    {
        Event(Id, 100).showTime = 100;
        Row(71, new ActivityStageDefine { id = 71, stageid = 1 });
        // The second round repeats the messages as after a reconnect. The task must still be
        // listed once, and the activity must hold the current schedule, not the one of the first
        // round.
        for (var entry = 0; entry < 2; entry++)
        {
            Announce((Id, -Day, 5));
            Progress(10, stage: 71);
        }

        Assert.Equal([TaskId], Events.HegemonyBeginActivity!.DataDic[1][2]);
        Assert.Same(Schedule, Events.HegemonyBeginActivity.ScheduleData);

        // One second past the end, but within the 100 of showTime.
        Wait(6);
        Receive(new MsgGS2CLPlayerActivityBoxRewardNotice { ActivityId = Id });
        var rewards = Listen(CmdConstant.ReceiveOpenServerBox);
        Receive(new MsgCL2GSActivityBoxStatusReply { ActivityId = Id, Isaward = true, ErrorCode = 1 });
        Assert.Equal((1, 0), (Schedule.GetReddotNum(), rewards.Count));
        Receive(new MsgCL2GSActivityBoxStatusReply { ActivityId = Id, Isaward = true, Status = 3 });
        Assert.Equal((0, 1), (Schedule.GetReddotNum(), rewards.Count));
    }

    [Fact]
    public void An_exchange_lights_a_second_after_its_items_come_and_until_it_is_used_up()
    {
        var item = Data.All<ItemDefine>()[0].item_id;
        Player.VipLevel = 0;
        Event(Id, 200);
        Row(1, new ActivityConversionTypeDefine { ID = 1, activityId = Id, timeLimit = 1, conversionItem = [$"{item}*3"] });
        Announce((Id, -Day, Day));
        Receive(new MsgCL2GSActivityExchangeInfoReply());
        Schedule.ActivityType2 = ActivityPhase.ExchangeSeen;

        Receive(new MsgGS2CLUpdateItemNotice { Info = new() { ItemId = (uint)item, Count = 3 } });
        // The dot is not counted at once when items arrive; 1.2 seconds later it is.
        Assert.Equal(0, Schedule.GetReddotNum());
        Clock.Run(1.2);
        Assert.Equal(1, Schedule.GetReddotNum());
        // With a timeLimit of 1, one exchange uses the offer up.
        Receive(new MsgCL2GSActivityExchangeReply { ActivityId = Id, ExchangeId = 1 });
        Assert.Equal(0, Schedule.GetReddotNum());
    }

    [Fact]
    public void Each_score_box_begins_where_the_one_before_ends()
    {
        Row(1, new ActivityInfernalDefine { ID = 1, order = 1, score = [1, 2, 3] });
        Row(2, new ActivityInfernalDefine { ID = 2, order = 2, score = [10, 20, 30] });
        // The bounds come from the row of order 2. Each box's Count is the next one's Condition,
        // and the first starts at 0.
        Assert.Equal([(0, 10), (10, 20), (20, 30)], Events.GetChildBehaviorList6([1, 2, 3]).Select(box => (box.Condition, box.Count)));
    }

    [Fact]
    public void Every_event_of_the_tables_has_a_panel() =>
        Assert.All(Data.All<ActivityDefine>(), row => Assert.NotNull(EventTypes.Of(row).Panel));

    private static void Progress(ulong value, uint stage = 0) => Receive(new MsgGS2CLPlayerActivityNotice
    {
        Info = new()
        {
            Master = new() { ActivityId = Id },
            Sub = { new PlayerActivityBaseInfo { SubId = stage, Tasks = { new TaskData { TaskId = TaskId, Value = value } } } },
        },
    });

    /// <summary>
    /// Hands the row back so that a test can fill in further columns before it announces the event.
    /// </summary>
    private ActivityDefine Event(int id, int type) => Row(id, new ActivityDefine { id = id, activityType = type });

    private void Announce(params (int Id, long Begin, long End)[] events)
    {
        var infos = events.Select(each => new ActivityInfo
        {
            Master = new() { ActivityId = (uint)each.Id, TimeBegin = (ulong)(_now + each.Begin), TimeEnd = (ulong)(_now + each.End) },
        });
        Receive(new MsgCL2GSAllActivityInfosReply { Infos = new() { Activity = { infos } } });
    }
}
