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

    /// <param name="level">That of the building.</param>
    /// <param name="bonus">In thousandths.</param>
    public static long PerHour(CityResourcesLvDefine level, long bonus) => Raised(level.resources_basics, bonus);

    /// <summary>What the building holds. It takes in as many hours with a bonus as without.</summary>
    /// <inheritdoc cref="PerHour"/>
    public static long Capacity(CityResourcesLvDefine level, long bonus) => Raised(level.resources_max, bonus);

    /// <summary>What a harvest yields so many seconds after the store was counted. A store beyond the capacity is kept.</summary>
    public static long Stored(long store, long perHour, long capacity, long seconds) =>
        store >= capacity ? store : Math.Min(capacity, store + (long)MathF.Floor((float)perHour * Math.Max(0, seconds) / 3600));

    /// <summary>The seconds until the stores are full; 0 if they are, or if nothing is made.</summary>
    /// <param name="capacity">Without any bonus, like <paramref name="perSecond"/>.</param>
    /// <param name="stored">What they hold now.</param>
    /// <param name="perSecond">What is made.</param>
    /// <param name="lasting">The bonus that does not end, as a fraction.</param>
    /// <param name="passing">By rising time: until that many seconds from now, that much is added to the lasting bonus.</param>
    public static int SecondsToFill(
        float capacity, float stored, float perSecond, float lasting, IEnumerable<(long Until, float Bonus)> passing)
    {
        long from = 0;
        foreach (var (until, bonus) in passing.Where(stretch => stretch.Until > 0).Append((long.MaxValue, 0f)))
        {
            var factor = 1 + lasting + bonus;
            var (missing, rate) = ((capacity * factor) - stored, perSecond * factor);
            if (missing <= 0 || rate <= 0)
                break;

            var end = from + (int)MathF.Ceiling(missing / rate);
            if (end <= until)
                return int.CreateSaturating(end);

            stored += MathF.Floor(rate * (until - from));
            from = until;
        }

        return int.CreateSaturating(from);
    }

    /// <summary>Rounded up.</summary>
    private static long Raised(long amount, long bonus) => ((amount * Math.Max(0, 1000 + bonus)) + 999) / 1000;

    /// <summary>A type of building, the currency that it makes, and the attribute that speeds it up.</summary>
    public sealed record Producer(EnumCityBuildingType Type, int Currency, int Bonus);
}
