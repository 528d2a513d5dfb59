namespace Engine.UI;

/// <summary>Turns one finger's press, movements and release into events.</summary>
internal sealed class PointerTracker
{
    private readonly PointerEvent _event = new();

    // Handles, because what has been through its pool in the meantime is another element.
    private Handle _pressed;
    private Handle _clickable;
    private Handle _dragged;
    private SceneObject? _entered;
    private SceneObject? _exitable;
    private bool _pressedHadExit;
    private double _lastPressTime;
    private SceneObject? _lastPressed;

    public bool IsDown { get; private set; }

    public bool IsDragging => _event.IsDragging;

    /// <param name="position">The finger's.</param>
    /// <param name="worth">Whether it can become a click.</param>
    public void Press(Vector2 position, PressWorth worth)
    {
        var (e, isTap) = (_event, worth != PressWorth.NoTap);
        IsDown = true;
        e.Position = e.PressPosition = position;
        e.Delta = Vector2.Zero;
        e.Hit = e.PressHit = UIRaycast.Top(position);
        (e.CanClick, e.UseDragThreshold, e.IsDragging, e.Used) = (isTap, true, false, false);
        e.IsSecondHalf = worth == PressWorth.SecondHalf;

        var hit = e.Hit.Object;
        var clickable = UIEvents.FindTarget(hit, UIEventKind.Click);
        var pressed = UIEvents.FindTarget(hit, UIEventKind.Press) ?? clickable ?? UIEvents.FindTarget(hit, UIEventKind.Release);
        e.Pressed = isTap ? pressed : null;
        e.Dragged = UIEvents.FindTarget(hit, UIEventKind.Drag);
        (_pressed, _clickable, _dragged, _pressedHadExit) = (new(e.Pressed), new(clickable), new(e.Dragged), false);
        e.ClickCount = e.Pressed == _lastPressed && Input.PressTime - _lastPressTime < PointerEvent.DoubleClickSeconds ? e.ClickCount + 1 : 1;
        (_lastPressed, _lastPressTime) = (e.Pressed, Input.PressTime);

        MoveOnto(hit);
        EventDispatcher.Select(UIEvents.FindTarget(hit, UIEventKind.Select));
        UIEvents.Send(_pressed.As<SceneObject>(), UIEventKind.Press, e);
        UIEvents.Send(_dragged.As<SceneObject>(), UIEventKind.DragSetup, e);
        _dragged = new(e.Dragged);
    }

    /// <summary>Called every frame while the finger is down, moved or not: what lies under it may change.</summary>
    public void Hold(Vector2 position)
    {
        var e = _event;
        e.Delta = position - e.Position;
        e.Position = position;
        e.Hit = UIRaycast.Top(position);
        LetGoOfHidden();
        MoveOnto(e.Hit.Object);
        if (e.Delta == Vector2.Zero || _dragged.As<SceneObject>() == null)
            return;
        var threshold = e.UseDragThreshold ? EventDispatcher.DragThreshold : 0;
        if (!e.IsDragging && Vector2.Distance(position, e.PressPosition) >= threshold)
            BeginDrag();
        if (e.IsDragging)
            UIEvents.Send(_dragged.As<SceneObject>(), UIEventKind.Drag, e);
    }

    public void Release(Vector2 position)
    {
        Hold(position);
        var e = _event;
        var pressed = _pressed;
        // Decided before the release goes out, since its handler may hide or replace what lies under the pointer.
        var isOverClickable = UIEvents.FindTarget(e.Hit.Object, UIEventKind.Click) == _clickable.As<SceneObject>();
        var isCoveredCatcher = pressed.As<SceneObject>() is { } taker && taker != e.Hit.Object && taker.Get<IBackgroundCatcher>() != null;
        if (!isCoveredCatcher)
            UIEvents.SendEvenIfHidden(pressed.As<SceneObject>(), UIEventKind.Release, e);
        if (e.CanClick && isOverClickable)
            EventDispatcher.Click(_clickable.As<SceneObject>(), e);
        if (e.IsDragging)
            UIEvents.SendUpwards(e.Hit.Object, UIEventKind.Drop, e);
        Finish(pressed.As<SceneObject>());
    }

    /// <summary>Ends the press without click or drop.</summary>
    public void Cancel()
    {
        var pressed = _pressed;
        UIEvents.SendEvenIfHidden(pressed.As<SceneObject>(), UIEventKind.Release, _event);
        Finish(pressed.As<SceneObject>());
    }

    private void Finish(SceneObject? pressed)
    {
        EndDrag();
        MoveOnto(null);
        SendMissingExit(pressed);
        (IsDown, _pressed, _clickable, _event.Pressed) = (false, default, default, null);
    }

    private void BeginDrag()
    {
        var e = _event;
        var step = e.Delta;
        // A list decides by this movement whether the drag is its own; that of a single frame would be noise.
        e.Delta = e.Position - e.PressPosition;
        e.IsDragging = true;
        UIEvents.Send(_dragged.As<SceneObject>(), UIEventKind.BeginDrag, e);
        e.Delta = step;
        _dragged = new(e.Dragged);
        if (_dragged.As<SceneObject>() != _clickable.As<SceneObject>())
            e.CanClick = false;
        if (_dragged.As<SceneObject>() != _pressed.As<SceneObject>())
            ReleaseEarly();
    }

    private void EndDrag()
    {
        if (_event.IsDragging)
            UIEvents.SendEvenIfHidden(_dragged.As<SceneObject>(), UIEventKind.EndDrag, _event);
        (_dragged, _event.Dragged, _event.IsDragging) = (default, null, false);
    }

    private void LetGoOfHidden()
    {
        if (_pressed.As<SceneObject>() is { ActiveInHierarchy: false })
        {
            _event.CanClick = false;
            ReleaseEarly();
        }
        if (_dragged.As<SceneObject>() is { ActiveInHierarchy: false })
            EndDrag();
    }

    private void ReleaseEarly()
    {
        var pressed = _pressed.As<SceneObject>();
        UIEvents.SendEvenIfHidden(pressed, UIEventKind.Release, _event);
        // While the pointer is still on the element, its exit comes when the pointer leaves or is lifted.
        if (pressed != _exitable)
            SendMissingExit(pressed);
        (_pressed, _event.Pressed) = (default, null);
    }

    /// <summary>What took the press can rely on an exit, even if something inside it was nearer to the hit.</summary>
    private void SendMissingExit(SceneObject? pressed)
    {
        if (!_pressedHadExit)
            UIEvents.SendEvenIfHidden(pressed, UIEventKind.Exit, _event);
        _pressedHadExit = true;
    }

    private void MoveOnto(SceneObject? hit)
    {
        var exitable = UIEvents.FindTarget(hit, UIEventKind.Exit);
        if (exitable != _exitable)
        {
            _pressedHadExit |= _exitable != null && _exitable == _pressed.As<SceneObject>();
            UIEvents.SendEvenIfHidden(_exitable, UIEventKind.Exit, _event);
            _exitable = exitable;
        }
        var entered = UIEvents.FindTarget(hit, UIEventKind.Enter);
        if (entered == _entered)
            return;
        _entered = entered;
        UIEvents.Send(entered, UIEventKind.Enter, _event);
    }
}
