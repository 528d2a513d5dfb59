/*
 * Switches the right side of the training window between the order and one side panel. Show does
 * every switch and keeps the open panel in m_open, where null stands for the order.
 */
namespace Client;

/// <summary>What takes the place of the order for a while: a rank's details, or its promotion.</summary>
internal sealed class TrainSidePanels(TrainArmyView view, BarracksRoster barracks)
{
    private const int PromotionText = 192029;

    /// <summary>
    /// Indexed by soldier type less one, so type 2 has 192016; the ids are not in ascending order.
    /// </summary>
    private static readonly int[] s_titles = [192014, 192016, 192015, 192017];

    private UI_SubView? m_open;

    public bool IsOpen => m_open != null;

    public bool IsPromoting => m_open == view.m_UI_Item_TrainUp;

    public void ShowDetails(TroopDefine kind)
    {
        Show(view.m_UI_Item_TrainSoldierDetail);
        view.m_UI_Item_TrainSoldierDetail.ShowAttrDetail(kind);
    }

    public void ShowPromotion(int rank)
    {
        Show(view.m_UI_Item_TrainUp);
        // Must follow Show, which puts the barracks' own title back.
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(PromotionText));
        // With 500 at home and a capacity of 200, at most 200 can be promoted.
        var most = (int)Math.Min(barracks.AtHome(rank), barracks.Capacity);
        view.m_UI_Item_TrainUp.ShowUpView(barracks.Kinds[rank], barracks.Kinds[barracks.HighestUnlocked], most);
    }

    public void Close() => Show(null);

    private void Show(UI_SubView? panel)
    {
        // Hiding comes first, so reopening the same panel leaves it visible.
        m_open?.SetVisible(false);
        (m_open = panel)?.SetVisible(true);
        view.m_pl_right.SetVisible(panel == null);
        view.m_pl_detailUp.SetVisible(panel == null);
        view.m_UI_Model_Window_Type2.m_btn_back_GameButton.SetVisible(panel != null);
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(s_titles[barracks.SoldierType - 1]));
    }
}
