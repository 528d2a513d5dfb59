using SQLite;

namespace Server;

/// <summary>
/// <c>void Name(Turn, long subject)</c>: what happens when an event of this kind falls due. The turn's time is the event's.
/// </summary>
internal sealed class DueAttribute(string kind) : HookAttribute
{
    public string Kind => kind;

    /// <summary>
    /// Makes it a job of the world that comes by itself at every multiple of so many seconds. Missed periods are skipped, and their
    /// number is the subject.
    /// </summary>
    public long Period { get; init; }
}

/// <summary>Something that is to happen at a time. There is at most one for a kind and a subject.</summary>
[Table("due")]
internal sealed class DueEvent
{
    /// <summary>Orders the events of one second, and seeds the event's dice.</summary>
    [PrimaryKey, AutoIncrement]
    public long Sequence { get; set; }

    [Indexed]
    public long Time { get; set; }

    [Indexed("due_key", 1, Unique = true)]
    public string Kind { get; set; } = "";

    [Indexed("due_key", 2, Unique = true)]
    public long Subject { get; set; }

    /// <summary>It has thrown, and is tried again when the world is next opened.</summary>
    public bool IsSetAside { get; set; }
}
