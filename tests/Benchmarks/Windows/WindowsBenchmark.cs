using System.Diagnostics;
using Client;

namespace Benchmarks;

/// <summary>
/// Opens a window of average size in a started client, then scrolls a long list. Times end before a frame's first GL call.
/// </summary>
internal sealed class WindowsBenchmark : IBenchmark
{
    private const int Runs = 200;
    private const int OpeningFrames = 20;

    public string Name => "windows";

    public void Run(string[] options)
    {
        using var client = new StartedClient();
        MeasureOpening(client, SampleWindows.Frames[0]);
        ListScrolling.Run(client.Clock, CoreUtils.uiManager.GetUILayer(UILayer.WindowLayer).Object);
    }

    private static double Median(IEnumerable<double> times) => times.Order().ElementAt(Runs / 2);

    private static void MeasureOpening(StartedClient client, UIInfo window)
    {
        var first = Open(client, window);
        var runs = Enumerable.Range(0, Runs).Select(_ => Open(client, window)).ToList();
        Console.WriteLine($"a window of {first.Objects} objects with its list, first opening of the process: {first.Built:F1} ms");
        Console.WriteLine($"the next five openings: {string.Join(", ", runs.Take(5).Select(run => $"{run.Built:F1}"))} ms");
        Console.WriteLine($"median of {Runs}: {Median(runs.Select(run => run.Built)):F2} ms of 8, shown in {runs[^1].Frames} frames; "
            + $"a frame of its clip {Median(runs.Select(run => run.ClipFrame)):F2} ms");
    }

    /// <returns>Built: all frames from the request until the window and its rows are laid out and meshed.</returns>
    private static (double Built, int Frames, double ClipFrame, int Objects) Open(StartedClient client, UIInfo window)
    {
        var watch = Stopwatch.StartNew();
        var frames = 0;
        CoreUtils.uiManager.ShowUI(window);
        for (; window.uiObj?.FindDescendant("UI_Sample_Row(Clone)") == null; frames++)
            client.Frame();

        var built = watch.Elapsed.TotalMilliseconds;
        watch.Restart();
        for (var i = 0; i < OpeningFrames; i++)
            client.Frame();

        var result = (built, frames, watch.Elapsed.TotalMilliseconds / OpeningFrames, window.uiObj.SelfAndDescendants().Count);
        CoreUtils.uiManager.CloseUI(window, IsForceClose: true);
        client.Frame();
        return result;
    }
}
