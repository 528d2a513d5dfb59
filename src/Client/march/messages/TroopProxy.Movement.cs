/*
 * Carries out the server's movement notices on the client's marches and translates march orders
 * into status bits. TroopUpdateMovePath rebuilds a path and ends in TroopMarch, which shows the
 * status, whereas TroopMarchNotice stores an order and shows it at once only for stationing and
 * collecting. Both have the march loaded if it has no formation. UpdateMove supplies the path
 * before a formation exists, and TroopCheckMovePath corrects the formation afterwards. The retreat
 * flags of the proxy decide whether a homeward order gets a target mark.
 */
using Protomsg;
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Client;

// The server moves the marches, everybody's. Here its notices become their paths, times and statuses.
public sealed partial class TroopProxy
{
    private const double TargetRingDelay = 0.1;
    /// <summary>
    /// The limit itself is allowed: the correction starts above 1.5 client units.
    /// </summary>
    private const float MaxDrift = 1.5f;

    /// <summary>Paths are points in client units; nearer ones than this count as one.</summary>
    private const float SamePointSquared = 1e-10f;

    /// <summary>
    /// The first matching arm wins, so the pairs with a named target must stand above the arm for
    /// moving with any target. Moving with a battle target gives ATTACK_MARCH, moving to join a
    /// march falls through to SPACE_MARCH, and the status for moving back gives RETREAT_MARCH
    /// whatever the target. Pairs without an arm give None.
    /// </summary>
    public static long ConvertToArmyStatus(MarchCommandStatus status, MarchCommandTarget target) => (long)((status, target) switch
    {
        (KMarchCommandStatusMoving, KMarchCommandTargetBattle) => ArmyStatus.ATTACK_MARCH,
        (KMarchCommandStatusMoving, KMarchCommandTargetMoveBack) or (KMarchCommandStatusMoveback, _) => ArmyStatus.RETREAT_MARCH,
        (KMarchCommandStatusMoving, KMarchCommandTargetForceMoveBack) => ArmyStatus.FAILED_MARCH,
        (KMarchCommandStatusMoving, KMarchCommandTargetCollect) => ArmyStatus.COLLECT_MARCH,
        (KMarchCommandStatusMoving, KMarchCommandTargetJoinReenforce) => ArmyStatus.REINFORCE_MARCH,
        (KMarchCommandStatusMoving, _) => ArmyStatus.SPACE_MARCH,
        (KMarchCommandStatusStation, _) => ArmyStatus.STATIONING,
        (KMarchCommandStatusCollect, _) => ArmyStatus.COLLECTING,
        (KMarchCommandStatusReenforce, _) => ArmyStatus.GARRISONING,
        _ => ArmyStatus.None,
    });

    /// <summary>
    /// Adds the fight to the plain status. Without a battle the result is that of the shorter
    /// overload; moving to battle with a path gives ATTACK_MARCH together with BATTLEING.
    /// </summary>
    public static long ConvertToArmyStatus(MarchCommandStatus status, MarchCommandTarget target, bool isBattle, bool hasPath)
    {
        var armyStatus = ConvertToArmyStatus(status, target);
        if (!isBattle)
            return armyStatus;
        // Decided by the target alone, so a stationed march in a fight keeps its stationing bit
        // even if the order's status would give another.
        if (target == KMarchCommandTargetStation)
            return (long)(ArmyStatus.BATTLEING | ArmyStatus.STATIONING);

        // With no path left to follow, the march should not look as if it were walking, so the
        // movement bits go before the battle bit is added.
        if (!hasPath)
            ArmyLandObjData.RemoveArmyMoveStatus(ref armyStatus);
        return armyStatus | (long)ArmyStatus.BATTLEING;
    }

    public void TroopUpdateMovePath(MsgGS2CLEntityMovePathNotice notice, ArmyLandObjData army)
    {
        // A path needs a start and an end. With fewer points nothing is changed, not even the
        // speed.
        if (notice.Paths.Count < 2)
            return;

        // Does nothing for a march already drawn; one without a formation is announced to the map
        // for loading.
        CheckNeedCreateFormation(army.objectId);
        army.moveSpeed = PosHelper.ServerUnitToClientUnit((float)notice.Speed);
        army.armyRadius = PosHelper.ServerUnitToClientUnit((float)notice.Radius);
        army.pathReason = notice.Reason;
        // The old path is cleared first, because SetMovePath is called point by point and the
        // comparison below looks at the last point kept.
        army.ClearMovePath();
        foreach (var point in notice.Paths.Select(PosHelper.ServerPosToClientV2))
        {
            if (Vector2.DistanceSquared(point, army.movePath.LastOrDefault()) >= SamePointSquared)
                army.SetMovePath(point);
        }

        army.StartPath();
        TroopMarch(army);
    }

    /// <summary>Sets the formation of a march walking along its path.</summary>
    public void TroopMarch(ArmyLandObjData army)
    {
        // Recomputed after the path has been started, and before the value is handed to
        // ShowStatus.
        army.UpdateArmyStatus();
        AutoMoveMgr.Instance.Insert(army.objectId);
        ShowStatus(army.objectId, army.armyStatus);
    }

