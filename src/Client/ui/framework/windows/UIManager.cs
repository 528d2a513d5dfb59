/*
 * Takes the calls for windows and hands them to helpers that share one record of the open windows.
 * A request to show passes the loading hook, then any close still being finished, then the
 * clearing of map pop-ups, and only then reaches the opening helper. Closing goes to one helper,
 * whether it concerns a single window, a layer, a group or everything. Each frame the back key is
 * asked before the update actions run, and the masks are updated after the late actions.
 */
using Engine.UI;

namespace Client;

/// <summary>
/// The module that owns every window on screen. What it promises is done beside it: <see cref="OpenWindows"/> knows the windows,
/// <see cref="WindowOpening"/> and <see cref="WindowClosing"/> do what they say, <see cref="BackKey"/> answers Escape.
/// </summary>
public sealed class UIManager : Module, IUIManager
{
    private readonly UIRoot m_root = new();
    private readonly WindowMasks m_masks;
    private readonly OpenWindows m_windows = new();
    private readonly WindowClosing m_closing;
    private readonly WindowOpening m_opening;
    private readonly BackKey m_backKey;
    private readonly TouchAreas m_touchAreas;
    private readonly FrameActions m_updates = new();
    private readonly FrameActions m_lateUpdates = new();
    /// <summary>
    /// Holds the owners and not a flag: if A and B both start a guide and A ends its own, B still
    /// keeps the guided state. An owner that starts twice is held once and needs only one end.
    /// </summary>
    private readonly HashSet<object> m_guides = [];

    /// <summary>
    /// While it is null, no request to show is held back.
    /// </summary>
    private Func<UIInfo, Action?, object?, bool>? m_checkIsLoadingWait;

    public UIManager()
    {
        // The last lambda reads m_backKey when it is called, not here, where the field is still
        // null. It must not run before the constructor has set that field.
        m_masks = new WindowMasks(m_windows, window => CloseUI(window), () => m_backKey!.IsTyping);
        // The helpers are built in order of need: opening takes the places, the masks and the
        // closing helper, and the back key takes the closing helper.
        var places = new WindowPlaces(this, m_root, m_windows);
        m_closing = new WindowClosing(this, m_windows, places);
        m_opening = new WindowOpening(m_windows, places, m_masks, m_closing);
        m_backKey = new BackKey(m_windows, m_closing);
        m_touchAreas = new TouchAreas(m_root, m_windows);
    }

    public IReadOnlyDictionary<int, UIInfo> currentExistUI => m_windows.ById;

    /// <summary>The stacked windows, oldest first.</summary>
    public IReadOnlyList<UIInfo> Stack => m_windows.Stack;

    /// <summary>
    /// Hidden and loading windows are passed over, so this can differ from the last entry of the
    /// stack. It is null when no stacked window is active.
    /// </summary>
    public UIInfo? Newest => m_windows.Stack.FindLast(window => window.IsActive);

    public bool IsOpenDrawUITouchArea => m_touchAreas.IsOn;

    private bool IsGuided => m_guides.Count > 0;

    public override void Init()
    {
        m_root.Init();
        // A tenth of an inch in pixels, rounded up, so that a drag needs about the same finger
        // movement on every screen: 96 dpi gives 9.6, hence 10.
        EventDispatcher.DragThreshold = (int)MathF.Ceiling(Screen.Dpi / 10);
        OnInitialized();
    }

    public override void Update()
    {
        // The back key's result decides whether the registered update actions run in this frame;
        // on false they are skipped.
        if (m_backKey.Update(IsGuided))
            m_updates.Run();
    }

    public override void LateUpdate()
    {
        // The late actions come first, so the masks are updated with the windows those actions
        // have just opened or closed.
        m_lateUpdates.Run();
        m_masks.Update();
        m_backKey.LateUpdate();
    }

    public override void Shut()
    {
        // The frame actions go before the windows do. The close is forced and does not wait for
        // linked windows that are still loading.
        m_updates.Clear();
        m_lateUpdates.Clear();
        CloseAll(isForceClose: true, returnToLogin: true);
        m_masks.Clear();
        base.Shut();
    }

    /// <summary>
    /// An unknown id is only logged: nothing opens and the callback does not run.
    /// </summary>
    public void OpenUIByID(int uiid, Action? callback = null, object? data = null)
    {
        if (UIInfo.UIInfoDic.TryGetValue(uiid, out var uiInfo))
            ShowUI(uiInfo, callback, data);
        else
            Log.Error($"尚未添加UIID或UIID错误：{uiid}");
    }

    /// <summary>
    /// When the hook returns true, nothing more happens here, and callback and data are left to it.
    /// A request delayed by a close comes back through this whole method, so the hook is asked
    /// again then.
    /// </summary>
    public void ShowUI(UIInfo uiInfo, Action? callback = null, object? data = null)
    {
        // A window that its own closing opens again starts afresh when that is over.
        if (CheckIsLoadingWait(uiInfo, callback, data) || m_closing.Delays(uiInfo, () => ShowUI(uiInfo, callback, data)))
            return;

        CloseMapPopUpsFor(uiInfo);
        m_opening.Show(uiInfo, callback, data);
    }

    public void HideUI(UIInfo uiInfo) => m_closing.Hide(uiInfo);

    /// <summary>
    /// The flag is passed on inverted: on a return to login the close does not wait for linked
    /// windows.
    /// </summary>
    public void CloseUI(UIInfo uiInfo, bool IsManual = true, bool IsForceClose = false, bool returnToLogin = false) =>
        m_closing.Close(uiInfo, IsForceClose, waitsForLinks: !returnToLogin);

    public void CloseAll(bool isForceClose = false, bool returnToLogin = false) =>
        m_closing.CloseAll(_ => true, isForceClose, waitsForLinks: !returnToLogin);

