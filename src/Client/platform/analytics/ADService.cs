namespace Client;

/// <summary>Starts the three tracking services and hands each of them the game's events.</summary>
public sealed partial class ADService : Module, IADService
{
    private volatile bool m_firebaseInit;
    private string m_tessivID = "";
    private string m_characterID = "";

    private static IAppsFlyer AppsFlyer => StandInSdk.Current.Outside;

    private static IFacebook Facebook => StandInSdk.Current.Outside;

    private static IFirebase Firebase => StandInSdk.Current.Outside;

    public override void Init()
    {
        SetupGameID("");
        AppsFlyer.Start(GameSettings.Current.AttributionKey, GameSettings.Current.AttributionAppId);
        SdkBridge.Class("com.game.androidplugin.FirebaseMessagingService")
            .Call("FetchToken", new TokenListener(AppsFlyer.UpdateServerUninstallToken));
        Firebase.CheckAndFixDependencies(status =>
        {
            m_firebaseInit = status == "Available";
            if (!m_firebaseInit)
                Log.Error($"Could not resolve all Firebase dependencies: {status}");
        });

        if (Facebook.IsInitialized)
            OnInitialized();
        else
            Facebook.Initialize(() => Timer.Start(0, OnInitialized));
    }

    public void SetupGameID(string? gameId)
    {
        if (string.IsNullOrEmpty(gameId))
            gameId = Preferences.GetString(TessivSDK.GameIdKey, GameSettings.Current.DefaultGameId((SystemLanguage)Device.Language));
        AppsFlyer.SetCustomerUserId(SdkJson.WritePair("g_id", gameId));
    }

    public void OnFetchTessivID(string accountId)
    {
        Log.Info($"OnFetchTessivID:{accountId}");
        m_tessivID = accountId;
        SendSignUp();
        SendLaunch();
        SendRetention();
        SendSystemVersion(Device.SystemName);
    }

    public void SetCharacterID(string characterId) => m_characterID = characterId;

    private static Dictionary<string, object> WithoutEmpty(ReadOnlySpan<(string Name, string Value)> pairs)
    {
        var parameters = new Dictionary<string, object>();
        foreach (var (name, value) in pairs)
        {
            if (!string.IsNullOrEmpty(value))
                parameters[name] = value;
        }

        return parameters;
    }

    // The log lines count names and values alike.
    private void SendFacebookEvent(string name, params ReadOnlySpan<(string, string)> pairs)
    {
        Log.Info($"SendFacebookEvent:{name}\t{pairs.Length * 2}");
        if (m_tessivID.Length > 0)
            Facebook.LogAppEvent(name, null, WithoutEmpty(pairs));
    }

    private void SendFacebookEventBySum(string name, float sum, params ReadOnlySpan<(string, string)> pairs)
    {
        Log.Info($"SendFacebookEventBySum:{name}\t{pairs.Length * 2}");
        if (m_tessivID.Length > 0)
            Facebook.LogAppEvent(name, sum, WithoutEmpty(pairs));
    }

    private void SendAppsFlyerEvent(string name, params ReadOnlySpan<(string, string)> pairs)
    {
        Log.Info($"SendAppsFlyerEvent:{name}\t{pairs.Length * 2}");
        if (m_tessivID.Length > 0)
            AppsFlyer.SendEvent(name, WithoutEmpty(pairs));
    }

    private void SendFirebaseEvent(string name, params ReadOnlySpan<(string, string)> pairs) =>
        SendFirebaseParameters(name, WithoutEmpty(pairs), pairs.Length * 2);

    private void SendFirebaseParameters(string name, Dictionary<string, object> parameters, int? count = null)
    {
        if (m_tessivID.Length == 0)
            return;
        if (!m_firebaseInit)
        {
            Log.Info("SendFirebaseEvent: firebase not init");
            return;
        }

        Log.Info($"SendFirebaseEvent:{name}\t{count ?? parameters.Count}");
        Firebase.LogEvent(name, parameters);
    }

    private sealed class TokenListener(Action<string> callback)
        : SdkListener("FirebaseMessagingService$TokenListener", ("onComplete", callback))
    {
        protected override bool IsDirect => true;
    }
}
