using Protomsg;

namespace Client;

/// <summary>The rallies of the alliance and those against it. A "rid" is the id of a player, mostly of a rally's leader.</summary>
internal sealed class KnownRallies
{
    private readonly OrderedDictionary<long, GuildMarchInfo> m_byEntity = [];

    public IEnumerable<GuildMarchInfo> All => m_byEntity.Values;

    public int Count => m_byEntity.Count;

    /// <summary>The seconds until the next rally moves on, as <see cref="CountRunning"/> last found them.</summary>
    public long ShortestWait { get; private set; }

    public static long SoldiersIn(ReenforceArmyData army) => army.Army?.CurrentTroops.Sum(troop => (long)troop.TroopUints) ?? 0;

    public static long FreeRoom(GuildMarchInfo rally) => rally.ReenforceInfo.Capacity - rally.ReenforceInfo.Reenforces.Sum(SoldiersIn);

    public static ReenforceArmyData? ArmyOf(long rid, IEnumerable<ReenforceArmyData> armies) =>
        armies.FirstOrDefault(army => (long)army.PlayerId == rid);

    /// <summary>Each has its <c>BaseData</c> and <c>ReenforceInfo</c>.</summary>
    public void Store(GuildMarchInfo rally)
    {
        rally.BaseData ??= new GuildMarchData();
        rally.ReenforceInfo ??= new ReenforceInfo();
        m_byEntity[(long)rally.EntityId] = rally;
    }

    public GuildMarchInfo? Remove(long entityId) => m_byEntity.Remove(entityId, out var rally) ? rally : null;

    public void Clear() => m_byEntity.Clear();

    public GuildMarchInfo? At(long entityId) => m_byEntity.GetValueOrDefault(entityId);

    /// <summary>The rally that a troop is part of. One against the alliance lists the defenders, who are not.</summary>
    public GuildMarchInfo? With(long troopEntityId)
    {
        // Troops on the map ask in every frame, so this allocates nothing.
        for (var index = 0; index < m_byEntity.Count; index++)
        {
            var rally = m_byEntity.GetAt(index).Value;
            if (rally.IsDefense)
                continue;

            var armies = rally.ReenforceInfo.Reenforces;
            for (var army = 0; army < armies.Count; army++)
            {
                if ((long)armies[army].EntityId == troopEntityId)
                    return rally;
            }
        }

        return null;
    }

    /// <summary>How many rallies have a phase still running. Sets <see cref="ShortestWait"/>.</summary>
    public int CountRunning()
    {
        // The main screen asks every second, so this makes no garbage.
        var count = 0;
        ShortestWait = 0;
        foreach (var (_, rally) in m_byEntity)
        {
            if (rally.BaseData.EndMarchTime - ServerNow is > 0 and var wait)
                ShortestWait = count++ == 0 ? wait : Math.Min(ShortestWait, wait);
        }

        return count;
    }

    public IEnumerable<GuildMarchInfo> LedBy(long rid, bool isDefense) =>
        m_byEntity.Values.Where(rally => rally.IsDefense == isDefense && (long)rally.PlayerId == rid);

    public IEnumerable<ReenforceArmyData> Armies(long rid, bool isDefense) =>
        LedBy(rid, isDefense).SelectMany(rally => rally.ReenforceInfo.Reenforces).DistinctBy(army => army.EntityId);

    public IEnumerable<ReenforceArmyData> Members(long rid) => Armies(rid, isDefense: false).Where(army => !army.IsReinforce);

    public IEnumerable<ReenforceArmyData> Reinforcements(long rid, bool isDefense) =>
        Armies(rid, isDefense).Where(army => army.IsReinforce);
}
