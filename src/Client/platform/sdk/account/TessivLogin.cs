/*
 * Runs each login route in two stages: a scene checks the candidate, then GoOn decides between
 * login and createAndLogin. GoOn may first put the question to mCheckStateBox, in which case the
 * route waits for the reply. Facebook and Google Play come one step earlier, since they must fetch
 * a token before UseToken can start a switch or a binding. Bindings go straight to their scene,
 * without the check or the question. The instance is shared, so the state box and the account
 * change listener apply to all callers.
 */
namespace Client;

/// <summary>Logs in, switches and binds accounts: one operation for each route. Every callback runs on the main thread.</summary>
public sealed class TessivLogin : TessivObject
{
    /// <summary>Asked before a login changes or creates an account. Without it the login goes on at once.</summary>
    public CheckStateBox? mCheckStateBox;

    private static readonly string[] s_facebookPermissions = ["public_profile", "email", "user_friends"];

    private Action? m_changeAccountListener;

    private TessivLogin() : base(SdkBridge.Class("com.tessiv.sdk.account.TessivLogin").Call<ISdkObject>("sharedInstance"))
    {
    }

    /// <summary>
    /// Each read asks for the scene anew. The routes therefore keep the child scene in a local and
    /// use that one object for both the check and the login that follows.
    /// </summary>
    private static TessivAccountLoginScene LoginScenes => TessivAccountManagementGuideline.shareInstance().getAccountLoginScene();

    private static TessivAccountBindScene BindScenes => TessivAccountManagementGuideline.shareInstance().getAccountBindScene();

    public static TessivLogin shareInstance() => SdkBridge.Shared(() => new TessivLogin());

    /// <summary>
    /// There is room for one listener: a second call replaces the first, and null removes it, after
    /// which noticyAccountChange does nothing.
    /// </summary>
    public static void SetChangeAccountListener(Action? listener) => shareInstance().m_changeAccountListener = listener;

    public static void noticyAccountChange() => shareInstance().m_changeAccountListener?.Invoke();

    public void setCheckStateBox(CheckStateBox? box) => mCheckStateBox = box;

    /// <summary>Installs the callback for an expired session, whichever object of the SDK notices it.</summary>
    public void setLoginDelegate(Action<TessivSession>? onSessionExpired)
    {
        // Two listeners are installed, one on each SDK object, around the same callback. If both
        // objects report an expiry, the callback runs twice.
        mObject.Call("setLoginDelegate", new TessivLoginDelegate(onSessionExpired));
        TessivAccountManagementGuideline.shareInstance().setAccountManagementGuidelineDelegate(onSessionExpired);
    }

    public void AutoLogin(LoginCallback? callback) => start(callback);

    /// <summary>The SDK restores the last session by itself.</summary>
    public void start(LoginCallback? callback)
    {
        Log.Info("TessivLogin.start");
        mObject.Call("start", new TessivLoginListener(callback));
    }

    public void GuestLogin(LoginCallback? callback)
    {
        var scene = LoginScenes.getGuestLoginScene();
        // Only the scene gets the queued wrapper. GoOn is given the plain callback because it
        // queues its own error reply.
        var queued = Queued(callback);
        scene.checkCandidate(GoOn(TessivLoginType.GUEST, () => scene.login(queued), () => scene.createAndLogin(queued), callback));
    }

    public void SwitchByThirdAccount(TessivLoginType type, string token, LoginCallback? callback)
    {
        var scene = LoginScenes.getThirdPartyAccountLoginScene();
        // The check and the login share this one profile, so the identity that was checked is the
        // one that logs in.
        var profile = Authorization(type, token);
        var queued = Queued(callback);
        scene.checkCandidate(
            profile, GoOn(type, () => scene.login(profile, queued), () => scene.createAndLogin(profile, queued), callback));
    }

