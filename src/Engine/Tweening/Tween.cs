namespace Engine;

/// <summary>
/// A change over time, started by one of the static methods and set up by chaining. It ends silently when its target is destroyed or
/// parked; an inactive target does not end it.
/// </summary>
public abstract partial class Tween
{
    private static readonly List<Tween> s_running = [];

    private readonly Handle _target;
    private readonly long _startFrame = Time.Frame;
    private Tween? _sequence;
    private Action? _onComplete;
    private Func<bool>? _isHeld;
    private double _elapsed;
    private bool _isUnscaled;
    private bool _hasEnded;

    static Tween()
    {
        GameLoop.Add(FramePhase.Tweens, TickAll);
        GameLoop.Resetting += () => s_running.ForEach(tween => tween.Kill());
    }

    private protected Tween(EngineObject? target)
    {
        _target = new Handle(target);
        s_running.Add(this);
    }

    /// <summary>Neither completed nor killed, and its target is there.</summary>
    public bool IsActive => !_hasEnded && !_target.HasEnded && _sequence is not { IsActive: false };

    private protected Ease Ease { get; private set; } = Ease.OutQuad;

    private protected bool IsPingPong { get; private set; }

    /// <summary>Seconds from the start to the end.</summary>
    internal abstract double Duration { get; }

    /// <summary>Kills the tweens of an object or component, in sequences too. A rectangle stands for its object.</summary>
    public static void KillAll(EngineObject? target)
    {
        target = (target as UI.RectTransform)?.Object ?? target;
        foreach (var tween in s_running)
        {
            if (target is not null && tween._target.Target == target)
                tween.Kill();
        }
    }

    /// <summary>The default is <see cref="Ease.OutQuad"/>.</summary>
    public Tween SetEase(Ease ease)
    {
        Ease = ease;
        return this;
    }

    /// <summary>Goes back and forth without end.</summary>
    public Tween PingPong()
    {
        IsPingPong = true;
        return this;
    }

    /// <summary>Ignores the time scale.</summary>
    public Tween Unscaled()
    {
        _isUnscaled = true;
        return this;
    }

    /// <summary>Stands still as long as the condition holds.</summary>
    public Tween HoldWhile(Func<bool>? isHeld)
    {
        _isHeld = isHeld;
        return this;
    }

    /// <summary>Runs once at the end, never inside the call that starts the tween.</summary>
    public Tween OnComplete(Action? action)
    {
        _onComplete = action;
        return this;
    }

    /// <summary>Stops where it stands, without completion. Harmless when repeated.</summary>
    public void Kill() => _hasEnded = true;

    /// <summary>Leaves the stepping to a sequence.</summary>
    internal void Join(Tween sequence) => _sequence = sequence;

    internal void StepTo(double elapsed)
    {
        _elapsed = elapsed;
        if (!IsActive || !Apply(elapsed) || !IsActive)
            return;

        _hasEnded = true;
        Guard.Run(_onComplete);
    }

    /// <returns>Whether the end is reached.</returns>
    private protected abstract bool Apply(double seconds);

    private static void TickAll()
    {
        s_running.RemoveAll(static tween => !tween.IsActive);
        using var _ = PooledList.Rent(out List<Tween> snapshot);
        snapshot.AddRange(s_running);
        foreach (var tween in snapshot)
            tween.Tick();
    }

    private void Tick()
    {
        if (Time.Frame == _startFrame || _sequence != null)
            return;

        try
        {
            if (_isHeld?.Invoke() != true)
                StepTo(_elapsed + (_isUnscaled ? Time.UnscaledDelta : Time.Delta));
        }
        catch (Exception error)
        {
            Kill();
            Log.Exception(error);
        }
    }
}
