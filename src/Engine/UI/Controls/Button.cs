namespace Engine.UI;

/// <summary>A control that raises an event when it is clicked.</summary>
public class Button : Selectable, IClickTarget
{
    public Signal Clicked { get; } = new();

    /// <summary>Whether it looks as if it could be pressed, and a press would do nothing.</summary>
    public virtual bool IsIdle => AcceptsInput && !Clicked.HasListeners;

    /// <summary>Runs the listeners as a click does: not while the button is hidden or accepts no input.</summary>
    public void Click()
    {
        if (IsRunning && AcceptsInput)
            Clicked.Invoke();
    }

    /// <summary>Reaches a button that accepts no input too, so that a subclass can answer with a sound.</summary>
    public virtual void OnPointerClick(PointerEvent e) => Click();
}
