/*
 * Builds the lists of events for the menu and the calendar from three sources: the schedules of
 * the activity proxy, the ids in the config, and the times that the player proxy holds.
 * UpdateActivityTime prepares an entry by setting its HideTime and splitting off its results, and
 * the list methods then rely on those values. ReadEvents supplies the read marks and the
 * calendar's dot, which GetTotalReddot adds to the counts of the schedules.
 */
using static Protomsg.ActivityType;

namespace Client;

/// <summary>Which events the menu and the calendar list.</summary>
internal sealed class ListedEvents(ActivityProxy events, ReadEvents read)
{
    public const int CalendarDays = 7;

    private const long EndOfPermanentEvents = 2537936476;
    private const int NeverDoneType = 10000;
    private const int DaysBeforeToday = 2;

    /// <summary>The chosen entry of the menu, or −1.</summary>
    public static int ActivityMenuIndex
    {
        get => Preferences.GetInt(KeyOf("ActivitySelectedId"), -1);
        set => Preferences.SetInt(KeyOf("ActivitySelectedId"), value);
    }

    public static IEnumerable<ActivityTime> Times => Proxy<PlayerProxy>().GetActivityTimeInfo().Values;

    /// <summary>
    /// An id without a time gives null, for which the comparison is false, so an unknown event does
    /// not count as over.
    /// </summary>
    public static bool IsOverDisplay(long actId) => Proxy<PlayerProxy>().GetActivityTime(actId)?.TimeEnd < ServerNow;

    /// <summary>
    /// True while the entry is to be left out; a HideTime of 0 hides nothing.
    /// </summary>
    public static bool CheckActivityHide(ActivityTime timeInfo) => timeInfo.HideTime >= ServerNow;

    public List<ActivityTime> GetActivityMenuList()
    {
        List<ActivityTime> list = [];
        foreach (var (id, schedule) in events.ScheduleById)
        {
            var time = events.GetActivityById(id) ?? new ActivityTime((int)id, schedule.Info.TimeBegin, schedule.Info.TimeEnd);
            if (IsListed(schedule, time))
                list.Add(time);
        }

        return list;
    }

    /// <summary>The pages that are always there, and that the server knows nothing of.</summary>
    public List<ActivityTime> GetFakeActivity()
    {
        var list = Data.Config.ActivityUnformal.Distinct().Select(id => new ActivityTime(id, 0, EndOfPermanentEvents))
            .Where(time => time.Define != null).ToList();
        list.ForEach(time => time.IsRead = read.CheckActivityIsRead(time));
        return list;
    }

    /// <summary>
    /// Midnight two days back, so that today is the third of the seven days. With ServerNow at
    /// 1000000, the division by 86400 gives 11, and (11 − 2) × 86400 is 777600.
    /// </summary>
    public static long GetWeekStartTime() => (ServerNow / TimeSpan.SecondsPerDay - DaysBeforeToday) * TimeSpan.SecondsPerDay;

    public static long GetWeekEndTime(long startTime) => startTime + CalendarDays * TimeSpan.SecondsPerDay - 1;

    /// <summary>A bar for each event that begins or ends within the seven days; those that are over come last.</summary>
    public static List<ActivityCalendarData> GetActivityDateList()
    {
        var start = GetWeekStartTime();
        var end = GetWeekEndTime(start);
        List<ActivityCalendarData> bars = [];
        foreach (var time in Times.Where(time => !CheckActivityHide(time) && time.TimeBegin >= 1))
        {
            // A side that lies outside the week is drawn up to the week's edge. With a start of
            // 777600, an event from 700000 to a last second of 1000000 begins too early, so its
            // bar starts at day 0; it ends on day (1000000 − 777600) / 86400 = 2.
            var beginsInside = time.TimeBegin >= start && time.TimeBegin <= end;
            var endsInside = time.LastSecond >= start && time.LastSecond <= end;
            if (!beginsInside && !endsInside)
                continue;

            if (time.TimeBegin > time.TimeEnd)
            {
                var clock = ServerTimeModule.Instance;
                Log.Error($"startTime:{time.TimeBegin} 大于 endTime:{time.TimeEnd} "
                    + $"{clock.ConvertToUTCTime(time.TimeBegin)} {clock.ConvertToUTCTime(time.TimeEnd)}");
            }
            else if (time.IsShowInCalendar)
            {
                bars.Add(new ActivityCalendarData(
                    time, beginsInside ? DayOf(time.TimeBegin) : 0, endsInside ? DayOf(time.LastSecond) : CalendarDays - 1));
            }
        }

        return [.. bars.OrderBy(bar => bar.ActivityInfo.TimeEnd < ServerNow).ThenBy(bar => bar.StartIndex)
            .ThenBy(bar => bar.ActivityInfo.TimeEnd)];

        int DayOf(long moment) => (int)((moment - start) / TimeSpan.SecondsPerDay);
    }

