using System.Globalization;

namespace Client;

/// <summary>The price of an item, at the platform and in the store.</summary>
public sealed class TessivGameItemPurchase(ISdkObject? handle) : TessivObject(handle)
{
    public string getCurrencyDisplay() => CallText("getCurrencyDisplay");

    public string getFormattedPrice() => CallText("getFormattedPrice");

    public void setCurrency(TessivSDKConstant.Currency currency) =>
        mObject.Call("setCurrency", EnumToObject(currency.ToString(), "com.tessiv.sdk.payment.bean.TessivCurrency$Currency"));

    /// <summary>The amount in whole units, with two decimals.</summary>
    public string getPriceAmountMicros() =>
        (mObject.Call<long>("getGooglePlayPriceAmountMicros") / 1_000_000.0).ToString("0.00", CultureInfo.InvariantCulture);

    public string getShopCurrencyPrice() => CallText("getThirdPlatformCurrencyPrice");

    public string getShopCurrencyCode() => CallText("getThirdPlatformPriceCurrencyCode");

    public override string ToString() => $"getCurrencyDisplay:{getCurrencyDisplay()}getFormattedPrice:{getFormattedPrice()} ";
}