    public void CloseLayerUI(UILayer uiLayer, bool isForceClose = false, bool returnToLogin = false) =>
        m_closing.CloseAll(window => window.info.layer == uiLayer, isForceClose, waitsForLinks: !returnToLogin);

    public void CloseGroupUI(int group, bool isForceClose = false, bool returnToLogin = false)
    {
        // Group 0 is the default of a UIInfo, so without this check a call with 0 would close
        // every window that was given no group.
        if (group != 0)
            m_closing.CloseAll(window => window.group == group, isForceClose, waitsForLinks: !returnToLogin);
    }

    public void CloseNoMaskPopView()
    {
        if (!IsGuided)
            CloseAtOnce(IsShownMapPopUp);
    }

    public bool CheckIsLoadingWait(UIInfo uiInfo, Action? callback, object? data) =>
        m_checkIsLoadingWait?.Invoke(uiInfo, callback, data) ?? false;

    public void SetCheckIsLoadingWaitCallback(Func<UIInfo, Action?, object?, bool>? callback) => m_checkIsLoadingWait = callback;

    public bool ExistUI(UIInfo uiInfo) => m_windows.Has(uiInfo);

    public bool ExistUI(int uiId) => m_windows.ById.ContainsKey(uiId);

    public UIInfo? GetUI(int uiId) => m_windows.ById.GetValueOrDefault(uiId);

    /// <summary>
    /// Leaves out the windows that a bulk close has picked: with three in the layer and one of them
    /// picked, the result is 2.
    /// </summary>
    public int LayerCount(UILayer uiLayer)
    {
        var count = 0;
        foreach (var window in m_windows.In(uiLayer))
            count += m_closing.WasPicked(window) ? 0 : 1;
        return count;
    }

    public int LayerActiveViewCount(UILayer layer) => m_windows.CountActive(layer);

    public bool IsOnScreen(Func<UIInfo, bool> kind) => m_windows.IsOnScreen(kind);

    public bool IsAnyLoading(Predicate<UIInfo> kind) => m_windows.IsAnyLoading(kind);

    public bool IsCoverLoading() => m_windows.IsAnyLoading(WindowMasks.IsMasked);

    public bool IsHasPopView() => m_windows.HasPopView;

    public Canvas GetCanvas() => m_root.Canvas;

    public Camera GetUICamera() => m_root.Camera;

    public RawImage? GetBackgroundRT() => m_root.Background;

    /// <summary>
    /// The index is the numeric value of UILayer, from 0 for HUDLayer to 12 for BrowserLayer, so
    /// reordering the enum changes what a given number returns.
    /// </summary>
    public RectTransform GetUILayer(int layerIndex) => m_root.Layer((UILayer)layerIndex);

    public void SetExitGame(Action? action) => m_backKey.GameExit = action;

    public void SetGuideStatus(object owner, bool isGuide)
    {
        if (isGuide)
            m_guides.Add(owner);
        else
            m_guides.Remove(owner);
    }

    public bool PopLastWindowView() => m_backKey.PopLastWindow();

    public void AddUIPopStack(UIPopValue ui) => m_backKey.Add(ui);

    public void RemoveUIPopStack(UIPopValue ui) => m_backKey.Remove(ui);

    public void ClearUIPopStack() => m_backKey.Clear();

    public void AddShowUIListener(OnShowUI listener) => m_opening.Shown += listener;

    public void RemoveShowUIListener(OnShowUI listener) => m_opening.Shown -= listener;

    public void AddHideUIListener(OnHideUI listener) => m_closing.Hidden += listener;

    public void RemoveHideUIListener(OnHideUI listener) => m_closing.Hidden -= listener;

    public void AddCloseUIListener(OnCloseUI listener) => m_closing.Closing += listener;

    public void RemoveCloseUIListener(OnCloseUI listener) => m_closing.Closing -= listener;

    public void AddUIUpdateAction(Action action) => m_updates.Add(action);

    public void RemoveUIUpdateAction(Action action) => m_updates.Remove(action);

    public void AddUILateUpdateAction(Action action) => m_lateUpdates.Add(action);

    public void RemoveUILateUpdateAction(Action action) => m_lateUpdates.Remove(action);

    public void DrawUITouchArea() => m_touchAreas.Toggle();

    /// <summary>Ends a running closing clip by force.</summary>
    internal void CutClosingShort(UIInfo uiInfo) => m_closing.CutShort(uiInfo);

    private static bool IsShownMapPopUp(UIInfo window) =>
        window is { IsActive: true, m_isClosePopView: true, info.layer: UILayer.WindowPopLayer };

    /// <summary>
    /// FindAll makes a new list, so a close that takes windows off the stack does not disturb the
    /// loop.
    /// </summary>
    private void CloseAtOnce(Predicate<UIInfo> filter) => m_windows.Stack.FindAll(filter).ForEach(m_closing.CloseAtOnce);

    private void CloseMapPopUpsFor(UIInfo uiInfo)
    {
        // During a guide the pop-ups stay, whatever opens.
        if (IsGuided)
            return;

        // A window with any mask status but kNone closes all shown map pop-ups. One with kNone
        // closes none here, but can still do so below.
        if (uiInfo.maskStatus != EnumMaskStatus.kNone)
            CloseNoMaskPopView();
        // An ordinary or chat window closes the pop-ups without a mask even if it has none itself;
        // a pop-up with kTouchCloseAlpha then stays open.
        if (uiInfo.info.layer is UILayer.WindowLayer or UILayer.ChatLayer)
            CloseAtOnce(window => IsShownMapPopUp(window) && window.maskStatus == EnumMaskStatus.kNone);
    }
}
