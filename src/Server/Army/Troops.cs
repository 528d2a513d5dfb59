using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The soldiers of one kind in a player's city.</summary>
[Table("troops")]
internal sealed class Troops : PlayerRow
{
    // Far above any army, and far enough below the limit of a long for sums of power.
    private const long MostOfAKind = 1L << 40;

    public int TroopId { get; set; }

    public long Count { get; set; }

    [Power]
    public static long PowerOf(Turn turn, Player player) =>
        turn.RowsOf<Troops>(player).Sum(troops => troops.Count * turn.Tables.Get<TroopDefine>(troops.TroopId).power);

    [Entry(EntryOrder.Soldiers)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
        [new MsgGS2CLAllArmyNotice { Infos = { AtHome(turn, player), Out(turn, player) } }];

    /// <summary>After a march has left, lost soldiers or come home.</summary>
    public static void TellOut(Turn turn, Player player) => turn.Push(player, new MsgGS2CLUpdateArmyNotice { Info = Out(turn, player) });

    /// <summary>For <see cref="Payments"/>: adds or takes soldiers, and pushes the whole group.</summary>
    public static void Change(Turn turn, Player player, int troopId, long by)
    {
        if (turn.Tables.Find<TroopDefine>(troopId) == null)
        {
            Refusal.Unless(by > 0, ErrorCode.KEcgeneralInvalidParameter);
            SetAside(turn, player.Id, troopId, by);
            return;
        }

        troopId = by > 0 ? OwnKind(turn, player, troopId) : troopId;
        var troops = turn.RowsOf<Troops>(player).Find(row => row.TroopId == troopId)
            ?? new Troops { PlayerId = player.Id, TroopId = troopId };
        troops.Count = Goods.Add(troops.Count, by);
        Refusal.Unless(troops.Count >= 0, ErrorCode.KEcmapNotEnougthTroopCount);
        Refusal.Unless(troops.Count <= MostOfAKind, ErrorCode.KEcgeneralInvalidParameter);
        turn.Save(troops, isGone: troops.Count == 0);
        turn.PowerChanged(player);
        turn.Push(player, new MsgGS2CLUpdateArmyNotice { Info = AtHome(turn, player) });
    }

    /// <summary>Keeps soldiers of a kind that the tables lack as <see cref="DroppedRows"/> does, for when they have it again.</summary>
    public static void SetAside(Turn turn, long playerId, int troopId, long count)
    {
        if (turn.Db.Execute("update troops set Count = Count + ? where PlayerId = ? and TroopId = ?", count, -playerId, troopId) == 0)
            turn.Save(new Troops { PlayerId = -playerId, TroopId = troopId, Count = count });
    }

    /// <summary>What the player's civilisation has for a kind: its special soldiers stand in for the standard ones of their rank.</summary>
    public static int OwnKind(Turn turn, Player player, int troopId) =>
        turn.Tables.Find<TroopDefine>(troopId) is { time_cost: > 0 } kind
            ? SoldierRules.IdFor(turn.Tables, player.CampId, kind.type, kind.rank)
            : troopId;

    /// <summary>After a change of civilisation the soldiers are those of the new one.</summary>
    public static void Naturalise(Turn turn, Player player)
    {
        foreach (var troops in turn.RowsOf<Troops>(player).Where(row => row.TroopId != OwnKind(turn, player, row.TroopId)))
        {
            Change(turn, player, troops.TroopId, -troops.Count);
            Change(turn, player, troops.TroopId, troops.Count);
        }
    }

    [Gm("troops ID COUNT", "adds soldiers to the city")]
    public static void GiveByCommand(Turn turn, Player player, GmWords words) =>
        turn.Grant(player, Goods.Soldiers(words.Row<TroopDefine>(turn, 0).id, words.Number(1, 1, MostOfAKind)));

    private static ArmyInfoData Out(Turn turn, Player player) => new()
    {
        State = ArmyStateType.KArmyExpedition,
        ArmyInfo =
        {
            Marches.Of(turn, player).SelectMany(march => march.Everybody).Where(kind => kind.Count > 0).GroupBy(kind => kind.Id)
                .Select(same => new ArmyInfo { ArmyId = (uint)same.Key, Count = (ulong)same.Sum(kind => kind.Count) }),
        },
    };

    private static ArmyInfoData AtHome(Turn turn, Player player) => new()
    {
        State = ArmyStateType.KArmyNormal,
        ArmyInfo = { turn.RowsOf<Troops>(player).Select(row => new ArmyInfo { ArmyId = (uint)row.TroopId, Count = (ulong)row.Count }) },
    };
}
