using Engine.UI;

namespace Client;

// The masks behind windows.
public sealed partial class UIManager
{
    private const float MaskFadeSeconds = 0.12f;

    private static readonly Color s_maskColor = new(0, 0, 0, 0.7f);

    /// <summary>Over another window, whose title and buttons would else compete with those of the new one.</summary>
    private static readonly Color s_stackedMaskColor = new(0, 0, 0, 0.88f);

    private static bool HasDarkMask(UIInfo uiInfo) => uiInfo.maskStatus is EnumMaskStatus.kOnlyShow or EnumMaskStatus.kTouchClose;

    private void AddMask(UIInfo uiInfo, SceneObject window)
    {
        if (uiInfo.maskStatus is EnumMaskStatus.kNone or EnumMaskStatus.KNoMaskTouchScale)
            return;

        if (uiInfo.maskObj.IsMissing())
            uiInfo.maskObj = MakeMask(uiInfo, window);
        uiInfo.maskObj.Get<Image>()?.Color = CoversWindow(uiInfo) ? s_stackedMaskColor : s_maskColor;
        uiInfo.maskObj.SetActive(window.Active);
        FadeMask(uiInfo, from: 0, to: 1);
    }

    private bool CoversWindow(UIInfo uiInfo) => m_uiStack.Exists(other =>
        other != uiInfo && other is { IsActive: true, IsClosing: false } && (other.info.layer == UILayer.WindowLayer || HasDarkMask(other)));

    /// <summary>The screen darkens and clears gently. Between two windows the masks swap at once, or the screen would flash.</summary>
    private void FadeMask(UIInfo uiInfo, float from, float to)
    {
        if (uiInfo.maskObj.OrNull()?.Get<CanvasGroup>() is not { } mask)
            return;

        Tween.KillAll(mask);
        var isAlone = !m_uiStack.Exists(other => other != uiInfo && other is { IsActive: true, IsClosing: false } && HasDarkMask(other));
        mask.Alpha = isAlone ? from : 1;
        if (isAlone)
            Tween.Fade(mask, to, MaskFadeSeconds);
    }

    private SceneObject MakeMask(UIInfo uiInfo, SceneObject window)
    {
        var mask = new SceneObject($"{uiInfo.viewClass.Name}Mask", window.Parent) { Layer = Layers.Of("UI") };
        mask.SiblingIndex = window.SiblingIndex;
        mask.Add<RectTransform>().Stretch();
        if (HasDarkMask(uiInfo))
        {
            mask.Add<Image>().Color = s_maskColor;
            mask.Add<CanvasGroup>();
        }
        else
        {
            mask.Add<Empty4Raycast>();
        }

        if (uiInfo.maskStatus is EnumMaskStatus.kTouchClose or EnumMaskStatus.kTouchCloseAlpha)
            mask.Add(new Button { ShowsState = false }).Clicked.AddListener(() => CloseUI(uiInfo));
        return mask;
    }

    /// <summary>Leaves one mask of the stack visible: that of the newest shown window that has one.</summary>
    private void ShowLastMask()
    {
        var newest = m_uiStack.FindLastIndex(window => window.maskObj.Exists() && window.IsActive);
        for (var i = newest; i >= 0; i--)
            m_uiStack[i].maskObj.OrNull()?.SetActive(i == newest);
    }
}
