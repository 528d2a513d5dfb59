using System.Diagnostics;

namespace Benchmarks;

/// <summary>A window off screen in which frames are run by hand, timed up to their first GL call and up to the end of drawing.</summary>
internal sealed class FrameStage : IDisposable
{
    public const int Frames = 200;

    private readonly ManualClock _clock = new();

    public FrameStage()
    {
        GameLoop.Reset(_clock);
        Window = new Window("Benchmarks", Screen.DefaultWidth, Screen.DefaultHeight, offscreen: true);
        Device = new GraphicsDevice(Window.Gl);
    }

    public Window Window { get; }

    public GraphicsDevice Device { get; }

    public static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToList();
        return sorted[sorted.Count / 2];
    }

    /// <summary>Repeats a frame until the runtime has had the time to compile it for good.</summary>
    public static void WarmUp(Action frame)
    {
        // In play a scene has long been through a collection; frames that allocate nothing would never bring one about.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
        var watch = Stopwatch.StartNew();
        for (var count = 0; count < 90 || watch.Elapsed.TotalSeconds < 2; count++)
            frame();
    }

    /// <summary>Times in milliseconds.</summary>
    public (double Own, double Total, long Bytes) Frame(Action? first = null)
    {
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        first?.Invoke();
        _clock.Step();
        FrameRenderer.Prepare();
        var own = Stopwatch.GetElapsedTime(start);
        Device.DrawFrame(Window.PixelWidth, Window.PixelHeight);
        Device.Finish();
        return (own.TotalMilliseconds, Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    public void Dispose()
    {
        Device.Dispose();
        Window.Dispose();
    }
}
