/*
 * Times frames of the hero screen and then of the talent window, with nothing moving. The first
 * window is not closed, so the second is measured with it still open beneath.
 */
using System.Diagnostics;
using Client;

namespace Benchmarks;

/// <summary>Leaves the hero screen of a grown city on a fabled hero, then the talents over it.</summary>
internal sealed class HeroesBenchmark : IBenchmark
{
    private const int Frames = 1200;

    public string Name => "heroes";

    public void Run(string[] options)
    {
        using var game = new StartedGame("grown");
        game.Pause(10);
        Measure(game, UI.s_captain, new GOScrptGuide(EnumTaskType.MasterTactician));
        // Takes the first hero of the list, so the game must have at least one.
        Measure(game, UI.s_captainTalent, Shortcuts.Proxy<HeroProxy>().GetSummonerHeros()[0]);
    }

    private static void Measure(StartedGame game, UIInfo window, object data)
    {
        window.Show(data);
        // Lets the opening pass before the measurement, which is about the window at rest.
        game.Pause(8);
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            game.Settle();
            var start = Stopwatch.GetTimestamp();
            game.Frame();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Array.Sort(times);
        Console.WriteLine($"{window}: {times[Frames / 2]:F3} ms a frame, 99 in 100 under {times[Frames * 99 / 100]:F3} ms");
    }
}
