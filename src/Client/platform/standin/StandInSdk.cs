namespace Client;

/// <summary>
/// Plays the platform SDK inside the process, behind <see cref="SdkBridge"/>. It reaches no network: what it knows is in the player's
/// data folder, and what only a phone has is "not available". It answers every request once, on the calling thread.
/// </summary>
public sealed class StandInSdk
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

    private StandInSdk()
    {
        Store = new StandInStore(Path.Combine(AppFolders.Persistent, "platform"));
        Outside = new StandInOutside(this);
        Accounts = new StandInAccounts(this);
        Activity = new StandInActivity();
        Prompt = new PassportPrompt(this);
        m_classes = CreateClasses();
    }

    private enum PassportBehavior
    {
        TessivPassportLoginBehaviorBrowser,
    }

    /// <summary>Made on first use, and again after the engine was reset.</summary>
    public static StandInSdk Current => SdkBridge.Shared(() => new StandInSdk());

    public StandInSwitches Switches
    {
        get => field ??= new StandInSwitches();
        set;
    }

    /// <summary>
    /// The payment gateway: grants, for an order (first), to the player (second) the product (third), and says whether he has it. Only a server
    /// in this process can be one. Without it every purchase is "not available".
    /// </summary>
    public Func<long, long, int, bool>? Purchased { get; set; }

    /// <summary>Whether the gateway has granted what was ordered under this number; null if it cannot tell yet.</summary>
    public Func<long, bool?>? IsDelivered { get; set; }

    public StandInOutside Outside { get; }

    internal Func<List<PriceDefine>> Prices { get; set; } = () => CoreUtils.dataService.QueryRecords<PriceDefine>();

    internal StandInStore Store { get; }

    internal StandInAccounts Accounts { get; }

    internal StandInActivity Activity { get; }

    internal StandInScreenshots Screenshots { get; } = new();

    internal PassportPrompt Prompt { get; }

    internal StandInPayment.Configuration PaymentConfiguration { get; } = new();

    internal SdkConfiguration? Configuration { get; set; }

    internal static SdkConstant FindConstant(string className, string name) =>
        Array.IndexOf(Enum.GetNames(s_enums[className]), name) is >= 0 and var ordinal
            ? new SdkConstant(name, ordinal)
            : throw new MissingFieldException(className, name);

    /// <summary>Ends the stored session as the service does after a long absence. The game hears of it with its next request.</summary>
    public void ExpireSession() => Accounts.InvalidateCurrentSession();

    /// <summary>Whether this installation has used the account, and its key is this one. Any thread may ask.</summary>
    public bool HasAccount(ulong id, string accessKey) => Store.HasAccount($"{id}", accessKey);

    /// <summary>Does the work of a request and turns whatever stops it into the error of the answer.</summary>
    internal (SdkError? Error, T? Result) Serve<T>(SdkRequest request, Func<T?> work) where T : class
    {
        if (Switches.Failures.TryGetValue(request, out var code))
            return (new SdkError(code, $"{request} failed"), null);
        if (Switches.EmptyAnswers.Contains(request))
            return (null, null);

        try
        {
            return (null, work());
        }
        catch (SdkRefusal refusal)
        {
            return (refusal.Error, null);
        }
    }

    /// <summary>Serves a request whose listener takes the error and the result.</summary>
    internal void Answer(SdkRequest request, SdkListener listener, string method, Func<object?> work)
    {
        var (error, result) = Serve(request, work);
        listener.Receive(method, error, result);
    }

    /// <summary>Serves a request whose listener takes only the error.</summary>
    internal void Acknowledge(SdkRequest request, SdkListener listener, string method, Action work)
    {
        var (error, _) = Serve<object>(request, () =>
        {
            work();
            return null;
        });
        listener.Receive(method, error);
    }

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
