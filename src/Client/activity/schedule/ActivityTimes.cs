using Protomsg;

namespace Client;

/// <summary>When each event that the server has announced begins and ends.</summary>
internal sealed class ActivityTimes
{
    public OrderedDictionary<long, ActivityTime> Times { get; } = [];

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    public ActivityTime? Of(long activityId) => Times.GetValueOrDefault(activityId);

    /// <summary>A known event takes new times only when its last run is over and the new one is not.</summary>
    /// <returns>Whether the table has changed.</returns>
    public bool Add(ActivityTime time)
    {
        if (Of(time.ActivityId) is not { } entry)
            entry = Times[time.ActivityId] = time;
        else if (IsShownNow(entry) || ServerNow >= time.TimeEnd)
            return false;
        else
            entry.UpdateInfo(entry.ActivityId, time.TimeBegin, time.TimeEnd);

        entry.IsRead = Events.CheckActivityIsRead(entry);
        return true;
    }

    public void Take(ActivityInfos infos)
    {
        Times.Clear();
        var announced = infos.Activity.Select(activity => activity.Master).OfType<ActivityBaseInfo>();
        foreach (var time in announced.Select(master => new ActivityTime(master)))
        {
            if (time.Define == null)
                Log.Error($"Activity表找不到ID：{time.ActivityId}");
            else
                TakeTime(time, checkHideTime: false);
        }

        // Whether one is hidden depends on all the others.
        foreach (var time in Times.Values)
            Events.UpdateHideTime(time);
        Events.AfterUpdateActivityTime();
    }

    public void Take(MsgGS2CLActivityStatusNotice notice)
    {
        TakeTime(new ActivityTime(notice.ActivityId, (long)notice.TimeBegin, (long)notice.TimeEnd), checkHideTime: true);
        Events.AfterUpdateActivityTime();
    }

    /// <summary>Narrows an event to the time in which it runs for this player.</summary>
    public void Narrow(ActivityTime time)
    {
        if (Of(time.ActivityId) is not { } entry)
            return;

        (entry.TimeBegin, entry.TimeEnd) = (time.TimeBegin, time.TimeEnd);
        entry.IsRead = Events.CheckActivityIsRead(entry);
    }

    /// <summary>The entry that shows the event's results goes with it.</summary>
    public void Remove(MsgGS2CLActivityRemoveNotice notice)
    {
        if (!Times.Remove(notice.ActivityId, out var entry))
            return;

        if (entry.Define is { showID: not 0 } row)
            Times.Remove(row.showID);
        Events.AfterUpdateActivityTime();
    }

    private static bool IsShownNow(ActivityTime time) =>
        ServerNow >= time.TimeBegin && ServerNow < time.TimeEnd + (time.Define?.showTime ?? 0);

    private void TakeTime(ActivityTime time, bool checkHideTime)
    {
        Log.Info($"activityInfo key:{time.ActivityId} beginTime:{time.TimeBegin} endTime:{time.TimeEnd}");
        if (Add(time))
            Events.UpdateActivityTime(Times[time.ActivityId], checkHideTime);
    }
}
