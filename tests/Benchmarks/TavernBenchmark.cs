/*
 * Measures a mass opening of chests in a started game. Each round tops the keys up through a
 * server command, sends the recruit request, waits for the game to settle, and then times a run of
 * frames while the reward grid fills. The grid is closed at the end of a round so that the next
 * one opens it again.
 */
using System.Diagnostics;
using Client;
using Protomsg;

namespace Benchmarks;

/// <summary>Opens 200 golden chests at once, five times: the server's answer, and each frame until the grid is full.</summary>
internal sealed class TavernBenchmark : IBenchmark
{
    private const int GoldenKey = 502040002, Keys = 200, Frames = 900;

    public string Name => "tavern";

    public void Run(string[] options)
    {
        using var game = new StartedGame("grown");
        game.Pause(5);
        UI.s_tavernSummon.Show();
        for (var round = 1; round <= 5; round++)
        {
            // Brings the bag to 200 whatever the last round left: with 150 keys the command gives
            // 50, with none 200.
            var lacking = Keys - Shortcuts.Proxy<BagProxy>().GetItemNum(GoldenKey);
            Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = $"give {GoldenKey} {lacking}" });
            game.Pause(2);

            var watch = Stopwatch.StartNew();
            Shortcuts.Send(new MsgCL2GSRecruitRequest { Type = RecruitType.KRecruitTypeAdvanced, IsAll = true });
            game.Settle();
            var answer = watch.Elapsed.TotalMilliseconds;
            // Sorted, so the middle index is the median and the last one the longest frame.
            var frames = Enumerable.Range(0, Frames).Select(_ => TimeOfFrame(game)).Order().ToArray();
            Console.WriteLine(
                $"round {round}: answered in {answer:F1} ms; frames {frames[Frames / 2]:F2} ms, the longest {frames[^1]:F1} ms"
                + (UI.s_tavernReward.IsOpen ? "" : "; the grid did not open"));
            UI.s_tavernReward.Close();
        }
    }

    private static double TimeOfFrame(StartedGame game)
    {
        // Settling comes before the clock is read, so its cost stays out of the frame's time.
        game.Settle();
        var start = ThreadClock.Milliseconds;
        game.Frame();
        return ThreadClock.Milliseconds - start;
    }
}
