using System.Runtime.CompilerServices;

namespace Server;

/// <summary>A task of an event, with the stage that it belongs to, if any.</summary>
internal sealed record ActivityTask(ActivityTaskDefine Row, ActivityStageDefine? Stage);

/// <summary>What one kind of deed can do in an event.</summary>
internal sealed record ActivityInterest(ActivityDefine Row, ActivityTask[] Tasks, ActivityIntegralTypeDefine[] Points);

/// <summary>The tables of the events, arranged by deeds, so that a deed looks only where it counts.</summary>
internal sealed class ActivityPlan
{
    private static readonly ConditionalWeakTable<TableSet, ActivityPlan> s_plans = [];

    private readonly ILookup<int, ActivityTask> _tasks;
    private readonly Dictionary<DeedKind, ActivityInterest[]> _interests;

    private ActivityPlan(TableSet tables)
    {
        var events = tables.All<ActivityDefine>();
        var stages = events.SelectMany(row => Stages.All(tables, row)).SelectMany(stage => stage.taskgroup.Select(group => (group, stage)))
            .ToDictionary(each => each.group, each => each.stage);
        _tasks = tables.All<ActivityTaskDefine>()
            .ToLookup(task => task.activityType, task => new ActivityTask(task, stages.GetValueOrDefault(task.group)));
        var points = tables.All<ActivityIntegralTypeDefine>().ToLookup(row => ActivityRules.EventOfPoints(row.ID));
        _interests = Enum.GetValues<DeedKind>().ToDictionary(deed => deed, deed => events.Select(row => new ActivityInterest(
            row,
            [.. _tasks[row.id].Where(task => Counts(task.Row.condition, deed))],
            [.. points[row.id].Where(source => Counts(source.type, deed))]))
            .Where(interest => interest.Tasks.Length + interest.Points.Length > 0).ToArray());
    }

    public static ActivityPlan Of(TableSet tables) => s_plans.GetValue(tables, set => new ActivityPlan(set));

    /// <summary>What a player does and claims.</summary>
    public IEnumerable<ActivityTask> TasksOf(ActivityDefine row) => IsForAlliances(row) ? [] : _tasks[row.id];

    /// <summary>What alliances reach together.</summary>
    public IEnumerable<ActivityTask> GoalsOfAlliances(ActivityDefine row) => IsForAlliances(row) ? _tasks[row.id] : [];

    public ActivityInterest[] InterestsIn(DeedKind deed) => _interests[deed];

    private static bool IsForAlliances(ActivityDefine row) => row.activityType == (int)ActivityType.KActivityTypeTribeKing;

    private static bool Counts(int kind, DeedKind deed) => TaskKinds.DeedsOf((TaskConditionType)kind).Contains(deed);
}
