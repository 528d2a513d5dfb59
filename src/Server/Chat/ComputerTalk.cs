using static Protomsg.ChatType;

namespace Server;

/// <summary>The neighbours have talked before the player comes, and answer a private line.</summary>
internal static class ComputerTalk
{
    private const long Pause = 95, AnswerDelay = 4;

    private static readonly string[] s_kingdom =
    [
        "Good morning, neighbours. Is it always this foggy here?",
        "Only until you send a scout. Mine found a village that gave us half its barn.",
        "Mine found a cave, and a cold.",
        "Whoever is gathering on the big wood east of the river: I saw it first.",
        "Seeing is not gathering, friend.",
        "Remember to heal your wounded before the next fight. A full hospital takes nobody in.",
        "Spears against riders, riders against bows, bows against spears. My grandmother had it on a cushion.",
        "Elmshade takes in everybody. Allies make your builders twice as quick.",
        "Ironbound takes in everybody who is any good.",
        "I hear that a new hearth is lit nearby. Welcome!",
    ];

    private static readonly string[] s_alliance =
    [
        "Thanks for the help with my walls, all.",
        "Please give to the recommended study. It is nearly full.",
        "There is a fort near my city. I will call a rally when my soldiers are home.",
        "Count me in. Mine need the exercise.",
    ];

    private static readonly string[] s_answers =
    [
        "Well met, neighbour! My steward reads me all my letters, so mind your spelling.",
        "I am out with the gatherers just now. Let us talk when the carts are home.",
        "Keep off my fields, and we shall be the best of friends.",
        "Have you tried the barbarians to the north? They drop more than they are worth.",
        "Quite so. I have always said the same.",
    ];

    public static void LeaveHistory(Turn turn)
    {
        var lords = ComputerPlayers.Neighbours(turn);
        Converse(turn, lords, KChatKing, s_kingdom);
        foreach (var allies in lords.Where(lord => lord.AllianceId != 0).GroupBy(lord => lord.AllianceId))
            Converse(turn, [.. allies], KChatGuild, s_alliance);
    }

    public static void OnSpokenTo(Turn turn, Channel channel)
    {
        if (channel.Type == KChatPrivate && ComputerPlayers.Includes(turn, turn.PlayerOf(channel.TargetId)))
            turn.Schedule("answer", channel.Seat(turn).Id, turn.Now + AnswerDelay);
    }

    [Due("answer")]
    public static void Answer(Turn turn, long seatId)
    {
        var seat = turn.Db.Get<ChatSeat>(seatId);
        var channel = new Channel(KChatPrivate, seat.TargetId, seat.PlayerId);
        Chat.Say(turn, channel, Line(s_answers[channel.LastNumber(turn) / 2 % s_answers.Length]));
    }

    [Gm("chat kingdom|alliance|private COUNT", "the neighbours, the allies or the first neighbour write so many numbered lines")]
    public static void TalkByCommand(Turn turn, Player player, GmWords words)
    {
        var (type, lines) = words.Text(0) switch
        {
            "kingdom" => (KChatKing, s_kingdom),
            "alliance" => (KChatGuild, s_alliance),
            "private" => (KChatPrivate, s_answers),
            _ => throw new Refusal(ErrorCode.KEcpmInvalidCommand),
        };
        var lords = ComputerPlayers.Neighbours(turn).Where(lord => type != KChatGuild || lord.AllianceId == player.AllianceId)
            .Take(type == KChatPrivate ? 1 : int.MaxValue).ToList();
        Refusal.Unless(lords.Count > 0, ErrorCode.KEcGeneralConditionsNotMet);
        for (var i = 0; i < words.Number(1, 1, 10_000); i++)
            Chat.Say(turn, Channel.Of(turn, lords[i % lords.Count], type, (ulong)player.Id), Line($"{i + 1}. {lines[i % lines.Length]}"));
    }

    private static void Converse(Turn turn, List<Player> lords, ChatType type, string[] lines)
    {
        foreach (var (i, line) in lines.Index())
            Chat.Say(turn, Channel.Of(turn, lords[i % lords.Count], type), Line(line), turn.Now - ((lines.Length - i) * Pause));
    }

    private static ChatInfo Line(string text) => new() { TextContent = text };
}
