/*
 * Applies a synced record to a march and works out from the differences what the map must show
 * anew. Sync keeps the old values in a Before, converts the record and recomputes the status, and
 * then runs the display steps, which compare old with new. A march found to be inside something
 * loses its formation, line and game object, while its data object stays. SetUp is the entry for a
 * model that has been made, and hands it to the monster or the troop manager.
 */
using Protomsg;
using static Client.ArmyStatus;

namespace Client;

/// <summary>Applies the record of a march or rally, and brings its formation, its line and the place where it gathers up to date.</summary>
internal static class MarchSync
{
    /// <summary>A march in one of these is inside something, and not drawn.</summary>
    private const ArmyStatus Inside = COLLECTING | GARRISONING | RALLY_WAIT;

    public static void Sync(SyncEntityData entity, LandObjNodeBase node, ArmyLandObjData march, bool isAdd)
    {
        // Has to be taken before the record is converted; taken later, it would equal the new
        // values and no change would be noticed.
        var before = new Before(march.armyStatus, march.collectEntityId, march.IsBattle, march.soldiers.Count, march.moveSpeed);
        // Set ahead of the steps below because IsInside and the rally step read it.
        march.isRally = entity.EntityType == EntityType.KEntityTypeGuildMarch;
        LandObjUtil.ConvertSyncDataToLandObj(entity, node, isAdd);
        march.UpdateArmyStatus();

        ShowStatus(march, before);
        ShowGathering(march, before);

        // The loader builds anew what comes out of a building or a fight to go home.
        if (isAdd && TroopHelp.IsHaveAnyState(march.armyStatus, RETREAT_MARCH | FAILED_MARCH) && march.gameobject.IsMissing())
            march.LoadStatus = LandObjLoadStatus.None;
        ShowFight(march);
        if (march.isRally)
            ShowRally(march, before);
        FollowRally(march);
        // The end of a fight is seen by comparing with the old flag, and the level of detail is
        // then refreshed at once.
        if (before.IsBattle && !march.IsBattle)
            WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(march.objectId)?.UpdateLodNow();
    }

    /// <summary>Its model has come.</summary>
    public static void SetUp(SceneObject made, MovingLandObjData march)
    {
        if (march is BarbarianLandObjData)
            MonsterFormations.InitMonsterObj(made, march);
        else
            WorldMapLogicMgr.Instance.TroopMgr?.InitTroopObj(made, march);
        ShowOutsideCity(march);
    }

    /// <summary>
    /// A rally is never inside, even with the waiting bit set, so it keeps its formation on the
    /// map.
    /// </summary>
    public static bool IsInside(ArmyLandObjData march) => !march.isRally && TroopHelp.IsHaveAnyState(march.armyStatus, Inside);

    /// <summary>Inside a city, whoever passes over it is as tall as its keep.</summary>
    public static void ShowOutsideCity(MovingLandObjData march) =>
        march.gameobject.OrNull()?.Get<Troop>()?.IsHidden = FindMediator<GlobalViewLevelMediator>()?.IsInCity() == true;

    public static void ShowStrikes(FightingLandObjData data)
    {
        data.isNeedUpdateStrike = false;
        WorldMapLogicMgr.Instance.BattleUIHandler?.SetBattleUIData(data.objectId, BattleUIType.BattleUI_Attack, data.multiStrike, 0);
    }

    private static void ShowStatus(ArmyLandObjData march, in Before before)
    {
        // A former speed of 0 does not count as a change: going from 0 to 2 leaves the flag alone,
        // going from 2 to 3 while moving sets it.
        if (before.Speed > 0 && before.Speed != march.moveSpeed && march.state == ENMU_FORMATION_STATE.MOVE)
            march.isChangeSpeedInMoving = true;
        // A march that was fighting is passed on even if its status is the same as before, and so
        // is one whose speed changed on the way.
        if (march.armyStatus != before.Status || TroopHelp.IsHaveState(before.Status, BATTLEING) || march.isChangeSpeedInMoving)
            EntitySync.ChangeState(march.objectId, march.armyStatus);
        if (!IsInside(march))
            return;

        TakeOffMap(march);
        // Only the step from outside to inside cancels the selection; later records of a march
        // that stays inside do not send the notices again.
        if (!TroopHelp.IsHaveAnyState(before.Status, Inside))
            Deselect(march.objectId);
        // Comes after the formation has been removed, so the player's own march is still listed
        // while it is not drawn.
        if (march.playerRid == Proxy<PlayerProxy>().Rid)
            Proxy<TroopProxy>().AddMyTroopId(march.objectId);
    }

