namespace Client;

// Closing and hiding windows, and bringing back those that a closed window had hidden.
public sealed partial class UIManager
{
    private const string TextTipName = "UI_Pop_TextTip";
    private const string GuideName = "UI_Win_Guide";
    private const string FuncGuideName = "UI_Win_FuncGuide";

    /// <summary>The windows that come back only when their feature asks.</summary>
    private static readonly string[] s_neverRestored =
        [GuideName, FuncGuideName, "UI_Pop_ArmySelect", "UI_IF_PlayerResInfo", "UI_Pop_WorldArmysimple"];

    /// <summary>The windows picked by the latest bulk close and not shown again since.</summary>
    private readonly List<UIInfo> m_infoList = [];

    /// <summary>The windows that close as soon as their linked windows have loaded.</summary>
    private readonly HashSet<UIInfo> m_waitingToClose = [];

    /// <summary>The windows whose close is being finished right now, each with what was asked for meanwhile.</summary>
    private readonly Dictionary<UIInfo, Action?> m_afterClose = [];

    public void CloseUI(UIInfo uiInfo, bool IsManual = true, bool IsForceClose = false, bool returnToLogin = false)
    {
        CoreUtils.logService?.Info("Close UI {0}", uiInfo.assetName);
        uiInfo = OpenRecordOf(uiInfo);
        if (m_afterClose.ContainsKey(uiInfo))
            return;

        if (!returnToLogin && LoadingLinkOf(uiInfo) != null)
            CloseWhenLinksLoaded(uiInfo, IsForceClose);
        else if (IsForceClose || uiInfo.gameView.IsMissing())
            OnCloseUI(uiInfo, IsForceClose);
        else if (!uiInfo.IsClosing)
            CloseAnimatorUI(uiInfo, uiInfo.gameView);
    }

    public void HideUI(UIInfo uiInfo)
    {
        uiInfo = OpenRecordOf(uiInfo);
        foreach (var link in uiInfo.linkUI)
            HideUI(link);

        Deactivate(uiInfo);
        UpdatePopViewStatus();
        ShowLastMask();
        m_onHideUIEvent?.Invoke(uiInfo);
    }

    public void CloseAll(bool isForceClose = false, bool returnToLogin = false) => CloseWhere(_ => true, isForceClose, returnToLogin);

    public void CloseLayerUI(UILayer uiLayer, bool isForceClose = false, bool returnToLogin = false) =>
        CloseWhere(window => window.info.layer == uiLayer, isForceClose, returnToLogin);

    public void CloseGroupUI(int group, bool isForceClose = false, bool returnToLogin = false)
    {
        if (group != 0)
            CloseWhere(window => window.group == group, isForceClose, returnToLogin);
    }

    public void CloseNoMaskPopView(UIInfo? openInfo = null)
    {
        if (!m_isGuideStatus && openInfo is not { info.layer: UILayer.WindowPopLayer, assetName: TextTipName })
            CloseAtOnce(m_uiStack.FindAll(IsShownMapPopUp));
    }

    private static bool IsShownMapPopUp(UIInfo window) =>
        window is { IsActive: true, m_isClosePopView: true, info.layer: UILayer.WindowPopLayer };

    private static void Deactivate(UIInfo uiInfo)
    {
        uiInfo.uiObj.OrNull()?.SetActive(false);
        uiInfo.maskObj.OrNull()?.SetActive(false);
    }

    private void CloseAnimatorUI(UIInfo uiInfo, ViewBinder binder)
    {
        binder.PlayCloseAnimation(() => OnCloseUI(uiInfo, IsForceClose: false));
        if (uiInfo.IsClosing)
            FadeMask(uiInfo, from: 1, to: 0);
    }

    private void CloseAtOnce(List<UIInfo> windows)
    {
        foreach (var window in windows)
            CloseUI(window, IsForceClose: true);
    }

    private void CloseWhenLinksLoaded(UIInfo uiInfo, bool isForceClose)
    {
        m_waitingToClose.Add(uiInfo);
        WhenLinksLoaded(uiInfo, () =>
        {
            if (m_waitingToClose.Remove(uiInfo))
                CloseUI(uiInfo, IsForceClose: isForceClose);
        });
    }

    private void CloseWhere(Func<UIInfo, bool> filter, bool isForceClose, bool returnToLogin)
    {
        // The cache adds the windows that are neither stacked nor placed yet, which would else appear after the close.
        UIInfo[] picked = [.. m_uiStack.Union(m_layerStacks.SelectMany(placed => placed)).Union(m_uiCache.Values).Where(filter)];
        m_infoList.Clear();
        m_infoList.AddRange(picked);
        foreach (var window in picked)
        {
            CloseUI(window, true, isForceClose, returnToLogin);
            if (window.IsClosing)
                TakeOffStack(window);
        }
    }

