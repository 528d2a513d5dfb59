/*
 * Holds one schedule per announced event and is the single entrance to the event logic.
 * UpdateSchedule fills the dictionary, UpdateOutDateActivity moves an ending event to its
 * follow-up's id, and the UpdateScheduleVal overloads write task progress into it. Reading marks,
 * the menu, exchanges, the opening event and the contest live in helpers, to which many methods
 * here only forward; several helpers receive this proxy when they are built. Changes are announced
 * through Notify, so callers need not refresh views themselves. After a reconnect,
 * ReConnectClearAllActivity has to run before the new list is applied.
 */
using Protomsg;

namespace Client;

/// <summary>The events that the server has announced, in the order in which it named them, and the player's progress in each.</summary>
public sealed class ActivityProxy : GameProxy
{
    public const string ProxyNAME = nameof(ActivityProxy);

    /// <summary>A list of events has come; progress that arrives before it is dropped.</summary>
    public bool IsInitActivity;

    /// <summary>The server tells of a turn when it comes, and this clock can lag behind by the way of the message.</summary>
    private const long ClockTolerance = 3;

    /// <summary>
    /// Keyed by event id. An event's key and its schedule's ActivityId must agree, since lookups
    /// hand the ActivityId back as the key for further calls.
    /// </summary>
    private readonly OrderedDictionary<long, ActivityScheduleData> m_scheduleDic = [];
    private readonly ReadEvents m_read = new();
    private readonly ListedEvents m_listed;
    private readonly ExchangeReminder m_exchanges;
    private readonly OpeningEvent m_opening;
    private readonly ContestStages m_contest;
    /// <summary>
    /// False until the first list has been applied, which therefore sends no notification.
    /// Reconnecting does not reset it, so the list that follows is announced.
    /// </summary>
    private bool m_isReadSchedule;

    public ActivityProxy()
    {
        // These helpers need this proxy, which field initialisers cannot refer to, so they are
        // built here. m_read already exists by then and is shared with the menu.
        m_listed = new ListedEvents(this, m_read);
        (m_exchanges, m_opening, m_contest) = (new ExchangeReminder(this), new OpeningEvent(this), new ContestStages(this));
    }

    /// <summary>For what is claimed or exchanged in events. It goes on when the event's panel has gone.</summary>
    public RequestLock Claims { get; } = new();

    /// <inheritdoc cref="ContestStages.curStage_StrongPlayer"/>
    public int curStage_StrongPlayer
    {
        get => m_contest.curStage_StrongPlayer;
        set => m_contest.curStage_StrongPlayer = value;
    }

    public int curStageId_StrongPlayer => m_contest.curStageId_StrongPlayer;

    public bool isSixStage => m_contest.isSixStage;

    /// <inheritdoc cref="ListedEvents.ActivityMenuIndex"/>
    public int ActivityMenuIndex
    {
        // The index is static in ListedEvents, so it does not belong to this instance and outlives
        // it.
        get => ListedEvents.ActivityMenuIndex;
        set => ListedEvents.ActivityMenuIndex = value;
    }

    public HegemonyBeginActivity? HegemonyBeginActivity => m_opening.HegemonyBeginActivity;

    /// <summary>
    /// Used to decide whether an event has turned; with a server time of 997 it gives 1000, so a
    /// turn due at 1000 already counts.
    /// </summary>
    internal static long TurnNow => ServerNow + ClockTolerance;

    internal IEnumerable<ActivityScheduleData> Schedules => m_scheduleDic.Values;

    internal IReadOnlyDictionary<long, ActivityScheduleData> ScheduleById => m_scheduleDic;

    public override void OnRegister() => Log.Info(" ActivityProxy register");

    /// <summary>
    /// The value comes from storage, so it is applied without being saved again.
    /// </summary>
    public override void Init() => SetExchangeRemindStatus(ExchangeReminder.Stored, isSave: false);

    public override void OnRemove()
    {
        Log.Info(" ActivityProxy remove");
        // The reminder must be stopped along with the proxy that it was built for.
        m_exchanges.Stop();
    }

    /// <summary>
    /// With a limit of 100, 100 gives "100" and 101 gives "100+"; if isShowLimit is set, the result
    /// is "100+" for any number.
    /// </summary>
    public static string RankNumFormat(long num, int limit, bool isShowLimit) => !isShowLimit && num <= limit ? $"{num}" : $"{limit}+";

    public ActivityScheduleData? GetActivitySchedule(long activityId) => m_scheduleDic.GetValueOrDefault(activityId);

    public ActivityScheduleData? GetActivityScheduleData(int activityId) => GetActivitySchedule(activityId);

