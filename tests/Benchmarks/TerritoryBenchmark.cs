using System.Diagnostics;
using Client;

namespace Benchmarks;

/// <summary>The time and the memory that the territory grid takes for the flags of ten alliances, spread over all its blocks.</summary>
internal sealed class TerritoryBenchmark : IBenchmark
{
    private const int FlagSize = 5;
    private const int Batch = 80;

    public string Name => "territory";

    public void Run(string[] options)
    {
        foreach (var flags in new[] { 1000, 1000, 10_000 })
            Measure(flags);
    }

    private static void Measure(int flags)
    {
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var grid = new TerritoryGrid(_ => true);
        var batches = Enumerable.Range(0, flags).Select(Flag).Chunk(Batch).Select(batch => Time(() => grid.Claim(batch, []))).ToList();
        var megabytes = (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6;
        var change = Time(() => grid.Claim([Flag(0)], []));
        var view = Time(() => grid.FillView(TerritoryState.Active, new TerritoryData(), null));
        Console.WriteLine($"{flags} flags: {megabytes:F1} MB; {batches.Sum():F1} ms, the longest batch {batches.Max():F1} ms; "
            + $"one flag changed {change:F2} ms; a view of all {view:F1} ms");
    }

    /// <summary>Neighbours overlap by a cell, so that some claims wait.</summary>
    private static ObjectTerritoryData Flag(int number)
    {
        var (alliance, place) = (number % 10, number / 10);
        var (column, row) =
            (280 + alliance % 3 * 300 + place % 32 * (FlagSize - 1), 280 + alliance / 3 * 250 + place / 32 * (FlagSize - 1));
        var cells = TerritoryProxy.GenerateTerritoryTilePos(column, row, FlagSize);
        return new() { object_id = number + 1, alliance_id = alliance + 1, posList = cells };
    }

    private static double Time(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
