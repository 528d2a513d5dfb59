/*
 * Measures three heavy moments of the map by the main thread's processor time: clearing the fog,
 * showing the exploration overlay from far away, and checking places for the city. Run goes
 * through them in one fresh game, and Measure times 600 steps of whatever action it is given. Look
 * sets height and place at once, and a pause after it lets the view load before timing starts. The
 * crowd arrives last, so the earlier parts run without it.
 */
using Client;
using Engine.UI;
using Protomsg;

namespace Benchmarks;

/// <summary>Opening all fog, the overlay of caves and villages over the far map, and dragging the city through a crowd.</summary>
internal sealed class ExploringBenchmark : IBenchmark
{
    private const int Frames = 600;
    private const float AtOnce = WorldMainCamera.INVALID_FLOAT_VALUE, Far = 300_000, Near = 1600;

    public string Name => "exploring";

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    public void Run(string[] options)
    {
        using var game = new StartedGame("fresh");
        game.Pause(4);
        var home = Camera.GetViewCenter();
        Look(home, 5000);
        game.Pause(4);
        Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = "clearfog" });
        // The command goes out before timing starts, so the steps cover the frames in which its
        // answer arrives and the fog opens.
        Measure(game, "opening all fog (16 ms allowed)", _ => game.Frame());
        Console.WriteLine($"  {FogOfWar.FogNumber} tiles are left");

        // The first time also compiles the code and reads the icons' templates.
        Overlay(game);
        Overlay(game);
        Drag(game, home);
    }

    private static void Overlay(StartedGame game)
    {
        var middle = new Vector2(3600);
        Look(middle, Far);
        game.Pause(4);
        // The toggle is looked up after the far view has settled, since only active ones are
        // searched; Single throws unless exactly one matches.
        var toggle = Scene.FindComponents<Toggle>(activeOnly: true).Single(each => each.Object.Name == "UI_Modle_Ck_explore");
        Measure(game, "overlay: on, and panning (16 ms allowed)", share =>
        {
            toggle.IsOn = true;
            Look(middle + new Vector2(600 * MathF.Sin(share * MathF.Tau), 0), Far);
            game.Frame();
        });
        Console.WriteLine($"  {Shortcuts.Global<GlobalViewLevelMediator>().GetLodRoot()!.SelfAndDescendants().Count(IsIcon)} icons");
        Measure(game, "overlay: zooming, and off", share =>
        {
            // Frames 0 to 539 zoom with the overlay on and the last 60 with it off. The height
            // falls from 300,000 to 150,000 meanwhile.
            toggle.IsOn = share < 0.9f;
            Look(middle, Far * (1 - (share / 2)));
            game.Frame();
        });

        static bool IsIcon(SceneObject each) => each.Name.StartsWith("Lod3_VilliageCaves", StringComparison.Ordinal);
    }

    private static void Drag(StartedGame game, Vector2 home)
    {
        Look(home, Near);
        game.Pause(4);
        Shortcuts.Proxy<CityBuffProxy>().SendMoveCity();
        game.Pause(3);
        var map = Shortcuts.Global<WorldMgrMediator>();
        var window = Shortcuts.FindMediator<UI_Pop_MoveCityMediator>()!;
        // Check runs no frame, so the time is that of the check alone.
        Measure(game, "a check of the city's place (1 ms allowed)", Check);
        new Crowd(home).Arrive();
        game.Pause(15);
        Measure(game, $"the same among {Crowd.Objects} objects and {Crowd.Marches} marches", Check);

        void Check(float share)
        {
            // Shifts the city along X by up to 20 units, so each step checks a new place: a share
            // of 0.5 gives 10.
            map.SetGuildCreateBuildPos(new Vector3(home.X + (20 * share), 0, home.Y), 2.4f);
            map.CheckAllBlockOnlyData();
            window.LateUpdate();
        }
    }

    private static void Look(Vector2 place, float dxf)
    {
        Camera.SetCameraDxf(dxf, AtOnce);
        Camera.ViewTerrainPos(place.X, place.Y, AtOnce);
    }

    private static void Measure(StartedGame game, string what, Action<float> step)
    {
        var times = new double[Frames];
        for (var frame = 0; frame < Frames; frame++)
        {
            game.Settle();
            var start = ThreadClock.Milliseconds;
            // Dividing by 599 makes the share reach 1 exactly in the last step.
            step(frame / (Frames - 1f));
            times[frame] = ThreadClock.Milliseconds - start;
        }

        // The step of the longest time is looked up before sorting, which loses the order of the
        // steps.
        var longest = Array.IndexOf(times, times.Max());
        Array.Sort(times);
        Console.WriteLine($"{what}: median {times[Frames / 2]:F2} ms, longest {times[^1]:F1} ms (step {longest}), "
            + $"{times.Count(time => time > 16)} over 16");
    }
}
