/*
 * Turns a march command's status and target into ArmyStatus bits, returned as a long. The shorter
 * Of picks a single flag from the pair; the longer one starts from that flag and works in the
 * battle and the path.
 */
using Protomsg;
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Client;

/// <summary>What a march is doing, from the command that it follows.</summary>
public static class MarchStatus
{
    public static long Of(MarchCommandStatus status, MarchCommandTarget target) => (long)((status, target) switch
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
    /// A moving march with a battle target, in battle and with a path, gives ATTACK_MARCH |
    /// BATTLEING, 2 + 256 = 258.
    /// </summary>
    public static long Of(MarchCommandStatus status, MarchCommandTarget target, bool isBattle, bool hasPath)
    {
        var armyStatus = Of(status, target);
        if (!isBattle)
            return armyStatus;
        if (target == KMarchCommandTargetStation)
            return (long)(ArmyStatus.BATTLEING | ArmyStatus.STATIONING);

        // GetTroopState tests the move bits before BATTLEING, so one left on a march without a
        // path would show it as MOVE, not FIGHT.
        if (!hasPath)
            ArmyLandObjData.RemoveArmyMoveStatus(ref armyStatus);
        return armyStatus | (long)ArmyStatus.BATTLEING;
    }
}
