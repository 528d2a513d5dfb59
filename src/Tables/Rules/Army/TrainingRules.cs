namespace Tables;

/// <summary>What training and promoting cost. A bonus is the fraction by which training is shorter.</summary>
public static class TrainingRules
{
    public const int SpeedBonus = 103;

    /// <summary>The attribute that holds the largest batch of a type of soldiers.</summary>
    public static int CapacityOf(int soldierType) => AttributeRules.FirstTrainCapacity + soldierType - 1;

    public static Order Train(TroopDefine kind, long count, float bonus)
    {
        var seconds = Seconds(kind.time_cost, count, bonus);
        return new Order(Cost.Parse(kind.resource_cost).Each(one => one * count), seconds, seconds);
    }

    /// <summary>The difference between the two ranks. What the higher one needs less of is not paid out.</summary>
    public static Order Promote(TroopDefine from, TroopDefine to, long count, float bonus) => new(
        Cost.Parse(to.resource_cost).Each(Cost.Parse(from.resource_cost), (high, low) => Math.Max(0, high - low) * count),
        Math.Max(0, Seconds(to.time_cost, count, bonus) - Seconds(from.time_cost, count, bonus)),
        Seconds(to.time_cost - from.time_cost, count, bonus));

    /// <summary>Rounded up, in single precision: the window must show what the server sets.</summary>
    private static long Seconds(int each, long count, float bonus) => Math.Max(0, (long)MathF.Ceiling((1 - bonus) * (each * count)));
}
