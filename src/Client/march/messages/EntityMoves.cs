/*
 * Applies three kinds of server notice to the entities of the map: a new path, a halt and a strike
 * by several attackers. Each entry point looks the entity up by id and chooses by its type what
 * has to follow; an entity that is not known is passed over. The entity's data is changed first,
 * and then the automatic mover, the behaviour handler and the lines are told, so that they read
 * the new values. Armies hand their paths and halts to MarchMoves. Nothing is stored here, as all
 * state lies in the entity's data.
 */
using Protomsg;

namespace Client;

/// <summary>Applies the notices that something on the map sets out, stops or is struck by several at once.</summary>
internal static class EntityMoves
{
    private static WorldMapLogicMgr Handlers => WorldMapLogicMgr.Instance;

    public static void OnPath(MsgGS2CLEntityMovePathNotice notice)
    {
        switch (TroopHelp.GetLandObjData((long)notice.EntityId))
        {
            case ArmyLandObjData army:
                MarchMoves.OnPath(notice, army);
                break;
            case BarbarianLandObjData monster:
                UpdateBarbarianMovePath(notice, monster);
                break;
            case ScoutLandObjData scout:
                UpdateCarrierMovePath(notice, scout);
                // Scouts of other players move on the map as well, but the proxy is told of the
                // player's own alone.
                if (scout.isPlayerHave)
                    Proxy<ScoutProxy>().UpdateActiveScout(scout);
                break;
            case TransportLandObjData transport:
                UpdateCarrierMovePath(notice, transport);
                break;
        }
    }

    public static void OnStop(MsgGS2CLEntityStopMoveNotice notice)
    {
        if (TroopHelp.GetLandObjData((long)notice.EntityId) is not { } data)
            return;

        Place(data, notice.Pos);
        // Taken off the mover before the path is cleared below, so that it does not go on working
        // through a path that is being emptied.
        AutoMoveMgr.Instance.Remove(data.objectId);
        switch (data)
        {
            case ArmyLandObjData army:
                army.ClearMovePath();
                // TroopMgr.TriggerSkillS reads this reason to tell a chase, so an army that has
                // stopped must not keep the old one.
                army.pathReason = PathReason.None;
                MarchMoves.Stop(army);
                break;
            case BarbarianLandObjData monster:
                monster.ClearMovePath();
                Trace("StopMove 1", monster);
                MarchMoves.Stop(monster);
                Trace("StopMove 2", monster);
                break;
            case ScoutLandObjData scout:
                scout.ClearMovePath();
                break;
        }
    }

    public static void OnMultiStrike(MsgGS2CLEntityMultiStrikeNotice notice)
    {
        var data = TroopHelp.GetLandObjData((long)notice.EntityId);
        if (data is ArmyLandObjData army)
            Strike(army, notice);
        else if (data is BarbarianLandObjData monster)
            Strike(monster, notice);
    }

    /// <summary>Without a position it stays where it is.</summary>
    public static void Place(LandObjDataBase data, vector2d? pos)
    {
        // The same place is held in two forms, and both are set together so that readers of either
        // agree.
        if (pos != null)
            (data.objectPos, data.Pos.Value) = (PosHelper.ServerPosToClientV2(pos), PosHelper.ServerPosToClient(pos));
    }

    /// <summary>False for a path that leads nowhere, which leaves the times as they are.</summary>
    private static bool TakePath(MsgGS2CLEntityMovePathNotice notice, MovingLandObjData data)
    {
        // The new points are appended, so without this they would follow on from the old path.
        data.ClearMovePath();
        data.movePath.AddRange(notice.Paths.Select(PosHelper.ServerPosToClientV2));
        // One point is a place and not a way: it is stored, but the path is not started and the
        // result is false. From two points on there is a stretch to walk.
        if (data.movePath.Count > 1)
            data.StartPath();
        return data.movePath.Count > 1;
    }

    /// <summary>Scouts and caravans keep their own speed, whatever the notice says.</summary>
    private static void UpdateCarrierMovePath(MsgGS2CLEntityMovePathNotice notice, MovingLandObjData data)
    {
        var isOnItsWay = TakePath(notice, data);
        // Without a formation on screen the new path in the data is enough, as TroopMgr enters the
        // march with the mover when its object is created.
        if (isOnItsWay && data.gameobject.Exists())
        {
            if (DebugLogSetting.ScoutMoveDebug)
                CoreUtils.logService.Record(
                    $"UpdateMovePath {data.objectId} Path:{string.Join(' ', data.movePath)} {data.startTime} {data.objectPos}");
            AutoMoveMgr.Instance.Insert(data.objectId);
            Handlers.BehaviorHandler?.ChageState(data.objectId, data.armyStatus);
        }

        // Lines are drawn for the player's own scouts and caravans. This stands outside the check
        // for a formation, so the line follows the path even when the carrier itself is not on
        // screen.
        if (!data.isPlayerHave || Handlers.TroopLinesHandler?.GetITroopLine() is not { } lines)
            return;

        if (isOnItsWay)
            lines.AddTroopLine(data.objectId, data.movePath, lines.GetLineColor(data.objectId));
        else
            lines.RemoveTroopLine(data.objectId);
    }

