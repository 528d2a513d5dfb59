using SQLite;

namespace Server;

/// <summary>Tells the days on which a player is there, also of one who stays over midnight.</summary>
internal static class Attendance
{
    [OnDeed]
    public static void Enter(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind == DeedKind.Entered)
            Note(turn, player);
    }

    [DayChange]
    public static void Stay(Turn turn, Player player)
    {
        if (turn.World.IsPlaying(player.Id))
            Note(turn, player);
    }

    private static void Note(Turn turn, Player player)
    {
        var today = turn.Now / TimeSpan.SecondsPerDay;
        var last = turn.Find<LastAttendance>(player.Id)?.Day ?? 0;
        if (last == today)
            return;

        turn.Save(new LastAttendance { Id = player.Id, Day = today });
        turn.Raise(player, new Deed(DeedKind.CameToday, Detail: last));
    }
}

/// <summary>Its id is the player's.</summary>
[Table("attendance")]
internal sealed class LastAttendance : KeyedRow
{
    public long Day { get; set; }
}
