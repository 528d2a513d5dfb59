namespace Engine;

/// <summary>A sound as the main thread follows it: by the clock, so that it lasts the same with and without a device.</summary>
internal sealed class PlayingSound
{
    /// <summary>What is cut off still dies away for this long.</summary>
    private const float ShortestFade = 0.12f;

    private readonly Voice _voice;
    private readonly double _end;
    private float _presence;

    public PlayingSound(PostedEvent posted, SoundAction action)
    {
        (Event, Action) = (posted, action);
        var file = action.Files[Dice.Range(0, action.Files.Length)];
        var clip = SoundClip.Load(file);
        var speed = MathF.Pow(2, Dice.Range(-action.PitchSpread, action.PitchSpread) / 12);
        Name = Path.GetFileNameWithoutExtension(file);
        _end = action.IsLooped ? double.PositiveInfinity : Time.UnscaledNow + (clip.Seconds / speed);
        _presence = action.Fade > 0 || !IsWanted ? 0 : 1;
        _voice = new Voice(clip, action.IsLooped, speed) { Gains = Gains() };
        Mixer.Add(_voice);
    }

    public string Name { get; }

    /// <summary>The last one that asked for it.</summary>
    public PostedEvent Event { get; set; }

    public SoundAction Action { get; }

    /// <summary>It fades out, and counts as ended for its event.</summary>
    public bool IsStopped { get; set; }

    /// <summary>It has reached its end, though the device may still have the last of it to play.</summary>
    public bool HasEnded => IsStopped || Event.Source.HasEnded || Time.HasReached(Time.UnscaledNow, _end);

    public bool IsAudible => !HasEnded && IsWanted && _voice.Gains != Vector2.Zero;

    private bool IsWanted
    {
        get
        {
            foreach (var (group, value) in Action.Conditions)
            {
                if (Event.Source.SwitchOf(group) != value)
                    return false;
            }

            return true;
        }
    }

    /// <returns>False once nothing is left of it.</returns>
    public bool Update()
    {
        _presence = Mathf.MoveTowards(_presence, !HasEnded && IsWanted ? 1 : 0, Time.UnscaledDelta / MathF.Max(Action.Fade, ShortestFade));
        _voice.Gains = Gains();
        if (!HasEnded || _presence > 0)
            return true;
        Silence();
        return false;
    }

    public void Silence() => Mixer.Remove(_voice);

    private Vector2 Gains()
    {
        var gain = Action.Volume * _presence;
        foreach (var (parameter, curve) in Action.Scales)
            gain *= curve.Evaluate(Event.Source.ValueOf(parameter));
        if (Action.Range <= 0 || Event.Source.Object is not { } source || SoundListener.Current is not { } listener)
            return new Vector2(gain);

        var offset = listener.Object.InverseTransformDirection(source.Position - listener.Object.Position) / Action.Range;
        var nearness = Mathf.Clamp01(1 - offset.Length());
        var pan = Math.Clamp(offset.X * 2, -0.8f, 0.8f);
        return new Vector2(MathF.Min(1, 1 - pan), MathF.Min(1, 1 + pan)) * gain * nearness * nearness;
    }
}

/// <summary>One posting of an event, which ends when the last of its sounds has.</summary>
internal sealed record PostedEvent(string Name, SoundSource Source, Action? OnEnd)
{
    public double Start { get; } = Time.UnscaledNow;

    public long Frame { get; } = Time.Frame;

    public List<PlayingSound> Sounds { get; } = [];
}
