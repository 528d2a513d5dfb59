namespace Server;

/// <summary>Begins and ends the events by the timetable of their table, each at its own time.</summary>
internal static class Activities
{
    private const string Turning = "activity";
    private const long Ahead = 5 * TimeSpan.SecondsPerDay, Behind = 2 * TimeSpan.SecondsPerDay;

    /// <summary>Takes up the timetable in a new world, and what has come to it in an old one, before anything counts.</summary>
    [OnDeed(order: -1)]
    public static void TakeUp(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind != DeedKind.Entered)
            return;

        var known = turn.Db.QueryScalars<long>("select Subject from due where Kind = ?", Turning).ToHashSet();
        foreach (var row in Scheduled(turn).Where(row => !known.Contains(row.id) && PeriodOf(turn, row).End > turn.Now))
            Advance(turn, row.id);
    }

    /// <summary>Something of this event begins or ends now.</summary>
    [Due(Turning)]
    public static void Advance(Turn turn, long activityId)
    {
        if (turn.Tables.Find<ActivityDefine>((int)activityId) is not { } row)
            return;

        var run = turn.Find<ActivityRun>(activityId);
        var before = (run?.Begin, run?.IsDecided);
        if (run is { IsDecided: false })
        {
            ActivityRivals.CatchUp(turn, row, run);
            Prizes.AwardStages(turn, row, run);
        }

        if (run != null && row.reset != 0)
            Prizes.SendUnclaimed(turn, row, run);

        if (run is { IsDecided: false } && run.CountsUntil <= turn.Now)
        {
            run.IsDecided = true;
            turn.Save(run);
            Prizes.Award(turn, row, run);
        }

        if (run != null && run.End <= turn.Now)
        {
            Prizes.Close(turn, row, run);
            turn.Drop(run);
            run = null;
        }

        // A world can be older than the timetable from which an event has gone.
        if (run == null && !IsScheduled(row))
            return;

        var period = PeriodOf(turn, row);
        if (run == null && period.Begin <= turn.Now && turn.Now < period.End)
            run = Begin(turn, row, period);
        if (NextTurning(turn, row, period, run) is { } next)
            turn.Schedule(Turning, activityId, next);
        ActivityNotices.TellTurning(turn, row, isAfresh: row.reset != 0 || before != (run?.Begin, run?.IsDecided));
    }

    /// <summary>What stands in the calendar: what is on, what comes in the next days, and what has just ended.</summary>
    public static IEnumerable<(ActivityDefine Row, ActivityPeriod Period)> Listed(Turn turn)
    {
        foreach (var row in Scheduled(turn))
        {
            var period = PeriodOf(turn, row);
            if (period.Begin > turn.Now + Ahead)
                period = ActivityPeriod.At(row, Kingdom.Of(turn).StartTime, turn.Now - Behind);
            if (period.Begin <= turn.Now + Ahead && period.End > turn.Now - Behind)
                yield return (row, period);
        }
    }

    public static IEnumerable<ActivityDefine> Scheduled(Turn turn) => turn.Tables.All<ActivityDefine>().Where(IsScheduled);

    private static bool IsScheduled(ActivityDefine row) =>
        row.prepositionID == 0 && row.timeType != (int)ActivityTimeType.KActivityTimeTypeNone;

    private static ActivityPeriod PeriodOf(Turn turn, ActivityDefine row) => ActivityPeriod.At(row, Kingdom.Of(turn).StartTime, turn.Now);

    private static ActivityRun Begin(Turn turn, ActivityDefine row, ActivityPeriod period)
    {
        var run = new ActivityRun
        {
            Id = row.id,
            Begin = period.Begin,
            CountsUntil = period.CountsUntil,
            End = period.End,

            // So that no board begins empty.
            RivalsUntil = period.Begin - TimeSpan.SecondsPerHour,
        };
        turn.Save(run);
        foreach (var board in ActivityBoards.Of(turn.Tables, row))
            Scores.Clear(turn, board.Id);
        ActivityRivals.CatchUp(turn, row, run);
        return run;
    }

    private static long? NextTurning(Turn turn, ActivityDefine row, ActivityPeriod period, ActivityRun? run)
    {
        if (run == null)
            return period.Begin > turn.Now ? period.Begin : null;

        // Each day of one that starts afresh, and each stage of one that has stages, begins at midnight.
        var midnight = turn.Now - (turn.Now % TimeSpan.SecondsPerDay) + TimeSpan.SecondsPerDay;
        var end = run.IsDecided ? run.End : run.CountsUntil;
        return row.reset != 0 || row.subactivity.Count > 0 ? Math.Min(midnight, end) : end;
    }
}
