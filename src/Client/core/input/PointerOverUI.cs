using Engine.UI;

namespace Client;

/// <summary>Whether the pointer is over the UI.</summary>
internal sealed class PointerOverUI
{
    // Masks that keep touches from the windows beneath them, but let them through to the map.
    private const string BlockingMask = "BLOCK_UI_ONLY";
    private const string BlockingMaskWithoutCollect = "BLOCK_UI_ONLY_WITHOUT_COLLECT";

    private readonly List<UIHit> m_uiHits = [];
    private HashSet<string> m_ignoredPanels = [];

    /// <summary>The last test found the pointer over the content of a window.</summary>
    public bool IsOverContent { get; private set; }

    public bool Test()
    {
        IsOverContent = false;
        if (InputManager.IsBgActived)
            return false;
        if (EventDispatcher.Selected is { } selected)
            return IsOverUI(selected);
        return IsOverContent = IsOverWidget();
    }

    public bool IsOverWidget() => CastUI().Exists(hit => hit.Object?.Get<InputHandler>() == null);

    public bool IsOver(IEnumerable<SceneObject?> objects) =>
        CastUI().Exists(hit => hit.Object != null && objects.Contains(hit.Object));

    public void Ignore(string[] panelNames) => m_ignoredPanels = [.. panelNames];

    private bool IsOverUI(SceneObject selected)
    {
        if (Canvas.Above(selected) == null)
            return false;
        if (selected.Name.StartsWith(BlockingMask, StringComparison.Ordinal))
            return !MaskLetsThrough(selected.Name == BlockingMaskWithoutCollect ? BlockingMaskWithoutCollect : BlockingMask);

        for (var panel = selected; panel != null && !IsOverContent; panel = panel.Parent)
            IsOverContent = m_ignoredPanels.Contains(panel.Name);
        return !IsOverContent;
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
