/*
 * Keeps two logs in Preferences as JSON, under keys that begin with the player's StoredName, and
 * holds them in memory after the first use. CheckCalendarRedDot raises the calendar's dot for a
 * running event that its log lacks; ReadCalendar lowers it and saves the log. ReadActivity marks
 * one event and then looks whether another still needs the dot. The dot itself,
 * m_isCalendarUnread, is not stored.
 */
using System.Text.Json;

namespace Client;

/// <summary>Which events, and whether the calendar, the player has looked at. Both logs hold an event's id with the time at which it began.</summary>
internal sealed class ReadEvents
{
    private const string ReadLog = "ReadActivity";
    private const string CalendarLog = "ReadActivityCalendarLog";

    private Dictionary<int, long>? m_readActivityInfos;
    private Dictionary<int, long> m_readActivityCalendarList = [];
    private bool m_isCalendarUnread;

    // Read at the first use, when the role is known.
    private Dictionary<int, long> ReadInfos
    {
        get
        {
            if (m_readActivityInfos == null)
                InitActivityReadInfo();
            return m_readActivityInfos!;
        }
    }

    public void InitActivityReadInfo()
    {
        m_readActivityInfos = GetCacheActivityTimeInfo(ListedEvents.KeyOf(ReadLog));
        InitReadActivityCalendar();
    }

    public void InitReadActivityCalendar() =>
        (m_readActivityCalendarList, m_isCalendarUnread) = (GetCacheActivityTimeInfo(ListedEvents.KeyOf(CalendarLog)), false);

    /// <summary>Empty for a log that is missing or damaged.</summary>
    public Dictionary<int, long> GetCacheActivityTimeInfo(string key) =>
        StoredJson.Read<Dictionary<int, long>>(Preferences.GetString(key)) ?? [];

    public void SaveReadActivityInfos() => Preferences.SetString(ListedEvents.KeyOf(ReadLog), JsonSerializer.Serialize(ReadInfos));

    public void SaveReadActivityCalendar()
    {
        m_readActivityCalendarList = ListedEvents.Times.Where(time => time.IsShow(checkHide: false) && time.IsShowInCalendar)
            .ToDictionary(time => time.ActivityId, time => time.TimeBegin);
        Preferences.SetString(ListedEvents.KeyOf(CalendarLog), JsonSerializer.Serialize(m_readActivityCalendarList));
    }

    /// <summary>
    /// An event that returns with a new begin is unread again: a logged 1000 does not match 9000.
    /// One with a showID stays read whatever its begin.
    /// </summary>
    public bool CheckActivityIsRead(ActivityTime timeInfo) =>
        ReadInfos.TryGetValue(timeInfo.ActivityId, out var begin) && (begin == timeInfo.TimeBegin || timeInfo.Define is { showID: not 0 });

    public void ReadActivity(ActivityTime timeInfo)
    {
        // Set before the check below, which skips entries that are read. If that check raises the
        // dot again, it has already announced the change, so no second announcement follows here.
        timeInfo.IsRead = true;
        ReadInfos[timeInfo.ActivityId] = timeInfo.TimeBegin;
        SaveReadActivityInfos();
        if (!CheckCalendarRedDotAfterReadActivity())
            AnnounceReading();
    }

    public bool IsReadCalendar() => !m_isCalendarUnread;

    public int GetCalendarRedDotCount() => m_isCalendarUnread ? 1 : 0;

    public void ReadCalendar()
    {
        if (!m_isCalendarUnread)
            return;

        m_isCalendarUnread = false;
        SaveReadActivityCalendar();
        AnnounceReading();
    }

    /// <summary>An event that has begun since the calendar was last read gives it its red dot.</summary>
    public void CheckCalendarRedDot(ActivityTime info)
    {
        // Both logs are loaded together. Without this the check would run against an empty
        // calendar log, and a later load would clear the dot.
        if (m_readActivityInfos == null)
            InitActivityReadInfo();
        if (m_isCalendarUnread || info.IsRead || !info.IsShowInCalendar || !info.IsRunning)
            return;
        if (m_readActivityCalendarList.TryGetValue(info.ActivityId, out var seen) && seen >= info.TimeBegin)
            return;

        // This stays in memory until SaveReadActivityCalendar stores a log, so a dot that nobody
        // looked at can come up again after the next load.
        m_readActivityCalendarList[info.ActivityId] = info.TimeBegin;
        m_isCalendarUnread = true;
        AnnounceReading();
    }

    /// <returns>Whether another event keeps the calendar's dot.</returns>
    public bool CheckCalendarRedDotAfterReadActivity()
    {
        if (!m_isCalendarUnread)
            return false;

        // One event raises the dot, and the check stops at once while it is up. If A raised it and
        // B runs too, reading A lowers the dot, the new pass skips A, and B raises it again.
        m_isCalendarUnread = false;
        OnChangeDay();
        return m_isCalendarUnread;
    }

    public void OnChangeDay() => ListedEvents.Times.ToList().ForEach(CheckCalendarRedDot);

    private static void AnnounceReading()
    {
        Notify(CmdConstant.UpdateActivityTotalReddot);
        Notify(CmdConstant.UpdateActivityReadReddot);
    }
}
