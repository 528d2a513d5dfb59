/*
 * Compares the frame times of three windows at rest and in motion, in a started game. One generic
 * routine shows a window, times its frames untouched, times them again while a callback moves a
 * scroll view or a slider, and closes it. The callback gets a share between 0 and 1 and applies it
 * to its own view.
 */
using System.Diagnostics;
using Client;
using Tables;

namespace Benchmarks;

/// <summary>In a grown city, scrolls a tree of research to and fro and moves the sliders of the barracks and the hospital.</summary>
internal sealed class ArmyBenchmark : IBenchmark
{
    private const int Frames = 1200;

    public string Name => "army";

    public void Run(string[] options)
    {
        using var game = new StartedGame("grown");
        game.Pause(10);
        Measure(game, UI.s_ResearchMain, Shortcuts.Data.All<ScienceDefine>()[^1].id, (ResearchMainView view, float share) =>
        {
            // The chosen science decides which of the two trees is shown, so the active one is
            // looked up.
            var tree = view.m_sv_military_ListView.Object.Active ? view.m_sv_military_ListView : view.m_sv_economy_ListView;
            // The share covers the length that can be scrolled: with a total of 3000 and a view of
            // 1000, a share of 0.5 puts the content at -1000.
            tree.Get<Engine.UI.ScrollRect>()!.Content!.AnchoredPosition = new(-share * (tree.totalSize - tree.viewSize), 0);
        });
        Measure(game, UI.s_trainArmy, IndexOf(EnumCityBuildingType.Barracks), (TrainArmyView view, float share) =>
            view.m_UI_Model_TrainResCost.m_sd_count_GameSlider.Value = share);
        Measure(game, UI.s_hospitalInfo, IndexOf(EnumCityBuildingType.Hospital), (HospitalView view, float share) =>
            view.m_sv_armyList_ListView.Object.GetInChildren<GameSlider>()!.Value = share);
    }

    private static long IndexOf(EnumCityBuildingType type) =>
        Shortcuts.Proxy<CityBuildingProxy>().GetBuildingInfoByType(type)!.buildingIndex;

    private static void Measure<TView>(StartedGame game, UIInfo window, object data, Action<TView, float> move) where TView : GameView
    {
        window.Show(data);
        game.Pause(2);
        var atRest = Times(game, _ => { });
        // The sine is mapped from -1..1 to 0..1 and takes about 251 frames for a cycle, so 1,200
        // frames make nearly five.
        var moving = Times(game, frame => move((TView)window.View!, 0.5f + (0.5f * MathF.Sin(frame / 40f))));
        Console.WriteLine($"{window}: at rest {atRest[Frames / 2]:F3} ms a frame; moving {moving[Frames / 2]:F3} ms, "
            + $"99 in 100 under {moving[Frames * 99 / 100]:F3} ms");
        window.Close();
        game.Pause(1);
    }

    private static double[] Times(StartedGame game, Action<int> change) =>
    [
        .. Enumerable.Range(0, Frames).Select(frame =>
        {
            // Outside the timed span, which covers the change and the frame it causes.
            game.Settle();
            var start = Stopwatch.GetTimestamp();
            change(frame);
            game.Frame();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }).Order(),
    ];
}
