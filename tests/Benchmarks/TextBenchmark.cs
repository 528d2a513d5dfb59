/*
 * Measures text layout for samples in several scripts. Each sample is laid out once as a first
 * sight, and then three kinds of repeated work follow: measuring text not seen before, measuring
 * the same text again, and laying it out at a changed width. The repeats share one layout object
 * and one list of quads, and a running number tells them apart.
 */
using System.Diagnostics;
using Engine;
using Engine.Typography;
using Tables;

namespace Benchmarks;

/// <summary>What a label costs: the first time its text is seen, when it is measured again, and when it is laid out anew.</summary>
internal sealed class TextBenchmark : IBenchmark
{
    private static readonly (string Name, string Text)[] s_samples =
    [
        ("timer", "02:14:"),
        ("English", "Upgrade the <color=#c02010>archery range</color> to train stronger troops. Level "),
        ("Chinese", "升级靶场以训练更强大的部队，保卫我们的城市。等级"),
        ("Arabic", "قم بترقية ميدان الرماية لتدريب قوات أقوى. المستوى "),
    ];

    public string Name => "text";

    public void Run(string[] options)
    {
        AppFolders.Use(ContentFolder.Find());
        var settings = new TextSettings { Extents = new(300, 100) };
        var layout = new TextLayout();
        var quads = new List<TextQuad>();
        foreach (var (name, text) in s_samples)
        {
            // Must precede the repeated work on this sample, which would otherwise have loaded its
            // glyphs already.
            var start = Stopwatch.GetTimestamp();
            layout.Update(text, settings);
            layout.GetQuads(quads, Color.White, 1);
            var first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

            // The appended number makes each string new, as in "02:14:7", so no earlier
            // measurement can answer for it.
            var fresh = Microseconds(round => TextMeasure.Width(text + round, settings));
            var known = Microseconds(_ => TextMeasure.Height(text, settings, 300));
            // The width alternates between 300 and 301, so that no update has the same settings as
            // the one before.
            var placed = Microseconds(round =>
            {
                layout.Update(text, settings with { Extents = new(300 + round % 2, 100) });
                layout.GetQuads(quads, Color.White, 1);
            });
            Console.Write($"{name,-8} font and glyphs {first:0.0} ms, new text {fresh:0.0} µs, ");
            Console.WriteLine($"measure {known:0.00} µs, layout and quads {placed:0.0} µs");
        }
    }

    /// <summary>The best of several batches; the first ones also warm the code up.</summary>
    private static double Microseconds(Action<int> work)
    {
        const int Rounds = 5000;
        var best = double.MaxValue;
        for (var batch = 0; batch < 20; batch++)
        {
            var start = Stopwatch.GetTimestamp();
            // The number runs on across batches: batch 3, round 7 passes 15007. Starting again at
            // zero would repeat texts that an earlier batch had measured.
            for (var round = 0; round < Rounds; round++)
                work(batch * Rounds + round);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMicroseconds / Rounds);
        }

        return best;
    }
}
