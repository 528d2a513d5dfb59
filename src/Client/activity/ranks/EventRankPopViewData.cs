namespace Client;

/// <summary>Opens the ranking of an event.</summary>
public sealed class EventRankPopViewData
{
    public long activityId;

    /// <summary>1 one board, 2 a contest in stages, 3 alliances and players, 4 alliances only.</summary>
    public int sourceType;

    /// <summary>1 for the first tab, 2 for the second, 0 without tabs.</summary>
    public int ckType;

    /// <summary>What openers pass along; the window works it out itself.</summary>
    public int allianceRankId;
}
