using Engine.UI;

namespace Client;

/// <summary>The masks behind windows.</summary>
/// <param name="windows">Those that are open.</param>
/// <param name="close">Runs for the window beside which the player has tapped.</param>
/// <param name="isTyping">Whether a press would first end an edit.</param>
internal sealed class WindowMasks(OpenWindows windows, Action<UIInfo> close, Func<bool> isTyping)
{
    private const float FadeSeconds = 0.12f;

    private static readonly Color s_maskColor = new(0, 0, 0, 0.7f);

    /// <summary>Over another window, whose title and buttons would else compete with those of the new one.</summary>
    private static readonly Color s_stackedMaskColor = new(0, 0, 0, 0.88f);

    public void Add(UIInfo uiInfo, SceneObject window)
    {
        if (uiInfo.maskStatus is EnumMaskStatus.kNone or EnumMaskStatus.KNoMaskTouchScale)
            return;

        if (uiInfo.maskObj.IsMissing())
            uiInfo.maskObj = Make(uiInfo, window);
        var coversWindow = windows.HasOther(uiInfo, other => other.info.layer == UILayer.WindowLayer || IsDark(other));
        uiInfo.maskObj.Get<Image>()?.Color = coversWindow ? s_stackedMaskColor : s_maskColor;
        uiInfo.maskObj.SetActive(window.Active);
        Fade(uiInfo, from: 0, to: 1);
    }

    /// <summary>The screen darkens and clears gently. Between two windows the masks swap at once, or the screen would flash.</summary>
    public void Fade(UIInfo uiInfo, float from, float to)
    {
        if (uiInfo.maskObj.OrNull()?.Get<CanvasGroup>() is not { } mask)
            return;

        Tween.KillAll(mask);
        var isAlone = !windows.HasOther(uiInfo, IsDark);
        mask.Alpha = isAlone ? from : 1;
        if (isAlone)
            Tween.Fade(mask, to, FadeSeconds);
    }

    /// <summary>Leaves one mask of the stack visible: that of the newest shown window that has one.</summary>
    public void ShowLast()
    {
        var newest = windows.Stack.FindLastIndex(window => window.maskObj.Exists() && window.IsActive);
        for (var i = newest; i >= 0; i--)
            windows.Stack[i].maskObj.OrNull()?.SetActive(i == newest);
    }

    private static bool IsDark(UIInfo uiInfo) => uiInfo.maskStatus is EnumMaskStatus.kOnlyShow or EnumMaskStatus.kTouchClose;

    private SceneObject Make(UIInfo uiInfo, SceneObject window)
    {
        var mask = new SceneObject($"{uiInfo.viewClass.Name}Mask", window.Parent) { Layer = Layers.Of("UI") };
        mask.SiblingIndex = window.SiblingIndex;
        mask.Add<RectTransform>().Stretch();
        if (IsDark(uiInfo))
        {
            mask.Add<Image>().Color = s_maskColor;
            mask.Add<CanvasGroup>();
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
