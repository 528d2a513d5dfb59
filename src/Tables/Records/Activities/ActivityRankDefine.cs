namespace Tables;

/// <summary>Rank rewards of an activity.</summary>
public class ActivityRankDefine
{
    public int id; // read as ids base × 1000 + 1 upward until the first missing id
    public int rank;
    public int targetMin;
    public int rewardid;
    public int min;
}
