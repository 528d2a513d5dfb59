namespace Engine.UI;

/// <summary>Sends each frame's input to the UI before anything updates, and keeps the selection.</summary>
public static class EventDispatcher
{
    /// <summary>Seconds without a turn after which the wheel is for another element than before.</summary>
    private const double WheelPause = 0.3;

    private static readonly UIEvent s_keyEvent = new();
    private static readonly MoveEvent s_moveEvent = new();
    private static readonly PointerEvent s_wheelEvent = new();
    private static PointerTracker s_pointer = new();
    private static RestingPointer s_rest = new();
    private static Handle s_selected;
    private static Handle s_pinched;
    private static Handle s_scrolled;
    private static double s_lastScroll;
    private static Selectable? s_hovered;
    private static Vector2 s_hoverPosition;

    /// <summary>Switches all events off; a press that is under way gets its release and no click.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>The pixels that the pointer must travel before a drag starts.</summary>
    public static int DragThreshold { get; set; } = DefaultDragThreshold;

    /// <summary>The element that was pressed last or selected by code, unless it has been hidden since.</summary>
    public static SceneObject? Selected => s_selected.As<SceneObject>() is { ActiveInHierarchy: true } selected ? selected : null;

    /// <summary>The element that a click is being sent to, and null but for that call.</summary>
    public static SceneObject? Clicked { get; private set; }

    /// <summary>That click is the second half of a double click.</summary>
    public static bool IsSecondHalf { get; private set; }

    /// <inheritdoc cref="RestingPointer.HeldBack"/>
    internal static Button? HeldBack => s_rest.HeldBack;

    /// <inheritdoc cref="RestingPointer.IsSeen"/>
    internal static bool IsSeen => s_rest.IsSeen;

    /// <summary>The player moves a list, or whatever else can be dragged.</summary>
    internal static bool IsDragging => s_pointer.IsDragging;

    private static int DefaultDragThreshold => (int)MathF.Ceiling(Screen.Dpi / 10);

    /// <summary>Moves the selection; null clears it.</summary>
    public static void Select(SceneObject? element)
    {
        var old = s_selected.As<SceneObject>();
        if (old == element)
            return;
        s_selected = new Handle(element);
        UIEvents.SendEvenIfHidden(old, UIEventKind.Deselect, s_keyEvent);
        // The old element's handler may have selected something else.
        if (Selected == element)
            UIEvents.Send(element, UIEventKind.Select, s_keyEvent);
    }

    internal static void Click(SceneObject? clickable, PointerEvent e)
    {
        (Clicked, IsSecondHalf) = (clickable, e.IsSecondHalf);
        UIEvents.Send(clickable, UIEventKind.Click, e);
        (Clicked, IsSecondHalf) = (null, false);
    }

    internal static void Deselect(SceneObject element)
    {
        if (s_selected.Target == element)
            Select(null);
    }

    internal static void Reset()
    {
        (s_pointer, s_selected, s_pinched, s_hovered, s_hoverPosition) = (new PointerTracker(), default, default, null, default);
        (s_scrolled, s_lastScroll, s_rest) = (default, 0, new RestingPointer());
        (Enabled, DragThreshold) = (true, DefaultDragThreshold);
    }

    internal static void Update()
    {
        Canvas.FitAllToScreen();
        if (Selected == null)
            Select(null);
        var worth = s_rest.Worth();
        if (worth == PressWorth.Nothing)
            Input.DropPress(DragThreshold);
        if (!Enabled)
        {
            if (s_pointer.IsDown)
                s_pointer.Cancel();
            Hover(null);
            return;
        }
        SendKeys();
        SendPointer(worth);
        SendWheel();
        ShowHover();
    }

    private static void SendKeys()
    {
        s_keyEvent.Used = false;
        if (!UIEvents.Send(Selected, UIEventKind.UpdateSelected, s_keyEvent) || !s_keyEvent.Used)
        {
            foreach (var key in Input.KeyEvents)
                SendKey(key.Key);
        }

        foreach (var key in Input.KeyEvents)
            TabOrder.Follow(key);
    }

