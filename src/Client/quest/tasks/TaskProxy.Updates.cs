/*
 * Applies the server's records to the tasks held by id, the side and daily lists, the current main
 * task and the day's boxes. A full update first drops open claims, then feeds its records to the
 * methods that single notices use. SetMainTaskInfo decides which main task is current, while
 * SetListedTaskInfo sorts side and daily tasks into their lists. Windows learn of the changes
 * through Notify.
 */
using Protomsg;

namespace Client;

// What the server says of the tasks.
public sealed partial class TaskProxy
{
    /// <summary>Comes at every entry, so a claim that a cut link has swallowed is forgotten here.</summary>
    public void UpdateAllTaskInfo(ChapterData? chapter, BranchData? branch, DailyData? daily)
    {
        // The flags go before the claims are cleared, since the claims lead to the tasks. With its
        // flag left set, a task would be ignored by Claim.
        foreach (var claimed in m_claims.Values)
            claimed.ResetSendRequest();
        m_claims.Clear();

        foreach (var record in chapter?.Tasks ?? [])
            SetMainTaskInfo(record, sendStateChange: false);
        Notify(CmdConstant.UpdateTaskStatistics);

        // Old tasks must go by id too. A known task whose state is unchanged returns early from
        // SetListedTaskInfo, and would stay out of the emptied list.
        Forget(EnumTaskPageType.TaskSide);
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

    public void UpdateDailyTaskInfos(MsgGS2CLTaskDailyTaskInfoNotice notice) => SetDailyTaskInfos(notice.Data ?? new DailyData());

    public void UpdateDailyScore(MsgGS2CLTaskDailyScoreNotice notice) => DailyScore = (int)notice.Score;

    public void UpdateReceivedRecord(int stage, bool add)
    {
        // Add and Remove return false when nothing changes, so a stage that is reported twice is
        // announced once.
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

        // The next task is the next row of the table, not the next number: with rows 10, 20, 30
        // and id 20, the sequence left is 20, 30 and element 1 is 30.
        var next = Data.All<TaskMainDefine>().SkipWhile(row => row.id != id).ElementAtOrDefault(1);
        if (next == null)
            CoreUtils.logService.Info($"不存在下一个主线任务{id}");
        SetCurMainTask(next == null ? null : GetTaskDataByid(next.id));
        return MainTask;
    }

    private static void AnnounceBoxes()
    {
        Notify(CmdConstant.UpdateTaskStatistics);
        Notify(CmdConstant.ActivePointRewardsChange);
    }

    /// <summary>
    /// Side and daily ids hold two keys. Side id 30012 finds the row with keys 30012 / 10000 = 3
    /// and 30012 % 10000 = 12.
    /// </summary>
    private static TaskInfo? Create(EnumTaskPageType page, int id) => page switch
    {
        EnumTaskPageType.TaskMain => Data.Find<TaskMainDefine>(id) is { } row ? new(id, row) : Unknown("找不到主线任务配置ID：{0}", id),
        EnumTaskPageType.TaskSide => Data.Find<TaskSideDefine>(id / SideTaskGroupMultiple, id % SideTaskGroupMultiple) is { } row
            ? new(id, row)
            : Unknown("找不到支线任务配置ID：{0}", id),
        _ => Data.Find<TaskDailyDefine>(id / DailyTaskAgeMultiple, id % DailyTaskAgeMultiple) is { } row
            ? new(id, row)
            : Unknown("找不到每日任务配置ID：{0}", id),
    };

    private static TaskInfo? Unknown(string format, int id)
    {
        CoreUtils.logService.Error(format, id);
        return null;
    }

    /// <summary>
    /// An id without a row is logged and not stored, so the callers skip its record.
    /// </summary>
    private TaskInfo? FindOrCreate(EnumTaskPageType page, uint id) =>
        GetTaskDataByid(id) ?? (Create(page, (int)id) is { } task ? m_taskDataDic[id] = task : null);

    private TaskLists ListsOf(EnumTaskPageType page) => page == EnumTaskPageType.TaskSide ? m_side : m_daily;

    private void SetMainTaskInfo(TaskData? record, bool sendStateChange)
    {
        if (record == null || FindOrCreate(EnumTaskPageType.TaskMain, record.TaskId) is not { } task)
            return;

        var before = task.taskState;
        task.taskState = (TaskState)record.Status;
        task.SetCurNum(record.Value);
        // A claimed current task makes room for the next. Otherwise an open task takes the place
        // if it is empty or the new id is lower: 10 replaces 12, while 15 is just kept by id.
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
            // Mere progress of the current task, such as 3 to 4 of 5, changes only the statistics.
            if (task != MainTask || task.taskState != before)
                Notify(CmdConstant.TaskStateChange, task);
            Notify(CmdConstant.UpdateTaskStatistics);
        }
    }

    private void SetCurMainTask(TaskInfo? task)
    {
        // The task that loses its place is forgotten by id; the check keeps a task that is set
        // again.
        if (MainTask != null && MainTask != task)
            m_taskDataDic.Remove(MainTask.taskID);
        MainTask = task;
        Notify(CmdConstant.TaskStateChange, task);
        Notify(CmdConstant.UpdateTaskStatistics);
    }

    private void SetListedTaskInfo(EnumTaskPageType page, TaskData? record, bool sendStateChange)
    {
        if (record == null || FindOrCreate(page, record.TaskId) is not { } task)
            return;

        task.SetCurNum(record.Value);
        // With an equal state the task is not placed anew, so one whose claim is on its way does
        // not slip back into the finished list.
        if (task.taskState == (TaskState)record.Status)
        {
            Notify(CmdConstant.UpdateTaskStatistics);
            return;
        }

        task.taskState = (TaskState)record.Status;
        // Place chooses the list by taskState, so the state is set first. A received task is taken
        // out of both lists, then forgotten by id.
        ListsOf(page).Place(task);
        if (task.taskState == TaskState.received)
            m_taskDataDic.Remove(task.taskID);
        if (!sendStateChange)
            return;

        if (page == EnumTaskPageType.TaskSide)
            Notify(CmdConstant.UpdateTaskStatistics);
        Notify(CmdConstant.TaskStateChange, task);
        if (page == EnumTaskPageType.TaskDaily)
            Notify(CmdConstant.UpdateTaskStatistics);
    }

    private void SetDailyTaskInfos(DailyData daily)
    {
        Forget(EnumTaskPageType.TaskDaily);
        // The setter sends notices at once, before level, boxes and tasks are in place. The notice
        // at the end covers the whole day.
        DailyScore = (int)daily.Score;
        DailyTaskLevel = (int)daily.CastleLv;
        UpdateReceivedRecord(daily.ReceivedRecord);
        foreach (var record in daily.Tasks)
            SetListedTaskInfo(EnumTaskPageType.TaskDaily, record, sendStateChange: false);
        Notify(CmdConstant.UpdateTaskStatistics);
    }

    // By page and not by list: a task whose claim is on its way is in neither list.
    private void Forget(EnumTaskPageType page)
    {
        ListsOf(page).Clear();
        foreach (var (id, task) in m_taskDataDic)
        {
            // Removing entries while enumerating a Dictionary is allowed in current .NET; adding
            // them would end the loop with an exception.
            if (task.taskPageType == page)
                m_taskDataDic.Remove(id);
        }
    }
}
