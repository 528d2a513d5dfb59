namespace Engine;

/// <summary>
/// How many frames a second the host runs: as many as the game asks for while somebody plays, and fewer while nobody does, which keeps a
/// laptop cool, quiet and running. Whoever steps the frames by hand is not concerned.
/// </summary>
public static class FramePace
{
    private const int UntouchedRate = 30, BackgroundRate = 10;
    private const double UntouchedAfter = 10, BackgroundAfter = 1;

    private static double s_lastUse;
    private static int s_mostFrames = int.MaxValue;
    private static Matrix4x4 s_view;

    static FramePace() => GameLoop.Resetting += () => (s_lastUse, s_mostFrames) = (0, int.MaxValue);

    /// <summary>Frames are left out. What judges the machine by its frames waits until that is over.</summary>
    public static bool IsResting => s_mostFrames < Time.TargetFrameRate;

    /// <summary>The time from one frame to the next; none to run as fast as can be.</summary>
    internal static TimeSpan FrameLength =>
        Time.TargetFrameRate > 0 ? TimeSpan.FromSeconds(1.0 / Math.Min(Time.TargetFrameRate, s_mostFrames)) : TimeSpan.Zero;

    /// <summary>Something has come that the next frames must answer smoothly.</summary>
    internal static void Hurry() => s_lastUse = Time.RealNow;

    /// <summary>The host calls it after each frame.</summary>
    internal static void Follow()
    {
        // Steps are seen most when the whole picture moves, also where nobody touches it.
        if (Time.IsLoading || (Camera.Main is { } camera && s_view != (s_view = camera.ViewMatrix)))
            Hurry();

        var untouched = Time.RealNow - s_lastUse;
        s_mostFrames = !GameLoop.HasFocus && untouched > BackgroundAfter ? BackgroundRate
            : untouched > UntouchedAfter ? UntouchedRate
            : int.MaxValue;
    }
}
