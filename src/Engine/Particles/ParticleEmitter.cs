namespace Engine;

/// <summary>Emits, moves and draws particles. Lengths are in the object's own units: canvas units in a window.</summary>
public sealed partial class ParticleEmitter : Renderer, ITicked
{
    /// <summary>Without one, a soft dot.</summary>
    public Sprite? Sprite { get; set; }

    public bool Additive { get; set; }

    /// <summary>Columns and rows of frames in the sprite, read from the top left.</summary>
    public Vector2 Sheet { get; set; } = Vector2.One;

    /// <summary>Frames a second; at 0 the frames run once over a life.</summary>
    public float FrameRate { get; set; }

    /// <summary>Seconds of one cycle of emission.</summary>
    public float Duration { get; set; } = 1;

    public bool Loop { get; set; } = true;

    /// <summary>Seconds before the first cycle.</summary>
    public float Delay { get; set; }

    /// <summary>Whether it begins as if it had been running for the longest life.</summary>
    public bool Prewarm { get; set; }

    /// <summary>Whether it starts anew each time it is enabled, activated or taken from a pool.</summary>
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    public Bursts? Bursts { get; set; }

    public int MaxParticles { get; set; } = 200;

    public EmitterShape Shape { get; set; }

    public float Radius { get; set; } = 1;

    /// <summary>The sides of the box shape.</summary>
    public Vector3 Box { get; set; } = new(1, 1, 0);

    /// <summary>Where particles fly; zero is away from the middle.</summary>
    public Vector3 Direction { get; set; }

    /// <summary>Degrees by which they may stray from <see cref="Direction"/>.</summary>
    public float Spread { get; set; }

    public FloatRange Life { get; set; } = 1;

    public FloatRange Speed { get; set; }

    /// <summary>The width.</summary>
    public FloatRange Size { get; set; } = 1;

    /// <summary>Height for each width.</summary>
    public float Aspect { get; set; } = 1;

    /// <summary>Degrees anticlockwise at birth.</summary>
    public FloatRange Rotation { get; set; }

    /// <summary>Degrees a second.</summary>
    public FloatRange Spin { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>With it, each particle gets a random mix of the two colours.</summary>
    public Color? OtherColor { get; set; }

    public Vector3 Gravity { get; set; }

    /// <summary>The rate at which speed is lost: at 1, about two thirds in a second.</summary>
    public float Drag { get; set; }

    public Curve? SizeOverLife { get; set; }

    public Curve? SpeedOverLife { get; set; }

    public Gradient? ColorOverLife { get; set; }

    public ParticleFacing Facing { get; set; }

    /// <summary>Whether particles stay behind when the object moves.</summary>
    public bool WorldSpace { get; set; }

    public bool IsEmitting { get; private set; }

    /// <summary>Emitting, or particles are still alive.</summary>
    public bool IsPlaying => IsEmitting || Count > 0;

    /// <summary>The particles alive.</summary>
    public int Count { get; private set; }

    /// <summary>Begins to emit unless it is doing so, and so do the active emitters below it.</summary>
    public void Play() => ForTree(static emitter => emitter.Begin());

    /// <summary>Ends the emission here and below; the particles live on.</summary>
    public void Stop() => ForTree(static emitter => emitter.IsEmitting = false);

    /// <summary>Ends the emission here and below, and removes the particles.</summary>
    public void Clear() => ForTree(static emitter => emitter.Empty());

    public void Restart()
    {
        Clear();
        Play();
    }

    void ITicked.Tick() => Simulate(Time.Delta);

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Ticker.Effects.Add(this);
        if (!IsRunning)
            Empty();
        else if (PlayOnEnable)
            Begin();
    }

    private void ForTree(Action<ParticleEmitter> action)
    {
        using var _ = PooledList.Rent(out List<ParticleEmitter> emitters);
        Object.GetAllInChildren(includeInactive: false, emitters).ForEach(action);
    }
}
