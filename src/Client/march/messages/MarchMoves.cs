/*
 * Turns server notices about marches into changes of the client's march data, then passes the
 * resulting status to the map's behaviour handler. OnPath replaces a march's path and hands over
 * to Walk, while OnCommand stores an order and leaves a moving march's new status to be shown by a
 * later call such as Walk. ComeIntoView fills the path of a march that has no formation yet, and
 * PutBack acts on one that has. The state lives in the march objects and the managers, not here.
 */
using Protomsg;
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Client;

/// <summary>The server moves the marches, everybody's. Here its notices become their paths, times and statuses.</summary>
public static class MarchMoves
{
    private const double TargetRingDelay = 0.1;
    /// <summary>
    /// In client units on the ground plane; a drift of exactly 1.5 is still tolerated, 1.6 is
    /// corrected.
    /// </summary>
    private const float MaxDrift = 1.5f;

    /// <summary>Paths are points in client units; nearer ones than this count as one.</summary>
    private const float SamePointSquared = 1e-10f;

    /// <summary>
    /// Looked up afresh at each use and possibly null; the checks below treat a null manager as one
    /// without formations.
    /// </summary>
    private static ITroopMgr? Formations => WorldMapLogicMgr.Instance.TroopMgr;

    public static void OnPath(MsgGS2CLEntityMovePathNotice notice, ArmyLandObjData army)
    {
        // One point gives no leg to walk, so such a notice is dropped whole and the march keeps
        // its former path, speed and radius.
        if (notice.Paths.Count < 2)
            return;

        LoadAgain(army.objectId);
        army.moveSpeed = PosHelper.ServerUnitToClientUnit((float)notice.Speed);
        army.armyRadius = PosHelper.ServerUnitToClientUnit((float)notice.Radius);
        army.pathReason = notice.Reason;
        army.ClearMovePath();
        foreach (var point in notice.Paths.Select(PosHelper.ServerPosToClientV2))
        {
            // Squares are compared, so the limit stands for 1e-5 units: a point 0.000001 from the
            // last one kept gives 1e-12 and is skipped, which avoids legs of almost no length.
            if (Vector2.DistanceSquared(point, army.movePath.LastOrDefault()) >= SamePointSquared)
                army.SetMovePath(point);
        }

        army.StartPath();
        Walk(army);
    }

    /// <summary>Sets the formation of a march walking along its path.</summary>
    public static void Walk(ArmyLandObjData army)
    {
        // Must come before ShowStatus, which is given the status value and not the march.
        army.UpdateArmyStatus();
        AutoMoveMgr.Instance.Insert(army.objectId);
        ShowStatus(army.objectId, army.armyStatus);
    }

    /// <summary>The path with which a march comes into view. Once it is drawn, its paths come by notices.</summary>
    public static void ComeIntoView(MoveData? move, long entityId)
    {
        if (move == null || TroopHelp.GetArmyLandObjData(entityId) is not { } army || Formations?.IsContainTroop(entityId) == true)
            return;

        // Matches a PathFind that is present but empty. A null PathFind passes this test and
        // leaves the march with a cleared path.
        if (move.PathFind is { CurKingdomPath.Count: 0 })
        {
            Log.Warning("UpdateDataTroopProp ： 服务器下发路径有问题！！");
            return;
        }

        army.ClearMovePath();
        if (move.PathFind != null)
        {
            // The march's present position goes in first, so three points from the server mean
            // four calls of SetMovePath.
            army.SetMovePath(army.objectPos);
            foreach (var point in move.PathFind.CurKingdomPath)
                army.SetMovePath(PosHelper.ServerPosToClientV2(point));
        }

        army.StartPath();
    }

    /// <summary>Turns a march towards the one that it attacks, and shows the fight.</summary>
    public static void Aim(ArmyLandObjData army)
    {
        // A march that attacks the player's own city is left out: neither its target nor its
        // display is updated here.
        if (army.AttackId == Proxy<PlayerProxy>().MyCityEntityId)
            return;

        Formations?.UpdateTarget(army.objectId, army.AttackId);
        ShowFight(army);
    }

