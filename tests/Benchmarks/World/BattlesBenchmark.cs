/*
 * Measures two loads of the server by the processor time of the calling thread: finding ways
 * across the land, and handling a world full of marches. MeasureWays times searches between random
 * points. MedianSecond builds a world in a temporary folder, lets SendOut give 100 lords five
 * marches each, then advances a manual clock second by second and drains the due events. It
 * returns the median for the caller to print.
 */
using Protomsg;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>
/// The server's share of marches, with its world in a file: finding ways, and a second of 500 marches of which 100 fight.
/// Both are the processor time of its thread.
/// </summary>
internal sealed class BattlesBenchmark : IBenchmark
{
    private const int Lords = 100, Seconds = 30;

    public string Name => "battles";

    public void Run(string[] options)
    {
        MeasureWays();
        Console.WriteLine($"server {MedianSecond():F1} ms");
    }

    public static double MedianSecond()
    {
        var folder = Directory.CreateTempSubdirectory("battles-");
        var clock = new ManualClock(new DateTimeOffset(2026, 1, 5, 12, 0, 0, TimeSpan.Zero));
        var options = new ServerOptions { Clock = clock, IsPopulated = false,
            DatabasePath = Path.Combine(folder.FullName, "world.db"), Seed = 1 };
        var times = new List<double>();
        using (var world = new Server.World(options, new(0, 0), []))
        {
            // Each lord is set up in a turn of its own, before the clock first moves; 100 lords
            // with five heroes make 500 marches.
            for (var lord = 0; lord < Lords; lord++)
                world.Run(SendOut);

            // Seconds -30 to -1 run untimed, so that the marches are under way and the code is
            // warm; 0 to 29 give the 30 times.
            for (var second = -Seconds; second < Seconds; second++)
            {
                clock.Advance(1);
                var start = ThreadClock.Milliseconds;
                DueEvents.Drain(world);
                if (second >= 0)
                    times.Add(ThreadClock.Milliseconds - start);
            }

            Console.WriteLine($"{world.Db.Table<March>().Count()} marches and {world.Db.Table<StoredBattle>().Count()} battles at the end");
        }

        // The folder holds the world's database, so it goes after the using block has disposed the
        // world.
        folder.Delete(recursive: true);
        return times.Order().ElementAt(times.Count / 2);
    }

    /// <summary>One march against a band that is its match, and four on long ways.</summary>
    private static void SendOut(Turn turn)
    {
        var lord = NewPlayer.Create(turn, 101);
        foreach (var line in new[] { "townhall 25", "beaten 25", "troops 10103 90000", "troops 10203 90000", "troops 10303 90000" })
            GmCommands.Run(turn, lord, line);

        var city = Castles.Of(turn, lord).Place;
        var band = Barbarians.Add(turn, turn.Tables.Get<WorldBarbarianDefine>(Barbarians.Bands + 25), city.Moved(10_000, 0));
        for (var hero = 1001; hero <= 1005; hero++)
        {
            GmCommands.Run(turn, lord, $"hero {hero} 40 4");
            var march = Marches.Muster(turn, lord, hero, 0, [new(10103, 7300), new(10203, 7300), new(10303, 7300)]);
            // Tries up to 30 places at distance 200,000 until one can be reached; hero 1003 tries
            // 1003 to 1032 as second argument. First throws if none has a way.
            var far = Enumerable.Range(0, 30).Select(step => city.Moved(200_000, hero + step))
                .First(place => Ways.Find(turn, lord, city, place) != null);
            // Hero 1001 is ordered to battle the band and the other four to walk to their far
            // place, which gives 100 fighting marches of 500.
            Marches.Order(turn, march, hero == 1001
                ? MarchCommandTarget.KMarchCommandTargetBattle : MarchCommandTarget.KMarchCommandTargetPosition, band.Id, far);
        }
    }

    private static void MeasureWays()
    {
        var (land, dice, times) = (new Land(ContentFolder.Find()), new Random(1), new List<double>());
        var search = new WaySearch(land.Ways);
        while (times.Count < 2000)
        {
            var (from, to) = (new MapPoint(dice.Next(7_200_000), dice.Next(7_200_000)),
                new MapPoint(dice.Next(7_200_000), dice.Next(7_200_000)));
            // Pairs in different provinces, too close together or on blocked ground are drawn
            // again without counting, so the loop ends at 2000 searches and not at 2000 draws.
            if (land.ProvinceAt(from) != land.ProvinceAt(to) || from.DistanceTo(to) < 1_500_000 || !land.IsFree(from, 1)
                || !land.IsFree(to, 1))
                continue;

            var start = ThreadClock.Milliseconds;
            search.Find(Land.UnitsOf(from), Land.UnitsOf(to), _ => false);
            times.Add(ThreadClock.Milliseconds - start);
        }

        // The first 1000 searches are dropped in the order they ran, before sorting, as warm-up.
        // Of the 1000 left, index 500 is the median and 990 has nine above it.
        times = [.. times.Skip(1000).Order()];
        Console.WriteLine($"a way across a province: median {times[500]:F2} ms, 99 in 100 under {times[990]:F2} ms");
    }
}
