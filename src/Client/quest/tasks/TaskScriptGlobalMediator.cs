/*
 * Passes the server's task messages to TaskProxy and turns the game's task commands into tips,
 * jumps and view refreshes. Listen ties each message and command to its handler. The proxy's
 * NotifiShow flag decides whether a finished task raises a tip: the enter-game reply switches it
 * on, and TakeAll holds it off while a full list is taken in. A request to refresh the views only
 * starts a countdown, which Update runs down frame by frame before one command goes to the UI.
 */
using Protomsg;

namespace Client;

/// <summary>Hands the server's task messages to the model, and tells the player of finished tasks and their rewards.</summary>
public sealed class TaskScriptGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(TaskScriptGlobalMediator);

    private const float RefreshDelay = 0.2f;
    private const double ChapterRewardDelay = 0.5;
    /// <summary>
    /// The text for a single reward. The ids that follow it serve two to five rewards, so the run
    /// from 700025 to 700029 must stay unbroken.
    /// </summary>
    private const int OneRewardText = 700025;
    private const int MostRewardsInATip = 5;

    /// <summary>
    /// A page type without an entry here gets no tip, because AnnounceIfFinished shows one only if
    /// the lookup succeeds.
    /// </summary>
    private static readonly Dictionary<EnumTaskPageType, int> s_finishedTexts = new()
    {
        [EnumTaskPageType.TaskChapter] = 700013,
        [EnumTaskPageType.TaskMain] = 700010,
        [EnumTaskPageType.TaskDaily] = 700012,
        [EnumTaskPageType.TaskSide] = 700011,
    };

    /// <summary>
    /// Seconds until the redraw command goes out; null means that none is due.
    /// </summary>
    private float? m_taskRefreshCountDown;

    private static TaskProxy Tasks => Proxy<TaskProxy>();

    public override void Update() => UpdateTaskStatistics();

    /// <summary>A burst of changes redraws the task views once, after the last of them.</summary>
    public void OnUpdateTaskStatistics() => m_taskRefreshCountDown = RefreshDelay;

    public void UpdateTaskStatistics()
    {
        // Null is not <= 0 either, so an idle countdown also takes this branch, and subtracting
        // from null leaves it null. With frames of 0.1 seconds, 0.2 falls to 0.1, then to 0, and
        // the command leaves on the third frame.
        if (m_taskRefreshCountDown is not <= 0)
        {
            m_taskRefreshCountDown -= Time.Delta;
            return;
        }

        // Cleared before the command is sent, so that a refresh which a listener asks for during
        // Notify starts a new countdown instead of being wiped.
        m_taskRefreshCountDown = null;
        Notify(CmdConstant.UpdateTaskStatisticsForUI);
    }

    /// <summary>Chapters carry no rewards, so there is no window to wait for.</summary>
    public void OpenChapterReward() => Notify(CmdConstant.TaskRewardEnd);

    protected override void Listen()
    {
        On<MsgGS2CLEnterGameReply>(_ => Tasks.NotifiShow = true);
        On<MsgGS2CLTaskInfoReply>(reply => TakeAll(reply.Chapter, reply.Branch, reply.Daily));
        On<MsgGS2CLTaskInfoNotice>(notice => TakeAll(notice.Chapter, notice.Branch, notice.Daily));
        On<MsgGS2CLTaskMainTaskUpdateNotice>(notice => Tasks.UpdateMainTaskData(notice));
        On<MsgGS2CLTaskBranchTaskUpdateNotice>(notice => Tasks.UpdateSideTaskData(notice));
        On<MsgGS2CLTaskDailyTaskUpdateNotice>(notice => Tasks.UpdateDailyTaskData(notice));
        On<MsgGS2CLTaskDailyTaskInfoNotice>(notice => Tasks.UpdateDailyTaskInfos(notice));
        On<MsgGS2CLTaskDailyScoreNotice>(notice => Tasks.UpdateDailyScore(notice));
        On<MsgGS2CLTaskDailyTaskAwardBoxReply>(OnBoxClaimed);
        // The second argument is true for a failed claim. The proxy hears of failures too, whereas
        // a box reply counts only on success.
        On<MsgGS2CLTaskMainTaskAwardReply>(reply => Tasks.ResetTaskRewardStatus(reply.TaskId, reply.ErrorCode != 0));
        On<MsgGS2CLTaskBranchTaskAwardReply>(reply => Tasks.ResetTaskRewardStatus(reply.TaskId, reply.ErrorCode != 0));
        On<MsgGS2CLTaskDailyTaskAwardReply>(reply => Tasks.ResetTaskRewardStatus(reply.TaskId, reply.ErrorCode != 0));

        On(CmdConstant.GoScript, OnGo);
        On(CmdConstant.TaskStateChange, AnnounceIfFinished);
        On(CmdConstant.TipRewardGroup, AnnounceRewards);
        On(CmdConstant.UpdateTaskStatistics, OnUpdateTaskStatistics);
        On(CmdConstant.ChapterId, () => Tasks.UpdateTaskChapterCount());
        On(CmdConstant.ChapterIdChange, OnChapterChange);
        On(CmdConstant.ChangeCivilizationCmd, () => Tasks.InitData());
    }

    /// <summary>What an entry lists is no news.</summary>
    private static void TakeAll(ChapterData? chapter, BranchData? branch, DailyData? daily)
    {
        // The value found is put back, not simply true, so a list that arrives before the
        // enter-game reply leaves the tips off.
        var announces = Tasks.NotifiShow;
        Tasks.NotifiShow = false;
        Tasks.UpdateAllTaskInfo(chapter, branch, daily);
        Tasks.NotifiShow = announces;
    }

    private static void OnBoxClaimed(MsgGS2CLTaskDailyTaskAwardBoxReply reply)
    {
        if (reply.ErrorCode == 0)
            Tasks.UpdateReceivedRecord((int)reply.Stage, add: true);
    }

    private static void OnGo(TaskInfo? task)
    {
        if (task == null)
            return;

        // Closes even for a task that has none of the three rows below, in which case no jump
        // follows.
        UI.s_Taskinfo.Close();
        switch (task)
        {
            case { taskMainDefine: { } row }:
                TaskJumps.Go(task.type, row.param1, row.param2, row.param3);
                break;
            case { taskSideDefine: { } row }:
                TaskJumps.Go(task.type, row.param1, row.param2, row.param3);
                break;
            case { taskDailyDefine: { } row }:
                TaskJumps.Go(task.type, row.param1, row.param2, row.param3);
                break;
        }
    }

    /// <summary>Main tasks that the server tells in advance wait until the line arrives at them.</summary>
    private static void AnnounceIfFinished(TaskInfo task)
    {
        if (task.taskPageType == EnumTaskPageType.TaskMain && task != Tasks.MainTask)
            return;

        if (Tasks.NotifiShow && task.taskState == TaskState.finished && s_finishedTexts.TryGetValue(task.taskPageType, out var textId))
            Tip.CreateTip(Text(textId, Text(task.l_nameId))).Show();
    }

    private static void AnnounceRewards(List<RewardGroupData> rewards)
    {
        // The bounds keep the text id inside its run: no rewards would give 700024 and six would
        // give 700030.
        if (rewards.Count is 0 or > MostRewardsInATip)
        {
            Log.Error("not find rewardgroup");
            return;
        }

        // Two arguments for each reward, the name and then the number, so three rewards fill six
        // places in text 700027.
        object?[] arguments =
        [
            .. rewards.SelectMany(reward => new object[] { LanguageUtils.getTextFormat(reward.name), ClientUtils.FormatComma(reward.number) }),
        ];
        Tip.CreateTip(LanguageUtils.getTextFormat(OneRewardText + rewards.Count - 1, arguments)).Show();
    }

    private void OnChapterChange()
    {
        // A closed window lets the end command go out at once, while an open one with a live
        // object holds it back for half a second.
        if (!UI.s_Taskinfo.IsOpen)
        {
            OpenChapterReward();
        }
        else if (UI.s_Taskinfo.uiObj.OrNull() != null)
        {
            Timer.Start(ChapterRewardDelay, OpenChapterReward);
        }
    }
}
