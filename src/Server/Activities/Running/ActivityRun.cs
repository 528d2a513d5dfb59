using SQLite;

namespace Server;

/// <summary>An event that is on. Its id is the event's.</summary>
[Table("activity_runs")]
internal sealed class ActivityRun : KeyedRow
{
    public long Begin { get; set; }

    public long CountsUntil { get; set; }

    public long End { get; set; }

    /// <summary>Until when the computer players have scored.</summary>
    public long RivalsUntil { get; set; }

    /// <summary>The stages whose prizes are sent.</summary>
    public int DecidedStages { get; set; }

    /// <summary>The ranks are fixed and the prizes sent.</summary>
    public bool IsDecided { get; set; }

    public static ActivityRun? Counting(Turn turn, ActivityDefine row) =>
        turn.Find<ActivityRun>(row.id) is { } run && run.Begin <= turn.Now && turn.Now < run.CountsUntil ? run : null;

    /// <summary>The event that a request names, also by the name under which it shows its results. Refuses one that is not on.</summary>
    public static (ActivityDefine Row, ActivityRun Run) Asked(Turn turn, uint activityId)
    {
        var row = turn.Tables.Find<ActivityDefine>((int)activityId);
        if (row is { prepositionID: > 0 })
            row = turn.Tables.Get<ActivityDefine>(row.prepositionID);
        return row != null && turn.Find<ActivityRun>(row.id) is { } run && run.Begin <= turn.Now && turn.Now < run.End
            ? (row, run) : throw new Refusal(ErrorCode.KEcacticityNoCreate);
    }
}
