using System.Globalization;

namespace Tables;

/// <summary>When a bundle leaves the mall, or is on sale anew.</summary>
public enum SaleTerm
{
    Once = 1,
    Date = 2,
    Day = 3,
    Week = 4,
    Month = 5,
    Activity = 6,
}

/// <summary>The calendar of offers and shops, in Unix seconds and UTC.</summary>
public static class OfferRules
{
    /// <summary>The row of <see cref="RechargeFirstDefine"/> that is bought; the others are earned.</summary>
    public const int FirstPurchase = 1001;

    private const long Day = TimeSpan.SecondsPerDay;

    public static long StartOfDay(long time) => time - (time % Day);

    /// <summary>As yyyymmdd; 0 for never.</summary>
    public static uint DateOf(long time) =>
        time > 0 && DateTimeOffset.FromUnixTimeSeconds(time) is var date ? (uint)((date.Year * 10_000) + (date.Month * 100) + date.Day) : 0;

    /// <summary>The next midnight after a weekday, of which Sunday is 0 or 7.</summary>
    public static long EndOfWeek(long time, int lastDay = 0) =>
        StartOfDay(time) + ((((lastDay - (int)DateTimeOffset.FromUnixTimeSeconds(time).DayOfWeek + 7) % 7) + 1) * Day);

    /// <summary>The end of the term that a time lies in; null for a bundle that has none, or whose activity decides.</summary>
    public static long? EndOfSale(RechargeSaleDefine sale, long time) => (SaleTerm)sale.giftType switch
    {
        SaleTerm.Date when DateOnly.TryParseExact(sale.data1, "yyyy'|'M'|'d", CultureInfo.InvariantCulture, default, out var start) =>
            Midnight(start) + sale.data2,
        SaleTerm.Day => StartOfDay(time) + Day,
        SaleTerm.Week => EndOfWeek(time),
        SaleTerm.Month when DateTimeOffset.FromUnixTimeSeconds(time) is var now =>
            Midnight(new DateOnly(now.Year, now.Month, 1).AddMonths(1)),
        _ => null,
    };

    private static long Midnight(DateOnly date) => new DateTimeOffset(date, default, TimeSpan.Zero).ToUnixTimeSeconds();
}
