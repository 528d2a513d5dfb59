namespace Tables;

/// <summary>Rank rewards of the milestones.</summary>
[TwoKeys]
public class EvolutionRankRewardDefine
{
    public int id; // first key; the group that a milestone names
    public int type; // second key; the number of the band
    public int rankMin;
    public int rankMax;
    public int reward;
    public int rewardShow;
}
