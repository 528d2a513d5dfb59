/*
 * Measures the main screen at rest and the opening of the profile window, in one started game. Run
 * lets the game play for a while first, then takes 1800 idle frames, then opens and closes the
 * window 20 times. Both parts print medians, and the second also prints its first run alone, since
 * that one includes loading.
 */
using System.Diagnostics;
using Client;

namespace Benchmarks;

/// <summary>Leaves the main screen alone over the city of a scenario, then opens the profile from it.</summary>
internal sealed class MainScreenBenchmark : IBenchmark
{
    private const int IdleFrames = 1800;
    private const int Openings = 20;

    public string Name => "main";

    public void Run(string[] options)
    {
        using var game = new StartedGame(options.FirstOrDefault() ?? "grown");
        game.Pause(15);
        MeasureIdling(game);
        MeasureOpening(game, UI.s_PlayerInfo);
    }

    private static void MeasureIdling(StartedGame game)
    {
        var frames = new (double Time, long Bytes)[IdleFrames];
        for (var i = 0; i < IdleFrames; i++)
        {
            game.Settle();
            // Settle has already run when the counters are read, so its cost stays out of the
            // frame. The bytes are those of this thread.
            var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            game.Frame();
            frames[i] = (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - bytes);
        }

        // Times and bytes are sorted apart, so the two medians may stem from different frames.
        var time = frames.Select(frame => frame.Time).Order().ElementAt(IdleFrames / 2);
        Console.WriteLine($"idle, median of {IdleFrames} frames: {time:F3} ms, "
            + $"{frames.Select(frame => frame.Bytes).Order().ElementAt(IdleFrames / 2)} bytes");
        Console.WriteLine(
            $"frames that allocate: {frames.Count(frame => frame.Bytes > 0)}, {frames.Sum(frame => frame.Bytes)} bytes in all");
    }

    private static void MeasureOpening(StartedGame game, UIInfo window)
    {
        var runs = new List<(double Time, int Frames)>();
        for (var i = 0; i < Openings; i++)
        {
            var watch = Stopwatch.StartNew();
            window.Show();
            // The watch was started before Show and runs until the window is active, so it
            // includes the frames that pass meanwhile.
            var frames = game.Until(() => window.IsActive);
            runs.Add((watch.Elapsed.TotalMilliseconds, frames));
            // Closing and pausing make the next run start without the window on screen.
            window.Close();
            game.Pause(1);
        }

        Console.WriteLine($"{window}, first opening with its loading: {runs[0].Time:F1} ms, shown in frame {runs[0].Frames}");
        Console.WriteLine($"median of {Openings}: {runs.Select(run => run.Time).Order().ElementAt(Openings / 2):F2} ms, "
            + $"shown in frame {runs[^1].Frames}");
    }
}
