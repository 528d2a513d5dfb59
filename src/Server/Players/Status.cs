using SQLite;

namespace Server;

/// <summary>A timed effect on a player, such as the shield: a row of <see cref="NormalStatusDefine"/>.</summary>
[Table("statuses")]
internal sealed class Status
{
    [Indexed]
    public long PlayerId { get; set; }

    public int StatusId { get; set; }

    public long EndTime { get; set; }

    public static MsgGS2CLStatusInfoNotice Notice(Turn turn)
    {
        var (playerId, now) = (turn.Player.Id, turn.Now);
        var running = turn.Db.Table<Status>()
            .Where(row => row.PlayerId == playerId && row.EndTime > now)
            .Select(row => new StatusInfo { Id = (uint)row.StatusId, EndTime = row.EndTime });
        return new MsgGS2CLStatusInfoNotice { Statuses = new() { Statuses = { running } } };
    }
}
