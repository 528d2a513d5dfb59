namespace Client;

/// <summary>Opens the rankings on one board, or without one on the page of all.</summary>
public sealed class RankingViewData
{
    public RankingDefine? TargetLeaderboard { get; set; }
}
