using Protomsg;

namespace Client;

/// <summary>The buildings and roads of the player's city, the cities around it, and the answers to all questions about them.</summary>
public sealed partial class CityBuildingProxy : GameProxy
{
    public const string ProxyNAME = nameof(CityBuildingProxy);

    /// <summary>The link was lost, and the city has not been told again yet.</summary>
    public bool IsReconnect;

    private readonly OrderedDictionary<long, CityBuildingInfo> m_cityBuildingInfoDic = [];

    /// <summary>The same records by type: most of a city is roads, and most questions are about one type.</summary>
    private readonly Dictionary<EnumCityBuildingType, List<CityBuildingInfo>> m_recordsByType = [];

    public IReadOnlyDictionary<long, CityBuildingInfo> CityBuildingInfoDic => m_cityBuildingInfoDic;

    /// <summary>The city's place on the map, in whole client units.</summary>
    public Vector2 RolePos => new(Player.CastlePos.x / 1000, Player.CastlePos.y / 1000);

    /// <summary>A new age has been reached, and the city still shows the last one.</summary>
    public bool AgeChange { get; set; }

    /// <summary>The city is on its way to another place, and takes no taps.</summary>
    public bool LockMoveEvent { get; set; }

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private static CityRoadProxy Roads => Proxy<CityRoadProxy>();

    public override void OnRegister() => CoreUtils.logService.Info(" CityBuildingProxy register");

    public override void OnRemove() => CoreUtils.logService.Info(" CityBuildingProxy remove");

    /// <summary>Forgets all cities. The next list of buildings is a first one again.</summary>
    public void ResetData()
    {
        RemoveAllBuildObjects();
        m_cityBuildingInfoDic.Clear();
        m_recordsByType.Clear();
        m_roadInfoMap.Clear();
        OtherCityDic.Clear();
        (m_isFirstGetBuildInfo, IsReconnect) = (true, true);
    }

    public CityBuildingInfo? GetBuildingInfoByindex(long index) => m_cityBuildingInfoDic.GetValueOrDefault(index);

    /// <summary>The highest of a type; of equal ones the oldest. One that is only being placed does not count.</summary>
    public CityBuildingInfo? GetBuildingInfoByType(EnumCityBuildingType type) => Outermost(type, direction: 1);

    public CityBuildingInfo? GetMinBuildingInfoByType(EnumCityBuildingType type) => Outermost(type, direction: -1);

    public int GetMaxLevelofType(EnumCityBuildingType type) => GetBuildingInfoByType(type)?.level ?? 0;

    /// <summary>With the one that is being placed.</summary>
    public List<CityBuildingInfo> GetAllBuildingInfoByType(EnumCityBuildingType type) => [.. m_recordsByType.GetValueOrDefault(type) ?? []];

    public List<CityBuildingInfo> GetBuildingInfosByGroupType(EnumBuildingGroupType group) =>
        [.. m_cityBuildingInfoDic.Values.Where(building => GetBuildConfig(building.type)?.group == (int)group)];

    public List<CityBuildingInfo> GetTrainBuilds() => [.. m_cityBuildingInfoDic.Values.Where(building => IsTranBuild(building.type))];

    /// <summary>Any status but the normal one counts.</summary>
    public bool IsUpgrading(long index) => GetBuildingInfoByindex(index) is { buildingStatus: not BuildingStatus.KBuildingStatusNormal };

    public bool IsPlaceStatus(long index) => GetBuildingInfoByindex(index) is { level: 0, IsConfirmed: false };

    private CityBuildingInfo? Outermost(EnumCityBuildingType type, int direction)
    {
        if (!m_recordsByType.TryGetValue(type, out var records))
            return null;

        CityBuildingInfo? found = null;
        foreach (var building in records)
        {
            if (building.IsConfirmed && (found == null || building.level.CompareTo(found.level) == direction))
                found = building;
        }

        return found;
    }

    private void AddRecord(CityBuildingInfo building)
    {
        if (!m_cityBuildingInfoDic.TryAdd(building.buildingIndex, building))
            return;

        m_recordsByType.TryAdd(building.type, []);
        m_recordsByType[building.type].Add(building);
    }

    private void DropRecord(long index)
    {
        if (m_cityBuildingInfoDic.Remove(index, out var building))
            m_recordsByType[building.type].Remove(building);
    }
}
