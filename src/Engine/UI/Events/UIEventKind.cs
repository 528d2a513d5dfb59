namespace Engine.UI;

/// <summary>The events that can be sent to an element; each has its interface among the event targets.</summary>
public enum UIEventKind
{
    Enter,
    Exit,
    Press,
    Release,
    Click,
    DragSetup,
    BeginDrag,
    Drag,
    EndDrag,
    Drop,
    Scroll,
    Select,
    Deselect,
    UpdateSelected,
    Submit,
    Cancel,
    Move,
}
