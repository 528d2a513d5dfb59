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
        [new MsgGS2CLAllArmyNotice { Infos = { AtHome(turn, player), new ArmyInfoData { State = ArmyStateType.KArmyExpedition } } }];

    /// <summary>For <see cref="Payments"/>: adds or takes soldiers, and pushes the whole group.</summary>
    public static void Change(Turn turn, Player player, int troopId, long by)
    {
        Refusal.Unless(turn.Tables.Find<TroopDefine>(troopId) != null, ErrorCode.KEcgeneralInvalidParameter);
        var troops = turn.RowsOf<Troops>(player).Find(row => row.TroopId == troopId)
            ?? new Troops { PlayerId = player.Id, TroopId = troopId };
        troops.Count = Goods.Add(troops.Count, by);
        Refusal.Unless(troops.Count >= 0, ErrorCode.KEcmapNotEnougthTroopCount);
        Refusal.Unless(troops.Count <= MostOfAKind, ErrorCode.KEcgeneralInvalidParameter);
        turn.Db.Store(troops, isEmpty: troops.Count == 0);
        turn.PowerChanged(player);
        turn.Push(player, new MsgGS2CLUpdateArmyNotice { Info = AtHome(turn, player) });
    }

    [Gm("troops ID COUNT", "adds soldiers to the city")]
    public static void GiveByCommand(Turn turn, Player player, GmWords words) =>
        turn.Grant(player, new Goods([new Good(GoodKind.Soldiers, words.Row<TroopDefine>(turn, 0).id, words.Number(1, 1, MostOfAKind))]));

    private static ArmyInfoData AtHome(Turn turn, Player player) => new()
    {
        State = ArmyStateType.KArmyNormal,
        ArmyInfo = { turn.RowsOf<Troops>(player).Select(row => new ArmyInfo { ArmyId = (uint)row.TroopId, Count = (ulong)row.Count }) },
    };
}
