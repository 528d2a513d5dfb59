namespace Engine.UI;

/// <summary>Which measured size a fitter gives its rectangle along an axis.</summary>
public enum SizeFit
{
    None,
    Min,
    Preferred,
}

/// <summary>Sizes its rectangle to what the text, picture or layout group on the same object asks for.</summary>
public class ContentSizeFitter : LayoutComponent, ILayoutFitter
{
    public SizeFit HorizontalFit { get; set => SetLayoutValue(ref field, value); }
    public SizeFit VerticalFit { get; set => SetLayoutValue(ref field, value); }

    public virtual void Fit(Axis axis)
    {
        var fit = axis == Axis.Horizontal ? HorizontalFit : VerticalFit;
        if (fit == SizeFit.None)
            return;
        var size = LayoutPass.Measure(RectTransform, axis);
        RectTransform.SetSize(axis, fit == SizeFit.Min ? size.Min : size.Preferred);
    }

    protected internal override void OnRectResized() => SetLayoutDirty();
}