    public static void ShowFight(ArmyLandObjData army)
    {
        // The status is passed on only while the battle bit is set. The HUD and the line colour
        // are refreshed either way.
        if (TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.BATTLEING))
            ShowStatus(army.objectId, army.armyStatus);
        Notify(CmdConstant.MapUpdateTroopHud, army.objectId);
        WorldMapLogicMgr.Instance.TroopLinesHandler?.GetITroopLine().UpdateLineColor(army.objectId);
    }

    public static void Stop(ArmyLandObjData army)
    {
        army.UpdateArmyStatus();
        ShowStatus(army.objectId, army.armyStatus);
    }

    public static void Stop(BarbarianLandObjData monster)
    {
        // False says that the monster is not dead; whether it then counts as moving depends on how
        // far it has got along its path.
        monster.UpdateArmyStatus(false);
        ShowStatus(monster.objectId, monster.armyStatus);
    }

    public static void OnCommand(MsgGS2CLMarchCommandUpdateNotice notice)
    {
        if (TroopHelp.GetArmyLandObjData((long)notice.EntityId) is not { } army || notice.Command is not { } command)
            return;

        EntityMoves.Place(army, command.StartPos);
        // The order's fields are stored before the status is recomputed, so that the status can
        // reflect the new order.
        army.marchTargetId = (long)command.TargetId;
        (army.marchComandStatus, army.marchCommandTarget) = (command.CommandStatus, command.TargetType);
        army.UpdateArmyStatus();
        // The target is tested before the status, so an order to station wins even if its status
        // says collecting or moving. A moving march shows no status here and is only loaded again
        // if it has no formation.
        if (command.TargetType == KMarchCommandTargetStation)
        {
            army.ClearMovePath();
            ShowStatus(army.objectId, army.armyStatus);
            Notify(CmdConstant.MapRemoveTroopSelectHud, army.objectId);
        }
        else if (command.CommandStatus == KMarchCommandStatusCollect)
        {
            ShowStatus(army.objectId, army.armyStatus);
        }
        else if (command.CommandStatus == KMarchCommandStatusMoving)
        {
            LoadAgain(army.objectId);
        }

        if (Proxy<TroopProxy>().IsMyTroopId(army.objectId))
            MarkTarget(army);
    }

    /// <summary>Has the map load a march again that has left a building or a resource point.</summary>
    public static void LoadAgain(long entityId)
    {
        if (Formations?.IsContainTroop(entityId) == true || TroopHelp.GetLandObjData(entityId) is not { } data)
            return;

        // Reset before the notice goes out, or its receivers could find the march still marked as
        // loaded.
        data.LoadStatus = LandObjLoadStatus.None;
        Notify(CmdConstant.LandObjAdd, new List<LandObjDataBase> { data });
    }

    /// <summary>Puts a formation back on its way when it is drawn too far from where the server has it.</summary>
    public static void PutBack(MsgGS2CLEntityUpdateMovePathNotice notice)
    {
        // Comparing with != true also catches a null manager, which is why Formations is used
        // below without a null check.
        if (TroopHelp.GetArmyLandObjData((long)notice.EntityId) is not { } army || Formations?.IsContainTroop(army.objectId) != true
            || notice is not { CurPos: not null, PathPos: not null })
            return;

        var place = PosHelper.ServerPosToClientV2(notice.CurPos);
        var drift = Vector2.Distance(Proxy<TroopProxy>().GetTroopFormationPos(army.objectId).XZ(), place);
        if (drift <= MaxDrift)
            return;

        Log.Warning($"和服务器位置偏移较大，校正= {drift}, time :  {Time.RealNow}");
        Formations.ChangeFormationState(
            army.isRally ? ENMU_FORMATION_TYPE.RALLY : ENMU_FORMATION_TYPE.COMMON, army.objectId, ENMU_FORMATION_STATE.MOVE, place,
            PosHelper.ServerPosToClientV2(notice.PathPos), army.moveSpeed, false);
    }

    private static void ShowStatus(long entityId, long status) => WorldMapLogicMgr.Instance.BehaviorHandler?.ChageState(entityId, status);

    /// <summary>The way home is marked only when the player has ordered it on the map.</summary>
    private static void MarkTarget(ArmyLandObjData army)
    {
        var orders = Proxy<TroopProxy>();
        var isHomeward = army.marchCommandTarget is KMarchCommandTargetMoveBack or KMarchCommandTargetForceMoveBack;
        // The target is read when the timer fires, not now, so an order that arrives in between
        // puts the mark on its own target.
        if (!isHomeward || orders is { IsSendRetreatMsg: true, IsSendByRetreatBtn: false })
            Timer.Start(TargetRingDelay, () => WorldMapLogicMgr.Instance.MapSelectEffectHandler?.Play(army.objectId, army.marchTargetId));
        // The flags answer for one homeward order; left standing, they would decide about the next
        // one too.
        if (isHomeward)
            (orders.IsSendRetreatMsg, orders.IsSendByRetreatBtn) = (false, false);
    }
}
