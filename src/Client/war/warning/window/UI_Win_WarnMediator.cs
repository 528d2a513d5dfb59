/*
 * Runs the warnings window, which shows either the list or the details of one warning. InitData
 * takes a copy of the warnings, ShowRows lays them out, and a click on a row leads through
 * ShowDetail to two views that are made once and then reused. Buttons act on WarWarningProxy,
 * whose change notice comes back to OnWarWarningInfoChanged, and that is what redraws the window.
 * Both modes draw a warning through ShowInfoView, so its listeners are set in one place.
 */
namespace Client;

/// <summary>All warnings, to be ignored or followed, and the details of one.</summary>
public sealed class UI_Win_WarnMediator(SceneObject go) : WindowMediator<UI_Win_WarnView>(go)
{
    private const float FlightTime = 1000;
    private const string s_ignoreItemName = "UI_Item_WarnIgnore", s_warnInfoName = "UI_Item_WarnInfo";
    private const string s_warnDetailName = "UI_Item_WarnDetail", s_soldierItemName = "UI_Item_SoldierHead";

    private List<WarWarningData> m_warWarningInfoList = [];
    private WarnViewType m_viewType;

    /// <summary>Of the warning in the details. The list may change around it.</summary>
    private int m_curDetailInfoIndex;

    /// <summary>
    /// Null until the templates have loaded; until then ShowDetail does nothing.
    /// </summary>
    private IReadOnlyDictionary<string, SceneObject>? m_dictItemPrefabInfo;
    /// <summary>
    /// This and the next are made when details are first opened, and only refilled afterwards.
    /// </summary>
    private UI_Item_WarnInfo_SubView? m_warnInfoView;
    private UI_Item_WarnDetail_SubView? m_warnDetailView;

    private static WarWarningProxy Warnings => Proxy<WarWarningProxy>();

    protected override void Listen() => On(CmdConstant.WarWarningInfoChanged, OnWarWarningInfoChanged);

    /// <summary>
    /// Oldest first, because numbers rise with each new warning.
    /// </summary>
    protected override void InitData() => m_warWarningInfoList = [.. Warnings.GetWarWarningInfoList().OrderBy(warning => warning.Index)];

    protected override void BindUIData()
    {
        ShowMode(WarnViewType.Preview);
        ShowRows();
        ClientUtils.PreLoadRes(view.gameObject, [s_warnInfoName, s_warnDetailName, s_soldierItemName], templates => m_dictItemPrefabInfo = templates);
        // Keeps only the countdown in the details going. The list's rows have a timer of their own
        // in ShowRows.
        Every(1, () => m_warnInfoView?.ShowTime());
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window.setCloseHandle(Close);
        view.m_UI_Model_Window.setBackHandle(() => ShowMode(WarnViewType.Preview));
    }

    /// <summary>
    /// Changes only what is visible; the list and the details keep their contents while hidden.
    /// </summary>
    private void ShowMode(WarnViewType mode)
    {
        m_viewType = mode;
        view.m_sv_list_view_ListView.SetVisible(mode == WarnViewType.Preview);
        view.m_pl_scrollview_ScrollRect.SetVisible(mode == WarnViewType.Detail);
        view.m_UI_Model_Window.m_btn_back_GameButton.SetVisible(mode == WarnViewType.Detail);
    }

    private void ShowRows()
    {
        // Row 0 holds the button that ignores everything, so each warning sits one row further
        // down: 3 warnings make 4 rows, and row 1 shows the warning at 0.
        const int headRows = 1;
        var list = view.m_sv_list_view_ListView;
        list.Fill(m_warWarningInfoList.Count + headRows, new ListView.FuncTab
        {
            GetItemPrefabName = item => item.index < headRows ? s_ignoreItemName : s_warnInfoName,
            GetSelfPrefabsSize = true,
            ItemEnter = item =>
            {
                if (item.index < headRows)
                    item.go!.ViewAs<UI_Item_WarnIgnoreView>().m_UI_Model_btn.m_btn_languageButton_GameButton.OnClick(Warnings.ShieldAllWarning);
                else
                    ShowInfoView(item.go!.ViewAs<UI_Item_WarnInfo_SubView>(), m_warWarningInfoList[item.index - headRows], isDetail: false);
            },
            ItemTimerCallback = item =>
            {
                // The first row is another kind of view and has no countdown.
                if (item.index >= headRows)
                    item.go!.ViewAs<UI_Item_WarnInfo_SubView>().ShowTime();
            },
            TimerCallbackInterval = 1,
        });
    }

