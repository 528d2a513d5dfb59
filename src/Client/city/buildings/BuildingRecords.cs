namespace Client;

/// <summary>
/// The records of the player's buildings and roads, by id and by type: most of a city is roads, and most questions are about one type.
/// </summary>
internal sealed class BuildingRecords
{
    private readonly OrderedDictionary<long, CityBuildingInfo> m_all = [];
    private readonly Dictionary<EnumCityBuildingType, List<CityBuildingInfo>> m_byType = [];

    public IReadOnlyDictionary<long, CityBuildingInfo> All => m_all;

    /// <summary>What all of them add to the player's power.</summary>
    public long Power => m_all.Values.Where(building => building.IsConfirmed)
        .Sum(building => BuildingRules.Power(Data, building.type, building.level));

    /// <summary>With the one that is being placed.</summary>
    public IReadOnlyList<CityBuildingInfo> Of(EnumCityBuildingType type) => m_byType.TryGetValue(type, out var records) ? records : [];

    /// <summary>Of equal ones the oldest. One that is only being placed does not count.</summary>
    public CityBuildingInfo? Highest(EnumCityBuildingType type) => Outermost(type, direction: 1);

    /// <inheritdoc cref="Highest"/>
    public CityBuildingInfo? Lowest(EnumCityBuildingType type) => Outermost(type, direction: -1);

    public void Add(CityBuildingInfo building)
    {
        if (!m_all.TryAdd(building.buildingIndex, building))
            return;

        m_byType.TryAdd(building.type, []);
        m_byType[building.type].Add(building);
    }

    public void Remove(long index)
    {
        if (m_all.Remove(index, out var building))
            m_byType[building.type].Remove(building);
    }

    public void Clear()
    {
        m_all.Clear();
        m_byType.Clear();
    }

    private CityBuildingInfo? Outermost(EnumCityBuildingType type, int direction)
    {
        if (!m_byType.TryGetValue(type, out var records))
            return null;

        CityBuildingInfo? found = null;
        foreach (var building in records)
        {
            if (building.IsConfirmed && (found == null || building.level.CompareTo(found.level) == direction))
                found = building;
        }

        return found;
    }
}
