/*
 * Names the bits of a march's status, which is passed around as a plain long and tested through
 * masks such as TroopHelp.MoveMask.
 */
namespace Client;

/// <summary>What a march is doing; several can hold at once.</summary>
[Flags]
public enum ArmyStatus : long
{
    None = 0,
    SPACE_MARCH = 1 << 0,
    ATTACK_MARCH = 1 << 1,
    COLLECT_MARCH = 1 << 2,
    REINFORCE_MARCH = 1 << 3,
    RALLY_MARCH = 1 << 4,
    RETREAT_MARCH = 1 << 5,
    FAILED_MARCH = 1 << 6,
    COLLECTING = 1 << 7,
    BATTLEING = 1 << 8,
    STATIONING = 1 << 9,
    GARRISONING = 1 << 10,
    PATROL = 1 << 11,
    DISCOVER = 1 << 12,
    RETURN = 1 << 13,
    STANBY = 1 << 14,
    MONSTER_FAILED = 1 << 16,
    MONSTER_STANBY = 1 << 17,
    FOLLOWUP = 1 << 19,
    MOVE = 1 << 20,
    RALLY_WAIT = 1 << 22,
    RALLY_JOIN_MARCH = 1 << 23,
    COLLECTING_NO_DELETE = 1 << 24,
    SCOUNT = 1 << 25,
    SURVEYING = 1 << 26,
    /// <summary>
    /// The shifts run in int, so a flag past bit 30 needs 1L: 1 &lt;&lt; 32 wraps to 1.
    /// </summary>
    RALLY_BATTLE = 1 << 27,
}
