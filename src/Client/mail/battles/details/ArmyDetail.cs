using Protomsg;

namespace Client;

/// <summary>One army of a side, with what became of each kind of its soldiers.</summary>
internal sealed class ArmyDetail(BRArmyData army, bool isLeader)
{
    public readonly BRArmyData Army = army;
    public readonly bool IsLeader = isLeader;

    /// <summary>Towers first, then the higher ranks. Kinds that nothing has happened to are left out.</summary>
    public readonly List<BattleSoldierHurt> Soldiers =
    [
        .. army.InitTroops.Concat(army.CurrentTroops).Select(kind => kind.TroopId).Distinct()
            .Select(id => new BattleSoldierHurt(army, id))
            .Where(kind => kind.total + kind.minor + kind.hardHurt + kind.die + kind.remain != 0)
            .OrderByDescending(kind => TroopCount.TroopIsTower(kind.soldierId))
            .ThenByDescending(kind => Data.Find<TroopDefine>((int)kind.soldierId)?.rank)
            .ThenBy(kind => Data.Find<TroopDefine>((int)kind.soldierId)?.type).ThenBy(kind => kind.soldierId),
    ];

    public bool isFold;

    /// <summary>The leader's comes first. Whoever brought nobody is left out.</summary>
    public static List<ArmyDetail> Of(BREntity side)
    {
        var leader = side.Army.FirstOrDefault(army => army.InitTroops.Count > 0 && army.EntityId == side.LeaderEntityId);
        return [.. side.Army.Where(army => army.InitTroops.Count > 0).Select(army => new ArmyDetail(army, army == leader))
            .OrderByDescending(army => army.IsLeader)];
    }

    /// <summary>Soldiers, dead, badly and lightly wounded, remaining. A tower is whole or lost.</summary>
    public static long[] Figures(BattleSoldierHurt kind) => TroopCount.TroopIsTower(kind.soldierId)
        ? [kind.total, kind.die + kind.hardHurt + kind.minor, 0, 0, kind.remain]
        : [kind.total, kind.die, kind.hardHurt, kind.minor, kind.remain];

    public long[] Figures() => [.. Enumerable.Range(0, 5).Select(column => Soldiers.Sum(kind => Figures(kind)[column]))];
}
