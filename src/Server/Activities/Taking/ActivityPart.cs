using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>What a player has done and taken in one run of an event, or in one day of it if it starts afresh every day.</summary>
[Table("activity_parts")]
internal sealed class ActivityPart : KeyedRow
{
    private const long MostActivities = 1_000_000;

    [Indexed]
    public int ActivityId { get; set; }

    public long PlayerId { get; set; }

    public long Begin { get; set; }

    public long Score { get; set; }

    public bool HasBox { get; set; }

    /// <summary>The progress of the tasks that have any.</summary>
    public byte[] TaskBytes { get; set; } = [];

    public byte[] ExchangeBytes { get; set; } = [];

    [Ignore]
    public PlayerActivityBaseInfo Tasks => field ??= PlayerActivityBaseInfo.Parser.ParseFrom(TaskBytes);

    [Ignore]
    public ActivityExchangeInfo Exchanges => field ??= ActivityExchangeInfo.Parser.ParseFrom(ExchangeBytes);

    public static ActivityPart Of(Turn turn, Player player, ActivityDefine row, ActivityRun run)
    {
        var begin = row.reset != 0 ? Math.Max(run.Begin, turn.Now - (turn.Now % TimeSpan.SecondsPerDay)) : run.Begin;
        var id = (player.Id * MostActivities) + row.id;
        return turn.Find<ActivityPart>(id) is { } part && part.Begin == begin
            ? part : new ActivityPart { Id = id, ActivityId = row.id, PlayerId = player.Id, Begin = begin };
    }

    public void Save(Turn turn)
    {
        (TaskBytes, ExchangeBytes) = (Tasks.ToByteArray(), Exchanges.ToByteArray());
        turn.Save(this);
    }

    public TaskData TaskOf(ActivityTaskDefine task) => Tasks.Tasks.FirstOrDefault(known => known.TaskId == task.id)
        ?? new TaskData { TaskId = (uint)task.id, Status = (uint)TaskStatus.KTaskStatusExecute };

    /// <returns>The task if that has changed it. One whose goal is reached stands still.</returns>
    public TaskData? Advance(ActivityTaskDefine task, long value)
    {
        var data = TaskOf(task);
        if (data.Status != (uint)TaskStatus.KTaskStatusExecute || value <= (long)data.Value)
            return null;

        if (data.Value == 0)
            Tasks.Tasks.Add(data);
        data.Value = (ulong)value;
        if (value >= task.param[^1])
            data.Status = (uint)TaskStatus.KTaskStatusAward;
        return data;
    }
}
