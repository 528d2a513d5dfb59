/*
 * Decides which order a dropped march receives. OnTouchEndSelect hands city drags to CityDrop,
 * checks that the march is the player's and can be commanded, then separates ground, another
 * object and the march itself. DropOn picks a handler by the type of the target, and the handlers
 * either show a refusal or call Order. Order extends the selection and passes the command to
 * TroopProxy; reinforcing a friend's city is the exception and goes to TroopProxy directly. The
 * source and the selection are shared with the rest of the drag and are read at the moment of the
 * drop.
 */
using static Client.CommandSource;
using static Client.TroopAttackType;

namespace Client;

/// <summary>Turns the drop of marches into their order, by what they are dropped on.</summary>
internal sealed class MarchDrop(CommandSource source, MarchSelection selection)
{
    private const int InRally = 200121, Routed = 200118, OneMarchOnly = 730274, ForeignCentre = 732027, Laden = 500208;
    private const int RallyTakesOne = 730278;

    private static TroopProxy Marches => Proxy<TroopProxy>();

    public void OnTouchEndSelect(MapHit hit, Vector3 ground)
    {
        if (source.Kind == Kinds.City)
        {
            CityDrop.OnTouchEndSelect(hit, ground);
            return;
        }

        // The checks run in this order, so a march in a rally or a routed one shows its own tip
        // before fog is considered.
        if (source.GetCurSelectArmyData() is not { isPlayerHave: true } army || !TakesOrders(army)
            || (hit.IsGround && TargetOrders.RefusedByFog(ground.XZ())))
            return;

        // A bare place is ordered with target id 0 and the point itself.
        if (hit.IsGround)
            Order(army, Space, 0, TargetOrders.PlaceOf(ground.XZ()));
        else if (hit.Target is { } target && target.objectId != source.Id)
            DropOn(army, target);
        else if (hit.Id == source.MarchId && selection.IsDoubleClick)
            SelectAlone(army);
    }

    private static bool TakesOrders(ArmyLandObjData army)
    {
        var isInRally = army.isRally || TroopHelp.CheckIsJoinRallying(army.objectId);
        if (!isInRally && !TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.FAILED_MARCH))
            return true;

