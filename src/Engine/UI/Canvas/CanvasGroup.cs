namespace Engine.UI;

/// <summary>An opacity group: fades, disables or lets touches through everything at and below its object. Groups multiply.</summary>
public class CanvasGroup : UIComponent
{
    public float Alpha
    {
        get;
        set
        {
            if (Change(ref field, Math.Clamp(value, 0, 1)) && IsRunning)
                Canvas.SetDirtyAt(Object);
        }
    } = 1;

    public bool Interactable
    {
        get;
        set
        {
            if (Change(ref field, value) && IsRunning)
                RefreshControls();
        }
    } = true;

    /// <summary>False lets the pointer through to what lies beneath.</summary>
    public bool BlocksRaycasts { get; set; } = true;

    internal static bool AllowsInput(SceneObject? start) =>
        start == null || (start.FindEnabled<CanvasGroup>() is not { Interactable: false } && AllowsInput(start.Parent));

    /// <param name="start">What the groups fade.</param>
    /// <param name="top">Groups above it are left out; null counts all.</param>
    public static float AlphaAt(SceneObject? start, SceneObject? top = null) =>
        start == null ? 1 : (start.FindEnabled<CanvasGroup>()?.Alpha ?? 1) * (start == top ? 1 : AlphaAt(start.Parent, top));

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Canvas.SetDirtyAt(Object);
        if (!Interactable)
            RefreshControls();
    }

    private void RefreshControls()
    {
        using var lease = PooledList.Rent(out List<Selectable> controls);
        foreach (var control in Object.GetAllInChildren(includeInactive: false, controls))
            control.RefreshLook();
    }
}
