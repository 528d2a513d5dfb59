/*
 * Forwards requests for support and community addresses to the SDK's shared bundle object. Each
 * goes through Ask, which sends the SDK's method name with a listener that brings the answer to
 * the caller's callback. Only reportScoreUrl makes its address here, from the settings, the game
 * id and the current session's key, both escaped for use in a query.
 */
namespace Client;

/// <summary>Asks the SDK for the addresses of the forum, the live chats and the customer service.</summary>
public sealed class TessivURLBundle : TessivObject
{
    private TessivURLBundle() : base(SdkBridge.Class("com.tessiv.sdk.TessivURLBundle").Call<ISdkObject>("sharedInstance"))
    {
    }

    public static TessivURLBundle shareInstance() => SdkBridge.Shared(() => new TessivURLBundle());

    public void forumURL(Action<TessivException, string>? callback) => Ask("forumURL", callback);

    public void livechatURL(Action<TessivException, string>? callback) => Ask("livechatURL", callback);

    public void paymentLivechatURL(Action<TessivException, string>? callback) => Ask("paymentLivechatURL", callback);

    public void serviceURL(Action<TessivException, string>? callback) => Ask("serviceURL", callback);

    /// <summary>Holds the session's key: never log it.</summary>
    public string reportScoreUrl() =>
        $"{GameSettings.Current.ReportUrl.TrimEnd('/')}/score?game_id={TessivUrlHelper.UrlEncode(TessivSDK.shareInstance().getGameId())}"
        + $"&signed_key={TessivUrlHelper.UrlEncode(TessivSession.currentSession.getAccesskey())}";

    /// <summary>
    /// The name must be exactly that of the SDK's method, as it is looked up by text.
    /// </summary>
    private void Ask(string method, Action<TessivException, string>? callback) =>
        mObject.Call(method, new TessivURLBundleListener(callback));

    /// <summary>
    /// One listener interface serves all the requests, so they share the callback's shape.
    /// </summary>
    private sealed class TessivURLBundleListener(Action<TessivException, string>? callback)
        : SdkListener("com.tessiv.sdk.TessivURLBundle$TessivURLBundleListener", ("onComplete", callback));
}
