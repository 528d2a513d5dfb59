/*
 * Takes a login through three requests in turn: to the login server, to the game server, and for
 * entering the game. Each request starts the shared timer m_patience, and its reply stops or
 * replaces that timer. The login server's reply is kept in m_loginReply, because the game server's
 * request needs its player id and session. Refusals by either server end in OnRefused, which shows
 * an alert, hands over to another screen or goes back once to the login server. A timeout leads to
 * OnSilence, which reconnects, or to OnIncomplete, which gives up with an alert.
 */
using System.Globalization;
using Protomsg;

namespace Client;

// The three exchanges of a login: login server, game server, entering the game.
public sealed partial class GlobalLoggingMediator
{
    /// <summary>How long a server may stay silent during the login, when no keep-alive watches the link yet.</summary>
    internal const double PatienceSeconds = 20;

    /// <summary>
    /// OnRefused answers these codes in a way of their own; any other code costs the one silent
    /// login or, once that is spent, raises an alert.
    /// </summary>
    private const int SessionError = 1012;
    private const int ServerShutDown = 1028;
    private const int BanAccount = 1030;
    private const int NeedCampIdForNewPlayer = 1038;

    /// <summary>Shown for a fault that has no code of the server's.</summary>
    private const int NoAnswer = 1;

    /// <summary>
    /// Overwritten by each login server reply that gets past the maintenance check, even one with
    /// an error code. It starts as an empty message, so LogInAtGameServer can read it without a
    /// null check.
    /// </summary>
    private MsgLS2CLLoginReply m_loginReply = new();
    /// <summary>
    /// True while the request to enter the game is held back because there is no fog system yet;
    /// TrySendEnterGame sets it and StopWaiting clears it.
    /// </summary>
    private bool m_trySendEnterGameReuqest;
    /// <summary>
    /// One timer serves all the exchanges, so at most one deadline runs at a time.
    /// </summary>
    private Timer? m_patience;

    /// <summary>
    /// Only plain digits that fit a ulong count: "42" gives 42, while "+42", " 42" and an empty
    /// name give null.
    /// </summary>
    private ulong? Account => ParseAccount(m_netProxy.MUserName);

