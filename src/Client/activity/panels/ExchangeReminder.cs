/*
 * Recounts the red dots of exchange events when items in the bag change. UpdateExchangeActivity
 * notes the changed item ids and starts a timer; when it ends, DelayUpdateExchage recounts the
 * listed events that use one of those items and sends the news. The server's replies write the
 * exchange counts into the schedules that ActivityProxy holds and rebuild the event list. Until
 * FindExchangeActivity has filled that list, a bag change affects no event.
 */
using Protomsg;

namespace Client;

/// <summary>Events in which items are exchanged. Their red dots follow the bag, once a second at most.</summary>
internal sealed class ExchangeReminder(ActivityProxy events)
{
    private const string ExchangeRemindKey = "ExchangeActivityRemind";
    private const int RemindersOff = 2;
    private const double ExchangeCheckSeconds = 1;

    private readonly HashSet<int> m_itemChangeList = [];
    private List<ActivityTime> m_exchangeActivityList = [];
    private Timer? m_exchangeCheck;
    private bool m_isExchangeRemind;

    public static int Stored => Preferences.GetInt(ExchangeRemindKey);

    public void SetExchangeRemindStatus(int remind, bool isSave)
    {
        // 0 and 1 turn the reminder on, 2 and above turn it off.
        m_isExchangeRemind = remind < RemindersOff;
        if (isSave)
            Preferences.SetInt(ExchangeRemindKey, remind);
    }

    public void Stop() => m_exchangeCheck?.Cancel();

    public bool IsExchangeRemind() => m_isExchangeRemind;

    public void RequestExchangeActivityInfo() => Send(new MsgCL2GSActivityExchangeInfoRequest());

    /// <summary>
    /// A negative TimeBegin counts as running. The list is a snapshot, so the delayed check tests
    /// the times again.
    /// </summary>
    public void FindExchangeActivity() => m_exchangeActivityList =
    [
        .. ListedEvents.Times.Where(time =>
            (time.TimeBegin < 0 || time.IsRunning) && events.GetActivitySchedule(time.ActivityId)?.ActivityType == ActivityKind.Exchange),
    ];

    /// <summary>Notes the items that have just changed in the bag.</summary>
    public void UpdateExchangeActivity()
    {
        if (!m_isExchangeRemind)
            return;

        m_itemChangeList.UnionWith(Proxy<BagProxy>().ItemIdChangeList.Select(id => (int)id));
        // While a check is pending, further changes only join the set, so a burst of them leads to
        // one recount, a second after the first.
        if (m_exchangeCheck is not { IsDone: false })
            m_exchangeCheck = Timer.Start(ExchangeCheckSeconds, DelayUpdateExchage);
    }

    public void DelayUpdateExchage()
    {
        // ToList runs the query here, because the set that it reads is emptied next.
        var affected = m_exchangeActivityList.Where(time => m_isExchangeRemind && (time.TimeBegin < 0 || time.IsRunning))
            .Select(time => events.GetActivitySchedule(time.ActivityId)).OfType<ActivityScheduleData>()
            .Where(schedule => m_itemChangeList.Any(schedule.IsExchangeItem)).ToList();
        m_itemChangeList.Clear();
        m_exchangeCheck = null;

        foreach (var schedule in affected)
        {
            // Tuples are evaluated from left to right, so the old number is read before the forced
            // recount.
            var (before, after) = (schedule.GetLastReddotNum(), schedule.CalExchangeRedpot(isForceCal: true));
            Log.Info($"beforeNum:{before} afterNum:{after} activityId:{schedule.ActivityId}");
            (schedule.IsReddotChange, schedule.ActivityType2) = (true, ActivityPhase.ExchangeUnseen);
            Notify(CmdConstant.UpdateActivityReddot, schedule.ActivityId);
        }

        if (affected.Count > 0)
            Notify(CmdConstant.UpdateActivityTotalReddot);
    }

    public void UpdateAllExchageData(MsgCL2GSActivityExchangeInfoReply msg)
    {
        foreach (var activity in msg.ExchangeInfo)
        {
            if (events.GetActivitySchedule(activity.ActivityId) is not { } schedule)
                continue;

            foreach (var exchange in activity.ExchangeInfo)
                schedule.Info.ExchangeOf(exchange.ExchangeId).count = exchange.Count;
            schedule.IsReddotChange = true;
        }

        FindExchangeActivity();
        Notify(CmdConstant.UpdateActivityTotalReddot);
        Notify(CmdConstant.ActivityExchangeRefresh);
    }

    public void UpdateExchageData(MsgCL2GSActivityExchangeReply msg)
    {
        // The lookup may change id through ref, and the news below carries the result. It must be
        // a long, as EventPanel.HearProgress passes over other types.
        long id = msg.ActivityId;
        if (events.GetActivityScheduleForUpdateScheduleVal(ref id) is not { } schedule)
            return;

        schedule.Info.ExchangeOf(msg.ExchangeId).count++;
        schedule.IsReddotChange = true;
        FindExchangeActivity();
        Notify(CmdConstant.UpdateActivityReddot, id);
        Notify(CmdConstant.ActivityExchangeRefresh);
    }
}
