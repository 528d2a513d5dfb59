using Engine.UI;

namespace Client;

/// <summary>The masks behind windows.</summary>
/// <param name="windows">Those that are open.</param>
/// <param name="close">Runs for the window beside which the player has tapped.</param>
/// <param name="isTyping">Whether a press would first end an edit.</param>
internal sealed class WindowMasks(OpenWindows windows, Action<UIInfo> close, Func<bool> isTyping)
{
    public const float FadeSeconds = 0.12f;

    private static readonly Color s_maskColor = new(0, 0, 0, 0.7f);

    /// <summary>Over another window, whose title and buttons would else compete with those of the new one.</summary>
    private static readonly Color s_stackedMaskColor = new(0, 0, 0, 0.88f);

    /// <summary>All dark masks, the newest last. That of a window that has gone stays until it has cleared.</summary>
    private readonly List<(UIInfo Window, CanvasGroup Mask)> m_dark = [];

    public void Add(UIInfo uiInfo, SceneObject window)
    {
        if (uiInfo.maskStatus is EnumMaskStatus.kNone or EnumMaskStatus.KNoMaskTouchScale)
            return;

        if (uiInfo.maskObj.IsMissing())
            uiInfo.maskObj = Make(uiInfo, window);
        if (uiInfo.maskObj.Get<CanvasGroup>() is { } mask)
        {
            m_dark.RemoveAll(dark => dark.Mask == mask);
            m_dark.Add((uiInfo, mask));
        }

        var coversWindow = windows.HasOther(uiInfo, other => other.info.layer == UILayer.WindowLayer || IsDark(other));
        uiInfo.maskObj.Get<Image>()?.Color = coversWindow ? s_stackedMaskColor : s_maskColor;
        SetShown(uiInfo.maskObj, window.Active);
    }

    /// <summary>Shows one mask of the stack: that of the newest shown window that has one. The others clear.</summary>
    public void ShowLast()
    {
        var newest = Newest;
        foreach (var window in windows.Stack)
        {
            if (window.maskObj.Exists() && !window.IsClosing)
                SetShown(window.maskObj, window == newest);
        }
    }

    public void Hide(UIInfo uiInfo)
    {
        if (uiInfo.maskObj.Exists())
            SetShown(uiInfo.maskObj, false);
    }

    /// <summary>Lets the mask of a window that goes clear by itself.</summary>
    public void Release(UIInfo uiInfo)
    {
        if (uiInfo.maskObj.OrNull()?.Get<CanvasGroup>() is not { } mask)
            return;

        mask.BlocksRaycasts = false;
        uiInfo.maskObj = null;
    }

    /// <summary>
    /// The screen darkens and clears gently, and is as dark all the way from one window to the next. Where a window goes without a clip
    /// and none follows, its mask goes with it.
    /// </summary>
    public void Update()
    {
        if (m_dark.Count == 0)
            return;

        var (newest, isNextLoading) = (Newest, windows.IsAnyLoading(IsDark));
        var isNextOpening = windows.Stack.Exists(window => window is { IsActive: true, gameView: { IsFullScreen: true, IsOpening: true } });
        var (isCovered, isCut) = (false, false);
        for (var i = m_dark.Count - 1; i >= 0; i--)
        {
            var (window, mask) = m_dark[i];
            if (mask.IsMissing())
            {
                m_dark.RemoveAt(i);
                continue;
            }

            var hasGone = window.maskObj != mask.Object;
            var isOut = hasGone || !window.IsActive;
            var isWanted = isOut || window.IsClosing ? isNextLoading && mask.Alpha > 0 : window == newest;
            isCut |= isOut && mask.Alpha > 0 && !isWanted && !isCovered && !isNextOpening;
            if (isCut)
                mask.Alpha = isWanted ? 1 : 0;
            else
                Step(mask, isWanted, isCovered);

            isCovered |= mask.Alpha > 0;
            if (mask.Alpha > 0 || isWanted)
                continue;
            if (hasGone)
                mask.Object.Destroy();
            else if (!window.IsClosing)
                mask.Object.SetActive(false);
        }
    }

    private UIInfo? Newest =>
        windows.Stack.FindLast(window => window.maskObj.Exists() && window is { IsActive: true, IsClosing: false });

    private static bool IsDark(UIInfo uiInfo) => uiInfo.maskStatus is EnumMaskStatus.kOnlyShow or EnumMaskStatus.kTouchClose;

    private static void SetShown(SceneObject maskObj, bool isShown)
    {
        if (maskObj.Get<CanvasGroup>() is not { } mask)
        {
            maskObj.SetActive(isShown);
            return;
        }

        mask.BlocksRaycasts = isShown;
        if (!isShown || maskObj.Active)
            return;

        mask.Alpha = 0;
        maskObj.SetActive(true);
    }

    /// <summary>One beneath another goes late and comes early, so that the screen stays about as dark while they change over.</summary>
    private static void Step(CanvasGroup mask, bool isWanted, bool isCovered)
    {
        var step = Time.UnscaledDelta / FadeSeconds * (isWanted ? 1 : -1);
        mask.Alpha = isCovered
            ? 1 - MathF.Pow(1 - Math.Clamp(1 - MathF.Sqrt(1 - mask.Alpha) + step, 0, 1), 2)
            : Math.Clamp(mask.Alpha + step, 0, 1);
    }

    private SceneObject Make(UIInfo uiInfo, SceneObject window)
    {
        var mask = new SceneObject($"{uiInfo.viewClass.Name}Mask", window.Parent) { Layer = Layers.Of("UI") };
        mask.SiblingIndex = window.SiblingIndex;
        mask.Add<RectTransform>().Stretch();
        if (IsDark(uiInfo))
        {
            mask.Add<Image>().Color = s_maskColor;
            mask.Add<CanvasGroup>().Alpha = 0;
        }
        else
        {
            mask.Add<Empty4Raycast>();
        }

        if (uiInfo.maskStatus is EnumMaskStatus.kTouchClose or EnumMaskStatus.kTouchCloseAlpha)
            CloseOnTap(uiInfo, mask);

        return mask;
    }

    /// <summary>A tap that ends an edit, or takes away a hint or a menu, leaves the window itself open, and so does the next in haste.</summary>
    private void CloseOnTap(UIInfo uiInfo, SceneObject mask)
    {
        var isSpent = false;
        mask.Add(new UIClickListener
        {
            AutoPlaySound = false,
            onPointerDown = _ => isSpent = isTyping() || FuncGuideProxy.IsFuncGuiding
                || UI.s_helpTip is { IsActive: true, IsClosing: false } || uiInfo.gameView?.HasMenu?.Invoke() == true,
        });
        var button = mask.Add(new Button { ShowsState = false });
        button.Clicked.AddListener(() =>
        {
            if (isSpent)
                button.StandsFor = new object();
            else
                close(uiInfo);
        });
    }
}
