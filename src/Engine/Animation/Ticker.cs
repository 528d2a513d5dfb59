namespace Engine;

/// <summary>A component that moves on by itself in a phase of the frame.</summary>
internal interface ITicked
{
    bool IsRunning { get; }

    void Tick();
}

/// <summary>The running components of one phase, in the order in which they signed in.</summary>
internal sealed class Ticker
{
    public static readonly Ticker Animations = new(FramePhase.Animation);
    public static readonly Ticker Effects = new(FramePhase.Effects);

    private readonly List<ITicked> _ordered = [];
    private readonly HashSet<ITicked> _members = [];
    private readonly Predicate<ITicked> _signOutIfStopped;
    private int _ticked;

    private Ticker(FramePhase phase)
    {
        _signOutIfStopped = member => !member.IsRunning && _members.Remove(member);
        GameLoop.Add(phase, TickAll);

        // What the late update brings would else be drawn once before its clip has posed it.
        GameLoop.Add(FramePhase.Effects, TickNew);
    }

    /// <summary>Signs a running component in; it drops out by itself when it stops running.</summary>
    public void Add(ITicked member)
    {
        if (member.IsRunning && _members.Add(member))
            _ordered.Add(member);
    }

    private void TickAll()
    {
        _ticked = 0;
        TickNew();
        _ordered.RemoveAll(_signOutIfStopped);
        _ticked = _ordered.Count;
    }

    private void TickNew()
    {
        // What a clip activates joins at the end, and is posed in the same frame.
        for (; _ticked < _ordered.Count; _ticked++)
        {
            if (_ordered[_ticked].IsRunning)
                Guard.Run(static member => member.Tick(), _ordered[_ticked]);
        }
    }
}
