namespace Client;

/// <summary>The items of a box, side by side.</summary>
public partial class UI_Item_BagElement_SubView
{
    public void SetBoxInfo(int boxID)
    {
        var items = Proxy<RewardGroupProxy>().GetRewardDataByGroup(boxID)?.FindAll(reward => reward.ItemData != null) ?? [];
        m_UI_Model_Item.Repeat(items.Count, (cell, i) => cell.RefreshByGroup(items[i], RewardSource.Counted));
    }
}
