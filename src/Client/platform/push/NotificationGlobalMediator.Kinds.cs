/*
 * Works out from the game's state which reminders are due and when. Notify picks the sender for a
 * type, a Get method computes a Reminder, and Send passes it on if its delay is usable. Kinds with
 * several entries go through SendEach, so one type can schedule several notifications. A null
 * Reminder means there is nothing to tell. Delays are server times less Now, so the device's clock
 * plays no part in them.
 */
using Protomsg;

namespace Client;

// When each kind of reminder is due, and what its text is filled with.
public sealed partial class NotificationGlobalMediator
{
    /// <summary>
    /// Both are lead times in seconds before the next UTC day: two hours, and ten minutes for when
    /// two hours or less remain.
    /// </summary>
    private const int m_dailySupportExpiredTime = 7200;
    private const int m_dailySupportExpiredTime2 = 600;
    private const int LongestActivityNotice = 2 * 24 * 3600;

    private static long Now => ServerTimeModule.Instance.GetServerTime();

    private static long SecondsToNextDay => ServerTimeModule.Instance.GetDistanceUTCNextDayTime();

    /// <summary>
    /// Relies on InitData having found the proxy; SendAllLocalNotification returns before any
    /// sender runs while it is null.
    /// </summary>
    private string PlayerName => m_playerProxy!.PlayerName;

    private static Reminder? GetTrainQueueEndTime(TrainWorkInfo work) =>
        CoreUtils.dataService.QueryRecord<TroopDefine>((int)work.ArmyId) is { } troop
            ? new Reminder(work.EndTime - Now, Text(troop.name))
            : null;

    private static void Send(EnumNotificationType type, Reminder? reminder)
    {
        // A null reminder fails the pattern too. The upper bound keeps the cast exact:
        // 2,147,483,648 would wrap to a negative int.
        if (reminder is { Delay: > 0 and <= int.MaxValue })
            SendLocalNotification((int)type, reminder.Parameters, (int)reminder.Delay);
    }

    private static void SendEach<T>(EnumNotificationType type, IEnumerable<T>? entries, Func<T, Reminder?> describe)
    {
        // Null entries, as from a null m_playerProxy, count as none. describe runs inside Guarded,
        // so a failed lookup costs only its own entry.
        foreach (var entry in entries ?? [])
            Guarded(() => Send(type, describe(entry)));
    }

    private void Notify(int type)
    {
        // A type without a case is passed over silently, so a new table row schedules nothing
        // until it has a case here.
        switch ((EnumNotificationType)type)
        {
            case EnumNotificationType.Building:
                SendBuildingNotification();
                break;
            case EnumNotificationType.Train:
                SendTrainNotification();
                break;
            case EnumNotificationType.Tech:
                SendTechNotification();
                break;
            case EnumNotificationType.NewActivity:
                SendActivityNotification();
                break;
            case EnumNotificationType.MaxResource:
                SendReachMaxResourceNotification();
                break;
            case EnumNotificationType.DailySupport:
                SendDailySupportNotification();
                break;
            case EnumNotificationType.DailySupportExpiredSoon:
                SendDailySupportExpiredNotification();
                break;
        }
    }

    private void SendBuildingNotification() =>
        SendEach(EnumNotificationType.Building, m_playerProxy?.GetBuildQueue().Values, GetBuildingQueueEndTime);

    private void SendTrainNotification() =>
        SendEach(EnumNotificationType.Train, m_playerProxy?.GetTrainQueue().Values, GetTrainQueueEndTime);

    private void SendTechNotification() => Send(EnumNotificationType.Tech, GetTechQueueEndTime());

    private void SendActivityNotification() =>
        SendEach(EnumNotificationType.NewActivity, m_playerProxy?.GetActivityTimeInfo().Values, GetActivityEndTime);

    private void SendReachMaxResourceNotification() => Send(EnumNotificationType.MaxResource, GetReachMaxResourcesTime());

    private void SendDailySupportNotification() => Send(EnumNotificationType.DailySupport, GetDailySupportTime());

    private void SendDailySupportExpiredNotification() => Send(EnumNotificationType.DailySupportExpiredSoon, GetDailySupportExpiredTime());

    /// <summary>
    /// The name takes two lookups, from the queue's building id to the building and from its type
    /// to the table row; if either finds nothing, the entry is skipped.
    /// </summary>
    private Reminder? GetBuildingQueueEndTime(BuildWorkInfo work) =>
        Proxy<CityBuildingProxy>().GetBuildingInfoByindex(work.BuildingId) is { } building
        && Data.Find<CityBuildingDefine>((int)building.type) is { } row
            ? new Reminder(work.EndTime - Now, Text(row.l_nameId))
            : null;

    private Reminder? GetTechQueueEndTime()
    {
        if (m_playerProxy?.GetResearchQueueInfo() is not { technologyType: var technologyType, EndTime: var endTime })
            return null;

        // The name comes from the level 1 row whatever level is being researched; only the end
        // time comes from the queue.
        var firstLevel = CoreUtils.dataService.QueryRecords<ScienceDefine>().Find(row => row.id == technologyType && row.lv == 1);
        return firstLevel == null ? null : new Reminder(endTime - Now, Text(firstLevel.name));
    }

    private Reminder? GetActivityEndTime(ActivityTime activity)
    {
        var delay = activity.TimeBegin - Now;
        if (activity.HideTime >= Now || delay > LongestActivityNotice)
            return null;

        // An activity without a row, or with ifShow 0, gets no reminder.
        return CoreUtils.dataService.QueryRecord<ActivityDefine>(activity.ActivityId) is { ifShow: not 0 } row
            ? new Reminder(delay, PlayerName, Text(row.l_nameID))
            : null;
    }

    /// <summary>The store that fills first. With the food store full already there is nothing to tell.</summary>
    private Reminder? GetReachMaxResourcesTime()
    {
        var (food, wood, stone, gold) = Proxy<BuildingResourcesProxy>().GetResourceReachMaxTime();
        // Zeros are dropped for wood, stone and gold but kept for food. With food 500, wood 0,
        // stone 300 and gold 900 the delay is 300; with food 0 it is 0, which Send discards.
        var delay = new[] { wood, stone, gold }.Where(seconds => seconds != 0).Append(food).Min();
        return new Reminder(delay, PlayerName);
    }

    private Reminder GetDailySupportTime() => new(SecondsToNextDay, PlayerName);

    private Reminder GetDailySupportExpiredTime()
    {
        var left = SecondsToNextDay;
        // With 10,000 seconds left the delay is 10,000 − 7,200 = 2,800; with 5,000 left it is
        // 5,000 − 600 = 4,400. With 600 or less left it is not positive, and Send drops it.
        return new Reminder(left - (left > m_dailySupportExpiredTime ? m_dailySupportExpiredTime : m_dailySupportExpiredTime2), PlayerName);
    }

    /// <param name="Delay">In seconds from now. What is not in the future is not scheduled.</param>
    private sealed record Reminder(long Delay, params string[] Parameters);
}
