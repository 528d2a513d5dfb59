namespace Engine;

/// <summary>A clock that moves only when it is told to. Any thread may read it.</summary>
public sealed class ManualClock(DateTimeOffset start) : TimeProvider
{
    private static readonly TimeSpan s_longestJob = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan s_longestExchange = TimeSpan.FromSeconds(60);

    private long _ticks;
    private long _sleptTicks;

    public ManualClock() : this(new DateTimeOffset(2026, 1, 5, 12, 0, 0, TimeSpan.Zero))
    {
    }

    /// <summary>Whether all has arrived that the program and a peer on this clock have sent each other. Null without a peer.</summary>
    public Func<bool>? IsPeerInStep { get; set; }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public override DateTimeOffset GetUtcNow() => start.AddTicks(GetTimestamp() + Interlocked.Read(ref _sleptTicks));

    public void Advance(double seconds) => Interlocked.Add(ref _ticks, TicksOf(seconds));

    /// <summary>The computer sleeps: the date moves on, but not the time that a program measures.</summary>
    public void Sleep(double seconds) => Interlocked.Add(ref _sleptTicks, TicksOf(seconds));

    /// <summary>Moves on by one frame's time and runs that frame.</summary>
    public void Step(double seconds = 1.0 / 60)
    {
        Advance(seconds);
        GameLoop.Step();
    }

    /// <summary>Waits until the workers and the peer have done what the last frame gave them, so that each run is like the last.</summary>
    /// <exception cref="TimeoutException">The peer hangs.</exception>
    public void Settle()
    {
        Workers.AwaitJobs(s_longestJob);
        if (IsPeerInStep != null && !SpinWait.SpinUntil(IsPeerInStep, s_longestExchange))
            throw new TimeoutException("The peer has not served what was sent to it.");
    }

    /// <summary>Runs frames at 60 a second for the given time. It never outruns a peer.</summary>
    public void Run(double seconds)
    {
        for (var frames = (int)Math.Ceiling((seconds * 60) - 1e-6); frames > 0; frames--)
        {
            if (IsPeerInStep != null)
                Settle();
            Step();
        }
    }

    private static long TicksOf(double seconds) => (long)Math.Round(seconds * TimeSpan.TicksPerSecond);
}
