using System.Globalization;
using Protomsg;
using static Protomsg.RechargeMallType;

namespace Client;

/// <summary>
/// Prices and purchases of the platform's store. The game server hears nothing from here: it reports the goods by itself.
/// </summary>
internal sealed class StorePurchases
{
    private const int StillProcessingText = 800184;
    private const int StoreUnavailableText = 805053;
    private const int CancelledText = 805054;
    private const int FailedText = 300246;

    /// <summary>For whatever only the game's own server offers.</summary>
    public const int NotHereText = 1975078;

    private static readonly (string Price, EnumEventTracking Event)[] s_tiers =
    [
        ("0.99", EnumEventTracking.Purchases099), ("4.99", EnumEventTracking.Purchases499), ("9.99", EnumEventTracking.Purchases999),
        ("19.99", EnumEventTracking.Purchases1999), ("49.99", EnumEventTracking.Purchases4999), ("99.99", EnumEventTracking.Purchases9999),
    ];

    /// <summary>For each product with an unsettled purchase, the last second in which it cannot be bought again.</summary>
    private readonly Dictionary<string, long> m_unsettled = [];

    /// <summary>The store's own text, in the player's currency; "-" if it has none.</summary>
    public static string PriceOf(int priceId)
    {
        var row = Data.Find<PriceDefine>(priceId);
        if (row == null)
            Log.Error($"price表数据获取异常，ID:{priceId}");
        if (row != null && TessivPayment.shareInstance().GetGameItem(ProductOf(row))?.getShopCurrencyPrice() is { Length: > 0 } price)
            return price;

        Notify(CmdConstant.GetPriceError);
        return "-";
    }

    /// <param name="text">A product's id, which is replaced by its price.</param>
    public static bool TryGetPrice(ref string text)
    {
        if (TessivPayment.shareInstance().GetGameItem(text) is not { } item)
            return false;

        text = item.getShopCurrencyPrice();
        return true;
    }

    /// <summary>Buys the product of a row of <see cref="PriceDefine"/>, if there is one.</summary>
    public void Buy(int priceId)
    {
        if (Data.Find<PriceDefine>(priceId) is { } row)
            Buy(ProductOf(row), row.price);
    }

    /// <param name="price">In dollars; reported if the store does not know the product.</param>
    public void Buy(string pcid, string price)
    {
        if (m_unsettled.TryGetValue(pcid, out var deadline) && deadline >= ServerNow)
        {
            Alert.CreateAlert(StillProcessingText).SetRightButton().Show();
            return;
        }

        m_unsettled.Remove(pcid);
        var sdk = TessivSDK.shareInstance();
        var payload = new TessivPaymentPayload(sdk.getCharID(), (int)sdk.getServerID());
        payload.AddParam("RechargeTest", "0");
        Log.Info($"发起购买{pcid}");
        if (!TessivPayment.shareInstance().buyItem(pcid, (error, isCancelled) => OnPurchaseEnded(pcid, price, error, isCancelled), payload))
        {
            Log.Info("发起购买-SDK未工作");
            Tip.CreateTip(StoreUnavailableText).Show();
            return;
        }

        m_unsettled[pcid] = ServerNow + Data.Config.rechargeSaleLimitCD;
        Track(EnumEventTracking.initiated_checkout);
    }

    /// <summary>The server has reported the entry as bought, so its product can be bought again.</summary>
    public void OnReported(RechargeMallData entry)
    {
        var id = (int)entry.GoodsId;
        var priceId = entry.MallType switch
        {
            KRechargeMallTypeLimitedTime => Data.Find<RechargeLimitTimeBagDefine>(id)?.price,
            KRechargeMallTypeFirst => Data.Find<RechargeFirstDefine>(id)?.price,
            KRechargeMallTypeValuable => Data.Find<RechargeSaleDefine>(id)?.price,
            KRechargeMallTypeDaily => Data.Find<RechargeDailySpecialDefine>(id)?.price,
            KRechargeMallTypeCitySupply => Data.Find<RechargeSupplyDefine>(id)?.price,
            KRechargeMallTypeGrowthFund => Data.Config.rechargeFundPrice,
            KRechargeMallTypeGem => Data.Find<RechargeGemMallDefine>(id)?.price,
            _ => null,
        };
        if (priceId != null && Data.Find<PriceDefine>(priceId.Value) is { } price)
            m_unsettled.Remove(ProductOf(price));
    }

    public void Clear() => m_unsettled.Clear();

    private static string ProductOf(PriceDefine price) => price.recharge_id.ToString(CultureInfo.InvariantCulture);

    private static void Track(EnumEventTracking kind, string value = "") =>
        Notify(CmdConstant.EventTracking, new EventTrackingData(kind, value));

    private static void TrackPurchase(string pcid, string nominalPrice)
    {
        var (price, currency, amount) = TessivPayment.shareInstance().GetGameItem(pcid) is { } item
            ? (item.getShopPrice(), item.getShopCurrencyCode(), item.getPriceAmountMicros())
            : (nominalPrice, "USD", "0");
        Track(EnumEventTracking.Purchases, $"{currency}|{price}");
        Track(EnumEventTracking.PurchasesID, pcid);
        if (!int.TryParse(pcid, CultureInfo.InvariantCulture, out var product))
            return;

        Log.Info($"发起购买-成功{product}");
        var rows = Data.All<PriceDefine>().Where(row => row.recharge_id == product).ToList();
        if (rows.Exists(row => row.recharge_type == (int)RechargeType.KRechargeTypeGem))
            Track(EnumEventTracking.earn_virtual_currency, $"{currency}|{amount}");
        if (Array.FindIndex(s_tiers, tier => rows.Exists(row => row.price == tier.Price)) is >= 0 and var lowest)
            Track(s_tiers[lowest].Event);
    }

    /// <summary>A paid product stays blocked until the server has reported it.</summary>
    private void OnPurchaseEnded(string pcid, string price, TessivException error, bool isCancelled)
    {
        if (!isCancelled && error.isNone())
        {
            TrackPurchase(pcid, price);
            return;
        }

        m_unsettled.Remove(pcid);
        Log.Info(isCancelled ? "发起购买-用户取消" : error.ToString());
        Tip.CreateTip(isCancelled ? CancelledText
            : error.getCode() == TessivSDKConstant.ErrorCode.NotAvailable ? NotHereText : FailedText).Show();
    }
}
