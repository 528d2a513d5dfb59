using Google.Protobuf;

namespace Server;

/// <summary>Action points grow back one at a time up to their limit. They are computed from their last change, never ticked.</summary>
internal static class ActionPoints
{
    /// <summary>Adds what has grown back; the part of a period that has passed is kept.</summary>
    public static void CatchUp(Turn turn, Player player)
    {
        var period = Math.Max(1, turn.Tables.Config.vitalityRecoveryTime / 1000);
        var room = Math.Max(0, turn.Defaults().vitalitylimit - player.ActionPoints);
        var gained = Math.Clamp((turn.Now - player.ActionPointsTime) / period, 0, room);
        player.ActionPoints += gained;
        player.ActionPointsTime = gained == room ? turn.Now : player.ActionPointsTime + (gained * period);
    }

    [Handler]
    public static void Current(Turn turn, MsgCL2GSGetCurApRequest request, MsgCL2GSGetCurApReply reply)
    {
        CatchUp(turn, turn.Player);
        (reply.Ap, reply.LastAddTime) = ((uint)turn.Player.ActionPoints, turn.Player.ActionPointsTime);
    }

    [Entry(EntryOrder.ActionPoints)]
    public static IMessage[] OnEntry(Turn turn, Player player) => [Notice(player)];

    [DayChange]
    public static void OnNewDay(Turn turn, Player player) => turn.Push(player, Notice(player));

    private static MsgGS2CLPlayerAPDataNotice Notice(Player player) =>
        new() { Ap = (uint)player.ActionPoints, LastAddTime = player.ActionPointsTime };
}
