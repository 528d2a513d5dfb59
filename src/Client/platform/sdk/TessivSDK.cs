/*
 * Wraps two objects of the platform SDK in one component, which shareInstance creates on demand.
 * An edition is chosen through ChangeGame, which stores its id and calls loadParamFromConfig; that
 * method builds a configuration provider and hands it to the SDK. The method initialize fetches
 * the app configuration and keeps it in appConfig for everyone. The character setters only fill
 * m_gameDelegate, whose methods build fresh SDK objects from those fields when asked. Results of
 * platform activities arrive through the listener set in OnCreate, and those of purchases go on to
 * the payment object.
 */
namespace Client;

/// <summary>
/// The game's way into the platform SDK: initialisation, the current character, and the queue that all answers take. The platform knows
/// each language edition as a game of its own, with its id, its key and its login types.
/// </summary>
public sealed class TessivSDK : Component
{
    /// <summary>
    /// The request code by which onActivityResult tells purchase results from others.
    /// </summary>
    public const int PURCHASE_QUEST_CODE = 53714;
    /// <summary>
    /// The preference that keeps the chosen edition's id from one run to the next.
    /// </summary>
    public const string GameIdKey = "TessivGameID";

    private static TessivSDK? s_instance;

    private readonly ISdkObject? m_sDKCoreObject = SdkBridge.Class("com.tessiv.sdk.TessivSDK").Call<ISdkObject>("sdkCore");
    private readonly ISdkObject? m_tessivSDKFunObject =
        SdkBridge.Class("com.tessiv.sdk.TessivSDKFundamental").Call<ISdkObject>("sharedInstance");
    /// <summary>
    /// One delegate for the component's whole life: the setters below change its fields, and never
    /// replace it.
    /// </summary>
    private readonly TessivGameDelegate m_gameDelegate = new();
    private TessivAppConfig? m_appConfig;

    private TessivGameConfig? m_gameConfig;
    /// <summary>
    /// Null until loadParamFromConfig or the setter fills it; the getter then puts its default list
    /// here.
    /// </summary>
    private List<string>? m_supportTypes;

    /// <summary>What the latest initialisation brought; null before it, and after one that failed without a backup.</summary>
    public static TessivAppConfig? appConfig
    {
        // Reading never creates the component, whereas writing does so through shareInstance.
        get => s_instance.OrNull()?.m_appConfig;
        set => shareInstance().m_appConfig = value;
    }

    /// <summary>Null while the resource is missing or malformed; it is then read again each time.</summary>
    public TessivGameConfig? gameConfig
    {
        get => m_gameConfig ??= SdkJson.Read<TessivGameConfig>(ReadResource(nameof(TessivGameConfig)));
        internal set => m_gameConfig = value;
    }

    /// <summary>
    /// Empty rather than null when the configuration or its list is missing, so the searches for an
    /// edition find nothing instead of throwing.
    /// </summary>
    public List<TessivGameConfig.GamesItem> gameItems => gameConfig?.Android ?? [];

    /// <summary>The platform names of the login types of the chosen edition.</summary>
    public List<string> supportTypes
    {
        // Game Center is not in this default, so IsSupportType refuses it until an edition lists
        // it.
        get => m_supportTypes ??=
        [
            ThirdAccountPlatformType.GUEST, ThirdAccountPlatformType.FACEBOOK,
            ThirdAccountPlatformType.TESSIVACCOUNT, ThirdAccountPlatformType.GOOGLE_PLAY,
        ];
        set => m_supportTypes = value;
    }

    public static TessivSDK shareInstance() =>
        s_instance = s_instance.OrNull() ?? new SceneObject(nameof(TessivSDK)) { Persistent = true }.Add<TessivSDK>();

    /// <summary>The text of a JSON file that ships with the game; null if it is missing.</summary>
    internal static string? ReadResource(string name)
    {
        var path = Path.Combine(AppFolders.Content, $"{name}.json");
        return File.Exists(path) ? File.ReadAllText(path) : null;
    }

