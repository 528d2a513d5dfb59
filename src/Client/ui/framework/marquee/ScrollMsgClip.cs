namespace Client;

/// <summary>One showing of an announcement.</summary>
public sealed class ScrollMsgClip
{
    /// <summary>The format, which <see cref="contents"/> fills.</summary>
    public string msg = "";

    public List<string> contents = [];

    /// <summary>Lower plays first.</summary>
    public int priority;

    public int interval;

    /// <summary>Runs when the showing is over.</summary>
    public Action? finishDelegete;
}
