namespace Engine;

/// <summary>Plays one clip at a time, by name. At a clip's end it stops and lets go of what it animated.</summary>
public sealed class Animation : Component, ITicked
{
    private readonly Dictionary<string, ClipPlayback> _playbacks = [];
    private ClipPlayback? _current;

    /// <summary>Clips that can be played under their own names.</summary>
    public ClipSet? Clips { get; set; }

    /// <summary>Whether the first of <see cref="Clips"/> plays each time the component is enabled.</summary>
    public bool PlayOnEnable { get; set; } = true;

    public float Speed { get; set; } = 1;

    public bool IsPlaying => _current is not null;

    /// <summary>Makes a clip playable under a name, in place of any other of that name.</summary>
    public void AddClip(Clip clip, string name)
    {
        Stop(name);
        _playbacks[name] = new ClipPlayback(this, clip);
    }

    public Clip? GetClip(string name) => Find(name)?.Clip;

    public bool IsPlayingClip(string name) => _current is not null && _current == Find(name);

    /// <summary>Plays a clip in place of the current one. False, and no change, if there is none of that name.</summary>
    /// <param name="name">The clip.</param>
    /// <param name="fromSeconds">Where to begin. Without it a clip that is playing goes on.</param>
    public bool Play(string name, float? fromSeconds = null)
    {
        if (Find(name) is not { } playback)
            return false;
        if (playback == _current && fromSeconds is null)
            return true;

        Stop();
        _current = playback;
        playback.Start(fromSeconds ?? 0);
        return true;
    }

    /// <summary>Stops where it stands; the next play begins at the start.</summary>
    public void Stop()
    {
        _current?.Interrupt();
        _current = null;
    }

    public void Stop(string name)
    {
        if (IsPlayingClip(name))
            Stop();
    }

    /// <summary>Poses the object as a clip has it at a time, without events and without playing it.</summary>
    public void Sample(string name, float seconds) => Find(name)?.Sample(seconds);

    void ITicked.Tick()
    {
        if (_current is { } playback && playback.Advance(playback.Share(Time.Delta) * Speed) && playback.HasEnded)
            Stop();
    }

    protected override void OnRunningChanged() => Ticker.Animations.Add(this);

    protected override void OnEnable()
    {
        if (PlayOnEnable && !IsPlaying && Clips is { Clips: [var first, ..] })
            Play(first.Name);
    }

    protected override void OnDisable() => Stop();

    private ClipPlayback? Find(string name)
    {
        if (!_playbacks.TryGetValue(name, out var playback) && Clips?.FindClip(name) is { } clip)
            _playbacks[name] = playback = new ClipPlayback(this, clip);
        return playback;
    }
}
