namespace Client;

/// <summary>Fetches the notice page when asked to, and hangs a bubble over the notice board while a new notice is unread.</summary>
public sealed class GlobalNoticeBoardMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalNoticeBoardMediator);

    private NoticeBoardProxy? _noticeBoardProxy;
    private INoticeBoardSite? m_cityBuildingProxy;
    private NetProxy? m_netProxy;
    private SceneObject? go_NoticeBoardBuilding;
    private IDisposable? NoticeBoardBubbleHudUI;

    public override string[] ListNotificationInterests() =>
    [
        CmdConstant.RequestNoticeBoardMsg, CmdConstant.CityBuildingDone, CmdConstant.OnCityLoadFinished,
        CmdConstant.OnNoticeBoardMsgRefresh,
    ];

    public override void HandleNotification(Notification notification)
    {
        // The page and the city arrive in either order, and the bubble needs both.
        if (notification.Name == CmdConstant.RequestNoticeBoardMsg)
            RequestPage();
        else
            CheckBubble();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        SetBubble(false);
    }

    public void SetBubble(bool show)
    {
        NoticeBoardBubbleHudUI?.Dispose();
        NoticeBoardBubbleHudUI = null;
        if (!show || go_NoticeBoardBuilding.OrNull() is not { } building)
            return;

        var bubble = new BuildingHudElement(UI_Pop_IconOnNoticeBoardView.VIEW_NAME, building, new Vector2(0, 40))
        {
            ReturnsWithCamera = true,
            ScalesWithCamera = true,
        };
        NoticeBoardBubbleHudUI = Scene.FindComponent<IBuildingHud>()?.Show(bubble, BindBubble);
    }

    public void ShowNoticeBoard()
    {
        if (HasAppConfig())
            CoreUtils.uiManager.ShowUI(UI.s_noticeBoard);
    }

    protected override void InitData()
    {
        _noticeBoardProxy = Facade.RetrieveProxy<NoticeBoardProxy>();
        m_cityBuildingProxy = Facade.RetrieveProxy("CityBuildingProxy") as INoticeBoardSite;
        m_netProxy = Facade.RetrieveProxy<NetProxy>();
    }

    private static bool HasAppConfig()
    {
        if (TessivSDK.appConfig == null)
            Log.Error("appConfig为空");
        return TessivSDK.appConfig != null;
    }

    private void RequestPage()
    {
        if (!HasAppConfig() || LoginRules.Config?.pageLink?.@event is not { Length: > 0 } link)
            return;

        // The link comes from outside, so a stray brace in it must not matter.
        _noticeBoardProxy?.LoadAssetByUrlAsync(link
            .Replace("{0}", Uri.EscapeDataString(TessivSDK.shareInstance().getGameId()))
            .Replace("{1}", Uri.EscapeDataString(m_netProxy?.MPassword ?? "")));
    }

    /// <summary>Only shows the bubble: it is the window that closes it.</summary>
    private void CheckBubble()
    {
        if (m_cityBuildingProxy?.NoticeBoardBuilding is not { } building)
            return;

        go_NoticeBoardBuilding = building;
        if (NoticeBoardProxy.HasUnreadNew(_noticeBoardProxy?.ClientAllNoticeBoardData))
            SetBubble(true);
    }

    private void BindBubble(SceneObject bubble)
    {
        var view = new UI_Pop_IconOnNoticeBoardView();
        view.BindSingleUI(bubble);
        view.m_pl_size_GameButton.AddClickEvent(ShowNoticeBoard);
    }
}
