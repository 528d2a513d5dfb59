namespace Engine;

/// <summary>A clock that moves only when it is told to. Any thread may read it.</summary>
public sealed class ManualClock(DateTimeOffset start) : TimeProvider
{
    private long _ticks;

    public ManualClock() : this(new DateTimeOffset(2026, 1, 5, 12, 0, 0, TimeSpan.Zero))
    {
    }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public override DateTimeOffset GetUtcNow() => start.AddTicks(GetTimestamp());

    public void Advance(double seconds) => Interlocked.Add(ref _ticks, (long)Math.Round(seconds * TimeSpan.TicksPerSecond));

    /// <summary>Moves on by one frame's time and runs that frame.</summary>
    public void Step(double seconds = 1.0 / 60)
    {
        Advance(seconds);
        GameLoop.Step();
    }

    /// <summary>Runs frames at 60 a second for the given time.</summary>
    public void Run(double seconds)
    {
        for (var frames = (int)Math.Ceiling((seconds * 60) - 1e-6); frames > 0; frames--)
            Step();
    }
}
