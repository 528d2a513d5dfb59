namespace Client;

/// <summary>Buttons whose only task is to open a window.</summary>
public static class WindowLinks
{
    /// <summary>False for a window that is only planned: the button then neither reacts nor sounds.</summary>
    public static bool LeadTo(this GameButton button, UIInfo window, object? data = null)
    {
        button.Enabled = !window.IsPlanned;
        button.AddClickEvent(() => CoreUtils.uiManager.ShowUI(window, data: data));
        return button.Enabled;
    }
}
