/*
 * Measures the chat window in two parts. First the channel's limit is raised, thousands of lines
 * are put in, and the frames are timed at rest and while scrolling. Then the limit and the history
 * are brought back to their former size, and the memory is read before and after two half hours of
 * incoming lines. Both parts draw their lines from one generator, whose counter runs on between
 * them.
 */
using Client;
using Engine.UI;
using Protomsg;
using Tables;

namespace Benchmarks;

/// <summary>Scrolls 10,000 lines of the kingdom's chat, then listens to an hour of it with the window open, a line a second.</summary>
internal sealed class ChatBenchmark : IBenchmark
{
    private const int Lines = 10_000, Frames = 1200, LinesOfAnHour = 3600;

    private static readonly string[] s_texts =
    [
        "Is it always this foggy here?", "Mine found a cave, and a cold.",
        "Remember to heal your wounded before the next fight. A full hospital takes nobody in, and the rest are lost for good.",
    ];

    private ulong m_next;

    public string Name => "chat";

    public void Run(string[] options)
    {
        using var game = new StartedGame("fresh");
        game.Pause(10);
        var (chat, row) = (Shortcuts.Proxy<ChatProxy>(), Shortcuts.Data.Get<ChatChannelDefine>((int)ChatType.KChatKing));
        var kept = row.saveNum;
        // Continues after the last message of the channel, so that the new ids do not collide with
        // those it holds.
        m_next = (ulong)chat.WorldContact!.lastMsg!.uniqueIndex + 1;
        // Raised before the lines are added, to make room for them; the former value is put back
        // below.
        row.saveNum = Lines;
        for (var i = 0; i < Lines; i++)
            chat.OnDistributeMsg(NextLine(), ChatType.KChatKing, 0);

        UI.s_chat.Show();
        game.Pause(2);
        var list = ((UI_Win_ChatView)UI.s_chat.View!).m_sv_chat_ListView;
        var scroll = list.Get<ScrollRect>()!;
        var atRest = Times(game, _ => { });
        var times = Times(game, frame => scroll.Content!.AnchoredPosition = new(0, -frame * 40));
        Console.WriteLine($"{list.itemList.Count} rows, {list.itemList.Count(item => item.HasGameObject())} of them objects: at rest "
            + $"{atRest[Frames / 2]:F3} ms a frame; scrolling {times[Frames / 2]:F3} ms, 99 in 100 under {times[Frames * 99 / 100]:F3} ms");

        UI.s_chat.Close();
        row.saveNum = kept;
        // Without this trimming the first memory reading would include the 10,000 lines, and the
        // later ones could not be compared with it.
        while (chat.WorldContact.ChatMsgList.GetAllMsgCount() > kept)
            chat.WorldContact.RemoveFirstMsg();
        UI.s_chat.Show();
        game.Pause(2);
        // The holes are evaluated from left to right, so the memory is read first and each Listen
        // adds its 1,800 lines after that.
        Console.WriteLine($"memory at first, after half an hour and an hour of chat: {Memory():F1}, {Listen(game):F1}, {Listen(game):F1} MB");
    }

    /// <summary>
    /// Forces a full collection, so that garbage not yet collected does not count.
    /// </summary>
    private static double Memory() => GC.GetTotalMemory(forceFullCollection: true) / 1e6;

    private static double[] Times(StartedGame game, Action<int> change) =>
    [
        .. Enumerable.Range(0, Frames).Select(frame =>
        {
            game.Settle();
            var start = ThreadClock.Milliseconds;
            change(frame);
            game.Frame();
            return ThreadClock.Milliseconds - start;
        }).Order(),
    ];

    private double Listen(StartedGame game)
    {
        for (var i = 0; i < LinesOfAnHour / 2; i++)
        {
            // Arrives as a server notice, unlike the bulk lines above, which go straight to
            // OnDistributeMsg.
            Shortcuts.Proxy<ChatProxy>().OnProgressMsg(new MsgGS2CLOneChatMessageNotice { Type = ChatType.KChatKing, ChatMessage = NextLine() });
            game.Frame();
        }

        return Memory();
    }

    /// <summary>
    /// MsgId takes the counter before it is raised and the other members read it after: from 41,
    /// the id is 41, while the sender is 902, "Lord 2", and the text starts with "42.".
    /// </summary>
    private ChatMessage NextLine() => new()
    {
        MsgId = m_next++, CreateTime = Shortcuts.ServerNow, Sender = new() { PlayerId = 900 + (m_next % 40), PlayerName = $"Lord {m_next % 40}" },
        Info = new() { TextContent = $"{m_next}. {s_texts[m_next % (ulong)s_texts.Length]}" },
    };
}
