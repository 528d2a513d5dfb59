/*
 * Pins the arithmetic of marches with worked numbers: how bonus rates combine, where results are
 * cut or rounded, and what zero counts, weights or speeds give. Speed, bare load and power also
 * depend on rows in the content folder's tables, while the other cases pass in what they need.
 * Bonus rates are in thousandths, so 250 adds a quarter.
 */
using System.Numerics;

namespace Tables.Tests;

public sealed class MarchRulesTests
{
    private const int Infantry = 10101, Cavalry = 10201, Siege = 10401, Unknown = 7;

    private readonly TableSet _tables = new(ContentFolder.Find());

    [Theory]
    [InlineData(0, 0, 1000, 0, 1000)]
    [InlineData(2000, 100, 8000, 150, 12500)]
    [InlineData(0, 0, 999, 250, 1248)]
    public void TheRatesOfHeroAndCityAddUpBeforeTheyMultiply(long hero, long heroRate, long city, long cityRate, int capacity) =>
        Assert.Equal(capacity, MarchRules.Capacity(hero, heroRate, city, cityRate));

    /// <summary>
    /// Territory multiplies after the other bonuses are summed: 1000 × 1.1 × 1.5 is 1650, where one
    /// common sum would give 1600. Kinds with a count of zero do not slow the march.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 0, 0, 1725)]
    [InlineData(1, 10, 0, 0, 1100)]
    [InlineData(1, 10, 1, 0, 825)]
    [InlineData(1, 10, 0, 500, 1650)]
    [InlineData(0, 0, 0, 500, 0)]
    public void AMarchIsAsSlowAsItsSlowestKind(long infantry, long cavalry, long siege, long territory, float speed)
    {
        var soldiers = new Dictionary<int, long> { [Infantry] = infantry, [Cavalry] = cavalry, [Siege] = siege, [Unknown] = 5 };

        Assert.Equal(speed, MarchRules.Speed(_tables, soldiers, new SpeedBonus(All: 100, Cavalry: 50), territory));
    }

    [Fact]
    public void AMalusStopsAMarchButNeverTurnsItRound() => Assert.Equal(0, MarchRules.Speed(_tables, [Infantry], new SpeedBonus(-1200)));

    [Fact]
    public void LoadAndPowerOutgrowThirtyTwoBits()
    {
        var soldiers = new Dictionary<int, int> { [10405] = 1_000_000_000, [Unknown] = 5 };

        Assert.Equal((36_000_000_000, 8_000_000_000), (MarchRules.BareLoad(_tables, soldiers), MarchRules.Power(_tables, soldiers)));
    }

    [Theory]
    [InlineData(1001, 500, 1, 1501)]
    [InlineData(1001, 500, 4, 375)]
    [InlineData(599, 0, 600, 0)]
    [InlineData(1001, 500, 0, 0)]
    public void ALoadHoldsWholeUnits(long bare, long rate, int weight, long units) =>
        Assert.Equal(units, MarchRules.LoadInUnits(bare, MarchRules.LoadFactor(rate), weight));

    /// <summary>
    /// At 9000 an hour, 61 seconds bring 152.5 units of weight 2, so 305 joins the carried 100.
    /// Cutting to whole units first would give 404.
    /// </summary>
    [Theory]
    [InlineData(0, 100)]
    [InlineData(61, 405)]
    [InlineData(3600, 1000)]
    public void GatheringFillsTheLoadAndNoMore(long seconds, long filled) =>
        Assert.Equal(filled, MarchRules.Gathered(MarchRules.GatherRate(9000), seconds, weight: 2, carried: 100, load: 1000));

    /// <summary>
    /// 6 units at 18000 an hour take 1.2 seconds, which rounds up to 2.
    /// </summary>
    [Theory]
    [InlineData(9000, 9000, 3600)]
    [InlineData(6, 18000, 2)]
    public void GatheringEndsWithTheSecondThatCompletesIt(long units, long rate, long seconds) =>
        Assert.Equal(seconds, MarchRules.GatherSeconds(units, rate));

    /// <summary>
    /// The sizes act as radii: 2000 + 3000 is 5000, and the comparison is strict.
    /// </summary>
    [Theory]
    [InlineData(4999, true)]
    [InlineData(5000, false)]
    public void ThingsThatOnlyTouchDoNotOverlap(long apart, bool overlap) =>
        Assert.Equal(overlap, MarchRules.Overlap(new(1000, 1000), 2000, new(1000, 1000 + apart), 3000));

    /// <summary>
    /// The repeated point makes a leg without length that is passed over, so 14 seconds end 4 into
    /// leg 2. Negative time extends leg 0 backwards.
    /// </summary>
    [Theory]
    [InlineData(5000, 5, 0, 0)]
    [InlineData(10000, 10, 0, 0)]
    [InlineData(14000, 10, 4, 2)]
    [InlineData(99000, 10, 10, 3)]
    [InlineData(-2000, -2, 0, 0)]
    public void APathIsWalkedLegByLeg(long milliseconds, float x, float y, int leg) =>
        Assert.Equal((new Vector2(x, y), leg), DrawnPaths.At([new(0, 0), new(10, 0), new(10, 0), new(10, 10)], milliseconds, 1));

    /// <summary>
    /// 2.5 becomes 2 and 3.5 becomes 4; speed 0 gives 0 instead of dividing.
    /// </summary>
    [Theory]
    [InlineData(25, 10, 2)]
    [InlineData(35, 10, 4)]
    [InlineData(35, 0, 0)]
    public void HalfSecondsOfAWayGoToTheEvenOne(float length, float speed, long seconds) =>
        Assert.Equal(seconds, DrawnPaths.Seconds([default, new(length, 0)], speed));
}
