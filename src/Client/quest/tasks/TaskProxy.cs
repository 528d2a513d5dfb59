/*
 * Keeps the player's tasks up to date from the server's messages and builds the rows and red
 * points that windows read. KnownTasks stores tasks by id and in lists; ClaimedTasks works on the
 * same store, taking a task out while its claim is on its way. Full updates and single notices
 * meet in SetMainTaskInfo and SetListedTaskInfo, which change a task, move it and tell listeners
 * through Notify. Chapter tasks enter through OpenChapter and have counts of their own. The limit
 * on side tasks applies once GetAllTask has run.
 */
using Protomsg;

namespace Client;

/// <summary>The player's tasks: the main line, side tasks, and daily tasks with their score and boxes.</summary>
public sealed class TaskProxy : GameProxy
{
    public const string ProxyNAME = nameof(TaskProxy);
    /// <summary>
    /// Splits the id of a side task into the two keys of its row: 30012 gives 3 and 12.
    /// </summary>
    public const int SideTaskGroupMultiple = 10000;
    /// <summary>
    /// The same for daily tasks: 20000005 gives the keys 2 and 5.
    /// </summary>
    public const int DailyTaskAgeMultiple = 10000000;

    public const int NoChapter = -1;
    /// <summary>
    /// Setting a score of 95 sends no tracking event; setting 100 does, and so does 120 after it.
    /// </summary>
    private const int TrackedScore = 100;

    /// <summary>The town hall's level that chooses today's boxes.</summary>
    public int DailyTaskLevel;

    public int ChapterId = NoChapter;

    private readonly KnownTasks m_tasks = new();
    private readonly ClaimedTasks m_claims;
    private readonly Dictionary<int, List<TaskInfo>> m_idTaskChapterDic = [];
    private readonly HashSet<int> m_receivedRewardStages = [];
    /// <summary>
    /// Tasks of the current chapter that wait to be claimed. SetTaskChapterReceived moves them from
    /// this count to m_receivedCount.
    /// </summary>
    private int m_finishCount;
    private int m_receivedCount;
    private int m_taskChapterCount;
    /// <summary>
    /// At 0, as before GetAllTask, there is no limit. With unfinished tasks in groups 1, 1 and 2, a
    /// limit of 1 shows the first of group 1, and 0 shows the first of each group. Finished tasks
    /// are not limited.
    /// </summary>
    private int m_sideTaskShowLimit;

    /// <summary>
    /// Set here because a field initialiser cannot use "this". Field initialisers have run by now,
    /// so m_tasks exists.
    /// </summary>
    public TaskProxy() => m_claims = new ClaimedTasks(this, m_tasks);

    /// <summary>
    /// ClaimedTasks sets it too when a claim is refused: if 10 was claimed and 11 has taken its
    /// place, 10 becomes current again and 11 stays known by id.
    /// </summary>
    public TaskInfo? MainTask { get; internal set; }

    /// <summary>A task that is finished may be announced.</summary>
    public bool NotifiShow { get; set; }

    /// <summary>For the chests of the day. One is opened even if the book has gone.</summary>
    public RequestLock Chests { get; } = new();

