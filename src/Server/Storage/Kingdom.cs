using SQLite;

namespace Server;

/// <summary>The one row that describes the world as a whole.</summary>
[Table("kingdom")]
internal sealed class Kingdom : KeyedRow
{
    public const int Only = 1;

    /// <summary>The ids below it belong to the fixed places of the map.</summary>
    public const long FirstEntityId = 100_000;

    public Kingdom() => Id = Only;

    public long StartTime { get; set; }

    /// <summary>The Monday on which the weekly boards were last emptied.</summary>
    public long WeekStart { get; set; }

    /// <summary>From which all dice of this world follow.</summary>
    public long Seed { get; set; }

    /// <summary>How many requests have thrown dice.</summary>
    public long Throws { get; set; }

    /// <summary>Seconds by which the world is ahead of the right time, since developer mode has skipped them.</summary>
    public long TimeOffset { get; set; }

    /// <summary>Seconds by which the clock is behind what it has shown before.</summary>
    public long ClockLag { get; set; }

    /// <summary>When the file was last written.</summary>
    public long LatestTime { get; set; }

    /// <summary>No barbarians, forts and mines come by themselves any more: a GM command has cleared land.</summary>
    public bool IsBare { get; set; }

    public long NextEntityId { get; set; } = FirstEntityId;

    public static Kingdom Of(Turn turn) => turn.Find<Kingdom>(Only)!;

    public static void LayBare(Turn turn)
    {
        var kingdom = Of(turn);
        kingdom.IsBare = true;
        turn.Save(kingdom);
    }

    public static long Change(Turn turn, Func<Kingdom, long> change)
    {
        var kingdom = Of(turn);
        var result = change(kingdom);
        turn.Save(kingdom);
        return result;
    }
}
