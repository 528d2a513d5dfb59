/*
 * Shows the notices that NoticeBoardProxy held when the window opened, and asks for a fresh page
 * for the next opening. ShowTab picks one of the two lists and selects its first notice; Select,
 * which a click on a row calls too, marks the notice as read, refills the list and the red points,
 * and draws the pane. m_tab and m_selected drive all the drawing, so they are set before anything
 * is filled.
 */
using Engine.UI;

namespace Client;

/// <summary>The notice board: game notices and events under two tabs, beside the selected one. Showing a notice marks it as read.</summary>
public sealed class UI_Win_NoticeBoardMediator(SceneObject go) : WindowMediator<UI_Win_NoticeBoardView>(go)
{
    // The lists of the moment of opening: a page that arrives later does not change the window.
    private IReadOnlyList<ClientNoticeBoardDataItem> m_gameNotices = [];
    private IReadOnlyList<ClientNoticeBoardDataItem> m_eventNotices = [];
    private NoticeType m_tab;
    private ClientNoticeBoardDataItem? m_selected;

    public enum NoticeType
    {
        GameNotice,
        EventNotice,
    }

    private static NoticeBoardProxy Board => Proxy<NoticeBoardProxy>();

    private IReadOnlyList<ClientNoticeBoardDataItem> Notices => m_tab == NoticeType.GameNotice ? m_gameNotices : m_eventNotices;

    public override void WinClose()
    {
        // Asks the proxy's current page, not the lists kept here: if a newer page came in with an
        // unread notice, the bubble stays.
        if (Board.ClientAllNoticeBoardData is { } all && !NoticeBoardProxy.HasUnreadNew(all))
            Global<GlobalNoticeBoardMediator>().SetBubble(false);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        // While this mediator is registered, a new page does not free the pictures of the one
        // before, as they may be on show here. They are freed now instead, after the base has
        // removed the window.
        FindProxy<NoticeBoardProxy>()?.ReleaseUnusedPictures();
    }

    protected override void BindUIData()
    {
        (m_gameNotices, m_eventNotices) = (Board.ClientGameNoticeBoardData ?? [], Board.ClientEventNoticeBoardData ?? []);
        if (Board.ClientAllNoticeBoardData == null)
            Log.Error("公告栏proxy或者jsonData为空");
        ShowTab(NoticeType.GameNotice);

        // Also without a page, or one failed request would leave the board empty until the next login.
        Notify(CmdConstant.RequestNoticeBoardMsg);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        view.m_ck_inside_GameToggle.OnChosen(() => ShowTab(NoticeType.GameNotice));
        view.m_ck_game_GameToggle.OnChosen(() => ShowTab(NoticeType.EventNotice));
        view.m_btn_go.OnClick(() => Device.OpenUrl(m_selected?.redirectUrl ?? ""));
    }

    private void ShowTab(NoticeType tab)
    {
        m_tab = tab;
        Tint(view.m_lbl_inside_LanguageText, NoticeType.GameNotice);
        Tint(view.m_lbl_outside_LanguageText, NoticeType.EventNotice);
        // The first notice of a tab is selected, and so marked as read, without a click. An empty
        // tab selects null.
        Select(Notices.Count > 0 ? Notices[0] : null, rewind: true);
    }

    private void Tint(LanguageText label, NoticeType tab)
    {
        if (ColorHelper.Instance is { } colors)
            label.Color = colors.GetColor(tab == m_tab ? ColorEnumType.Ordinary : ColorEnumType.Unselect);
    }

    /// <summary>Null clears the pane.</summary>
    private void Select(ClientNoticeBoardDataItem? notice, bool rewind = false)
    {
        m_selected = notice;
        // Marking comes before the refill, because the rows and red points below read the stored
        // state; the other way round, the chosen notice would still look unread.
        notice?.MarkRead(NoticeBoardProxy.RoleId);
        view.m_sv_list_ListView.Fill<UI_Item_NoticeBtn_SubView>(Notices.Count, FillRow, rewind);
        view.m_img_redpoint4_PolygonImage.SetVisible(NoticeBoardProxy.HasUnreadNew(m_gameNotices));
        view.m_img_redpoint5_PolygonImage.SetVisible(NoticeBoardProxy.HasUnreadNew(m_eventNotices));
        ShowNotice(notice);
    }

    private void FillRow(UI_Item_NoticeBtn_SubView row, int index)
    {
        var notice = Notices[index];
        row.SetNotice(notice, isSelected: notice == m_selected);
        // Captures the notice itself, not its index, so the click selects what the row was filled
        // with.
        row.m_img_bg_GameButton.OnClick(() => Select(notice));
    }

    private void ShowNotice(ClientNoticeBoardDataItem? notice)
    {
        view.m_lbl_name_LanguageText.text = notice?.title ?? "";
        view.m_lbl_time_LanguageText.text = notice?.create_time ?? "";
        view.m_lbl_text_LanguageText.text = notice?.content ?? "";
        view.m_pl_go.SetVisible(!string.IsNullOrEmpty(notice?.redirectUrl));
        view.m_img_rule_PolygonImage.SetVisible(notice != null);
        view.m_pl_empty.SetVisible(Notices.Count == 0);
        ShowPicture(notice?.image);
        // A scroll still running from the previous notice would otherwise carry the new text away
        // from its start position.
        view.m_sv_mes_ScrollRect.StopMovement();
        view.m_sv_mes_ScrollRect.NormalizedPosition = Vector2.One;
    }

    /// <summary>At its own size, or as wide as the pane if that is less.</summary>
    private void ShowPicture(Sprite? picture)
    {
        var image = view.m_img_blert_PolygonImage;
        image.Sprite = picture;
        view.m_pl_picture_LayoutElement.SetVisible(picture != null);
        if (picture == null)
            return;

        // The factor never exceeds 1, so small pictures are not enlarged. In a pane 600 wide, a
        // picture of 800 by 400 gets 0.75 and becomes 600 by 300, and the layout below reserves
        // 300.
        image.RectTransform.Size = picture.Size * Math.Min(1, view.m_c_mes.Rect.Width / picture.Size.X);
        view.m_pl_picture_LayoutElement.PreferredHeight = image.RectTransform.Size.Y;
    }
}