    /// <summary>From any thread. The actions run in order, one in each frame.</summary>
    public static void RunInMainThread(Action? action)
    {
        // A null action is dropped here and uses up no frame.
        if (action != null)
            MainThread.PostPaced(action);
    }

    /// <summary>Fetches the app configuration. <see cref="appConfig"/> is set before either callback runs.</summary>
    public void initialize(
        string configName,
        Action<TessivPrimaryAppConfig, TessivEasternStandardTime>? onFinished,
        Action<TessivPrimaryAppConfigBackup, TessivEasternStandardTime>? onFailed)
    {
        // The wrappers are what update appConfig. A caller who passes null for one outcome gets no
        // wrapper for it, and appConfig then keeps its former value after that outcome.
        var listener = new TessivSDKInitFinishedListener(onFinished == null ? null : Finish, onFailed == null ? null : Fail);
        m_sDKCoreObject.Call("initialize", configName, listener);

        void Finish(TessivPrimaryAppConfig config, TessivEasternStandardTime time)
        {
            appConfig = config;
            onFinished!(config, time);
        }

        void Fail(TessivPrimaryAppConfigBackup backup, TessivEasternStandardTime time)
        {
            // The backup may wrap nothing, so it is tested before it is read. Without one, the
            // configuration of an earlier initialisation is cleared too.
            appConfig = backup.isNull() ? null : backup.getAppconfig();
            onFailed!(backup, time);
        }
    }

    public void setCharID(string id) => m_gameDelegate.mCharID = id;

    /// <summary>Empty until the player's data has come.</summary>
    public string getCharID() => m_gameDelegate.mCharID ?? "";

    /// <summary>
    /// The SDK may ask for the server on another thread, and a plain 64-bit write can be torn on a
    /// 32-bit device.
    /// </summary>
    public void setServerID(long id) => Volatile.Write(ref m_gameDelegate.mServerID, id);

    public long getServerID() => m_gameDelegate.mServerID;

    public void setCharName(string name) => m_gameDelegate.mCharName = name;

    /// <summary>
    /// Kept as text because the delegate passes it on as text: level 12 becomes "12".
    /// </summary>
    public void setCharLevel(long level) => m_gameDelegate.mCharLevel = $"{level}";

    public void setServerLineID(long lineId) => m_gameDelegate.mLineID = $"{lineId}";

    public TessivGameDelegate getGameDelegate() => m_gameDelegate;

    public string getGameId() => m_sDKCoreObject.Call<string>("getGameId") ?? "";

    public TessivAgreementSigning getAgreementSigning() => new(m_sDKCoreObject.Call<ISdkObject>("getAgreementSigning"));

    public TessivAppRating getAppRating() => new(m_sDKCoreObject.Call<ISdkObject>("getAppRating"));

    /// <summary>
    /// The result is cast without a check, so the values of TessivIDC must agree with those that
    /// ObjectToEnum yields.
    /// </summary>
    public TessivIDC getDataCenter() => (TessivIDC)TessivObject.ObjectToEnum(m_tessivSDKFunObject.Call<ISdkObject>("getDataCenter"));

    public TessivDeviceIdInfo getDeviceRegisterId() => new(m_tessivSDKFunObject.Call<ISdkObject>("getDeviceRegisterId"));

    /// <summary>
    /// Looks only at the guest bindings of the profile. None gives NONE; at least one that names
    /// this device gives BIND_CURRENT_DEVICE; and if all belong to other devices the result is
    /// BIND_NO_CURRENT_DEVICE.
    /// </summary>
    public GuestBindState GetGuestBindState(TessivUserProfile profile)
    {
        var device = getDeviceRegisterId();
        // Made into a list so that counting and searching do not fetch the keys from the profile
        // twice.
        var keys = profile.getBindingProfiles().Where(binding => binding.getTypeEnum() == TessivLoginType.GUEST)
            .Select(binding => binding.getKey()).ToList();
        if (keys.Count == 0)
            return GuestBindState.NONE;
        return keys.Exists(device.IsNamedBy) ? GuestBindState.BIND_CURRENT_DEVICE : GuestBindState.BIND_NO_CURRENT_DEVICE;
    }

