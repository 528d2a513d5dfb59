namespace Client;

/// <summary>Opens the prizes of an event's ranking.</summary>
public sealed class EventTypeRankParam
{
    /// <summary>1 one board, 2 a contest in stages, 3 an hourly trial, 4 alliances and players, 5 alliances only.</summary>
    public int Type;

    public int ActivityId;

    /// <summary>The row of an hourly trial.</summary>
    public int SubId;

    /// <summary>1 for the first tab, else the second.</summary>
    public int RankType;
}
