using Google.Protobuf;

namespace Server;

/// <summary><c>void Name(Turn, Player)</c>: gives a new player what the feature starts with.</summary>
internal sealed class NewPlayerAttribute(int order = 0) : HookAttribute(order);

/// <summary><c>IMessage[] Name(Turn, Player)</c>: what the feature tells a client as it enters, also after a reconnect.</summary>
internal sealed class EntryAttribute(EntryOrder order) : HookAttribute((int)order);

/// <summary><c>void Name(Turn, Player)</c>: runs for every player at 00:00 UTC; once, however many days were missed.</summary>
internal sealed class DayChangeAttribute : HookAttribute;

/// <summary><c>long Name(Turn, Player)</c>: the feature's share of a player's power.</summary>
internal sealed class PowerAttribute : HookAttribute;

/// <summary><c>void Name(Turn, Player, Deed)</c>: hears of everything that a player achieves.</summary>
internal sealed class OnDeedAttribute(int order = 0) : HookAttribute(order);

/// <summary>Calls the hooks that concern one player.</summary>
internal static class PlayerHooks
{
    private const string PlayersDay = "player's day";

    public static void Welcome(Turn turn, Player player)
    {
        foreach (var (_, run) in Hook<NewPlayerAttribute, Action<Turn, Player>>.All)
            run(turn, player);
    }

    public static IEnumerable<IMessage> EntryNotices(Turn turn, Player player) =>
        Hook<EntryAttribute, Func<Turn, Player, IMessage[]>>.All.SelectMany(hook => hook.Run(turn, player));

    /// <summary>The one place where power is added up. A rule that changes a share calls <see cref="Turn.PowerChanged"/>.</summary>
    public static long PowerOf(Turn turn, Player player) =>
        Hook<PowerAttribute, Func<Turn, Player, long>>.All.Sum(hook => hook.Run(turn, player));

    public static void Raise(this Turn turn, Player player, Deed deed)
    {
        foreach (var (_, run) in Hook<OnDeedAttribute, Action<Turn, Player, Deed>>.All)
            run(turn, player, deed);
        turn.Deeds.Add((player.Id, deed));
    }

    /// <summary>Each in a turn of his own, so that what fails for one is undone for nobody else.</summary>
    [Due("day", Period = TimeSpan.SecondsPerDay)]
    public static void ChangeDay(Turn turn, long subject) =>
        turn.Db.QueryScalars<long>("select Id from players").ForEach(id => turn.Schedule(PlayersDay, id, turn.Now));

    [Due(PlayersDay)]
    public static void ChangeDayOf(Turn turn, long playerId)
    {
        foreach (var (_, run) in Hook<DayChangeAttribute, Action<Turn, Player>>.All)
            run(turn, turn.PlayerOf(playerId));
    }
}
