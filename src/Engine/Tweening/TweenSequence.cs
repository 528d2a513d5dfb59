namespace Engine;

/// <summary>Waits, calls and tweens, one after another. A long frame runs all the steps that it covers.</summary>
public sealed class TweenSequence : Tween
{
    private readonly List<(double Start, Action? Call, Tween? Tween)> _steps = [];
    private double _duration;
    private int _next;

    internal TweenSequence(EngineObject? owner)
        : base(owner)
    {
    }

    internal override double Duration => _duration;

    public TweenSequence Wait(float seconds)
    {
        _duration += seconds;
        return this;
    }

    public TweenSequence Call(Action action)
    {
        _steps.Add((_duration, action, null));
        return this;
    }

    /// <summary>Takes over a tween that has just been made, and runs it in its turn.</summary>
    public TweenSequence Then(Tween tween)
    {
        tween.Join(this);
        _steps.Add((_duration, null, tween));
        _duration += tween.Duration;
        return this;
    }

    private protected override bool Apply(double seconds)
    {
        while (IsActive && _next < _steps.Count && Time.HasReached(seconds, _steps[_next].Start))
        {
            var (start, call, tween) = _steps[_next];
            tween?.StepTo(seconds - start);
            if (tween is { IsActive: true })
                return false;

            _next++;
            Guard.Run(call);
        }
        return _next == _steps.Count && Time.HasReached(seconds, _duration);
    }
}