    public void ShowNotification(int id, string text, int delaySeconds) => ActivityBridge.ShowNotification(id, text, delaySeconds);

    public void ClearAllNotifications() => ActivityBridge.ClearAllNotifications();

    /// <summary>
    /// Only Google Play and Game Center are looked up in the list; every other type passes, even if
    /// the edition does not name it.
    /// </summary>
    public bool IsSupportType(TessivLoginType type) => type switch
    {
        TessivLoginType.GOOGLE_PLAY => supportTypes.Contains(ThirdAccountPlatformType.GOOGLE_PLAY),
        TessivLoginType.GAMECENTER => supportTypes.Contains(ThirdAccountPlatformType.GAMECENTER),
        _ => true,
    };

    /// <summary>
    /// A language without an edition falls back to the device's edition. If that is missing too,
    /// nothing changes.
    /// </summary>
    public void ChangeGame(int language)
    {
        if ((EditionOf(language) ?? EditionOfDevice()) is { } edition)
            ChangeGame(edition.GameId);
    }

    public void ChangeGame(string gameId)
    {
        Log.Info($"ChangeGame:{gameId}");
        if (gameConfig == null)
            return;

        // The id is stored unchecked. If no edition has it, loadParamFromConfig falls back to the
        // device's edition and overwrites it.
        Preferences.SetString(GameIdKey, gameId);
        loadParamFromConfig();
    }

    /// <summary>Hands the SDK the stored edition, or else that of the device's language. False if there is none.</summary>
    public bool loadParamFromConfig()
    {
        var stored = Preferences.GetString(GameIdKey);
        Log.Info($"loadParamFromConfig:{stored}");
        // The length test keeps an unset preference from matching an edition whose id is empty.
        var edition = gameItems.Find(item => stored.Length > 0 && item.GameId == stored) ?? EditionOfDevice();
        // Nothing has been stored or sent to the SDK at this point, so a false result leaves the
        // former setup in place.
        if (edition == null || gameConfig is not { } config)
            return false;

        // Writes a fallback back, so later runs find it as the stored edition, and a change of the
        // device's language no longer switches the game while the resource still lists that id.
        if (edition.GameId != stored)
            Preferences.SetString(GameIdKey, edition.GameId);
        var provider = CreateProvider(config, edition);
        setUMSTransportSecurityEnabled(config.UMSTransportSecurityEnabled);
        setConfigurationProvider(provider);
        // Replaces the default or the former edition's list, so IsSupportType answers for the new
        // edition from here on.
        m_supportTypes = edition.SupportLoginTypes;
        TessivPayment.shareInstance().useLecagyPayment = config.PaymentLegacy;
        return true;
    }

    public void setUMSTransportSecurityEnabled(bool enabled) => m_tessivSDKFunObject.Call("setUMSTransportSecurityEnabled", enabled);

    public void setConfigurationProvider(TessivConfigurationProvider provider) =>
        m_sDKCoreObject.Call("setConfigurationProvider", provider.GetObject());

    protected override void OnCreate() => ActivityBridge.setActivityListener(onActivityResult, onNewIntent: null);

    private static void onActivityResult(int requestCode, int resultCode, TessivObject intent)
    {
        Log.Info($"onActivityResult:requestCode：{requestCode} resultCode:{resultCode}");
        // Other request codes are logged and go no further.
        if (requestCode == PURCHASE_QUEST_CODE)
            TessivPayment.shareInstance().GetObject().Call("onActivityResult", requestCode, resultCode, intent.GetObject());
    }

