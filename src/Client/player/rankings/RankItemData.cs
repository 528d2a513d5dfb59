namespace Client;

/// <summary>A row of an event's ranking.</summary>
public sealed class RankItemData
{
    public const int BoardEntry = 1, StageTitle = 2, StageEntry = 3;

    /// <summary>One of the three kinds above, which says which of the other fields are set.</summary>
    public int ShowType;

    public Protomsg.RankInfo? RankData;
    public Protomsg.RankInfo? StageRankData;

    /// <summary>The number of a title's stage.</summary>
    public int Stage;

    public ActivityStageDefine? Define;

    /// <summary>1 where a board's entry is an alliance, 0 for a player.</summary>
    public int Status;
}
