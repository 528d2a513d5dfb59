namespace Engine;

/// <summary>One object's way through a clip: the time, the bound tracks and the events still to come.</summary>
internal sealed class ClipPlayback(Component owner, Clip clip)
{
    // Frame times add up to slightly less than the round numbers at which keys and events stand.
    private const double Slack = 1e-5;

    private readonly TrackBinding[] _bindings = new TrackBinding[clip.Tracks.Count];
    private bool _isBound;
    private int _lap;
    private int _nextEvent;
    private int _run;
    private long _startFrame;

    public Clip Clip => clip;

    /// <summary>Seconds since the start, which go on counting through loops and past the end.</summary>
    public double Elapsed { get; private set; }

    public float NormalizedTime => clip.Length > 0 ? (float)(Elapsed / clip.Length) : 1;

    public bool HasRunOnce => Elapsed + Slack >= clip.Length;

    public bool HasEnded => HasRunOnce && !clip.Loop;

    /// <summary>Told the name of each event, after the components.</summary>
    public Action<string>? EventSent { get; set; }

    private bool Loops => clip.Loop && clip.Length > 0;

    private double NextEventTime => (double)_lap * clip.Length + clip.Events[_nextEvent].Time;

    /// <summary>Begins a new run, whose events are those at and after the time.</summary>
    public void Start(double seconds = 0)
    {
        Interrupt();
        _isBound = false;
        _startFrame = Time.Frame;
        Seek(seconds);
    }

    /// <summary>Ends the run, also from inside one of its events: no more of them are sent.</summary>
    public void Interrupt() => _run++;

    /// <summary>The part of a frame's time that counts: none in the frame in which the run began.</summary>
    public float Share(float frameSeconds) => Time.Frame == _startFrame ? 0 : frameSeconds;

    /// <summary>Moves on, poses the object and sends the events passed. False if that has ended this run or begun another.</summary>
    public bool Advance(float seconds)
    {
        var run = _run;
        if (seconds < 0)
            Seek(Loops ? Mathf.Repeat((float)Elapsed + seconds, clip.Length) : Math.Clamp(Elapsed, 0, clip.Length) + seconds);
        else
            Elapsed += seconds;

        Sample((float)(Loops ? Elapsed % clip.Length : HasRunOnce ? clip.Length : Elapsed));
        if (seconds >= 0)
            SendEvents(run);
        return run == _run && owner.Exists();
    }

    public void Sample(float time)
    {
        if (!_isBound)
            Bind();
        for (var i = 0; i < _bindings.Length; i++)
        {
            if (_bindings[i] is ({ IsGone: false } target, var member))
                member.Write(target, clip.Tracks[i], time);
        }
    }

    private void Seek(double seconds)
    {
        Elapsed = Math.Max(seconds, 0);
        _lap = Loops ? (int)(Elapsed / clip.Length) : 0;
        _nextEvent = 0;
        while (_nextEvent < clip.Events.Count && NextEventTime < Elapsed - Slack)
            _nextEvent++;
    }

    private void SendEvents(int run)
    {
        while (clip.Events.Count > 0 && run == _run && owner.Exists())
        {
            if (_nextEvent == clip.Events.Count)
            {
                if (!Loops)
                    return;

                // After a stall the laps that were missed altogether stay silent.
                _lap = Math.Max(_lap + 1, (int)(Elapsed / clip.Length) - 1);
                _nextEvent = 0;
            }
            if (NextEventTime > Elapsed + Slack)
                return;

            var due = clip.Events[_nextEvent++];
            due.Send(owner.Object);
            EventSent?.Invoke(due.Method);
        }
    }

    /// <summary>Children come and go, so each run looks its targets up anew.</summary>
    private void Bind()
    {
        _isBound = true;
        for (var i = 0; i < _bindings.Length; i++)
        {
            try
            {
                _bindings[i] = TrackBinding.Find(owner.Object, clip.Tracks[i]);
            }
            catch (FormatException error)
            {
                _bindings[i] = default;
                Log.Error($"Track '{clip.Tracks[i]}' of clip '{clip.Name}' on {owner.Object}: {error.Message}");
            }
        }
    }
}
