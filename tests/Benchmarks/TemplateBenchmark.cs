/*
 * Writes a window template to a temporary folder, mounts it, and times its first load and a later
 * build. It then copies the loaded template under a canvas again and again, steps the game loop
 * once for each copy, and destroys it. The copies need the template in memory only, so the folder
 * is gone before they start.
 */
using System.Diagnostics;
using Engine.UI;

namespace Benchmarks;

/// <summary>A window of 1,000 widgets from a template: its first use in a process, then opening it with layout and meshes.</summary>
internal sealed class TemplateBenchmark : IBenchmark
{
    private const int Runs = 200;

    /// <summary>
    /// Not an interpolated string, so {i} reaches the template reader as written. The tree has one
    /// root, 40 rows, and 320 cells of three objects each: 1,001 in all.
    /// </summary>
    private const string Window = """
        <rect fill="0" VerticalLayoutGroup.Spacing="2">
          <rect name="row{i}" repeat="40" h="18" HorizontalLayoutGroup.Spacing="2">
            <rect name="cell{i}" repeat="8" add="Image Button" size="170 18" color="#604020">
              <Image name="img_icon" left="2" size="14" color="#e8c060"/>
              <Text name="lbl_name" fill="20 0 0 0" text="Item {i}" fontSize="12" alignment="middle-left"/>
            </rect>
          </rect>
        </rect>
        """;

    public string Name => "template";

    public void Run(string[] options)
    {
        var folder = Directory.CreateTempSubdirectory("template-benchmark-");
        Files.Write(Path.Combine(folder.FullName, "ui", "Window.xml"), Window);
        AppFolders.Use(Tables.ContentFolder.Find());
        GameLoop.Reset(new ManualClock());
        var canvas = Canvas.CreateOnScreen("Canvas").Object;

        // Started before the mount, whose time therefore counts towards the first load.
        var watch = Stopwatch.StartNew();
        Assets.Mount(folder.FullName);
        var template = Assets.Require<SceneObject>("Window");
        Console.WriteLine($"first load of {template.SelfAndDescendants().Count} objects {watch.Elapsed.TotalMilliseconds:0.0} ms");
        watch.Restart();
        Templates.BuildSample("Window");
        Console.WriteLine($"a later load {watch.Elapsed.TotalMilliseconds:0.0} ms");
        folder.Delete(recursive: true);

        // ToList runs the openings here and in order, so runs[0] really is the first copy.
        var runs = Enumerable.Range(0, Runs).Select(_ => Open(template, canvas)).ToList();
        Console.WriteLine($"first copy {runs[0].Copy:0.0} ms, second {runs[1].Copy:0.0} ms");
        // The two medians are taken separately and may come from different runs.
        var copy = runs.Select(run => run.Copy).Order().ElementAt(Runs / 2);
        var open = runs.Select(run => run.Open).Order().ElementAt(Runs / 2);
        Console.WriteLine($"median: copy {copy:0.00} ms, with layout and meshes {open:0.00} ms");
    }

    private static (double Copy, double Open) Open(SceneObject template, SceneObject canvas)
    {
        var watch = Stopwatch.StartNew();
        var window = template.Copy(canvas);
        var copied = watch.Elapsed.TotalMilliseconds;
        GameLoop.Step();
        // The watch has not been restarted, so this time includes the copy.
        var opened = watch.Elapsed.TotalMilliseconds;
        // Destroyed after the last reading, so that removal is not timed and copies do not pile up
        // on the canvas.
        window.DestroyNow();
        return (copied, opened);
    }
}
