using SQLite;

namespace Server;

internal enum WorkKind
{
    Building = 1,
    Training,
    Healing,
    Research,
}

/// <summary>
/// <c>void Name(Turn, Player, Work)</c>: the time of a work of this kind is up. It stays in its queue until it is removed.
/// </summary>
internal sealed class WorkDoneAttribute(WorkKind kind) : HookAttribute
{
    public WorkKind Kind => kind;
}

/// <summary><c>void Name(Turn, Player)</c>: a queue of this kind has changed; the feature pushes its notice.</summary>
internal sealed class WorkChangedAttribute(WorkKind kind) : HookAttribute
{
    public WorkKind Kind => kind;
}

/// <summary><c>void Name(Turn, Work)</c>: a work of any kind no longer runs. It may be told twice.</summary>
internal sealed class WorkEndedAttribute : HookAttribute;

/// <summary>What one of a player's queues is busy with. <see cref="TimedWork"/> changes it.</summary>
[Table("works")]
internal sealed class Work : PlayerRow
{
    public WorkKind Kind { get; set; }

    /// <summary>Which queue of its kind: the builder, or the barracks' type of soldiers.</summary>
    public int Queue { get; set; }

    /// <summary>The building, soldier or technology.</summary>
    public long Subject { get; set; }

    public long Count { get; set; }

    public long StartTime { get; set; }

    public long EndTime { get; set; }

    /// <summary>The end before any speed-up.</summary>
    public long FirstEndTime { get; set; }

    public bool IsDone { get; set; }

    /// <summary>What it has cost, as <see cref="Goods.ToBytes"/> writes it.</summary>
    public byte[] Paid { get; set; } = [];
}
