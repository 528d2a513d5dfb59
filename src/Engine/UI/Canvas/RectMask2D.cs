namespace Engine.UI;

/// <summary>Clips the drawing and the touches of everything below its object to its rectangle.</summary>
public class RectMask2D : UIComponent, IHitFilter
{
    public virtual bool AcceptsHit(Vector2 screenPoint, Camera? camera) => RectTransform.ContainsScreenPoint(screenPoint, camera);

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Canvas.SetDirtyAt(Object);
    }

    protected internal override void OnRectResized() => Canvas.SetDirtyAt(Object);
}
