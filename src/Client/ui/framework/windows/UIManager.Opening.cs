using Engine.UI;

namespace Client;

// Showing a window: loading it, placing it in its layer, and its linked windows.
public sealed partial class UIManager
{
    /// <summary>What waits for a loading window. It runs when the window is in place or has been given up.</summary>
    private readonly Dictionary<UIInfo, Action> m_afterLoad = [];

    public bool CheckIsLoadingWait(UIInfo uiInfo, Action? callback, object? data) =>
        m_checkIsLoadingWait?.Invoke(uiInfo, callback, data) ?? false;

    public void SetCheckIsLoadingWaitCallback(Func<UIInfo, Action?, object?, bool>? callback) => m_checkIsLoadingWait = callback;

    public void OpenUIByID(int uiid, Action? callback = null, object? data = null)
    {
        if (UIInfo.UIInfoDic.TryGetValue(uiid, out var uiInfo))
            ShowUI(uiInfo, callback, data);
        else
            Log.Error($"尚未添加UIID或UIID错误：{uiid}");
    }

    public void ShowUI(UIInfo uiInfo, Action? callback = null, object? data = null)
    {
        if (CheckIsLoadingWait(uiInfo, callback, data))
            return;

        // A window that its own closing opens again starts afresh when that is over.
        if (m_afterClose.ContainsKey(OpenRecordOf(uiInfo)))
        {
            m_afterClose[OpenRecordOf(uiInfo)] += () => ShowUI(uiInfo, callback, data);
            return;
        }

        CloseMapPopUpsFor(uiInfo);
        Log.Info($"ShowUI:{uiInfo.viewClass} {uiInfo.assetName}");
        CutClosingShort(uiInfo);
        uiInfo = OpenRecordOf(uiInfo);
        m_waitingToClose.Remove(uiInfo);
        m_infoList.Remove(uiInfo);
        PushOnStack(uiInfo);
        m_uiIdDic[uiInfo.uiId] = uiInfo;
        if (!ExistUI(uiInfo))
            Load(uiInfo, callback, data);
        else if (uiInfo.uiObj.Exists())
            ShowAgain(uiInfo, uiInfo.uiObj, callback, data);
    }

    private static bool CheckNeedStackUI(UIInfo uiInfo) =>
        uiInfo.info.addMode == UIAddMode.Stack && uiInfo.assetName is not ("UI_Win_Finger" or TextTipName);

    /// <summary>Two records can share a view class; whatever is asked of either is done to the one that is open.</summary>
    private UIInfo OpenRecordOf(UIInfo uiInfo) => m_uiCache.GetValueOrDefault(uiInfo.viewClass) ?? uiInfo;

    private bool IsLoading(UIInfo uiInfo) => ExistUI(uiInfo) && uiInfo.uiObj == null;

    private void CloseMapPopUpsFor(UIInfo uiInfo)
    {
        if (m_isGuideStatus)
            return;

        if (uiInfo.maskStatus != EnumMaskStatus.kNone)
            CloseNoMaskPopView(uiInfo);
        if (uiInfo.info.layer is UILayer.WindowLayer or UILayer.ChatLayer)
            CloseAtOnce(m_uiStack.FindAll(window => IsShownMapPopUp(window) && window.maskStatus == EnumMaskStatus.kNone));
    }

    /// <summary>A new ordinary window hides the pop-ups, which lie in a layer above it; they come back when it closes.</summary>
    private void PushOnStack(UIInfo uiInfo)
    {
        if (m_uiStack.Contains(uiInfo))
            return;

        if (uiInfo.info.layer == UILayer.WindowLayer)
        {
            foreach (var popUp in m_uiStack.FindAll(window => window.info.layer == UILayer.WindowPopLayer && !window.IsClosing))
                Deactivate(popUp);
        }

        if (CheckNeedStackUI(uiInfo))
            m_uiStack.Add(uiInfo);
    }

    private void ShowAgain(UIInfo uiInfo, SceneObject window, Action? callback, object? data)
    {
        var wasHidden = !window.Active;
        var isLinked = uiInfo.ParentUI.Count > 0;
        window.SetActive(true);
        uiInfo.maskObj.OrNull()?.SetAsLastSibling();
        window.SetAsLastSibling();
        SetPopViewStatus(uiInfo);
        if (isLinked)
            Relayer(uiInfo, window);

        // The guides go on to their next step by being shown again.
        var takesData = wasHidden || (!isLinked && uiInfo.assetName is GuideName or FuncGuideName);
        if (takesData)
        {
            AddMask(uiInfo, window);
            ShowLastMask();
            uiInfo.View!.data = data;
        }

        if (takesData || isLinked)
            uiInfo.gameView!.OnWinFocus();
        if (isLinked)
            callback?.Invoke();
        else if (window.Exists())
            LinkUIHandle(uiInfo, window, callback);
    }

