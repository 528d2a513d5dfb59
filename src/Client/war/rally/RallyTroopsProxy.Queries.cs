using Protomsg;

namespace Client;

// Look-ups and counts. A "rid" is the id of a player, mostly of a rally's leader.
public sealed partial class RallyTroopsProxy
{
    /// <summary>The seconds until the next rally moves on, as <see cref="GetRallyWaitCount"/> last found them.</summary>
    public long MinRallyWaitTime { get; private set; }

    public static long GetReinforceArmyCount(ReenforceArmyData army) => army.Army?.CurrentTroops.Sum(troop => (long)troop.TroopUints) ?? 0;

    public GuildMarchInfo? GetGuildMarchInfo(long entityId) => m_rallyEntities.GetValueOrDefault(entityId);

    public GuildMarchInfo? GetRallyEntityByRid(long rallyRid, bool isDefense) => LedBy(rallyRid, isDefense).FirstOrDefault();

    public GuildMarchInfo? GetRallyDetailEntity(long rallyRid) => GetRallyEntityByRid(rallyRid, isDefense: false);

    public bool CheckIsMyGuildRally(long entityId) => GetGuildMarchInfo(entityId)?.GuildName == Proxy<AllianceProxy>().GetGuildName();

    /// <summary>The rally that a troop is part of.</summary>
    public GuildMarchInfo? GetRallyDetailEntityByEntityID(long troopEntityId)
    {
        // Troops on the map ask in every frame, so this allocates nothing.
        for (var index = 0; index < m_rallyEntities.Count; index++)
        {
            var rally = m_rallyEntities.GetAt(index).Value;
            var armies = rally.ReenforceInfo.Reenforces;
            for (var army = 0; army < armies.Count; army++)
            {
                if ((long)armies[army].EntityId == troopEntityId)
                    return rally;
            }
        }

        return null;
    }

    public GuildMarchStatus GetRallyTroopStatus(long troopEntityId) => GetRallyDetailEntityByEntityID(troopEntityId)?.BaseData.Status ?? 0;

    /// <summary>The leader whose rally one of the player's marches has joined, or 0.</summary>
    public long GetRallyDetailEntityByarmIndex(long armIndex) => FindOwnMarch(armIndex).LeaderId;

    public ReenforceArmyData? GetRallyDetailEntityByArmIndex(long armIndex) => FindOwnMarch(armIndex).Army;

    public RallyCaptain? GetRallyLeaderEntity(long rallyRid, bool isDefense) =>
        GetRallyEntityByRid(rallyRid, isDefense) is { } rally ? new RallyCaptain(rally.PlayerName, rally.Head, rally.GuildShortName) : null;

    public ReenforceArmyData? GetJoinRallyDetailEntity(long rallyRid, long joninRid) => ArmyOf(joninRid, Members(rallyRid));

    public ReenforceArmyData? GetRallyReinforceDetailEntity(long rallyRid, long reinforceRid) =>
        ArmyOf(reinforceRid, Reinforcements(rallyRid, isDefense: false));

    public ReenforceArmyData? GetBeReinforceDetailEntity(long rallyRid, long reinforceRid) =>
        ArmyOf(reinforceRid, Reinforcements(rallyRid, isDefense: true));

    /// <summary>Whether the player takes part in the attack that another leads, as a member or a reinforcement.</summary>
    public bool IsRallyTroopAttackMe(long rid) => ArmyOf(OwnId, Armies(rid, isDefense: false)) != null;

    public bool GetTroopHaveRally(long rallyRid, long troopRid) => GetJoinRallyDetailEntity(rallyRid, troopRid) != null;

    /// <summary>Whether the player leads a rally.</summary>
    public bool IsRallyTroopHaveMe() => GetTroopHaveRally(OwnId, OwnId);

    public bool isRallyTroopHaveGuid(long rid) => Proxy<AllianceProxy>().IsGuildMember(rid);

    public long GetRallyArmyCount(long rallyRid, bool isDefense = false) =>
        GetRallyEntityByRid(rallyRid, isDefense)?.ReenforceInfo.Reenforces.Sum(GetReinforceArmyCount) ?? 0;

    public int GetRallyRedPoint() => Proxy<PlayerProxy>().GuildId < 1 ? 0 : m_rallyEntities.Count;

    /// <summary>How many rallies have a phase still running. Sets <see cref="MinRallyWaitTime"/>.</summary>
    public int GetRallyWaitCount()
    {
        // The main screen asks every second, so this makes no garbage.
        var count = 0;
        MinRallyWaitTime = 0;
        foreach (var (_, rally) in m_rallyEntities)
        {
            if (rally.BaseData.EndMarchTime - ServerNow is > 0 and var wait)
                MinRallyWaitTime = count++ == 0 ? wait : Math.Min(MinRallyWaitTime, wait);
        }

        return count;
    }

    private static ReenforceArmyData? ArmyOf(long rid, IEnumerable<ReenforceArmyData> armies) =>
        armies.FirstOrDefault(army => (long)army.PlayerId == rid);

    private IEnumerable<GuildMarchInfo> LedBy(long rid, bool isDefense) =>
        m_rallyEntities.Values.Where(rally => rally.IsDefense == isDefense && (long)rally.PlayerId == rid);

    private IEnumerable<ReenforceArmyData> Armies(long rid, bool isDefense) =>
        LedBy(rid, isDefense).SelectMany(rally => rally.ReenforceInfo.Reenforces).DistinctBy(army => army.EntityId);

    private IEnumerable<ReenforceArmyData> Members(long rid) => Armies(rid, isDefense: false).Where(army => !army.IsReinforce);

    private IEnumerable<ReenforceArmyData> Reinforcements(long rid, bool isDefense) =>
        Armies(rid, isDefense).Where(army => army.IsReinforce);

    private (long LeaderId, ReenforceArmyData? Army) FindOwnMarch(long armIndex) => m_rallyEntities.Values
        .Select(rally => (LeaderId: (long)rally.PlayerId, Army: GetJoinRallyDetailEntity((long)rally.PlayerId, OwnId)))
        .FirstOrDefault(joined => joined.Army != null && TroopOf(joined.Army)?.armyIndex == armIndex);
}
