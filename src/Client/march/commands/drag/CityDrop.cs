/*
 * Handles the drop of a drag that MarchDrop found to have begun at the city. OnTouchEndSelect
 * passes a ground drop to OpenCreateTroopPanel and otherwise picks a branch by the type of the
 * target, with helpers for cities, resource points and alliance buildings. The branches end in a
 * panel for a new march, an attack flagged as coming from the city, or a reinforcement. Nothing is
 * stored here: the results go to TroopProxy, CityBuffProxy and FightHelper.
 */
namespace Client;

/// <summary>A drag that began at the player's city: its drop opens the window that composes a march for the target.</summary>
internal static class CityDrop
{
    private static TroopProxy Marches => Proxy<TroopProxy>();

    private static FightHelper Orders => FightHelper.Instance;

    /// <param name="place">In client units.</param>
    public static void OpenCreateTroopPanel(Vector2 place)
    {
        // A refusal leaves before the stored point is changed. Otherwise the same point goes to
        // both TroopProxy and the panel data, where id 0 goes with a bare place.
        if (TargetOrders.RefusedByFog(place))
            return;

        Marches.SetTroopMoveSpacePos(place);
        Orders.OpenCreateArmyPanel(new OpenPanelData(0, OpenPanelType.Common) { pos = place });
    }

    public static void OnTouchEndSelect(MapHit hit, Vector3 ground)
    {
        if (hit.IsGround)
            OpenCreateTroopPanel(ground.XZ());

        // The order of the cases matters: a friend's army must be tested before the general army
        // case, which attacks. A point or monster whose condition fails still goes on to the later
        // cases, down to the alliance test.
        switch (hit.Target)
        {
            case CastleLandObjData { isPlayerHave: false } city:
                OnTouchOtherCityEnd(city);
                break;
            case VisitedLandObjData place:
                // The rim comes in server units, but OpenCreateTroopPanel takes client units,
                // hence the conversion.
                var rim = TargetOrders.RimOf(place, CommandSource.GetSelectTroopPos(0));
                OpenCreateTroopPanel(PosHelper.ServerUnitToClientUnit_Vec2(new Vector2(rim.x, rim.y)));
                break;
            case RssCollectLandObjData point when OrderChecks.RequireResearchFor(point.objectId):
                OnTouchCollectRssItemEnd(point);
                break;
            case BarbarianFortLandObjData:
            // No march has been composed yet, so Approve gets an empty list of attackers.
            case BarbarianLandObjData monster when MonsterAttack.Approve(monster, []) && monster.monsterDefine!.ifRally != 1:
            case ArmyLandObjData { armyStatus: not (long)ArmyStatus.FAILED_MARCH } friend when TargetOrders.IsFriend(friend.playerRid):
                Orders.OpenCreateArmyPanel(hit.Id);
                break;
            case ArmyLandObjData { armyStatus: not (long)ArmyStatus.FAILED_MARCH } army:
                Orders.Attack(army.objectId, isFromCity: true);
                break;
            case { } building when TargetOrders.IsAllianceObject(building):
                OnTouchAllianceBuildingEnd(building);
                break;
        }
    }

    private static void OnTouchOtherCityEnd(CastleLandObjData city)
    {
        if (TargetOrders.IsFriend(city.playerRid))
        {
            Marches.DragTroopSendReenforce(city.objectId, null, TargetOrders.PlaceOf(city.objectPos), DragReenType.City);
            return;
        }

        // Made before the questions, which are about whoever is there now.
        var order = new OpenPanelData(city.objectId, OpenPanelType.Common);
        // These run from left to right and stop at the first refusal, so a later question is not
        // asked after an earlier one has failed.
        if (OrderChecks.RefusedByLevel(city.objectId) || OrderChecks.RefusedByShield(city.objectId)
            || !Proxy<RallyTroopsProxy>().IsWasFever(city.objectId, OpenPanelType.Common, Open))
            return;

        if (!OrderChecks.IsShielded)
        {
            Open();
            return;
        }

        // Under a shield the panel waits for this callback, which records the city in
        // RemovePeaceTargetId before it opens.
        TroopHelp.ShowCheckCityBuffPanel(() =>
        {
            Proxy<CityBuffProxy>().RemovePeaceTargetId = city.objectId;
            Open();
        });

        void Open() => Orders.OpenCreateArmyPanel(order);
    }

    private static void OnTouchCollectRssItemEnd(RssCollectLandObjData point)
    {
        if (point.playerRid == 0 || TargetOrders.IsFriend(point.playerRid))
            Orders.OpenCreateArmyPanel(point.objectId);
        else
            Orders.Attack(point.objectId, isFromCity: true);
    }

    private static void OnTouchAllianceBuildingEnd(LandObjDataBase building)
    {
        TargetOrders.NameForRefusals(building);
        if (TroopHelp.GetIsMoveOnGuildObj(building))
            Marches.DragTroopSendReenforce(building.objectId, null, null, DragReenType.City);
        else if (TroopHelp.IsAttackBuildings(building.objectType))
            Orders.Attack(building.objectId, isFromCity: true);
        else
            Orders.OpenCreateArmyPanel(building.objectId);
    }
}
