using SQLite;

namespace Server;

/// <summary>
/// <c>void Name(Turn, Player, PlayTime)</c>: once in each minute in which a person plays. What other lords do to and for him goes by his own
/// time, or one who looks in for ten minutes a day would hardly ever meet them.
/// </summary>
internal sealed class PlayedAttribute : HookAttribute;

/// <summary>For how long a person has played. The id is the player's.</summary>
[Table("play_times")]
internal sealed class PlayTime : KeyedRow
{
    /// <summary>Who is back sooner has only lost the link.</summary>
    private const long ShortBreak = 10 * TimeSpan.SecondsPerMinute;

    private const long LongBreak = 7 * TimeSpan.SecondsPerDay;

    /// <summary>In all.</summary>
    public long Minutes { get; set; }

    /// <summary>Of this visit, from 1.</summary>
    public long MinutesHere { get; set; }

    public long SeenAt { get; set; }

    /// <summary>When he has last come back after a week or more.</summary>
    public long BackSince { get; set; }

    /// <summary>When allies have last called him to a rally; at first, when he came into the world.</summary>
    public long CalledAt { get; set; }

    public static PlayTime Of(Turn turn, Player player) => turn.Find<PlayTime>(player.Id) ?? new PlayTime { Id = player.Id, CalledAt = turn.Now };

    /// <summary>For a week or more.</summary>
    public bool IsAway(Turn turn) => turn.Now - SeenAt > LongBreak;

    [Due("play time", Period = TimeSpan.SecondsPerMinute)]
    public static void Count(Turn turn, long subject)
    {
        foreach (var player in turn.People)
        {
            var time = Of(turn, player);
            time.BackSince = time.IsAway(turn) ? turn.Now : time.BackSince;
            time.MinutesHere = turn.Now - time.SeenAt > ShortBreak ? 1 : time.MinutesHere + 1;
            (time.Minutes, time.SeenAt) = (time.Minutes + 1, turn.Now);
            turn.Save(time);
            foreach (var (_, run) in Hook<PlayedAttribute, Action<Turn, Player, PlayTime>>.All)
                run(turn, player, time);
        }
    }
}
