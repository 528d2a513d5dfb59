namespace Client;

/// <summary>What the beaten have left behind.</summary>
public partial class UI_Item_MailWarKill_SubView
{
    public void Refresh(IReadOnlyList<RewardGroupData> goods) => m_UI_Item_ItemSize65.Repeat(goods.Count, (cell, i) =>
        cell.m_UI_Model_Item.RefreshByGroup(goods[i], RewardSource.Counted));
}
