/*
 * Measures the land alone, without the rest of the game. Run first times the loading up to the
 * first TileGround, then hands camera moves to Measure, and at last adds fog, cities and mines.
 * Measure plays each move twice through Play, which times single frames. The cases share one
 * client and build on each other: the last idle case needs the buildings that ComeAndGo left
 * standing and the long wait in which the fields grow.
 */
using System.Diagnostics;
using Client;

namespace Benchmarks;

/// <summary>The bare land under a camera that pans 3,000 units, zooms through all levels, and rests.</summary>
internal sealed class TerrainBenchmark : IBenchmark
{
    private const int Frames = 600, Buildings = 300, UntilOvergrown = 100 * 60;
    /// <summary>
    /// One bit for each tile, hence the division by 8.
    /// </summary>
    private const int FogBytes = FogSystemMediator.TilesInRow * FogSystemMediator.TilesInRow / 8;
    private const float AtOnce = WorldMainCamera.INVALID_FLOAT_VALUE;

    public string Name => "terrain";

    public void Run(string[] options)
    {
        using var client = new StartedClient();
        var camera = WorldMainCamera.Instance!;
        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        Look(1500, 980);
        var watch = Stopwatch.StartNew();
        TerrainManager.Instance!.LoadWorld(() => { });
        while (Scene.FindComponent<TileGround>() == null)
            client.Frame();

        Console.WriteLine($"from the files to the first land: {watch.ElapsedMilliseconds} ms");
        Measure(client, "pan at zoom 980", share => Look(1500 + (3000 * share), 980));
        Measure(client, "pan at zoom 6000", share => Look(1500 + (3000 * share), 6000));
        // The power gives each frame the same zoom factor: share 0 is 100, share 0.5 about 2,683,
        // and the end comes just short of 72,000, as Play's share stays below 1.
        Measure(client, "zoom from 100 to 72000", share => Look(3600, 100 * MathF.Pow(720, share)));
        Look(3600, 980);
        Measure(client, "idle", _ => { });
        FogOfWar.InitFogOfWar(FogSystemMediator.TilesInRow, [.. Enumerable.Repeat(byte.MaxValue, FogBytes)]);
        Measure(client, "100 cities and 200 mines that come and go", ComeAndGo);
        Console.WriteLine($"until all fields have grown: longest {Play(client, UntilOvergrown, _ => { }).Max():F1} ms of 2");
        Measure(client, "idle among them", _ => { });

        void Look(float x, float dxf)
        {
            camera.SetCameraDxf(dxf, AtOnce);
            camera.ViewTerrainPos(x, 3000, AtOnce);
        }
    }

    /// <summary>One a frame, as a view that pans meets them; all stand at the end.</summary>
    private static void ComeAndGo(float share)
    {
        // Turns the share back into a frame number, which holds only while Measure plays Frames
        // frames.
        var (frame, terrain) = ((int)(share * Frames), TerrainManager.Instance!);
        // Each id comes twice, first to be removed and 300 frames later to be added. Frame 150
        // removes id 150, and frame 450 puts it back as a city at (3600, 3005).
        var id = frame % Buildings;
        if (frame < Buildings)
            terrain.RemoveCity($"{id}");
        else
            terrain.AddCity($"{id}", 3450 + (id % 20 * 15), 2900 + (id / 20 * 15) + (id % 3), 8, isCity: id % 3 == 0);
    }

    /// <summary>The second of two rounds counts: the first decodes the pictures.</summary>
    private static void Measure(StartedClient client, string what, Action<float> move)
    {
        Play(client, Frames, move);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var times = Play(client, Frames, move);
        // Taken before the sorting below, whose own memory must not count.
        bytes = (GC.GetAllocatedBytesForCurrentThread() - bytes) / Frames;
        // The longest leaves out the first three frames of the round, while the median includes
        // them.
        Console.WriteLine(
            $"{what}: median {times.Order().ElementAt(Frames / 2):F2} ms, longest {times[3..].Max():F1} ms of 16, {bytes} bytes a frame");
    }

    /// <returns>What each frame took.</returns>
    private static double[] Play(StartedClient client, int frames, Action<float> move)
    {
        var times = new double[frames];
        for (var frame = 0; frame < frames; frame++)
        {
            // Runs before the clock is read, so that its time isn't charged to the frame.
            Garbage.CollectInRest();
            var start = ThreadClock.Milliseconds;
            move(frame / (float)frames);
            client.Frame();
            times[frame] = ThreadClock.Milliseconds - start;
        }

        return times;
    }
}
