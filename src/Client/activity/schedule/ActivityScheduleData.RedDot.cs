/*
 * Counts what the player can claim or exchange in one event and keeps the number until it is
 * marked stale. GetReddotNum is the cached way in: while IsReddotChange is set, it has
 * CalReddotNum pick a count by ActivityType. The counts walk the behavior list, whose fields mean
 * different things for tasks and for exchanges.
 */
using Protomsg;
using static Protomsg.ActivityType;

namespace Client;

// How many things the player can claim or exchange.
public sealed partial class ActivityScheduleData
{
    private int m_reddotNum;
    private int m_lastReddotNum;
    private HashSet<int>? m_exchangeItems;

    /// <summary>
    /// Reading clears the flag, so code that changes progress, claims or the phase must set
    /// IsReddotChange, or the old number comes back.
    /// </summary>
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

    /// <summary>
    /// Reads this schedule's own Info. Progress that was never reported is null, and null &gt;=
    /// Count is false, so such a task is not counted even with a goal of 0.
    /// </summary>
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
        // Leaves m_lastReddotNum as it was, so GetLastReddotNum still tells the last real count
        // after the exchanges have been seen.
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

    private static List<string> PriceOf(ActivityBehaviorData exchange) =>
        Data.Get<ActivityConversionTypeDefine>(exchange.Id).conversionItem;

    /// <summary>
    /// Without a record the count is null and the negated comparison holds, so an exchange never
    /// made is within its limit. With a limit of 3, a count of 2 passes and 3 does not. An empty
    /// price is refused first, since All would accept it.
    /// </summary>
    internal bool CanExchange(ActivityBehaviorData exchange) =>
        exchange.PlayerBehavior <= Proxy<PlayerProxy>().VipLevel
        && !(Info.exchange.GetValueOrDefault(exchange.Id)?.count >= exchange.Count)
        && PriceOf(exchange) is [_, ..] price
        && price.All(entry => Amount.TryParse(entry, out var item) && Proxy<BagProxy>().GetItemNum(item.Id) >= item.Count);

    /// <summary>
    /// The order of the arms matters: the first two kinds are still counted in the follow-up phase,
    /// the rest give 0 there.
    /// </summary>
    private int CountTasks() => Type switch
    {
        KActivityTypeServerOpen => GetHegemonyBeginReadPoint(),
        KActivityTypeFightHorn or KActivityTypeFightHornShow => GetCanReceiveNum(),
        _ when ActivityType2 == ActivityPhase.FollowUp => 0,
        KActivityTypeTribeKing or KActivityTypeTribeKingShow => GetCanReceiveNum(),
        _ => GetScheduleData()?.GetCanReceiveNum() ?? 0,
    };
}
