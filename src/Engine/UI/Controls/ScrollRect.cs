namespace Engine.UI;

/// <summary>What happens when the content of a scroll area is moved past its end.</summary>
public enum ScrollEnds
{
    Elastic,
    Clamped,
    Unrestricted,
}

/// <summary>Moves its content behind a viewport by drags, the wheel and scroll bars.</summary>
public partial class ScrollRect : UIComponent, IDragSetupTarget, IBeginDragTarget, IDragTarget, IEndDragTarget, IScrollTarget
{
    // The least share of its track that a bar's handle takes, so that it can be seen and grabbed beside a very long list.
    private const float ShortestHandle = 0.05f;

    private const double StrokeGap = 0.2;

    private Vector2 _pointerAtStart;
    private Vector2 _contentAtStart;
    private Placement? _reported;
    private float _turned;
    private double _lastTurn = double.NegativeInfinity;
    private bool _isStrokeDone;

    /// <summary>Raised with the normalised position in the late update of each frame in which the content moved or was resized.</summary>
    public Signal<Vector2> ValueChanged { get; } = new();

    public RectTransform? Content { get; set; }

    /// <summary>The window onto the content; if none is set, the scroll area's own rectangle.</summary>
    public RectTransform? Viewport { get; set; }

    public bool Horizontal { get; set; } = true;
    public bool Vertical { get; set; } = true;
    public ScrollEnds Ends { get; set; }

    /// <summary>Canvas units for one notch of the wheel.</summary>
    public float WheelStep { get; set; } = 60;

    /// <summary>
    /// Takes the wheel in place of the content: for pages, which rest at whole ones. It gets 1 for a stroke upwards and −1 for one
    /// downwards. A stroke ends when the wheel rests, since a swipe on a touchpad is 10 to 30 notches.
    /// </summary>
    public Action<int>? WheelTurned { get; set; }

    public Scrollbar? HorizontalScrollbar { get; set => SetScrollbar(ref field, value, OnHorizontalBar); }
    public Scrollbar? VerticalScrollbar { get; set => SetScrollbar(ref field, value, OnVerticalBar); }

    /// <summary>Hides a scroll bar while all the content is in view.</summary>
    public bool AutoHideScrollbars { get; set; } = true;

    public bool IsDragging { get; private set; }