    /// <summary>An event that is over lives on in the one that shows its results; the id then becomes that one's.</summary>
    public ActivityScheduleData? GetActivityScheduleForUpdateScheduleVal(ref long actid)
    {
        // The event's own id is tried first and its follow-up's second. If neither is listed, the
        // result is null and actid keeps its value.
        var schedule = GetActivitySchedule(actid) ?? GetActivitySchedule(GetPostActivityId((int)actid));
        actid = schedule?.ActivityId ?? actid;
        return schedule;
    }

    /// <summary>
    /// One listed event of the type is enough. It counts as open if it is permanent, has no
    /// positive begin, or is running now.
    /// </summary>
    public bool IsOpen(int activityType) => m_scheduleDic.Values.Any(schedule =>
        schedule.Define.activityType == activityType && (schedule.IsPermanent || schedule.Info.TimeBegin <= 0 || schedule.Info.IsRunning));

    public void ReConnectClearAllActivity()
    {
        // Clearing drops progress along with times, so the server has to send both again.
        // IsInitActivity is set here already, not only when the new list is applied.
        m_scheduleDic.Clear();
        m_opening.Forget();
        IsInitActivity = true;
    }

    /// <summary>An event that is known already keeps its times and its progress.</summary>
    public void UpdateSchedule(IEnumerable<KeyValuePair<long, ActivityServerInfo>> dicInfo)
    {
        IsInitActivity = true;
        List<long> ids = [];
        foreach (var (id, info) in dicInfo)
        {
            // An event without a table row is skipped and does not appear among the announced ids.
            if (Data.Find<ActivityDefine>((int)info.activityId) == null)
            {
                Log.Info($"UpdateSchedule not find activityid:{info.activityId}");
                continue;
            }

            // Only a new event has its contest stage looked up; for a known one TryAdd fails and
            // the incoming times are ignored.
            if (m_scheduleDic.TryAdd(id, new ActivityScheduleData { ActivityId = info.activityId, Info = info }))
                m_contest.FindStageOfNew(m_scheduleDic[id]);
            // Known events are marked as well, so that whatever depends on them is worked out
            // anew.
            m_scheduleDic[id].MarkAllChanged();
            ids.Add(id);
        }

        if (m_isReadSchedule)
            Notify(CmdConstant.ActivityScheduleUpdate, ids);
        m_isReadSchedule = true;
    }

    public void RemoveSchedule(long removeId)
    {
        // The server may name an event that has already been moved to its follow-up's id, so that
        // id is tried when the first is absent.
        if (!m_scheduleDic.Remove(removeId))
            m_scheduleDic.Remove(GetPostActivityId((int)removeId));
    }

    /// <summary>The event that shows another's results takes over its schedule.</summary>
    public void UpdateOutDateActivity(ActivityServerInfo outDateInfo)
    {
        var id = outDateInfo.activityId;
        if (Data.Find<ActivityDefine>((int)id) is not { } row)
        {
            Log.Error($"{id} -> Can Not Find ActivityDefine");
            return;
        }

        // The order of the two tests matters: the predecessor is removed only if the follow-up is
        // not listed yet. Otherwise its schedule would be lost with nothing to take it.
        if (m_scheduleDic.ContainsKey(id) || !m_scheduleDic.Remove(row.prepositionID, out var schedule))
        {
            Log.Info($"过期展示活动 id <= 0?,activityId:{row.id}. 或者outDateData 为空. 或者当前过期活动数据已存在");
            return;
        }

        // The same schedule object moves to the new id, so the follow-up shows the progress
        // already made. It is added again at the end of the order.
        schedule.TakeOver(id);
        (schedule.Info.TimeBegin, schedule.Info.TimeEnd) = (outDateInfo.TimeBegin, outDateInfo.TimeEnd);
        m_scheduleDic.Add(id, schedule);
        Notify(CmdConstant.ActivityScheduleUpdate, new List<long> { id });
    }

    /// <summary>Whether an event is in its last days, which only show the results; the id then becomes that of their event.</summary>
    public bool IsActivityOverDisplay(ref int actId, long TimeEnd)
    {
        // True from TimeEnd minus showTime up to, but not including, TimeEnd, and only for an
        // event with a follow-up. With an end of 1000 and a showTime of 100, that is a server time
        // from 897 to 996. When false, actId is left as it was.
        if (Data.Find<ActivityDefine>(actId) is not { postpositionID: not 0 } row || TurnNow < TimeEnd - row.showTime
            || TurnNow >= TimeEnd)
            return false;

        actId = row.postpositionID;
        return true;
    }

