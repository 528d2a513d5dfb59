/*
 * Pins the rules for building times, ages, limits, costs, stores and gem prices to worked values.
 * Some cases pass all their numbers in, while those that take the TableSet depend on the rows of
 * the content folder, so a change of balance there can also change what they must expect.
 */
using static Tables.EnumCityBuildingType;

namespace Tables.Tests;

public sealed class CityRuleTests
{
    private readonly TableSet _tables = new(ContentFolder.Find());

    /// <summary>
    /// The bonus counts in thousandths and divides the time: 3600 / 1.25 = 2880, and 90 / 1.05 =
    /// 85.7, which becomes 86. Rounding up also keeps a time of 1 second from vanishing.
    /// </summary>
    [Theory]
    [InlineData(3600, 250, 2880)]
    [InlineData(3600, 0, 3600)]
    [InlineData(1, 1, 1)]
    [InlineData(90, 50, 86)]
    [InlineData(0, 500, 0)]
    public void BuildingTimeIsRoundedUpAfterTheBonus(long seconds, long bonus, long expected) =>
        Assert.Equal(expected, BuildingRules.Seconds(seconds, bonus));

    /// <summary>
    /// Level 5 is the first of its age and level 4 the last of the one before. Level 26 must answer
    /// just as level 1 does. The lowest cell falls as the ground grows.
    /// </summary>
    [Theory]
    [InlineData(1, EnumAgeType.StoneAge, true, 6)]
    [InlineData(4, EnumAgeType.StoneAge, false, 6)]
    [InlineData(5, EnumAgeType.BronzeAge, true, 5)]
    [InlineData(19, EnumAgeType.DarkAge, false, 1)]
    [InlineData(25, EnumAgeType.FeudalAge, false, 0)]
    [InlineData(26, EnumAgeType.StoneAge, true, 6)]
    public void TheTownHallDecidesAgeAndGround(int level, EnumAgeType age, bool isFirst, int lowestCell) => Assert.Equal(
        (age, isFirst, lowestCell),
            (AgeRules.AgeOf(_tables, level), AgeRules.StartsAnAge(_tables, level), CityGrid.Ground(_tables, level).X));

    [Fact]
    public void TheNextLevelThatAllowsMoreReallyDoes()
    {
        for (var hall = 1; hall <= AgeRules.MaxTownCenterLevel; hall++)
        {
            var (limit, next) = (BuildingRules.CountLimit(_tables, Farm, hall), BuildingRules.NextCountLevel(_tables, Farm, hall));
            // A next level of 0 means that the limit has reached its maximum.
            Assert.Equal(next == 0, limit == BuildingRules.MaxCount(_tables, Farm));
            // The level just before the next one must still have the present limit, which proves
            // that no earlier level was skipped.
            Assert.True(next == 0
                || (BuildingRules.CountLimit(_tables, Farm, next) > limit && BuildingRules.CountLimit(_tables, Farm, next - 1) == limit));
        }
    }

    /// <summary>
    /// Keys are the type times 100 plus the level, so level 101 would land on level 1 of the
    /// following type.
    /// </summary>
    [Fact]
    public void ALevelBeyondTheKeyIsNotAnotherTypesRow() => Assert.Null(BuildingRules.Level(_tables, TownCenter, 101));

    [Fact]
    public void CostsAndRequirementsPassOverMalformedEntries()
    {
        // The last amount of a currency counts, so food is 7 and not 8. An empty or unreadable
        // first part is still taken as a currency, which gives that food and the 3 gems. Entries
        // with two or four parts, currency 9 and type 5 are passed over.
        Assert.Equal(
            new Cost(Food: 7, Gold: 100, Gems: 3, Item: new Amount(3, 50)),
            Cost.Parse(["1*2*100", "2*3*50", "1*9*7", "1*4", "1*3*1", "*3*7", "x*1*3", "5*4*9", "1*5*1*1"]));
        // Here the first entry of a building counts, unlike in costs: 6 keeps level 2.
        Assert.Equal(
            new Dictionary<int, int> { [6] = 2 }, BuildingRules.Requirements(new() { request_building = ["6*2", "6*3", "2*1*1", "x*1"] }));
    }

