/*
 * Ages, moves and creates an emitter's particles. Begin starts a cycle, and each Simulate then
 * moves the living particles before RunCycle works out how many are due and Emit adds them. The
 * living fill the first Count slots of one array in order of birth; what lies behind them is
 * stale. When a cycle ends without a loop only the emission stops, and the particles left live on
 * under further calls of Simulate.
 */
namespace Engine;

public sealed partial class ParticleEmitter
{
    private const float PrewarmStep = 1f / 20;
    /// <summary>
    /// Keeps the length above zero: a remainder by 0 is NaN, with which the loop in RunCycle would
    /// never return.
    /// </summary>
    private const float ShortestCycle = 0.01f;

    private Particle[] _particles = [];
    /// <summary>
    /// Seconds into the cycle, negative while the delay runs.
    /// </summary>
    private float _cycleTime;
    /// <summary>
    /// The fraction of a particle carried over to the next step, so that low rates emit at all.
    /// </summary>
    private float _owed;
    private bool _needsPrewarm;

    internal ReadOnlySpan<Particle> Particles => _particles.AsSpan(0, Count);

    /// <summary>Moves on by some seconds inside the call.</summary>
    public void Simulate(float seconds)
    {
        // Not at the start itself: whoever has just made the effect is about to put it in its place.
        if (_needsPrewarm)
        {
            // Cleared before the loop, because the loop calls this same method and would otherwise
            // recurse without end.
            _needsPrewarm = false;
            for (var time = 0f; time < Life.Max; time += PrewarmStep)
                Simulate(PrewarmStep);
        }

        // Moving comes first, so newborn particles are not aged by the step that bore them.
        MoveParticles(seconds);
        if (IsEmitting)
            RunCycle(seconds);
    }

    private void Begin()
    {
        // A second call leaves a running cycle as it is.
        if (IsEmitting)
            return;

        IsEmitting = true;
        _cycleTime = -Delay;
        _owed = 0;
        _needsPrewarm = Prewarm;
    }

    private void Empty()
    {
        IsEmitting = false;
        Count = 0;
    }

    private void MoveParticles(float seconds)
    {
        if (Count == 0)
            return;

        var pull = (WorldSpace ? Vector3.TransformNormal(Gravity, Object.LocalToWorld) : Gravity) * seconds;
        // Exponential decay makes the drag alone independent of the step: two steps of 0.25
        // seconds slow as much as one of 0.5, to 0.61 at drag 1.
        var kept = MathF.Exp(-Drag * seconds);
        var alive = 0;

        // The survivors close up in their order, or overlapping ones would flicker as they change places.
        foreach (ref var particle in _particles.AsSpan(0, Count))
        {
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;

            particle.Velocity = (particle.Velocity + pull) * kept;
            // The curve scales only the movement, not the stored velocity, or its effect would
            // pile up from step to step.
            particle.Position += particle.Velocity * (seconds * (SpeedOverLife?.Evaluate(particle.Age / particle.Life) ?? 1));
            // The write position never passes the one being read, so no unread particle is
            // overwritten.
            _particles[alive++] = particle;
        }
        Count = alive;
    }

    /// <summary>
    /// Splits a step that crosses the end of the cycle. With length 1, going from 0.9 by 0.3 covers
    /// 0.9 to 1 and then 0 to 0.2. The remainder is below the length, so there are two rounds at
    /// most.
    /// </summary>
    private void RunCycle(float seconds)
    {
        var length = MathF.Max(Duration, ShortestCycle);
        var from = _cycleTime;
        _cycleTime += seconds;
        while (true)
        {
            var to = MathF.Min(_cycleTime, length);
            // Time before 0 is delay and earns nothing, yet a burst at 0 still falls between a
            // negative start and the end of the step.
            _owed += Rate * MathF.Max(to - MathF.Max(from, 0), 0);
            // The small addition lets a sum that rounding has left just under a whole number count
            // as whole; the debt may then dip slightly below zero.
            var steady = (int)(_owed + 1e-3f);
            _owed -= steady;
            Emit(steady + (Bursts?.CountBetween(from, to) ?? 0));
            if (_cycleTime < length)
                return;

            IsEmitting = Loop;
            if (!Loop)
                return;
            _cycleTime %= length;
            from = 0;
        }
    }

