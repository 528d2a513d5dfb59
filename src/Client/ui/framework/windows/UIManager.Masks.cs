using Engine.UI;

namespace Client;

// The masks behind windows.
public sealed partial class UIManager
{
    private static readonly Color s_maskColor = new(0, 0, 0, 0.7f);

    private void AddMask(UIInfo uiInfo, SceneObject window)
    {
        if (uiInfo.maskStatus is EnumMaskStatus.kNone or EnumMaskStatus.KNoMaskTouchScale)
            return;

        if (uiInfo.maskObj.IsMissing())
            uiInfo.maskObj = MakeMask(uiInfo, window);
        uiInfo.maskObj.SetActive(window.Active);
    }

    private SceneObject MakeMask(UIInfo uiInfo, SceneObject window)
    {
        var mask = new SceneObject($"{uiInfo.viewClass.Name}Mask", window.Parent) { Layer = Layers.Of("UI") };
        mask.SiblingIndex = window.SiblingIndex;
        mask.Add<RectTransform>().Stretch();
        if (uiInfo.maskStatus is EnumMaskStatus.kOnlyShow or EnumMaskStatus.kTouchClose)
            mask.Add<Image>().Color = s_maskColor;
        else
            mask.Add<Empty4Raycast>();

        if (uiInfo.maskStatus is EnumMaskStatus.kTouchClose or EnumMaskStatus.kTouchCloseAlpha)
            mask.Add(new Button { ShowsState = false }).Clicked.AddListener(() => CloseUI(uiInfo));
        return mask;
    }

    /// <summary>Leaves one mask of the stack visible: that of the newest shown window that has one.</summary>
    private void ShowLastMask()
    {
        var newest = uiStack.FindLastIndex(window => window.maskObj.Exists() && window.IsActive);
        for (var i = newest; i >= 0; i--)
            uiStack[i].maskObj.OrNull()?.SetActive(i == newest);
    }
}
