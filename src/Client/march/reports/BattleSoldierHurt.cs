/*
 * Picks one kind of soldier out of an army's troop lists, one list for each fate, and keeps the
 * sums as plain fields filled once at construction.
 */
using Protomsg;

namespace Client;

/// <summary>What became of one kind of soldier in one army of a battle report.</summary>
public sealed class BattleSoldierHurt(BRArmyData army, uint troopId)
{
    public uint soldierId = troopId;
    public long minor = GetArmyCount(army.SlightWoundTroops, troopId);
    public long hardHurt = GetArmyCount(army.SeriousWoundTroops, troopId);
    public long die = GetArmyCount(army.DeadTroops, troopId);
    public long remain = GetArmyCount(army.CurrentTroops, troopId);
    public long heal = GetArmyCount(army.HealTroops, troopId);
    public long total = GetArmyCount(army.InitTroops, troopId);

    /// <summary>
    /// Entries of the same kind are added up, 120 and 30 giving 150; a kind that isn't listed gives
    /// 0.
    /// </summary>
    public static long GetArmyCount(IEnumerable<Protomsg.TroopData> troops, uint troopId) =>
        troops.Where(kind => kind.TroopId == troopId).Sum(kind => kind.TroopUints);
}