    public void UpdateScheduleVal(long actId, int taskId, long taskValue, int status)
    {
        // Only a task that was known before sends the red dot notice. TakeProgress may change
        // actId, so the notice carries the id under which the event is listed.
        if (TakeProgress(ref actId, taskId, taskValue, status))
            Notify(CmdConstant.UpdateActivityReddot, actId);
    }

    public void UpdateScheduleVal(PlayerActivityInfo body)
    {
        var id = (int)body.Master.ActivityId;
        // From here on id may be the follow-up's, and the score, the contest and the notification
        // all use it.
        IsActivityOverDisplay(ref id, (long)body.EndTime);
        GetActivitySchedule(id)?.Info.score = (long)body.Master.Score;
        // A separate variable, because TakeProgress may redirect it by ref while id has to stay
        // fixed for the calls after the loop.
        long listed = id;
        // The Master's tasks come first and then those of the Subs, all written to the same
        // schedule.
        foreach (var task in body.Sub.Prepend(body.Master).SelectMany(part => part.Tasks))
            TakeProgress(ref listed, (int)task.TaskId, (long)task.Value, (int)task.Status);
        // Runs after the tasks, so the contest sees their new values.
        m_contest.UpdateStrongPlayer(id, body);
        Notify(CmdConstant.ActivityScheduleUpdate, new List<long> { id });
    }

    public void UpdateScheduleScore(long actId, int subId, long score)
    {
        // The score replaces the old one and is not added to it. The notice goes out even if the
        // event is not listed, then with the id unchanged.
        GetActivityScheduleForUpdateScheduleVal(ref actId)?.Info.score = score;
        Notify(CmdConstant.UpdateActivityReddot, actId);
    }

    public void UpdateReward(MsgCL2GSActivityTaskAwardReply body)
    {
        long id = body.ActivityId;
        // A claim for an event that is no longer listed is dropped without a notification.
        if (GetActivityScheduleForUpdateScheduleVal(ref id) is not { } schedule)
            return;

        schedule.UpdateRewardList(body.TaskId);
        Notify(CmdConstant.UpdateActivityReddot, id);
        Notify(CmdConstant.ReceiveBehaviorReward, (long)body.TaskId);
    }

    /// <summary>
    /// Puts the digit 2 behind the event's id: 1234 becomes 12342.
    /// </summary>
    public int GetAllianceRankId(int actid) => actid * 10 + 2;

    public void SendChargeIntoEnemyAndAllianceRankRequest(int actId, int rankType) =>
        Send(new MsgCL2GSRankQueryRankBoardRequest { Type = (RankBoardType)rankType, RankBoardId = (uint)actId });

    /// <summary>
    /// Asks PlayerProxy, whose times are kept apart from the schedules here; an event can be in one
    /// and not in the other.
    /// </summary>
    public ActivityTime? GetActivityById(long activityId) => Proxy<PlayerProxy>().GetActivityTime(activityId);

    public void AfterUpdateActivityTime()
    {
        // New times can change which exchange events count, so these are searched again before the
        // total of red dots is announced.
        FindExchangeActivity();
        Notify(CmdConstant.UpdateActivityTotalReddot);
    }

    /// <inheritdoc cref="EventJumps.Go"/>
    public void GoJump(int jumpType) => EventJumps.Go(jumpType);

    public ActivityTaskDefine? GetTaskDefine(int id) => ActivityTables.GetTaskDefine(id);

    public ActivityStageDefine? GetStageDefine(int stageid) => ActivityTables.GetStageDefine(stageid);

    public List<ActivityTaskDefine> GetStageTaskDefine(ActivityStageDefine stage) => ActivityTables.GetStageTaskDefine(stage);

    public int GetJumpTypeByActivityId(int activityId) => ActivityTables.GetJumpTypeByActivityId(activityId);

    public int GetPostActivityId(int id) => ActivityTables.GetPostActivityId(id);

    public int GetPreActivityId(int id) => ActivityTables.GetPreActivityId(id);

    public int GetRewardGroupId(ActivityDefine config) => ActivityTables.GetRewardGroupId(config);

    /// <inheritdoc cref="ActivityTables.GetChildBehaviorList1"/>
    public List<ActivityBehaviorData> GetChildBehaviorList1(ActivityServerInfo? info) => ActivityTables.GetChildBehaviorList1(info);

    public List<ActivityBehaviorData> GetChildBehaviorList2(IEnumerable<int> lstTaskId) => ActivityTables.GetChildBehaviorList2(lstTaskId);

    public List<ActivityBehaviorData> GetChildBehaviorList2(long activityId, int level) =>
        ActivityTables.GetChildBehaviorList2(activityId, level);

