using System.Text.RegularExpressions;

namespace Client;

/// <summary>Something that the store sells.</summary>
public sealed partial class TessivGameItem(ISdkObject? handle) : TessivObject(handle)
{
    public string getId() => $"{Number("getId")}";

    public int getPoint() => Number("getPoint");

    public int getFreePoint() => Number("getFreePoint");

    public string getTitle() => CallText("getTitle");

    public TessivGameItemType getType() => (TessivGameItemType)mObject.Call<int>("getType");

    public TessivGameItemFlag getFlag() => (TessivGameItemFlag)mObject.Call<int>("getFlag");

    public double getCreditRate() => mObject.Call<double>("getCreditRate");

    public TessivGameItemPurchase getPurchase() => new(CallObject("getPurchase"));

    /// <summary>The price as the store writes it.</summary>
    public string getShopCurrencyPrice() => getPurchase().getShopCurrencyPrice();

    /// <summary>The store's price in digits with a decimal point.</summary>
    public string getShopPrice() => PlainPrice(getShopCurrencyPrice());

    public string getPriceAmountMicros() => PlainPrice(getPurchase().getPriceAmountMicros());

    public string getShopCurrencyCode() => getPurchase().getShopCurrencyCode();

    public override string ToString() =>
        $"title:{getTitle()} Id:{getId()} Point:{getPoint()} FreePoint:{getFreePoint()} Purchase:{getPurchase()}";

    internal static string PlainPrice(string price)
    {
        if (price.Length == 0)
            return "0";

        // One or two last digits behind a comma are cents; points before them then only group the thousands.
        var comma = DecimalComma().Match(price);
        return comma.Success
            ? $"{string.Concat(price[..comma.Index].Where(char.IsAsciiDigit))}.{comma.Groups[1].Value}"
            : NoPartOfNumber().Replace(price, "");
    }

    [GeneratedRegex(",([0-9]{1,2})[^0-9]*$")]
    private static partial Regex DecimalComma();

    [GeneratedRegex("[^0-9.]+")]
    private static partial Regex NoPartOfNumber();

    private int Number(string method) => CallObject(method).Call<int>("intValue");
}
