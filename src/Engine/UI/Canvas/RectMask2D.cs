namespace Engine.UI;

/// <summary>Clips the drawing and the touches of everything below its object to its rectangle.</summary>
public class RectMask2D : UIComponent, IHitFilter
{
    /// <summary>How far inside the rectangle's sides, and its top and bottom, the drawing ends. Touches ignore it.</summary>
    public Vector2 Inset
    {
        get;
        set
        {
            field = value;
            Canvas.SetDirtyAt(Object);
        }
    }

    internal Rect ClipRect
    {
        get
        {
            var rect = RectTransform.Rect;
            return new Rect(rect.X + Inset.X, rect.Y + Inset.Y, rect.Width - 2 * Inset.X, rect.Height - 2 * Inset.Y);
        }
    }

    public virtual bool AcceptsHit(Vector2 screenPoint, Camera? camera) => RectTransform.ContainsScreenPoint(screenPoint, camera);

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Canvas.SetDirtyAt(Object);
    }

    protected internal override void OnRectResized() => Canvas.SetDirtyAt(Object);
}
