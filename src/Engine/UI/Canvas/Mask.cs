namespace Engine.UI;

/// <summary>Shows what is below its object only where the object's graphic is not transparent. Touches end at its rectangle.</summary>
public class Mask : UIComponent, IHitFilter
{
    /// <summary>Whether the graphic that gives the shape is drawn too.</summary>
    public bool ShowGraphic
    {
        get;
        set
        {
            if (Change(ref field, value) && IsRunning)
                Canvas.SetDirtyAt(Object);
        }
    } = true;

    public virtual bool AcceptsHit(Vector2 screenPoint, Camera? camera) =>
        Object.FindEnabled<Graphic>() == null || RectTransform.ContainsScreenPoint(screenPoint, camera);

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Canvas.SetDirtyAt(Object);
    }
}
