using System.Diagnostics;
using Client;

namespace Benchmarks;

/// <summary>
/// The time and the memory that the territory grid takes for the flags of ten alliances, spread over all its blocks; and how long their
/// borders take, of which the main thread's frames must stay short.
/// </summary>
internal sealed class TerritoryBenchmark : IBenchmark
{
    private const int FlagSize = 5;
    private const int Batch = 80;

    public string Name => "territory";

    public void Run(string[] options)
    {
        foreach (var flags in new[] { 1000, 1000, 10_000 })
            Measure(flags);

        using var client = new StartedClient();

        // The first frame of all reads the sounds and much else, long before any border is drawn.
        client.Frame();
        client.Frame();
        foreach (var round in new[] { "first", "again", "and again" })
            MeasureBorders(client, round);
    }

    private static void MeasureBorders(StartedClient client, string round)
    {
        var grid = new TerritoryGrid(_ => true);
        foreach (var batch in Enumerable.Range(0, 1000).Select(Flag).Chunk(Batch))
            grid.Claim(batch, []);

        var all = Draw(client, grid, [.. Enumerable.Range(1, 10).Select(alliance => (long)alliance)]);
        grid.Remove([1]);
        var one = Draw(client, grid, [1]);
        Console.WriteLine($"borders of 1000 flags, {round}: {all.Total:F0} ms, the longest frame {all.Longest:F1} ms; "
            + $"after one flag's change {one.Total:F0} ms, the longest frame {one.Longest:F1} ms");
    }

    /// <summary>Until all lines are there. Only the time of the main thread counts as a frame's.</summary>
    private static (double Total, double Longest) Draw(StartedClient client, TerritoryGrid grid, HashSet<long> alliances)
    {
        GC.Collect();
        var (start, longest, isBegun) = (Stopwatch.GetTimestamp(), 0d, false);
        do
        {
            var frameStart = ThreadClock.Milliseconds;
            if (DomainMgr.CheckTerritoryUpdate() && !isBegun)
            {
                isBegun = true;
                var view = new TerritoryData { type = TerritoryType.Active, width = 1 };
                grid.FillView(TerritoryState.Active, view, alliances);
                DomainMgr.UpdateTerritoryS([view], alliances);
            }

            client.Frame();
            longest = Math.Max(longest, ThreadClock.Milliseconds - frameStart);
        }
        while (!DomainMgr.CheckTerritoryUpdate() || DomainLineMgr.Instance.IsLoading);

        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, longest);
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
        return new()
        {
            object_id = number + 1, alliance_id = alliance + 1, posList = cells,
            territory_pos_x = column, territory_pos_y = row, territorySize = FlagSize + 1,
        };
    }

    private static double Time(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
