using System.Diagnostics;
using Client;
using Tables;

namespace Benchmarks;

/// <summary>Opens a window of average size in a started client, then scrolls a long list. Times end before a frame's first GL call.</summary>
internal sealed class WindowsBenchmark : IBenchmark
{
    private const int Runs = 200;
    private const int OpeningFrames = 20;

    private readonly ManualClock _clock = new();

    public string Name => "windows";

    public void Run(string[] options)
    {
        var data = Directory.CreateTempSubdirectory("windows-benchmark-");
        StartClient(data.FullName);
        MeasureOpening(SampleWindows.Frames[0]);
        ListScrolling.Run(_clock, CoreUtils.uiManager.GetUILayer(UILayer.WindowLayer).Object);
        GameLoop.Shutdown();
        data.Delete(recursive: true);
    }

    private static double Median(IEnumerable<double> times) => times.Order().ElementAt(Runs / 2);

    private void StartClient(string data)
    {
        GameLoop.Reset(_clock);
        AppFolders.Use(ContentFolder.Find(), data);
        Preferences.SetFloat(PerformanceTester.ScoreKey, 100);
        AppFacade.GetInstance().RemoveCommand(AppFacade.STARTUP);
        var app = ClientApp.OpenStartScene();
        while (!app.mCanUpdate)
        {
            if (app.StartFailure != null)
                throw new InvalidOperationException(app.StartFailure);

            _clock.Step();
            Thread.Sleep(1);
        }

        LanguageUtils.SetLanguage((int)SystemLanguage.English);
    }

    private void MeasureOpening(UIInfo window)
    {
        var first = Open(window);
        var runs = Enumerable.Range(0, Runs).Select(_ => Open(window)).ToList();
        Console.WriteLine($"a window of {first.Objects} objects with its list, first opening of the process: {first.Built:F1} ms");
        Console.WriteLine($"the next five openings: {string.Join(", ", runs.Take(5).Select(run => $"{run.Built:F1}"))} ms");
        Console.WriteLine($"median of {Runs}: {Median(runs.Select(run => run.Built)):F2} ms of 8, shown in {runs[^1].Frames} frames; "
            + $"a frame of its clip {Median(runs.Select(run => run.ClipFrame)):F2} ms");
    }

    /// <returns>Built: all frames from the request until the window and its rows are laid out and meshed.</returns>
    private (double Built, int Frames, double ClipFrame, int Objects) Open(UIInfo window)
    {
        var watch = Stopwatch.StartNew();
        var frames = 0;
        CoreUtils.uiManager.ShowUI(window);
        for (; window.uiObj?.FindDescendant("UI_Sample_Row(Clone)") == null; frames++)
            Frame();

        var built = watch.Elapsed.TotalMilliseconds;
        watch.Restart();
        for (var i = 0; i < OpeningFrames; i++)
            Frame();

        var result = (built, frames, watch.Elapsed.TotalMilliseconds / OpeningFrames, window.uiObj.SelfAndDescendants().Count);
        CoreUtils.uiManager.CloseUI(window, IsForceClose: true);
        Frame();
        return result;
    }

    private void Frame()
    {
        _clock.Step();
        FrameRenderer.Prepare();
    }
}
