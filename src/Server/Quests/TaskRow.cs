using static Server.TaskLine;

namespace Server;

internal enum TaskLine
{
    Main,
    Side,
    Daily,
}

/// <summary>A task of any of the three tables. Their ids share one range.</summary>
/// <param name="Id">As the wire names it.</param>
/// <param name="Line">Its table.</param>
/// <param name="Kind">What is to be done.</param>
/// <param name="First">What narrows it down; see <see cref="TaskKinds"/> and <see cref="TaskStates"/>.</param>
/// <param name="Second">The same.</param>
/// <param name="Goal">How much or how often.</param>
/// <param name="Reward">A reward group.</param>
internal sealed record TaskRow(int Id, TaskLine Line, TaskConditionType Kind, int First, int Second, int Goal, int Reward)
{
    private const int SideGroup = 10_000, DailyAge = 10_000_000;

    /// <summary>The level of the town hall from which a side task is given.</summary>
    public int HallLevel { get; private init; }

    /// <summary>The building that a side task needs, if any.</summary>
    public int Building { get; private init; }

    public int Age { get; private init; }

    /// <summary>What a daily task adds to the day's score.</summary>
    public int Score { get; private init; }

    /// <summary>Reward groups of single civilisations.</summary>
    public Dictionary<long, int> OwnRewards { get; private init; } = [];

    public static IEnumerable<TaskRow> All(ITables tables) =>
    [
        .. tables.All<TaskMainDefine>().Select(row =>
            new TaskRow(row.id, Main, (TaskConditionType)row.type, row.param1, row.param2, row.require, row.rewardGroup)
            {
                OwnRewards = row.civilizationRewardGroup.Select(cell => Amount.Parse(cell)).ToDictionary(own => (long)own.Id, own => (int)own.Count),
            }),
        .. tables.All<TaskSideDefine>().Select(row => new TaskRow(
            (row.group1 * SideGroup) + row.id, Side, (TaskConditionType)row.type, row.param1, row.param2, row.require, row.rewardGroup)
            {
                HallLevel = row.showLevelReq, Building = row.showBuildingReq,
            }),
        .. tables.All<TaskDailyDefine>().Select(row => new TaskRow(
            (row.age * DailyAge) + row.id, Daily, (TaskConditionType)row.type, row.param1, row.param2, row.require, row.reward)
            {
                Age = row.age, Score = row.score,
            }),
    ];

    public int RewardFor(Player player) => OwnRewards.GetValueOrDefault(player.CampId, Reward);
}
