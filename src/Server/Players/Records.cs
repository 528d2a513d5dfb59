using SQLite;

namespace Server;

/// <summary>What a player has achieved, for anybody to look at.</summary>
internal static class Records
{
    [OnDeed]
    public static void Note(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind != DeedKind.ReachedPower)
            return;

        var record = Of(turn, player);
        record.HighestPower = Math.Max(record.HighestPower, deed.Amount);
        turn.Db.Store(record);
    }

    // Later(marches): count victories, defeats, losses and kills by rank from the deeds of fights, for these two and PlayerNotices.
    [Handler]
    public static void Battles(Turn turn, MsgCL2GSBattleStatisticsRequest request, MsgGS2CLBattleStatisticsReply reply)
    {
        reply.BattleStatistics = new();
        var player = turn.PlayerOf((long)request.PlayerId);
        reply.BattleStatistics.MaxPower = (ulong)Math.Max(player.Power, Of(turn, player).HighestPower);
    }

    [Handler]
    public static void Kills(Turn turn, MsgCL2GSKillRequest request, MsgGS2CLKillReply reply)
    {
        (reply.PlayerId, reply.KillArmyCount) = (request.PlayerId, new());
        turn.PlayerOf((long)request.PlayerId);
    }

    private static PlayerRecord Of(Turn turn, Player player) =>
        turn.RowsOf<PlayerRecord>(player).FirstOrDefault() ?? new PlayerRecord { PlayerId = player.Id };
}

[Table("records")]
internal sealed class PlayerRecord : PlayerRow
{
    public long HighestPower { get; set; }
}
