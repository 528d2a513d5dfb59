namespace Client;

/// <summary>Closes and hides windows, and brings back those that a closed window had hidden.</summary>
internal sealed class WindowClosing(UIManager ui, OpenWindows windows, WindowPlaces places)
{
    /// <summary>The windows picked by the latest bulk close and not shown again since.</summary>
    private readonly List<UIInfo> m_infoList = [];

    /// <summary>The windows that close as soon as their linked windows have loaded.</summary>
    private readonly HashSet<UIInfo> m_waitingToClose = [];

    /// <summary>The windows whose close is being finished right now, each with what was asked for meanwhile.</summary>
    private readonly Dictionary<UIInfo, Action?> m_afterClose = [];

    public event OnHideUI? Hidden;

    public event OnCloseUI? Closing;

    /// <summary>Puts a window out of sight as if it closed. One that does close goes on with that.</summary>
    public static void Deactivate(UIInfo uiInfo)
    {
        if (uiInfo is { IsActive: true, IsClosing: false, uiObj: { } window })
            uiInfo.gameView!.PlayHiding(() => window.SetActive(false));
    }

    public void Close(UIInfo uiInfo, bool isForced = false, bool waitsForLinks = true)
    {
        Log.Info($"Close UI {uiInfo.assetName}");
        uiInfo = windows.RecordOf(uiInfo);
        if (m_afterClose.ContainsKey(uiInfo))
            return;

        if (waitsForLinks && places.HasLoadingLink(uiInfo))
            CloseWhenLinksLoaded(uiInfo, isForced);
        else if (isForced || uiInfo.gameView.IsMissing())
            Finish(uiInfo, isForced);
        else if (!uiInfo.IsClosing)
            CloseWithClip(uiInfo, uiInfo.gameView);
    }

    public void CloseAll(Func<UIInfo, bool> filter, bool isForced, bool waitsForLinks)
    {
        UIInfo[] picked = [.. windows.All.Where(filter)];
        m_infoList.Clear();
        m_infoList.AddRange(picked);
        foreach (var window in picked)
        {
            Close(window, isForced, waitsForLinks);
            if (window.IsClosing)
                TakeOffStack(window);
        }
    }

    /// <summary>Its picture fades all the same.</summary>
    public void CloseAtOnce(UIInfo window)
    {
        // What it does when it begins to close can have closed it already, and opened it again.
        var view = window.View;
        window.gameView.OrNull()?.PlayCloseAnimation(null);
        if (window.View == view)
            Close(window, isForced: true);
    }

    public void Hide(UIInfo uiInfo)
    {
        uiInfo = windows.RecordOf(uiInfo);
        foreach (var link in uiInfo.linkUI)
            Hide(link);

        Deactivate(uiInfo);
        windows.RecountPopViews();
        Hidden?.Invoke(uiInfo);
    }

    /// <summary>Whether the latest bulk close has picked the window and nobody has shown it since.</summary>
    public bool WasPicked(UIInfo uiInfo) => m_infoList.Contains(uiInfo);

    public bool IsWaiting(UIInfo uiInfo) => m_waitingToClose.Contains(uiInfo);

    /// <summary>The window is wanted again.</summary>
    public void Forget(UIInfo uiInfo)
    {
        m_waitingToClose.Remove(uiInfo);
        m_infoList.Remove(uiInfo);
    }

    /// <summary>Has the action wait until the window's close is finished, if that is going on.</summary>
    public bool Delays(UIInfo uiInfo, Action action)
    {
        uiInfo = windows.RecordOf(uiInfo);
        if (!m_afterClose.TryGetValue(uiInfo, out var requests))
            return false;

        m_afterClose[uiInfo] = requests + action;
        return true;
    }

    /// <summary>Ends a running closing clip by force, so that the window can be loaded or shown anew.</summary>
    public void CutShort(UIInfo uiInfo)
    {
        var open = windows.RecordOf(uiInfo);
        if (open.IsClosing)
            Finish(open, isForced: true);
        else if (open.gameView is { IsHiding: true } hiding)
            hiding.CloseAnimatorCallback();
    }

    private void CloseWithClip(UIInfo uiInfo, ViewBinder binder)
    {
        binder.PlayCloseAnimation(() => Finish(uiInfo, isForced: false));
        if (uiInfo.IsClosing)
            BringBackPopUps(uiInfo);
    }

    private void CloseWhenLinksLoaded(UIInfo uiInfo, bool isForced)
    {
        m_waitingToClose.Add(uiInfo);
        places.WhenLinksLoaded(uiInfo, () =>
        {
            if (m_waitingToClose.Remove(uiInfo))
                Close(uiInfo, isForced);
        });
    }

    private void Finish(UIInfo uiInfo, bool isForced)
    {
        if (!m_afterClose.TryAdd(uiInfo, null))
            return;

        // A listener or a mediator that fails must not leave the window on screen for good.
        var isCutShort = isForced && uiInfo.IsClosing;
        m_waitingToClose.Remove(uiInfo);
        uiInfo.gameView.OrNull()?.CancelCloseAnimation();
        Guard.Run(() => Closing?.Invoke(uiInfo));
        places.ReleaseLinks(uiInfo);
        Guard.Run(() => uiInfo.gameView.OrNull()?.OnWinClose());
        if (isCutShort)
            uiInfo.gameView.OrNull()?.LeavePicture();
        ApplyCloseMode(uiInfo, isForced);
        m_afterClose.Remove(uiInfo, out var requests);
        TakeOffStack(uiInfo);
        requests?.Invoke();
    }

    private void ApplyCloseMode(UIInfo uiInfo, bool isForced)
    {
        switch (uiInfo.info.closeMode)
        {
            case UICloseMode.Hide when !isForced && !windows.IsLoading(uiInfo):
                uiInfo.uiObj.OrNull()?.SetActive(false);
                windows.RecountPopViews();
                break;
            case UICloseMode.PopAll or UICloseMode.PopWin or UICloseMode.Hide:
                places.Destroy(uiInfo);
                break;
        }
    }

    private void TakeOffStack(UIInfo uiInfo)
    {
        BringBackPopUps(uiInfo);
        windows.Stack.Remove(uiInfo);
    }

    /// <summary>
    /// When the newest window leaves, those above the next ordinary window are shown again, with the data they had, and come up while it
    /// fades.
    /// </summary>
    private void BringBackPopUps(UIInfo uiInfo)
    {
        if (windows.Stack is not [.. var others, var newest] || newest != uiInfo)
            return;

        var firstAbove = others.FindLastIndex(window => window.info.layer == UILayer.WindowLayer) + 1;
        foreach (var window in others[firstAbove..])
        {
            var isLeaving = window.IsClosing || IsWaiting(window) || m_afterClose.ContainsKey(window);
            if (window is { IsActive: false, StaysHidden: false } && window.gameView.Exists() && !isLeaving)
                ui.ShowUI(window, null, window.View!.data);
        }
    }
}
