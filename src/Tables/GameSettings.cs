using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tables;

/// <summary>
/// What differs from one installation to the next: "settings.json" in the content folder, read by client and server.
/// No hot update can replace this file.
/// </summary>
public sealed class GameSettings
{
    public const string FileName = "settings.json";

    private static GameSettings? s_current;

    /// <summary>The settings of this process; read on first use, and again after null was set.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public static GameSettings Current
    {
        get => s_current ??= Load(Path.Combine(ContentFolder.Find(), FileName));
        set => s_current = value;
    }

    /// <summary>Allows the GM commands and the developer windows.</summary>
    public bool DeveloperMode { get; set; }

    /// <summary>The login server as "host:port". Empty means the local one, which starts with the game.</summary>
    [JsonConverter(typeof(HostAndPort))]
    public string Server { get; set; } = "";

    /// <summary>The address of the server inside this game. Empty without one.</summary>
    [JsonIgnore]
    public string OwnServer { get; set; } = "";

    /// <summary>The seconds for which the client holds back each answer, to try the game on a slow line.</summary>
    public double AnswerDelay { get; set; }

    /// <summary>The ECDSA public key that hot patches are signed with (SubjectPublicKeyInfo, Base64). Without it none is run.</summary>
    public string PatchPublicKey { get; set; } = "";

    /// <summary>The host to log in at when the platform has no configuration. A release names none.</summary>
    public string DevelopmentLoginHost { get; set; } = "";

    /// <summary>The news page that the notice board opens.</summary>
    public string NoticeBoardUrl { get; set; } = "https://www.hearthmarch.example/event/news.php?game_id=1";

    /// <summary>Where the server publishes notices and hot fixes, as "http://host:port". The local one sets it.</summary>
    public string ServerSite { get; set; } = "";

    /// <summary>
    /// What the client and the gift-code service sign with. Without one, the game and its local server agree on one a run.
    /// </summary>
    public string GiftCodeKey { get; set; } = "";

    /// <summary>The secret key of each edition at the platform, by game id.</summary>
    public Dictionary<string, string> PlatformSecretKeys { get; set; } = [];

    public string PaymentKey { get; set; } = "";

    /// <summary>The web site with the agreements, the forum and the customer service.</summary>
    public string PlatformSite { get; set; } = "https://www.hearthmarch.example";

    /// <summary>The base address of the service that takes reports about players. Without it every report fails.</summary>
    public string ReportUrl { get; set; } = "";

    /// <summary>The player whom the developers' menus report.</summary>
    public string TestPlayerId { get; set; } = "100000001";

    /// <summary>The base address of the file storage; "{0}" stands for the data centre. Without it every upload fails.</summary>
    public string StorageUrl { get; set; } = "";

    /// <summary>The secret that ends the signed text of an upload.</summary>
    public string StorageSignSuffix { get; set; } = "";

    public string CommunityAppId { get; set; } = "";

    public string CommunityAppKey { get; set; } = "";

    public string AttributionKey { get; set; } = "";

    public string AttributionAppId { get; set; } = "";

    /// <summary>Attribution's game id before an edition is chosen, by device language. English stands for all others.</summary>
    public Dictionary<SystemLanguage, string> DefaultGameIds { get; set; } = new()
    {
        [SystemLanguage.English] = "10100100010",
        [SystemLanguage.Indonesian] = "10100100020",
        [SystemLanguage.ChineseSimplified] = "10100100040",
        [SystemLanguage.ChineseTraditional] = "10100100041",
    };

    /// <summary>An absent file gives the defaults.</summary>
    /// <exception cref="InvalidDataException">The file is not valid; the message names it.</exception>
    public static GameSettings Load(string path)
    {
        if (!File.Exists(path))
            return new GameSettings();

        var text = File.ReadAllText(path);
        try
        {
            return Parse(text);
        }
        catch (JsonException error)
        {
            var (line, problem) = JsonFault.Of(text, error);
            throw new InvalidDataException($"{ContentFolder.SourceOf(path)}({line}): {problem}", error);
        }
    }

    /// <param name="text">The file's.</param>
    /// <param name="refusesUnknown">For the content build. The file of an installation may come from another version.</param>
    /// <exception cref="JsonException">The text is not valid.</exception>
    public static GameSettings Parse(string text, bool refusesUnknown = false)
    {
        var reader = refusesUnknown
            ? new GameSettingsJson(new(GameSettingsJson.Default.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow })
            : GameSettingsJson.Default;
        return JsonSerializer.Deserialize(text, reader.GameSettings) ?? new GameSettings();
    }

    public string DefaultGameId(SystemLanguage language) =>
        DefaultGameIds.GetValueOrDefault(language) ?? DefaultGameIds.GetValueOrDefault(SystemLanguage.English, "");
}
