namespace Tables;

/// <summary>Rank rewards of the milestones.</summary>
[TwoKeys]
public class EvolutionRankRewardDefine
{
    [Refers<EvolutionMilestoneDefine>(nameof(EvolutionMilestoneDefine.recordRankReward))]
    public int id; // first key; the group that a milestone names
    public int type; // second key; the number of the band
    public int rankMin;
    public int rankMax;
    [Refers<RewardGroupDefine>]
    public int reward;
    [Refers<RewardGroupDefine>]
    public int rewardShow;
}
