/*
 * Measures the whole game over a crowded map in one long session. Run lets the crowd march, leaves
 * one march walking, halts them all, and then zooms and pans in Roam, where the counts of objects
 * and memory after each round show whether anything piles up. The crowd's state carries over from
 * case to case, so their order can't change freely. Look and Measure also serve MarchesBenchmark.
 */
using Client;
using Engine.UI;
using Protomsg;

namespace Benchmarks;

/// <summary>The whole game over a crowded map: marching, zooming among icons, panning across the kingdom, and at rest.</summary>
internal sealed class WorldBenchmark : IBenchmark
{
    private const int Frames = 600, Rounds = 10;
    private const float AtOnce = WorldMainCamera.INVALID_FLOAT_VALUE, WidestWithModels = 2990, Farthest = 300_000, Way = 3000;

    public string Name => "world";

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    /// <param name="options">"quick" leaves out the ten rounds.</param>
    public void Run(string[] options)
    {
        using var game = new StartedGame("fresh");
        Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = "clearfog" });

        // The land's own bands would walk on while the crowd rests.
        Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = "clearland 150" });
        game.Pause(4);
        var home = Camera.GetViewCenter();
        Look(home, WidestWithModels);
        var crowd = new Crowd(home);
        crowd.Arrive();
        game.Until(() => Time.Frame % 60 == 0 && crowd.IsDrawn());

        game.Pause(25);
        Console.WriteLine($"{WorldMapLogicMgr.Instance.TroopMgr!.GetTroopNumInScreen()} formations on screen, "
            + $"{Scene.FindComponents<SpriteNode>(activeOnly: true).Count} figures, {Crowd.Objects} objects in the served view");
        var marching = Measure(game, "marching (4 ms allowed)", _ => { });

        crowd.Halt(walking: 1);
        game.Pause(5);
        Measure(game, "one marches", _ => { });

        crowd.Halt();
        game.Pause(5);
        var idle = Measure(game, "idle", _ => { });

        Look(home, 3600);
        game.Pause(12);
        // Half a sine wave: from 3600 up to 5600 at the middle and back, so the camera ends where
        // it began.
        Measure(game, "zooming among icons (2 ms allowed)", share => Look(home, 3600 + (2000 * MathF.Sin(share * MathF.PI))));
        // With "quick" round 1 still runs; only rounds 2 to 10 are dropped.
        for (var round = 1; round <= (options.Contains("quick") ? 1 : Rounds); round++)
            Roam(game, home, isReported: round is 1 or Rounds, round);

        Console.WriteLine($"own {marching.Milliseconds:F2} ms idle {idle.Bytes} bytes");
    }

    private static void Roam(StartedGame game, Vector2 home, bool isReported, int round)
    {
        // A point 3,000 units from home towards (3600, 3600). Home must not be that point itself,
        // as a zero vector has no direction.
        var away = home + (Vector2.Normalize(new Vector2(3600) - home) * Way);
        Measure(game, isReported
            ? $"round {round}: full zoom" : null, share => Look(home, 260 * MathF.Pow(Farthest / 260, ThereAndBack(share))));
        // A null name keeps Measure silent, but its frames are still played, so unreported rounds
        // load the game just as much.
        Measure(game, isReported ? $"round {round}: pan" : null, share => Look(Vector2.Lerp(home, away, ThereAndBack(share)), 980));
        game.Pause(15);
        // The forced collection leaves only memory that is still held, which makes the rounds
        // comparable. Shifting by 20 turns bytes into megabytes.
        var (objects, heap) = (Scene.Roots.Sum(root => root.SelfAndDescendants().Count), GC.GetTotalMemory(forceFullCollection: true));
        Console.WriteLine($"after round {round}: {objects} objects, {heap >> 20} MB managed, {Environment.WorkingSet >> 20} MB in all");

        // Rises from 0 to 1 at half the share and falls back to 0. At share 0.25 it gives 0.5,
        // which puts the zoom above at about 8,832.
        static float ThereAndBack(float share) => 1 - MathF.Abs((2 * share) - 1);
    }

    internal static void Look(Vector2 place, float dxf)
    {
        Camera.SetCameraDxf(dxf, AtOnce);
        Camera.ViewTerrainPos(place.X, place.Y, AtOnce);
    }

    internal static (double Milliseconds, long Bytes) Measure(StartedGame game, string? what, Action<float> move)
    {
        var (times, bytes, meshes) = (new double[Frames], new long[Frames], UIStats.Uploads);
        for (var frame = 0; frame < Frames; frame++)
        {
            game.Settle();
            var (start, allocated) = (ThreadClock.Milliseconds, GC.GetAllocatedBytesForCurrentThread());
            // Dividing by Frames - 1 lets the last share be exactly 1, so moves that go there and
            // back do return.
            move(frame / (Frames - 1f));
            game.Frame();
            (times[frame], bytes[frame]) = (ThreadClock.Milliseconds - start, GC.GetAllocatedBytesForCurrentThread() - allocated);
        }

        // Times and bytes are sorted separately, so the two medians may come from different
        // frames.
        Array.Sort(times);
        Array.Sort(bytes);
        if (what != null)
        {
            Console.WriteLine($"{what}: median {times[Frames / 2]:F2} ms and {bytes[Frames / 2]} bytes, "
                + $"longest {times[^1]:F1} ms, {times.Count(time => time > 16)} frames over 16, "
                + $"{(UIStats.Uploads - meshes) / (double)Frames:F1} canvases put together in each");
        }

        return (times[Frames / 2], bytes[Frames / 2]);
    }
}
