namespace Engine;

/// <summary>Plays one staged sequence, a clip whose events are its signals. None comes after a stop; hiding and parking stop it.</summary>
public sealed class Timeline : Component, ITicked
{
    private ClipPlayback? _playback;

    /// <summary>Raised with each signal's name, after the method of that name was called on the object's components.</summary>
    public event Action<string>? Signalled;

    /// <summary>Raised when the clip has reached its end; not after <see cref="Stop"/>.</summary>
    public event Action? Finished;

    public Clip? Clip { get; set; }

    public bool PlayOnEnable { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Begins from the start.</summary>
    public void Play()
    {
        Stop();
        if (Clip is null)
            return;

        if (_playback?.Clip != Clip)
            _playback = new ClipPlayback(this, Clip) { EventSent = name => Guard.Each(Signalled, name) };
        _playback.Start();
        IsPlaying = true;
    }

    public void Stop()
    {
        _playback?.Interrupt();
        IsPlaying = false;
    }

    void ITicked.Tick()
    {
        if (!IsPlaying || !_playback!.Advance(_playback.Share(Time.Delta)) || !_playback.HasEnded)
            return;

        Stop();
        Guard.Each(Finished);
    }

    protected override void OnRunningChanged()
    {
        Ticker.Animations.Add(this);
        if (!IsRunning)
            Stop();
        else if (PlayOnEnable)
            Play();
    }
}
