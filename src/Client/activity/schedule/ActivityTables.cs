/*
 * Looks up rows of the event tables and turns them into fresh ActivityBehaviorData lists, keeping
 * no state of its own. Tasks all pass through BehaviorOf, while exchanges, boxes and ways to score
 * fill the same fields with other meanings. Stage tasks and ways to score are found by arithmetic
 * on ids: a first id is worked out and RowsFrom reads on from there until an id is missing.
 */
namespace Client;

/// <summary>What the tables say that an event offers.</summary>
internal static class ActivityTables
{
    private const int RowsPerGroup = 100;
    private const int IntegralRowsPerEvent = 10000;
    private const int LongestIntegralList = 499;
    private const int ScoreBoxes = 3;

    public static ActivityIntegralTypeDefine? GetIntegralTypeDefine(int id) => Data.Find<ActivityIntegralTypeDefine>(id);

    public static ActivityTaskDefine? GetActivityTaskDefine(int id) => GetTaskDefine(id);

    public static ActivityTaskDefine? GetTaskDefine(int id) => Data.Find<ActivityTaskDefine>(id);

    public static ActivityStageDefine? GetStageDefine(int stageid) => Data.Find<ActivityStageDefine>(stageid);

    public static ActivityConversionTypeDefine? GetConversionTypeDefine(int id) => Data.Find<ActivityConversionTypeDefine>(id);

    /// <summary>
    /// Group 12 covers the ids 1201 to 1299, read up to the first gap.
    /// </summary>
    public static List<ActivityTaskDefine> GetStageTaskDefine(ActivityStageDefine stage) =>
        [.. stage.taskgroup.SelectMany(group => RowsFrom<ActivityTaskDefine>(group * RowsPerGroup + 1, RowsPerGroup - 1))];

    /// <summary>
    /// The first matching row decides, and 0 means that no task belongs to the event.
    /// </summary>
    public static int GetJumpTypeByActivityId(int activityId) =>
        Data.All<ActivityTaskDefine>().FirstOrDefault(task => task.activityType == activityId)?.jump_type ?? 0;

    /// <summary>
    /// An event with no successor, or an id that is not in the table, gives back the id itself, so
    /// callers need no check for 0.
    /// </summary>
    public static int GetPostActivityId(int id) => Data.Find<ActivityDefine>(id) is { postpositionID: not 0 and var post } ? post : id;

    public static int GetPreActivityId(int id) => Data.Find<ActivityDefine>(id) is { prepositionID: not 0 and var pre } ? pre : id;

    /// <summary>
    /// A group set on the event wins. With 0 there, the group depends on the player's civilization.
    /// </summary>
    public static int GetRewardGroupId(ActivityDefine config) =>
        config.rewardPrview != 0 ? config.rewardPrview : Proxy<PlayerProxy>().GetCivilizationRewardGroup(config.civilizationRewardGroup);

    /// <summary>The tasks of the kingdom's opening, each with its day and page.</summary>
    public static List<ActivityBehaviorData> GetChildBehaviorList1(ActivityServerInfo? info)
    {
        // The pattern also catches null. An empty list here means that the days are not known yet,
        // so a caller that keeps it must ask again once taskDay is filled.
        if (info is not { isInitTaskDay: true })
        {
            Log.Error($"获取开服活动子行为时，服务器活动数据未初始化 -> {info},{info?.isInitTaskDay}");
            return [];
        }

        List<ActivityBehaviorData> list = [];
        foreach (var (id, day) in info.taskDay)
        {
            // A task without a row is logged and left out, and the others are still listed.
            if (GetTaskDefine((int)id) is { } task)
                list.Add(BehaviorOf(task, day, task.paging));
            else
                Log.Error($"任务id获取配置为空:{id}");
        }

        return list;
    }

    /// <summary>Those of the tasks that have a reward.</summary>
    public static List<ActivityBehaviorData> GetChildBehaviorList2(IEnumerable<int> lstTaskId) =>
        [.. lstTaskId.Select(GetTaskDefine).Where(task => task?.reward.Count > 0).Select(task => BehaviorOf(task!))];

