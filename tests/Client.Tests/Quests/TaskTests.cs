/*
 * Feeds server messages into the task proxy and checks what it then holds, lists and counts as red
 * points. Enter sends a complete state of main and side tasks, later notices and replies change
 * parts of it, and the claims the proxy sends are read back with Sent. Side also writes the table
 * row that its task needs, so tests do not depend on shipped side tasks.
 */
using Protomsg;
using Tables;

namespace Client.Tests;

public sealed class TaskTests : ModelTest
{
    private static TaskProxy Tasks => Proxy<TaskProxy>();

    [Fact]
    public void The_main_line_moves_on_with_a_claim_and_back_with_its_refusal()
    {
        // The value is above int.MaxValue (2,147,483,647), yet Num must come out as 1. Task 10 has
        // status 2, finished, and is the one red point.
        Enter(main: [Task(10, 2, value: 3_000_000_000), Task(15, 1), Task(20, 1)]);
        Assert.Equal((10, 1, 1), (Tasks.MainTask!.taskID, Tasks.MainTask.Num, Tasks.GetRedPoint()));
        Assert.NotEmpty(Tasks.MainTask.rewardGroupDataList);

        // The second claim must send nothing, as the first is still unanswered. The refusal then
        // puts task 10 back and clears sendRequest, so that it can be claimed again.
        Tasks.GetMainTaskAward();
        Tasks.GetMainTaskAward();
        Assert.Equal(15, Tasks.GetNextMainTaskInfo()!.taskID);
        Assert.Single(Sent<MsgCL2GSTaskMainTaskAwardRequest>());
        Receive(new MsgGS2CLTaskMainTaskAwardReply { TaskId = 10, ErrorCode = 1 });
        Assert.Equal((10, false), (Tasks.MainTask.taskID, Tasks.MainTask.sendRequest));

        Receive(new MsgGS2CLTaskMainTaskUpdateNotice { MainTask = Task(10, 3) });
        Assert.Equal(15, Tasks.MainTask.taskID);
    }

    [Fact]
    public void The_side_list_has_the_finished_and_the_first_of_each_group()
    {
        Row(0, new ConfigDefine { taskSideShowLimit = 2 });
        Tasks.GetAllTask();
        // Finished task 5 comes first and does not use up the limit of 2. Group 5 gives task 2,
        // whose order is below that of 3, and group 7 gives task 4; unfinished task 1 is left out.
        Enter(side: [Side(1, group: 9, 1), Side(3, group: 5, 1), Side(2, group: 5, 1), Side(4, group: 7, 1), Side(5, group: 9, 2)]);
        Assert.Equal([10005, 10002, 10004], Tasks.GetTaskSideList().Select(task => task.taskID));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_side_task_comes_back_when_its_claim_is_refused_or_lost(bool isAnswered)
    {
        Enter(side: [Side(1, group: 1, 2)]);
        // The claim takes the task off the list before any answer. A refusal or a fresh full state
        // must bring it back unlocked.
        Tasks.GetSideTaskAward(Tasks.GetTaskDataByid(10001));
        Assert.Empty(Tasks.GetTaskSideList());

        if (isAnswered)
            Receive(new MsgGS2CLTaskBranchTaskAwardReply { TaskId = 10001, ErrorCode = 1 });
        else
            Enter(side: [Side(1, group: 1, 2)]);

        Assert.False(Assert.Single(Tasks.GetTaskSideList()).sendRequest);
    }

    [Fact]
    public void A_box_counts_until_the_server_has_given_it()
    {
        foreach (var (stage, points) in new[] { (1, 20), (2, 40), (3, 60) })
            Row(stage, new TaskActivityRewardDefine { castleLevel = 99, stage = stage, activePoints = points });
        // A score of 40 reaches stages 1 and 2, and 1 is already received, so one box counts. The
        // refused reply leaves it; the reply without an error code takes it away.
        Receive(new MsgGS2CLTaskDailyTaskInfoNotice { Data = new() { CastleLv = 99, Score = 40, ReceivedRecord = { 1 } } });
        Receive(new MsgGS2CLTaskDailyTaskAwardBoxReply { Stage = 2, ErrorCode = 1 });
        Assert.Equal(1, Tasks.GetRedPoint());
        Receive(new MsgGS2CLTaskDailyTaskAwardBoxReply { Stage = 2 });
        Assert.Equal(0, Tasks.GetRedPoint());
    }

    [Fact]
    public void A_finished_task_is_announced_and_a_burst_redraws_once()
    {
        Tasks.NotifiShow = true;
        var redraws = Listen(CmdConstant.UpdateTaskStatisticsForUI);
        Enter(main: [Task(10, 1)]);
        Clock.Run(0.1);
        Receive(new MsgGS2CLTaskMainTaskUpdateNotice { MainTask = Task(10, 2) });
        // By now 0.25 s have run since the first notice and 0.15 s since the second, still without
        // a redraw. After another second there must be exactly one for both.
        Clock.Run(0.15);
        Assert.Empty(redraws);

        Driver.Expect("pl_tip", "Main task complete");
        Clock.Run(1);
        Assert.Single(redraws);
    }

    private static TaskData Task(uint id, uint status, ulong value = 0) => new() { TaskId = id, Status = status, Value = value };

    /// <summary>
    /// A part that is not given is sent as an empty list, not left as it was.
    /// </summary>
    private static void Enter(TaskData[]? main = null, TaskData[]? side = null) =>
        Receive(new MsgGS2CLTaskInfoNotice { Chapter = new() { Tasks = { main ?? [] } }, Branch = new() { Tasks = { side ?? [] } } });

    /// <summary>
    /// Order equals id, so the lowest id leads its group. Id 5 becomes task 10005, which belongs to
    /// the row with keys 1 and 5.
    /// </summary>
    private TaskData Side(int id, int group, uint status)
    {
        Row(1, id, new TaskSideDefine { group1 = 1, id = id, group2 = group, order = id, require = 1 });
        return Task((uint)(TaskProxy.SideTaskGroupMultiple + id), status);
    }
}
