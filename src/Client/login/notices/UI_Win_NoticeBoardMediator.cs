using Engine.UI;

namespace Client;

/// <summary>The notice board: game notices and events under two tabs, beside the selected one. Showing a notice marks it as read.</summary>
public sealed class UI_Win_NoticeBoardMediator(SceneObject go) : WindowMediator<UI_Win_NoticeBoardView>(go)
{
    private NoticeBoardProxy? _noticeBoardProxy;

    // The lists of the moment of opening: a page that arrives later does not change the window.
    private IReadOnlyList<ClientNoticeBoardDataItem> _clientGameNoticeBoardData = [];
    private IReadOnlyList<ClientNoticeBoardDataItem> _clientEventNoticeBoardData = [];
    private Dictionary<string, SceneObject>? m_assetDic;
    private NoticeType _selectNoticeType;
    private ClientNoticeBoardDataItem? _selected;
    private string _curSelectUrl = "";

    private event Action<ClientNoticeBoardDataItem?>? OnNoticeBoardBtnClick;

    public enum NoticeType
    {
        GameNotice,
        EventNotice,
    }

    private IReadOnlyList<ClientNoticeBoardDataItem> Notices =>
        _selectNoticeType == NoticeType.GameNotice ? _clientGameNoticeBoardData : _clientEventNoticeBoardData;

    public override void WinClose()
    {
        if (_noticeBoardProxy?.ClientAllNoticeBoardData is { } all && !NoticeBoardProxy.HasUnreadNew(all))
            Facade.RetrieveMediator<GlobalNoticeBoardMediator>()?.SetBubble(false);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        _noticeBoardProxy?.ReleaseUnusedPictures();
    }

    protected override void BindUIData()
    {
        _noticeBoardProxy = Facade.RetrieveProxy<NoticeBoardProxy>();
        _clientGameNoticeBoardData = _noticeBoardProxy?.ClientGameNoticeBoardData ?? [];
        _clientEventNoticeBoardData = _noticeBoardProxy?.ClientEventNoticeBoardData ?? [];
        if (_noticeBoardProxy?.ClientAllNoticeBoardData == null)
            Log.Error("公告栏proxy或者jsonData为空");

        Select(null);
        ClientUtils.PreLoadRes(view.gameObject, view.m_sv_list_ListView.ItemPrefabDataList, OnTemplatesLoaded);

        // Also without a page, or one failed request would leave the board empty until the next login.
        SendNotification(CmdConstant.RequestNoticeBoardMsg);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.AddClickEvent(() => CoreUtils.uiManager.CloseUI(UI.s_noticeBoard));
        view.m_ck_inside_GameToggle.ValueChanged.AddListener(isOn => OnTab(NoticeType.GameNotice, isOn));
        view.m_ck_game_GameToggle.ValueChanged.AddListener(isOn => OnTab(NoticeType.EventNotice, isOn));
        view.m_btn_go.AddClickEvent(() => Device.OpenUrl(_curSelectUrl));
    }

    private void OnTemplatesLoaded(Dictionary<string, SceneObject> templates)
    {
        m_assetDic = templates;
        view.m_sv_list_ListView.SetInitData(m_assetDic, new ListView.FuncTab { ItemEnter = FillRow });
        ShowTab();
    }

    private void OnTab(NoticeType tab, bool isOn)
    {
        if (!isOn || tab == _selectNoticeType)
            return;

        _selectNoticeType = tab;
        Tint(view.m_lbl_inside_LanguageText, NoticeType.GameNotice);
        Tint(view.m_lbl_outside_LanguageText, NoticeType.EventNotice);
        if (m_assetDic != null)
            ShowTab();
    }

    private void Tint(LanguageText label, NoticeType tab)
    {
        if (ColorHelper.Instance is { } colors)
            label.Color = colors.GetColor(tab == _selectNoticeType ? ColorEnumType.Ordinary : ColorEnumType.Unselect);
    }

    private void ShowTab()
    {
        view.m_sv_list_ListView.RefreshAndRestPos(Notices.Count);
        Select(Notices.Count > 0 ? Notices[0] : null);
    }

    private void FillRow(ListView.ListItem item)
    {
        if (item.data is not UI_Item_NoticeBtn_SubView row)
        {
            item.data = row = new UI_Item_NoticeBtn_SubView(item.go.Rect());
            OnNoticeBoardBtnClick += selected =>
            {
                if (row.gameObject.Exists())
                    row.ShowSelection(selected);
            };
        }

        row.SetNotice(Notices[item.index], Select);
        row.ShowSelection(_selected);
    }

    /// <summary>Null clears the pane.</summary>
    private void Select(ClientNoticeBoardDataItem? notice)
    {
        _selected = notice;
        notice?.MarkRead(NoticeBoardProxy.RoleId);
        OnNoticeBoardBtnClick?.Invoke(notice);
        ShowNotice(notice);
        view.m_img_redpoint4_PolygonImage.Object.SetActive(NoticeBoardProxy.HasUnreadNew(_clientGameNoticeBoardData));
        view.m_img_redpoint5_PolygonImage.Object.SetActive(NoticeBoardProxy.HasUnreadNew(_clientEventNoticeBoardData));
    }

    private void ShowNotice(ClientNoticeBoardDataItem? notice)
    {
        _curSelectUrl = notice?.redirectUrl ?? "";
        view.m_lbl_name_LanguageText.text = notice?.title ?? "";
        view.m_lbl_time_LanguageText.text = notice?.create_time ?? "";
        view.m_lbl_text_LanguageText.text = notice?.content ?? "";
        view.m_pl_go.Object.SetActive(_curSelectUrl.Length > 0);
        view.m_img_rule_PolygonImage.Object.SetActive(notice != null);
        view.m_pl_empty.Object.SetActive(Notices.Count == 0);
        ShowPicture(notice?.image);
        view.m_sv_mes_ScrollRect.StopMovement();
        view.m_sv_mes_ScrollRect.NormalizedPosition = Vector2.One;
    }

    /// <summary>At its own size, or as wide as the pane if that is less.</summary>
    private void ShowPicture(Sprite? picture)
    {
        var image = view.m_img_blert_PolygonImage;
        image.Sprite = picture;
        view.m_pl_picture_LayoutElement.Object.SetActive(picture != null);
        if (picture == null)
            return;

        image.RectTransform.Size = picture.Size * Math.Min(1, view.m_c_mes.Rect.Width / picture.Size.X);
        view.m_pl_picture_LayoutElement.PreferredHeight = image.RectTransform.Size.Y;
    }
}
