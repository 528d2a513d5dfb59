namespace Client;

/// <summary>The player's tasks: the main line, side tasks, and daily tasks with their score and boxes.</summary>
public sealed partial class TaskProxy : GameProxy
{
    public const string ProxyNAME = nameof(TaskProxy);
    public const int SideTaskGroupMultiple = 10000;
    public const int DailyTaskAgeMultiple = 10000000;

    public const int NoChapter = -1;
    private const int TrackedScore = 100;

    /// <summary>The town hall's level that chooses today's boxes.</summary>
    public int DailyTaskLevel;

    public int ChapterId = NoChapter;

    private readonly Dictionary<long, TaskInfo> m_taskDataDic = [];
    private readonly Dictionary<int, List<TaskInfo>> m_idTaskChapterDic = [];
    private readonly TaskLists m_side = new();
    private readonly TaskLists m_daily = new();
    private readonly HashSet<int> m_receivedRewardStages = [];
    private int m_finishCount;
    private int m_receivedCount;
    private int m_taskChapterCount;
    private int m_sideTaskShowLimit;

    public TaskInfo? MainTask { get; private set; }

    /// <summary>A task that is finished may be announced.</summary>
    public bool NotifiShow { get; set; }

    public int DailyScore
    {
        get;
        set
        {
            field = value;
            Notify(CmdConstant.ActivePointChange);
            Notify(CmdConstant.UpdateTaskStatistics);
            if (value >= TrackedScore)
                Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.Activity, $"{value}"));
        }
    }

    public override void OnRegister() => CoreUtils.logService.Info(" TaskProxy register");

    public override void OnRemove() => CoreUtils.logService?.Info(" TaskProxy remove");

    /// <summary>Rewards can depend on the civilisation, so they are worked out anew after a change of it.</summary>
    public void InitData()
    {
        foreach (var task in m_taskDataDic.Values)
            task.ResetRewardGroupData();
    }

    /// <summary>Despite its name it only reads how many side tasks are shown: the tasks come unasked.</summary>
    public void GetAllTask() => m_sideTaskShowLimit = Data.Config.taskSideShowLimit;

    public TaskInfo? GetTaskDataByid(long taskId) => m_taskDataDic.GetValueOrDefault(taskId);

    /// <summary>A task that is not held counts as unfinished, also one that has been claimed and dropped.</summary>
    public TaskState GetTaskState(long taskId) => GetTaskDataByid(taskId)?.taskState ?? TaskState.unfinished;

    public bool IsDailyRewardReceived(int stage) => m_receivedRewardStages.Contains(stage);

    public bool ShowOtherTask() => true;

    /// <summary>All finished side tasks, then the first unfinished one of each of the first groups.</summary>
    public List<TaskInfo> GetTaskSideList() =>
    [
        .. m_side.Finished,
        .. m_side.Unfinished.DistinctBy(task => task.taskSideDefine!.group2)
            .Take(m_sideTaskShowLimit > 0 ? m_sideTaskShowLimit : int.MaxValue),
    ];

    /// <summary>For the strip on the main screen.</summary>
    public List<TaskInfo> GetTaskList()
    {
        List<TaskInfo> rows = ChapterId == NoChapter ? [] : [new TaskInfo { taskPageType = EnumTaskPageType.TaskChapter }];
        if (MainTask != null)
            rows.Add(MainTask);
        return [.. rows, .. GetTaskSideList()];
    }

    public List<TaskInfo> GetTaskListPageMain()
    {
        List<TaskInfo> rows = MainTask == null ? [] : [new TaskInfo(TaskItemType.MainTaskTitle), MainTask];
        return GetTaskSideList() is [_, ..] side ? [.. rows, new TaskInfo(TaskItemType.SideTaskTile), .. side] : rows;
    }

    public List<TaskInfo> GetTaskListPagDaily() => [.. m_daily.Finished, .. m_daily.Unfinished];

    public int GetRedPoint() =>
        GetRedPoint(EnumTaskPageType.TaskChapter) + GetRedPoint(EnumTaskPageType.TaskMain) + GetRedPoint(EnumTaskPageType.TaskDaily);

    public int GetRedPoint(EnumTaskPageType page) => page switch
    {
        EnumTaskPageType.TaskChapter when ChapterId != NoChapter => m_receivedCount == m_taskChapterCount ? 1 : m_finishCount,
        EnumTaskPageType.TaskMain => m_side.Finished.Count + (MainTask?.taskState == TaskState.finished ? 1 : 0),
        EnumTaskPageType.TaskDaily => m_daily.Finished.Count + Data.All<TaskActivityRewardDefine>()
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

    /// <summary>No server opens a chapter; the samples do.</summary>
    public void OpenChapter(int chapterId, List<TaskInfo> tasks)
    {
        (ChapterId, m_idTaskChapterDic[chapterId]) = (chapterId, tasks);
        foreach (var task in tasks)
            m_taskDataDic[task.taskID] = task;
        UpdateTaskChapterCount();
    }

    public void UpdateTaskChapterCount()
    {
        var tasks = m_idTaskChapterDic.GetValueOrDefault(ChapterId) ?? [];
        (m_receivedCount, m_taskChapterCount, m_finishCount) = (0, tasks.Count, tasks.Count(task => task.taskState == TaskState.finished));
    }

    public void SetTaskChapterReceived(long taskId)
    {
        if (GetTaskDataByid(taskId) is not { } task)
            return;

        m_receivedCount++;
        if (task.taskState == TaskState.finished)
            m_finishCount--;
        task.taskState = TaskState.received;
    }
}
