using Engine.UI;

namespace Client;

// Whether the pointer is over the UI.
public sealed partial class InputManager
{
    // Masks that keep touches from the windows beneath them, but let them through to the map.
    private const string BlockingMask = "BLOCK_UI_ONLY";
    private const string BlockingMaskWithoutCollect = "BLOCK_UI_ONLY_WITHOUT_COLLECT";

    private readonly List<UIHit> m_uiHits = [];
    private HashSet<string> m_ignoreUITouchPanels = [];

    /// <summary>The last test found the pointer over the content of a window.</summary>
    private bool m_ignoreUITouched;

    public bool IsTouchedUI()
    {
        m_ignoreUITouched = false;
        if (IsBgActived)
            return false;
        if (EventDispatcher.Selected is { } selected)
            return IsOverUI(selected);
        return m_ignoreUITouched = IsOverWidget();
    }

    public bool IsOverWidget() => CastUI().Exists(hit => hit.Object?.Get<InputHandler>() == null);

    public bool IsTouchUIGiven(IEnumerable<SceneObject?> objects) =>
        CastUI().Exists(hit => hit.Object != null && objects.Contains(hit.Object));

    public void SetIgnoreUITouchPanels(string[] panelNames) => m_ignoreUITouchPanels = [.. panelNames];

    private bool IsOverUI(SceneObject selected)
    {
        if (Canvas.Above(selected) == null)
            return false;
        if (selected.Name.StartsWith(BlockingMask, StringComparison.Ordinal))
            return !MaskLetsThrough(selected.Name == BlockingMaskWithoutCollect ? BlockingMaskWithoutCollect : BlockingMask);

        for (var panel = selected; panel != null && !m_ignoreUITouched; panel = panel.Parent)
            m_ignoreUITouched = m_ignoreUITouchPanels.Contains(panel.Name);
        return !m_ignoreUITouched;
    }

    // The catcher lies beneath everything, so counting it would never leave the mask as the only hit.
    private bool MaskLetsThrough(string mask) =>
        CastUI().Where(hit => hit.Object!.Get<InputHandler>() == null).Select(hit => hit.Object!.Name).ToArray() switch
        {
            [var only] => only.StartsWith(mask, StringComparison.Ordinal),
            ["FTEButton", BlockingMaskWithoutCollect, "Dovrin_PopUp_Res" or "Dovrin_PopUp_CDPopUp2"] => mask == BlockingMaskWithoutCollect,
            _ => false,
        };

    private List<UIHit> CastUI()
    {
        m_uiHits.Clear();
        UIRaycast.All(Input.PointerPosition, m_uiHits);
        return m_uiHits;
    }
}
