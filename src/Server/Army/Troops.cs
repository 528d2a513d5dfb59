using SQLite;

namespace Server;

/// <summary>The soldiers of one kind in a player's city.</summary>
[Table("troops")]
internal sealed class Troops
{
    [Indexed("troops_key", 1, Unique = true)]
    public long PlayerId { get; set; }

    [Indexed("troops_key", 2, Unique = true)]
    public int TroopId { get; set; }

    public long Count { get; set; }

    public static long PowerOf(Turn turn, long playerId) =>
        Of(turn.Db, playerId).Sum(troops => troops.Count * turn.Tables.Get<TroopDefine>(troops.TroopId).power);

    public static MsgGS2CLAllArmyNotice Notice(Turn turn)
    {
        var atHome = Of(turn.Db, turn.Player.Id)
            .Select(troops => new ArmyInfo { ArmyId = (uint)troops.TroopId, Count = (ulong)troops.Count });
        return new MsgGS2CLAllArmyNotice
        {
            Infos =
            {
                new ArmyInfoData { State = ArmyStateType.KArmyNormal, ArmyInfo = { atHome } },
                new ArmyInfoData { State = ArmyStateType.KArmyExpedition },
            },
        };
    }

    private static List<Troops> Of(SQLiteConnection db, long playerId) => [.. db.Table<Troops>().Where(row => row.PlayerId == playerId)];
}
