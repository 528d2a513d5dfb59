/*
 * Takes the game's tracking calls and answers its Firebase and Facebook requests locally. Events
 * of the different services meet in Note, which raises Tracked. The answers depend on two
 * switches: AnalyticsAvailable for Firebase and ExternalToken for the Facebook login.
 */
namespace Client;

/// <summary>An event that the game handed to a tracking service.</summary>
public sealed record TrackedEvent(string Service, string Name, Dictionary<string, object> Parameters, float? Sum = null);

/// <summary>The tracking services, the event collection and the login at Facebook. Nothing leaves the process.</summary>
public sealed class StandInOutside(StandInSdk sdk) : StandInService, IAppsFlyer, IFirebase, IFacebook
{
    /// <summary>Raised for each event before it is dropped.</summary>
    public event Action<TrackedEvent>? Tracked;

    public string CustomerUserId { get; private set; } = "";

    public bool IsInitialized { get; private set; }

    public void Init()
    {
    }

    public void Push(string name, string payload, SdkConstant escalation) =>
        Note("EventCollection", name, new() { ["payload"] = payload, ["escalation"] = escalation.Name });

    void IAppsFlyer.Start(string developerKey, string appId)
    {
    }

    void IAppsFlyer.SetCustomerUserId(string id) => CustomerUserId = id;

    void IAppsFlyer.UpdateServerUninstallToken(string token)
    {
    }

    void IAppsFlyer.SendEvent(string name, Dictionary<string, object> parameters) => Note("AppsFlyer", name, parameters);

    void IFirebase.CheckAndFixDependencies(Action<string> onStatus) =>
        onStatus(sdk.Switches.AnalyticsAvailable ? "Available" : "Unavailable");

    void IFirebase.GetAnalyticsInstanceId(Action<string> onId)
    {
        // Without analytics onId is not called at all, so a caller must not wait for it. Otherwise
        // the id comes through MainThread.Post and not within this call.
        if (sdk.Switches.AnalyticsAvailable)
            MainThread.Post(() => onId("local"));
    }

    void IFirebase.LogEvent(string name, Dictionary<string, object> parameters) => Note("Firebase", name, parameters);

    void IFacebook.Initialize(Action onReady)
    {
        // Set before onReady, which runs within this call and may read it.
        IsInitialized = true;
        onReady();
    }

    void IFacebook.LogAppEvent(string name, float? valueToSum, Dictionary<string, object> parameters) =>
        Note("Facebook", name, parameters, valueToSum);

    void IFacebook.LogOut()
    {
    }

    void IFacebook.LogIn(string[] readPermissions, Action<FacebookLoginResult?> onResult)
    {
        var token = sdk.Switches.ExternalToken;
        // An empty token is reported through Error, with no access token set. The result itself is
        // not null in either case, and readPermissions has no influence.
        onResult(token.Length == 0
            ? new FacebookLoginResult { Error = SdkError.NotAvailable.Situation }
            : new FacebookLoginResult { AccessToken = token, RawResult = SdkJson.WritePair("access_token", token) });
    }

    /// <summary>
    /// Without a subscriber no TrackedEvent is even created. A subscriber gets the caller's own
    /// dictionary, not a copy.
    /// </summary>
    internal void Note(string service, string name, Dictionary<string, object> parameters, float? sum = null) =>
        Tracked?.Invoke(new TrackedEvent(service, name, parameters, sum));
}
