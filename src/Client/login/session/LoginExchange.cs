/*
 * Runs the login from the first request to the check that the game has its data.
 * GlobalLoggingMediator calls it on each new connection and reply, and it calls back there to
 * reconnect, show errors or end the spinner. Each request sets a deadline through Wait, while
 * StopWaiting ends the deadline, the wait for the fog system and any address lookup in progress.
 * The login server's reply is kept for the game server's request. Refusals from both servers meet
 * in OnRefused.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>The three exchanges of a login: login server, game server, entering the game.</summary>
internal sealed class LoginExchange(GlobalLoggingMediator session, DeviceReports reports)
{
    /// <summary>How long a server may stay silent during the login, when no keep-alive watches the link yet.</summary>
    public const double PatienceSeconds = 20;

    /// <summary>
    /// Codes that OnRefused treats one by one; the rest go to TryAgain.
    /// </summary>
    private const int NoNewcomersToday = 1011;
    private const int SessionError = 1012;
    private const int NoNewcomers = 1026;
    private const int ServerShutDown = 1028;
    private const int BanAccount = 1030;
    private const int NeedCampIdForNewPlayer = 1038;

    /// <summary>Shown for a fault that has no code of the server's.</summary>
    public const int NoAnswer = 1;

    /// <summary>
    /// Filled by the login server's reply and read when the game server is reached, so that server
    /// can be logged in to again without a new reply.
    /// </summary>
    private MsgLS2CLLoginReply m_loginReply = new();
    /// <summary>
    /// True while the request to enter the game waits for the fog system; Update then tries again.
    /// </summary>
    private bool m_awaitsFog;
    private Timer? m_patience;
    /// <summary>
    /// Raised by each StopWaiting. CheckAndRedirect compares it before and after its lookup to
    /// learn whether the login has moved on meanwhile.
    /// </summary>
    private int m_step;

    private static NetProxy Net => Proxy<NetProxy>();

    /// <summary>
    /// Null unless the user name is digits only and fits a ulong.
    /// </summary>
    private static ulong? Account => ParseAccount(Net.MUserName);

    /// <summary>The servers know an account as a number; null for a name that is none.</summary>
    public static ulong? ParseAccount(string? name) =>
        ulong.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var account) ? account : null;

    public void LogInAtLoginServer()
    {
        Report(LoadingProcessEvent.ConnectLSComplete);
        if (Account is not { } account)
        {
            // Without a numeric account no request can be built, so the link is closed and the
            // alert leads to a reload.
            Disconnect();
            session.ShowError(1930002, session.ReloadGame);
            return;
        }

        Net.SendMessage(new MsgCL2LSLoginRequest
        {
            KingdomId = (uint)CoreUtils.Config.chooseLoginServerID,
            Account = account,
            WebSession = Net.MPassword,
            Language = (uint)LanguageUtils.GetLanguage(),
            GameId = TessivSDK.shareInstance().getGameId(),
            CampId = (uint)Net.MCampId,
        });
        Wait(OnSilence);
    }

    public void OnLoginServerReply(MsgLS2CLLoginReply reply)
    {
        StopWaiting();
        // Goes before the error code, so maintenance is shown whatever else the reply says.
        if (LoginRules.IsKingdomClosed(LoginRules.Config, LoginRules.Now, reply.KingdomId) && !LoginRules.IsWhiteListed)
        {
            Disconnect();
            session.EndReconnecting();
            CoreUtils.uiManager.ShowUI(UI.s_Maintain, data: MaintainType.Normal);
            return;
        }

        m_loginReply = reply;
        // A reply without an error still needs a non-empty Ip, a port from 1 to 65535 and a
        // session free of control characters; otherwise it is refused with code 1. If
        // ServerKey.IsOwn holds for the login server, its address is used as given, and if not it
        // goes through CheckAndRedirect.
        if (reply.ErrorCode >= 1)
            OnLoginServerError(reply.ErrorCode);
        else if (reply.NetAddress is not { Ip.Length: > 0, Port: > 0 and <= ushort.MaxValue } address || reply.LoginSession.Any(char.IsControl))
            OnLoginServerError(NoAnswer);
        else if (ServerKey.IsOwn(Net.MServerIp, Net.MServerPort))
            Redirect(reply, address.Ip, (int)address.Port);
        else
            _ = CheckAndRedirect(reply, address);
    }

    private async Task CheckAndRedirect(MsgLS2CLLoginReply reply, NetAddress address)
    {
        // Read before the link is closed below. GameServerAddress.Choose needs it to accept the
        // login server's own address even when that is not public.
        var login = Net.netClient?.ServerAddress;

        // Nothing more is due on this link, and its end must not count as a lost one while names are looked up.
        Net.CloseGameServer();
        // Limits the lookup too: after 20 seconds OnSilence closes the link and raises m_step, so
        // a late answer is dropped.
        Wait(OnSilence);
        var step = m_step;
        var host = await Workers.Watch(GameServerAddress.Choose(address.Ip, login));
        // Null means the name did not resolve or led to no acceptable address. Then the login
        // server's own host and port are used together; the announced port counts only with a
        // chosen address.
        if (step == m_step)
            Redirect(reply, host ?? Net.MServerIp, host == null ? Net.MServerPort : (int)address.Port);
    }

    private void Redirect(MsgLS2CLLoginReply reply, string host, int port)
    {
        Track(EnumEventTracking.connect_ls_end);
        Report(LoadingProcessEvent.LoginServerOK);
        ServerKey.Accept(Net.MServerIp, Net.MServerPort);
        Proxy<PlayerProxy>().KingdomId = reply.KingdomId;
        TessivSDK.shareInstance().setServerID(reply.KingdomId);
        // The state changes before the redirect, because OnNetEvent reads it to decide which login
        // to send once the new link is up.
        Net.OnLoginEvent(LoginState.ConnectGameServer, reply.ErrorCode);
        Report(LoadingProcessEvent.LoginToGSServer);
        Track(EnumEventTracking.connect_gs_begin);
        Net.RedirectGameServer(host, port);
    }

    private void OnLoginServerError(int code)
    {
        // Only the loading screen leads a new player on to the choice of a civilisation.
        var isNewPlayer = code == NeedCampIdForNewPlayer && LoadingMediator.IsShown;
        Net.OnLoginEvent(LoginState.LoginServerError, code);
        // On the loading screen a missing civilisation is a normal end, tracked without a failure;
        // elsewhere it becomes an alert in OnRefused.
        if (isNewPlayer)
        {
            Track(EnumEventTracking.connect_ls_end);
            session.EndReconnecting();
            return;
        }

        Track(EnumEventTracking.connect_ls_fail, code);
        OnRefused(code);
    }

    public void LogInAtGameServer()
    {
        Report(LoadingProcessEvent.ConnectGSComplete);
        // Uses the id and session of the latest stored reply, so it must not run before the login
        // server has answered.
        Net.SendMessage(new MsgCL2GSLoginRequest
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

    public void OnGameServerReply(MsgGS2CLLoginReply reply)
    {
        StopWaiting();
        // Codes below 1 pass as success.
        if (reply.ErrorCode >= 1)
        {
            Track(EnumEventTracking.connect_gs_fail, reply.ErrorCode);
            Net.OnLoginEvent(LoginState.GameServerError, reply.ErrorCode);
            OnRefused(reply.ErrorCode);
            return;
        }

        Track(EnumEventTracking.connect_gs_end);
        Report(LoadingProcessEvent.GameServerOK);
        ServerTimeModule.Instance.SetServerZone(reply.TimeZone);
        Net.OnLoginEvent(LoginState.GameServerOK, reply.ErrorCode);
        Report(LoadingProcessEvent.TrySendEnterGame);
        // Set before the attempt, because TrySendEnterGame replaces it with OnSilence once the
        // request is sent. Until then it limits the wait for the fog system.
        Wait(OnIncomplete);
        TrySendEnterGame();
    }

    public void Update()
    {
        if (m_awaitsFog)
            TrySendEnterGame();
    }

    private void TrySendEnterGame()
    {
        // Leaves the timer alone while the fog system is missing, so the repeated calls from
        // Update cannot prolong the 20 seconds.
        m_awaitsFog = FindMediator<FogSystemMediator>()?.FogSystem == null;
        if (m_awaitsFog)
            return;

        Track(EnumEventTracking.enter_game_begin);
        Report(LoadingProcessEvent.SendEnterGameRequest);
        Net.SendMessage(new MsgCL2GSEnterGameRequest());
        // The first report of the session; the periodic ones follow from its time.
        reports.Send();
        Wait(OnSilence);
    }

    public void OnEnterGameReply(MsgGS2CLEnterGameReply reply)
    {
        Track(EnumEventTracking.enter_game_end);
        // Here negative codes are failures too. Math.Max below turns them into 1, so -3 is shown
        // as 1 and 12 as 12.
        if (reply.ErrorCode != 0)
        {
            Log.Info($"MsgGS2CLEnterGameReply error:{reply.ErrorCode}");
            Net.OnLoginEvent(LoginState.GameServerError, reply.ErrorCode);
            Disconnect();
            ShowRefusal(Math.Max(reply.ErrorCode, NoAnswer));
            return;
        }

        // Takes the place of the reply's deadline and looks once, 20 seconds later, whether all
        // four steps have come. A complete login makes it end without effect.
        Wait(() =>
        {
            var missing = Proxy<PlayerProxy>().Steps.Missing(
                LoginStep.RoleData | LoginStep.Buildings | LoginStep.Fog | LoginStep.CastlePlace);
            if (missing == LoginStep.None)
                return;

            Log.Warning($"The login is incomplete: {missing} has not come.");
            OnIncomplete();
        });
        Proxy<PlayerProxy>().SaveRoleLoginRes(reply);
        Net.SendMessage(new MsgCL2GSAllActivityInfosRequest());
        // The reconnect is over as soon as the server lets the player in, though the data may
        // still be on its way.
        session.EndReconnecting();
    }

    private void OnRefused(int code)
    {
        // The spinner would lie over the platform's boxes.
        if (code is SessionError or BanAccount)
            session.EndReconnecting();

        switch (code)
        {
            // The guard does work of its own: if AskForAnother returns true, OnKeyAnswer carries
            // on later and nothing more happens here. Only on false does the next case end the
            // session, so the two must keep this order.
            case SessionError when ServerKey.AskForAnother(Net.MServerIp, Net.MServerPort, OnKeyAnswer):
                break;
            case SessionError:
                EndSession();
                break;
            case NoNewcomersToday:
                session.ShowError(1930007, session.ReloadGame);
                break;
            case NoNewcomers:
                session.ShowError(1930009, session.ReloadGame);
                break;
            case ServerShutDown:
                session.ShowError(100033, session.ReloadGame);
                break;
            case BanAccount:
                Notify(CmdConstant.AccountBan, LoginKind.Login);
                break;
            case NeedCampIdForNewPlayer:
                session.ShowError(100015, session.ReloadGame, code);
                break;
            default:
                TryAgain(code);
                break;
        }
    }

    private void EndSession()
    {
        LoginCommand.EndSession();
        AccountQuestions.TellSessionExpired(session.ReloadGame);
    }

    /// <summary>
    /// With another key the login starts again by a reload; without one the refusal stands and the
    /// session ends as usual.
    /// </summary>
    private void OnKeyAnswer(bool hasAnother)
    {
        if (hasAnother)
            session.ReloadGame();
        else
            EndSession();
    }

    /// <summary>Goes back to the login server once; after that the player is told.</summary>
    private void TryAgain(int code)
    {
        // Shares its single chance with the reconnects: the first unknown code logs in again
        // unseen, the next one is shown.
        if (!session.TakeSilentLogin())
        {
            Log.Info($"登录过程收到服务器错误码{code}, 重走loading relogin:{true}");
            ShowRefusal(code);
            return;
        }

        Log.Info($"登录过程收到服务器错误码{code}, 后台重连login server relogin:{false}");
        // Cancels the deadline and closes the refused link before a new connection begins.
        Disconnect();
        Net.Connection();
    }

    /// <summary>A world that cannot be saved refuses each login until the player has made room, so he is told.</summary>
    private void ShowRefusal(int code) =>
        session.ShowError(code == (int)ErrorCode.KEcgeneralDbStopService ? 3352007 : 100028, session.ReloadGame, code);

    private static void Report(LoadingProcessEvent step) => Notify(CmdConstant.SetLoadingProgress, step);

    /// <summary>
    /// Without a code the text sent along is empty; the invariant format keeps numbers the same in
    /// each language.
    /// </summary>
    private static void Track(EnumEventTracking kind, int? code = null) =>
        Notify(CmdConstant.EventTracking, new EventTrackingData(kind, FormattableString.Invariant($"{code}")));

    /// <summary>A request without an answer counts as a lost link.</summary>
    private void OnSilence()
    {
        // Closes first, which also cancels the wait, so TryReconnect starts with no link and no
        // deadline left over.
        Disconnect();
        session.TryReconnect();
    }

    /// <summary>The link is alive, but what the city needs has not come; another reconnect would only hide that.</summary>
    private void OnIncomplete()
    {
        Disconnect();
        session.ShowError(1930003, session.ReloadGame);
    }

    /// <summary>
    /// Replaces the running deadline but leaves m_step and m_awaitsFog as they are; only
    /// StopWaiting voids those.
    /// </summary>
    private void Wait(Action onTimeOut)
    {
        m_patience?.Cancel();
        m_patience = Timer.Start(PatienceSeconds, onTimeOut, realTime: true);
    }

    /// <summary>Whatever was awaited or due on this link is so no longer.</summary>
    public void StopWaiting()
    {
        // Makes a lookup that is still running useless to CheckAndRedirect, since a task cannot be
        // called back like the timer.
        m_step++;
        m_patience?.Cancel();
        m_awaitsFog = false;
    }

    /// <summary>
    /// Ends the waits before the link goes, so nothing due on it can fire afterwards.
    /// </summary>
    private void Disconnect()
    {
        StopWaiting();
        Net.CloseGameServer();
    }
}