    /// <summary>The path with which a march comes into view. Once it is drawn, its paths come by notices.</summary>
    public void UpdateMove(MoveData? move, long entityId)
    {
        // A march with a formation is refused here, as this path could otherwise replace a newer
        // one set by a notice.
        if (move == null || TroopHelp.GetArmyLandObjData(entityId) is not { } army || Formations?.IsContainTroop(entityId) == true)
            return;

        // An empty list is reported and the old path kept. A missing PathFind is not an error: the
        // path is cleared and started without points.
        if (move.PathFind is { CurKingdomPath.Count: 0 })
        {
            Log.Warning("UpdateDataTroopProp ： 服务器下发路径有问题！！");
            return;
        }

        army.ClearMovePath();
        if (move.PathFind != null)
        {
            // Begins at the march's own position, so the first leg joins it to the first point
            // from the server.
            army.SetMovePath(army.objectPos);
            foreach (var point in move.PathFind.CurKingdomPath)
                army.SetMovePath(PosHelper.ServerPosToClientV2(point));
        }

        army.StartPath();
    }

    public void TroopStopMove(MsgGS2CLEntityStopMoveNotice notice, ArmyLandObjData army)
    {
        army.UpdateArmyStatus();
        ShowStatus(army.objectId, army.armyStatus);
    }

    public void TroopStopMove(MsgGS2CLEntityStopMoveNotice notice, BarbarianLandObjData monster)
    {
        // Passes false for a living monster; its status then depends on its target, its fight and
        // the rest of its path.
        monster.UpdateArmyStatus(false);
        ShowStatus(monster.objectId, monster.armyStatus);
    }

    public void TroopMarchNotice(MsgGS2CLMarchCommandUpdateNotice notice)
    {
        // An unknown march or a notice without a command changes nothing.
        if (TroopHelp.GetArmyLandObjData((long)notice.EntityId) is not { } army || notice.Command is not { } command)
            return;

        EntityMoves.Place(army, command.StartPos);
        army.marchTargetId = (long)command.TargetId;
        (army.marchComandStatus, army.marchCommandTarget) = (command.CommandStatus, command.TargetType);
        army.UpdateArmyStatus();
        // Checked ahead of the status, so stationing clears the path and the selection HUD even
        // when the status says moving. A moving order shows no status here, since TroopMarch does
        // that once a path has come.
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
            CheckNeedCreateFormation(army.objectId);
        }

        if (IsMyTroopId(army.objectId))
            MarkTarget(army);
    }

    /// <summary>Has the map load a march again that has left a building or a resource point.</summary>
    public void CheckNeedCreateFormation(long entityId)
    {
        if (Formations?.IsContainTroop(entityId) == true || TroopHelp.GetLandObjData(entityId) is not { } data)
            return;

        // The state is reset before the notice is sent, so that its receivers see a march that is
        // yet to be loaded.
        data.LoadStatus = LandObjLoadStatus.None;
        Notify(CmdConstant.LandObjAdd, new List<LandObjDataBase> { data });
    }

    /// <summary>Puts a formation back on its way when it is drawn too far from where the server has it.</summary>
    public void TroopCheckMovePath(MsgGS2CLEntityUpdateMovePathNotice notice)
    {
        // A null manager also fails the != true test, so Formations can be used directly from here
        // on.
        if (TroopHelp.GetArmyLandObjData((long)notice.EntityId) is not { } army || Formations?.IsContainTroop(army.objectId) != true
            || notice is not { CurPos: not null, PathPos: not null })
            return;

        var place = PosHelper.ServerPosToClientV2(notice.CurPos);
        // XZ drops the height, so a formation standing on raised ground does not count as having
        // drifted.
        var drift = Vector2.Distance(GetTroopFormationPos(army.objectId).XZ(), place);
        if (drift <= MaxDrift)
            return;

        Log.Warning($"和服务器位置偏移较大，校正= {drift}, time :  {Time.RealNow}");
        // Restarts the formation at the server's current place towards its path point, with the
        // speed already known. The march's stored path is not replaced here.
        Formations.ChangeFormationState(
            army.isRally ? ENMU_FORMATION_TYPE.RALLY : ENMU_FORMATION_TYPE.COMMON, army.objectId, ENMU_FORMATION_STATE.MOVE, place,
            PosHelper.ServerPosToClientV2(notice.PathPos), army.moveSpeed, false);
    }

    public void AddPathPosEffect(Vector3 pos, float scale, string name) =>
        Global<GlobalEffectMediator>().AddPathPosTipEffect(pos, scale, name);

    private static void ShowStatus(long entityId, long status) => WorldMapLogicMgr.Instance.BehaviorHandler?.ChageState(entityId, status);

    /// <summary>The way home is marked only when the player has ordered it on the map.</summary>
    private void MarkTarget(ArmyLandObjData army)
    {
        var isHomeward = army.marchCommandTarget is KMarchCommandTargetMoveBack or KMarchCommandTargetForceMoveBack;
        // Other targets are marked in all cases, a homeward one only if the retreat message was
        // sent without the button. The delayed call reads the target id when it runs.
        if (!isHomeward || (IsSendRetreatMsg && !IsSendByRetreatBtn))
            Timer.Start(TargetRingDelay, () => WorldMapLogicMgr.Instance.MapSelectEffectHandler?.Play(army.objectId, army.marchTargetId));
        // Consumed here so that they do not carry over to a later homeward order.
        if (isHomeward)
            (IsSendRetreatMsg, IsSendByRetreatBtn) = (false, false);
    }
}
