/*
 * Shows the places, badge and goods of one prize band, then sets its own height by the lines the
 * goods take, which the list reads through GetHeight.
 */
namespace Client;

/// <summary>The places of one prize, and what it holds. It grows with the lines of its goods.</summary>
public partial class UI_Item_EventTypeRankReward_SubView
{
    private const int OnePlaceText = 762121, PlacesText = 762122;
    private const int Badges = 4, FixedCells = 4;

    private float m_baseHeight;

    public float GetHeight() => m_root_RectTransform.Height;

    public void Refresh(ActivityRankDefine band)
    {
        m_lbl_name_LanguageText.text =
            band.rank == band.targetMin ? Text(OnePlaceText, band.rank) : Text(PlacesText, band.targetMin, band.rank);
        ClientUtils.LoadSprite(m_img_title_PolygonImage, $"ui_activity[img_activity_title{Math.Clamp(band.targetMin, 1, Badges)}]");

        var goods = Proxy<RewardGroupProxy>().GetRewardDataByGroup(band.rewardid) ?? [];
        UI_Model_RewardGet_SubView[] cells = [m_UI_Model_Item1, m_UI_Model_Item2, m_UI_Model_Item3, m_UI_Model_Item4];
        cells.Fill(goods.Count, (cell, index) => cell.RefreshByGroup(goods[index], RewardSource.Counted));
        // Goods beyond the fourth go into copies of the fifth cell: with six goods it is repeated
        // twice, for indexes 4 and 5.
        m_UI_Model_Item5.Repeat(Math.Max(0, goods.Count - FixedCells),
            (cell, index) => cell.RefreshByGroup(goods[FixedCells + index], RewardSource.Counted));

        // The height is measured once, before the row first grows; measured at each Refresh, a row
        // used again would grow from its grown height.
        m_baseHeight = m_baseHeight == 0 ? GetHeight() : m_baseHeight;
        var grid = m_pl_reward_GridLayoutGroup;
        // Rounds up: 9 goods in 4 columns give (9 + 3) / 4 = 3 lines, so two are added. No goods
        // count as one line.
        var lines = Math.Max(1, (goods.Count + grid.ConstraintCount - 1) / grid.ConstraintCount);
        m_root_RectTransform.Height = m_baseHeight + ((lines - 1) * (grid.CellSize.Y + grid.Spacing.Y));
    }
}
