/*
 * Times the client's frames with a crowd of marches on screen and prints the result beside the
 * server's figure from BattlesBenchmark. MeasureClient lets a Crowd arrive, measures it marching,
 * checks how far the drawn armies stray from their computed places, then turns part of the same
 * crowd into a Melee. The order matters: Melee.Begin removes the other marches, so whatever looks
 * at the whole crowd comes first.
 */
using Client;
using Protomsg;

namespace Benchmarks;

/// <summary>The whole game with 500 marches on screen, with lines and labels, then with 50 fights; and the server's second.</summary>
internal sealed class MarchesBenchmark : IBenchmark
{
    private const float WidestWithModels = 2990;

    public string Name => "marches";

    public void Run(string[] options)
    {
        var own = MeasureClient();
        Console.WriteLine($"own {own:F2} ms server {BattlesBenchmark.MedianSecond():F1} ms");
    }

    private static double MeasureClient()
    {
        using var game = new StartedGame("fresh");
        Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = "clearfog" });
        game.Pause(4);
        var home = WorldMainCamera.Instance!.GetViewCenter();
        WorldBenchmark.Look(home, WidestWithModels);
        var crowd = new Crowd(home);
        crowd.Arrive(objects: 0);
        // The && asks IsDrawn only on each 60th frame, which keeps the wait itself cheap.
        game.Until(() => Time.Frame % 60 == 0 && crowd.IsDrawn());
        game.Pause(15);
        Console.WriteLine($"{WorldMapLogicMgr.Instance.TroopMgr!.GetTroopNumInScreen()} formations on screen, "
            + $"{Scene.FindComponents<TroopLine>(activeOnly: true).Count} lines, {Shown("UI_Pop_WorldArmyState")} labels");
        var marching = WorldBenchmark.Measure(game, "marching (5 ms allowed)", _ => { });

        var before = FarthestAstray();
        game.Stall(5);
        game.Pause(0.1);
        Console.WriteLine($"from the server's place (0.5 units allowed): at most {before:F2}, after a stall of 5 s {FarthestAstray():F2}");

        var melee = new Melee(home);
        melee.Begin();
        // 600 frames make ten rounds of the melee, so each fight has cast a skill at least once
        // before the measuring starts.
        for (var frame = 0; frame < 600; frame++)
        {
            game.Settle();
            melee.Step();
            game.Frame();
        }

        Console.WriteLine($"{Melee.Fights} fights, {Shown("UI_Pop_WorldArmyCmd")} panels");
        WorldBenchmark.Measure(game, "fighting (8 ms allowed)", _ => melee.Step());
        return marching.Milliseconds;
    }

    private static int Shown(string template) => HUDManager.Instance!.Shown.Count(hud => hud.assetName == template && hud.assetLoadFinish);

    /// <summary>
    /// Needs data and a drawn object for each id of the crowd, so it can't follow Melee.Begin.
    /// </summary>
    private static float FarthestAstray() => Crowd.MarchIds.Select(TroopHelp.GetArmyLandObjData)
        .Max(army => Vector2.Distance(army!.GetMovePos(), army.gameobject!.Position.XZ()));
}
