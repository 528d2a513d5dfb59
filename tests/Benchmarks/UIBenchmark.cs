using System.Diagnostics;
using Engine.UI;
using Gallery;
using Tables;

namespace Benchmarks;

/// <summary>Opening a window of 1,000 widgets, and what it costs afterwards. Times end before a frame's first GL call.</summary>
internal sealed class UIBenchmark : IBenchmark
{
    private const string Template = "Crowd";
    private const int Openings = 200;
    private const int Frames = 300;

    private readonly ManualClock _clock = new();

    public string Name => "ui";

    public void Run(string[] options)
    {
        AppFolders.Use(ContentFolder.Find());
        GameLoop.Reset(_clock);
        using var host = new Host("ui", offscreen: true) { DrawsEveryFrame = false };
        TemplateTypes.RegisterNeighboursOf<IPage>();
        Assets.Mount(AppFolders.Content, "gallery");
        var canvas = Canvas.CreateOnScreen("Canvas");

        SceneObject window = null!;
        var openings = new List<double>();
        for (var i = 0; i <= Openings; i++)
        {
            window?.DestroyNow();
            openings.Add(TimeFrame(() => window = Assets.Instantiate(Template, canvas.Object)));
        }
        Console.WriteLine($"{window!.GetAllInChildren<Graphic>().Count} widgets in {FrameRenderer.DrawCount} draws");
        Console.WriteLine($"first opening, with loading, glyphs and compiling: {openings[0]:F1} ms");
        Console.WriteLine($"the next five, before the runtime has optimised: {Median(openings[1..6]):F1} ms");

        var cell = window.GetChild(0).Rect()!;
        Console.WriteLine($"frame in which one widget moves: {MedianFrame(() => cell.AnchoredPosition += Vector2.UnitX):F3} ms");
        Console.WriteLine($"ray cast: {Median(Enumerable.Range(0, Frames).Select(i => Measure(() => UIRaycast.Top(new(i, i))))):F3} ms");
        Console.WriteLine($"still frame: {MedianFrame(() => { }):F3} ms");

        host.DrawsEveryFrame = true;
        host.Frame();
        var before = Count(host);
        for (var i = 0; i < Frames; i++)
            _clock.Step();
        var after = Count(host);
        Console.WriteLine($"open {Median(openings):F2} ms; {Frames} still frames: {after.Bytes - before.Bytes} bytes, "
            + $"{after.Layouts - before.Layouts} layouts, {after.Meshes - before.Meshes} mesh rebuilds, "
            + $"{after.Uploads - before.Uploads} uploads");
    }

    private static (long Bytes, long Layouts, long Meshes, long Uploads) Count(Host host) =>
        (GC.GetAllocatedBytesForCurrentThread(), UIStats.Layouts, UIStats.MeshRebuilds, host.Graphics.Uploads);

    private static double Median(IEnumerable<double> times)
    {
        double[] sorted = [.. times.Order()];
        return sorted[sorted.Length / 2];
    }

    private static double Measure(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private double MedianFrame(Action change) => Median(Enumerable.Range(0, Frames).Select(_ => TimeFrame(change)));

    private double TimeFrame(Action change) => Measure(() =>
    {
        change();
        _clock.Step();
        FrameRenderer.Prepare();
    });
}
