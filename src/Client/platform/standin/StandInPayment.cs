using System.Globalization;
using Failure = Client.TessivPayment.TessivPurchaseFailureType;

namespace Client;

/// <summary>A store that lists the price table and takes no money. <see cref="StandInSdk.Purchased"/> grants what is bought.</summary>
internal sealed class StandInPayment(StandInSdk sdk, string userId) : ISdkObject
{
    private const int TitleText = 1975001, QuestionText = 1975002, BuyText = 1975003, LostText = 1906072;

    private const double SecondsToRetry = 10;

    /// <summary>The orders whose end the player has heard, and the file has not: whether the goods were granted.</summary>
    private readonly Dictionary<long, bool> m_ended = [];

    private SdkListener? m_listener;
    private List<Item> m_items = [];

    public int PurchaseLimit => (int)sdk.Switches.PurchaseLimit;

    public void Initialize(SdkListener listener)
    {
        m_listener = listener;
        sdk.Acknowledge(SdkRequest.PreparePayment, listener, "onTessivPurchasePreparingFinished", FinishOpenOrders);
    }

    public void Destroy() => m_listener = null;

    public void LoadItems(string channel, SdkListener listener) =>
        sdk.Answer(SdkRequest.LoadItems, listener, "onPaymentItemsLoadFinished", () =>
        {
            m_items = [.. sdk.Prices().DistinctBy(row => row.recharge_id).Select(Describe)];
            SdkList list = [.. m_items];
            return list;
        });

    public void SubscribeTo(string itemId, SdkPayload payload) => Pay(itemId, payload);

    public void Pay(string itemId, SdkPayload payload)
    {
        m_listener?.Receive("onTessivPurchaseStartingFinished", [null]);
        if (sdk.Switches.BuysUnasked || sdk.Purchased == null || Find(itemId) is not { } item)
        {
            Finish(itemId, payload, isAgreed: true);
            return;
        }

        Alert.CreateAlert(Text(QuestionText, item.Title, $"${item.Purchase.FormattedPrice}"), Text(TitleText))
            .SetLeftButton(() => Finish(itemId, payload, isAgreed: true), Text(BuyText))
            .SetRightButton(() => Finish(itemId, payload, isAgreed: false), Alert.DefaultLeftText())
            .SetReverseButton()
            .SetBackAction(() => Finish(itemId, payload, isAgreed: false))
            .Show();
    }

    /// <summary>This store starts no activity, so no result is its own.</summary>
    public bool OnActivityResult(int requestCode, int resultCode, ISdkObject? intent) => false;

    private Item? Find(string itemId) => m_items.Find(item => $"{item.Id.IntValue}" == itemId);

    private void Finish(string itemId, SdkPayload payload, bool isAgreed)
    {
        var (error, item) = isAgreed
            ? sdk.Serve(SdkRequest.Purchase, () => Grant(itemId, payload))
            : (new SdkError(TessivSDKConstant.ErrorCode.Cancelled, "The player has declined."), null);
        if (item != null)
        {
            m_listener?.Receive("onTessivPurchaseFinished", null, payload, new GatewayResult(item));
            return;
        }

        // A purchase without goods is never reported as a success, whatever the switches say.
        error ??= SdkError.NotAvailable;
        var failure = error.Code switch
        {
            TessivSDKConstant.ErrorCode.Cancelled => Failure.IAB_CANCELED,
            TessivSDKConstant.ErrorCode.NotAvailable => Failure.IAB_SETUP,
            _ => Failure.IAB_PURCHASE,
        };
        m_listener?.Receive("onTessivPurchaseFailed", error, SdkConstant.Of(failure), null);
    }

    private Item Describe(PriceDefine row)
    {
        var dollars = decimal.TryParse(row.price, CultureInfo.InvariantCulture, out var parsed) ? parsed : 0;
        var price = new Price(dollars, sdk.PaymentConfiguration.GetThirdPlatormPrice);
        return new Item(new SdkNumber(row.recharge_id), Text(row.l_nameID), price);
    }