    public void SwitchToGameCenter(LoginCallback? callback)
    {
        var scene = LoginScenes.getGameCenterLoginScene();
        scene.checkCandidate(GoOn(TessivLoginType.GAMECENTER, () => scene.login(callback), () => scene.createAndLogin(callback), callback));
    }

    public void SwitchToTessivPassport(LoginCallback? callback)
    {
        var scene = LoginScenes.getTessivPassportLoginScene();
        scene.checkCandidate(
            GoOn(TessivLoginType.Tessiv_PASSPORT, () => scene.login(callback), () => scene.createAndLogin(callback), callback));
    }

    /// <summary>
    /// No candidate check comes first and mCheckStateBox is not asked, so the outcome is whatever
    /// the binding scene passes to the callback.
    /// </summary>
    public void BindByThirdAccount(TessivLoginType type, string token, BindCallback? callback) =>
        BindScenes.getThirdPartyAccountBindingScene().bind(Authorization(type, token), callback);

    public void BindToTessivPassport(BindCallback? callback) => BindScenes.getTessivPassportBindingScene().bind(callback);

    /// <summary>Never calls back.</summary>
    public void BindToGameCenter(BindCallback? callback) => BindScenes.getGameCenterBindingScene().bind(callback);

    public void SwitchToFacebook(LoginCallback? callback) => LoginFacebook(callback, null, false);

    public void BindToFacebook(BindCallback? callback) => LoginFacebook(null, callback, true);

    public void SwitchToGooglePlay(LoginCallback? callback) => LoginGooglePlay(callback, null, false);

    public void BindToGooglePlay(BindCallback? callback) => LoginGooglePlay(null, callback, true);

    public void LoginFacebook(LoginCallback? loginListener, BindCallback? bindListener, bool bBind)
    {
        IFacebook facebook = StandInSdk.Current.Outside;
        if (!facebook.IsInitialized)
        {
            // Starts over with the same arguments once Facebook is ready; nothing is reported to
            // the listeners until then.
            facebook.Initialize(() => LoginFacebook(loginListener, bindListener, bBind));
            return;
        }

        // Ends any Facebook login that is still held, so that the token comes from the login
        // started next.
        facebook.LogOut();
        facebook.LogIn(s_facebookPermissions, result =>
        {
            if (FacebookWarning(result) is { } warning)
            {
                Log.Warning(warning);
                // A failed token fetch is reported with a null error as well as a null session,
                // unlike a failed check in GoOn, which passes the error on. Listeners have to cope
                // with both forms.
                loginListener?.Invoke(null, null);
                bindListener?.Invoke(null, null);
                return;
            }

            // Logs the masked response instead of RawResult, to keep the raw text out of the log.
            Log.Info($"LoginFacebook Success Response:\n{result?.MaskedRawResult}");
            UseToken(TessivLoginType.FACEBOOK, result!.AccessToken, loginListener, bindListener, bBind);
        });
    }

    public void LoginGooglePlay(LoginCallback? loginListener, BindCallback? bindListener, bool bBind) =>
        TessivSDKUtils.shareInstance().FetchGooglePlayToken((succeeded, token) =>
        {
            if (succeeded)
            {
                // The token goes through the same path as Facebook's; only the type differs, and
                // Authorization turns it into the platform name.
                UseToken(TessivLoginType.GOOGLE_PLAY, token, loginListener, bindListener, bBind);
                return;
            }

            Log.Warning("LoginGooglePlay Empty Response\n");
            bindListener?.Invoke(null, null);
            loginListener?.Invoke(null, null);
        });

    /// <summary>
    /// Moves a reply to the main thread. The result is never null, even for a null callback, so it
    /// can be handed to a scene as it is; the queued action then does nothing.
    /// </summary>
    private static LoginCallback Queued(LoginCallback? callback) =>
        (error, session) => TessivSDK.RunInMainThread(() => callback?.Invoke(error, session));

