using Protomsg;

namespace Client;

/// <summary>The events that the server has announced, in the order in which it named them, and the player's progress in each.</summary>
public sealed partial class ActivityProxy : GameProxy
{
    public const string ProxyNAME = nameof(ActivityProxy);

    /// <summary>A list of events has come; progress that arrives before it is dropped.</summary>
    public bool IsInitActivity;

    /// <summary>The server tells of a turn when it comes, and this clock can lag behind by the way of the message.</summary>
    private const long ClockTolerance = 3;

    private readonly OrderedDictionary<long, ActivityScheduleData> m_scheduleDic = [];
    private bool m_isReadSchedule;

    private static long TurnNow => ServerNow + ClockTolerance;

    public override void OnRegister() => CoreUtils.logService.Info(" ActivityProxy register");

    public override void Init() => SetExchangeRemindStatus(Preferences.GetInt(ExchangeRemindKey), isSave: false);

    public override void OnRemove()
    {
        CoreUtils.logService?.Info(" ActivityProxy remove");
        m_exchangeCheck?.Cancel();
    }

    public static string RankNumFormat(long num, int limit, bool isShowLimit) => !isShowLimit && num <= limit ? $"{num}" : $"{limit}+";

    public ActivityScheduleData? GetActivitySchedule(long activityId) => m_scheduleDic.GetValueOrDefault(activityId);

    public ActivityScheduleData? GetActivityScheduleData(int activityId) => GetActivitySchedule(activityId);

    /// <summary>An event that is over lives on in the one that shows its results; the id then becomes that one's.</summary>
    public ActivityScheduleData? GetActivityScheduleForUpdateScheduleVal(ref long actid)
    {
        var schedule = GetActivitySchedule(actid) ?? GetActivitySchedule(GetPostActivityId((int)actid));
        actid = schedule?.ActivityId ?? actid;
        return schedule;
    }

    public bool IsOpen(int activityType) => m_scheduleDic.Values.Any(schedule =>
        schedule.Define.activityType == activityType && (IsPermanent(schedule) || schedule.Info.TimeBegin <= 0 || schedule.Info.IsRunning));

    public void ReConnectClearAllActivity()
    {
        m_scheduleDic.Clear();
        HegemonyBeginActivity = null;
        IsInitActivity = true;
    }

    /// <summary>An event that is known already keeps its times and its progress.</summary>
    public void UpdateSchedule(IEnumerable<KeyValuePair<long, ActivityServerInfo>> dicInfo)
    {
        IsInitActivity = true;
        List<long> ids = [];
        foreach (var (id, info) in dicInfo)
        {
            if (Data.Find<ActivityDefine>((int)info.activityId) == null)
            {
                CoreUtils.logService.Info("UpdateSchedule not find activityid:{0}", info.activityId);
                continue;
            }

            if (m_scheduleDic.TryAdd(id, new ActivityScheduleData { ActivityId = info.activityId, Info = info }))
                FindStageOfNew(m_scheduleDic[id]);
            m_scheduleDic[id].MarkAllChanged();
            ids.Add(id);
        }

        if (m_isReadSchedule)
            Notify(CmdConstant.ActivityScheduleUpdate, ids);
        m_isReadSchedule = true;
    }

    public void RemoveSchedule(long removeId)
    {
        if (!m_scheduleDic.Remove(removeId))
            m_scheduleDic.Remove(GetPostActivityId((int)removeId));
    }

    /// <summary>The event that shows another's results takes over its schedule.</summary>
    public void UpdateOutDateActivity(ActivityServerInfo outDateInfo)
    {
        var id = outDateInfo.activityId;
        if (Data.Find<ActivityDefine>((int)id) is not { } row)
        {
            CoreUtils.logService.Error("{0} -> Can Not Find ActivityDefine", id);
            return;
        }

        if (m_scheduleDic.ContainsKey(id) || !m_scheduleDic.Remove(row.prepositionID, out var schedule))
        {
            CoreUtils.logService.Info("过期展示活动 id <= 0?,activityId:{0}. 或者outDateData 为空. 或者当前过期活动数据已存在", row.id);
            return;
        }

        schedule.TakeOver(id);
        (schedule.Info.TimeBegin, schedule.Info.TimeEnd) = (outDateInfo.TimeBegin, outDateInfo.TimeEnd);
        m_scheduleDic.Add(id, schedule);
        Notify(CmdConstant.ActivityScheduleUpdate, new List<long> { id });
    }

    /// <summary>Whether an event is in its last days, which only show the results; the id then becomes that of their event.</summary>
    public bool IsActivityOverDisplay(ref int actId, long TimeEnd)
    {
        if (Data.Find<ActivityDefine>(actId) is not { postpositionID: not 0 } row || TurnNow < TimeEnd - row.showTime
            || TurnNow >= TimeEnd)
            return false;

        actId = row.postpositionID;
        return true;
    }

    public void UpdateScheduleVal(long actId, int taskId, long taskValue, int status)
    {
        if (TakeProgress(ref actId, taskId, taskValue, status))
            Notify(CmdConstant.UpdateActivityReddot, actId);
    }

    public void UpdateScheduleVal(PlayerActivityInfo body)
    {
        var id = (int)body.Master.ActivityId;
        IsActivityOverDisplay(ref id, (long)body.EndTime);
        GetActivitySchedule(id)?.Info.score = (long)body.Master.Score;
        long listed = id;
        foreach (var task in body.Sub.Prepend(body.Master).SelectMany(part => part.Tasks))
            TakeProgress(ref listed, (int)task.TaskId, (long)task.Value, (int)task.Status);
        UpdateStrongPlayer(id, body);
        Notify(CmdConstant.ActivityScheduleUpdate, new List<long> { id });
    }

    public void UpdateScheduleScore(long actId, int subId, long score) =>
        GetActivityScheduleForUpdateScheduleVal(ref actId)?.Info.score = score;

    public void UpdateReward(MsgCL2GSActivityTaskAwardReply body)
    {
        long id = body.ActivityId;
        if (GetActivityScheduleForUpdateScheduleVal(ref id) is not { } schedule)
            return;

        schedule.UpdateRewardList(body.TaskId);
        Notify(CmdConstant.UpdateActivityReddot, id);
        Notify(CmdConstant.ReceiveBehaviorReward, (long)body.TaskId);
    }

    public int GetAllianceRankId(int actid) => actid * 10 + 2;

    public void SendChargeIntoEnemyAndAllianceRankRequest(int actId, int rankType) =>
        Send(new MsgCL2GSRankQueryRankBoardRequest { Type = (RankBoardType)rankType, RankBoardId = (uint)actId });

    private static bool IsPermanent(ActivityScheduleData schedule) => schedule.Define.timeType == (int)ActivityTimeType.Forever;

    /// <summary>True if the task was known already.</summary>
    private bool TakeProgress(ref long actId, int taskId, long taskValue, int status)
    {
        if (GetActivityScheduleForUpdateScheduleVal(ref actId) is not { } schedule
            || GetTaskDefine(taskId) is not { condition: var condition })
            return false;

        var isNew = schedule.Info.scheduleInfo.TryAdd(taskId, new() { data = { [condition] = new() { condition = condition } } });
        schedule.IsBehaviorChange |= isNew;
        schedule.UpdateScheduleVal(taskId, condition, taskValue);
        if (status == (int)Protomsg.TaskStatus.KTaskStatusComplete)
            schedule.UpdateRewardList(taskId);
        return !isNew;
    }
}
