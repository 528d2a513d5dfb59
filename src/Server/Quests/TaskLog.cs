using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>A player's open tasks, and his day. The id is the player's.</summary>
[Table("task_logs")]
internal sealed class TaskLog : KeyedRow
{
    /// <summary>How many tasks of the main line are claimed.</summary>
    public int MainLine { get; set; }

    /// <summary>The id of the last of them. 0 before the first, and in a world that is older than this column.</summary>
    public int LastMainTask { get; set; }

    /// <summary>The side tasks that are claimed.</summary>
    public byte[] ClaimedBytes { get; set; } = [];

    /// <summary>The open tasks of all lines, and the day's score and chests, as the wire describes them.</summary>
    public byte[] OpenBytes { get; set; } = [];

    [Ignore]
    public MsgGS2CLTaskInfoNotice Open => field ??= Parse();

    [Ignore]
    public BranchData Claimed => field ??= BranchData.Parser.ParseFrom(ClaimedBytes);

    [Ignore]
    public IEnumerable<TaskData> Tasks => [.. Open.Chapter.Tasks, .. Open.Branch.Tasks, .. Open.Daily.Tasks];

    public void Save(Turn turn)
    {
        (OpenBytes, ClaimedBytes) = (Open.ToByteArray(), Claimed.ToByteArray());
        turn.Save(this);
    }

    public IList<TaskData> ListOf(TaskLine line) => line switch
    {
        TaskLine.Main => Open.Chapter.Tasks,
        TaskLine.Side => Open.Branch.Tasks,
        _ => Open.Daily.Tasks,
    };

    private MsgGS2CLTaskInfoNotice Parse()
    {
        var open = MsgGS2CLTaskInfoNotice.Parser.ParseFrom(OpenBytes);
        (open.Chapter, open.Branch, open.Daily) = (open.Chapter ?? new(), open.Branch ?? new(), open.Daily ?? new());
        return open;
    }
}
