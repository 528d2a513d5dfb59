using Protomsg;

namespace Client;

/// <summary>When one event runs, as the menu and the calendar see it. Times are in seconds.</summary>
public sealed class ActivityTime
{
    public int ActivityId;
    public long TimeBegin;
    public long TimeEnd;

    /// <summary>Until then it stands behind another event, and is not listed.</summary>
    public long HideTime;

    /// <summary>The player has opened it since it began.</summary>
    public bool IsRead;

    public bool IsShowInCalendar;

    public ActivityTime(int activityId, long timeBegin, long timeEnd) => UpdateInfo(activityId, timeBegin, timeEnd);

    public ActivityTime(ActivityBaseInfo info) : this((int)info.ActivityId, (long)info.TimeBegin, (long)info.TimeEnd)
    {
    }

    /// <summary>An event ends at the midnight at which the next day begins, and is dated by the day before.</summary>
    public long LastSecond => TimeEnd - 1;

    public ActivityDefine? Define => Data.Find<ActivityDefine>(ActivityId);

    public bool IsRunning => TimeBegin <= ServerNow && ServerNow < TimeEnd;

    public void UpdateInfo(int activityId, long timeBegin, long timeEnd)
    {
        (ActivityId, TimeBegin, TimeEnd, HideTime, IsRead) = (activityId, timeBegin, timeEnd, 0, false);
        if (Define is { } row)
            IsShowInCalendar = row.ifShow == 1;
    }

    public bool IsShow(bool checkHide) => IsRunning && (!checkHide || ServerNow >= HideTime);
}