        // A march that is both in a rally and routed gets the rally text.
        Tip.CreateTip(isInRally ? InRally : Routed, Tip.TipStyle.Middle).Show();
        return false;
    }

    private void DropOn(ArmyLandObjData army, LandObjDataBase target)
    {
        // The point on the target's edge is worked out from where the drag starts. The handlers
        // for cities do without it: one uses the city's own position, the other sends no place.
        var rim = TargetOrders.RimOf(target, source.Position);
        if (target is RssCollectLandObjData or VisitedLandObjData or ArmyLandObjData)
            source.TakeOut(army);

        switch (target)
        {
            // Must stand before the general city case, which would treat home as a friend's or an
            // enemy's city.
            case CastleLandObjData when target.objectId == Proxy<PlayerProxy>().MyCityEntityId:
                OnTouchMyCityEnd(army);
                break;
            case CastleLandObjData city:
                OnTouchOtherCityEnd(army, city);
                break;
            case VisitedLandObjData:
                Order(army, Space, 0, rim);
                break;
            case RssCollectLandObjData point:
                CheckCollectOrAttack(army, point, rim);
                break;
            // Drags of another kind do not stop here but go on to the cases below.
            case BarbarianFortLandObjData when source.Kind == Kinds.March:
                Order(army, Space, target.objectId, rim, isSituStation: true);
                break;
            case BarbarianLandObjData monster:
                OnTouchMonsterEnd(army, monster, rim);
                break;
            case ArmyLandObjData other:
                OnTouchTroopEnd(army, other, rim);
                break;
            case var _ when TargetOrders.IsAllianceObject(target):
                OnTouchAllianceBuildingEnd(army, target, rim);
                break;
        }
    }

    private void OnTouchMyCityEnd(ArmyLandObjData army)
    {
        // A lone march that is already retreating needs no second order. With two or more selected
        // it is sent all the same, since this looks at the state of the dragged march only.
        if (TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.RETREAT_MARCH) && selection.Group.Count < 2)
            Log.Info("当前部队已经是撤退行军状态了");
        else
            Order(army, Retreat, 0, null);
    }

    private void OnTouchOtherCityEnd(ArmyLandObjData army, CastleLandObjData city)
    {
        var place = TargetOrders.PlaceOf(city.objectPos);
        // An enemy city can be attacked by the whole group, but a friend's takes one march. A
        // march already heading there is left alone without a tip.
        if (!TargetOrders.IsFriend(city.playerRid))
            Order(army, Attack, city.objectId, place);
        else if (selection.Group.Count > 1)
            Tip.CreateTip(OneMarchOnly, Tip.TipStyle.Middle).Show();
        else if (army.marchTargetId != city.objectId)
            Marches.DragTroopSendReenforce(city.objectId, army, place, DragReenType.Troop);
    }

    private void CheckCollectOrAttack(ArmyLandObjData army, RssCollectLandObjData point, TroopPosInfo rim)
    {
        // A free point is gathered if there is room, or refused with a tip. On a held point the
        // attack names the gathering army, not the point. On a friend's point the march just goes
        // to the rim, unless it is itself the one gathering there.
        if (point.playerRid == 0 && HasRoom())
            Order(army, Collect, point.objectId, rim);
        else if (point.playerRid == 0)
            Tip.CreateTip(Laden).Show();
        else if (!TargetOrders.IsFriend(point.playerRid))
            Order(army, Attack, point.collectArmyObjectId, rim);
        else if (point.collectArmyObjectId != army.objectId)
            Order(army, Space, 0, rim);

        // Only the dragged march is weighed. A load of 500 out of 500 is full, as the comparison
        // is strict; 499 still has room.
        bool HasRoom() => TroopDataObject.Of(army.objectId) is var load && load.GetCollectWeight() < load.GetTotalWeight();
    }

    private void OnTouchAllianceBuildingEnd(ArmyLandObjData army, LandObjDataBase building, TroopPosInfo rim)
    {
        TargetOrders.NameForRefusals(building);
        // The order decides the outcome: guild resources that accept the march are reinforced
        // before the third test can refuse them, and what passes none of the tests is attacked.
        if (TroopHelp.IsTouchMoveAllianceBuilding(building.objectType))
            Order(army, Space, building.objectId, rim);
        else if (TroopHelp.GetIsMoveOnGuildObj(building))
            Order(army, Reinforce, building.objectId, rim);
        else if (TroopHelp.IsTouchGuildRss(building.objectType))
            Tip.CreateTip(ForeignCentre).Show();
        else
            Order(army, Attack, building.objectId, rim);
    }

    private void OnTouchMonsterEnd(ArmyLandObjData army, BarbarianLandObjData monster, TroopPosInfo rim)
    {
        // After a double click the whole selection has to be approved, otherwise the dragged march
        // alone. A refusal also clears the multiple selection.
        var attackers = selection.IsDoubleClick ? Marches.GetPlayerArmys().FindAll(IsSelected) : [army];
        if (!MonsterAttack.Approve(monster, attackers))
            Marches.ClearMultiSelectTroopList();
        else if (monster.monsterDefine!.ifRally != 1)
            Order(army, Attack, monster.objectId, rim);
        else if (source.Kind == Kinds.March)
            Order(army, Space, monster.objectId, rim);

        static bool IsSelected(ArmyLandObjData march) => Marches.MultiSelectTroopList.Contains(march.objectId);
    }

    private void OnTouchTroopEnd(ArmyLandObjData army, ArmyLandObjData other, TroopPosInfo rim)
    {
        // A routed army is no target, for friend or enemy, and the drop ends silently.
        if (other.armyStatus == (long)ArmyStatus.FAILED_MARCH)
            return;

        if (!TargetOrders.IsFriend(other.playerRid))
            Order(army, Attack, other.objectId, rim);
        else if (!other.isRally)
            Order(army, Space, 0, rim);
        else if (selection.Group.Count > 1)
            Tip.CreateTip(RallyTakesOne).Show();
        else if (!Proxy<RallyTroopsProxy>().IsJoinRallyCheck(other.playerRid, isCheckTroopNum: false))
            Order(army, Assembled, other.objectId, rim);
    }

    /// <summary>After the release has ended the drag.</summary>
    private void SelectAlone(ArmyLandObjData army)
    {
        selection.RemoveMultMoveLine(isCleanData: true);
        Timer.Start(0.1, () => selection.SelectTroopByArmId(army, isDrag: false), owner: army.gameobject);
    }

    /// <summary>The marches that are selected with this one get the order too, and so do those in the same building.</summary>
    private void Order(ArmyLandObjData army, TroopAttackType type, long targetId, TroopPosInfo? place, bool isSituStation = false)
    {
        // Must come first: the call below names only one army index, so the other marches have to
        // be in the selection by then.
        source.SetMutilTroopIdByLongPressBuilding();
        Marches.TroopMapMarCh(army.armyIndex, type, targetId, place, isSituStation);
    }
}