    /// <inheritdoc cref="ActivityTables.GetChildBehaviorList3"/>
    public List<ActivityBehaviorData> GetChildBehaviorList3(long activityId) => ActivityTables.GetChildBehaviorList3(activityId);

    /// <inheritdoc cref="ActivityTables.GetChildBehaviorList6"/>
    public List<ActivityBehaviorData> GetChildBehaviorList6(List<long>? ids) => ActivityTables.GetChildBehaviorList6(ids);

    public bool IsShowStrongerPlayerKillStage(out long activityId) => m_contest.IsShowStrongerPlayerKillStage(out activityId);

    public long EndOfStage(long activityId) => m_contest.EndOfStage(activityId);

    public bool IsOverDisplay(long actId) => ListedEvents.IsOverDisplay(actId);

    public List<ActivityTime> GetActivityMenuList() => m_listed.GetActivityMenuList();

    public List<ActivityTime> GetFakeActivity() => m_listed.GetFakeActivity();

    public long GetWeekStartTime() => ListedEvents.GetWeekStartTime();

    public List<ActivityCalendarData> GetActivityDateList() => ListedEvents.GetActivityDateList();

    public void UpdateActivityTime(ActivityTime timeInfo, bool checkHideTime) => m_listed.UpdateActivityTime(timeInfo, checkHideTime);

    public void UpdateHideTime(ActivityTime timeInfo) => ListedEvents.UpdateHideTime(timeInfo);

    public int GetTotalReddot() => m_listed.GetTotalReddot();

    public bool CheckActivityIsRead(ActivityTime timeInfo) => m_read.CheckActivityIsRead(timeInfo);

    public void ReadActivity(ActivityTime timeInfo) => m_read.ReadActivity(timeInfo);

    public int GetCalendarRedDotCount() => m_read.GetCalendarRedDotCount();

    public void ReadCalendar() => m_read.ReadCalendar();

    public void OnChangeDay() => m_read.OnChangeDay();

    public void InitHegemonyBeginActivity(int actId) => m_opening.InitHegemonyBeginActivity(actId);

    public void RefreshHegemonyBeginBoxState() => m_opening.RefreshHegemonyBeginBoxState();

    public void ClaimHegemonyBeginActivityBox(int actId, bool isCliam) => m_opening.ClaimHegemonyBeginActivityBox(actId, isCliam);

    public void OnHegemonyBeginActivityBoxClaimReply(MsgCL2GSActivityBoxStatusReply info) =>
        m_opening.OnHegemonyBeginActivityBoxClaimReply(info);

    public void OnHegemonyBeginActivityBoxOpen(int actId) => m_opening.OnHegemonyBeginActivityBoxOpen(actId);

    public void SetExchangeRemindStatus(int remind, bool isSave) => m_exchanges.SetExchangeRemindStatus(remind, isSave);

    public bool IsExchangeRemind() => m_exchanges.IsExchangeRemind();

    public void RequestExchangeActivityInfo() => m_exchanges.RequestExchangeActivityInfo();

    public void FindExchangeActivity() => m_exchanges.FindExchangeActivity();

    public void UpdateExchangeActivity() => m_exchanges.UpdateExchangeActivity();

    public void UpdateAllExchageData(MsgCL2GSActivityExchangeInfoReply msg) => m_exchanges.UpdateAllExchageData(msg);

    public void UpdateExchageData(MsgCL2GSActivityExchangeReply msg) => m_exchanges.UpdateExchageData(msg);

    /// <summary>True if the task was known already.</summary>
    private bool TakeProgress(ref long actId, int taskId, long taskValue, int status)
    {
        // Progress is dropped if neither the event nor its follow-up is listed, or if the task has
        // no table row. The result is then false, as it is for a new task.
        if (GetActivityScheduleForUpdateScheduleVal(ref actId) is not { } schedule
            || GetTaskDefine(taskId) is not { condition: var condition })
            return false;

        // A new task starts with an empty entry for its condition, which the call below fills. For
        // a known task TryAdd fails and its collected data stays.
        var isNew = schedule.Info.scheduleInfo.TryAdd(taskId, new() { data = { [condition] = new() { condition = condition } } });
        // The compound assignment keeps a mark that is already set; a known task must not wipe it
        // out.
        schedule.IsBehaviorChange |= isNew;
        schedule.UpdateScheduleVal(taskId, condition, taskValue);
        // A task that arrives as complete goes into the same reward list as one claimed through
        // UpdateReward.
        if (status == (int)Protomsg.TaskStatus.KTaskStatusComplete)
            schedule.UpdateRewardList(taskId);
        return !isNew;
    }
}
