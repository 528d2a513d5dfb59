/*
 * Bars a player from writing through one row that holds the end of the silence. Impose writes the
 * row and tells the player, and Check refuses while the row still counts.
 */
using SQLite;

namespace Server;

/// <summary>Until when a player may write neither lines nor letters, under the player's id.</summary>
[Table("silences")]
internal sealed class Silence : KeyedRow
{
    private const long ForGood = -1;

    public long EndTime { get; set; }

    public static void Check(Turn turn, Player player) => Refusal.Unless(
        turn.Find<Silence>(player.Id) is not { } row
            || (row.EndTime != ForGood && row.EndTime <= turn.Now), ErrorCode.KEcchatPlayerBanTalking);

    public static void Tell(Turn turn, Player player)
    {
        if (turn.Find<Silence>(player.Id) is { } row)
            turn.Push(player, new MsgGS2CLSilenceEndTimeNotice { SilenceEndtime = (ulong)row.EndTime });
    }

    [Gm("silence SECONDS", "the player may not write for so long; -1 is for good, and 0 ends it")]
    public static void Impose(Turn turn, Player player, GmWords words)
    {
        var seconds = words.Number(0, ForGood, int.MaxValue);
        // With 0 seconds the end is the present moment, which Check already lets pass because it
        // compares with <=, so lifting a silence needs no deleting.
        turn.Save(new Silence { Id = player.Id, EndTime = seconds == ForGood ? ForGood : turn.Now + seconds });
        Tell(turn, player);
    }
}
