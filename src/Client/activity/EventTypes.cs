using Protomsg;
using static Protomsg.ActivityType;

namespace Client;

/// <summary>What the client does with events of one type.</summary>
/// <param name="Kind">One of <see cref="ActivityKind"/>.</param>
/// <param name="Offers">Lists the event's tasks, exchanges or chests.</param>
/// <param name="Panel">What the events window shows of it. Without one, that is only the event's picture.</param>
internal sealed record EventType(int Kind, Func<ActivityScheduleData, List<ActivityBehaviorData>> Offers, EventPanelTemplate? Panel = null)
{
    /// <summary>An event that comes after another, by its prepositionID, shows that one's progress and has none of its own.</summary>
    public bool ShowsEventBefore { get; init; }
}

/// <summary>The template of a panel, and the view that it gets.</summary>
internal sealed record EventPanelTemplate(string Name, Func<SceneObject, IEventPanel> Bind);

/// <summary>The types that an event can have: a row for each.</summary>
internal static class EventTypes
{
    // Two that the tables may use and the protocol has no name for.
    private const ActivityType ServerOpenFollowUp = (ActivityType)101;
    private const ActivityType PlainTasks = (ActivityType)400;

    private static readonly EventType s_unknown = new(ActivityKind.Tasks, Nothing) { ShowsEventBefore = true };

    private static readonly EventType s_chests =
        new(ActivityKind.Tasks, OwnTasks, Panel<UI_Item_EventTribeKing_SubView>()) { ShowsEventBefore = true };

    private static readonly Dictionary<ActivityType, EventType> s_types = new()
    {
        [KActivityTypeServerOpen] = new(ActivityKind.Tasks, TasksByDay, Panel<UI_Item_EventTypeStartServer_SubView>()),
        [ServerOpenFollowUp] = new(ActivityKind.Tasks, TasksByDay) { ShowsEventBefore = true },
        [KActivityTypeExchange] = new(ActivityKind.Exchange, Exchanges, Panel<UI_Item_EventTypeCom1_SubView>()),
        [KActivityTypeAdvanceNotice] = new(ActivityKind.Tasks, Nothing, Panel<UI_Item_EventStrongerPlayer1_SubView>()),
        [KActivityTypeMegMain] = new(ActivityKind.Score, TasksOfStage, Panel<UI_Item_EventStrongerPlayer2_SubView>()),
        [KActivityTypeShow] = new(ActivityKind.Score, Nothing, Panel<UI_Item_EventStrongerPlayer2_SubView>()),
        [KActivityTypeFightHorn] = s_chests,
        [KActivityTypeFightHornShow] = s_chests,
        [KActivityTypeTribeKing] = s_chests,
        [KActivityTypeTribeKingShow] = s_chests,
        [PlainTasks] = new(ActivityKind.Tasks, Tasks, Panel<UI_Item_EventTypeCom2_SubView>()),
        [KActivityTypeDayReset] = new(ActivityKind.Tasks, Tasks, Panel<UI_Item_EventTypeCom2_SubView>()),
        [KActivityTypeTargetRank] = new(ActivityKind.Tasks, Tasks, Panel<UI_Item_EventTypeCom3_SubView>()),
        [KActivityTypeTargetRankShow] = new(ActivityKind.Tasks, Tasks, Panel<UI_Item_EventTypeCom3_SubView>()),
        [KActivityTypeDrop] = new(ActivityKind.Drop, Tasks, Panel<UI_Item_EventTypeCom3_SubView>()),
        [KActivityTypeDropRank] = new(ActivityKind.Drop, Tasks, Panel<UI_Item_EventTypeCom3_SubView>()),
        [KActivityTypeDropRankShow] = new(ActivityKind.Drop, Tasks, Panel<UI_Item_EventTypeCom3_SubView>()),
        [KActivityTypeLuoha] = new(ActivityKind.Score, Nothing, Panel<UI_Item_EventNarmer_SubView>()),
        [KActivityTypePlayerCreate] = new(ActivityKind.Score, ScoreChests, Panel<UI_Item_EventTypeHell_SubView>()),
        [KActivityTypePlayerCommunity] = new(ActivityKind.Tasks, Nothing, Panel<UI_Item_EventStrongerPlayer4_SubView>()),
    };

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    /// <summary>An event of a type without a row offers nothing and has no panel, and the log says so.</summary>
    public static EventType Of(ActivityDefine row)
    {
        if (s_types.TryGetValue((ActivityType)row.activityType, out var type))
            return type;

        Log.Error($"The event {row.id} is of type {row.activityType}, which has no row in {nameof(EventTypes)}.");
        return s_unknown;
    }

    private static EventPanelTemplate Panel<TView>() where TView : class, IEventPanel =>
        new(typeof(TView).Name[..^"_SubView".Length], panel => panel.ViewAs<TView>());

    private static List<ActivityBehaviorData> Nothing(ActivityScheduleData schedule) => [];

    private static List<ActivityBehaviorData> Tasks(ActivityScheduleData schedule) =>
        Events.GetChildBehaviorList2(TaskIds(schedule.GetScheduleData()));

    private static List<ActivityBehaviorData> OwnTasks(ActivityScheduleData schedule) => Events.GetChildBehaviorList2(TaskIds(schedule));

    private static List<ActivityBehaviorData> TasksByDay(ActivityScheduleData schedule) =>
        Events.GetChildBehaviorList1(schedule.GetScheduleData()?.Info);

    private static List<ActivityBehaviorData> TasksOfStage(ActivityScheduleData schedule) => Events.GetChildBehaviorList2(
        TaskIds(schedule.GetScheduleData()).Where(id => Events.GetTaskDefine(id)?.paging == Events.curStage_StrongPlayer));

    private static List<ActivityBehaviorData> Exchanges(ActivityScheduleData schedule) =>
        Events.GetChildBehaviorList3(schedule.PreActivityId);

    private static List<ActivityBehaviorData> ScoreChests(ActivityScheduleData schedule) => Events.GetChildBehaviorList6(schedule.Info.ids);

    private static IEnumerable<int> TaskIds(ActivityScheduleData? schedule) => schedule?.Info.scheduleInfo.Keys.Select(id => (int)id) ?? [];
}
