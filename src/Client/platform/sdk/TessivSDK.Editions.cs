namespace Client;

// The platform knows each language edition as a game of its own, with its id, its key and its login types.
public sealed partial class TessivSDK
{
    public const string GameIdKey = "TessivGameID";

    private TessivGameConfig? m_gameConfig;
    private List<string>? m_supportTypes;

    /// <summary>Null while the resource is missing or malformed; it is then read again each time.</summary>
    public TessivGameConfig? gameConfig
    {
        get => m_gameConfig ??= SdkJson.ReadResource<TessivGameConfig>(nameof(TessivGameConfig));
        internal set => m_gameConfig = value;
    }

    public List<TessivGameConfig.GamesItem> gameItems => gameConfig?.Android ?? [];

    /// <summary>The platform names of the login types of the chosen edition.</summary>
    public List<string> supportTypes
    {
        get => m_supportTypes ??=
        [
            ThirdAccountPlatformType.GUEST, ThirdAccountPlatformType.FACEBOOK,
            ThirdAccountPlatformType.TESSIVACCOUNT, ThirdAccountPlatformType.GOOGLE_PLAY,
        ];
        set => m_supportTypes = value;
    }

    public bool IsSupportType(TessivLoginType type) => type switch
    {
        TessivLoginType.GOOGLE_PLAY => supportTypes.Contains(ThirdAccountPlatformType.GOOGLE_PLAY),
        TessivLoginType.GAMECENTER => supportTypes.Contains(ThirdAccountPlatformType.GAMECENTER),
        _ => true,
    };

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

        Preferences.SetString(GameIdKey, gameId);
        loadParamFromConfig();
    }

    /// <summary>Hands the SDK the stored edition, or else that of the device's language. False if there is none.</summary>
    public bool loadParamFromConfig()
    {
        var stored = Preferences.GetString(GameIdKey);
        Log.Info($"loadParamFromConfig:{stored}");
        var edition = gameItems.Find(item => stored.Length > 0 && item.GameId == stored) ?? EditionOfDevice();
        if (edition == null || gameConfig is not { } config)
            return false;

        if (edition.GameId != stored)
            Preferences.SetString(GameIdKey, edition.GameId);
        var provider = CreateProvider(config, edition);
        setUMSTransportSecurityEnabled(config.UMSTransportSecurityEnabled);
        setConfigurationProvider(provider);
        m_supportTypes = edition.SupportLoginTypes;
        TessivPayment.shareInstance().useLecagyPayment = config.PaymentLegacy;
        return true;
    }

    public void setUMSTransportSecurityEnabled(bool enabled) => m_tessivSDKFunObject.Call("setUMSTransportSecurityEnabled", enabled);

    public void setConfigurationProvider(TessivConfigurationProvider provider) =>
        m_sDKCoreObject.Call("setConfigurationProvider", provider.GetObject());

    // The shipped resource holds no keys: an installation puts them into its settings.
    private static TessivConfigurationProvider CreateProvider(TessivGameConfig config, TessivGameConfig.GamesItem edition)
    {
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

    private TessivGameConfig.GamesItem? EditionOfDevice() =>
        EditionOf(Device.Language) ?? gameItems.Find(item => item.Language == gameConfig!.DefaultLanguage);
}
