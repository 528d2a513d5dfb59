namespace Client;

/// <summary>What an opening in the tavern has brought.</summary>
public sealed class RecruitRewardsInfo
{
    public List<RewardData> ItemInfo = [];
    public List<RewardData> HeroInfo = [];
}
