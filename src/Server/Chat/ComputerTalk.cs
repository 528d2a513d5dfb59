/*
 * Lets computer players write in the chat: a first conversation, small talk after quiet periods,
 * answers, threats and lines by command. Their lines go straight to Chat.Say, past the checks in
 * Chat.Send. Since Send calls OnSpokenTo and Say does not, these lines don't set off answers
 * themselves. An answer takes two steps: OnSpokenTo schedules it under the writer's seat, and
 * Answer later reads from that seat who spoke and where.
 */
using System.Globalization;
using static Protomsg.ChatType;

namespace Server;

/// <summary>The neighbours have talked before the player comes, go on talking, and answer a private line or an ally.</summary>
internal static class ComputerTalk
{
    private const long Pause = 95, AnswerDelay = 4, QuietTime = 2 * TimeSpan.SecondsPerHour, MostLinesAtOnce = 3;

    private const int OwnRevenge = 3400035, AllysRevenge = 3400036;

    private static readonly int[] s_kingdomTexts = [.. Enumerable.Range(3400001, 10)];
    private static readonly int[] s_allianceTexts = [.. Enumerable.Range(3400011, 4)];
    private static readonly int[] s_smallTalk = [.. Enumerable.Range(3358001, 24)];
    private static readonly int[] s_answerTexts = [.. Enumerable.Range(3400021, 5)];
    private static readonly int[] s_allyAnswers = [.. Enumerable.Range(3400026, 4)];

    public static void LeaveHistory(Turn turn)
    {
        var lords = ComputerPlayers.Neighbours(turn);
        Converse(turn, lords, KChatKing, s_kingdomTexts);
        foreach (var allies in lords.Where(lord => lord.AllianceId != 0).GroupBy(lord => lord.AllianceId))
            Converse(turn, [.. allies], KChatGuild, s_allianceTexts);
    }

    /// <summary>Whoever comes back finds new lines, but no more than the main screen shows.</summary>
    [Due("small talk", Period = QuietTime)]
    public static void Chatter(Turn turn, long subject)
    {
        var lords = ComputerPlayers.Neighbours(turn);
        if (lords.Count == 0)
            return;

        var spokenAt = Channel.Of(turn, lords[0], KChatKing).Read(turn, 1).FirstOrDefault()?.CreateTime ?? 0;
        // One line for each whole period since the last one, at least 1 and at most 3. After five
        // hours 18,000 / 7,200 gives 2, so lines dated two hours ago and now are written, the
        // older first to keep numbers in order of time. An empty channel counts from 0 and gets 3.
        for (var ago = Math.Clamp((turn.Now - spokenAt) / QuietTime, 1, MostLinesAtOnce) - 1; ago >= 0; ago--)
        {
            var time = turn.Now - (ago * QuietTime);
            // Speaker and text follow from the number of the period, so nothing has to be
            // remembered; the 24 texts repeat after 48 hours.
            var (number, text) = ((int)(time / QuietTime), s_smallTalk[(int)(time / QuietTime % s_smallTalk.Length)]);
            Chat.Say(turn, Channel.Of(turn, lords[number % lords.Count], KChatKing), Line(turn.World.Text(text)), time);
        }
    }

    public static void OnSpokenTo(Turn turn, Channel channel)
    {
        // In an alliance a computer player answers only if nobody else who is playing belongs to
        // it. The kingdom's channel gets no answer.
        if (channel.Type == KChatPrivate ? ComputerPlayers.Includes(turn, turn.PlayerOf(channel.TargetId))
            : channel.Type == KChatGuild && Allies(turn, channel.TargetId).Count > 0 && !HasOtherListeners(turn, channel))
            turn.Schedule("answer", channel.Seat(turn).Id, turn.Now + AnswerDelay);
    }

    [Due("answer")]
    public static void Answer(Turn turn, long seatId)
    {
        // An alliance that has been disbanded takes its seats with it.
        if (turn.Db.Find<ChatSeat>(seatId) is not { } seat)
            return;

        if (seat.Type == KChatPrivate)
            Say(new Channel(KChatPrivate, seat.TargetId, seat.PlayerId), s_answerTexts);
        else if (Allies(turn, seat.TargetId) is { Count: > 0 } allies)
            Say(new Channel(KChatGuild, allies[(int)(turn.Now / AnswerDelay % allies.Count)].Id, seat.TargetId), s_allyAnswers, s_allianceTexts.Length);

        // Whoever joins the allies after their first talk is welcomed before he hears the rest. His own alliance has no such talk.
        void Say(Channel channel, int[] texts, int earlier = 0) => Chat.Say(turn, channel,
            Line(turn.World.Text(texts[(channel.LastNumber(turn) + (2 * texts.Length) - earlier) / 2 % texts.Length])));
    }

    /// <summary>A lord who marches on the player's city tells him for whose sake.</summary>
    public static void Threaten(Turn turn, Player lord, Player player, Player victim) =>
        Chat.Say(turn, new Channel(KChatPrivate, lord.Id, player.Id), Line(lord.Id == victim.Id ? turn.World.Text(OwnRevenge)
            : string.Format(CultureInfo.InvariantCulture, turn.World.Text(AllysRevenge), victim.Name)));

    [Gm("chat kingdom|alliance|private COUNT", "the neighbours, the allies or the first neighbour write so many numbered lines")]
    public static void TalkByCommand(Turn turn, Player player, GmWords words)
    {
        var (type, texts) = words.Text(0) switch
        {
            "kingdom" => (KChatKing, s_kingdomTexts),
            "alliance" => (KChatGuild, s_allianceTexts),
            "private" => (KChatPrivate, s_answerTexts),
            _ => throw new Refusal(ErrorCode.KEcpmInvalidCommand),
        };
        var lords = ComputerPlayers.Neighbours(turn).Where(lord => type != KChatGuild || lord.AllianceId == player.AllianceId)
            .Take(type == KChatPrivate ? 1 : int.MaxValue).ToList();
        // Also keeps the remainder below from dividing by 0.
        Refusal.Unless(lords.Count > 0, ErrorCode.KEcGeneralConditionsNotMet);
        for (var i = 0; i < words.Number(1, 1, 10_000); i++)
            Chat.Say(turn, Channel.Of(turn, lords[i % lords.Count], type, (ulong)player.Id), Line($"{i + 1}. {turn.World.Text(texts[i % texts.Length])}"));
    }

    private static List<Player> Allies(Turn turn, long allianceId) =>
        ComputerPlayers.Neighbours(turn).FindAll(lord => lord.AllianceId == allianceId);

    /// <summary>Players answer each other.</summary>
    private static bool HasOtherListeners(Turn turn, Channel alliance) => turn.World.Playing
        .Any(link => link.PlayerId != alliance.ReaderId && turn.PlayerOf(link.PlayerId).AllianceId == alliance.TargetId);

    private static void Converse(Turn turn, List<Player> lords, ChatType type, int[] texts)
    {
        foreach (var (i, text) in texts.Index())
            Chat.Say(turn, Channel.Of(turn, lords[i % lords.Count], type), Line(turn.World.Text(text)), turn.Now - ((texts.Length - i) * Pause));
    }

    private static ChatInfo Line(string text) => new() { TextContent = text };
}
