using static Tables.EnumCityBuildingType;

namespace Tables;

/// <summary>What a building costs, needs and gives, how long it takes, and how many a city may have.</summary>
public static class BuildingRules
{
    public static bool IsRoad(EnumCityBuildingType type) => type is >= NewRoad and < NewRoadMax;

    public static bool IsTree(EnumCityBuildingType type) => type is >= tree and <= tree4;

    /// <summary>The wall and its towers stand round the grid.</summary>
    public static bool TakesCells(EnumCityBuildingType type) => type is not (CityWall or GuardTower);

    public static bool CanUpgrade(EnumCityBuildingType type) =>
        type is not (BuilderHut or Market or CourierStation or BulletinBoard or Monument or Smithy or Road)
        && !IsTree(type) && !IsRoad(type);

    /// <summary>The row that tells what reaching this level takes and gives; null beyond the last.</summary>
    public static CityBuildingLevelDefine? Level(ITables tables, EnumCityBuildingType type, int level) =>
        level is >= 0 and < 100 ? tables.Find<CityBuildingLevelDefine>(((int)type * 100) + level) : null;

    public static int MaxLevel(ITables tables, EnumCityBuildingType type) =>
        tables.All<CityBuildingLevelDefine>().Where(row => row.id == (int)type).Select(row => row.level).DefaultIfEmpty().Max();

    /// <summary>Whether reaching this level ends a city's youth, in which it may move with a beginner's charter.</summary>
    public static bool EndsYouth(ConfigDefine config, EnumCityBuildingType type, int level) =>
        type == TownCenter && level == config.destoryCityRemoveLevel;

    public static Cost CostOf(CityBuildingLevelDefine level) => Cost.Parse(level.request_resource);

    /// <summary>The level of each type that the city must have. Of a type that is named twice the first entry counts.</summary>
    public static Dictionary<int, int> Requirements(CityBuildingLevelDefine level)
    {
        var requirements = new Dictionary<int, int>();
        foreach (var (type, needed) in Pairs(level.request_building))
            requirements.TryAdd(type, needed);
        return requirements;
    }

    /// <param name="highestLevel">The level of the city's highest building of a type; 0 without one.</param>
    public static bool AreMet(IReadOnlyDictionary<int, int>? requirements, Func<EnumCityBuildingType, int> highestLevel) =>
        requirements?.All(needed => highestLevel((EnumCityBuildingType)needed.Key) >= needed.Value) ?? true;

    /// <summary>Rounded up, in single precision: the window must show what the server sets.</summary>
    /// <param name="speedBonus">In thousandths.</param>
    public static long Seconds(long baseSeconds, long speedBonus) => (int)MathF.Ceiling(baseSeconds / ((speedBonus + 1000f) / 1000f));

    /// <summary>A building of level 0 is still a site and has none.</summary>
    public static long Power(ITables tables, EnumCityBuildingType type, int level) =>
        level == 0 ? 0 : Level(tables, type, level)?.power ?? 0;

    /// <summary>The attributes that a level raises, in thousandths.</summary>
    public static IEnumerable<(int Attribute, int Value)> Bonuses(CityBuildingLevelDefine level) => Pairs(level.citybuilding_buff);

    /// <summary>
    /// How many of a type this level of the town hall allows. A level without a row allows what the last one with a row does.
    /// </summary>
    public static int CountLimit(ITables tables, EnumCityBuildingType type, long hallLevel) =>
        Quantities(tables, type).Where(row => row.castle_lv <= hallLevel).MaxBy(row => row.castle_lv)?.quantities ?? 0;

    public static int MaxCount(ITables tables, EnumCityBuildingType type) =>
        Quantities(tables, type).Select(row => row.quantities).DefaultIfEmpty().Max();

    /// <summary>The level of the town hall that next allows more of a type; 0 if none does.</summary>
    public static int NextCountLevel(ITables tables, EnumCityBuildingType type, long hallLevel)
    {
        var limit = CountLimit(tables, type, hallLevel);
        return Quantities(tables, type).FirstOrDefault(row => row.quantities > limit)?.castle_lv ?? 0;
    }

    private static IEnumerable<QuantityDefine> Quantities(ITables tables, EnumCityBuildingType type) =>
        tables.All<QuantityDefine>().Where(row => row.building_id == (int)type);

    private static IEnumerable<(int, int)> Pairs(List<string>? entries)
    {
        foreach (var entry in entries ?? [])
        {
            if (entry.Count(Cell.PartSeparator.Equals) == 1 && Amount.TryParse(entry, out var pair) && pair.Count == (int)pair.Count)
                yield return (pair.Id, (int)pair.Count);
        }
    }
}
