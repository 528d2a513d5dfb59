using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>Whether another building of a type can be built.</summary>
public enum BuildAvailability
{
    Now,
    WithHigherTownHall,
    Never,
}

/// <summary>How many buildings of a type the town hall allows, and which could still be built.</summary>
internal static class BuildingLimits
{
    private static int HallLevel => Proxy<CityBuildingProxy>().GetMaxLevelofType(TownCenter);

    public static int Now(EnumCityBuildingType type) => BuildingRules.CountLimit(Data, type, HallLevel);

    /// <summary>The level of the town hall that allows more; 0 if none does.</summary>
    public static int NextLevel(EnumCityBuildingType type) => BuildingRules.NextCountLevel(Data, type, HallLevel);

    public static bool IsReached(EnumCityBuildingType type) => Proxy<CityBuildingProxy>().GetBuildCount(type) >= Now(type);

    public static BuildAvailability AvailabilityOf(EnumCityBuildingType type) =>
        !IsReached(type) ? BuildAvailability.Now
        : Proxy<CityBuildingProxy>().GetBuildCount(type) < BuildingRules.MaxCount(Data, type) ? BuildAvailability.WithHigherTownHall
        : BuildAvailability.Never;

    /// <summary>What to suggest: the first economic type that can be built, else the last military one; 0 if there is none.</summary>
    public static EnumCityBuildingType Suggested()
    {
        var economic = Buildable(EnumBuildingGroupType.Economic).DefaultIfEmpty().Min();
        return economic != 0 ? economic : Buildable(EnumBuildingGroupType.Military).DefaultIfEmpty().Max();
    }

    public static (int Economic, int Military) Counts() =>
        (Buildable(EnumBuildingGroupType.Economic).Count(), Buildable(EnumBuildingGroupType.Military).Count());

    public static IEnumerable<EnumCityBuildingType> Buildable(EnumBuildingGroupType group) =>
        Data.All<CityBuildingDefine>().Where(row => row.group == (int)group)
            .Select(row => (EnumCityBuildingType)row.id).Where(type => !IsReached(type));
}
