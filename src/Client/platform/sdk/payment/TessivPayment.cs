/*
 * Wraps the SDK's payment object for the logged-in user and keeps the list of items it reports.
 * initialize builds a new SDK object; its preparing result sets m_paymentReady and starts
 * loadItems, whose answers replace m_tessivGameItems and reach the load listener. buyItem then
 * starts a purchase, whose outcome comes back through the purchase listener to m_buyCallBack. The
 * SDK calls these listeners on its own thread, so the game's callbacks go through RunInMainThread,
 * and the list and the ready flag are volatile. initialize has to come before loading or buying.
 */
namespace Client;

/// <summary>The store: prepared anew for each user who logs in, it lists the items and sells them.</summary>
public sealed class TessivPayment : TessivObject
{
    private const string ClassName = "com.tessiv.sdk.payment.TessivPayment";

    // The SDK's thread replaces the list; it is never changed in place.
    private volatile List<TessivGameItem> m_tessivGameItems = [];
    /// <summary>
    /// True only after a preparation without error that came while the list was empty. buyItem
    /// refuses while it is false, even if items are already listed.
    /// </summary>
    private volatile bool m_paymentReady;
    private OnItemBuy? m_buyCallBack;
    private OnItemLoad? m_itemLoadCallBack;

    private TessivPayment()
    {
    }

    public delegate void OnItemLoad(List<TessivGameItem> gameItems);

    public delegate void OnItemBuy(TessivException ex, bool bIsUserCancle);

    /// <summary>Where a purchase failed.</summary>
    public enum TessivPurchaseFailureType
    {
        IAB_SETUP,
        IAB_PURCHASE,
        Tessiv_GATEWAY,
        IAB_CANCELED,
    }

    /// <summary>
    /// Read by initialize when it builds the SDK object, so a change takes effect at the next
    /// initialize.
    /// </summary>
    public bool useLecagyPayment { get; set; }

    public static TessivPayment shareInstance() => SdkBridge.Shared(() => new TessivPayment());

    public void initialize(OnItemLoad? listener)
    {
        mObject.Call("destroy");
        m_paymentReady = false;
        // The emptied list lets the next preparing result through. With the last user's items
        // still in it, onTessivPurchasePreparingFinished would return early and m_paymentReady
        // would stay false.
        m_tessivGameItems = [];
        var store = EnumToObject(nameof(PaymentType.GOOGLE_PLAY), "com.tessiv.sdk.TessivSDKConstant$PaymentType");
        var gameId = TessivSDK.shareInstance().getGameId();
        var userId = TessivSession.currentSession.getTessivId();
        mObject = SdkBridge.New(ClassName, ActivityBridge.currentActivity, store, gameId, userId, useLecagyPayment);
        // The new object and the listener are both in place before the SDK starts, since its
        // preparing result calls loadItems on mObject.
        m_itemLoadCallBack = listener;
        mObject.Call("initialize", new TessivPurchaseListener(this));
    }

    /// <param name="getThirdPlatormPrice">Whether the store's own prices are fetched too.</param>
    public void loadItems(bool getThirdPlatormPrice)
    {
        // The price flag goes to a shared configuration and not with the load call itself, so it
        // has to be set first.
        SdkBridge.Class("com.tessiv.sdk.payment.configure.TessivPaymentConfigure").Call<ISdkObject>("sharedInstance")
            .Call("setGetThirdPlatormPrice", getThirdPlatormPrice);
        mObject.Call("loadItems", ProductsChannel.Android, new TessivPaymentItemsListener(OnItemsLoaded));
    }

    public TessivPaymentPurchaseLimitation getPurchaseLimit() => (TessivPaymentPurchaseLimitation)mObject.Call<int>("getPurchaseLimit");

    public List<TessivGameItem> GetTessivGameItems() => m_tessivGameItems;

    public TessivGameItem? GetGameItem(string pcId) => m_tessivGameItems.Find(item => item.getId() == pcId);

    /// <summary>
    /// An id that is not in the loaded list gives false and leaves the earlier listener in place,
    /// unlike the overload below, which stores the new one before its checks.
    /// </summary>
    public bool buyItem(string pcId, OnItemBuy? listener, TessivPaymentPayload? payload = null) =>
        GetGameItem(pcId) is { } item && buyItem(item, listener, payload);

