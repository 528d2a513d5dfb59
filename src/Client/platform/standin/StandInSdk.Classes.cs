namespace Client;

// The names under which the wrappers find the stand-in's classes.
public sealed partial class StandInSdk
{
    private static readonly Dictionary<string, Type> s_enums = new()
    {
        ["com.tessiv.sdk.TessivSDKConstant$TessivIDC"] = typeof(TessivIDC),
        ["com.tessiv.sdk.TessivSDKConstant$TessivFamily"] = typeof(TessivFamily),
        ["com.tessiv.sdk.TessivSDKConstant$PaymentType"] = typeof(PaymentType),
        ["com.tessiv.sdk.payment.bean.TessivCurrency$Currency"] = typeof(TessivSDKConstant.Currency),
        ["com.tessiv.sdk.eventcollection.bean.TessivEventEscalation"] = typeof(TessivEventEscalation),
        ["com.tessiv.sdk.account.tessivpassport.bean.TessivPassportLoginBehavior"] = typeof(PassportBehavior),
    };

    private readonly Dictionary<string, ISdkObject> m_classes;

    private enum PassportBehavior
    {
        TessivPassportLoginBehaviorBrowser,
    }

    internal static SdkConstant FindConstant(string className, string name) =>
        Array.IndexOf(Enum.GetNames(s_enums[className]), name) is >= 0 and var ordinal
            ? new SdkConstant(name, ordinal)
            : throw new MissingFieldException(className, name);

    internal ISdkObject FindClass(string className) =>
        m_classes.GetValueOrDefault(className) ?? throw new TypeLoadException($"The SDK has no class {className}.");

    internal ISdkObject Create(string className, object?[] arguments) => (className, arguments) switch
    {
        ("java.util.ArrayList", []) => new SdkList(),
        ("java.util.HashMap", []) => new SdkMap(),
        ("com.tessiv.sdk.TessivConfigurationProvider", { Length: 5 }) => new SdkConfiguration(),
        ("com.tessiv.sdk.bean.TessivCharacter", []) => new SdkCharacter(),
        ("com.tessiv.sdk.bean.TessivServerInfo", []) => new SdkServerInfo(),
        ("com.tessiv.sdk.account.bean.TessivThirdPartyAuthorizationProfile", []) => new SdkAuthorization(),
        ("com.tessiv.sdk.agreementsigning.TessivAgreementSigning", []) => new StandInAgreements(this),
        ("com.tessiv.sdk.apprating.TessivAppRatingFeedback", [int score, string type, string text]) => new SdkFeedback(score, type, text),
        ("com.tessiv.sdk.payment.TessivPayment", [_, SdkConstant, string, string userId, bool]) => new StandInPayment(this, userId),
        ("com.tessiv.sdk.payment.bean.TessivPaymentPayload", [string character, int server]) => new SdkPayload(character, server),
        ("com.tessiv.sdk.translate.TessivTranslator", [SdkConstant, string, string from, string to]) =>
            new StandInTranslator(this, from, to),
        ("com.tessiv.sdk.translate.TessivTranslationSource", [string text]) => new SdkTranslationSource(null, text),
        ("com.tessiv.sdk.translate.TessivTranslationNamedSource", [string name, string text]) => new SdkTranslationSource(name, text),
        ("com.tessiv.android.core.model.PalvoSDKParams", []) => new SdkPortalParams(),
        _ => throw new MissingMethodException($"The SDK has no class {className} that takes these {arguments.Length} arguments."),
    };

    // One object answers both the static calls of a class and those of its shared instance.
    private Dictionary<string, ISdkObject> CreateClasses()
    {
        var core = new StandInCore(this);
        var device = new StandInDevice(this);
        var push = new StandInPush();
        return new Dictionary<string, ISdkObject>
        {
            ["engine.Player"] = Activity,
            ["android.support.v4.app.ActivityCompat"] = Activity,
            ["com.game.androidplugin.PermissionActivity"] = Activity,
            ["com.game.androidplugin.TessivSDKUtils"] = device,
            ["com.game.androidplugin.EventCollectionHelper"] = Outside,
            ["com.game.androidplugin.FirebaseMessagingService"] = push,
            ["com.game.androidplugin.ScreenShotListenManager"] = Screenshots,
            ["com.tessiv.util.DeviceUtil"] = device,
            ["com.tessiv.sdk.TessivSDK"] = core,
            ["com.tessiv.sdk.TessivSDKFundamental"] = core,
            ["com.tessiv.sdk.TessivURLBundle"] = new StandInUrls(this),
            ["com.tessiv.sdk.account.TessivLogin"] = Accounts,
            ["com.tessiv.sdk.account.TessivSession"] = Accounts,
            ["com.tessiv.sdk.accountmanagementguideline.TessivAccountManagementGuideline"] = new StandInGuideline(this),
            ["com.tessiv.sdk.payment.configure.TessivPaymentConfigure"] = PaymentConfiguration,
            ["com.tessiv.sdk.push.TessivFCMPushNotification"] = push,
            ["com.tessiv.sdk.push.TessivMessageMarker"] = push,
            ["com.tessiv.android.PalvoSDK"] = new StandInPortal(),
        };
    }
}

/// <summary>A class of the stand-in that is its own shared instance.</summary>
public abstract class StandInService : ISdkObject
{
    public ISdkObject SharedInstance => this;
}