    private static void SendKey(Key key)
    {
        s_moveEvent.Direction = key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Down => -Vector2.UnitY,
            Key.Up => Vector2.UnitY,
            _ => Vector2.Zero,
        };
        if (s_moveEvent.Direction != Vector2.Zero)
            UIEvents.Send(Selected, UIEventKind.Move, s_moveEvent);
        else if (key is Key.Return or Key.KeypadEnter)
            UIEvents.Send(Selected, UIEventKind.Submit, s_keyEvent);
        else if (key == Key.Escape)
            UIEvents.Send(Selected, UIEventKind.Cancel, s_keyEvent);
    }

    private static void SendPointer(PressWorth worth)
    {
        if (Input.PointerPressed)
            s_pointer.Press(Input.PointerPosition, worth);
        else if (s_pointer.IsDown && Input.PointerHeld)
            s_pointer.Hold(Input.PointerPosition);
        else if (s_pointer.IsDown)
            s_pointer.Release(Input.PointerPosition);
    }

    private static void SendWheel()
    {
        if (s_pinched.As<SceneObject>() is { } pinched && Input.PinchPhase is null or TouchPhase.Ended or TouchPhase.Began)
        {
            s_pinched = default;
            UIEvents.SendEvenIfHidden(pinched, UIEventKind.Release, s_wheelEvent);
        }
        if (Input.Wheel == Vector2.Zero && Input.PinchPhase != TouchPhase.Began)
            return;

        var e = s_wheelEvent;
        e.Position = e.PressPosition = Input.PointerPosition;
        e.Hit = e.PressHit = UIRaycast.Top(e.Position);
        e.ScrollDelta = Input.Wheel;
        if (Input.Wheel != Vector2.Zero && UIEvents.FindTarget(e.Hit.Object, UIEventKind.Scroll) is { } innermost)
        {
            if (FindScrolled(innermost, e) is { } scrolled)
            {
                (s_scrolled, s_lastScroll) = (new Handle(scrolled), Time.UnscaledNow);
                UIEvents.Send(scrolled, UIEventKind.Scroll, e);
            }

            Input.UseWheel();
        }
        if (Input.PinchPhase == TouchPhase.Began && FindCatcher(e.Position) is { } catcher)
        {
            Select(null);
            s_pinched = new Handle(catcher);
            UIEvents.Send(catcher, UIEventKind.Press, e);
        }
    }

    private static SceneObject? FindCatcher(Vector2 position)
    {
        using var lease = PooledList.Rent(out List<UIHit> hits);
        UIRaycast.All(position, hits);
        var top = hits.Find(static hit => hit.Object?.GetInParents<IPinnedToWorld>() == null).Object;
        return top?.FindEnabled<IBackgroundCatcher>() != null ? top : null;
    }

    /// <summary>
    /// The innermost element that has something to scroll. One turn of the hand is for one element: a list that comes to its end must
    /// not set what lies around it in motion.
    /// </summary>
    private static SceneObject? FindScrolled(SceneObject innermost, PointerEvent e)
    {
        if (Time.UnscaledNow - s_lastScroll < WheelPause && s_scrolled.As<SceneObject>() is { } last && innermost.IsWithin(last))
            return last;

        for (SceneObject? target = innermost; target != null; target = UIEvents.FindTarget(target.Parent, UIEventKind.Scroll))
        {
            foreach (var component in target.Components)
            {
                if (component.IsRunning && component is IScrollTarget area && area.WouldScroll(e))
                    return target;
            }
        }

        return null;
    }

    /// <summary>A resting pointer costs no ray cast.</summary>
    private static void ShowHover()
    {
        if (Input.PointerHeld)
        {
            Hover(null);
            return;
        }
        if (Input.PointerPosition == s_hoverPosition && !Input.PointerReleased)
            return;
        s_hoverPosition = Input.PointerPosition;
        Hover(UIEvents.FindTarget(UIRaycast.Top(s_hoverPosition).Object, UIEventKind.Select)?.FindEnabled<Selectable>());
    }

    private static void Hover(Selectable? control)
    {
        if (control != s_hovered)
            s_hovered?.IsHovered = false;
        s_hovered = control;
        control?.IsHovered = true;
    }
}