    private void Emit(int count)
    {
        // Particles over the limit are dropped, not owed for later.
        var total = Math.Min(Count + count, MaxParticles);
        if (total > _particles.Length)
            Array.Resize(ref _particles, Math.Min(Math.Max(total * 2, 16), MaxParticles));
        while (Count < total)
            _particles[Count++] = NewParticle();
    }

    /// <summary>
    /// Draws every random value once, at birth. Life gets a lower limit because the age is divided
    /// by it.
    /// </summary>
    private Particle NewParticle()
    {
        var (position, outwards) = PlaceInShape();
        var velocity = (Direction == Vector3.Zero ? outwards : Stray(Direction.Normalized())) * Speed.Draw();
        return new Particle
        {
            Position = WorldSpace ? Object.TransformPoint(position) : position,
            Velocity = WorldSpace ? Vector3.TransformNormal(velocity, Object.LocalToWorld) : velocity,
            Life = MathF.Max(Life.Draw(), 1e-3f),
            Size = Size.Draw(),
            Rotation = Rotation.Draw(),
            Spin = Spin.Draw(),
            Color = OtherColor is { } other ? Color.Lerp(Color, other, Dice.Value) : Color,
        };
    }

    private (Vector3 Position, Vector3 Outwards) PlaceInShape()
    {
        // Drawn for every shape, even a box that does not use it, so moving it would change what a
        // seeded run gives.
        var (sin, cos) = MathF.SinCos(Dice.Value * MathF.Tau);
        var upright = new Vector3(cos, sin, 0);
        var flat = new Vector3(cos, 0, sin);
        switch (Shape)
        {
            case EmitterShape.Circle:
                // The square root spreads the births evenly over the area: a draw of 0.5 lands at
                // 0.71 of the radius.
                return (upright * Radius * MathF.Sqrt(Dice.Value), upright);
            case EmitterShape.Ring:
                return (upright * Radius, upright);
            case EmitterShape.Disc:
                return (flat * Radius * MathF.Sqrt(Dice.Value), flat);
            case EmitterShape.Hoop:
                return (flat * Radius, flat);
            case EmitterShape.Sphere:
                // An even height along z gives directions spread evenly over the sphere, and the
                // cube root below does the same for its volume.
                var z = Dice.Range(-1f, 1f);
                var outwards = (upright * MathF.Sqrt(1 - z * z)) with { Z = z };
                return (outwards * Radius * MathF.Cbrt(Dice.Value), outwards);
            case EmitterShape.Box:
                var position = Box * (new Vector3(Dice.Value, Dice.Value, Dice.Value) - new Vector3(0.5f));
                return (position, position.Normalized());
            default:
                return (Vector3.Zero, upright);
        }
    }

    /// <summary>A direction in the cone about another; in a window, which has no depth, in the fan about it.</summary>
    private Vector3 Stray(Vector3 direction)
    {
        // The cross product needs an axis that is not parallel to the direction, hence x when it
        // points nearly along z.
        var across = Vector3.Cross(direction, MathF.Abs(direction.Z) < 0.99f ? Vector3.UnitZ : Vector3.UnitX).Normalized();
        if (Object.GetInParents<UI.RectTransform>() is null)
            across = Vector3.Transform(across, Quaternion.CreateFromAxisAngle(direction, Dice.Value * MathF.Tau));
        // Spread is measured to either side, so 30 opens a cone or fan 60 degrees wide.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Dice.Range(-Spread, Spread)));
        return direction * cos + across * sin;
    }

    /// <summary>Position and velocity are in the world or in the object's space, as the emitter says.</summary>
    internal struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public Color Color;
        public float Age;
        public float Life;
        public float Size;
        public float Rotation;
        /// <summary>
        /// Degrees per second, added to Rotation by age when drawn.
        /// </summary>
        public float Spin;
    }
}