    /// <summary>For an entry that has been added or changed.</summary>
    public void UpdateActivityTime(ActivityTime timeInfo, bool checkHideTime)
    {
        // Hiding and splitting come first, so that the dot is judged by the times they leave
        // behind.
        if (checkHideTime)
            UpdateHideTime(timeInfo);
        UpdateDisplayActivity(timeInfo);
        read.CheckCalendarRedDot(timeInfo);
    }

    /// <summary>The forecast of an event is hidden for as long as such an event runs.</summary>
    public static void UpdateHideTime(ActivityTime timeInfo) => timeInfo.HideTime = timeInfo.Define is { forecastType: not 0 and var type }
        ? Times.Where(time => time.Define?.activityType == type && time.IsRunning && time.TimeBegin != ServerNow)
            .Select(time => time.TimeEnd).Append(timeInfo.HideTime).Max()
        : 0;

    /// <summary>An event's last days become an entry of their own, which shows its results.</summary>
    public static void UpdateDisplayActivity(ActivityTime timeInfo)
    {
        if (timeInfo.Define is not { showID: not 0 } row)
            return;

        // With an end of 1000 and a showTime of 200, the results run from 800 to 1000 and the
        // event itself then ends at 800. The new entry must be made first, as it needs the uncut
        // end. Each call cuts the entry again, so it belongs to a freshly set time.
        Proxy<PlayerProxy>().AddActivityTimeInfos(new ActivityTime(row.showID, timeInfo.TimeEnd - row.showTime, timeInfo.TimeEnd));
        timeInfo.TimeEnd -= row.showTime;
    }

    public int GetTotalReddot()
    {
        var listed = GetActivityMenuList();
        RemovePreStrongPlayerRedPoint(listed);
        // Each timeless or running entry gives one for being unread plus its schedule's own count:
        // an unread event with 3 there adds 4.
        return read.GetCalendarRedDotCount() + listed.Where(time => time.TimeBegin < 1 || time.IsRunning)
            .Sum(time => (time.IsRead ? 0 : 1) + (events.GetActivitySchedule(time.ActivityId)?.GetReddotNum() ?? 0));
    }

    /// <summary>Takes the contest's announcement out while the contest itself runs.</summary>
    public static void RemovePreStrongPlayerRedPoint(List<ActivityTime> list)
    {
        if (list.Exists(time => Runs(time, KActivityTypeMegMain) || Runs(time, KActivityTypeShow)))
            list.RemoveAll(time => Runs(time, KActivityTypeAdvanceNotice));

        static bool Runs(ActivityTime time, Protomsg.ActivityType type) => time.IsRunning && time.Define?.activityType == (int)type;
    }

    public static string KeyOf(string name) => $"{Proxy<PlayerProxy>().StoredName}{name}";

    private bool IsListed(ActivityScheduleData schedule, ActivityTime time)
    {
        // A permanent event leaves the menu once each of its behaviours has been received, except
        // for NeverDoneType, which stays.
        if (schedule.IsPermanent && (int)schedule.TableType != NeverDoneType
            && schedule.GetBehaviorList().All(each => schedule.IsReceive(each.Id)))
            return false;

        var isOpening = schedule.TableType == KActivityTypeServerOpen;
        if (isOpening && (!schedule.Info.isInitTaskDay || events.HegemonyBeginActivity == null))
            return false;

        // An event of the server's opening stays listed for showTime past its end. A begin of 0 or
        // less means no period, and such an event is listed whatever the time.
        var (begin, end) = (schedule.Info.TimeBegin, schedule.Info.TimeEnd + (isOpening ? schedule.Define.showTime : 0));
        return begin <= 0 || (!CheckActivityHide(time) && begin <= ServerNow && ServerNow < end);
    }
}
