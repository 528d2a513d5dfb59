using System.Numerics;

namespace Tables;

/// <summary>The bonuses on march speed, in thousandths: that of all soldiers, and that of each arm.</summary>
public readonly record struct SpeedBonus(long All, long Infantry = 0, long Cavalry = 0, long Archers = 0, long Siege = 0)
{
    /// <param name="arm">The column <c>type</c> of a soldier.</param>
    public float Of(int arm) => (float)All + arm switch { 1 => Infantry, 2 => Cavalry, 3 => Archers, 4 => Siege, _ => 0 };
}

/// <summary>
/// The figures of a march. Soldiers are counts by row of <see cref="TroopDefine"/>; a kind without a row adds nothing. Rates are
/// thousandths, lengths are server units. Single precision is part of the rules: both sides must round alike.
/// </summary>
public static class MarchRules
{
    private const float Thousand = 1000;

    /// <summary>How many marches and caravans may be out at once.</summary>
    public static int Slots(ITables tables, int castleLevel) => tables.Find<CityCastleLvDefine>(castleLevel)?.queue_num ?? 0;

    /// <summary>How many soldiers one march holds, from the sums of its hero and of the city.</summary>
    public static int Capacity(long heroCapacity, long heroRate, long cityCapacity, long cityRate) =>
        (int)MathF.Floor((1 + (heroRate / Thousand) + (cityRate / Thousand)) * 100 * (heroCapacity + cityCapacity) / 100);

    public static int RallyCapacity(long capacity, long rate) => (int)MathF.Floor(capacity * ((rate / Thousand) + 1));

    /// <summary>The pace of the slowest kind that is given, a second; 0 without any.</summary>
    public static float Speed(ITables tables, IEnumerable<int> troopIds, SpeedBonus bonus)
    {
        var speeds = troopIds.Select(id => tables.Find<TroopDefine>(id)).OfType<TroopDefine>()
            .Select(troop => (bonus.Of(troop.type) + Thousand) * troop.speed / Thousand);
        return MathF.Max(0, speeds.DefaultIfEmpty().Min());
    }

    /// <summary>The pace with which a new march sets out.</summary>
    /// <param name="tables">The configuration.</param>
    /// <param name="soldiers">Kinds of which none go do not slow it.</param>
    /// <param name="bonus">That of its heroes and the city.</param>
    /// <param name="territoryRate">0 unless the city stands on its alliance's land.</param>
    public static float Speed<T>(ITables tables, IEnumerable<KeyValuePair<int, T>> soldiers, SpeedBonus bonus, long territoryRate)
        where T : IBinaryInteger<T> =>
        Speed(tables, soldiers.Where(kind => !T.IsZero(kind.Value)).Select(kind => kind.Key), bonus)
            * ((territoryRate + Thousand) / Thousand);

    /// <summary>The whole seconds of a straight way that ends <paramref name="reach"/> before its target; 0 without a speed.</summary>
    public static int Seconds(float distance, float reach, float speed) => speed > 0 ? (int)MathF.Max(0, (distance - reach) / speed) : 0;

    /// <summary>In client units: half the depth of the rows in which these soldiers march.</summary>
    public static float Radius<T>(ITables tables, IEnumerable<KeyValuePair<int, T>> soldiers, bool isRally = false)
        where T : IBinaryInteger<T>
    {
        const int Ahead = 10_000, Behind = 20_000, FiguresInRow = 100;
        var arms = soldiers.Where(kind => kind.Value > T.Zero && tables.Find<TroopDefine>(kind.Key) != null)
            .GroupBy(kind => tables.Get<TroopDefine>(kind.Key).type)
            .Select(arm => (Type: arm.Key, Total: arm.Sum(kind => long.CreateChecked(kind.Value)))).ToList();
        var depth = arms.Select(arm => arm.Type).Prepend(0).Sum(type => Spacing(Ahead + type) + Spacing(Behind + type));
        var freeRows = (isRally ? 7 : 4) - arms.Count;
        foreach (var (type, total) in arms.OrderByDescending(arm => arm.Total))
        {
            var figures = tables.All<SquareNumberBySumDefine>()
                .FirstOrDefault(row => row.type == type && row.rangeMin <= total && total <= row.rangeMax)?.num ?? 0;
            if (freeRows < 1 || figures < 1)
                break;

            var inRow = Math.Max(1, tables.Find<SquareMaxNumberDefine>(FiguresInRow + type)?.num ?? 0);
            freeRows -= (figures - 1) / inRow;
            depth++;
        }

        return depth / 2;

        float Spacing(int row) => (tables.Find<SquareSpacingDefine>(row)?.spacing ?? 0) / Thousand;
    }