    /// <summary>The servers know an account as a number; null for a name that is none.</summary>
    public static ulong? ParseAccount(string? name) =>
        ulong.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var account) ? account : null;

    private void LogInAtLoginServer()
    {
        Report(LoadingProcessEvent.ConnectLSComplete);
        if (Account is not { } account)
        {
            // Closes the link before the alert, since a name that is no number cannot fill the
            // request.
            Disconnect();
            ShowError(1930002, ReloadGame);
            return;
        }

        m_netProxy.SendMessage(new MsgCL2LSLoginRequest
        {
            KingdomId = (uint)CoreUtils.Config.chooseLoginServerID,
            Account = account,
            WebSession = m_netProxy.MPassword,
            Language = (uint)LanguageUtils.GetLanguage(),
            GameId = TessivSDK.shareInstance().getGameId(),
            CampId = (uint)m_netProxy.MCampId,
        });
        Wait(OnSilence);
    }

    /// <summary>
    /// The checks run in a fixed order: maintenance, then the error code, then the address.
    /// </summary>
    private void OnLoginServerReply(MsgLS2CLLoginReply reply)
    {
        StopWaiting();
        // Comes before the error code, so a closed kingdom shows the maintenance window even when
        // the reply also carries a refusal. White-listed players pass.
        if (LoginRules.IsKingdomClosed(LoginRules.Config, LoginRules.Now, reply.KingdomId) && !LoginRules.IsWhiteListed)
        {
            Disconnect();
            EndReconnecting();
            CoreUtils.uiManager.ShowUI(UI.s_Maintain, data: MaintainType.Normal);
            return;
        }

        m_loginReply = reply;
        // Codes below 1 count as success, but the address must then be usable: a port of 0 or
        // 70000, or an empty Ip, is handled like a refusal with code 1. The upper bound also lets
        // Redirect cast the port to int without loss.
        if (reply.ErrorCode >= 1)
            OnLoginServerError(reply.ErrorCode);
        else if (reply.NetAddress is { Ip.Length: > 0, Port: > 0 and <= ushort.MaxValue } address)
            Redirect(reply, address);
        else
            OnLoginServerError(NoAnswer);
    }

    private void Redirect(MsgLS2CLLoginReply reply, NetAddress address)
    {
        Track(EnumEventTracking.connect_ls_end);
        Report(LoadingProcessEvent.LoginServerOK);
        Role?.KingdomId = reply.KingdomId;
        TessivSDK.shareInstance().setServerID(reply.KingdomId);
        // The new state is announced before the link is redirected, since what happens on the new
        // link is judged by that state.
        m_netProxy.OnLoginEvent(LoginState.ConnectGameServer, reply.ErrorCode);
        Report(LoadingProcessEvent.LoginToGSServer);
        Track(EnumEventTracking.connect_gs_begin);
        m_netProxy.RedirectGameServer(address.Ip, (int)address.Port);
    }

    private void OnLoginServerError(int code)
    {
        // Only the loading screen leads a new player on to the choice of a civilisation.
        var isNewPlayer = code == NeedCampIdForNewPlayer && LoadingMediator.IsShown;
        m_netProxy.OnLoginEvent(LoginState.LoginServerError, code);
        // For the loading screen this code is a normal end of the exchange, so it is tracked as
        // such and raises no alert. Anywhere else it goes on to OnRefused, which shows message
        // 100015.
        if (isNewPlayer)
        {
            Track(EnumEventTracking.connect_ls_end);
            EndReconnecting();
            return;
        }

        Track(EnumEventTracking.connect_ls_fail, code);
        OnRefused(code);
    }

    private void LogInAtGameServer()
    {
        Report(LoadingProcessEvent.ConnectGSComplete);
        // Player id and session come from the stored login server reply; the account is parsed
        // again and sent as 0 if the name is no number.
        m_netProxy.SendMessage(new MsgCL2GSLoginRequest
        {
            PlayerId = m_loginReply.PlayerId,
            Account = Account ?? 0,
            LoginSession = m_loginReply.LoginSession,
            Udid = TessivSDKUtils.shareInstance().getGuestDeviceId(),
            ClientVersion = VersionUtil.GetVersionStr(),
            ClientSysVersion = Device.SystemName,
            ClientModel = Device.Model,
        });
        Wait(OnSilence);
    }

    private void OnGameServerReply(MsgGS2CLLoginReply reply)
    {
        StopWaiting();
        if (reply.ErrorCode >= 1)
        {
            Track(EnumEventTracking.connect_gs_fail, reply.ErrorCode);
            m_netProxy.OnLoginEvent(LoginState.GameServerError, reply.ErrorCode);
            OnRefused(reply.ErrorCode);
            return;
        }

        Track(EnumEventTracking.connect_gs_end);
        Report(LoadingProcessEvent.GameServerOK);
        ServerTimeModule.Instance.SetServerZone(reply.TimeZone);
        m_netProxy.OnLoginEvent(LoginState.GameServerOK, reply.ErrorCode);
        Report(LoadingProcessEvent.TrySendEnterGame);
        // Must come before TrySendEnterGame: that method replaces this deadline with OnSilence
        // once the request is out, and in the other order OnIncomplete would overwrite it.
        Wait(OnIncomplete);
        TrySendEnterGame();
    }

    private void TrySendEnterGame()
    {
        // While the fog system is missing, the method leaves without touching the timer, so
        // repeated tries do not stretch the 20 seconds begun in OnGameServerReply.
        m_trySendEnterGameReuqest = FindMediator<FogSystemMediator>()?.FogSystem == null;
        if (m_trySendEnterGameReuqest)
            return;

        Track(EnumEventTracking.enter_game_begin);
        Report(LoadingProcessEvent.SendEnterGameRequest);
        m_netProxy.SendMessage(new MsgCL2GSEnterGameRequest());
        // Also sets the time of the latest report, which starts the periodic ones.
        SendDeviceReport();
        Wait(OnSilence);
    }

    private void OnEnterGameReply(MsgGS2CLEnterGameReply reply)
    {
        Track(EnumEventTracking.enter_game_end);
        // Unlike the two logins, any code but 0 is a failure here, negative ones included.
        if (reply.ErrorCode != 0)
        {
            CoreUtils.logService.Info("MsgGS2CLEnterGameReply error:{0}", reply.ErrorCode);
            m_netProxy.OnLoginEvent(LoginState.GameServerError, reply.ErrorCode);
            Disconnect();
            // ShowError leaves out codes below 1, so a negative one is raised to 1: -5 is shown as
            // 1, 7 stays 7.
            ShowError(100028, ReloadGame, Math.Max(reply.ErrorCode, NoAnswer));
            return;
        }

        // Replaces the deadline for the reply with a single check 20 seconds later. If role data,
        // fog and castle are all there by then, it ends without effect.
        Wait(() =>
        {
            if (!IsCacheLoginDataCompleted() || !PlayerProxy.IsFogSystemInited || !PlayerProxy.IsCastlePosInitFinish)
                OnIncomplete();
        });
        Role?.SaveRoleLoginRes(reply);
        m_netProxy.SendMessage(new MsgCL2GSAllActivityInfosRequest());
        EndReconnecting();
    }

    private void OnRefused(int code)
    {
        // The spinner would lie over the platform's boxes.
        if (code is SessionError or BanAccount)
            EndReconnecting();

        switch (code)
        {
            case SessionError:
                LoginCommand.EndSession();
                LoginCommand.TellSessionExpired(ReloadGame);
                break;
            case ServerShutDown:
                ShowError(100033, ReloadGame);
                break;
            case BanAccount:
                Notify(CmdConstant.AccountBan, (int)LoginKind.Login);
                break;
            case NeedCampIdForNewPlayer:
                ShowError(100015, ReloadGame, code);
                break;
            // Catches the codes not named above, but only after the silent login is spent: a first
            // such code reconnects through the default branch, a second one is shown to the
            // player.
            case var _ when m_tryReLogin:
                CoreUtils.logService.Info("登录过程收到服务器错误码{0}, 重走loading relogin:{1}", code, m_tryReLogin);
                ShowError(100028, ReloadGame, code);
                break;
            default:
                CoreUtils.logService.Info("登录过程收到服务器错误码{0}, 后台重连login server relogin:{1}", code, m_tryReLogin);
                m_tryReLogin = true;
                Disconnect();
                m_netProxy.Connection();
                break;
        }
    }

    /// <summary>A request without an answer counts as a lost link.</summary>
    private void OnSilence()
    {
        Disconnect();
        TryReconnect();
    }

    /// <summary>The link is alive, but what the city needs has not come; another reconnect would only hide that.</summary>
    private void OnIncomplete()
    {
        Disconnect();
        ShowError(1930003, ReloadGame);
    }

    /// <summary>
    /// Each new wait cancels the one before, so a caller need not stop the old deadline first.
    /// </summary>
    private void Wait(Action onTimeOut)
    {
        m_patience?.Cancel();
        m_patience = Timer.Start(PatienceSeconds, onTimeOut, realTime: true);
    }

    /// <summary>Whatever was awaited or due on this link is so no longer.</summary>
    private void StopWaiting()
    {
        m_patience?.Cancel();
        // Otherwise a held-back request could still go out on a link that has been given up.
        m_trySendEnterGameReuqest = false;
    }

    private void Disconnect()
    {
        StopWaiting();
        m_netProxy.CloseGameServer();
    }
}
