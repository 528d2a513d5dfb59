namespace Client;

/// <summary>The best rewards of an event, and the way to its ranking.</summary>
public partial class UI_Activity_RankPart_SubView
{
    public void ShowPreview(ActivityDefine row)
    {
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(Proxy<ActivityProxy>().GetRewardGroupId(row)) ?? [];
        UI_Model_RewardGet_SubView[] cells = [m_UI_Model_Item1, m_UI_Model_Item2, m_UI_Model_Item3];
        cells.Fill(rewards.Count, (cell, index) => cell.RefreshByGroup(rewards[index], RewardSource.Framed));
    }
}
