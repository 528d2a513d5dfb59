namespace Client;

/// <summary>A group that shows one reward.</summary>
public interface IRewardCell
{
    void RefreshByGroup(RewardGroupData reward, int sourceType);
}
