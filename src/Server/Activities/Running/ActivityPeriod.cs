namespace Server;

/// <summary>When an event runs: it counts deeds until <see cref="CountsUntil"/>, and shows its results until <see cref="End"/>.</summary>
internal readonly record struct ActivityPeriod(long Begin, long CountsUntil, long End)
{
    private const long Never = 2_537_936_476;

    /// <summary>
    /// The run at this time, else the next one; the last one of an event that does not come again. Days count from the midnight
    /// before the world began.
    /// </summary>
    public static ActivityPeriod At(ActivityDefine row, long worldStart, long time)
    {
        if (row.timeType == (int)ActivityTimeType.Forever)
            return new ActivityPeriod(0, Never, Never);

        var first = worldStart - (worldStart % TimeSpan.SecondsPerDay) + ((row.startDay - 1) * TimeSpan.SecondsPerDay);
        var interval = row.circulationInterval * TimeSpan.SecondsPerDay;
        var run = At(row, interval > 0 && time > first ? time - ((time - first) % interval) : first);
        return interval > 0 && time >= run.End ? At(row, run.Begin + interval) : run;
    }

    /// <summary>What the clients hear. The first days' box is claimed after the end that they know.</summary>
    public long EndFor(ActivityDefine row) => row.activityType == (int)ActivityType.KActivityTypeServerOpen ? CountsUntil : End;

    private static ActivityPeriod At(ActivityDefine row, long begin) =>
        new(begin, begin + row.durationTime, begin + row.durationTime + row.showTime);
}
