namespace Engine.UI;

/// <summary>
/// A rectangle placed relative to the rectangle of its object's parent. It keeps the object's local x and y in step with the
/// anchored position, whichever of the two is set; z, rotation and scale stay the object's own.
/// </summary>
public sealed partial class RectTransform : Component, ITransformWatcher
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100);
    private Rect? _announced;
    private bool _isPlacing;

    static RectTransform() => UIRebuilder.Install();

    /// <summary>The lower left anchor as a share of the parent's rectangle.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Set(value, _anchorMax, _anchoredPosition, _sizeDelta); }

    public Vector2 AnchorMax { get => _anchorMax; set => Set(_anchorMin, value, _anchoredPosition, _sizeDelta); }

    /// <summary>The point that the object's position, rotation and scale refer to, as a share of the rectangle.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            Place();
        }
    }

    /// <summary>The pivot's distance from the point that it would have between the anchors.</summary>
    public Vector2 AnchoredPosition { get => _anchoredPosition; set => Set(_anchorMin, _anchorMax, value, _sizeDelta); }

    /// <summary>Moves the object away from its anchored position, for an effect that must not fight with a layout over that.</summary>
    public Vector2 Shift
    {
        get;
        set
        {
            field = value;
            Place();
        }
    }

    /// <summary>The size minus the distance between the anchors.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Set(_anchorMin, _anchorMax, _anchoredPosition, value); }

    /// <summary>The lower left corner's distance from its anchor. Setting it leaves the other corner where it is.</summary>
    public Vector2 OffsetMin { get => _anchoredPosition - _sizeDelta * _pivot; set => SetOffsets(value, OffsetMax); }

    /// <summary>The upper right corner's distance from its anchor.</summary>
    public Vector2 OffsetMax { get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot); set => SetOffsets(OffsetMin, value); }

    /// <summary>Width and height, whatever the anchors. Right at any time, in hidden objects and templates too.</summary>
    public Vector2 Size { get => _sizeDelta + AnchorSpan; set => SizeDelta = value - AnchorSpan; }

    public float Width { get => Size.X; set => SetSize(Axis.Horizontal, value); }

    public float Height { get => Size.Y; set => SetSize(Axis.Vertical, value); }

    /// <summary>The rectangle in the object's own coordinates, whose origin is the pivot.</summary>
    public Rect Rect
    {
        get
        {
            var size = Size;
            return new Rect(-size * _pivot, size);
        }
    }

    public RectTransform? ParentRect => Object?.Parent?.Rect();

    internal bool IsLayoutQueued { get; set; }

    /// <summary>The canvas whose mesh depends on where this rectangle is.</summary>
    internal Canvas? DrawnBy { get; set; }

    private Vector2 AnchorSpan => _anchorMin != _anchorMax && ParentRect is { } parent ? parent.Size * (_anchorMax - _anchorMin) : default;

    private Vector2 AnchorPoint =>
        ParentRect is { } parent ? parent.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot) : default;

    /// <summary>Sets several values with one update of the children.</summary>
    public void Set(Vector2 anchorMin, Vector2 anchorMax, Vector2 anchoredPosition, Vector2 sizeDelta)
    {
        if (anchorMin == _anchorMin && anchorMax == _anchorMax && anchoredPosition == _anchoredPosition && sizeDelta == _sizeDelta)
            return;
        (_anchorMin, _anchorMax, _anchoredPosition, _sizeDelta) = (anchorMin, anchorMax, anchoredPosition, sizeDelta);
        Place();
    }

    public void SetSize(Axis axis, float size) => SizeDelta = _sizeDelta.WithElement((int)axis, size - AnchorSpan[(int)axis]);

    /// <summary>Makes it cover its parent's rectangle.</summary>
    public void Stretch() => Set(Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);

    /// <summary>Swaps left and right in anchors, pivot and position, for right-to-left reading. Twice changes nothing.</summary>
    public void Mirror()
    {
        (_anchorMin.X, _anchorMax.X) = (1 - _anchorMax.X, 1 - _anchorMin.X);
        _pivot.X = 1 - _pivot.X;
        _anchoredPosition.X = -_anchoredPosition.X;
        Place();
    }

    void ITransformWatcher.LocalChanged()
    {
        // The parking place is no position to come back to.
        if (!_isPlacing && !Object.IsParked)
            FollowObject();
    }

    void ITransformWatcher.WorldInvalidated() => DrawnBy?.SetDirty();

    internal override void OnAttached()
    {
        Object.Watcher = this;
        if (_anchoredPosition == Vector2.Zero && Object.LocalPosition.AsVector2() != Vector2.Zero)
            FollowObject();
    }

    protected override void OnCreate() => Place();

    protected override void OnRunningChanged()
    {
        if (IsDestroyed && Object.Watcher == this)
            Object.Watcher = null;
        LayoutPass.MarkDirtyInParent(this);
    }

    protected internal override void OnParentChanged()
    {
        Place();
        if (IsRunning)
            Object.TellAncestryChanged();
    }

    protected internal override void OnChildrenChanged()
    {
        if (Object.FindEnabled<ILayoutArranger>() != null)
            LayoutPass.MarkDirty(this);
        Canvas.SetDirtyAt(Object);
    }

    private void SetOffsets(Vector2 min, Vector2 max) => Set(_anchorMin, _anchorMax, min + (max - min) * _pivot, max - min);

    /// <summary>Takes over the object's position only where it differs: scaling must not round the anchored position.</summary>
    private void FollowObject()
    {
        var anchor = AnchorPoint + Shift;
        for (var axis = 0; axis < 2; axis++)
        {
            if (Object.LocalPosition[axis] != anchor[axis] + _anchoredPosition[axis])
                _anchoredPosition[axis] = Object.LocalPosition[axis] - anchor[axis];
        }
    }

    private void Place()
    {
        if (Object == null)
            return;
        _isPlacing = true;
        Object.LocalPosition = new Vector3(AnchorPoint + Shift + _anchoredPosition, Object.LocalPosition.Z);
        _isPlacing = false;

        var rect = Rect;
        if (rect == _announced)
            return;
        _announced = rect;
        foreach (var child in Object.ChildSpan)
            child.Rect()?.Place();
        if (!IsRunning)
            return;
        LayoutPass.MarkDirtyInParent(this);
        foreach (var component in Object.Components)
        {
            if (component is UIComponent { IsRunning: true } listener)
                listener.OnRectResized();
        }
    }
}
