namespace Engine;

/// <summary>The clocks of the frame loop, all in seconds and all derived from <see cref="Clock"/>.</summary>
public static class Time
{
    private const int FixedStepsASecond = 50;
    private const float Smoothing = 0.2f;
    private const int DefaultFrameRate = 60;

    private static long s_start = TimeProvider.System.GetTimestamp();
    private static long s_fixedSteps;

    /// <summary>Real time in play, a <see cref="ManualClock"/> in tests and scripts. Nothing else reads the wall clock.</summary>
    public static TimeProvider Clock { get; private set; } = TimeProvider.System;

    /// <summary>How fast game time runs.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Game time at the start of this frame.</summary>
    public static double Now { get; private set; }

    /// <summary>
    /// <see cref="Now"/> as shaders get it. It begins anew after some hours, since a float that counts days moves in steps that are seen.
    /// </summary>
    public static float ForShaders => (float)(Now % 14_400);

    /// <summary>Game time since the last frame.</summary>
    public static float Delta { get; private set; }

    /// <summary>Real time at the start of this frame.</summary>
    public static double UnscaledNow { get; private set; }

    public static float UnscaledDelta { get; private set; }

    /// <summary><see cref="Delta"/> with single long and short frames evened out.</summary>
    public static float SmoothDelta { get; private set; }

    /// <summary>Real time since the start, read at the call.</summary>
    public static double RealNow => Clock.GetElapsedTime(s_start).TotalSeconds;

    public static long Frame { get; private set; }

    /// <summary>The measured frames a second, smoothed.</summary>
    public static float FrameRate { get; private set; }

    /// <summary>The frames a second that the host aims at while somebody plays; 0 or less runs as fast as it can.</summary>
    public static int TargetFrameRate { get; set; } = DefaultFrameRate;

    /// <summary>
    /// While something loads in many small steps, each of which waits for a frame, the frames follow each other closely. They are drawn
    /// no more often than otherwise.
    /// </summary>
    public static bool IsLoading { get; set; }

    internal static void Restart(TimeProvider clock)
    {
        Clock = clock;
        s_start = clock.GetTimestamp();
        s_fixedSteps = 0;
        Scale = 1;
        TargetFrameRate = DefaultFrameRate;
        IsLoading = false;
        Now = UnscaledNow = 0;
        Delta = UnscaledDelta = SmoothDelta = FrameRate = 0;
    }

    internal static void BeginFrame()
    {
        var real = RealNow;
        var elapsed = real - UnscaledNow;
        UnscaledNow = real;
        Now += elapsed * Scale;
        UnscaledDelta = (float)elapsed;
        Delta = UnscaledDelta * Scale;
        SmoothDelta = SmoothDelta == 0 ? Delta : float.Lerp(SmoothDelta, Delta, Smoothing);
        if (elapsed > 0)
            FrameRate = FrameRate == 0 ? 1 / UnscaledDelta : 1 / float.Lerp(1 / FrameRate, UnscaledDelta, Smoothing);
        Frame++;
    }

    /// <summary>The fixed steps due in this frame. Those beyond the limit are dropped, or a slow frame would breed slower ones.</summary>
    internal static int TakeFixedSteps(int limit)
    {
        var due = (long)((Now * FixedStepsASecond) + 1e-6) - s_fixedSteps;
        s_fixedSteps += due;
        return (int)Math.Min(due, limit);
    }

    /// <summary>Whether a moment has come, forgiving the rounding that adding up frame times brings.</summary>
    internal static bool HasReached(double now, double moment) => now >= moment - 1e-6;
}
