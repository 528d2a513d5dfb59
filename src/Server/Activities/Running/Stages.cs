namespace Server;

/// <summary>The stages of an event, each of whole days.</summary>
internal static class Stages
{
    /// <summary>Those that have begun; the last one is under way.</summary>
    public static List<ActivityStageDefine> Begun(Turn turn, ActivityDefine row, ActivityRun run)
    {
        var begun = new List<ActivityStageDefine>();
        var begin = run.Begin;
        foreach (var stage in All(turn.Tables, row).TakeWhile(_ => begin <= turn.Now))
        {
            begun.Add(stage);
            begin += stage.duration * TimeSpan.SecondsPerDay;
        }

        return begun;
    }

    /// <summary>None for an event that uses the column for groups of tasks.</summary>
    public static IEnumerable<ActivityStageDefine> All(ITables tables, ActivityDefine row) =>
        row.stageType == 0 ? [] : row.subactivity.Select(tables.Get<ActivityStageDefine>);
}
