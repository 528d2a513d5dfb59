using Protomsg;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>Whether another building of a type can be built.</summary>
public enum BuildAvailability
{
    Now,
    WithHigherTownHall,
    Never,
}

// What buildings cost and give, and how many of them the town hall allows.
public sealed partial class CityBuildingProxy
{
    public const int MaxTownCenterLevel = AgeRules.MaxTownCenterLevel;

    private const int MostLevels = 100;

    private int HallLevel => GetMaxLevelofType(TownCenter);

    /// <summary>Drawn flat on the ground, below everything else. Not the same as <see cref="IsRoad"/>.</summary>
    public static bool IsPaving(EnumCityBuildingType type) => type is Road or NewRoad or NewRoadMax;

    public static bool IsRoad(EnumCityBuildingType type) => BuildingRules.IsRoad(type);

    public static bool IsTree(EnumCityBuildingType type) => BuildingRules.IsTree(type);

    public static bool IsTranBuild(EnumCityBuildingType type) => type is Barracks or Stable or ArcheryRange;

    public static bool CanUpGradeBuildType(EnumCityBuildingType type) => BuildingRules.CanUpgrade(type);

    /// <summary>Which building wins where the ground of two overlaps.</summary>
    public static int GetprioritydByType(EnumCityBuildingType type) => type switch
    {
        TownCenter => 101,
        CityWall => 98,
        _ => 97,
    };

    /// <summary>A level's attributes in thousandths; null if it has none.</summary>
    public static Dictionary<int, int>? GetCityBuildingAttributeData(EnumCityBuildingType type, int level) =>
        BuildingRules.Level(Data, type, level) is { citybuilding_buff.Count: > 0 } row
            ? BuildingRules.Bonuses(row).DistinctBy(bonus => bonus.Attribute).ToDictionary()
            : null;

    /// <summary>As a fraction.</summary>
    public static float GetCityBuildingAttributeData(EnumCityBuildingType type, int level, PlayerExtendAttribute attribute) =>
        (GetCityBuildingAttributeData(type, level)?.GetValueOrDefault((int)attribute) ?? 0) / 1000f;

    public static Dictionary<int, float>? GetCityBuildingAttributeDataFloat(EnumCityBuildingType type, int level) =>
        GetCityBuildingAttributeData(type, level)?.ToDictionary(bonus => bonus.Key, bonus => bonus.Value / 1000f);

    /// <summary>From level 1 up to the first that has none.</summary>
    public static List<Dictionary<int, float>> GetCityBuildingAllAttributeData(EnumCityBuildingType type) =>
        [.. Enumerable.Range(1, MostLevels).Select(level => GetCityBuildingAttributeDataFloat(type, level)!).TakeWhile(all => all != null)];

    public static List<int> GetTowerTroopIDs() => [.. Data.All<CityArrowtowerLvDefine>().Select(row => row.troop_id)];

    public int GetCurTowerTroopID() => Data.Find<CityArrowtowerLvDefine>(GetMaxLevelofType(GuardTower))?.troop_id ?? 0;

    public CityBuildingDefine? GetBuildConfig(EnumCityBuildingType type) => Data.Find<CityBuildingDefine>((int)type);

    public CityBuildingDefine? GetBuildingTypeConfigByType(EnumCityBuildingType type) => GetBuildConfig(type);

    public EnumBuildingGroupType GetBuildingGroupType(EnumCityBuildingType type) =>
        (EnumBuildingGroupType)(GetBuildConfig(type)?.group ?? 0);

    public CityBuildingLevelDefine? BuildingLevelDataBylevel(EnumCityBuildingType type, int level) =>
        BuildingRules.Level(Data, type, level);

    public CityBuildingLevelDefine? BuildingLevelDataByinfo(CityBuildingInfo building) =>
        GetBuldingObjDataByIndex(building.buildingIndex)?.buildingLevelDataDefine;

    public RequireResourcesData GetBuildingLevelData(CityBuildingLevelDefine? level) => new(level);

    public int GetDefineMaxLevelofType(EnumCityBuildingType type) => BuildingRules.MaxLevel(Data, type);

    /// <summary>The seconds with the player's bonus.</summary>
    public long GetBuildingNeedTime(long time) => BuildingRules.Seconds(
        time, Proxy<PlayerAttributeProxy>().GetCityAttribute(PlayerExtendAttribute.KExtendAttrTimeIncRateBuilding).origvalue);

    public long BuildPower() =>
        m_cityBuildingInfoDic.Values.Where(building => building.IsConfirmed)
            .Sum(building => BuildingRules.Power(Data, building.type, building.level));

    public bool CheckReqBuildingExist(RequireResourcesData? need) => BuildingRules.AreMet(need?.ReqBuilds, GetMaxLevelofType);

    /// <summary>Without the one that is being placed.</summary>
    public int GetBuildCount(EnumCityBuildingType type) =>
        m_recordsByType.GetValueOrDefault(type)?.Count(building => building.IsConfirmed) ?? 0;

    public int GetBuildCountLimit(EnumCityBuildingType type) => BuildingRules.CountLimit(Data, type, HallLevel);

    public int GetBuildCountMax(EnumCityBuildingType type) => BuildingRules.MaxCount(Data, type);

    /// <summary>The level of the town hall that allows more; 0 if none does.</summary>
    public int GetBuildCountNext(EnumCityBuildingType type) => BuildingRules.NextCountLevel(Data, type, HallLevel);

    public bool IsCountLimitMax(EnumCityBuildingType type) => GetBuildCount(type) >= GetBuildCountLimit(type);

    public BuildAvailability GetBuildCityType(EnumCityBuildingType type) =>
        !IsCountLimitMax(type) ? BuildAvailability.Now
        : GetBuildCount(type) < GetBuildCountMax(type) ? BuildAvailability.WithHigherTownHall
        : BuildAvailability.Never;

    /// <summary>What to suggest: the first economic type that can be built, else the last military one.</summary>
    public bool TryBuildableType(out EnumCityBuildingType type)
    {
        type = Buildable(EnumBuildingGroupType.Economic).DefaultIfEmpty().Min();
        if (type == 0)
            type = Buildable(EnumBuildingGroupType.Military).DefaultIfEmpty().Max();
        return type != 0;
    }

    public bool HasBuildableBuild(EnumBuildingGroupType group) => Buildable(group).Any();

    public (int Economic, int Military) CountBuildableBuild() =>
        (Buildable(EnumBuildingGroupType.Economic).Count(), Buildable(EnumBuildingGroupType.Military).Count());

    /// <summary>
    /// Sets the first few buildings of a burning city on fire, and puts out the others. Towers, trees and roads are left.
    /// </summary>
    /// <param name="isCityView">Without it only the wall is touched.</param>
    public void SetFireState(IEnumerable<BuildingObjData> buildings, bool isCityView)
    {
        var burning = 0;
        foreach (var building in buildings)
        {
            if (building.type == CityWall)
                building.SetfireState(FireState.NONE);
            else if (isCityView && building.type is not (GuardTower or >= Road))
                building.SetfireState(burning++ < Data.Config.buildBurnNum ? FireState.FIRED : FireState.NONE);
        }
    }

    private IEnumerable<EnumCityBuildingType> Buildable(EnumBuildingGroupType group) =>
        Data.All<CityBuildingDefine>().Where(row => row.group == (int)group)
            .Select(row => (EnumCityBuildingType)row.id).Where(type => !IsCountLimitMax(type));
}
