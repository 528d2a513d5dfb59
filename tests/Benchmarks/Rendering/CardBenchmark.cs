/*
 * Plays a script of views on an offscreen host and measures the game wherever the script says
 * "measure". Run registers that command as the script starts; Measure then steps frames through
 * the script's driver, waits for each picture and prints medians. The word after the command names
 * the view in the output and, with "--shots", its picture. The host is made to draw every frame
 * only while measuring.
 */
using System.Diagnostics;
using Launcher;

namespace Benchmarks;

/// <summary>
/// Whole frames of the real game at 1920 × 1080, each until its picture is done. Without a graphics card the processor's time for them
/// tells what one would have to do.
/// </summary>
internal sealed class CardBenchmark : IBenchmark
{
    private const int MostPreparingFrames = 8;

    private int _frames = 40;

    public string Name => "card";

    /// <param name="options">"--frames N" for each view, "--shots FOLDER" for their pictures, and "--script FILE" for other views.</param>
    public void Run(string[] options)
    {
        var line = new CommandLine(options);
        _frames = int.Parse(line.Value("--frames") ?? $"{_frames}");
        var shots = line.Value("--shots");
        var views = line.Value("--script") ?? Path.Combine(AppContext.BaseDirectory, "Rendering", "card.play");
        var launch = new Launch(new CommandLine(["--script", views, "--size", "1920x1080", "--shots", shots ?? "."]));
        using var session = new Session(PlayOptions.Read(new CommandLine([]), views));
        using var road = new Road(session);
        using var host = new Host(Name, 1920, 1080, offscreen: true) { DrawsEveryFrame = false };
        launch.ScriptStarting += road.Join;
        launch.ScriptStarting += script => script.Commands["measure"] = words => Measure(host, script.Driver, words[0], shots != null);
        launch.Run(host, session.Start);
    }

    private void Measure(Host host, ScriptDriver driver, string view, bool isShown)
    {
        if (isShown)
            driver.Shot(view);

        var (work, own, times) = (new double[_frames], new double[_frames], new double[_frames]);
        host.DrawsEveryFrame = true;
        // Frames below zero run like the others but are not recorded. With 40 frames the count
        // starts at -8, with 3 at -3.
        for (var frame = -Math.Min(MostPreparingFrames, _frames); frame < _frames; frame++)
        {
            var (start, used, began) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime, ThreadClock.Milliseconds);
            driver.Pause(1.0 / 60);
            // Read before Finish, so that the main thread's own time leaves out what it spends
            // there; the other two times include it. The processor's time is that of all threads
            // and can therefore exceed the elapsed time.
            var asked = ThreadClock.Milliseconds;
            host.Graphics.Finish();
            if (frame < 0)
                continue;

            own[frame] = asked - began;
            work[frame] = (Environment.CpuUsage.TotalTime - used).TotalMilliseconds;
            times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        host.DrawsEveryFrame = false;
        Console.WriteLine($"{view}: {Median(work):F0} ms of the processor, {Median(own):F1} of the main thread, {Median(times):F0} ms until the picture is done, "
            + $"{FrameRenderer.DrawCount} draws");
    }

    /// <summary>
    /// Of an even number of values this is the upper middle one: index 20 of 40. There must be at
    /// least one.
    /// </summary>
    private static double Median(double[] values) => values.Order().ElementAt(values.Length / 2);
}
