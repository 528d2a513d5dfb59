namespace Tables;

/// <summary>Rank rewards of the milestones.</summary>
public class EvolutionRankRewardDefine
{
    public int id;
    public int type;
    public int rankMin;
    public int rankMax;
    public int reward;
    public int rewardShow;
}
