using Protomsg;

namespace Client;

/// <summary>What became of the soldiers of one side in a battle. Fallen towers are counted apart.</summary>
public readonly record struct TroopCount(long Total, long Healed, long Dead, long Serious, long Slight, long Remaining, long Towers)
{
    /// <summary>Armies that have left still count for all but the remaining.</summary>
    public static TroopCount Of(IEnumerable<BRArmyData> armies) => armies.Aggregate(default(TroopCount), (sum, army) => new TroopCount(
        sum.Total + (army.IsInit ? Sum(army.InitTroops) : 0),
        sum.Healed + Sum(army.HealTroops),
        sum.Dead + Sum(army.DeadTroops.Where(kind => !TroopIsTower(kind.TroopId))),
        sum.Serious + Sum(army.SeriousWoundTroops),
        sum.Slight + Sum(army.SlightWoundTroops),
        sum.Remaining + (army.IsLeave ? 0 : Sum(army.CurrentTroops)),
        sum.Towers + Sum(army.DeadTroops.Where(kind => TroopIsTower(kind.TroopId)))));

    public static bool TroopIsTower(long troopId) => Data.Find<TroopDefine>((int)troopId)?.type > SoldierRules.Types;

    private static long Sum(IEnumerable<Protomsg.TroopData> troops) => troops.Sum(kind => kind.TroopUints);
}
