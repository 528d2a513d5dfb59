using System.Text.Json;
using System.Text.Json.Serialization;

namespace Client;

/// <summary>The requests that the stand-in can be told to fail or to answer with nothing.</summary>
public enum SdkRequest
{
    Initialize,
    AutoLogin,
    CheckCandidate,
    Login,
    Bind,
    LoadUser,
    AgreementStatus,
    AssignedAgreements,
    Sign,
    Terminate,
    RequestReview,
    Rate,
    PreparePayment,
    LoadItems,
    Purchase,
    Url,
    Translate,
}

/// <summary>What the platform's service could say. Tests set these at any time; a script's run reads them from a file.</summary>
public sealed class StandInSwitches
{
    /// <summary>
    /// The shipped "server_config" to begin with: change it for maintenance, updates, notices and hot fixes.
    /// While it lists no login server, the one of the settings is served. The last good one takes the place of a file that is no JSON.
    /// </summary>
    public TessivServerConfig ServerConfig
    {
        get => field ??= StandInCore.ReadServerConfig();
        set;
    }

    /// <summary>Served as it stands in place of <see cref="ServerConfig"/>, valid or not.</summary>
    public string? RawServerConfig { get; set; }

    /// <summary>Requests that fail, each with its error code. A failed initialisation offers the last good configuration.</summary>
    public Dictionary<SdkRequest, string> Failures { get; set; } = [];

    /// <summary>Requests that get neither an error nor a result. An empty initialisation is a failure without a backup.</summary>
    public HashSet<SdkRequest> EmptyAnswers { get; set; } = [];

    /// <summary>User ids whose login is refused; "*" stands for everybody.</summary>
    public HashSet<string> Banned { get; set; } = [];

    /// <summary>Purchases go through without the question whether to buy.</summary>
    public bool BuysUnasked { get; set; }

    /// <summary>Entered at once whenever a name and a password are asked for, so that no window opens.</summary>
    public PassportEntry? Passport { get; set; }

    /// <summary>The token that Facebook and Google Play hand out. Empty: they are not available.</summary>
    public string ExternalToken { get; set; } = "";

    /// <summary>Whoever has signed an older version is asked again. With 0 nobody is asked.</summary>
    public int AgreementVersion { get; set; } = 1;

    /// <summary>Whether the signature can wait for a convenient moment.</summary>
    public bool AgreementCanWait { get; set; }

    public TessivAppRatingMode RatingMode { get; set; }

    /// <summary>By target language, the texts that the translator knows. For any other it is not available.</summary>
    public Dictionary<string, Dictionary<string, string>> Translations { get; set; } = [];

    public TessivPaymentPurchaseLimitation PurchaseLimit { get; set; }

    public bool AnalyticsAvailable { get; set; } = true;

    /// <summary>Reads a JSON object of switches. What it leaves out keeps its default, inside the server configuration too.</summary>
    /// <exception cref="JsonException">The text is malformed.</exception>
    public static StandInSwitches Parse(string json) =>
        JsonSerializer.Deserialize<StandInSwitches>(json, FileFormat.Options) ?? throw new JsonException("The switches are null.");

    private static class FileFormat
    {
        public static readonly JsonSerializerOptions Options = new(SdkJson.Options)
        {
            PreferredObjectCreationHandling = JsonObjectCreationHandling.Populate,
            UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        };
    }
}

/// <summary>A name and a password as the player typed them.</summary>
public sealed class PassportEntry
{
    public string Name { get; set; } = "";

    public string Password { get; set; } = "";

    /// <summary>Names that differ only in case or in the spaces around them are one name.</summary>
    internal string Key => Name.Trim().ToLowerInvariant();
}
