using Protomsg;

namespace Client;

/// <summary>What became of the soldiers of one side in a battle. Fallen towers are counted apart.</summary>
public readonly record struct TroopCount(long Total, long Healed, long Dead, long Serious, long Slight, long Remaining, long Towers)
{
    /// <summary>Armies that have left still count for all but the remaining.</summary>
    public static TroopCount Of(IEnumerable<BRArmyData> armies) => armies.Aggregate(default(TroopCount), (sum, army) => new TroopCount(
        sum.Total + GetInitTotalArmyCount(army),
        sum.Healed + Sum(army.HealTroops),
        sum.Dead + GetNormalArmyLoss(army),
        sum.Serious + Sum(army.SeriousWoundTroops),
        sum.Slight + Sum(army.SlightWoundTroops),
        sum.Remaining + (army.IsLeave ? 0 : Sum(army.CurrentTroops)),
        sum.Towers + GetTowerLoss(army)));

    public static bool TroopIsTower(long troopId) => Data.Find<TroopDefine>((int)troopId)?.type > SoldierRules.Types;

    private static long GetInitTotalArmyCount(BRArmyData army) => army.IsInit ? Sum(army.InitTroops) : 0;

    private static long GetNormalArmyLoss(BRArmyData army) => Sum(army.DeadTroops.Where(kind => !TroopIsTower(kind.TroopId)));

    private static long GetTowerLoss(BRArmyData army) => Sum(army.DeadTroops.Where(kind => TroopIsTower(kind.TroopId)));

    private static long Sum(IEnumerable<Protomsg.TroopData> troops) => troops.Sum(kind => kind.TroopUints);
}
