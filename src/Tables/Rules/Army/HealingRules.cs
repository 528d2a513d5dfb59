namespace Tables;

/// <summary>What healing costs, for a player's two bonuses, which are fractions.</summary>
public readonly record struct HealingRules(ITables Tables, float Discount, float Speed)
{
    public const int DiscountBonus = 715, SpeedBonus = 104, BedsBonus = 416;

    /// <summary>Each kind's cost is rounded by itself. Nobody takes no time; anybody takes at least the least time.</summary>
    public Order Heal(IEnumerable<Amount> wounded)
    {
        var (cost, plainSeconds, isAnybody) = (default(Cost), 0L, false);
        foreach (var (id, count) in wounded.Where(kind => kind.Count > 0))
        {
            var kind = Tables.Get<TroopDefine>(id);
            cost = cost.Each(CostOf(kind, count), (sum, more) => sum + more);
            plainSeconds += count * kind.treatment_time_cost;
            isAnybody = true;
        }

        var seconds = isAnybody ? Math.Max(Seconds(plainSeconds), Tables.Config.cureMinTime) : 0;
        return new Order(cost, seconds, seconds);
    }

    public long Seconds(long plainSeconds) => (long)MathF.Ceiling(plainSeconds / (1 + Speed));

    public Cost CostOf(TroopDefine kind, long count)
    {
        var factor = 1 - Discount;
        return Cost.Parse(kind.treatment_resource_cost).Each(one => Math.Max(0, (long)MathF.Floor(factor * (one * count))));
    }

    /// <summary>As many of each kind as the stock pays for, the first kinds first.</summary>
    public List<Amount> Affordable(IEnumerable<Amount> wounded, Cost stock)
    {
        var chosen = new List<Amount>();
        foreach (var (id, waiting) in wounded)
        {
            var kind = Tables.Get<TroopDefine>(id);
            var count = stock.Covers(CostOf(kind, waiting)) ? waiting : Math.Min(waiting, PaidFor(kind, stock));
            stock = stock.Each(CostOf(kind, count), (held, spent) => held - spent);
            chosen.Add(new Amount(id, count));
        }

        return chosen;
    }

    private long PaidFor(TroopDefine kind, Cost stock)
    {
        var factor = 1 - Discount;
        var ofOne = Cost.Parse(kind.treatment_resource_cost);
        var most = stock.Each(ofOne, (held, one) => one > 0 ? (long)(held / (one * factor)) : long.MaxValue);
        var count = Math.Max(0, Math.Min(Math.Min(most.Food, most.Wood), Math.Min(most.Stone, most.Gold)));

        // Single precision can round a large quotient up.
        while (count > 0 && !stock.Covers(CostOf(kind, count)))
            count--;
        return count;
    }
}
