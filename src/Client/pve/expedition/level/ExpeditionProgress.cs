using SprotoType;

namespace Client;

/// <summary>What the player has won of the expedition, and what that opens.</summary>
public static class ExpeditionProgress
{
    public const int AllStars = 3;

    private static Dictionary<long, ExpeditionInfo>? Records => Proxy<PlayerProxy>().CurrentRoleInfo.expeditionInfo;

    public static bool HasAnyChest => Records?.Values.Any(HasChest) == true;

    /// <summary>Null for a stage that has not been won.</summary>
    public static ExpeditionInfo? RecordOf(int level) => Records?.GetValueOrDefault(level);

    public static bool HasChest(ExpeditionInfo? record) => record is { reward: false, star: AllStars };

    public static bool IsOpen(ExpeditionDefine level) =>
        RecordOf(level.ID) != null || level.frontNumber == 0 || RecordOf(level.frontNumber) != null;

    /// <summary>The first stage that can be won next; the last one when all have been won.</summary>
    public static int GetLastUnlockLevelId()
    {
        if (Records is not { } records)
            return 1;

        var levels = Data.All<ExpeditionDefine>();
        return levels.Count == records.Count
            ? levels[^1].ID
            : (levels.FirstOrDefault(level => RecordOf(level.ID) == null && RecordOf(level.frontNumber) != null) ?? levels[0]).ID;
    }
}
