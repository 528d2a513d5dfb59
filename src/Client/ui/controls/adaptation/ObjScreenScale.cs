namespace Client;

/// <summary>Enlarges its object on screens that are wider than the one it was made for.</summary>
public class ObjScreenScale : Component
{
    /// <summary>Left unset, the object only gets the safety margin.</summary>
    public Vector2 ReferenceResolution;

    private const float SafetyMargin = 1.1f;

    protected override void OnStart()
    {
        var isUnset = ReferenceResolution.Length() < 0.01f;
        var height = isUnset ? CoreUtils.uiManager?.GetCanvas().OrNull()?.ReferenceSize.Y ?? 0 : ReferenceResolution.Y;
        var (reference, screen) = (ReferenceResolution.X / height, (float)Screen.Width / Screen.Height);
        if (reference < screen)
            Object.LocalScale = new Vector3(reference == 0 ? SafetyMargin : screen / reference * SafetyMargin);
    }
}