    /// <summary>True if a purchase was started. The latest listener gets the next outcome, even if its own purchase was refused.</summary>
    public bool buyItem(TessivGameItem item, OnItemBuy? listener, TessivPaymentPayload? payload = null)
    {
        var limit = getPurchaseLimit();
        Log.Info(limit.ToString());
        m_buyCallBack = listener;
        if (!m_paymentReady)
            return false;
        if (limit != TessivPaymentPurchaseLimitation.TessivPaymentPurchaseLimitationNone)
        {
            Log.Error($"buyProduce failure:{limit}");
            return false;
        }

        var sdk = TessivSDK.shareInstance();
        payload ??= new TessivPaymentPayload(sdk.getCharID(), (int)sdk.getServerID());
        var method = item.getType() == TessivGameItemType.TessivGameItemTypeCoin ? "subscribeTo" : "pay";
        mObject.Call(method, item.getId(), payload.GetObject());
        return true;
    }

    private static void onTessivPurchaseStartingFinished(TessivException ex)
    {
        if (ex.isOccurred())
            Log.Error($"onTessivPurchaseStartingFinished error: {ex.getCode()}");
    }

    private void onTessivPurchasePreparingFinished(TessivException ex)
    {
        // A result that comes while items are listed changes neither the ready flag nor the list.
        if (m_tessivGameItems.Count > 0)
            return;

        m_paymentReady = !ex.isOccurred();
        if (m_paymentReady)
        {
            Log.Info("onTessivPurchasePreparingFinished Successed");
            loadItems(true);
            return;
        }

        // The items are still requested after a failed preparation, only without the store's
        // prices; buyItem goes on refusing them because m_paymentReady is false.
        loadItems(false);
        Log.Error($"onTessivPurchasePreparingFinished error: {ex.getCode()}");
        Log.Error("Initialization failed, cannot purchase");
    }

    private void onTessivPurchaseFinished(TessivException ex, Purchase purchase, TessivPaymentGatewayResult result)
    {
        if (m_buyCallBack != null)
            TessivSDK.RunInMainThread(() => m_buyCallBack?.Invoke(ex, false));
    }

    private void onTessivPurchaseFailed(TessivException ex, TessivPurchaseFailureType type, Purchase purchase)
    {
        Log.Error(type switch
        {
            TessivPurchaseFailureType.IAB_PURCHASE => "Failed to make a purchase",
            TessivPurchaseFailureType.Tessiv_GATEWAY =>
                "Succeeded to make a purchase, but failed on the communication with Tessiv Payment Gateway",
            TessivPurchaseFailureType.IAB_CANCELED => "User cancels the purchase",
            _ => "unknow",
        });
        // The flag tells a player's own cancel from an error: IAB_CANCELED gives true, while
        // IAB_PURCHASE or IAB_SETUP gives false.
        TessivSDK.RunInMainThread(() => m_buyCallBack?.Invoke(ex, type == TessivPurchaseFailureType.IAB_CANCELED));
    }

    private void OnItemsLoaded(ISdkObject? list)
    {
        if (list == null)
            Log.Error("onLoadCachePaymentItemsFinished null");
        // The new list is complete before the field is swapped, so a reader on another thread sees
        // either the old list or the whole new one.
        var items = Elements(list).Select(item => new TessivGameItem(item)).ToList();
        m_tessivGameItems = items;
        TessivSDK.RunInMainThread(() => m_itemLoadCallBack?.Invoke(items));
    }

    /// <summary>One purchase as the SDK reports it.</summary>
    public sealed class Purchase(ISdkObject? handle)
    {
        public ISdkObject? javaObject { get; set; } = handle;
    }

    /// <summary>What the payment gateway delivered.</summary>
    public sealed class TessivPaymentGatewayResult(ISdkObject? handle) : TessivObject(handle)
    {
        public TessivGameItem getItem() => new(CallObject("getItem"));
    }

    private sealed class TessivPurchaseListener(TessivPayment payment) : SdkListener(
        $"{ClassName}$TessivPurchaseListener",
        ("onTessivPurchasePreparingFinished", payment.onTessivPurchasePreparingFinished),
        ("onTessivPurchaseStartingFinished", onTessivPurchaseStartingFinished),
        ("onTessivSubscriptionShouldMakeRecurringPaymentsInstead", null),
        ("onTessivPurchaseFinished", payment.onTessivPurchaseFinished),
        ("onTessivPurchaseFailed", payment.onTessivPurchaseFailed))
    {
        protected override bool IsDirect => true;
    }

    /// <summary>
    /// Both load methods lead to OnItemsLoaded, the first without its exception. If both arrive for
    /// one load, the list is replaced twice and the load listener is called twice.
    /// </summary>
    private sealed class TessivPaymentItemsListener(Action<ISdkObject?> onLoaded) : SdkListener(
        $"{ClassName}$TessivPaymentItemsListener",
        ("onPaymentItemsLoadFinished", (TessivException _, ISdkObject? list) => onLoaded(list)),
        ("onLoadCachePaymentItemsFinished", onLoaded))
    {
        protected override bool IsDirect => true;
    }
}
