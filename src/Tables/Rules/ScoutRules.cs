using System.Globalization;

namespace Tables;

/// <summary>How fast scouts travel, how much fog they clear and what spying costs.</summary>
public static class ScoutRules
{
    /// <summary>How much faster a newcomer's first scout goes into the fog, for which the guide waits.</summary>
    public const int FirstTripHaste = 5;

    private const int ViewWithoutCamp = 5;

    /// <summary>In client units a second. The bonus is a fraction: 0.2 for a fifth.</summary>
    public static float Speed(ConfigDefine config, float bonus) => (1 + bonus) * config.scoutSpeed / 1000;

    /// <summary>The side, in fog tiles, of the block that one trip clears.</summary>
    public static int View(ITables tables, int campLevel) => tables.Find<BuildingScoutCampDefine>(campLevel)?.scoutview ?? ViewWithoutCamp;

    /// <summary>In gold. A city above the player's own costs more, one below it less.</summary>
    public static int CityCost(ITables tables, int levelsAbovePlayer)
    {
        var config = tables.Config;
        if (levelsAbovePlayer == 0 || tables.Find<BuildingScoutCampDefine>(Math.Abs(levelsAbovePlayer)) is not { } step)
            return config.scoutCostBase;

        return Math.Max(config.scoutCostBase + Math.Sign(levelsAbovePlayer) * step.number1, config.scoutCostMin);
    }

    /// <summary>A number as a scout tells it who has not come near enough to count: to two leading digits.</summary>
    public static long Estimate(long count)
    {
        var unit = (long)Math.Pow(10, Math.Max(0, count.ToString(CultureInfo.InvariantCulture).Length - 2));
        return (count + (unit / 2)) / unit * unit;
    }
}
