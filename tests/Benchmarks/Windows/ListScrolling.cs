/*
 * Times the frames of a long list in the sample controls window. Run sets up the list, grows it
 * from 20 to 10,000 rows and hands it to Scroll twice, once with a small step and once with a
 * random jump. The times come from TimeFrame, which applies one change, steps the clock and
 * prepares the frame. The list gets its templates and its ItemEnter callback before its first
 * FillContent, because Fill writes the name and share into rows as they enter.
 */
using System.Diagnostics;
using Client;
using Engine.UI;

namespace Benchmarks;

/// <summary>Scrolls a list of 10,000 rows of five widgets in a started client. Times end before a frame's first GL call.</summary>
internal static class ListScrolling
{
    private const string Row = "UI_ControlsSampleRow";
    private const int Rows = 10_000;
    private const int Frames = 1500;

    public static void Run(ManualClock clock, SceneObject parent)
    {
        var sample = Assets.Instantiate("UI_ControlsSample", parent);
        sample.Find("pl_sparks")!.SetActive(false);
        var list = sample.Find("sv_rows")!.Get<ListView>()!;
        string[] names = [.. Enumerable.Range(1, Rows).Select(number => $"Row {number}")];
        var templates = new Dictionary<string, SceneObject> { [Row] = Assets.Require<SceneObject>(Row) };
        list.SetInitData(templates, new ListView.FuncTab { ItemEnter = item => Fill(item, names[item.index]) });
        // The time is dropped: this fill shows 20 rows first, so the next timing covers just the
        // growth of a list already on screen.
        TimeFrame(clock, list, static list => list.FillContent(20));
        clock.Run(1);
        Console.WriteLine($"growing a shown list to {Rows} rows: {TimeFrame(clock, list, static list => list.FillContent(Rows)):F2} ms");

        Scroll(clock, list, "20 units a frame", static list => list.SetContainerPos(list.GetContainerPos() + 20));
        Scroll(clock, list, "a new view each frame", static list => list.MovePanelToItemIndex(Dice.Range(0, Rows - 20)));
        sample.DestroyNow();
    }

    private static void Fill(ListView.ListItem item, string name)
    {
        item.go.Find("lbl_name")!.Get<Text>()!.text = name;
        // The share follows the last digit of the index, so item 37 gets 0.7 and reads "Row 38".
        item.go.Find("pb_share")!.Get<Slider>()!.Value = item.index % 10 / 10.0;
    }

    private static void Scroll(ManualClock clock, ListView list, string pace, Action<ListView> move)
    {
        var times = new double[Frames];
        // An untimed pass of 1500 frames keeps first-use costs, such as compiling, out of the
        // times and the byte count.
        for (var i = 0; i < Frames; i++)
            TimeFrame(clock, list, move);

        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++)
            times[i] = TimeFrame(clock, list, move);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;

        // Sorting lets an index serve as a percentile: 750 is the median, and 1485 leaves 14 of
        // the 1500 frames behind it.
        Array.Sort(times);
        Console.WriteLine($"scrolling {pace}: median {times[Frames / 2]:F2} ms, 99 % under {times[Frames * 99 / 100]:F2} ms of 16.7; "
            + $"{allocated / Frames} bytes a frame; {list.listContainer!.Object.ChildCount} row objects");
    }

    private static double TimeFrame(ManualClock clock, ListView list, Action<ListView> change)
    {
        var start = Stopwatch.GetTimestamp();
        change(list);
        clock.Step();
        FrameRenderer.Prepare();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