    public int DailyScore
    {
        get;
        set
        {
            // Stored before the notices, so that listeners read the new score. They are sent even
            // if the value is the same.
            field = value;
            Notify(CmdConstant.ActivePointChange);
            Notify(CmdConstant.UpdateTaskStatistics);
            if (value >= TrackedScore)
                Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.Activity, $"{value}"));
        }
    }

    public override void OnRegister() => Log.Info(" TaskProxy register");

    public override void OnRemove() => Log.Info(" TaskProxy remove");

    /// <summary>Rewards can depend on the civilisation, so they are worked out anew after a change of it.</summary>
    public void InitData()
    {
        // Only the kept lists are dropped; each is worked out at its next read.
        foreach (var task in m_tasks.All)
            task.ResetRewardGroupData();
    }

    /// <summary>Despite its name it only reads how many side tasks are shown: the tasks come unasked.</summary>
    public void GetAllTask() => m_sideTaskShowLimit = Data.Config.taskSideShowLimit;

    public TaskInfo? GetTaskDataByid(long taskId) => m_tasks.With(taskId);

    /// <summary>A task that is not held counts as unfinished, also one that has been claimed and dropped.</summary>
    public TaskState GetTaskState(long taskId) => GetTaskDataByid(taskId)?.taskState ?? TaskState.unfinished;

    public bool IsDailyRewardReceived(int stage) => m_receivedRewardStages.Contains(stage);

    public bool ShowOtherTask() => true;

    /// <summary>All finished side tasks, then the first unfinished one of each of the first groups.</summary>
    public List<TaskInfo> GetTaskSideList() =>
    [
        .. m_tasks.Side.Finished,
        .. m_tasks.Side.Unfinished.DistinctBy(task => task.taskSideDefine!.group2)
            .Take(m_sideTaskShowLimit > 0 ? m_sideTaskShowLimit : int.MaxValue),
    ];

    /// <summary>For the strip on the main screen.</summary>
    public List<TaskInfo> GetTaskList()
    {
        // The chapter's row is a new object at each call and carries nothing but its page type, so
        // it cannot be found again by reference.
        List<TaskInfo> rows = ChapterId == NoChapter ? [] : [new TaskInfo { taskPageType = EnumTaskPageType.TaskChapter }];
        if (MainTask != null)
            rows.Add(MainTask);
        return [.. rows, .. GetTaskSideList()];
    }

    public List<TaskInfo> GetTaskListPageMain()
    {
        // A title is added only with rows to stand above, so without tasks the page is empty.
        List<TaskInfo> rows = MainTask == null ? [] : [new TaskInfo(TaskItemType.MainTaskTitle), MainTask];
        return GetTaskSideList() is [_, ..] side ? [.. rows, new TaskInfo(TaskItemType.SideTaskTile), .. side] : rows;
    }

    public List<TaskInfo> GetTaskListPagDaily() => [.. m_tasks.Daily.Finished, .. m_tasks.Daily.Unfinished];

    /// <summary>
    /// Side tasks are counted under TaskMain, so they need no term of their own.
    /// </summary>
    public int GetRedPoint() =>
        GetRedPoint(EnumTaskPageType.TaskChapter) + GetRedPoint(EnumTaskPageType.TaskMain) + GetRedPoint(EnumTaskPageType.TaskDaily);

    /// <summary>
    /// A chapter counts its finished tasks, or 1 once all are claimed; without a chapter it falls
    /// through to 0. For the day, unclaimed boxes within reach are added: at a score of 60, with
    /// boxes at 20, 40 and 80 for this level and the first one received, that adds 1.
    /// </summary>
    public int GetRedPoint(EnumTaskPageType page) => page switch
    {
        EnumTaskPageType.TaskChapter when ChapterId != NoChapter => m_receivedCount == m_taskChapterCount ? 1 : m_finishCount,
        EnumTaskPageType.TaskMain => m_tasks.Side.Finished.Count + (MainTask?.taskState == TaskState.finished ? 1 : 0),
        EnumTaskPageType.TaskDaily => m_tasks.Daily.Finished.Count + Data.All<TaskActivityRewardDefine>()
            .Count(box => box.castleLevel == DailyTaskLevel && box.activePoints <= DailyScore && !IsDailyRewardReceived(box.stage)),
        _ => 0,
    };

    /// <summary>By state, except in the first chapter, which keeps its order.</summary>
    public List<TaskInfo> GetTaskChapterListByChapter(int chapterId) =>
        [.. (m_idTaskChapterDic.GetValueOrDefault(chapterId) ?? []).OrderBy(task => chapterId == 1 ? 0 : task.taskState)];

    /// <summary>How many tasks of the current chapter have been claimed.</summary>
    public int GetTaskChapterFinishCount(int chapterId, out int taskCount)
    {
        taskCount = m_taskChapterCount;
        return m_receivedCount;
    }

    public void QueryTaskInfo() => Send(new MsgCL2GSTaskInfoRequest());

    /// <summary>Callers go on with <see cref="GetNextMainTaskInfo"/>.</summary>
    public void GetMainTaskAward() => m_claims.Claim(MainTask, id => new MsgCL2GSTaskMainTaskAwardRequest { TaskId = id });

    /// <summary>Claims its reward from the server.</summary>
    public void GetSideTaskAward(TaskInfo? task) => m_claims.Claim(task, id => new MsgCL2GSTaskBranchTaskAwardRequest { TaskId = id });

    /// <summary>
    /// Null, or a task already being claimed, is ignored. The task leaves the finished list before
    /// the request goes out, and ResetTaskRewardStatus brings it back after a refusal.
    /// </summary>
    public void GetDailyTaskAward(TaskInfo? task) => m_claims.Claim(task, id => new MsgCL2GSTaskDailyTaskAwardRequest { TaskId = id });

    /// <summary>
    /// The stage is not marked as received here; that is left to UpdateReceivedRecord.
    /// </summary>
    public void GetDailyTaskBox(int stage) => Send(new MsgCL2GSTaskDailyTaskAwardBoxRequest { Stage = (uint)stage });

    /// <inheritdoc cref="ClaimedTasks.OnAnswer"/>
    public void ResetTaskRewardStatus(long taskId, bool refused = false) => m_claims.OnAnswer(taskId, refused);

    /// <summary>No server opens a chapter; the samples do.</summary>
    public void OpenChapter(int chapterId, List<TaskInfo> tasks)
    {
        (ChapterId, m_idTaskChapterDic[chapterId]) = (chapterId, tasks);
        // Stored by id as well, because SetTaskChapterReceived looks them up that way. A task
        // already held under the same id is replaced.
        foreach (var task in tasks)
            m_tasks.Set(task);
        UpdateTaskChapterCount();
    }

    public void UpdateTaskChapterCount()
    {
        // Counts the chapter in ChapterId, so that must be set first. An unknown chapter gives
        // zeros.
        var tasks = m_idTaskChapterDic.GetValueOrDefault(ChapterId) ?? [];
        (m_receivedCount, m_taskChapterCount, m_finishCount) = (0, tasks.Count, tasks.Count(task => task.taskState == TaskState.finished));
    }

    public void SetTaskChapterReceived(long taskId)
    {
        if (GetTaskDataByid(taskId) is not { } task)
            return;

        // The old state decides whether a waiting task is taken off, so it is read before it is
        // overwritten: 2 waiting and 0 claimed become 1 and 1.
        m_receivedCount++;
        if (task.taskState == TaskState.finished)
            m_finishCount--;
        task.taskState = TaskState.received;
    }

    /// <summary>Comes at every entry, so a claim that a cut link has swallowed is forgotten here.</summary>
    public void UpdateAllTaskInfo(ChapterData? chapter, BranchData? branch, DailyData? daily)
    {
        // Comes first, so that the records below meet no open claims. An answer that still arrives
        // for a forgotten claim finds no entry and changes nothing.
        m_claims.Forget();

        // Main tasks are not forgotten beforehand, so those held are updated in place. Even with
        // sendStateChange off, a change of the current task is announced.
        foreach (var record in chapter?.Tasks ?? [])
            SetMainTaskInfo(record, sendStateChange: false);
        Notify(CmdConstant.UpdateTaskStatistics);

        // Forgets the ids along with the lists, so each record creates its task anew. A task still
        // known with the same state would not be placed in the emptied list.
        m_tasks.Forget(EnumTaskPageType.TaskSide);
        foreach (var record in branch?.Tasks ?? [])
            SetListedTaskInfo(EnumTaskPageType.TaskSide, record, sendStateChange: false);
        Notify(CmdConstant.UpdateTaskStatistics);

        SetDailyTaskInfos(daily ?? new DailyData());
    }

    public void UpdateMainTaskData(MsgGS2CLTaskMainTaskUpdateNotice notice) => SetMainTaskInfo(notice.MainTask, sendStateChange: true);

    public void UpdateSideTaskData(MsgGS2CLTaskBranchTaskUpdateNotice notice) =>
        SetListedTaskInfo(EnumTaskPageType.TaskSide, notice.BranchTask, sendStateChange: true);

    public void UpdateDailyTaskData(MsgGS2CLTaskDailyTaskUpdateNotice notice) =>
        SetListedTaskInfo(EnumTaskPageType.TaskDaily, notice.DailyTask, sendStateChange: true);

    /// <summary>
    /// Missing data counts as an empty day: the old daily tasks and received stages are cleared all
    /// the same.
    /// </summary>
    public void UpdateDailyTaskInfos(MsgGS2CLTaskDailyTaskInfoNotice notice) => SetDailyTaskInfos(notice.Data ?? new DailyData());

    public void UpdateDailyScore(MsgGS2CLTaskDailyScoreNotice notice) => DailyScore = (int)notice.Score;

    public void UpdateReceivedRecord(int stage, bool add)
    {
        // The set tells whether anything changed, so a repeated report sends no notices.
        if (add ? m_receivedRewardStages.Add(stage) : m_receivedRewardStages.Remove(stage))
            AnnounceBoxes();
    }

    public void UpdateReceivedRecord(IEnumerable<uint> stages)
    {
        m_receivedRewardStages.Clear();
        m_receivedRewardStages.UnionWith(stages.Select(stage => (int)stage));
        AnnounceBoxes();
    }

    /// <summary>Moves the main line on. It is empty after its last task, and while the next one has not arrived.</summary>
    public TaskInfo? GetNextMainTaskInfo()
    {
        if (MainTask is not { taskID: var id })
            return null;

        // Goes by the order of the table, so ids may have gaps. After the last row, or for an id
        // not in the table, the result is null.
        var next = Data.All<TaskMainDefine>().SkipWhile(row => row.id != id).ElementAtOrDefault(1);
        if (next == null)
            Log.Info($"不存在下一个主线任务{id}");
        // The next row may exist before the server has sent its task. The line is then empty until
        // SetMainTaskInfo receives that record and fills the place.
        SetCurMainTask(next == null ? null : GetTaskDataByid(next.id));
        return MainTask;
    }

    private static void AnnounceBoxes()
    {
        Notify(CmdConstant.UpdateTaskStatistics);
        Notify(CmdConstant.ActivePointRewardsChange);
    }

    private void SetMainTaskInfo(TaskData? record, bool sendStateChange)
    {
        if (record == null || m_tasks.FindOrCreate(EnumTaskPageType.TaskMain, record.TaskId) is not { } task)
            return;

        var before = task.taskState;
        task.taskState = (TaskState)record.Status;
        task.SetCurNum(record.Value);
        // The order of the cases matters: a received current task moves the line on, and a
        // received task never takes the place. An open one takes it if it is free or the id is
        // lower, so 10 replaces 12.
        if (task == MainTask && task.taskState == TaskState.received)
        {
            GetNextMainTaskInfo();
        }
        else if (task.taskState != TaskState.received && (MainTask == null || task.taskID < MainTask.taskID))
        {
            SetCurMainTask(task);
        }
        else if (sendStateChange)
        {
            // The current task is announced only when its state changes, not for progress alone.
            // Other main tasks are announced at each notice.
            if (task != MainTask || task.taskState != before)
                Notify(CmdConstant.TaskStateChange, task);
            Notify(CmdConstant.UpdateTaskStatistics);
        }
    }

    private void SetCurMainTask(TaskInfo? task)
    {
        // The task that is replaced is forgotten by id. Without the second check, setting the same
        // task again would drop it from the store.
        if (MainTask != null && MainTask != task)
            m_tasks.Remove(MainTask);
        MainTask = task;
        // An emptied line has no task to hand over, so it shows only in the statistics.
        if (task != null)
            Notify(CmdConstant.TaskStateChange, task);
        Notify(CmdConstant.UpdateTaskStatistics);
    }

    private void SetListedTaskInfo(EnumTaskPageType page, TaskData? record, bool sendStateChange)
    {
        if (record == null || m_tasks.FindOrCreate(page, record.TaskId) is not { } task)
            return;

        task.SetCurNum(record.Value);
        // Progress alone does not move a task. This also keeps a claimed task out of the lists
        // when a record repeats its finished state.
        if (task.taskState == (TaskState)record.Status)
        {
            Notify(CmdConstant.UpdateTaskStatistics);
            return;
        }

        task.taskState = (TaskState)record.Status;
        // Needs the new state, which chooses the list. For a received task it only removes it from
        // both lists, and the id follows below.
        m_tasks.ListsOf(page).Place(task);
        if (task.taskState == TaskState.received)
            m_tasks.Remove(task);
        if (!sendStateChange)
            return;

        // The statistics go out once on either page, before the state change for side tasks and
        // after it for daily ones.
        if (page == EnumTaskPageType.TaskSide)
            Notify(CmdConstant.UpdateTaskStatistics);
        Notify(CmdConstant.TaskStateChange, task);
        if (page == EnumTaskPageType.TaskDaily)
            Notify(CmdConstant.UpdateTaskStatistics);
    }

    private void SetDailyTaskInfos(DailyData daily)
    {
        m_tasks.Forget(EnumTaskPageType.TaskDaily);
        // The setter notifies at once, while the level, boxes and tasks are still to come. The
        // last notice below is sent when all are in place.
        DailyScore = (int)daily.Score;
        DailyTaskLevel = (int)daily.CastleLv;
        UpdateReceivedRecord(daily.ReceivedRecord);
        foreach (var record in daily.Tasks)
            SetListedTaskInfo(EnumTaskPageType.TaskDaily, record, sendStateChange: false);
        Notify(CmdConstant.UpdateTaskStatistics);
    }
}
