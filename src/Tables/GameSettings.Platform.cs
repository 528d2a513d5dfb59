namespace Tables;

public sealed partial class GameSettings
{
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

    public string DefaultGameId(SystemLanguage language) =>
        DefaultGameIds.GetValueOrDefault(language) ?? DefaultGameIds.GetValueOrDefault(SystemLanguage.English, "");
}