    /// <summary>Ends a running closing clip by force, so that the window can be loaded anew.</summary>
    private void CutClosingShort(UIInfo uiInfo)
    {
        var open = OpenRecordOf(uiInfo);
        if (open.IsClosing)
            OnCloseUI(open, IsForceClose: true);
    }

    private void OnCloseUI(UIInfo uiInfo, bool IsForceClose)
    {
        if (!m_afterClose.TryAdd(uiInfo, null))
            return;

        // A listener or a mediator that fails must not leave the window on screen for good.
        m_waitingToClose.Remove(uiInfo);
        uiInfo.gameView.OrNull()?.CancelCloseAnimation();
        Guard.Run(() => m_onCloseUIEvent?.Invoke(uiInfo));
        ReleaseLinks(uiInfo);
        Guard.Run(() => uiInfo.gameView.OrNull()?.OnWinClose());
        ApplyCloseMode(uiInfo, IsForceClose);
        m_afterClose.Remove(uiInfo, out var requests);
        TakeOffStack(uiInfo);
        ShowLastMask();
        requests?.Invoke();
    }

    /// <summary>Closes the linked windows that no other parent holds. The others go back behind their newest one.</summary>
    private void ReleaseLinks(UIInfo uiInfo)
    {
        foreach (var link in uiInfo.linkUI)
        {
            if (!link.ParentUI.Remove(uiInfo))
                continue;

            if (link.ParentUI.Count == 0)
                CloseUI(link);
            else
                PutBehindParent(link);
        }
    }

    private void PutBehindParent(UIInfo link)
    {
        if (link.uiObj.OrNull() is not { } window || link.ParentUI[^1].uiObj.OrNull() is not { } parent)
            return;

        Relayer(link, window);
        if (window.Parent == parent.Parent)
            window.SiblingIndex = parent.SiblingIndex;
    }

    private void ApplyCloseMode(UIInfo uiInfo, bool isForceClose)
    {
        switch (uiInfo.info.closeMode)
        {
            case UICloseMode.Hide when !isForceClose && !IsLoading(uiInfo):
                Deactivate(uiInfo);
                UpdatePopViewStatus();
                break;
            case UICloseMode.PopAll or UICloseMode.PopWin or UICloseMode.Hide:
                RemoveViewFromLayer(uiInfo);
                break;
        }
    }

    /// <summary>When the newest window leaves, those above the next ordinary window are shown again, with the data they had.</summary>
    private void TakeOffStack(UIInfo uiInfo)
    {
        var wasNewest = m_uiStack is [.., var newest] && newest == uiInfo;
        if (!m_uiStack.Remove(uiInfo) || !wasNewest)
            return;

        var firstAbove = m_uiStack.FindLastIndex(window => window.info.layer == UILayer.WindowLayer) + 1;
        foreach (var window in m_uiStack[firstAbove..])
        {
            var isLeaving = window.IsClosing || m_waitingToClose.Contains(window) || m_afterClose.ContainsKey(window);
            if (window.gameView.Exists() && !isLeaving && !s_neverRestored.Contains(window.assetName))
                ShowUI(window, null, window.View!.data);
        }
    }

    private void RemoveViewFromLayer(UIInfo uiInfo)
    {
        if (!ExistUI(uiInfo))
            return;

        m_uiCache.Remove(uiInfo.viewClass);
        if (GetUI(uiInfo.uiId) == uiInfo)
            m_uiIdDic.Remove(uiInfo.uiId);
        RemoveViewLayer(uiInfo);
        Guard.Run(uiInfo.View!.OnDestroyBase);
        Log.Info($"===>>>>移除界面: {uiInfo.assetName}");
        uiInfo.maskObj?.Destroy();
        uiInfo.uiObj?.Destroy();
        Log.Info($"销毁界面:{uiInfo.assetName}");
        uiInfo.ParentUI.Clear();
        uiInfo.View = null;
        uiInfo.gameView = null;
        uiInfo.uiObj = uiInfo.maskObj = null;
        UpdatePopViewStatus();
        ReleaseWaiters(uiInfo);
    }

    // A linked window's layer can have changed since it was placed.
    private void RemoveViewLayer(UIInfo uiInfo)
    {
        foreach (var placed in m_layerStacks)
            placed.Remove(uiInfo);
    }
}
