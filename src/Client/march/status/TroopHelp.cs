using static Client.ArmyStatus;
using static Client.RssType;

namespace Client;

/// <summary>What every part of the map asks about marches. Here: what a status and a kind of object mean.</summary>
public static partial class TroopHelp
{
    /// <summary>Any of these makes a formation walk.</summary>
    public const long MoveMask = (long)(SPACE_MARCH | ATTACK_MARCH | COLLECT_MARCH | REINFORCE_MARCH | RALLY_MARCH | RETREAT_MARCH
        | FAILED_MARCH | PATROL | DISCOVER | RETURN | FOLLOWUP | MOVE | RALLY_JOIN_MARCH | SCOUNT | SURVEYING);

    /// <summary>The ways on which a march is by itself and in no fight.</summary>
    public const long RunMask = (long)(SPACE_MARCH | ATTACK_MARCH | COLLECT_MARCH | REINFORCE_MARCH | RETREAT_MARCH | FAILED_MARCH
        | DISCOVER | RETURN | SCOUNT);

    /// <summary>The text id that names the alliance building on which a march was last dropped, for the tips of a refusal.</summary>
    public static int m_ToouchAllianceName;

    private static readonly (ArmyStatus Flags, string Sprite)[] s_statusIcons =
    [
        (FAILED_MARCH, "ui_map[img_map_state_fail]"),
        (BATTLEING | FOLLOWUP | MOVE | RALLY_BATTLE, "ui_map[img_map_state_war]"),
        (SPACE_MARCH | ATTACK_MARCH | COLLECT_MARCH | REINFORCE_MARCH | RALLY_JOIN_MARCH, "ui_map[img_map_state_move]"),
        (RETREAT_MARCH, "ui_map[img_map_state_back]"),
        (RALLY_MARCH, "ui_map[img_map_state_massmove]"),
        (COLLECTING | COLLECTING_NO_DELETE, "ui_map[img_map_state_collect1]"),
        (STATIONING | MONSTER_STANBY, "ui_map[img_map_state_stop1]"),
        (DISCOVER, "ui_map[img_map_state_explore]"),
        (SCOUNT | SURVEYING, "ui_map[img_map_state_scout]"),
        (RETURN, "ui_map[img_map_state_back]"),
        (STANBY, "ui_map[img_map_state_rest]"),
        (RALLY_WAIT | GARRISONING, "ui_map[img_map_state_massing]"),
    ];

    /// <summary>Whether all of the flags are set.</summary>
    public static bool IsHaveState(long state, ArmyStatus flags) => ((long)flags & ~state) == 0;

    public static bool IsHaveAnyState(long state, long mask) => (state & mask) != 0;

    public static bool IsHaveAnyState(long state, ArmyStatus flags) => IsHaveAnyState(state, (long)flags);

    /// <summary>A march that fights while it moves is shown moving.</summary>
    public static ENMU_FORMATION_STATE GetTroopState(long status)
    {
        if (IsHaveAnyState(status, MoveMask))
            return ENMU_FORMATION_STATE.MOVE;
        return IsHaveState(status, BATTLEING) ? ENMU_FORMATION_STATE.FIGHT : ENMU_FORMATION_STATE.IDLE;
    }

    public static string GetIcon(long status)
    {
        foreach (var (flags, sprite) in s_statusIcons)
        {
            if (IsHaveAnyState(status, flags))
                return sprite;
        }

        Log.Warning($"状态没有合适的图标：{status}");
        return "";
    }

    public static bool IsTroopType(RssType type) => FamilyOf(type) == MapFamily.March;

    public static bool IsMonsterType(RssType type) => FamilyOf(type) == MapFamily.Monster;

    public static bool isConcentrateMonster(RssType type) => type == SummonConcentrateMonster;

    public static bool IsCollectType(RssType type) => FamilyOf(type) is MapFamily.Mine or MapFamily.AllianceMine or MapFamily.Rune;

    public static bool IsCollectGuildType(RssType type) => FamilyOf(type) == MapFamily.AllianceMine;

    public static bool IsTouchGuildRss(RssType type) => IsCollectGuildType(type);

    public static bool IsTouchMoveAllianceBuilding(RssType type) => FamilyOf(type) == MapFamily.AlliancePoint;

    public static bool IsNoTouchType(RssType type) => FamilyOf(type) == MapFamily.Sight;

    public static bool GetIsGuildType(RssType type) =>
        FamilyOf(type) is MapFamily.AllianceBuilding or MapFamily.AlliancePoint or MapFamily.AllianceMine;

    public static bool IsAttackGuildType(RssType type) => FamilyOf(type) == MapFamily.AllianceBuilding;

    public static bool IsStrongHoldType(RssType type) => FamilyOf(type) is MapFamily.Pass or MapFamily.HolySite;

    public static bool IsPlayByState(RssType type) =>
        type is City or Scouts || IsCollectType(type) || IsNoTouchType(type) || GetIsGuildType(type);

    public static bool IsAttackBuildings(RssType type) =>
        type is City or BarbarianCitadel || IsAttackGuildType(type) || IsStrongHoldType(type);

    public static bool IsAttackBuilding(RssType type) => IsAttackBuildings(type) || FamilyOf(type) == MapFamily.Mine;

    public static bool IsAttackableAndNotTroop(RssType type) => IsAttackBuilding(type) || IsMonsterType(type);

    /// <summary>
    /// How the names of the colliders begin that stand for a group of objects. Each group is asked for by its first kind.
    /// </summary>
    public static string[] GetOnClickTargetType(RssType type) => type switch
    {
        RssType.Troop => ["Formation"],
        RssType.Monster => ["BarbarianFormation", "GuardianFormation", "SummonBarbarianFormation"],
        City =>
        [
            .. Enum.GetValues<EnumCityBuildingType>().Where(kind => kind < EnumCityBuildingType.NewRoad).Select(kind => $"{kind}"),
        ],
        Stone => ["RssItem"],
        GuildCenter => ["GuildBuild", "CheckPoint", "HolyLand"],
        BarbarianCitadel => ["BarbarianWalled"],
        _ => [""],
    };

    /// <summary>0 for anything but the collider of a march.</summary>
    public static long GetTroopObjectIdByColliderName(string name) =>
        name.Split('_') is ["Formation", var digits] && long.TryParse(digits, out var id) ? id : 0;

    private static MapFamily FamilyOf(RssType type) => MapKind.Of(type).Family;
}
