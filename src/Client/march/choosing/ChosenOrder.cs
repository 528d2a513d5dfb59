/*
 * Holds one order while the player picks marches for it, and passes it on in Give. The checks
 * there run in sequence: action points, then RefusalFor, then whether the target is still there.
 * What passes goes to MarchOrders for a guild building, or out as a FreeMarchParam notification.
 * The target object is read through data each time, but the order type is settled at construction.
 */
using Protomsg;

namespace Client;

/// <summary>The order for which marches are being chosen: where its target is, and the last checks before it is given.</summary>
internal sealed class ChosenOrder(OpenPanelData data)
{
    private const int Laden = 500208, NoRoom = 200009, AlreadyReinforcing = 200110, TargetGone = 200001;

    private readonly TroopAttackType m_order =
        data.Target is { } target ? TargetOrders.TypeFor(target) : TroopAttackType.Space;

    private Vector2 m_lastPlace = data.pos;

    public bool IsReinforcement => data.type is OpenPanelType.Reinfore or OpenPanelType.GuildBuilding;

    /// <inheritdoc cref="OpenPanelData.Target"/>
    public LandObjDataBase? Object => TargetId == 0 ? null : data.Target;

    /// <summary>In client units. A target that has vanished leaves it where it was.</summary>
    public Vector2 Place => m_lastPlace = Object is { } target ? TroopHelp.GetShownPos(target).XZ() : m_lastPlace;

    private static TroopProxy Marches => Proxy<TroopProxy>();

    private long TargetId => IsReinforcement ? data.reinforceObjectIndex : data.id;

    /// <summary>Whether the march has that status with regard to the target.</summary>
    public bool Is(ArmyLandObjData army, ArmyStatus status) =>
        army.marchTargetId == data.id && TroopHelp.IsHaveState(army.armyStatus, status);

    public int SecondsFor(ArmyLandObjData army) => TroopDataObject.Of(army.objectId).GetMarchTime(Object, Place * 1000);

    /// <returns>False if the player has been told why not.</returns>
    public bool Give(List<ArmyLandObjData> armies)
    {
        // The list must hold at least one march, since the first entry leads further down. A
        // target without a price gives null and skips this check.
        if (ActionPointCost.Of(armies, data) is { } cost && Proxy<PlayerProxy>().ActionPower < cost.Points)
        {
            PlayerDataHelp.ShowActionUI((int)cost.Points);
            return false;
        }

        if (RefusalFor(armies) is { } refusal)
        {
            Tip.CreateTip(refusal).Show();
            return false;
        }

        // A rally is gone when its march info is missing. Anything else is gone when it has an id
        // but no object, or when an attack finds no enemy there; a bare place has id 0 and so
        // passes the first of these tests.
        var isGone = data.type == OpenPanelType.JoinRally
            ? Proxy<RallyTroopsProxy>().GetGuildMarchInfo(TargetId) == null
            : (Object == null && TargetId != 0)
                || (!IsReinforcement && m_order == TroopAttackType.Attack && !data.IsEnemyThere);
        if (isGone)
        {
            Tip.CreateTip(TargetGone).Show();
            // True although nothing is sent, so callers cannot take it as proof that a march left.
            return true;
        }

        if (data.type == OpenPanelType.GuildBuilding)
        {
            Build(armies[0]);
            return true;
        }

        // The first march becomes the current selection and gives the armyIndex. The multiple
        // selection is emptied before all are added, the first included, so that no earlier choice
        // goes along.
        Marches.CurSelectTroopId = armies[0].objectId;
        Marches.ClearMultiSelectTroopList();
        armies.ForEach(army => Marches.AddMultiSelectTroopId(army.objectId));
        Notify(CmdConstant.MapSendMapMarChData,
            new FreeMarchParam
            {
                armyIndex = armies[0].armyIndex, objectId = TargetId, target = Object, panelType = data.type, rid = data.jonRid,
                order = m_order, enemyId = data.EnemyId,
            });
        return true;
    }

    private int? RefusalFor(List<ArmyLandObjData> armies)
    {
        if (Object is RssCollectLandObjData { resourceGatherTypeDefine: { } resource })
        {
            // The roomiest single march decides: with free loads of 0 and 500 the result is 500,
            // and the group is refused only if that is below the resource's weight.
            var room = armies.Select(army => TroopDataObject.Of(army.objectId))
                .Max(load => load.GetTotalWeight() - load.GetCollectWeight());
            return room < MarchRules.Weight(Data, resource.type) ? Laden : null;
        }

        if (data.type != OpenPanelType.Reinfore || Object is not (CastleLandObjData or { ClaimsLand: true }))
            return null;

        // A limit of 0 means no check. With 5000, marches of 3000 and 2000 soldiers pass, while
        // 3000 and 2001 are refused.
        if (data.rallyTroopNum != 0 && data.rallyTroopNum < armies.Sum(army => ArmyFigures.Count(army.soldiers)))
            return NoRoom;

        return armies.TrueForAll(army => Is(army, ArmyStatus.REINFORCE_MARCH)) ? AlreadyReinforcing : null;
    }

    private void Build(ArmyLandObjData army)
    {
        var builders = new Protomsg.ArmyData
        {
            Hero1 = (uint)army.mainHeroId, Hero1Level = LevelOf(army.mainHeroId),
            Hero2 = (uint)army.deputyHeroId, Hero2Level = LevelOf(army.deputyHeroId),
            Radius = (uint)army.armyRadius * 1000,
        };
        foreach (var (troopId, count) in army.soldiers)
            builders.CurrentTroops.Add(new Protomsg.TroopData { TroopId = (uint)troopId, TroopUints = (uint)count });
        MarchOrders.Build(new RequestLock(), data, army.armyIndex, builders);

        static uint LevelOf(int heroId) => (uint)(Proxy<HeroProxy>().GetHeroByID(heroId)?.level ?? 0);
    }
}
