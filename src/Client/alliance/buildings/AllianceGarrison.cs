using Protomsg;

namespace Client;

/// <summary>The armies in a building. Leader and capacity are those of the last building whose armies were asked for.</summary>
public sealed class AllianceGarrison
{
    private const int MarchRow = 1;

    private long m_leaderId;
    private long m_capacity;

    public static int GetMyArmyInBuildCount(long buildingId) =>
        InfoOf(buildingId)?.Reenforces.Count(army => (long)army.PlayerId == Proxy<PlayerProxy>().Rid) ?? 0;

    /// <summary>New rows, in the order of arrival.</summary>
    public List<AllianceBuildArmyLevel> GetBuildArmy(long buildingId)
    {
        if (InfoOf(buildingId) is not { } info)
            return [];

        (m_leaderId, m_capacity) = ((long)info.LeaderEntityId, info.Capacity);
        return [.. info.Reenforces.OrderBy(army => army.ArrivedTime).Select(RowOf)];
    }

    public bool IsBuildArmsLeader(long armyEntityId) => armyEntityId == m_leaderId;

    public long GetCapacity() => m_capacity;

    public void Clear() => m_leaderId = m_capacity = 0;

    private static ReenforceInfo? InfoOf(long buildingId) => Proxy<TroopProxy>().GetReenforceInfo(buildingId);

    private static AllianceBuildArmyLevel RowOf(ReenforceArmyData army) => new()
    {
        prefab_index = MarchRow,
        LevelMember = army,
        playerId = (long)army.PlayerId,
        armyCount = RallyTroopsProxy.GetReinforceArmyCount(army),
    };
}
