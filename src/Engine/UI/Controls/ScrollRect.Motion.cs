namespace Engine.UI;

public partial class ScrollRect
{
    // Distances below this many canvas units are rounding, not movement.
    private const float Slack = 0.01f;
    private const float RestSpeed = 2;
    private const float RestDistance = 0.1f;

    private Vector2 _velocity;
    private Vector2 _lastPosition;

    public bool Inertia { get; set; } = true;

    /// <summary>The share of the speed that is left after a second of gliding.</summary>
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>Roughly the seconds in which overstretched content springs back.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Canvas units a second.</summary>
    public Vector2 Velocity { get => _velocity; set => _velocity = value; }

    public virtual void StopMovement() => _velocity = Vector2.Zero;

    /// <summary>How far content that is pulled past its end follows: ever less, and never as far as the view is long.</summary>
    private static float Stretch(float pull, float viewLength) =>
        viewLength <= 0 ? 0 : MathF.CopySign((1 - 1 / (MathF.Abs(pull) * 0.55f / viewLength + 1)) * viewLength, pull);

    private void Glide(RectTransform content, float seconds)
    {
        if (seconds <= 0)
            return;
        var position = content.AnchoredPosition;
        if (IsDragging)
        {
            if (Inertia)
                _velocity = Vector2.Lerp(_velocity, (position - _lastPosition) / seconds, MathF.Min(1, seconds * 15));
            _lastPosition = position;
            return;
        }
        _velocity *= FreeAxes;
        var back = WayBack(Vector2.Zero) * FreeAxes;
        if (back == Vector2.Zero && _velocity == Vector2.Zero)
            return;
        for (var axis = 0; axis < 2; axis++)
            position[axis] += Ends == ScrollEnds.Elastic && back[axis] != 0 ? Spring(axis, back[axis], seconds) : Coast(axis, seconds);
        if (Ends == ScrollEnds.Clamped)
        {
            back = WayBack(position - content.AnchoredPosition);
            position += back;
            _velocity *= new Vector2(back.X == 0 ? 1 : 0, back.Y == 0 ? 1 : 0);
        }
        MoveContentTo(position);
    }

    private float Coast(int axis, float seconds)
    {
        var speed = Inertia ? _velocity[axis] * MathF.Pow(DecelerationRate, seconds) : 0;
        _velocity[axis] = MathF.Abs(speed) < RestSpeed ? 0 : speed;
        return _velocity[axis] * seconds;
    }

    /// <summary>One exact step of a critically damped spring that ends at <paramref name="distance"/>.</summary>
    private float Spring(int axis, float distance, float seconds)
    {
        var rate = 2 / MathF.Max(Elasticity, 0.001f);
        var decay = MathF.Exp(-rate * seconds);
        var drive = (_velocity[axis] - rate * distance) * seconds;
        var left = (drive - distance) * decay;
        var arrived = MathF.Abs(left) < RestDistance || MathF.Sign(left) == MathF.Sign(distance);
        _velocity[axis] = arrived ? 0 : (_velocity[axis] - rate * drive) * decay;
        return arrived ? distance : distance + left;
    }

    /// <summary>The movement that would bring the content back between its ends after it has moved by <paramref name="step"/>.</summary>
    private Vector2 WayBack(Vector2 step)
    {
        if (Ends == ScrollEnds.Unrestricted)
            return Vector2.Zero;
        var placement = Locate();
        var hidden = placement.Hidden - step;
        var back = hidden - Vector2.Clamp(hidden, Vector2.Zero, placement.Range);
        return new Vector2(MathF.Abs(back.X) < Slack ? 0 : back.X, MathF.Abs(back.Y) < Slack ? 0 : back.Y);
    }

    /// <summary>Uses local values only, so that it holds while the window around the scroll area is scaled or moved.</summary>
    private Placement Locate()
    {
        var (view, content) = (View, Content!);
        var bounds = content.BoundsIn(view);
        // Content smaller than the view rests where its pivot says.
        var spare = Vector2.Max(Vector2.Zero, view.Size - bounds.Size);
        var min = bounds.Min - spare * content.Pivot;
        return new Placement(view.Rect.Min - min, bounds.Size + spare - view.Size);
    }

    /// <summary>How much of the content lies left of and below the view, and how much is out of view in all.</summary>
    private readonly record struct Placement(Vector2 Hidden, Vector2 Range);
}
