using static Client.ArmyStatus;

namespace Client;

// Who faces whom in a fight, and where around a target its attackers stand.
public sealed partial class TroopMgr
{
    /// <summary>The slot of each eighth around a pass, from +z towards +x; the wall takes up two of them.</summary>
    private static readonly int[] s_passSlots = [1, 2, 0, 3, 4, 5, 0, 6, 1];

    private readonly AttackPairs m_pairs = new();

    public void UpdateTarget(long id, long targetId)
    {
        if (GetArmyData(id) is { } army && !TroopHelp.IsHaveState(army.armyStatus, REINFORCE_MARCH))
            m_pairs.SetTarget(id, targetId);
    }

    /// <summary>Of an opponent that is nowhere to be found, the place is a step in front of the attacked.</summary>
    public bool GetAttackerPos(long beAttackId, out long attackerId, out Vector3 attackerPos)
    {
        (attackerId, attackerPos) = (m_pairs.OpponentOf(beAttackId), Vector3.Zero);
        if (attackerId == 0)
            return false;

        var point = GetArmyData(attackerId)?.collectEntityId ?? 0;
        if ((point != 0 && TroopHelp.GetRssPos(point, out attackerPos)) || TroopHelp.GetRssPos(attackerId, out attackerPos))
            return true;
        if (AnyFormation(beAttackId)?.Object is not { } attacked)
            return false;

        attackerPos = (attacked.Position + attacked.Forward) with { Y = 0 };
        return true;
    }

    /// <returns>From 1; 0 where nobody can stand.</returns>
    public int CalStanceIndex(long targetId, float stanceAngle) => TroopHelp.GetLandObjData(targetId)?.objectType switch
    {
        RssType.CheckPoint or (>= RssType.Checkpoint_1 and <= RssType.Checkpoint_3) =>
            stanceAngle is >= 0 and <= 360 ? s_passSlots[(int)((stanceAngle + 22.5f) / 45)] : 0,
        RssType.HolyLand or (>= RssType.Sanctuary and <= RssType.LostTemple) => SlotAt(stanceAngle, width: 30),
        RssType.Troop or RssType.Expedition => SlotAt(stanceAngle, width: 45),
        { } type when TroopHelp.IsAttackableAndNotTroop(type) => SlotAt(stanceAngle, width: 45),
        _ => 0,
    };

    private static int SlotAt(float angle, float width) =>
        angle >= 360 - (width / 2) && angle <= 360 ? 1 : (int)MathF.Ceiling((angle - (width / 2)) / width) + 1;
}