    /// <summary>(0, 0) shows the content's lower left corner, (1, 1) its upper right one; kept within that range.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set => (HorizontalNormalizedPosition, VerticalNormalizedPosition) = (value.X, value.Y);
    }

    public float HorizontalNormalizedPosition { get => GetNormalized(0); set => SetNormalized(0, value); }
    public float VerticalNormalizedPosition { get => GetNormalized(1); set => SetNormalized(1, value); }

    private RectTransform View => Viewport.IsMissing() ? RectTransform : Viewport;

    private Vector2 FreeAxes => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    public virtual void OnDragSetup(PointerEvent e) => StopMovement();

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (!IsRunning || Content.IsMissing() || !View.ScreenToLocal(e.Position, e.Camera, ref _pointerAtStart))
            return;
        _contentAtStart = _lastPosition = Content.AnchoredPosition;
        IsDragging = true;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        var pointer = Vector2.Zero;
        if (!IsDragging || Content.IsMissing() || !View.ScreenToLocal(e.Position, e.Camera, ref pointer))
            return;
        var position = _contentAtStart + pointer - _pointerAtStart;
        var back = WayBack(position - Content.AnchoredPosition);
        position += back;
        if (Ends == ScrollEnds.Elastic)
            position -= new Vector2(Stretch(back.X, View.Size.X), Stretch(back.Y, View.Size.Y));
        MoveContentTo(position);
    }

    public virtual void OnEndDrag(PointerEvent e) => IsDragging = false;

    /// <summary>Moves the content, and a drag that is under way with it: for a list that grows before what is in view.</summary>
    public void Shift(Vector2 way)
    {
        Content?.AnchoredPosition += way;
        _contentAtStart += way;
        _lastPosition += way;
    }

    public virtual bool WouldScroll(PointerEvent e) => WheelTurned != null || (!Content.IsMissing() && WayOf(e) * FreeAxes != Vector2.Zero);

    public virtual void OnScroll(PointerEvent e)
    {
        if (WheelTurned != null)
        {
            if (Time.UnscaledNow - _lastTurn > StrokeGap)
                _isStrokeDone = false;
            _lastTurn = Time.UnscaledNow;

            // A touchpad turns by fractions.
            _turned = _isStrokeDone ? 0 : _turned + e.ScrollDelta.Y;
            if (MathF.Abs(_turned) >= 1)
            {
                var stroke = Math.Sign(_turned);
                (_isStrokeDone, _turned) = (true, 0);
                WheelTurned(stroke);
            }

            return;
        }

        if (Content.IsMissing())
            return;
        StopMovement();
        MoveContentTo(Content.AnchoredPosition + WayOf(e));
    }

    protected internal override void OnLateUpdate()
    {
        if (Content.IsMissing())
            return;
        Glide(Content, Time.UnscaledDelta);
        var placement = Locate();
        if (placement == _reported)
            return;
        _reported = placement;
        ShowOn(HorizontalScrollbar, 0, placement);
        ShowOn(VerticalScrollbar, 1, placement);
        ValueChanged.Invoke(NormalizedPosition);
    }

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        IsDragging = false;
        StopMovement();
        Listen(HorizontalScrollbar, OnHorizontalBar, IsRunning);
        Listen(VerticalScrollbar, OnVerticalBar, IsRunning);
    }

    /// <summary>How far a turn of the wheel moves the content.</summary>
    private Vector2 WayOf(PointerEvent e)
    {
        var notches = e.ScrollDelta;
        var step = WheelStep * (Vertical ? -notches : new Vector2(notches.Y - notches.X, 0));
        var way = step + WayBack(step);
        return new Vector2(MathF.Abs(way.X) < Slack ? 0 : way.X, MathF.Abs(way.Y) < Slack ? 0 : way.Y);
    }

    private static void Listen(Scrollbar? bar, Action<float> listener, bool listens)
    {
        bar?.ValueChanged.RemoveListener(listener);
        if (listens)
            bar?.ValueChanged.AddListener(listener);
    }

    private void SetScrollbar(ref Scrollbar? field, Scrollbar? bar, Action<float> listener)
    {
        Listen(field, listener, listens: false);
        (field, _reported) = (bar, null);
        Listen(bar, listener, IsRunning);
    }

    private void OnHorizontalBar(float value) => HorizontalNormalizedPosition = value;

    private void OnVerticalBar(float value) => VerticalNormalizedPosition = value;

    private void MoveContentTo(Vector2 position)
    {
        var old = Content!.AnchoredPosition;
        Content.AnchoredPosition = new Vector2(Horizontal ? position.X : old.X, Vertical ? position.Y : old.Y);
    }

    private float GetNormalized(int axis)
    {
        if (Content.IsMissing())
            return 0;
        var placement = Locate();
        var range = placement.Range[axis];
        return range > Slack ? Math.Clamp(placement.Hidden[axis] / range, 0, 1) : Content.Pivot[axis];
    }

    private void SetNormalized(int axis, float value)
    {
        if (Content.IsMissing())
            return;
        // Callers fill the content and scroll to its end in one go.
        LayoutPass.RebuildIfDirty(Content);
        var placement = Locate();
        var position = Content.AnchoredPosition;
        position[axis] += placement.Hidden[axis] - Math.Clamp(value, 0, 1) * placement.Range[axis];
        Content.AnchoredPosition = position;
        _velocity[axis] = 0;
    }

    private void ShowOn(Scrollbar? bar, int axis, Placement placement)
    {
        if (bar.IsMissing())
            return;
        var (view, range) = (View.Size[axis], placement.Range[axis]);
        bar.Size = range > Slack ? MathF.Max(view / (view + range), ShortestHandle) : 1;
        bar.SetValueWithoutNotify(GetNormalized(axis));
        if (AutoHideScrollbars)
            bar.Object.SetActive(range > Slack);
    }
}
