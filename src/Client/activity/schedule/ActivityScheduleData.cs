using Protomsg;
using static Protomsg.ActivityType;

namespace Client;

/// <summary>The player's state in one event. Its list, claims and red dot are worked out when they are read after a change.</summary>
public sealed class ActivityScheduleData
{
    public ActivityServerInfo Info = new();

    /// <summary>The event whose progress this one shows: itself, for most.</summary>
    public long PreActivityId;

    public bool IsReddotChange;
    public bool IsRewardIdChange = true;
    public bool IsBehaviorChange;

    /// <summary>One of <see cref="ActivityKind"/>, which follows from the <see cref="TableType"/>.</summary>
    public int ActivityType;

    /// <summary>One of <see cref="ActivityPhase"/>.</summary>
    public int ActivityType2;

    private readonly HashSet<long> m_received = [];
    private ActivityScheduleData? m_preAcitivitySchedule;
    private List<ActivityBehaviorData> m_behaviorList = [];

    private int m_reddotNum;
    private int m_lastReddotNum;
    private HashSet<int>? m_exchangeItems;

    public long ActivityId
    {
        get;
        set
        {
            field = value;
            UpdateActivityState();
        }
    }

    public ActivityDefine Define => Data.Get<ActivityDefine>((int)ActivityId);

    public bool IsPermanent => Define.timeType == (int)Protomsg.ActivityTimeType.Forever;

    /// <summary>The type of the event's row in the table.</summary>
    public Protomsg.ActivityType TableType => (Protomsg.ActivityType)Define.activityType;

    public void UpdateActivityState()
    {
        var (type, hasEventBefore) = (EventTypes.Of(Define), Define.prepositionID >= 1);
        ActivityType = type.Kind;
        PreActivityId = type.ShowsEventBefore && hasEventBefore ? Define.prepositionID : ActivityId;
        if (ActivityType is ActivityKind.Tasks or ActivityKind.Drop)
            ActivityType2 = hasEventBefore ? ActivityPhase.FollowUp : ActivityPhase.Running;
        IsBehaviorChange = true;
    }

    public void MarkAllChanged() => IsBehaviorChange = IsReddotChange = IsRewardIdChange = true;

    /// <summary>Becomes another event. The progress stays here, though nothing is stored under the old id any more.</summary>
    public void TakeOver(long activityId)
    {
        m_preAcitivitySchedule ??= this;
        ActivityId = activityId;
        MarkAllChanged();
    }

    public void InitBehaviorList()
    {
        if (!IsBehaviorChange)
            return;

        m_behaviorList = EventTypes.Of(Define).Offers(this);
        IsBehaviorChange = false;
    }

    public List<ActivityBehaviorData> GetBehaviorList()
    {
        InitBehaviorList();
        return m_behaviorList;
    }

    public void ReadPreActivityData() => m_preAcitivitySchedule ??= Proxy<ActivityProxy>().GetActivitySchedule(PreActivityId);

    /// <summary>The schedule that holds the progress.</summary>
    public ActivityScheduleData? GetScheduleData()
    {
        ReadPreActivityData();
        return m_preAcitivitySchedule;
    }

    public void InitRewardIdDic()
    {
        if (!IsRewardIdChange)
            return;

        m_received.Clear();
        m_received.UnionWith(Info.rewardId);
        IsRewardIdChange = false;
    }

    public bool IsReceive(long acEventId)
    {
        InitRewardIdDic();
        return m_received.Contains(acEventId);
    }

    /// <summary>Whether the box with this index has been claimed.</summary>
    public bool IsReceive2(int index) => Info.rewards.ContainsKey(index);

    public long GetBehaviorSchedule(int taskId, int condition) => GetScheduleData()?.Info.ProgressOf(taskId, condition) ?? 0;

    /// <returns>One of <see cref="ActivityTaskStatus"/>.</returns>
    public int GetReceiveStatus(ActivityBehaviorData data)
    {
        if (IsReceive(data.Id))
            return ActivityTaskStatus.Received;

        var task = Data.Get<ActivityTaskDefine>(data.Id);
        var isReached = GetBehaviorSchedule(task.id, task.condition) >= task.param.LastOrDefault();
        return isReached ? ActivityTaskStatus.Claimable : ActivityTaskStatus.Unfinished;
    }