    private static void UpdateBarbarianMovePath(MsgGS2CLEntityMovePathNotice notice, BarbarianLandObjData monster)
    {
        // Taken over before the path is examined, so the speed changes even if the path leads
        // nowhere.
        monster.moveSpeed = PosHelper.ServerUnitToClientUnit((float)notice.Speed);
        if (!TakePath(notice, monster) || !monster.gameobject.Exists())
            return;

        Trace("UpdateMovePath 1", monster);
        AutoMoveMgr.Instance.Insert(monster.objectId);
        // Has to come before ChageState, which is handed the resulting status. It gets false here,
        // whereas Strike passes on whether the monster had already failed.
        monster.UpdateArmyStatus(false);
        Trace("UpdateMovePath 2", monster);
        Handlers.BehaviorHandler?.ChageState(monster.objectId, monster.armyStatus);
    }

    private static void Strike(ArmyLandObjData army, MsgGS2CLEntityMultiStrikeNotice notice)
    {
        // Remembered because the steps below overwrite them, and the comparisons at the end decide
        // what has to be announced.
        var (oldAttack, oldStatus, oldTarget) = (army.AttackId, army.armyStatus, army.targetId);
        // Uses the old list, so it must run before the list is cleared. If A and B were attacking
        // and now B alone is, both lose the mark and neither gets it back.
        foreach (var attacker in army.AtkIdList)
            TroopHelp.GetArmyLandObjData(attacker)?.isFightMove = false;

        army.targetId = (long)notice.AtkTargetId;
        army.ClearAtkIdList();
        army.multiStrike = notice.RptAtkId.Count;
        foreach (long attacker in notice.RptAtkId)
        {
            army.UpdateAtkIdList(attacker);
            // The mark is meant for several attackers at once; a single one is entered in the list
            // without it.
            if (notice.RptAtkId.Count > 1)
                TroopHelp.GetArmyLandObjData(attacker)?.isFightMove = true;
        }

        // Aims anew when the attacker has changed to another one; 0 means that there is none to
        // turn to.
        if (army.AttackId != oldAttack && army.AttackId != 0)
            MarchMoves.Aim(army);
        // A notice that changes neither status nor target does not disturb the running behaviour.
        if (army.armyStatus != oldStatus || army.targetId != oldTarget)
            Handlers.BehaviorHandler?.ChageState(army.objectId, army.armyStatus);
        // For armies of others the HUD colours are renewed when a change of target was marked. The
        // mark is lowered afterwards in any case, so that it works once and does not linger on the
        // player's own army.
        if (army is { isNeedUpdateTargetId: true, isPlayerHave: false })
        {
            Notify(CmdConstant.UpdateTroopHudFightUIColor, army.objectId);
            Notify(CmdConstant.UpdateTroopHudUIColor, army.objectId);
        }

        army.isNeedUpdateTargetId = false;
    }

    private static void Strike(BarbarianLandObjData monster, MsgGS2CLEntityMultiStrikeNotice notice)
    {
        var (oldStatus, oldTarget) = (monster.armyStatus, monster.targetId);
        monster.targetId = (long)notice.AtkTargetId;
        monster.ClearAtkIdList();
        monster.multiStrike = notice.RptAtkId.Count;
        foreach (long attacker in notice.RptAtkId)
            monster.UpdateAtkIdList(attacker);

        // The status is worked out again once target and attackers are in place. Whether the
        // monster had failed is read from the old status and passed on, so that a late strike does
        // not lose it.
        monster.UpdateArmyStatus(TroopHelp.IsHaveState(oldStatus, ArmyStatus.MONSTER_FAILED));
        if (monster.armyStatus != oldStatus || monster.targetId != oldTarget)
            Handlers.BehaviorHandler?.ChageState(monster.objectId, monster.armyStatus);
    }

    private static void Trace(string step, BarbarianLandObjData monster)
    {
        // Leaves before the texts for state and status are built, so the trace costs next to
        // nothing when it is off.
        if (!DebugLogSetting.MonsterDebug)
            return;

        var state = TroopHelp.GetTroopState(monster.armyStatus);
        Log.Error($"{step} {monster.objectId} Monster TroopState:{state} {HotfixUtil.ArmyStatusToString(monster.armyStatus)}");
    }
}
