namespace Client;

/// <summary>Fetches the notice page when asked to, and hangs a bubble over the notice board while a new notice is unread.</summary>
public sealed class GlobalNoticeBoardMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalNoticeBoardMediator);

    private const float BubbleHeight = 40;

    private readonly BuildingBubble<UI_Pop_IconOnNoticeBoardView> m_bubble;
    private SceneObject? m_go_NoticeBoardBuilding;

    public GlobalNoticeBoardMediator() => m_bubble = new(
        UI_Pop_IconOnNoticeBoardView.VIEW_NAME, BubbleHeight, bubble => bubble.m_pl_size_GameButton.OnClick(ShowNoticeBoard));

    public override void OnRemove()
    {
        base.OnRemove();
        SetBubble(false);
    }

    public void SetBubble(bool show) => m_bubble.ShowOver(show ? m_go_NoticeBoardBuilding.OrNull() : null);

    public void ShowNoticeBoard()
    {
        if (HasAppConfig())
            UI.s_noticeBoard.Show();
    }

    protected override void Listen()
    {
        On(CmdConstant.RequestNoticeBoardMsg, RequestPage);

        // The page and the city arrive in either order, and the bubble needs both.
        On([CmdConstant.CityBuildingDone, CmdConstant.OnCityLoadFinished, CmdConstant.OnNoticeBoardMsgRefresh], CheckBubble);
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
        FindProxy<NoticeBoardProxy>()?.LoadAssetByUrlAsync(link
            .Replace("{0}", Uri.EscapeDataString(TessivSDK.shareInstance().getGameId()))
            .Replace("{1}", Uri.EscapeDataString(FindProxy<NetProxy>()?.MPassword ?? "")));
    }

    /// <summary>Only shows the bubble: it is the window that closes it.</summary>
    private void CheckBubble()
    {
        var city = Proxy<CityBuildingProxy>();
        if (city.GetBuildingInfoByType(EnumCityBuildingType.BulletinBoard) is not { } board
            || city.GetBuildObjByID(board.buildingIndex) is not { } building)
            return;

        m_go_NoticeBoardBuilding = building;
        if (NoticeBoardProxy.HasUnreadNew(FindProxy<NoticeBoardProxy>()?.ClientAllNoticeBoardData))
            SetBubble(true);
    }
}
