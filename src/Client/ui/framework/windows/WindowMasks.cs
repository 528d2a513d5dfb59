using Engine.UI;

namespace Client;

/// <summary>The masks behind windows. The screen is as dark as the darkest of them makes it.</summary>
/// <param name="windows">Those that are open.</param>
/// <param name="close">Runs for the window beside which the player has tapped.</param>
/// <param name="isTyping">Whether a press would first end an edit.</param>
internal sealed class WindowMasks(OpenWindows windows, Action<UIInfo> close, Func<bool> isTyping)
{
    /// <summary>In which the screen darkens and clears.</summary>
    public const float FadeSeconds = 0.12f;

    private const float Darkness = 0.7f;

    /// <summary>Over another window, whose title and buttons would else compete with those of the new one.</summary>
    private const float StackedDarkness = 0.88f;

    /// <summary>The newest last.</summary>
    private readonly List<WindowMask> m_masks = [];

    public static bool IsMasked(UIInfo uiInfo) =>
        uiInfo.maskStatus is not (EnumMaskStatus.kNone or EnumMaskStatus.KNoMaskTouchScale);

    public void Add(UIInfo uiInfo, SceneObject window)
    {
        if (!IsMasked(uiInfo))
            return;

        if (uiInfo.maskObj.IsMissing())
            uiInfo.maskObj = Make(uiInfo, window);
        var mask = m_masks.Find(mask => mask.Object == uiInfo.maskObj) ?? new WindowMask(uiInfo, uiInfo.maskObj.Get<CanvasGroup>()!);
        m_masks.Remove(mask);
        m_masks.Add(mask);
        if (!IsDark(uiInfo))
            return;

        mask.Darkness = windows.HasOther(uiInfo, HasPicture) ? StackedDarkness : Darkness;

        // The mask of a pop-up that makes way lies above the window, and would darken that too.
        foreach (var other in m_masks)
        {
            if (other is { IsUp: false, Darkness: > 0 } && other.Layer > mask.Layer)
                mask.Share = Math.Max(mask.Share, other.Share);
        }
    }

    /// <summary>
    /// Masks come and go gently with their windows. But none goes before the next window has darkened or covered the screen.
    /// </summary>
    public void Update()
    {
        if (m_masks.Count == 0)
            return;

        var (light, step) = (1f, Time.UnscaledDelta / FadeSeconds);
        var isNextComing = windows.IsAnyLoading(IsDark)
            || windows.IsOnScreen(static window => window.gameView is { IsFullScreen: true, IsOpening: true });
        for (var i = m_masks.Count - 1; i >= 0; i--)
        {
            var mask = m_masks[i];
            if (mask.IsUp)
                mask.Share += mask.IsNew ? 0 : step;
            else if (!isNextComing)
                mask.Share -= step;

            isNextComing |= mask.IsDarkening;
            var rest = LightThrough(i);
            mask.Show(light, rest);
            light = rest;
            if (mask is { HasWindow: false, Share: 0 })
                Remove(mask);
        }
    }

    public void Clear()
    {
        while (m_masks is [.., var mask])
            Remove(mask);
    }

    private static bool IsDark(UIInfo uiInfo) => uiInfo.maskStatus is EnumMaskStatus.kOnlyShow or EnumMaskStatus.kTouchClose;

    private static bool HasPicture(UIInfo uiInfo) => uiInfo.info.layer == UILayer.WindowLayer || IsDark(uiInfo);

    /// <summary>Through this mask and the newer ones. The screen goes gradually from the darkness of one to that of the next.</summary>
    private float LightThrough(int oldest)
    {
        var light = 1f;
        for (var i = oldest; i < m_masks.Count; i++)
            light = m_masks[i].Dim(light);
        return light;
    }

    private void Remove(WindowMask mask)
    {
        m_masks.Remove(mask);
        mask.Object.Destroy();
    }

    private SceneObject Make(UIInfo uiInfo, SceneObject window)
    {
        var mask = new SceneObject($"{uiInfo.viewClass.Name}Mask", window.Parent) { Layer = Layers.Of("UI") };
        mask.SiblingIndex = window.SiblingIndex;
        mask.Add<RectTransform>().Stretch();
        mask.Add<CanvasGroup>().Alpha = 0;
        if (IsDark(uiInfo))
            mask.Add<Image>().Color = Color.Black;
        else
            mask.Add<Empty4Raycast>();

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
