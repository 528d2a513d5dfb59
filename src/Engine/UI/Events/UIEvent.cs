namespace Engine.UI;

/// <summary>What every UI event carries; selection, submit and cancel events carry no more.</summary>
public class UIEvent
{
    /// <summary>Set by a handler that has consumed this frame's keys, so that no submit, cancel or move follows.</summary>
    public bool Used { get; set; }
}

/// <summary>An arrow key pressed while an element is selected.</summary>
public sealed class MoveEvent : UIEvent
{
    /// <summary>One step along one axis; y is up.</summary>
    public Vector2 Direction { get; set; }
}
