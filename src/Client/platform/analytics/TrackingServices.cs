/*
 * Holds the account and character ids and passes events on to AppsFlyer, Facebook and Firebase.
 * Start connects the services, and the event methods then turn name and value pairs into a
 * dictionary without empty values. An event that comes while the account id is empty is dropped,
 * not queued, and Firebase events are also dropped until its check has reported "Available".
 * Tagging the game does not need an account.
 */
namespace Client;

/// <summary>The three services that are told what players do, each in its own way. Nothing goes out before the account is known.</summary>
internal sealed class TrackingServices
{
    /// <summary>
    /// Volatile because the status callback may write it on any thread while the event methods read
    /// it on another.
    /// </summary>
    private volatile bool m_firebaseInit;

    public string AccountId { get; set; } = "";

    public string CharacterId { get; set; } = "";

    public (string, string) Account => (ADService.ParamName.Tessiv_ID, AccountId);

    public (string, string) User => (ADService.ParamName.USER_ID, AccountId);

    public (string, string)[] FacebookIds => [Account, (ADService.ParamName.CHAR_ID, CharacterId)];

    public (string, string)[] AppsFlyerIds => [User, (ADService.ParamName.CHAR_ID, CharacterId)];

    public (string, string)[] FirebaseIds => [Account, (ADService.Character, CharacterId)];

    private static IAppsFlyer AppsFlyer => StandInSdk.Current.Outside;

    private static IFacebook Facebook => StandInSdk.Current.Outside;

    private static IFirebase Firebase => StandInSdk.Current.Outside;

    public void Start(Action facebookStarted)
    {
        AppsFlyer.Start(GameSettings.Current.AttributionKey, GameSettings.Current.AttributionAppId);
        SdkBridge.Class("com.game.androidplugin.FirebaseMessagingService")
            .Call("FetchToken", new TokenListener(AppsFlyer.UpdateServerUninstallToken));
        // The answer may come after Start has returned. Any status but "Available" leaves the flag
        // false, so Firebase events are dropped while the other two services go on.
        Firebase.CheckAndFixDependencies(status =>
        {
            m_firebaseInit = status == "Available";
            if (!m_firebaseInit)
                Log.Error($"Could not resolve all Firebase dependencies: {status}");
        });

        // If Facebook is ready, the callback runs before Start returns. Otherwise it follows the
        // initialisation, through a timer of 0 and not directly from Facebook's own callback.
        if (Facebook.IsInitialized)
            facebookStarted();
        else
            Facebook.Initialize(() => Timer.Start(0, facebookStarted));
    }

    /// <summary>
    /// AppsFlyer's customer id is the game id as a JSON pair named "g_id", not the account id.
    /// </summary>
    public void SetGame(string gameId) => AppsFlyer.SetCustomerUserId(SdkJson.WritePair("g_id", gameId));

    /// <summary>Calls back with the id by which one service knows the player in another.</summary>
    public void GetAnalyticsInstanceId(Action<string> callback) => Firebase.GetAnalyticsInstanceId(callback);

    // The log lines count names and values alike.
    public void FacebookEvent(string name, params ReadOnlySpan<(string, string)> pairs)
    {
        // Three pairs are logged as 6, counted before empty values are removed. The line is
        // written even if the event is then dropped for want of an account.
        Log.Info($"SendFacebookEvent:{name}\t{pairs.Length * 2}");
        if (AccountId.Length > 0)
            Facebook.LogAppEvent(name, null, WithoutEmpty(pairs));
    }

    public void FacebookEventBySum(string name, float sum, params ReadOnlySpan<(string, string)> pairs)
    {
        Log.Info($"SendFacebookEventBySum:{name}\t{pairs.Length * 2}");
        if (AccountId.Length > 0)
            Facebook.LogAppEvent(name, sum, WithoutEmpty(pairs));
    }

    public void AppsFlyerEvent(string name, params ReadOnlySpan<(string, string)> pairs)
    {
        Log.Info($"SendAppsFlyerEvent:{name}\t{pairs.Length * 2}");
        if (AccountId.Length > 0)
            AppsFlyer.SendEvent(name, WithoutEmpty(pairs));
    }

    /// <summary>
    /// Passes the count of names and values on, since the dictionary may have lost empty entries
    /// and counts a pair as one.
    /// </summary>
    public void FirebaseEvent(string name, params ReadOnlySpan<(string, string)> pairs) =>
        FirebaseParameters(name, WithoutEmpty(pairs), pairs.Length * 2);

    public void FirebaseParameters(string name, Dictionary<string, object> parameters, int? count = null)
    {
        // Unlike the other services, Firebase logs an event after the checks, so its line means
        // that the event was handed over.
        if (AccountId.Length == 0)
            return;
        if (!m_firebaseInit)
        {
            Log.Info("SendFirebaseEvent: firebase not init");
            return;
        }

        // A caller that brings its own dictionary gives no count, so six entries are logged as 6
        // and not as 12.
        Log.Info($"SendFirebaseEvent:{name}\t{count ?? parameters.Count}");
        Firebase.LogEvent(name, parameters);
    }

    private static Dictionary<string, object> WithoutEmpty(ReadOnlySpan<(string Name, string Value)> pairs)
    {
        var parameters = new Dictionary<string, object>();
        foreach (var (name, value) in pairs)
        {
            // Before a character is chosen, its pair is left out and does not go out as an empty
            // text. If a name occurs twice, the later value that is not empty wins.
            if (!string.IsNullOrEmpty(value))
                parameters[name] = value;
        }

        return parameters;
    }

    private sealed class TokenListener(Action<string> callback)
        : SdkListener("FirebaseMessagingService$TokenListener", ("onComplete", callback))
    {
        protected override bool IsDirect => true;
    }
}