    /// <summary>What an attack on a monster costs a march that has beaten so many on its way, with its captain's discount.</summary>
    public static long ActionPoints(ITables tables, int price, int monstersBeaten, long discount) =>
        Math.Max(0, price - (Math.Min(monstersBeaten,
            tables.Config.vitalityReduceLevelLimit) * tables.Config.vitalityReduceUnit) - discount);

    public static long Power<T>(ITables tables, IEnumerable<KeyValuePair<int, T>> soldiers) where T : IBinaryInteger<T> =>
        Sum(tables, soldiers, troop => troop.power);

    /// <summary>What the soldiers carry without any bonus.</summary>
    public static long BareLoad<T>(ITables tables, IEnumerable<KeyValuePair<int, T>> soldiers) where T : IBinaryInteger<T> =>
        Sum(tables, soldiers, troop => troop.capacity);

    public static float LoadFactor(long burdenRate) => 1 + (burdenRate / Thousand);

    /// <summary>The weight that a march can carry.</summary>
    public static long Load(long bareLoad, float factor) => (long)MathF.Floor(factor * bareLoad);

    /// <summary>How many units of a resource a march can carry; 0 of what weighs nothing.</summary>
    public static long LoadInUnits(long bareLoad, float factor, int weight) =>
        weight == 0 ? 0 : (long)MathF.Floor(factor * Thousand * bareLoad) / 1000 / weight;

    /// <summary>The weight of one unit of a resource: 1 food, 2 wood, 3 stone, 4 gold, 5 gems. Anything else weighs 1.</summary>
    public static int Weight(ITables tables, int resource) => resource switch
    {
        1 => tables.Config.foodRaito,
        2 => tables.Config.woodRaito,
        3 => tables.Config.stoneRaito,
        4 => tables.Config.goldRaito,
        5 => tables.Config.diamonRaito,
        _ => 1,
    };

    /// <summary>Units a second from units an hour. Nobody gathers at no pace at all.</summary>
    public static float GatherRate(long unitsAnHour) => unitsAnHour == 0 ? 1 : unitsAnHour / 3600f;

    /// <summary>The weight that a march carries after so many seconds of gathering, with what it brought along.</summary>
    public static long Gathered(float rate, long seconds, long weight, long carried, long load) =>
        Math.Min(load, (long)MathF.Floor((rate * seconds * weight) + carried));

    /// <summary>The whole seconds after which so many units are gathered.</summary>
    public static long GatherSeconds(long units, long unitsAnHour) =>
        unitsAnHour <= 0 ? units : ((units * 3600) + unitsAnHour - 1) / unitsAnHour;

    /// <summary>Whether two things on the map cover the same ground. Those that only touch do not.</summary>
    public static bool Overlap(MapPoint a, long radiusA, MapPoint b, long radiusB) => a.DistanceTo(b) < radiusA + radiusB;

    private static long Sum<T>(ITables tables, IEnumerable<KeyValuePair<int, T>> soldiers, Func<TroopDefine, int> ofOne)
        where T : IBinaryInteger<T> =>
        soldiers.Sum(kind => tables.Find<TroopDefine>(kind.Key) is { } troop ? ofOne(troop) * long.CreateChecked(kind.Value) : 0);
}
