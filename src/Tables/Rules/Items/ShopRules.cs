using System.Globalization;

namespace Tables;

/// <summary>What goods and new assortments cost in the shops.</summary>
public static class ShopRules
{
    /// <summary>The price of one item in a currency; 0 for a currency that items have no price in.</summary>
    public static int PriceOf(ItemDefine item, int currency) => currency switch
    {
        1 or 9 => item.price_gem,
        2 => item.price_gold,
        3 => item.price_food,
        4 => item.price_wood,
        5 => item.price_stone,
        _ => 0,
    };

    /// <param name="discount">In percent.</param>
    public static long PackPrice(long count, int discount, int unitPrice) => count * (100 - discount) * unitPrice / 100;

    /// <summary>The gems that the table asks for a refresh after so many. Beyond its list the last price stays.</summary>
    public static int RefreshPrice(ShopTypeDefine shop, int refreshes) =>
        shop.refresh_price is { Count: > 0 } prices ? ParsePrice(prices[Math.Clamp(refreshes, 0, prices.Count - 1)]) : 0;

    /// <summary>The second part of an entry; 0 without one.</summary>
    public static int ParsePrice(string entry) =>
        entry.Split(Cell.PartSeparator) is [_, var gems, ..] && int.TryParse(gems, CultureInfo.InvariantCulture, out var price) ? price : 0;
}
