/*
 * Has the server give the alliance a number of gifts, opens their window, and times its frames
 * twice with the same routine: untouched, then with the content moved a fixed distance each frame.
 * The resting run comes first, while the list is still where it opened.
 */
using Client;
using Engine.UI;
using Protomsg;

namespace Benchmarks;

/// <summary>Scrolls through 200 of the alliance's gifts, half a row a frame, and compares with the window at rest.</summary>
internal sealed class GiftBenchmark : IBenchmark
{
    private const int Gifts = 200, Frames = 300;
    private const float HalfRow = 58;

    public string Name => "gifts";

    public void Run(string[] options)
    {
        using var game = new StartedGame("grown");
        Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = $"gift 1 {Gifts}" });
        game.Pause(5);
        UI.s_AllianceGift.Show();
        game.Pause(3);
        var list = ((UI_Win_GuildGiftView)UI.s_AllianceGift.View!).m_sv_list_common_ListView;
        var content = list.Get<ScrollRect>()!.Content!;
        Print($"{list.ItemCount} gifts at rest", game, _ => { });
        // The offset follows from the frame number and ends at 299 * 58 = 17,342.
        Print("scrolling", game, frame => content.AnchoredPosition = new(0, frame * HalfRow));
    }

    private static void Print(string title, StartedGame game, Action<int> move)
    {
        var frames = Enumerable.Range(0, Frames).Select(frame =>
        {
            game.Settle();
            var start = ThreadClock.Milliseconds;
            move(frame);
            game.Frame();
            return ThreadClock.Milliseconds - start;
        }).Order().ToArray();
        // With 300 sorted times these are indexes 150 and 297.
        Console.WriteLine($"{title}: {frames[Frames / 2]:F2} ms a frame, 99 in 100 under {frames[Frames * 99 / 100]:F2} ms");
    }
}
