namespace Client;

/// <summary>A row of up to three named rewards.</summary>
public partial class UI_Model_LC_RewardGet_SubView
{
    public const int Columns = 3;

    /// <summary>Handed to the cells by <see cref="Refresh2"/>.</summary>
    public Action<UI_Model_RewardGet_SubView>? BtnClickListener;

    private int m_selectedIndex = -1;

    public int itemCol => m_UI_Model_LC_RewardGet_GridLayoutGroup.ConstraintCount;

    private UI_Model_RewardGet_SubView[] Cells => [m_UI_Model_RewardGet1, m_UI_Model_RewardGet2, m_UI_Model_RewardGet3];

    public void Refresh(IReadOnlyList<RewardGroupData> rewards) =>
        Cells.Fill(rewards.Count, (cell, i) => cell.RefreshByGroup(rewards[i], RewardSource.CountedShort, isShowName: true));

    /// <summary>As a row of a list in which one reward is chosen.</summary>
    /// <param name="rewards">Those of this row.</param>
    /// <param name="currColIndex">The row's index in the list.</param>
    /// <param name="selectIndex">The chosen reward's index in the whole list.</param>
    public void Refresh2(IReadOnlyList<RewardGroupData> rewards, int currColIndex, int selectIndex)
    {
        Refresh(rewards);
        var first = currColIndex * itemCol;
        m_selectedIndex = selectIndex >= first && selectIndex < first + Math.Min(itemCol, rewards.Count) ? selectIndex - first : -1;
        foreach (var (i, cell) in Cells.Index())
        {
            (cell.BtnClickListener, cell.ItemData3) = (BtnClickListener, first + i);
            cell.m_UI_Model_Item.m_img_select_PolygonImage.SetVisible(i == m_selectedIndex);
        }
    }

    public UI_Model_RewardGet_SubView? GetSelectedSubView() => Cells.ElementAtOrDefault(m_selectedIndex);

    public void FlyReward()
    {
        foreach (var cell in Cells.Where(cell => cell.gameObject.Active))
            cell.FlyReward();
    }
}
