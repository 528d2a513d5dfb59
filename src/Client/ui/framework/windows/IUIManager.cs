using Engine.UI;

namespace Client;

/// <summary>A window has loaded and is in place. Not sent when a cached window is shown again.</summary>
public delegate void OnShowUI(UIInfo uiInfo);

/// <summary>A window was hidden with <see cref="IUIManager.HideUI"/>.</summary>
public delegate void OnHideUI(UIInfo uiInfo);

/// <summary>A window is being closed; its object still exists.</summary>
public delegate void OnCloseUI(UIInfo uiInfo);

/// <summary>Opens, stacks, masks and closes every window, and answers the back key. Main thread only.</summary>
public interface IUIManager : IModule
{
    /// <summary>Sets what the back key does when there is nothing left to close.</summary>
    void SetExitGame(Action? action);

    void AddShowUIListener(OnShowUI listener);

    void RemoveShowUIListener(OnShowUI listener);

    void AddHideUIListener(OnHideUI listener);

    void RemoveHideUIListener(OnHideUI listener);

    void AddCloseUIListener(OnCloseUI listener);

    void RemoveCloseUIListener(OnCloseUI listener);

    void OpenUIByID(int uiid, Action? callback = null, object? data = null);

    /// <summary>Loads the window, or brings it to the front. A request for a window that is still loading is dropped.</summary>
    /// <param name="uiInfo">A record of <see cref="UI"/>.</param>
    /// <param name="callback">Runs when the window and its linked windows are in place.</param>
    /// <param name="data">Becomes the view's data, unless the window is already on screen.</param>
    void ShowUI(UIInfo uiInfo, Action? callback = null, object? data = null);

    void HideUI(UIInfo uiInfo);

    /// <summary>Closes the window, after its linked windows have loaded.</summary>
    /// <param name="uiInfo">A record of <see cref="UI"/>.</param>
    /// <param name="IsManual">Decides nothing.</param>
    /// <param name="IsForceClose">Skips the closing clip, and destroys a window that would else only hide.</param>
    /// <param name="returnToLogin">Does not wait for linked windows.</param>
    void CloseUI(UIInfo uiInfo, bool IsManual = true, bool IsForceClose = false, bool returnToLogin = false);

    void CloseAll(bool isForceClose = false, bool returnToLogin = false);

    void CloseLayerUI(UILayer uiLayer, bool isForceClose = false, bool returnToLogin = false);

    void CloseGroupUI(int group, bool isForceClose = false, bool returnToLogin = false);

    /// <summary>Whether the window is loading, shown or hidden.</summary>
    bool ExistUI(UIInfo uiInfo);

    bool ExistUI(int uiId);

    /// <summary>The windows placed in the layer, without those that the latest bulk close is closing.</summary>
    int LayerCount(UILayer uiLayer);

    int LayerActiveViewCount(UILayer layer);

    /// <summary>The window that has been opened last, of those that are shown.</summary>
    UIInfo? Newest { get; }

    /// <summary>Whether a window of this kind is loaded and not hidden.</summary>
    bool IsOnScreen(Func<UIInfo, bool> kind);

    /// <summary>Whether a window of this kind is on its way to the screen.</summary>
    bool IsAnyLoading(Predicate<UIInfo> kind);

    /// <summary>Whether a window is loading that will take the taps on all others.</summary>
    bool IsCoverLoading();

    UIInfo? GetUI(int uiId);

    Canvas GetCanvas();

    Camera GetUICamera();

    /// <summary>A full-screen picture behind all layers.</summary>
    RawImage? GetBackgroundRT();

    /// <summary>The layer's rectangle; the root's for an unknown number.</summary>
    RectTransform GetUILayer(int layerIndex);

    RectTransform GetUILayer(UILayer layer) => GetUILayer((int)layer);

    /// <summary>Whether a window covers the map.</summary>
    bool IsHasPopView();

    /// <summary>Gives the back key to the newest window; false if that leaves it unused.</summary>
    bool PopLastWindowView();

    /// <summary>While any owner has it on, as the guide does, the back key is ignored and the map's pop-ups stay open.</summary>
    void SetGuideStatus(object owner, bool isGuide);

    void AddUIPopStack(UIPopValue ui);

    void RemoveUIPopStack(UIPopValue ui);

    void ClearUIPopStack();

    /// <summary>Closes the pop-ups of map objects.</summary>
    void CloseNoMaskPopView();

    bool CheckIsLoadingWait(UIInfo uiInfo, Action? callback, object? data);

    /// <summary>Sets a check that takes over every request for which it returns true.</summary>
    void SetCheckIsLoadingWaitCallback(Func<UIInfo, Action?, object?, bool>? callback);

    /// <summary>Switches the marks on the top window's touch areas on or off.</summary>
    void DrawUITouchArea();

    /// <summary>The action runs in every frame from the next on.</summary>
    void AddUIUpdateAction(Action action);

    void RemoveUIUpdateAction(Action action);

    void AddUILateUpdateAction(Action action);

    void RemoveUILateUpdateAction(Action action);
}
