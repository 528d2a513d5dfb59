namespace Engine.UI;

/// <summary>The way in which the value of a slider or scroll bar grows.</summary>
public enum TrackDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>Base of the controls with a handle that is dragged along a track, which is the handle's parent.</summary>
public abstract class TrackControl : Selectable, IDragSetupTarget, IDragTarget
{
    private float _grip;

    public RectTransform? Handle { get; set => SetTrackValue(ref field, value); }
    public TrackDirection Direction { get; set => SetTrackValue(ref field, value); }

    protected Axis Axis => Direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft ? Axis.Horizontal : Axis.Vertical;

    /// <summary>The rectangle along which the pointer is measured.</summary>
    protected virtual RectTransform? Track => Handle?.ParentRect;

    private bool IsReversed => Direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        _grip = 0;
        if (!AcceptsInput || !TryLocate(e, out var place))
            return;
        // A handle grabbed off centre must not jump under the pointer.
        if (Handle != null && Handle.ContainsScreenPoint(e.Position, e.Camera))
            _grip = place - HandlePlace;
        else
            MoveHandleTo(place);
    }

    public virtual void OnDragSetup(PointerEvent e)
    {
        if (AcceptsInput)
        {
            e.UseDragThreshold = false;
            return;
        }
        // A progress bar in a row must not keep the list from scrolling.
        e.Dragged = UIEvents.FindTarget(Object.Parent, UIEventKind.Drag);
        UIEvents.Send(e.Dragged, UIEventKind.DragSetup, e);
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (AcceptsInput && TryLocate(e, out var place))
            MoveHandleTo(place - _grip);
    }

    /// <summary>Where the handle's middle is: 0 at the track's start, 1 at its end.</summary>
    protected abstract float HandlePlace { get; }

    protected abstract void MoveHandleTo(float place);

    protected abstract void ShowValue();

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        ShowValue();
    }

    /// <summary>Anchors a part to a stretch of the track, counted from the track's start.</summary>
    protected void Span(RectTransform? part, float from, float to)
    {
        if (part.IsMissing())
            return;
        var (min, max) = (Vector2.Zero, Vector2.One);
        min[(int)Axis] = IsReversed ? 1 - to : from;
        max[(int)Axis] = IsReversed ? 1 - from : to;
        part.Set(min, max, part.AnchoredPosition, part.SizeDelta);
    }

    protected void SetTrackValue<T>(ref T field, T value)
    {
        if (Change(ref field, value) && IsRunning)
            ShowValue();
    }

    private bool TryLocate(PointerEvent e, out float place)
    {
        place = 0;
        var point = Vector2.Zero;
        if (Track is not { } track || track.Size[(int)Axis] <= 0 || !track.ScreenToLocal(e.Position, e.Camera, ref point))
            return false;
        place = (point / track.Size + track.Pivot)[(int)Axis];
        if (IsReversed)
            place = 1 - place;
        return true;
    }
}
