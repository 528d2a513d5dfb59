namespace Client;

/// <summary>One of the rewards that stand beside a player or a rank.</summary>
public partial class UI_Item_MailRankReward_SubView
{
    private const int MostShown = 5;

    /// <summary>Copies itself for each reward, up to five.</summary>
    public void RefreshRewardGroup(IReadOnlyList<RewardGroupData>? rewards) => this.Repeat(
        Math.Min(rewards?.Count ?? 0, MostShown), (cell, i) => cell.m_UI_Model_Item.RefreshByGroup(rewards![i], RewardSource.Counted));
}
