namespace Tables;

/// <summary>The queues that can be sped up; "common" is an item for any of them.</summary>
public enum EnumSpeedUpType
{
    common = 1,
    buiding = 2,
    train = 3,
    research = 4,
    heal = 5,
}

/// <summary>What time, missing resources and missing items cost in gems. All in single precision, rounded up once at the end.</summary>
public static class GemPrices
{
    private const int GoldCurve = 102;
    private const int FoodCurve = 103;
    private const int WoodCurve = 104;
    private const int StoneCurve = 105;

    /// <summary>The price of finishing at once.</summary>
    /// <param name="missing">What the player lacks of the four resources; amounts below 1 cost nothing.</param>
    /// <param name="missingItems">Likewise.</param>
    public static long AtOnce(ITables tables, EnumSpeedUpType queue, float seconds, Cost missing = default, params Amount[] missingItems)
    {
        var price = OnCurve(tables, CurveOf(queue), seconds);
        price += OnCurve(tables, FoodCurve, missing.Food);
        price += OnCurve(tables, WoodCurve, missing.Wood);
        price += OnCurve(tables, StoneCurve, missing.Stone);
        price += OnCurve(tables, GoldCurve, missing.Gold);
        foreach (var item in missingItems)
            price += OfItems(tables, item);
        return (long)MathF.Ceiling(price);
    }

    /// <summary>Flat below the first point, straight between two points, and at the last point's average rate beyond it.</summary>
    /// <param name="curve">A row of <see cref="TransformGemDefine"/>.</param>
    public static float OnCurve(ITables tables, int curve, float amount)
    {
        if (amount <= 0 || tables.Find<TransformGemDefine>(curve) is not { num: { Count: > 0 } at, gem: var gems }
            || gems.Count != at.Count)
            return 0;

        var next = 0;
        while (next < at.Count && at[next] <= amount)
            next++;
        if (next == 0)
            return gems[0];

        var last = next - 1;
        var rate = next == at.Count ? (float)gems[last] / at[last] : (float)(gems[next] - gems[last]) / (at[next] - at[last]);
        return gems[last] + ((amount - at[last]) * rate);
    }

    public static float OfItems(ITables tables, Amount items) =>
        items.Count > 0 ? items.Count * (tables.Find<ItemDefine>(items.Id)?.price_gem ?? 0) : 0;

    private static int CurveOf(EnumSpeedUpType queue) => queue switch
    {
        EnumSpeedUpType.buiding => 1,
        EnumSpeedUpType.research => 2,
        EnumSpeedUpType.train => 3,
        EnumSpeedUpType.heal => 4,
        _ => 0,
    };
}
