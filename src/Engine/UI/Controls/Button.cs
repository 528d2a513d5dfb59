namespace Engine.UI;

/// <summary>A control that raises an event when it is clicked.</summary>
public class Button : Selectable, IClickTarget
{
    public Signal Clicked { get; } = new();

    /// <summary>
    /// What a tap is for, where neither the button nor its labels tell: the unread letter to delete, the level to pay. A tap that was meant for
    /// something else is not taken for it (<see cref="RestingPointer"/>), and one for the same counts wherever the button now stands.
    /// </summary>
    public object? StandsFor { get; set; }

    /// <summary>A tap spends, sends, begins or removes something, and nobody can take it back.</summary>
    public bool IsOrder { get; set; }

    /// <summary>It has just refused a tap that was meant for something else, shows it, and will take one in a moment.</summary>
    internal bool IsHeldBack
    {
        get;
        set
        {
            if (Change(ref field, value) && IsRunning)
                Canvas.SetDirtyAt(Object);
        }
    }

    /// <summary>Whether it looks as if it could be pressed, and a press would do nothing.</summary>
    public virtual bool IsIdle => AcceptsInput && !Clicked.HasListeners;

    /// <summary>Adds the labels that say what a tap does and costs.</summary>
    public virtual void FindLabels(List<Text> labels) => Object.GetAllInChildren(results: labels);

    /// <summary>Runs the listeners as a click does: not while the button is hidden or accepts no input.</summary>
    public void Click()
    {
        if (IsRunning && AcceptsInput)
            Clicked.Invoke();
    }

    /// <summary>Reaches a button that accepts no input too, so that a subclass can answer with a sound.</summary>
    public virtual void OnPointerClick(PointerEvent e) => Click();
}
