namespace Engine;

/// <summary>Throws an object from side to side about its place, and puts it back there at the end.</summary>
internal sealed class ShakeTween : Tween
{
    private readonly SceneObject _target;
    private readonly Vector3[] _offsets;
    private Vector3 _applied;
    private Vector3 _home;
    private Vector3? _written;

    public ShakeTween(SceneObject target, float seconds, Vector3 strength, int vibrations, float randomness, bool fadeOut)
        : base(target)
    {
        _target = target;
        Duration = Math.Max(seconds, 0);

        // The first and the last offset stay zero.
        _offsets = new Vector3[Math.Max((int)(vibrations * seconds), 2) + 1];
        var degrees = Dice.Range(0f, 360f);
        for (var i = 1; i < _offsets.Length - 1; i++)
        {
            degrees += 180 + Dice.Range(-randomness, randomness);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            var fade = fadeOut ? 1 - (i - 1f) / (_offsets.Length - 1) : 1;
            _offsets[i] = new Vector3(cos, sin, Dice.Range(-1f, 1f)) * strength * fade;
        }
    }

    internal override double Duration { get; }

    private protected override bool Apply(double seconds)
    {
        var isOver = Time.HasReached(seconds, Duration);

        // Others may move the object meanwhile, another shake among them: their part of the movement is kept.
        if (_target.LocalPosition != _written)
            _home = _target.LocalPosition - _applied;
        _applied = isOver ? Vector3.Zero : OffsetAt((float)(seconds / Duration));
        _written = _target.LocalPosition = _home + _applied;
        return isOver;
    }

    private Vector3 OffsetAt(float share)
    {
        var position = share * (_offsets.Length - 1);
        var index = Math.Min((int)position, _offsets.Length - 2);
        return Vector3.Lerp(_offsets[index], _offsets[index + 1], Ease.Apply(position - index));
    }
}
