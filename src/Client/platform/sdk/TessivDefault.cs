/*
 * Gathers fixed sample values for the app configuration, the login, e-mail, store items and
 * rating. Nearly all are constants, which the compiler copies into the code that uses them, so an
 * assembly built against an old value keeps it until it is rebuilt.
 */
namespace Client;

/// <summary>Sample values for code that runs without an SDK.</summary>
public static class TessivDefault
{
    public const string AppConfigIP = "127.0.0.1";
    public const string Token = "";
    public const TessivLoginType LoginType = TessivLoginType.GUEST;
    public const long EmailCountDown = 120;
    public const string EmailName = "support@hearthmarch.example";
    public const bool EmailHasBound = false;
    public const TessivCandidateState EmailState = TessivCandidateState.AVALIABLE;
    public const string ExceptionCode = "0";
    public const string GameItemID = "16670";
    public const int GameItemPoint = 1000;
    public const int GameItemFreePoint = 500;
    public const TessivGameItemType GameItemType = TessivGameItemType.TessivGameItemTypeCash;
    public const TessivGameItemFlag GameItemFlag = TessivGameItemFlag.TessivGameItemFlagNew;
    public const double GameItemCreditRate = 0.9;
    public const string CurrencyDisplay = "￥";
    public const string FormattedPrice = "12.00f";
    public const string GoogleplayToken = "notarealcode";
    public const TessivAppRatingMode AppRatingMode = TessivAppRatingMode.Disable;
    public const string getFeedbackWebPageURL = "https://www.hearthmarch.example/";

    /// <summary>
    /// Taken once, when the class is initialised, and the same at every later read; counted in
    /// units of 100 nanoseconds.
    /// </summary>
    public static readonly long AppConfigTime = Time.Clock.GetUtcNow().ToFileTime();

    /// <summary>
    /// Asks the SDK helper again at each read; nothing is kept here.
    /// </summary>
    public static string TessivID => TessivSDKUtils.shareInstance().getGuestDeviceId();
}
