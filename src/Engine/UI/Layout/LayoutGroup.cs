namespace Engine.UI;

/// <summary>Base of the components that place the shown children of their object.</summary>
public abstract class LayoutGroup : LayoutComponent, ILayoutItem, ILayoutArranger
{
    private LayoutSize _width;
    private LayoutSize _height;

    /// <summary>Whether all groups stand as in a mirror: their rows begin at the right, for languages that are read so.</summary>
    public static bool IsMirrored { get; set; }

    /// <summary>Free space inside the rectangle's edges: left, bottom, right, top.</summary>
    public Vector4 Padding { get; set => SetLayoutValue(ref field, value); }

    public Alignment ChildAlignment { get; set => SetLayoutValue(ref field, value); }

    public LayoutSize Measure(Axis axis) => axis == Axis.Horizontal ? _width : _height;

    public void MeasureChildren(Axis axis)
    {
        using var lease = RentChildren(out var children);
        var content = MeasureContent(children, axis);
        var padding = PaddingAlong(axis);
        ref var size = ref axis == Axis.Horizontal ? ref _width : ref _height;
        size = new LayoutSize(content.Min + padding, content.Preferred + padding, content.Flexible);
    }

    public void Arrange(Axis axis)
    {
        using var lease = RentChildren(out var children);
        ArrangeContent(children, axis);
    }

    /// <summary>The size that the children need together, without the padding.</summary>
    protected abstract LayoutSize MeasureContent(List<RectTransform> children, Axis axis);

    protected abstract void ArrangeContent(List<RectTransform> children, Axis axis);

    protected internal override void OnRectResized() => SetLayoutDirty();

    protected float PaddingAlong(Axis axis) => axis == Axis.Horizontal ? Padding.X + Padding.Z : Padding.Y + Padding.W;

    protected float InnerSize(Axis axis) => RectTransform.Size[(int)axis] - PaddingAlong(axis);

    /// <summary>Where content of this length starts, counted from the left or top edge.</summary>
    protected float AlignedStart(Axis axis, float length) =>
        (axis == Axis.Horizontal ? Padding.X : Padding.W) + (InnerSize(axis) - length) * ChildAlignment.Fraction(axis);

    /// <summary>Sizes a child along the axis and puts it <paramref name="start"/> from the left or top edge.</summary>
    protected void Place(RectTransform child, Axis axis, float start, float length)
    {
        if (IsMirrored && axis == Axis.Horizontal)
            start = RectTransform.Size.X - start - length;
        var size = child.Size;
        var position = child.AnchoredPosition;
        size[(int)axis] = length;
        position[(int)axis] = axis == Axis.Horizontal ? start + length * child.Pivot.X : -start - length * (1 - child.Pivot.Y);
        child.Set(Vector2.UnitY, Vector2.UnitY, position, size);
    }

    private PooledList<RectTransform> RentChildren(out List<RectTransform> children)
    {
        var lease = PooledList.Rent(out children);
        foreach (var child in Object.ChildSpan)
        {
            if (child.Active && child.Rect() is { } rect && child.FindEnabled<LayoutElement>() is not { IgnoreLayout: true })
                children.Add(rect);
        }
        return lease;
    }
}
