using Engine.UI;

namespace Client;

/// <summary>The module that owns every window on screen. This file holds the UI root, the queries and the frame loop.</summary>
public sealed partial class UIManager : Module, IUIManager
{
    private const string RootName = "UIRoot";

    private readonly Dictionary<UILayer, RectTransform> m_layers = [];

    /// <summary>The stacked windows, oldest first.</summary>
    private readonly List<UIInfo> m_uiStack = [];

    /// <summary>Every window that is loaded or loading, by view class.</summary>
    private readonly OrderedDictionary<Type, UIInfo> m_uiCache = [];

    private readonly List<UIInfo>[] m_layerStacks = [.. Enum.GetValues<UILayer>().Select(_ => new List<UIInfo>())];
    private readonly Dictionary<int, UIInfo> m_uiIdDic = [];
    private readonly List<UIPopValue> m_uiPopStack = [];

    private SceneObject m_uiRoot = null!;
    private Canvas m_canvas = null!;
    private Camera m_uicamera = null!;
    private RawImage? m_backgroundRT;
    private OnShowUI? m_onShowUIEvent;
    private OnHideUI? m_onHideUIEvent;
    private OnCloseUI? m_onCloseUIEvent;
    private Action? m_gameExit;
    private bool m_hasPopView;
    private bool m_isGuideStatus;
    private Action? m_uiUpdateAction;
    private Action? m_uiWillUpdateAction;
    private Action? m_uiLateUpdateAction;
    private Action? m_uiWillLateUpdateAction;
    private Func<UIInfo, Action?, object?, bool>? m_checkIsLoadingWait;
    private bool m_wasTyping;

    public IReadOnlyDictionary<int, UIInfo> currentExistUI => m_uiIdDic;

    /// <summary>The stacked windows, oldest first.</summary>
    public IReadOnlyList<UIInfo> Stack => m_uiStack;

    public override void Init()
    {
        InitUIRoot();
        OnInitialized();
    }

    public override void Update()
    {
        if (Input.KeyPressed(Key.Escape) && !m_wasTyping && !AnswerBackKey())
            return;

        Guard.Each(m_uiUpdateAction);
        m_uiUpdateAction += m_uiWillUpdateAction;
        m_uiWillUpdateAction = null;
    }

    public override void LateUpdate()
    {
        Guard.Each(m_uiLateUpdateAction);
        m_uiLateUpdateAction += m_uiWillLateUpdateAction;
        m_uiWillLateUpdateAction = null;

        // An input field gets Escape before the modules do and ends its edit with it; that press must not close the window too.
        m_wasTyping = Input.TextEntry;
    }

    public override void Shut()
    {
        m_uiUpdateAction = m_uiWillUpdateAction = m_uiLateUpdateAction = m_uiWillLateUpdateAction = null;
        CloseAll(isForceClose: true, returnToLogin: true);
        base.Shut();
    }

    public bool ExistUI(UIInfo uiInfo) => m_uiCache.GetValueOrDefault(uiInfo.viewClass) == uiInfo;

    public bool ExistUI(int uiId) => m_uiIdDic.ContainsKey(uiId);

    public UIInfo? GetUI(int uiId) => m_uiIdDic.GetValueOrDefault(uiId);

    public int LayerCount(UILayer uiLayer)
    {
        var count = 0;
        foreach (var window in m_layerStacks[(int)uiLayer])
            count += m_infoList.Contains(window) ? 0 : 1;
        return count;
    }

    public int LayerActiveViewCount(UILayer layer)
    {
        var count = 0;
        foreach (var (_, window) in m_uiCache)
            count += window.IsActive && window.info.layer == layer ? 1 : 0;
        return count;
    }

    public bool IsOnScreen(Func<UIInfo, bool> kind)
    {
        foreach (var (_, window) in m_uiCache)
        {
            if (window.IsActive && kind(window))
                return true;
        }

        return false;
    }

    public Canvas GetCanvas() => m_canvas;

    public Camera GetUICamera() => m_uicamera;

    public RawImage? GetBackgroundRT() => m_backgroundRT;

    public RectTransform GetUILayer(int layerIndex) => m_layers.GetValueOrDefault((UILayer)layerIndex) ?? m_canvas.RectTransform;

    public bool IsHasPopView() => m_hasPopView;

    public void SetExitGame(Action? action) => m_gameExit = action;

    public void SetGuideStatus(bool isGuide) => m_isGuideStatus = isGuide;

    public void AddUIPopStack(UIPopValue ui) => m_uiPopStack.Add(ui);

    public void RemoveUIPopStack(UIPopValue ui) => m_uiPopStack.Remove(ui);

    public void ClearUIPopStack() => m_uiPopStack.Clear();

