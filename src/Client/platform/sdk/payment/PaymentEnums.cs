namespace Client;

/// <summary>The stores that the SDK can sell through.</summary>
public enum PaymentType
{
    GOOGLE_PLAY,
    BAZAAR,
    SAMSUNG,
    HUAWEI,
    TSTORE,
    AMAZON,
}

/// <summary>Cash is paid for once, coin is subscribed to.</summary>
public enum TessivGameItemType
{
    TessivGameItemTypeCash = 1,
    TessivGameItemTypeCoin = 2,
}

/// <summary>How the store marks an item.</summary>
public enum TessivGameItemFlag
{
    TessivGameItemFlagNormal = 1,
    TessivGameItemFlagDiscounted = 2,
    TessivGameItemFlagHot = 3,
    TessivGameItemFlagNew = 4,
}

/// <summary>Why the platform sells nothing to this player.</summary>
public enum TessivPaymentPurchaseLimitation
{
    TessivPaymentPurchaseLimitationNone,
    TessivPaymentPurchaseLimitationUser,
    TessivPaymentPurchaseLimitationDevice,
    TessivPaymentPurchaseLimitationBoth,
    TessivPaymentPurchaseLimitationRunOutOfQuota,
}

/// <summary>The catalogues of the payment service.</summary>
public static class ProductsChannel
{
    public const string Android = "android";
    public const string Samsung = "samsung";
    public const string Huawei = "huawei";
}
