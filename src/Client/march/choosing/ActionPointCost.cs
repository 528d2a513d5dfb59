using Protomsg;

namespace Client;

/// <summary>The action points that sending marches costs.</summary>
/// <param name="Points">What is paid.</param>
/// <param name="Victories">In a row, without going home.</param>
/// <param name="Saved">By those victories.</param>
/// <param name="IsReduced">By them or by a captain.</param>
public readonly record struct ActionPointCost(long Points, int Victories = 0, long Saved = 0, bool IsReduced = false)
{
    public static ActionPointCost operator +(ActionPointCost a, ActionPointCost b) =>
        new(a.Points + b.Points, a.Victories + b.Victories, a.Saved + b.Saved, a.IsReduced || b.IsReduced);

    /// <summary>Null for a target that costs nothing to anybody.</summary>
    public static ActionPointCost? Of(IEnumerable<ArmyLandObjData> marches, OpenPanelData target)
    {
        if (GetJoinRallyCostMobility(target) is > 0 and var share)
            return Sum(army => Math.Max(0, share - MonsterAttack.CaptainDiscount(army)), share);

        if (target.Target is not BarbarianLandObjData
            {
                objectType: RssType.Monster or RssType.SummonAttackMonster, monsterDefine: { } row,
            })
            return null;

        var price = target.type switch
        {
            OpenPanelType.Common => row.ap,
            OpenPanelType.JoinRally or OpenPanelType.Reinfore or OpenPanelType.GuildBuilding => row.rallyAP,
            _ => 0,
        };
        return Sum(army => MonsterAttack.Cost(army, target.id, price), price);

        ActionPointCost Sum(Func<ArmyLandObjData, long> pointsOf, int full) => marches.Aggregate(default(ActionPointCost), (sum, army) =>
        {
            if (army.lastAtkMonsterObjectId == target.id)
                return sum;

            var (points, captains) = (pointsOf(army), Math.Max(0, full - MonsterAttack.CaptainDiscount(army)));
            return sum + new ActionPointCost(points, army.killMonsterReduceVit, captains - points, points < full);
        });
    }

    /// <summary>Only rallies on forts and summoned monsters cost anything.</summary>
    private static int GetJoinRallyCostMobility(OpenPanelData target) => target.type == OpenPanelType.JoinRally
        && Proxy<RallyTroopsProxy>().GetRallyDetailEntity(target.jonRid)?.TargetData
            is { Type: EntityType.KEntityTypeSummon or EntityType.KEntityTypeBarbarianFort } monster
            ? Data.Find<WorldBarbarianDefine>((int)monster.ConfigId)?.rallyAP ?? 0
            : 0;
}