    public void AddShowUIListener(OnShowUI listener) => m_onShowUIEvent += listener;

    public void RemoveShowUIListener(OnShowUI listener) => m_onShowUIEvent -= listener;

    public void AddHideUIListener(OnHideUI listener) => m_onHideUIEvent += listener;

    public void RemoveHideUIListener(OnHideUI listener) => m_onHideUIEvent -= listener;

    public void AddCloseUIListener(OnCloseUI listener) => m_onCloseUIEvent += listener;

    public void RemoveCloseUIListener(OnCloseUI listener) => m_onCloseUIEvent -= listener;

    public void AddUIUpdateAction(Action action) => m_uiWillUpdateAction += action;

    public void RemoveUIUpdateAction(Action action)
    {
        m_uiUpdateAction -= action;
        m_uiWillUpdateAction -= action;
    }

    public void AddUILateUpdateAction(Action action) => m_uiWillLateUpdateAction += action;

    public void RemoveUILateUpdateAction(Action action)
    {
        m_uiLateUpdateAction -= action;
        m_uiWillLateUpdateAction -= action;
    }

    public bool PopLastWindowView()
    {
        // A window that is on its way out no longer takes the key from the one beneath.
        if (m_uiStack.FindLast(open => !open.IsClosing) is not { } newest)
            return false;

        if (Keeps(newest))
            return true;

        // A part of the main screen can appear while a window is open, as the switch of the simple mode does, and lies beneath it.
        // A hint that points into a window lies above it, and stays open unseen once the player has turned away.
        var window = newest.info.layer is UILayer.FullViewMenuLayer or UILayer.GuideLayer ? m_uiStack.FindLast(IsWindow) : newest;
        if (window == null || !IsWindow(window))
            return false;

        if (window == newest || !Keeps(window))
            CloseUI(window, IsForceClose: true);

        return true;

        // A window that is still loading cannot refuse yet, and whoever waits for its answer would wait for ever.
        bool Keeps(UIInfo open) => IsLoading(open) || !open.CanAndroidBack || (open.gameView.Exists() && open.gameView.OnMenuBack());

        static bool IsWindow(UIInfo open) => open.info.layer is UILayer.WindowLayer or UILayer.WindowPopLayer or UILayer.TipLayer;
    }

    /// <returns>Whether the key got as far as the windows.</returns>
    private bool AnswerBackKey()
    {
        // The spinner of a reconnect takes every touch, so a question that the key brought up could not be answered.
        if (m_isGuideStatus || ExistUI(UI.s_reConnecting))
            return false;

        if (m_uiPopStack is [.., var entry])
        {
            if (entry.InvokePopMethod())
                m_uiPopStack.Remove(entry);
            return false;
        }

        if (!PopLastWindowView())
            m_gameExit?.Invoke();
        return true;
    }

    private void InitUIRoot()
    {
        Log.Info($"UIManager InitUIRoot{Time.RealNow:0.###}");
        m_uiRoot = Scene.Find(RootName) ?? MakeUIRoot();
        m_canvas = m_uiRoot.Get<Canvas>()!;
        m_uicamera = m_uiRoot.GetInChildren<Camera>()!;
        m_backgroundRT = m_uiRoot.Find("background_RT")?.Get<RawImage>();
        foreach (var layer in Enum.GetValues<UILayer>())
        {
            if (m_uiRoot.Find($"Container/{layer}")?.Rect() is { } rect)
            {
                m_layers[layer] = rect;
                continue;
            }

            Log.Error($"Can not find layer transform {layer}");
            Log.Info($"error layer {layer}");
        }

        EventDispatcher.DragThreshold = (int)MathF.Ceiling(Screen.Dpi / 10);
    }

    private static SceneObject MakeUIRoot()
    {
        Log.Warning("你必须要把UIManager/Resources的预制体放到场景或者参考此预制体在场景创建一份！");
        var root = CoreUtils.assetService.Instantiate(Assets.Require<SceneObject>(RootName));
        root.Name = RootName;
        return root;
    }

    private SceneObject? GetLayerByIndex(UILayer layer)
    {
        if (m_layers.TryGetValue(layer, out var rect))
            return rect.Object;

        Log.Error($"Error layer index {(int)layer}");
        return null;
    }

    private static bool CountsAsPopView(UIInfo window) => window.isJumpPopCheck && window.info.layer > UILayer.FullViewMenuLayer;

    private void SetPopViewStatus(UIInfo uiInfo) => m_hasPopView |= CountsAsPopView(uiInfo) || uiInfo.assetName == "UI_Pop_ScoutSelect";

    private void UpdatePopViewStatus() => m_hasPopView = m_uiStack.Exists(window => window.IsActive && CountsAsPopView(window));
}
