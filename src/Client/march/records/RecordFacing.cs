// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using static Client.ArmyStatus;

namespace Client;

/// <summary>Turns the attackers of the record store towards whom they fight.</summary>
internal static class RecordFacing
{
    private const long Fighting = (long)BATTLEING;

    /// <summary>
    /// For each attacked army that is in battle, announces its attackers. Nothing is turned here:
    /// the notifications lead through MarchRecordsCMD to TurnMonster or TurnTroop.
    /// </summary>
    public static void TurnAll(AttackPairs pairs)
    {
        foreach (var (id, attackers) in pairs.Attacked)
        {
            if (TroopHelp.GetArmyLandObjData(id) is not { } army || !TroopHelp.IsHaveState(army.armyStatus, BATTLEING))
                continue;

            foreach (var attacker in attackers)
                Announce(attacker);
        }
    }

    public static void TurnAttackers(AttackPairs pairs, long attacked)
    {
        // Runs over a copy, so the loop stays valid should a change of state alter the set. An id
        // that nobody attacks gives an empty loop.
        foreach (var attacker in pairs.Attacked.GetValueOrDefault(attacked)?.ToArray() ?? [])
        {
            if (RecordOf(attacker) is { } record)
                EntitySync.ChangeState(attacker, record.status);
        }
    }

    /// <summary>
    /// Without a record the status counts as 0, which has no battle bit, so Turn does nothing.
    /// </summary>
    public static void TurnMonster(long id) => Turn(id, RecordOf(id)?.status ?? 0);

    public static void TurnTroop(long id) => Turn(id, TroopHelp.GetArmyLandObjData(id)?.armyStatus ?? 0);

    private static void Announce(long attacker)
    {
        if (RecordOf(attacker) is not { } record)
            return;

        var status = (ArmyStatus)record.status;
        // The status is compared as a whole and not by its bits. A monster must be in battle and
        // nothing else; a troop or expedition may be stationed as well. One that fights while it
        // moves is not announced.
        if (TroopHelp.IsMonsterType(record.rssType) && status == BATTLEING)
            Notify(CmdConstant.FightUpdateMonsteAttackDir, attacker);
        else if (record.rssType is RssType.Troop or RssType.Expedition && status is BATTLEING or (BATTLEING | STATIONING))
            Notify(CmdConstant.FightUpdateTroopAttackDir, attacker);
    }

    /// <summary>
    /// Hands on the battle bit alone and drops the rest of the status, unlike TurnAttackers, which
    /// passes the record's full status.
    /// </summary>
    private static void Turn(long id, long status)
    {
        if (TroopHelp.IsHaveAnyState(status, Fighting))
            EntitySync.ChangeState(id, Fighting);
    }

    private static MapObjectInfoEntity? RecordOf(long id) => Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id);
}
