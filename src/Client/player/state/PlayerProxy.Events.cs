using Protomsg;

namespace Client;

// When each event that the server has announced begins and ends.
public sealed partial class PlayerProxy
{
    private readonly OrderedDictionary<long, ActivityTime> m_activityTimeInfos = [];

    public OrderedDictionary<long, ActivityTime> GetActivityTimeInfo() => m_activityTimeInfos;

    public ActivityTime? GetActivityTime(long actid) => m_activityTimeInfos.GetValueOrDefault(actid);

    /// <summary>A known event takes new times only when its last run is over and the new one is not.</summary>
    /// <returns>Whether the table has changed.</returns>
    public bool AddActivityTimeInfos(ActivityTime activityTimes)
    {
        if (GetActivityTime(activityTimes.ActivityId) is not { } entry)
            entry = m_activityTimeInfos[activityTimes.ActivityId] = activityTimes;
        else if (IsShownNow(entry) || ServerNow >= activityTimes.TimeEnd)
            return false;
        else
            entry.UpdateInfo(entry.ActivityId, activityTimes.TimeBegin, activityTimes.TimeEnd);

        entry.IsRead = Proxy<ActivityProxy>().CheckActivityIsRead(entry);
        return true;
    }

    public void RefreshActivityTimeInfos(ActivityInfos infos)
    {
        m_activityTimeInfos.Clear();
        var announced = infos.Activity.Select(activity => activity.Master).OfType<ActivityBaseInfo>();
        foreach (var time in announced.Select(master => new ActivityTime(master)))
        {
            if (time.Define == null)
                CoreUtils.logService.Error("Activity表找不到ID：{0}", time.ActivityId);
            else
                TakeActivityTime(time, checkHideTime: false);
        }

        // Whether one is hidden depends on all the others.
        foreach (var time in m_activityTimeInfos.Values)
            Proxy<ActivityProxy>().UpdateHideTime(time);
        Proxy<ActivityProxy>().AfterUpdateActivityTime();
    }

    public void RefreshActivityTimeInfo(MsgGS2CLActivityStatusNotice notice)
    {
        TakeActivityTime(new ActivityTime(notice.ActivityId, (long)notice.TimeBegin, (long)notice.TimeEnd), checkHideTime: true);
        Proxy<ActivityProxy>().AfterUpdateActivityTime();
    }

    /// <summary>Narrows an event to the time in which it runs for this player.</summary>
    public void ReFixedActivityTime(ActivityTime activityTime)
    {
        if (GetActivityTime(activityTime.ActivityId) is not { } entry)
            return;

        (entry.TimeBegin, entry.TimeEnd) = (activityTime.TimeBegin, activityTime.TimeEnd);
        entry.IsRead = Proxy<ActivityProxy>().CheckActivityIsRead(entry);
    }

    /// <summary>The entry that shows the event's results goes with it.</summary>
    public void DeleteActivityTimeInfo(MsgGS2CLActivityRemoveNotice notice)
    {
        if (!m_activityTimeInfos.Remove(notice.ActivityId, out var entry))
            return;

        if (entry.Define is { showID: not 0 } row)
            m_activityTimeInfos.Remove(row.showID);
        Proxy<ActivityProxy>().AfterUpdateActivityTime();
    }

    private static bool IsShownNow(ActivityTime time) =>
        ServerNow >= time.TimeBegin && ServerNow < time.TimeEnd + (time.Define?.showTime ?? 0);

    private void TakeActivityTime(ActivityTime time, bool checkHideTime)
    {
        CoreUtils.logService.Info("activityInfo key:{0} beginTime:{1} endTime:{2}", time.ActivityId, time.TimeBegin, time.TimeEnd);
        if (AddActivityTimeInfos(time))
            Proxy<ActivityProxy>().UpdateActivityTime(m_activityTimeInfos[time.ActivityId], checkHideTime);
    }
}
