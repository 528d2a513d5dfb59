/*
 * Gives the login code one scene for each route into an account, with the same three steps: check
 * for a candidate, log in, or create and log in. The guest and third-party scenes pass each step
 * to their SDK object by name, with a SceneListener that carries the answer back. The Game Center
 * scene has no SDK object and answers by itself with an error.
 */
namespace Client;

/// <summary>Hands out the login scene of each route.</summary>
public sealed class TessivAccountLoginScene(ISdkObject? handle) : TessivObject(handle)
{
    public TessivGuestLoginScene getGuestLoginScene() => new(CallObject("getGuestLoginScene"));

    public TessivThirdPartyAccountLoginScene getThirdPartyAccountLoginScene() => new(CallObject("getThirdPartyAccountLoginScene"));

    public TessivPassportLoginScene getTessivPassportLoginScene() => new(CallObject("getTessivPassportLoginScene"));

    /// <summary>
    /// Takes no handle, unlike the others, because this scene never calls the SDK.
    /// </summary>
    public TessivGameCenterLoginScene getGameCenterLoginScene() => new();
}

/// <summary>The way into the guest account of this device.</summary>
public sealed class TessivGuestLoginScene(ISdkObject? handle) : TessivObject(handle)
{
    public void checkCandidate(CandidateCallback? callback) => Ask("checkCandidate", "TessivGuestLoginCheckingListener", callback);

    public void login(LoginCallback? callback) => Ask("login", "TessivGuestLoginListener", callback);

    public void createAndLogin(LoginCallback? callback) => Ask("createAndLogin", "TessivGuestCreateAndLoginListener", callback);

    /// <summary>
    /// The second dollar sign is literal and marks a nested interface: "TessivGuestLoginListener"
    /// gives "loginscene.TessivGuestLoginScene$TessivGuestLoginListener", to which SceneListener
    /// adds the package.
    /// </summary>
    private void Ask(string method, string listener, Delegate? callback) =>
        mObject.Call(method, new SceneListener($"loginscene.TessivGuestLoginScene${listener}", callback));
}

/// <summary>The way into the account of an identity at an outside service.</summary>
public sealed class TessivThirdPartyAccountLoginScene(ISdkObject? handle) : TessivObject(handle)
{
    public void checkCandidate(TessivThirdPartyAuthorizationProfile profile, CandidateCallback? callback) =>
        Ask("checkCandidate", profile, "TessivThirdPartyAccountLoginCheckListener", callback);

    public void login(TessivThirdPartyAuthorizationProfile profile, LoginCallback? callback) =>
        Ask("login", profile, "TessivThirdPartyAccountLoginListener", callback);

    public void createAndLogin(TessivThirdPartyAuthorizationProfile profile, LoginCallback? callback) =>
        Ask("createAndLogin", profile, "TessivThirdPartyAccountCreateAndLoginListener", callback);

    /// <summary>
    /// Passes the SDK's own object out of the profile, since the SDK cannot take the wrapper.
    /// </summary>
    private void Ask(string method, TessivObject profile, string listener, Delegate? callback) =>
        mObject.Call(method, profile.GetObject(), new SceneListener($"loginscene.TessivThirdPartyAccountLoginScene${listener}", callback));
}

/// <summary>Game Center has no object in this SDK: every step answers that it is not available.</summary>
public sealed class TessivGameCenterLoginScene : TessivObject
{
    private static TessivException NotAvailable => new(SdkError.NotAvailable);

    /// <summary>
    /// The answer is queued for the main thread, so it takes its turn among the other queued
    /// actions.
    /// </summary>
    public void checkCandidate(CandidateCallback? callback) => TessivSDK.RunInMainThread(() => callback?.Invoke(NotAvailable, false, ""));

    /// <summary>
    /// Calls back before it returns. The session is an object around a null handle, not null
    /// itself, so a callback must look at the error first.
    /// </summary>
    public void login(LoginCallback? callback) => callback?.Invoke(NotAvailable, new TessivSession(null));

    public void createAndLogin(LoginCallback? callback) => login(callback);
}
