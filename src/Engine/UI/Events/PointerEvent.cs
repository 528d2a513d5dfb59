namespace Engine.UI;

/// <summary>The state of the pointer. The dispatcher reuses one instance, so keep values, not the event.</summary>
public sealed class PointerEvent : UIEvent
{
    /// <summary>Presses that follow each other more slowly are single ones.</summary>
    public const double DoubleClickSeconds = 0.3;

    /// <summary>The screen point, in logical pixels from the bottom left.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The movement since the last frame; for a begin-drag event, the movement since the press.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>Notches of the wheel; positive y is away from the player.</summary>
    public Vector2 ScrollDelta { get; set; }

    /// <summary>The top hit under the pointer now.</summary>
    public UIHit Hit { get; set; }

    /// <summary>The top hit at the time of the press.</summary>
    public UIHit PressHit { get; set; }

    /// <summary>The element that took the press, until it has had its release.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The element that gets the drag events. A set-up or begin-drag handler may hand the drag to another.</summary>
    public SceneObject? Dragged { get; set; }

    /// <summary>True from begin drag to end drag, and so for a click that ends a drag of the same element.</summary>
    public bool IsDragging { get; set; }

    /// <summary>A handler clears this to keep the release from becoming a click.</summary>
    public bool CanClick { get; set; }

    /// <summary>A drag set-up handler clears this to have the drag start with the first movement.</summary>
    public bool UseDragThreshold { get; set; } = true;

    /// <summary>1 for a single press, 2 for the second of a double click, and so on.</summary>
    public int ClickCount { get; set; }

    /// <summary>The press was the second half of a double click on one thing, even if its element has been made anew meanwhile.</summary>
    public bool IsSecondHalf { get; set; }

    /// <summary>The camera that shows the pressed element, for converting <see cref="Position"/>.</summary>
    public Camera? Camera => PressHit.Camera ?? Hit.Camera;
}
