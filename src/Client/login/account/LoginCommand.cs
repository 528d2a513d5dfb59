using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>Turns the platform's account into the game's login: the user id is the account, the access key its password.</summary>
public sealed class LoginCommand : GameCmd
{
    /// <summary>The port of a login server that no configuration names.</summary>
    public const int DevelopmentPort = 11030;

    /// <summary>The preference that is 1 while the player has been told already that the session is over.</summary>
    public const string SessionExpiredKey = "ShowSessionExpired";

    internal const string CancelledCode = "114103";
    private const string BannedCode = "911";
    private const string NoAccountCode = "111201";

    /// <summary>The platform cancels a login whose session it has reported as expired; that report leads on by itself.</summary>
    private bool m_hasExpired;

    private static TessivLogin Login => TessivLogin.shareInstance();

    public override void Execute(Notification notification)
    {
        switch (notification.Name)
        {
            case nameof(CmdConstant.AutoLogin):
                AutoLogin();
                break;
            case nameof(CmdConstant.LoginAccount):
                LoginAccount(notification.BodyAs<TessivLoginType>());
                break;
            case nameof(CmdConstant.SwitchAccount):
                SwitchAccount(notification.BodyAs<TessivLoginType>());
                break;
            case nameof(CmdConstant.SwitchAccountFinished):
                TessivSDK.RunInMainThread(Reload);
                break;
            case nameof(CmdConstant.BindindAccount):
                AccountBinding.Bind(notification.BodyAs<TessivLoginType>());
                break;
            case nameof(CmdConstant.LoadAccountProfile):
                AccountBinding.LoadProfile();
                break;
            case nameof(CmdConstant.AccountBan):
                AccountQuestions.ShowBan(notification.BodyAs<LoginKind>());
                break;
        }
    }

    /// <summary>Throws away a session that the server has ended. The caller tells the player; the login will not again.</summary>
    public static void EndSession()
    {
        Preferences.SetInt(SessionExpiredKey, 1);
        TessivSession.invalidateCurrentSession();
    }

    private static void StartRoute(TessivLoginType type, LoginCallback onResult)
    {
        switch (type)
        {
            case TessivLoginType.GUEST:
                Login.GuestLogin(onResult);
                break;
            case TessivLoginType.Tessiv_PASSPORT:
                Login.SwitchToTessivPassport(onResult);
                break;
            case TessivLoginType.GAMECENTER:
                Login.SwitchToGameCenter(onResult);
                break;
        }
    }

    private static (string Host, int Port)? ChooseLoginServer()
    {
        if (TessivSDK.appConfig != null)
            return LoginRules.LoginServerOf(LoginRules.Config, VersionUtil.GetVersionNumber());
        return GameSettings.Current.DevelopmentLoginHost is { Length: > 0 } host ? (host, DevelopmentPort) : null;
    }

    internal static void OpenLoginWindow(TessivSession? session)
    {
        // A session that has been thrown away no longer knows its route; the device's own is the likeliest.
        var type = session?.getLoginType() ?? TessivLoginType.NONE;
        if (!UI.s_AccountLoginMain.IsOpen)
            CoreUtils.uiManager.ShowUI(UI.s_AccountLoginMain, data: type == TessivLoginType.NONE ? TessivLoginType.GUEST : type);
    }