    public void UpdateScore(long Score) => (Info.score, IsReddotChange) = (Score, true);

    /// <summary>The task's entry and that of its condition must exist.</summary>
    public void UpdateScheduleVal(long taskId, long condition, long count) =>
        (Info.scheduleInfo[taskId].data[condition].count, IsReddotChange) = (count, true);

    public void UpdateRewardList(long eventId)
    {
        InitRewardIdDic();
        if (m_received.Add(eventId))
            Info.rewardId.Add(eventId);
        IsReddotChange = true;
    }

    public void UpdateRewardBoxStatus() => Info.rewardBox = IsReddotChange = true;

    public int GetReddotNum()
    {
        if (IsReddotChange)
            CalReddotNum();
        IsReddotChange = false;
        return m_reddotNum;
    }

    /// <summary>How many exchanges were possible when they were last counted.</summary>
    public int GetLastReddotNum() => m_lastReddotNum;

    public void CalReddotNum() => m_reddotNum = ActivityType switch
    {
        ActivityKind.Tasks => CountTasks(),
        ActivityKind.Exchange => CalExchangeRedpot(isForceCal: false),
        ActivityKind.Score => GetCanReceiveNum2(),
        _ => 0,
    };

    public int GetCanReceiveNum() =>
        GetBehaviorList().Count(task => !IsReceive(task.Id) && Info.ProgressOf(task.PlayerBehavior, task.Condition) >= task.Count);

    /// <summary>Like <see cref="GetCanReceiveNum"/>, for events whose progress goes by the id of the row.</summary>
    public int GetCanReceiveNum2() =>
        GetBehaviorList().Count(task => !IsReceive(task.PlayerBehavior) && GetBehaviorSchedule(task.Id, task.Condition) >= task.Count);

    public int GetHegemonyBeginReadPoint() => (Proxy<ActivityProxy>().HegemonyBeginActivity, ActivityType2) switch
    {
        // Listed again, and its progress has not come yet.
        ({ ScheduleData: var known }, _) when known != this => 0,
        ({ BoxInfo.State: TaskBoxStatus.KTaskBoxStatusAward }, ActivityPhase.FollowUp) => 1,
        (not null, ActivityPhase.Running) => GetCanReceiveNum(),
        _ => 0,
    };

    /// <param name="isForceCal">Counts also when reminders are off or the player has seen the exchanges.</param>
    public int CalExchangeRedpot(bool isForceCal)
    {
        if (!isForceCal && (!Proxy<ActivityProxy>().IsExchangeRemind() || ActivityType2 == ActivityPhase.ExchangeSeen))
            return 0;

        return m_lastReddotNum = GetBehaviorList().Count(CanExchange);
    }

    public void InitExchangeItem() => m_exchangeItems ??=
        [.. GetBehaviorList().SelectMany(PriceOf).Select(entry => Amount.TryParse(entry, out var item) ? item.Id : 0)];

    public bool IsExchangeItem(int itemId)
    {
        InitExchangeItem();
        return m_exchangeItems!.Contains(itemId);
    }

    internal bool CanExchange(ActivityBehaviorData exchange) =>
        exchange.PlayerBehavior <= Proxy<PlayerProxy>().VipLevel
        && !(Info.exchange.GetValueOrDefault(exchange.Id)?.count >= exchange.Count)
        && PriceOf(exchange) is [_, ..] price
        && price.All(entry => Amount.TryParse(entry, out var item) && Proxy<BagProxy>().GetItemNum(item.Id) >= item.Count);

    private static List<string> PriceOf(ActivityBehaviorData exchange) =>
        Data.Get<ActivityConversionTypeDefine>(exchange.Id).conversionItem;

    private int CountTasks() => TableType switch
    {
        KActivityTypeServerOpen => GetHegemonyBeginReadPoint(),
        KActivityTypeFightHorn or KActivityTypeFightHornShow => GetCanReceiveNum(),
        _ when ActivityType2 == ActivityPhase.FollowUp => 0,
        KActivityTypeTribeKing or KActivityTypeTribeKingShow => GetCanReceiveNum(),
        _ => GetScheduleData()?.GetCanReceiveNum() ?? 0,
    };
}