    /// <summary>
    /// At 3,600 an hour one unit comes each second. A store that is already above its capacity
    /// keeps what it has, and negative time takes nothing away.
    /// </summary>
    [Theory]
    [InlineData(1000, 10, 1010)]
    [InlineData(1000, 7200, 5000)]
    [InlineData(6000, 10, 6000)]
    [InlineData(1000, -5, 1000)]
    public void AStoreGrowsUpToItsCapacity(long store, long seconds, long expected) =>
        Assert.Equal(expected, ProductionRules.Stored(store, perHour: 3600, capacity: 5000, seconds));

    // A boost also raises what the buildings hold, so what it has added can be more than fits after it.
    [Theory]
    [InlineData(1000, 1, 0, 0, 1000)]
    [InlineData(1000, 1, 0.25f, 0, 1000)]
    [InlineData(1000, 1, 0, 100, 900)]
    [InlineData(1000, 1, 0, 600, 600)]
    [InlineData(1000, 1, 0, -50, 1000)]
    [InlineData(0, 0, 0, 100, 0)]
    [InlineData(-20, 1, 0, 100, 0)]
    public void FillingCountsABoostOnlyWhileItRuns(float missing, float perSecond, float lasting, long doubledFor, int expected) =>
        Assert.Equal(expected, ProductionRules.SecondsToFill(missing, stored: 0, perSecond, lasting, [(doubledFor, 1f)]));

    // The curve of building time: 60 s cost 1, 300 s 5, 3,600 s 50 … 604,800 s 5,000.
    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(1, 30, 1)]
    [InlineData(1, 60, 1)]
    [InlineData(1, 210, 3.5)]
    [InlineData(1, 3600, 50)]
    [InlineData(1, 1209600, 10000)]
    [InlineData(99, 60, 0)]
    public void GemsFollowTheCurve(int curve, float amount, double expected) =>
        Assert.Equal(expected, GemPrices.OnCurve(_tables, curve, amount), 2);

    [Fact]
    public void ThePriceOfFinishingIsRoundedOnce()
    {
        // 1.5 for the time, 1.398 for the food, and two packs at 5.
        var missing = new Cost(Food: 300, Wood: -5);
        // The sum of 2.898 is rounded up to 3; rounding each part would give 4. The missing wood
        // is negative and must not lower the price.
        Assert.Equal(3, GemPrices.AtOnce(_tables, EnumSpeedUpType.buiding, 90, missing));
        // For this type the time adds nothing, so the food alone is rounded up from 1.398 to 2.
        Assert.Equal(2, GemPrices.AtOnce(_tables, EnumSpeedUpType.common, 90, missing));
        // A negative number of packs and an item without a price add nothing to the two packs.
        Assert.Equal(10, GemPrices.AtOnce(_tables, EnumSpeedUpType.heal, 0, default, new(101030001, 2), new(101030002, -1), new(1, 9)));
    }

    [Fact]
    public void ShopPricesAreCutAndTheLastRefreshPriceStays()
    {
        // Seven packs at 30 percent off cost 4.9, which is cut to 4. The last price exceeds an
        // int, so the product must be formed in a long.
        Assert.Equal((4, 0, 5_000_000_000),
            (ShopRules.PackPrice(1, 30, 7), ShopRules.PackPrice(5, 100, 7), ShopRules.PackPrice(1_000_000, 0, 5000)));
        var shop = new ShopTypeDefine { refresh_price = ["10", "1*20", "1*50"] };
        // An entry without a second part costs 0, and counts beyond the list keep the price of its
        // last entry.
        Assert.Equal([0, 20, 50], new[] { 0, 1, 7 }.Select(count => ShopRules.RefreshPrice(shop, count)));
    }
}