    private void AutoLogin()
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.Login);
        if (HotfixUtil.IsShowLoginView())
        {
            UI.s_LoginView.Show();
            return;
        }

        Login.setLoginDelegate(OnExpiredWhileLoading);
        Login.AutoLogin(OnAutoLogin);
    }

    private void OnExpiredWhileLoading(TessivSession session)
    {
        m_hasExpired = true;
        if (Preferences.GetInt(SessionExpiredKey) != 1)
        {
            AccountQuestions.TellSessionExpired(() => OpenLoginWindow(session));
            return;
        }

        OpenLoginWindow(session);
        Preferences.SetInt(SessionExpiredKey, 0);
    }

    private void OnAutoLogin(TessivException? error, TessivSession? session)
    {
        if (Succeeded(error, session))
            FinishLogin(session, CmdConstant.AutoLoginFinished);
        else if (FailureText(error, LoginKind.Login) is { Length: > 0 } text)
            AccountQuestions.Inform(text, () => GiveUpAutoLogin(error));
        else if (error?.getCode() == CancelledCode && !m_hasExpired)
            OpenLoginWindow(TessivSession.currentSession);
    }

    private static void GiveUpAutoLogin(TessivException? error)
    {
        if (error?.getCode() == NoAccountCode && TessivSession.currentSession.isNull())
        {
            GameLoop.RequestQuit();
            return;
        }

        CustomerService.Open(isInBrowser =>
        {
            if (isInBrowser)
                GameLoop.RequestQuit();
            else
                OpenLoginWindow(TessivSession.currentSession);
        });
    }

    private void LoginAccount(TessivLoginType type)
    {
        Login.mCheckStateBox = AccountQuestions.ConfirmLogin;
        Login.setLoginDelegate(OnExpiredWhileLoading);
        StartRoute(type, (error, session) =>
        {
            if (Succeeded(error, session))
                FinishLogin(session, CmdConstant.LoginAccountFinished);
            else
                AccountQuestions.Toast(FailureText(error, LoginKind.Login));
        });
    }

    private void SwitchAccount(TessivLoginType type)
    {
        FindProxy<NetProxy>()?.SetHeartSend();
        Login.mCheckStateBox = AccountQuestions.ConfirmSwitch;
        Login.setLoginDelegate(AccountQuestions.OnExpiredInGame);
        StartRoute(type, (error, session) =>
        {
            if (Succeeded(error, session))
            {
                Adopt(session);
                Notify(CmdConstant.SwitchAccountFinished);
                return;
            }

            var text = FailureText(error, LoginKind.Switch);
            AccountQuestions.Toast(session == null && text.Length > 0 ? Text(100145) : text);
        });
    }

    private static bool Succeeded(TessivException? error, [NotNullWhen(true)] TessivSession? session) =>
        error?.isNone() == true && session?.isNull() == false;

    /// <summary>What to tell the player of a failed login; empty if it was cancelled, or is a ban, which has its own message.</summary>
    private string FailureText(TessivException? error, LoginKind kind)
    {
        if (error == null || error.isNone())
            return Text(100132, "0");

        CoreUtils.logService.Info($"{error}", Color.Red);
        if (error.getCode() == CancelledCode)
            return "";
        if (error.getUnderlyingException().getCode() != BannedCode)
            return Text(100132, error.getCode());

        Notify(CmdConstant.AccountBan, kind);
        return "";
    }

    /// <summary>Makes the session that of the push service and the connection.</summary>
    /// <returns>False if no login server is known.</returns>
    private static bool Adopt(TessivSession session)
    {
        TessivPushNotification.shareInstance().uninitialize();
        TessivPushNotification.shareInstance().initialize();
        if (ChooseLoginServer() is not var (host, port))
            return false;

        FindProxy<NetProxy>()?.SaveLoginInfo(host, port, session.getTessivId(), ServerKey.Of(session, host, port), "", 0);
        return true;
    }

    private void FinishLogin(TessivSession session, Note finished)
    {
        if (!Adopt(session))
        {
            AccountQuestions.Inform(Text(1930001), Reload);
            return;
        }

        Log.Info($"TessivID:{session.getTessivId()}");
        TessivPayment.shareInstance().initialize(null);
        CoreUtils.adService.SetupGameID(TessivSDK.shareInstance().getGameId());
        CoreUtils.adService.OnFetchTessivID(session.getTessivId());
        Notify(finished);
        Notify(CmdConstant.HotfixUpteCheck);
    }

    internal static void Reload() => Notify(CmdConstant.ReloadGame);
}
