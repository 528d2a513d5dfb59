using Client;
using Launcher;

namespace Benchmarks;

/// <summary>The whole game on its local server, in a scenario and without a window, on a clock stepped by hand.</summary>
internal sealed class StartedGame : IDisposable
{
    private const int PatienceFrames = 3600;

    private readonly ManualClock _clock = new();
    private readonly Session _session;

    public StartedGame(string scenario)
    {
        GameLoop.Reset(_clock);
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);
        var data = Directory.CreateTempSubdirectory("benchmark-").FullName;
        var options = PlayOptions.Read(new CommandLine(["--scenario", scenario, "--data", data]), script: null);
        _session = new Session(options with { IsThrowaway = true });
        _session.Start();
        Until(() => UI.s_mainInterface.IsActive && !UI.s_Loading.IsOpen);
    }

    /// <summary>Waits for the server and the loaders, and collects garbage as the host does. None of it is part of a frame.</summary>
    public void Settle()
    {
        _clock.Settle();
        Garbage.CollectInRest();
    }

    /// <summary>All of a frame before its first GL call.</summary>
    public void Frame()
    {
        _clock.Step();
        FrameRenderer.Prepare();
    }

    /// <summary>The next frame comes so much later.</summary>
    public void Stall(double seconds) => _clock.Advance(seconds);

    /// <returns>The frames that it took.</returns>
    public int Until(Func<bool> condition)
    {
        var frames = 0;
        for (; !condition(); frames++)
        {
            if (frames > PatienceFrames)
                throw new TimeoutException("The game has not come that far.");
            Settle();
            Frame();
        }

        return frames;
    }

    public void Pause(double seconds)
    {
        var end = Time.Now + seconds;
        Until(() => Time.Now >= end);
    }

    public void Dispose()
    {
        GameLoop.Shutdown();
        _session.Dispose();
    }
}
