/*
 * Works out a march's status bits and announces their changes. UpdateArmyStatus is the way in:
 * FindStatus takes the status of the command from ConvertToArmyStatus, then corrects it by path
 * and fight. A march led by a rally keeps its last status, and its position comes from the rally
 * through Leading. The status is only as fresh as the last call, so UpdateArmyStatus must run
 * after the command, path or fight changes.
 */
using Protomsg;
using static Client.ArmyStatus;
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Client;

// What a march is doing follows from its command, its path and its fight.
public sealed partial class ArmyLandObjData
{
    /// <summary>A rally that is under way leads its members: their own commands say nothing then.</summary>
    public bool IsLedByRally =>
        rallyMarchStatus is GuildMarchStatus.KGuildMarchStatusMoving or GuildMarchStatus.KGuildMarchStatusBattle
        && marchComandStatus != KMarchCommandStatusMoving && TroopHelp.CheckIsJoinRallying(objectId);

    /// <summary>What goes over the map for this march: the rally that leads it, or itself.</summary>
    public ArmyLandObjData Leading => IsLedByRally
        && TroopHelp.GetArmyLandObjData((long)Proxy<RallyTroopsProxy>().GetRallyDetailEntityByEntityID(objectId)!.EntityId) is { } rally
        ? rally : this;

    public static void RemoveArmyMoveStatus(ref long status) => status &= ~TroopHelp.MoveMask;

    /// <summary>
    /// Leading returns this march itself when no rally leads it or the rally is unknown; the
    /// comparison then keeps the call from recursing without end.
    /// </summary>
    public override Vector2 GetMovePos() => Leading is var leading && leading != this ? leading.GetMovePos() : base.GetMovePos();

    /// <summary>The status that the command alone gives. No command becomes one to stay, and a way home ends the rally.</summary>
    public long ConvertToArmyStatus()
    {
        // This writes to the fields, so the method is more than a query: the switch below and the
        // later tests in FindStatus see the changed command.
        if (marchComandStatus == KMarchCommandStatusNone)
            marchComandStatus = KMarchCommandStatusStation;
        if (marchComandStatus == KMarchCommandStatusMoving
            && marchCommandTarget is KMarchCommandTargetMoveBack or KMarchCommandTargetForceMoveBack)
            rallyMarchStatus = GuildMarchStatus.KGuildMarchStatusNone;

        // The first match wins, so the named targets must stand above the catch-all for moving.
        // Moving to collect gives COLLECT_MARCH, while moving with an unlisted target gives
        // SPACE_MARCH.
        return (long)((marchComandStatus, marchCommandTarget) switch
        {
            (KMarchCommandStatusMoving, KMarchCommandTargetBattle) => ATTACK_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetMoveBack) => RETREAT_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetForceMoveBack) => FAILED_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetCollect) => COLLECT_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetJoinMarch) => RALLY_JOIN_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetCreateGuildMarch) => RALLY_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetJoinReenforce) => REINFORCE_MARCH,
            (KMarchCommandStatusMoving, _) => SPACE_MARCH,
            (KMarchCommandStatusStation, _) => STATIONING,
            (KMarchCommandStatusMoveback, _) => RETREAT_MARCH,
            (KMarchCommandStatusCollect, _) => COLLECTING,
            (KMarchCommandStatusReenforce, KMarchCommandTargetJoinMarch or KMarchCommandTargetCreateGuildMarch) => RALLY_WAIT,
            (KMarchCommandStatusReenforce, KMarchCommandTargetJoinReenforce) => GARRISONING,
            _ => None,
        });
    }

    public void UpdateArmyStatus()
    {
        // The old armyStatus stays, and no notice goes out, for as long as the rally leads.
        if (IsLedByRally)
            return;

        var before = armyStatus;
        armyStatus = FindStatus();
        if (BCToOCUtil.IsPrintBattleLog)
            PrintStatus();
        // Compared with the value from before, so repeated updates with the same result stay
        // silent.
        if (armyStatus != before)
            Notify(CmdConstant.MapObjectStatusChange, objectId);
    }

    private long FindStatus()
    {
        // Must come first, since it can turn a missing command into Station, which the path test
        // below checks.
        var commanded = ConvertToArmyStatus();
        // A defender in a garrison gets this status whatever its path or list of targets says.
        if (garrisonBattle && TroopHelp.IsHaveState(commanded, GARRISONING))
            return (long)(BATTLEING | GARRISONING);
        // Walking to a slot at the start of a battle already counts as fighting, unless the march
        // is stationed.
        if (movePath.Count > 0 && pathReason == PathReason.BattleBegin2Slot && marchComandStatus != KMarchCommandStatusStation)
            return (long)(BATTLEING | MOVE);

        var status = commanded;
        // With no path left the march cannot be moving, so the movement bits go, whatever the
        // command says.
        if (movePath.Count == 0)
            RemoveArmyMoveStatus(ref status);
        // Needs both the battle flag and a listed opponent. A chase replaces the command's status,
        // while any other fight adds to it: COLLECTING becomes COLLECTING with BATTLEING.
        if (IsBattle && AtkIdList.Count > 0)
            return pathReason == PathReason.Chase ? (long)(BATTLEING | FOLLOWUP) : status | (long)BATTLEING;
        // If the command consisted of movement bits alone, nothing is left without a path; the
        // command's own status is then kept rather than 0.
        return status == 0 ? commanded : status;
    }

    private void PrintStatus()
    {
        var head = $"update id : {objectId}";
        BCToOCUtil.PrintLog($"{head}===========start==============");
        BCToOCUtil.PrintLog($"{head}, statu:{marchComandStatus}, marchTarget:{marchCommandTarget}, pathCount:{movePath.Count}, "
            + $"pathreason:{pathReason}, isbattle:{IsBattle}, AtkidList: {AtkIdList.Count}, targetId: {targetId}, attackId: {AttackId}, "
            + $"moveSpeed: {moveSpeed}");
        foreach (var point in movePath)
            BCToOCUtil.PrintLog($"{head}, pos x: {point.X}, y : {point.Y}");
        BCToOCUtil.PrintBattleState(armyStatus, objectId);
        BCToOCUtil.PrintLog($"{head}===========end================");
    }
}