    private void ShowInfoView(UI_Item_WarnInfo_SubView row, WarWarningData warning, bool isDetail)
    {
        row.Refresh(warning, isDetail);
        // The row may have shown another warning before, and the listeners added below capture
        // this one.
        row.RemoveAllClickListener();
        var opensDetail = !isDetail && warning.WarningType != WarWarningType.Scout;
        row.SetShowDetailButtonInteractable(opensDetail);
        if (opensDetail)
            row.AddShowDetailButtonListener(() => ShowDetail(warning));
        // Passes the number, not the object: if the warning has gone by the time of the click, the
        // proxy finds nothing and does nothing.
        row.AddIgnoreButtonListener(() => Warnings.ShieldWarningByIndex(warning.Index));
        // The place is asked for at the click, not now, so the camera goes to where a moving
        // target is then.
        row.AddLocationTargetButtonListener(() => FlyTo(row.GetLocationPosition()));
    }

    private void ShowDetail(WarWarningData warning)
    {
        if (m_dictItemPrefabInfo is not { } templates)
            return;

        // Remembered by number, so that a later change notice can find the same warning in the new
        // list.
        m_curDetailInfoIndex = warning.Index;
        ShowMode(WarnViewType.Detail);
        m_warnInfoView ??= Make(s_warnInfoName).ViewAs<UI_Item_WarnInfo_SubView>();
        m_warnDetailView ??= Make(s_warnDetailName).ViewAs<UI_Item_WarnDetail_SubView>();
        ShowInfoView(m_warnInfoView, warning, isDetail: true);
        m_warnDetailView.Refresh(warning, templates[s_soldierItemName]);

        // Only called after the check above, which guarantees the templates. Each copy goes into
        // the scrolled content, at its own full scale.
        SceneObject Make(string template)
        {
            var made = CoreUtils.assetService.Instantiate(templates[template]);
            made.SetParent(view.m_pl_scrollview_ScrollRect.Content!.Object);
            made.LocalScale = Vector3.One;
            return made;
        }
    }

    /// <summary>The details follow their warning, and stay to be read if it has gone.</summary>
    private void OnWarWarningInfoChanged()
    {
        m_warWarningInfoList = Warnings.GetWarWarningInfoList();
        ShowRows();
        // If the warning is no longer listed, Find gives null and the views are left as they are.
        // The same happens after a full reload, which gives all warnings new numbers.
        if (m_viewType == WarnViewType.Detail && m_warnInfoView != null
            && m_warWarningInfoList.Find(warning => warning.Index == m_curDetailInfoIndex) is { } shown)
            ShowInfoView(m_warnInfoView, shown, isDetail: true);
    }

    /// <summary>Zooms out before the flight, or in after it.</summary>
    private void FlyTo(Vector3 place)
    {
        // The window closes even if there is no world camera to move.
        Close();
        if (WorldMainCamera.Instance is not { } camera)
            return;

        var (zoom, current) = (camera.getCameraDxf("map_tactical"), camera.getCurrentCameraDxf());
        // A larger value is further out. From 60 to a tactical 100 the camera zooms first and
        // flies when that is done; from 140 it flies first and zooms in on arrival; at exactly 100
        // it only flies.
        if (zoom > current)
            camera.SetCameraDxf(zoom, FlightTime, () => Fly(null));
        else
            Fly(zoom < current ? () => camera.SetCameraDxf(zoom, FlightTime) : null);

        // The ground is the X-Z plane, so the height is not passed on.
        void Fly(Action? arrived) => camera.ViewTerrainPos(place.X, place.Z, FlightTime, arrived);
    }
}
