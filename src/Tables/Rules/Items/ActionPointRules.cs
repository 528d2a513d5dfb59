namespace Tables;

/// <summary>What action points cost.</summary>
public static class ActionPointRules
{
    /// <summary>The gems for an exchange after so many on the same day. Beyond its list the last price stays.</summary>
    public static int Price(ITables tables, long exchanges)
    {
        var prices = tables.Config.denarChangeEnery1;
        return prices[(int)Math.Min(exchanges, prices.Count - 1)];
    }
}
