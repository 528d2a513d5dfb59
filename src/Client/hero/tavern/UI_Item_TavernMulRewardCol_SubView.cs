/*
 * Fills a row through each cell's own Show, without animation; with 5 columns, 7 rewards fill 5
 * cells and 3 fill 3.
 */
namespace Client;

/// <summary>One row of such cells, for a list.</summary>
public partial class UI_Item_TavernMulRewardCol_SubView
{
    public int ConstraintCount => m_UI_Item_TavernMulRewardCol_GridLayoutGroup.ConstraintCount;

    public void RefreshItems(IReadOnlyList<TavernRewardItemData> rewards) =>
        m_UI_Item_TavernMulReward.Repeat(Math.Min(rewards.Count, ConstraintCount), (cell, i) => cell.Show(rewards[i], isAnimated: false));
}
