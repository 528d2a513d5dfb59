namespace Engine;

/// <summary>Takes up to four numbers from where they are at its first step to a goal.</summary>
internal sealed class ValueTween : Tween
{
    private readonly Func<Vector4> _get;
    private readonly Action<Vector4> _set;
    private readonly Vector4 _goal;
    private Vector4? _start;

    public ValueTween(EngineObject? target, Func<Vector4> get, Action<Vector4> set, Vector4 goal, float seconds)
        : base(target)
    {
        _get = get;
        _set = set;
        _goal = goal;
        Duration = Math.Max(seconds, 0);
        if (Duration == 0 && IsActive)
            set(goal);
    }

    internal override double Duration { get; }

    private protected override bool Apply(double seconds)
    {
        // Applied at once: writing it again would undo what was set since.
        if (Duration == 0)
            return true;

        var start = _start ??= _get();
        var isOver = !IsPingPong && Time.HasReached(seconds, Duration);
        var share = 1 - Math.Abs(seconds / Duration % 2 - 1);
        _set(isOver ? _goal : start + (_goal - start) * Ease.Apply((float)share));
        return isOver;
    }
}
