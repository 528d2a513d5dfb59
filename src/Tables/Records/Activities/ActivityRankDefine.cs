namespace Tables;

/// <summary>Rank rewards of an activity.</summary>
[TwoKeys]
public class ActivityRankDefine
{
    [Refers<RankingDefine>(Like = "^(?![0-9]+0[0-9]{2}$).*")]
    public int id; // first key; a board's RankingDefine, or base × 1000 + 1 upward until the first missing id
    public int rank; // second key; the last rank of the band
    public int targetMin;
    [Refers<RewardGroupDefine>]
    public int rewardid;
    public int min;
}