    // The shipped resource holds no keys: an installation puts them into its settings.
    private static TessivConfigurationProvider CreateProvider(TessivGameConfig config, TessivGameConfig.GamesItem edition)
    {
        // Settings win over the resource. The secret key is looked up by the edition's id, so each
        // edition can have its own, while one payment key serves all editions and counts as unset
        // when empty.
        var settings = GameSettings.Current;
        var provider = new TessivConfigurationProvider();
        provider.setFamily(config.Family);
        provider.setGameId(edition.GameId);
        provider.setSecretKey(settings.PlatformSecretKeys.GetValueOrDefault(edition.GameId, edition.SecreKey));
        provider.setRegionalCenter(edition.RegionalCenter);
        provider.setDataCenter(edition.DataCenter);
        provider.setPaymentKey(settings.PaymentKey.Length > 0 ? settings.PaymentKey : config.PaymentKey);
        provider.setChinaMainland(config.ChinaMainland);
        provider.setUseExternalStorage(config.UseExternalStorage);
        provider.setSwitchHttps(config.SwitchHttps);
        provider.setPushMessageCustomHandle(config.PushMessageCustomHandle);
        return provider;
    }

    private TessivGameConfig.GamesItem? EditionOf(int language) => gameItems.Find(item => (int)item.Language == language);

    /// <summary>
    /// Tries the device's language, then the configured default, and gives null if neither has an
    /// edition. The configuration cannot be missing inside the search, because the list would then
    /// be empty and the condition would not run.
    /// </summary>
    private TessivGameConfig.GamesItem? EditionOfDevice() =>
        EditionOf(Device.Language) ?? gameItems.Find(item => item.Language == gameConfig!.DefaultLanguage);

    /// <summary>Answers the SDK's questions about the current character and server, on whichever thread it asks.</summary>
    public sealed class TessivGameDelegate : ISdkObject
    {
        /// <summary>
        /// The text fields are null until their setters run, and are handed to the SDK as they are.
        /// </summary>
        internal string? mCharID;
        internal string? mCharName;
        internal string? mCharLevel;
        internal long mServerID;
        internal string? mLineID;

        /// <summary>
        /// Builds a new object at each call, so the SDK gets the values of that moment and must ask
        /// again to see later ones.
        /// </summary>
        public ISdkObject getCharacter()
        {
            var character = SdkBridge.New("com.tessiv.sdk.bean.TessivCharacter");
            character.Call("setCharId", mCharID);
            character.Call("setCharName", mCharName);
            character.Call("setLevel", mCharLevel);
            return character;
        }

        public ISdkObject getServerInfo()
        {
            var server = SdkBridge.New("com.tessiv.sdk.bean.TessivServerInfo");
            server.Call("setLineId", mLineID);
            // The SDK's setter gets an int, so a server id must not exceed 2147483647 to arrive
            // whole.
            server.Call("setServerId", (int)Volatile.Read(ref mServerID));
            return server;
        }
    }

    /// <summary>The ids under which this device is registered.</summary>
    public sealed class TessivDeviceIdInfo(ISdkObject? handle) : TessivObject(handle)
    {
        /// <summary>The advertising id.</summary>
        public string gaid => mObject.Field<string>("gaid") ?? "";

        public string uuid => mObject.Field<string>("uuid") ?? "";

        public string toGuestDeviceId() => CallText("toGuestDeviceId");

        /// <summary>
        /// The advertising id must equal the key, while the uuid need only occur in it: uuid "ab12"
        /// matches key "x-ab12". The length tests matter because every string contains the empty
        /// one, and a device without a uuid would otherwise match every key.
        /// </summary>
        internal bool IsNamedBy(string guestKey) =>
            (gaid.Length > 0 && guestKey == gaid) || (uuid.Length > 0 && guestKey.Contains(uuid, StringComparison.Ordinal));
    }

    /// <summary>
    /// Ties each method name of the SDK's interface to the delegate that answers it. The names must
    /// match the SDK's spelling, including "onFailback".
    /// </summary>
    private sealed class TessivSDKInitFinishedListener(
        Action<TessivPrimaryAppConfig, TessivEasternStandardTime>? onFinished,
        Action<TessivPrimaryAppConfigBackup, TessivEasternStandardTime>? onFailed)
        : SdkListener("com.tessiv.sdk.SDKCore$TessivSDKInitFinishedListener", ("onInitialized", onFinished), ("onFailback", onFailed));
}