    private static TessivThirdPartyAuthorizationProfile Authorization(TessivLoginType type, string token)
    {
        var profile = new TessivThirdPartyAuthorizationProfile();
        // Only these two types set a platform name. With any other type the profile carries just
        // the token.
        if (type == TessivLoginType.GOOGLE_PLAY)
            profile.setPlatform(ThirdAccountPlatformType.GOOGLE_PLAY);
        else if (type == TessivLoginType.FACEBOOK)
            profile.setPlatform(ThirdAccountPlatformType.FACEBOOK);
        profile.setToken(token);
        return profile;
    }

    private static void LogFailedCheck(TessivLoginType type, TessivException error)
    {
        if (type == TessivLoginType.GAMECENTER)
            Log.Warning("GameCenter Login Fail");
        // Game Center and passport failures count as warnings, the rest as errors. A failed Game
        // Center check thus writes two warnings, the fixed text above and the error itself, while
        // a failed guest check writes one error.
        var kind = type is TessivLoginType.GAMECENTER or TessivLoginType.Tessiv_PASSPORT ? LogKind.Warning : LogKind.Error;
        Log.Write(kind, error.ToString());
    }

    private static string? FacebookWarning(FacebookLoginResult? result) => result switch
    {
        null => "LoginFacebook Null Response\n",
        { Error.Length: > 0 } => $"LoginFacebook Error Response:\n{result.Error}",
        { Cancelled: true } => $"LoginFacebook Error Response:\n{result.MaskedRawResult}",
        { RawResult.Length: 0 } => "LoginFacebook Empty Response\n",
        _ => null,
    };

    /// <summary>What every route does once its candidate is checked.</summary>
    private CandidateCallback GoOn(TessivLoginType type, Action login, Action createAndLogin, LoginCallback? callback) =>
        (error, hasBound, userId) =>
        {
            // A failed check ends the route before the player is asked anything, and the caller
            // gets the error with a null session.
            if (error.isOccurred())
            {
                LogFailedCheck(type, error);
                Queued(callback)(error, null);
                return;
            }

            // Without a box the answer is an immediate yes. With one, nothing happens until the
            // box calls Reply, which may be later. A candidate with hasBound true is announced as
            // ChangeAccount, one without as CreateAccount.
            if (mCheckStateBox == null)
                Reply(true);
            else
                mCheckStateBox(userId, hasBound ? AccountState.ChangeAccount : AccountState.CreateAccount, type, Reply);

            // A refusal ends the route here without calling the login callback. Each yes starts
            // the operation, so a box that answers yes twice starts it twice.
            void Reply(bool sure)
            {
                // The choice matches the state shown to the player: ChangeAccount leads to login,
                // CreateAccount to createAndLogin.
                if (sure)
                    (hasBound ? login : createAndLogin)();
            }
        };

    /// <summary>
    /// The flag alone decides which listener is used; the other one is ignored, even if it is set.
    /// </summary>
    private void UseToken(TessivLoginType type, string token, LoginCallback? loginListener, BindCallback? bindListener, bool bBind)
    {
        if (bBind)
            BindByThirdAccount(type, token, bindListener);
        else
            SwitchByThirdAccount(type, token, loginListener);
    }

    private sealed class TessivLoginDelegate(Action<TessivSession>? callback)
        : SdkListener("com.tessiv.sdk.account.TessivLoginDelegate", ("onSessionExpired", callback));

    private sealed class TessivLoginListener(LoginCallback? callback)
        : SdkListener("com.tessiv.sdk.account.TessivLoginListener", ("onLoginFinished", callback))
    {
        /// <summary>
        /// Logs before the callback runs. The text comes from the SDK's current session and not
        /// from the arguments, so it shows what the SDK holds at that moment, without the access
        /// keys.
        /// </summary>
        public override void Receive(string method, params object?[] arguments)
        {
            Log.Info($"onLoginFinished:{TessivSession.currentSession}");
            base.Receive(method, arguments);
        }
    }
}
