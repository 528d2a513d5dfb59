using Engine.UI;

namespace Client;

/// <summary>The pages of the VIP window, one for each level, turned by the arrows, a swipe or the wheel.</summary>
public sealed class VipPages
{
    private const string TurnSound = "window_vip_subpage_switch";

    private readonly UI_Win_VipView m_view;
    private float m_dragStart;

    public VipPages(UI_Win_VipView view)
    {
        m_view = view;
        view.m_btn_arrowBack_GameButton.OnClick(() => TurnTo(Shown - 1));
        view.m_btn_arrowNext_GameButton.OnClick(() => TurnTo(Shown + 1));
        List.onDragBegin = _ => m_dragStart = Scrolled;
        view.m_sv_listVip_ScrollRect.WheelTurned = stroke => TurnTo(Shown - stroke);
        List.onDragEnd = _ => TurnTo(Shown - PagesOfSwipe(Scrolled - m_dragStart, List.Object.Rect()!.Width));
    }

    /// <summary>The page's index, which is its level.</summary>
    public int Shown { get; private set; }

    private static IReadOnlyList<VipDefine> Levels => Data.All<VipDefine>();

    private ListView List => m_view.m_sv_listVip_ListView;

    private float Scrolled => m_view.m_sv_listVip_ScrollRect.Content!.AnchoredPosition.X;

    /// <summary>The whole widths of a swipe, and one more once it is a third of a width long.</summary>
    public static int PagesOfSwipe(float travel, float width) =>
        (int)(travel / width) + (Math.Abs(travel) >= width / 3 ? Math.Sign(travel) : 0);

    /// <summary>Fills the pages again, and shows one at once.</summary>
    public void Refresh(int page)
    {
        List.Fill<UI_Item_VipListItem_SubView, VipDefine>(Levels, (row, level) =>
        {
            row.m_sv_listBuff_ListView.SetParentListView(List);
            row.SetInfo(level);
        });
        Select(page);
        List.JumpTo(Shown);
    }

    private void TurnTo(int page)
    {
        Select(page);
        AudioManager.Instance.PlayEvent(TurnSound);
        List.ScrollPanelToItemIndex(Shown);
    }

    /// <summary>The arrows' red dots point to the page whose free box waits.</summary>
    private void Select(int page)
    {
        var player = Proxy<PlayerProxy>();
        Shown = Math.Max(0, Math.Min(page, Levels.Count - 1));
        m_view.m_btn_arrowBack_GameButton.SetVisible(Shown > 0);
        m_view.m_btn_arrowNext_GameButton.SetVisible(Shown < Levels.Count - 1);
        m_view.m_img_redpointBack_PolygonImage.SetVisible(!player.IsReceivedVipReceivePrivilegeBox() && player.VipLevel < Shown);
        m_view.m_img_redpointNext_PolygonImage.SetVisible(!player.IsReceivedVipReceivePrivilegeBox() && player.VipLevel > Shown);
    }
}
