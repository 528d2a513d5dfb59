namespace Client;

/// <summary>What the game asks of the attribution service.</summary>
public interface IAppsFlyer
{
    void Start(string developerKey, string appId);

    void SetCustomerUserId(string id);

    void UpdateServerUninstallToken(string token);

    void SendEvent(string name, Dictionary<string, object> parameters);
}

/// <summary>What the game asks of the analytics service.</summary>
public interface IFirebase
{
    /// <summary>Calls back on any thread, with "Available" when all is ready.</summary>
    void CheckAndFixDependencies(Action<string> onStatus);

    /// <summary>Calls back on the main thread, and not at all if there is no id.</summary>
    void GetAnalyticsInstanceId(Action<string> onId);

    /// <summary>The values are texts, 64-bit integers or doubles.</summary>
    void LogEvent(string name, Dictionary<string, object> parameters);
}

/// <summary>What the game asks of Facebook's SDK. It calls back on the main thread.</summary>
public interface IFacebook
{
    bool IsInitialized { get; }

    void Initialize(Action onReady);

    void LogAppEvent(string name, float? valueToSum, Dictionary<string, object> parameters);

    void LogOut();

    void LogIn(string[] readPermissions, Action<FacebookLoginResult?> onResult);
}

/// <summary>How a login at Facebook ended.</summary>
public sealed class FacebookLoginResult
{
    public string Error { get; init; } = "";
    public bool Cancelled { get; init; }
    public string RawResult { get; init; } = "";
    public string AccessToken { get; init; } = "";

    /// <summary>The raw result as it may be logged.</summary>
    public string MaskedRawResult => AccessToken.Length > 0 ? RawResult.Replace(AccessToken, "***", StringComparison.Ordinal) : RawResult;
}
