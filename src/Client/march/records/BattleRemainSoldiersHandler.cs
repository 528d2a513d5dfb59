// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <inheritdoc cref="IBattleRemainSoldiersHandler"/>
public sealed class BattleRemainSoldiersHandler : IBattleRemainSoldiersHandler
{
    private readonly Dictionary<long, Dictionary<long, BattleRemainSoldiers>> m_remaining = [];

    public void Init() => Clear();

    public void Clear() => m_remaining.Clear();

    public void AddBattleRemainSoldiersInfo(long objectId, Dictionary<long, BattleRemainSoldiers> infos)
    {
        if (!m_remaining.TryGetValue(objectId, out var known))
            m_remaining[objectId] = known = [];
        foreach (var (key, soldiers) in infos)
            known[key] = soldiers;
    }

    public Dictionary<long, BattleRemainSoldiers>? GetBattleRemainSoldiers(long objectId) => m_remaining.GetValueOrDefault(objectId);
}