    private void Load(UIInfo uiInfo, Action? callback, object? data)
    {
        var view = (GameView)CoreUtils.hotService.Instantiate(uiInfo.viewClass);
        view.info = uiInfo;
        m_uiCache.Add(uiInfo.viewClass, uiInfo);

        // A record outlives the application when that is started again in one process.
        uiInfo.uiObj = uiInfo.maskObj = null;
        uiInfo.gameView = null;
        uiInfo.View = view;
        view.LoadUI(() =>
        {
            try
            {
                OnLoaded(uiInfo, view, callback, data);
            }
            finally
            {
                ReleaseWaiters(uiInfo);
            }
        });
    }

    // The window's own code runs in Start, in the focus and in the callback, and can close it in each.
    private void OnLoaded(UIInfo uiInfo, GameView view, Action? callback, object? data)
    {
        var window = view.gameObject;
        var isLinked = uiInfo.ParentUI.Count > 0;
        uiInfo.uiObj = window;
        uiInfo.gameView = view.vb;
        SetPopViewStatus(uiInfo);
        if (window.IsMissingAsset)
            Log.Error($"Load Prefab Fail: {uiInfo.assetName}");
        if (!window.Active)
            Log.Warning($"asset {uiInfo.assetName} obj is not visable");

        if (isLinked)
            Relayer(uiInfo, window);
        else
            AddToLayer(uiInfo, window);

        view.data = data;
        view.Start();
        if (view.isDestroyed)
            return;

        if (!isLinked)
            AddCloseButtonEvent(uiInfo, window);
        view.vb.OnWinFocus();
        if (view.isDestroyed)
            return;

        if (isLinked)
        {
            callback?.Invoke();
        }
        else
        {
            AddMask(uiInfo, window);
            ShowLastMask();
            LinkUIHandle(uiInfo, window, callback);
        }

        if (!view.isDestroyed)
            m_onShowUIEvent?.Invoke(uiInfo);
    }

    private void AddToLayer(UIInfo uiInfo, SceneObject window)
    {
        var placed = m_layerStacks[(int)uiInfo.info.layer];
        if (uiInfo.info.addMode == UIAddMode.Replace && placed is [.., var replaced])
        {
            replaced.gameView.OrNull()?.OnWinClose();
            ReleaseLinks(replaced);
            m_uiStack.Remove(replaced);
            RemoveViewFromLayer(replaced);
        }

        window.SetParent(GetLayerByIndex(uiInfo.info.layer));
        placed.Add(uiInfo);
    }

    private void Relayer(UIInfo uiInfo, SceneObject window)
    {
        RemoveViewLayer(uiInfo);
        uiInfo.RefreshLayer();
        AddToLayer(uiInfo, window);
        window.LocalScale = Vector3.One;
        if (window.Rect() is { } rect)
            rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
    }

    private void AddCloseButtonEvent(UIInfo uiInfo, SceneObject window)
    {
        if ((window.Find("btn_close") ?? window.Find("pl_mes/btn_close"))?.Get<Button>() is not { } button)
            return;

        Log.Info("find close button");
        button.Clicked.AddListener(() => CloseUI(uiInfo));
    }

    /// <summary>Shows the linked windows; when they are in place, puts the window above them and calls back.</summary>
    private void LinkUIHandle(UIInfo uiInfo, SceneObject window, Action? callback)
    {
        foreach (var link in uiInfo.linkUI)
        {
            // Ending a close forgets the parents, so that comes first.
            CutClosingShort(link);
            if (!link.ParentUI.Contains(uiInfo))
                link.ParentUI.Add(uiInfo);
            link.RefreshLayer();
            ShowUI(link);
        }

        WhenLinksLoaded(uiInfo, () =>
        {
            if (window.IsMissing() || m_waitingToClose.Contains(uiInfo))
                return;

            window.SetAsLastSibling();
            callback?.Invoke();
        });
    }

    private UIInfo? LoadingLinkOf(UIInfo uiInfo) => Array.Find(uiInfo.linkUI, link => IsLoading(link) && link.ParentUI.Contains(uiInfo));

    private void WhenLinksLoaded(UIInfo uiInfo, Action action)
    {
        if (LoadingLinkOf(uiInfo) is { } link)
            m_afterLoad[link] = m_afterLoad.GetValueOrDefault(link) + (() => WhenLinksLoaded(uiInfo, action));
        else
            action();
    }

    private void ReleaseWaiters(UIInfo uiInfo)
    {
        if (m_afterLoad.Remove(uiInfo, out var waiters))
            Guard.Each(waiters);
    }
}