    private Item Grant(string itemId, SdkPayload payload)
    {
        if (sdk.Purchased is not { } gateway)
            throw new SdkRefusal(SdkError.NotAvailable);
        if (sdk.Accounts.CurrentAccount.Id != userId)
            throw new SdkRefusal(SdkError.NoSession);
        if (Find(itemId) is not { } item || !long.TryParse(payload.CharacterId, out var player))
            throw new SdkRefusal(SdkError.InvalidInput);

        // Written first: a disk that fails must stop the purchase before the goods are given, not after.
        var purchase = new StoredPurchase(item.Id.IntValue, player, Time.Clock.GetUtcNow(), Random.Shared.NextInt64(1, long.MaxValue));
        sdk.Accounts.ChangeCurrent(account => account.Purchases.Add(purchase));
        var isGranted = gateway(purchase.OpenOrder, player, purchase.Product);
        m_ended[purchase.OpenOrder] = isGranted;
        CloseEnded();
        return isGranted ? item : throw new SdkRefusal(SdkError.InvalidInput);
    }

    /// <summary>
    /// Asks what has become of the orders that were left open, since the game was killed or the disk was full. What was not granted then is
    /// not granted now, as the player may have been told so, and is not paid for.
    /// </summary>
    private void FinishOpenOrders()
    {
        foreach (var purchase in sdk.Accounts.CurrentAccount.Purchases.FindAll(purchase => purchase is { OpenOrder: not 0 }))
        {
            if (sdk.IsDelivered?.Invoke(purchase.OpenOrder) is { } isGranted)
                m_ended[purchase.OpenOrder] = isGranted;
        }

        if (m_ended.ContainsValue(false))
            TessivSDKUtils.shareInstance().ShowMsgBox(Text(LostText), Alert.DefaultTitle(), Alert.DefaultRightText());
        CloseEnded();
    }

    /// <summary>On a full disk they stay open until there is room. An order that is open at the next start is asked for again.</summary>
    private void CloseEnded()
    {
        if (m_ended.Count == 0 || sdk.Accounts.CurrentSession?.TessivId != userId)
            return;

        try
        {
            sdk.Accounts.ChangeCurrent(account => account.Purchases =
            [
                .. from purchase in account.Purchases
                   let isGranted = m_ended.TryGetValue(purchase.OpenOrder, out var granted) ? granted : (bool?)null
                   where isGranted != false
                   select isGranted == true ? purchase with { OpenOrder = 0 } : purchase,
            ]);
            m_ended.Clear();
        }
        catch (SdkRefusal)
        {
            Timer.Start(SecondsToRetry, CloseEnded);
        }
    }

    /// <summary>The switches of the payment service.</summary>
    internal sealed class Configuration : StandInService
    {
        public bool GetThirdPlatormPrice { get; set; }
    }

    private sealed record GatewayResult(Item Item) : ISdkObject;

    private sealed record Item(SdkNumber Id, string Title, Price Purchase) : ISdkObject
    {
        public SdkNumber Point => new(0);

        public SdkNumber FreePoint => new(0);

        public int Type => (int)TessivGameItemType.TessivGameItemTypeCash;

        public int Flag => (int)TessivGameItemFlag.TessivGameItemFlagNormal;

        public double CreditRate => 1;
    }

    // There are no exchange rates here: whichever currency is asked for, the price stays in dollars and says so.
    private sealed class Price(decimal dollars, bool hasStorePrice) : ISdkObject
    {
        public SdkConstant? Currency { get; set; }

        public string CurrencyDisplay => "USD";

        public string FormattedPrice => dollars.ToString("0.00", CultureInfo.InvariantCulture);

        public long GooglePlayPriceAmountMicros => hasStorePrice ? (long)(dollars * 1_000_000) : 0;

        public string? ThirdPlatformCurrencyPrice => hasStorePrice ? $"${FormattedPrice}" : null;

        public string? ThirdPlatformPriceCurrencyCode => hasStorePrice ? CurrencyDisplay : null;
    }
}
