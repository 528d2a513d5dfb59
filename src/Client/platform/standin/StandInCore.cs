/*
 * Delivers the app configuration to the game and keeps a backup of it on disk. Initialize takes
 * the raw text of the switches if there is one, or else their typed configuration completed with
 * the addresses of the settings. A success refreshes the backup, and a failed request is answered
 * from it. ReadServerConfig falls back on the same kind of backup when the installed text cannot
 * be read.
 */
namespace Client;

/// <summary>The SDK's core and fundamentals: the edition, the app configuration and the device's ids.</summary>
internal sealed class StandInCore(StandInSdk sdk) : StandInService
{
    private const string ServerConfig = "server_config";

    public ISdkObject SdkCore => this;

    public string GameId => sdk.Configuration?.GameId ?? "";

    public SdkConstant? DataCenter => sdk.Configuration?.DataCenter;

    public bool UMSTransportSecurityEnabled { get; set; }

    public ISdkObject DeviceRegisterId => new DeviceIds(null, sdk.Store.DeviceId);

    public ISdkObject AgreementSigning => new StandInAgreements(sdk);

    public ISdkObject AppRating => new StandInRating(sdk);

    private static long Now => Time.Clock.GetUtcNow().ToUnixTimeSeconds();

    public void SetConfigurationProvider(SdkConfiguration configuration) => sdk.Configuration = configuration;

    /// <summary>What the operators publish. An installation without it has all switched off.</summary>
    public static TessivServerConfig ReadServerConfig() => TessivSDK.ReadResource(ServerConfig) is { } text
        ? ServerConfigReader.Read(text) ?? SdkJson.Read<TessivServerConfig>(ReadStored(BackupPath(ServerConfig))?.Text) ?? new()
        : new();

    public void Initialize(string configName, SdkListener listener)
    {
        // Worked out before Serve, so a bad configuration name throws to the caller and the
        // listener hears nothing.
        var backupPath = BackupPath(configName);
        var (error, text) = sdk.Serve(
            SdkRequest.Initialize, () => sdk.Switches.RawServerConfig ?? WithLocalAddresses(sdk.Switches.ServerConfig));
        if (text == null)
        {
            // The backup is offered only with an error. A missing text without an error gives
            // null, as does a backup that cannot be read.
            listener.Receive("onFailback", error == null ? null : ReadBackup(backupPath), new Moment(new SdkNumber(Now)));
            return;
        }

        // Raw text goes to the listener even if it cannot be parsed, but then it is not stored,
        // and the last readable backup survives.
        var config = sdk.Switches.RawServerConfig is { } raw ? ServerConfigReader.Read(raw) : sdk.Switches.ServerConfig;
        if (config != null)
            WriteBackup(backupPath, config.ToString());
        listener.Receive("onInitialized", new AppConfig(text), new Moment(new SdkNumber(Now)));
    }

    /// <summary>The configuration's text, with the addresses of the settings wherever it names none of its own.</summary>
    private static string WithLocalAddresses(TessivServerConfig original)
    {
        // Writing and reading the JSON again makes a copy, so the additions below do not change
        // the configuration held by the switches.
        var config = SdkJson.Read<TessivServerConfig>(original.ToString())!;
        var address = GameSettings.Current.Server;
        // The last colon separates the port, since an IPv6 host has colons itself: "[::1]:8080"
        // gives host "::1" and port 8080. An address with no host before the colon, or a port
        // above 65535, adds no server.
        var colon = address.LastIndexOf(':');
        if (config.LoginServer.Count == 0 && colon > 0 && ushort.TryParse(address.AsSpan(colon + 1), out var port))
            config.LoginServer.Add(new TessivServerConfig.LoginServerItem { host = address[..colon].Trim('[', ']'), port = port });

        if (GameSettings.Current.ServerSite is not { Length: > 0 } site)
            return config.ToString();

        config.pageLink ??= new TessivServerConfig.PageLink();
        // Only empty links are filled, so a published address wins. The string is not
        // interpolated, and "{0}" stays in the link as a placeholder.
        if (config.pageLink.@event.Length == 0)
            config.pageLink.@event = site + "/notices?game_id={0}";
        if (config.pageLink.cdkey.Length == 0)
            config.pageLink.cdkey = site + "/cdkey";
        if (config.update.hotfixUrl.Length == 0)
            config.update.hotfixUrl = site + "/hotfix";
        return config.ToString();
    }

    private static string BackupPath(string configName) => Files.Within(Path.Combine(AppFolders.Temporary, "platform"), $"{configName}.json")
        ?? throw new ArgumentException($"\"{configName}\" is no name of a configuration.", nameof(configName));

    // The backup lacks the addresses of the settings, because the local server has other ports in each run.
    private static Backup? ReadBackup(string path) =>
        ReadStored(path) is { } stored && SdkJson.Read<TessivServerConfig>(stored.Text) is { } config
            ? new Backup(new AppConfig(WithLocalAddresses(config)), new Moment(new SdkNumber(stored.Time)))
            : null;

    private static StoredBackup? ReadStored(string path)
    {
        try
        {
            return SdkJson.Read<StoredBackup>(File.ReadAllText(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A missing file ends here too, so having no backup yet is an ordinary null and not a
            // failure.
            return null;
        }
    }

    private static void WriteBackup(string path, string text)
    {
        try
        {
            // A failed write is only logged, because the configuration itself is at hand and can
            // still be delivered.
            Files.Write(path, SdkJson.Write(new StoredBackup(text, Now)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The app configuration was not stored: {error.Message}");
        }
    }

    /// <summary>
    /// Time is in Unix seconds at the moment of writing, and is handed out later as the timestamp
    /// of the backup.
    /// </summary>
    private sealed record StoredBackup(string Text, long Time);

    private sealed record Backup(AppConfig AppConf, Moment BackupsTimeStamp) : ISdkObject;

    private sealed record AppConfig(string RawString, string ClientIP = TessivDefault.AppConfigIP) : ISdkObject;

    private sealed record Moment(SdkNumber Timestamp) : ISdkObject;

    private sealed record DeviceIds(string? Gaid, string Uuid) : ISdkObject
    {
        public string ToGuestDeviceId() => Uuid;
    }
}
