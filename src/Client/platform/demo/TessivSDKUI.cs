/*
 * Leads the demo from start-up to the main UI through a chain of callbacks. OnStart initialises
 * the SDK, and both config callbacks end in OnAppConfigLoadFinished, which installs the session
 * handler and queues AutoLogin on the main thread. A successful OnLogin goes on to the agreements,
 * and TessivSDKMainUI opens once there is no file to sign or the signing succeeds. An expired
 * session comes back into OnLogin by the same route, or goes to the switch-account screen.
 */
using static Client.DemoKit;

namespace Client;

/// <summary>The root of the SDK demo: starts the SDK, logs in, has the agreements signed and answers an expired session.</summary>
public sealed class TessivSDKUI : Component
{
    public static TessivSDKUI? self { get; private set; }

    private static TessivSDK Sdk => TessivSDK.shareInstance();

    /// <summary>Tells what became of a share through the social login's SDK.</summary>
    public static void OnShareResult(FacebookLoginResult? result) => Toast(result switch
    {
        null => "Share null",
        { Error.Length: > 0 } => result.Error,
        { Cancelled: true } => "Share Cancel",
        { RawResult.Length: 0 } => "Share Empty",
        _ => "Share Successed",
    });

    /// <summary>Initialises the SDK again, and goes on from there as at the start.</summary>
    public void Restart() => Sdk.initialize("server_config", OnAppConfigLoadFinished, OnAppConfigLoadFailed);

    protected override void OnCreate() => self = this;

    protected override void OnStart()
    {
        Sdk.loadParamFromConfig();
        Restart();
        Sdk.setServerID(1);
        Sdk.setCharID("1");
        ScreenShotManager.shareInstance().startListen();
        ScreenShotManager.shareInstance().setListener(Share);
    }

    private static void Share(string path) =>
        Utils.ShareMore("title", "message", path, shared => Toast(shared ? "Share Successed" : "Share Cancel"));

    /// <summary>
    /// A failed load goes on with the backup's config along the success path; if that config is
    /// null as well, OnAppConfigLoadFinished logs the error and no login is started.
    /// </summary>
    private static void OnAppConfigLoadFailed(TessivPrimaryAppConfigBackup backup, TessivEasternStandardTime time)
    {
        if (!backup.isNull())
            Log.Info("TessivSDK: Load app config backup");
        OnAppConfigLoadFinished(backup.getAppconfig(), time);
    }

    private static void OnAppConfigLoadFinished(TessivPrimaryAppConfig config, TessivEasternStandardTime time)
    {
        Log.Info($"OnAppConfigLoadFinished:{time.getTimestamp()}");
        if (config.isNull())
        {
            Log.Error("TessivSDK: Load app config failure");
            return;
        }

        // Set before AutoLogin is queued, so the handler is in place before this login can produce
        // a session.
        Login.setLoginDelegate(OnSessionExpired);
        config.getServerConfig();
        TessivSDK.RunInMainThread(() => Login.AutoLogin(OnLogin));
    }

    private static void OnLogin(TessivException? error, TessivSession? session)
    {
        // A login that FinishLogin rejects and that brought no session opens the switch-account
        // screen, which is then the only way on.
        if (FinishLogin(error, session))
            AskForAgreements();
        else if (error == null || session == null)
            RequireOtherLogin();
    }

    private static void AskForAgreements() => Sdk.getAgreementSigning().signing().informKindly((_, status) =>
    {
        Log.Info($"TessivAgreementSigningStatus:{status.getAgreeType()}");
        var file = status.prepareFileToBeSigned();
        // A null file means there is nothing to sign, so the main UI opens at once.
        if (file.isNull())
        {
            TessivSDKMainUI.ShowUI();
            return;
        }

        Log.Info(string.Concat(file.getAgreements()));
        Utils.ShowMsgBox(file.getLocalizedCaption(), file.getLocalizedTitle(), file.getLocalizedActionSign(), _ => Sign(file));
    });

    /// <summary>
    /// Success opens the main UI without asking for the status again. A failure is shown and starts
    /// AskForAgreements over, which fetches a new status and file.
    /// </summary>
    private static void Sign(TessivAgreementSigningFile file) => Sdk.getAgreementSigning().sign(file, error =>
    {
        if (error.isNone())
        {
            TessivSDKMainUI.ShowUI();
            return;
        }

        Toast(error.ToString());
        AskForAgreements();
    });

    private static void OnSessionExpired(TessivSession expired) =>
        Utils.ShowMsgBox("账号Session失效，请重新登陆！", "账号绑定", "重新登陆", "更多登陆", sameWay =>
        {
            // A login type for which RouteOf gives null falls through to the switch-account
            // screen, even when the player chose to log in the same way.
            if (sameWay && RouteOf(expired.getLoginType()) is { } route)
                route(OnLogin);
            else
                RequireOtherLogin();
        });

    private static Action<LoginCallback>? RouteOf(TessivLoginType type) => type switch
    {
        TessivLoginType.GUEST => Login.GuestLogin,
        TessivLoginType.GOOGLE_PLAY => Login.SwitchToGooglePlay,
        TessivLoginType.FACEBOOK => Login.SwitchToFacebook,
        TessivLoginType.GAMECENTER => Login.SwitchToGameCenter,
        _ => null,
    };

    private static void RequireOtherLogin()
    {
        // Back and close are switched off because there is no usable session to return to.
        TessivSDKSwitchAccountUI.ShowUI();
        TessivSDKSwitchAccountUI.SetCanBack(false);
        TessivSDKSwitchAccountUI.SetCanClose(false);
    }
}
