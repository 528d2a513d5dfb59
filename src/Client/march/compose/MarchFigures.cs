/*
 * Works out speed, load, travel time and action points for the march in a MarchDraft. Nothing is
 * stored: each read is calculated from the heroes, soldiers and target of that moment. Seconds
 * rests on Speed and Distance, and ActionPoints on Price and Discount. MarchDispatch uses the
 * results for its checks and its requests.
 */
using Protomsg;

namespace Client;

/// <summary>What a march that is being composed will be: its load, its time to the target, and its price in action points.</summary>
public sealed class MarchFigures(MarchDraft draft)
{
    public float Speed => ArmyFigures.Speed(draft.Soldiers.Counts, draft.CaptainId, draft.DeputyId);

    /// <summary>In client units.</summary>
    public float Radius => MarchRules.Radius(Data, draft.Soldiers.Counts);

    public long SoldierPower => ArmyFigures.Power(draft.Soldiers.Counts);

    public long HeroPower => ArmyFigures.HeroPower(draft.CaptainId, draft.DeputyId);

    /// <summary>In units of the target's resource.</summary>
    public long Load =>
        ArmyFigures.Load(draft.Soldiers.Counts, draft.CaptainId, draft.DeputyId, draft.Target?.objectType ?? RssType.None);

    /// <summary>In a straight line from rim to rim. A detour takes longer.</summary>
    public int Seconds => Speed is > 0 and var speed ? (int)MathF.Ceiling(Distance / speed) : 0;

    /// <summary>The row of the barbarians or the fort that is attacked.</summary>
    public WorldBarbarianDefine? Monster => draft.Target switch
    {
        BarbarianLandObjData band => band.monsterDefine,
        BarbarianFortLandObjData fort => fort.monsterDefine,
        _ => null,
    };

    /// <summary>
    /// Joining a rally can cost points although the draft has no monster as its own target.
    /// </summary>
    public bool CostsActionPoints => JoiningPrice > 0 || (draft.Purpose == TroopAttackType.Attack && Monster != null);

    public int ActionPoints => (int)MarchRules.ActionPoints(Data, Price, monstersBeaten: 0, Discount);

    private static TroopProxy Marches => Proxy<TroopProxy>();

    /// <summary>
    /// The price of joining goes first. For a monster the row's rallyAP counts if it asks for a
    /// rally or the target is one of the two types named, otherwise its ap. Target cannot be null
    /// there, because Monster is taken from it.
    /// </summary>
    private int Price => JoiningPrice > 0 ? JoiningPrice : Monster switch
    {
        null => 0,
        var row when row.ifRally == 1 || draft.Target!.objectType is RssType.BarbarianCitadel or RssType.SummonConcentrateMonster =>
            row.rallyAP,
        var row => row.ap,
    };

    /// <summary>
    /// Zero if the rally is unknown, if it is aimed at something other than a fort or a summoned
    /// monster, or if the row is missing.
    /// </summary>
    private int JoiningPrice => draft.Order.type == OpenPanelType.JoinRally
        && Proxy<RallyTroopsProxy>().GetRallyDetailEntity(draft.Order.jonRid)?.TargetData is
        { Type: EntityType.KEntityTypeBarbarianFort or EntityType.KEntityTypeSummon } target
            ? Data.Find<WorldBarbarianDefine>((int)target.ConfigId)?.rallyAP ?? 0
            : 0;

    /// <summary>
    /// Only the captain's attribute is asked for. The deputy brings no discount.
    /// </summary>
    private long Discount => draft.Captain == null
        ? 0
        : (long)Proxy<PlayerAttributeProxy>()
            .GetHeroAttribute(draft.CaptainId, PlayerExtendAttribute.KExtendAttrkNeutralCostApDecrease).value;

    /// <summary>In server units.</summary>
    private float Distance
    {
        get
        {
            var (order, city) = (draft.Order, Proxy<CityBuildingProxy>());
            var to = draft.Target is { } target ? target.objectPos
                : order.type is OpenPanelType.JoinRally or OpenPanelType.GuildBuilding ? order.pos
                : Marches.GetTroopMoveSpacePos();
            // The march's own radius counts only if it goes to an object or a building site, not
            // to open ground. With centres 30 apart and radii of 5, 3 and 2, a distance of 20 is
            // left.
            var rims = TroopHelp.GetStaticRssRadius(RssType.City, city.GetMaxLevelofType(EnumCityBuildingType.TownCenter))
                + TroopHelp.GetRssRadius(draft.Target) + (order.id != 0 || order.type == OpenPanelType.GuildBuilding ? Radius : 0);
            // Rims that overlap give 0 and not a negative distance, and so a time of 0 seconds.
            return MathF.Max(0, Vector2.Distance(city.RolePos, to) - rims) * PosHelper.Const1000;
        }
    }
}