    /// <summary>The tasks of an event for a player of that level.</summary>
    public static List<ActivityBehaviorData> GetChildBehaviorList2(long activityId, int level) =>
    [
        .. Data.All<ActivityTaskDefine>().Where(task => task.activityType == activityId && (task.lv <= 0 || task.lv == level))
            .Select(task => BehaviorOf(task)),
    ];

    /// <summary>The exchanges.</summary>
    public static List<ActivityBehaviorData> GetChildBehaviorList3(long activityId) =>
    [
        .. Data.All<ActivityConversionTypeDefine>().Where(row => row.activityId == activityId)
            .Select(row => new ActivityBehaviorData { Id = row.ID, Count = row.timeLimit, PlayerBehavior = row.vipLimit }),
    ];

    /// <summary>The three boxes of the leading row. Each one's bar runs from the score of the box before to its own.</summary>
    public static List<ActivityBehaviorData> GetChildBehaviorList6(List<long>? ids)
    {
        var rows = (ids ?? []).Select(id => Data.Find<ActivityInfernalDefine>((int)id)).OfType<ActivityInfernalDefine>();
        // OfType has dropped the ids without a row. MaxBy gives null when none is left, and the
        // first row when several share the highest order.
        if (rows.MaxBy(row => row.order) is not { } leading)
            return [];

        // Scores of 100, 300 and 600 give bars from 0 to 100, 100 to 300 and 300 to 600. The first
        // box asks for element -1, for which ElementAtOrDefault answers 0.
        return
        [
            .. leading.score.Take(ScoreBoxes).Select((score, box) => new ActivityBehaviorData
            {
                Id = leading.ID, Count = score, PlayerBehavior = box + 1, Condition = leading.score.ElementAtOrDefault(box - 1),
            }),
        ];
    }

    /// <summary>The ways to score: those for everybody, then those of the highest level that has any, up to the player's.</summary>
    public static List<ActivityBehaviorData> GetChildBehaviorList7(long activityId, long level)
    {
        // Level -1 holds the rows for everybody. A player of level 12, with rows only at 5 and 10,
        // steps down to 10 and gets those alone. If the search falls to 0, only the rows for
        // everybody remain.
        var rows = RowsOfLevel(-1);
        while (level >= 1 && !RowsOfLevel(level).Any())
            level--;
        return [.. (level >= 1 ? rows.Concat(RowsOfLevel(level)) : rows).Select(row => new ActivityBehaviorData { Id = row.ID })];

        // For event 7, level 12 starts at id 71201 and level -1 at 69901, just below the event's
        // own block. Up to 499 rows are read though levels lie 100 ids apart, so only a missing id
        // keeps one level from running into the next.
        IEnumerable<ActivityIntegralTypeDefine> RowsOfLevel(long each) =>
            RowsFrom<ActivityIntegralTypeDefine>((int)(activityId * IntegralRowsPerEvent + each * RowsPerGroup + 1), LongestIntegralList);
    }

    /// <summary>
    /// Rows beyond a gap are not found. The sequence is lazy, so Any() looks up just the first row,
    /// and each new enumeration looks the rows up again.
    /// </summary>
    public static IEnumerable<T> RowsFrom<T>(int firstId, int most) where T : class =>
        Enumerable.Range(firstId, most).Select(id => Data.Find<T>(id)).TakeWhile(row => row != null)!;

    /// <summary>
    /// The goal is the last value of param, or 0 when there is none. Id and PlayerBehavior both
    /// carry the task's id, so a count may look up claims or progress by either. A stage or page of
    /// -1 means none.
    /// </summary>
    private static ActivityBehaviorData BehaviorOf(ActivityTaskDefine task, int stage = -1, int page = -1) => new()
    {
        Id = task.id, Count = task.param.LastOrDefault(), PlayerBehavior = task.id, Condition = task.condition, Stage = stage, Page = page,
    };
}
