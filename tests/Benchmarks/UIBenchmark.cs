/*
 * Measures a window of many widgets in an offscreen host. A manual clock drives the game loop: a
 * timed frame applies a change, steps the clock and prepares the renderer. The openings come
 * first, and the window left by the last of them serves the measurements of moving, ray casting
 * and resting. Drawing is switched on for the final part alone, which counts allocations, layouts,
 * mesh rebuilds and uploads over still frames.
 */
using System.Diagnostics;
using Client;
using Engine.UI;
using Tables;

namespace Benchmarks;

/// <summary>A window of 1,000 widgets: loading, copying and opening it, and its later cost. Times end before a frame's first GL call.</summary>
internal sealed class UIBenchmark : IBenchmark
{
    private const int Openings = 200;
    private const int Frames = 300;

    /// <summary>
    /// Each of the 200 cells is itself a graphic and holds four more, which makes 1,000 besides the
    /// background.
    /// </summary>
    private const string Window = """
        <rect add="Image" fill="0" color="#1d2f33">
          <GridLayoutGroup padding="8" cellSize="66 74" spacing="5" childAlignment="middle-center"/>
          <rect name="cell{i}" repeat="200" add="Image Button" sprite="ui_common[row]">
            <Image name="img_icon" top="4" size="40" sprite="ui_icon[bag]"/>
            <Image name="img_dot" right="2" top="2" size="12" color="#b5492f"/>
            <Text name="lbl_name" left="2" right="2" top="42" h="16" fontSize="12" alignment="middle-center" text="Item {i}"/>
            <Text name="lbl_count" left="2" right="2" top="56" h="16" fontSize="12" alignment="middle-center" add="Shadow" text="{i}00"/>
          </rect>
        </rect>
        """;

    /// <summary>
    /// The game loop is reset to this same clock, so stepping it runs a frame of the game.
    /// </summary>
    private readonly ManualClock _clock = new();

    public string Name => "ui";

    public void Run(string[] options)
    {
        AppFolders.Use(ContentFolder.Find());
        GameLoop.Reset(_clock);
        using var host = new Host("ui", offscreen: true) { DrawsEveryFrame = false };
        var canvas = Canvas.CreateOnScreen("Canvas");
        var template = LoadTemplate();

        SceneObject window = null!;
        var openings = new List<double>();
        // Runs once more than Openings, as index 0 is the cold opening that is printed by itself.
        for (var i = 0; i <= Openings; i++)
        {
            // The previous window goes before the timing starts. The last one is kept, as the code
            // below still needs it.
            window?.DestroyNow();
            openings.Add(TimeFrame(() => window = template.Copy(canvas.Object)));
        }
        Console.WriteLine($"{window!.GetAllInChildren<Graphic>().Count} widgets in {FrameRenderer.DrawCount} draws");
        Console.WriteLine($"first opening, with pictures, glyphs and compiling: {openings[0]:F1} ms");
        Console.WriteLine($"the next five, before the runtime has optimised: {Median(openings[1..6]):F1} ms");
        // Copied without a parent and with no frame stepped, so no layout is included, though
        // destroying the copy is.
        Console.WriteLine($"copying alone: {Median(Enumerable.Range(0, Frames).Select(_ => Measure(() => template.Copy().DestroyNow()))):F2} ms");

        var cell = window.GetChild(0).Rect()!;
        // Adds to the position, so that each frame sees a real change; setting a fixed value would
        // change nothing after the first.
        Console.WriteLine($"frame in which one widget moves: {MedianFrame(() => cell.AnchoredPosition += Vector2.UnitX):F3} ms");
        Console.WriteLine($"ray cast: {Median(Enumerable.Range(0, Frames).Select(i => Measure(() => UIRaycast.Top(new(i, i))))):F3} ms");
        Console.WriteLine($"still frame: {MedianFrame(() => { }):F3} ms");

        host.DrawsEveryFrame = true;
        // One frame passes before the first count, so that the work of starting to draw is not
        // charged to the still frames.
        host.Frame();
        var before = Count(host);
        for (var i = 0; i < Frames; i++)
            _clock.Step();
        var after = Count(host);
        Console.WriteLine($"open {Median(openings):F2} ms; {Frames} still frames: {after.Bytes - before.Bytes} bytes, "
            + $"{after.Layouts - before.Layouts} layouts, {after.Meshes - before.Meshes} mesh rebuilds, "
            + $"{after.Uploads - before.Uploads} uploads");
    }

    private static SceneObject LoadTemplate()
    {
        var folder = Directory.CreateTempSubdirectory("ui-benchmark-");
        Files.Write(Path.Combine(folder.FullName, "ui", "Window.xml"), Window);
        TemplateTypes.RegisterNeighboursOf<ClientApp>();
        // Both mounts happen before the timing below, so the first load covers the template itself
        // and not the mounting.
        Assets.Mount(AppFolders.Content);
        Assets.Mount(folder.FullName);

        SceneObject template = null!;
        Console.WriteLine($"first load: {Measure(() => template = Assets.Require<SceneObject>("Window")):F1} ms");
        Console.WriteLine($"a later load: {Measure(() => Templates.BuildSample("Window")):F1} ms");
        folder.Delete(recursive: true);
        return template;
    }

    /// <summary>
    /// Running totals, of which two snapshots are subtracted. The bytes are those of the calling
    /// thread alone.
    /// </summary>
    private static (long Bytes, long Layouts, long Meshes, long Uploads) Count(Host host) =>
        (GC.GetAllocatedBytesForCurrentThread(), UIStats.Layouts, UIStats.MeshRebuilds, host.Graphics.Uploads);

    private static double Median(IEnumerable<double> times)
    {
        double[] sorted = [.. times.Order()];
        // For an even count this is the upper of the two middle values: index 150 of 300. An empty
        // sequence would throw.
        return sorted[sorted.Length / 2];
    }

    private static double Measure(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private double MedianFrame(Action change) => Median(Enumerable.Range(0, Frames).Select(_ => TimeFrame(change)));

    /// <summary>
    /// The order matters: the step has to see the change, and Prepare has to see what the step made
    /// of it.
    /// </summary>
    private double TimeFrame(Action change) => Measure(() =>
    {
        change();
        _clock.Step();
        FrameRenderer.Prepare();
    });
}
