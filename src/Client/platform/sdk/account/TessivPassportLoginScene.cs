/*
 * Logs in by passport in two steps that must run in order. checkCandidate opens the check and
 * stores the context from its result in a static field; login and createAndLogin then call that
 * context through Ask. Without a stored context they report an error and do not reach the SDK.
 */
namespace Client;

/// <summary>The way into an account by name and password. The check asks for them, and the next step uses its result.</summary>
public sealed class TessivPassportLoginScene(ISdkObject? handle) : TessivObject(handle)
{
    /// <summary>
    /// Static, so a scene object obtained later still finds the context of an earlier check. It is
    /// dropped when the game loop resets.
    /// </summary>
    private static TessivObject? s_loginResult;

    static TessivPassportLoginScene() => GameLoop.Resetting += () => s_loginResult = null;

    internal static ISdkObject Behavior =>
        EnumToObject("TessivPassportLoginBehaviorBrowser", "com.tessiv.sdk.account.tessivpassport.bean.TessivPassportLoginBehavior");

    public void checkCandidate(CandidateCallback? callback)
    {
        mObject.Call("setBehavior", Behavior);
        // With a null callback Unpack is left out, so the check stores no context for the next
        // step.
        var listener = new SceneListener(
            "loginscene.TessivPassportLoginScene$TessivPassportLoginCheckListener", callback == null ? null : Unpack);
        mObject.Call("checkCandidate", ActivityBridge.currentActivity, listener);

        void Unpack(TessivException error, ISdkObject? result)
        {
            if (result != null)
                s_loginResult = new TessivObject(result.Call<ISdkObject>("getContext"));
            callback!(error, result.Call<bool>("isHasBound"), result.Call<string>("getTessivId") ?? "");
        }
    }

    public void login(LoginCallback? callback) => Ask("login", "TessivPassportLoginListener", callback);

    public void createAndLogin(LoginCallback? callback) => Ask("createAndLogin", "TessivPassportCreateAndLoginListener", callback);

    private static void Ask(string method, string listenerName, LoginCallback? callback)
    {
        var listener = new SceneListener($"loginscene.TessivPassportLoginContext${listenerName}", callback);
        // The missing context is reported through the same listener, so the caller gets its answer
        // the usual way, with NotAvailable and no session.
        if (s_loginResult?.GetObject() is { } context)
            context.Call(method, listener);
        else
            listener.Receive("onComplete", SdkError.NotAvailable, null);
    }
}
