namespace Tables;

/// <summary>What farms, sawmills, quarries and mines yield and hold.</summary>
public static class ProductionRules
{
    /// <summary>In the order food, wood, stone, gold.</summary>
    public static readonly IReadOnlyList<Producer> Producers =
    [
        new(EnumCityBuildingType.Farm, Currency: 3, Bonus: 111),
        new(EnumCityBuildingType.Sawmill, Currency: 4, Bonus: 112),
        new(EnumCityBuildingType.Quarry, Currency: 5, Bonus: 113),
        new(EnumCityBuildingType.SilverMine, Currency: 2, Bonus: 114),
    ];

    /// <summary>Null for a building that yields nothing.</summary>
    public static Producer? ProducerOf(EnumCityBuildingType type) => Producers.FirstOrDefault(producer => producer.Type == type);

    public static CityResourcesLvDefine? Level(ITables tables, EnumCityBuildingType type, int level) =>
        level is >= 0 and < 100 ? tables.Find<CityResourcesLvDefine>(((int)type * 100) + level) : null;

    /// <param name="bonus">In thousandths. It does not raise what the building holds.</param>
    public static long PerHour(CityResourcesLvDefine level, long bonus) => level.resources_basics * Math.Max(0, 1000 + bonus) / 1000;

    /// <summary>What a harvest yields so many seconds after the store was counted. A store beyond the capacity is kept.</summary>
    public static long Stored(long store, long perHour, long capacity, long seconds) =>
        store >= capacity ? store : Math.Min(capacity, store + (long)MathF.Floor((float)perHour * Math.Max(0, seconds) / 3600));

    /// <summary>The seconds until <paramref name="missing"/> more is made; 0 if nothing is missing or nothing is made.</summary>
    /// <param name="perSecond">Without any bonus.</param>
    /// <param name="lasting">The bonus that does not end, as a fraction.</param>
    /// <param name="passing">By rising time: until that many seconds from now, that much is added to the lasting bonus.</param>
    public static int SecondsToFill(float missing, float perSecond, float lasting, IEnumerable<(long Until, float Bonus)> passing)
    {
        long from = 0;
        foreach (var (until, bonus) in passing.Where(stretch => stretch.Until > 0).Append((long.MaxValue, 0f)))
        {
            var rate = perSecond * (1 + lasting + bonus);
            if (missing <= 0 || rate <= 0)
                break;

            var end = from + (int)MathF.Ceiling(missing / rate);
            if (end <= until)
                return int.CreateSaturating(end);

            missing -= MathF.Floor(rate * (until - from));
            from = until;
        }

        return int.CreateSaturating(from);
    }

    /// <summary>A type of building, the currency that it makes, and the attribute that speeds it up.</summary>
    public sealed record Producer(EnumCityBuildingType Type, int Currency, int Bonus);
}