    /// <summary>The selection of another march outlasts it.</summary>
    private static void Deselect(long marchId)
    {
        if (marchId == Proxy<TroopProxy>().CurSelectTroopId)
            Notify(CmdConstant.OnCloseSelectMainTroop);
        Notify(CmdConstant.OnTroopSelectCancel, marchId);
    }

    /// <summary>A resource point shows the fight of the march inside it.</summary>
    private static void ShowGathering(ArmyLandObjData march, in Before before)
    {
        // The former point is preferred: entering point 7 gives 0 before and 7 now, so 7 is used,
        // and a march that stays there yields 7 as well.
        var point = before.Point != 0 ? before.Point : march.collectEntityId;
        var hasChanged = march.IsBattle != before.IsBattle || march.collectEntityId != before.Point;
        if (point != 0 && hasChanged && TroopHelp.IsHaveState(march.armyStatus, COLLECTING))
            EntitySync.ChangeState(point, EntitySync.BattleBits(march));
        // On leaving, the new id is 0, so the point is reached through the old one and its status
        // goes back to 0.
        if (before.Point != 0 && march.collectEntityId == 0)
            EntitySync.ChangeState(before.Point, 0);
    }

    private static void ShowFight(ArmyLandObjData march)
    {
        // ShowStrikes clears the flag, so one update is shown once. With a count of 0 the flag
        // stays set until a record brings strikes.
        if (march.multiStrike > 0 && march.isNeedUpdateStrike)
            ShowStrikes(march);
        if (march.isNeedUpdateTargetId && !march.isPlayerHave)
        {
            Notify(CmdConstant.UpdateTroopHudFightUIColor, march.objectId);
            Notify(CmdConstant.UpdateTroopHudUIColor, march.objectId);
        }

        march.isNeedUpdateTargetId = false;
    }

    private static void ShowRally(ArmyLandObjData rally, in Before before)
    {
        // Compares the number of entries in soldiers, so losses that leave the same entries do not
        // cause a reset.
        if (rally.soldiers.Count != before.TroopKinds)
            TroopHelp.ResetTroopSoldiers(rally);
        // Once true it stays true, and the lookup is then skipped.
        rally.isPlayerHave = rally.isPlayerHave || TroopHelp.CheckIsMyJoinRallyTroop(rally.objectId);
    }

    /// <summary>A march that has joined a rally does what the rally does.</summary>
    private static void FollowRally(ArmyLandObjData march)
    {
        if (march.marchCommandTarget != MarchCommandTarget.KMarchCommandTargetJoinMarch)
            return;

        var phase = Proxy<RallyTroopsProxy>().GetRallyTroopStatus(march.objectId);
        if (march.marchComandStatus == MarchCommandStatus.KMarchCommandStatusMoving)
            march.rallyMarchStatus = phase;
        if (march.marchComandStatus != MarchCommandStatus.KMarchCommandStatusReenforce)
            return;

        // Fires on the change to moving and not on each record, because the phase is stored right
        // after; a second record with the same phase does nothing here.
        if (phase == GuildMarchStatus.KGuildMarchStatusMoving && phase != march.rallyMarchStatus)
            EntitySync.ChangeState(march.objectId, march.armyStatus = (long)ATTACK_MARCH);
        march.rallyMarchStatus = phase;
        if (phase != GuildMarchStatus.KGuildMarchStatusBattle || TroopHelp.IsHaveState(march.armyStatus, BATTLEING))
            return;

        // The assignment replaces the whole status and passes the same value on. The battle test
        // above keeps this from running again for a march already fighting.
        EntitySync.ChangeState(march.objectId, march.armyStatus = (long)BATTLEING);
        TakeOffMap(march);
    }

    /// <summary>
    /// Removes the line and the formation by id before the reference is dropped. Loaded without a
    /// game object keeps the march from looking unloaded; None is the value set where a new load is
    /// wanted.
    /// </summary>
    private static void TakeOffMap(ArmyLandObjData march)
    {
        var map = WorldMapLogicMgr.Instance;
        map.TroopLinesHandler?.GetITroopLine().RemoveTroopLine(march.objectId);
        map.TroopMgr?.RemoveOwnTroop(march.objectId);
        (march.gameobject, march.LoadStatus) = (null, LandObjLoadStatus.Loaded);
    }

    /// <summary>
    /// The values from before the record. A Point of 0 means that the march was at no resource
    /// point.
    /// </summary>
    private readonly record struct Before(long Status, long Point, bool IsBattle, int TroopKinds, float Speed);
}
