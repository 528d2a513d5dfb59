/*
 * Decides what happens to the session when the link, the server or the player's focus changes.
 * Listen routes server replies to LoginExchange and kick-outs to OnKickOut, while OnNetEvent picks
 * the next step from the network event and the current login state. LoginExchange calls back into
 * this class to reconnect, to show an error or to claim the one silent login. The reconnect fields
 * belong together: TryReconnect and TakeSilentLogin advance them, and EndReconnecting resets them.
 * ShowError ends a running reconnect before it hands the message to ConnectionAlert.
 */
using Protomsg;

namespace Client;

/// <summary>
/// Keeps the session alive from the first connection on: takes lost links, kick-outs and refusals, and awaits what the game needs to begin.
/// </summary>
public sealed class GlobalLoggingMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalLoggingMediator);

    /// <summary>
    /// Attempts up to this number resume by login state; the next one goes through the login
    /// server.
    /// </summary>
    private const int GameServerAttempts = 3;

    private readonly DeviceReports m_reports = new();
    private readonly LoginExchange m_login;
    private readonly ConnectionAlert m_alert = new();
    /// <summary>
    /// Set in InitData, so nothing here may use it earlier.
    /// </summary>
    private NetProxy m_netProxy = null!;

    private bool m_isReConnecting;
    private int m_reConnectingCount;

    /// <summary>The one silent login through the login server, after failed reconnects or a refusal, has been made.</summary>
    private bool m_tryReLogin;

    /// <summary>
    /// Set by AcceptKickOut and read in OnNetEvent, where it keeps the disconnect after a kick-out
    /// from starting a reconnect.
    /// </summary>
    private bool m_serverKickOut;

    /// <summary>
    /// Built here because a field initialiser cannot pass on this instance. Both objects share
    /// m_reports, so the report sent on entering the game also sets the clock for the periodic
    /// ones.
    /// </summary>
    public GlobalLoggingMediator() => m_login = new LoginExchange(this, m_reports);

    public bool IsReconnecting => m_isReConnecting;

    public bool IsCacheLoginDataCompleted() => Proxy<PlayerProxy>().Steps.Has(LoginStep.RoleData | LoginStep.Buildings);

    /// <summary>
    /// Besides the reports, this drives the request to enter the game, which LoginExchange holds
    /// back until the fog system exists.
    /// </summary>
    public override void Update()
    {
        m_reports.SendIfDue();
        m_login.Update();
    }

    /// <summary>
    /// Stops the deadline and makes a pending address lookup void, so neither acts for a mediator
    /// that is gone, and takes back the callback added in InitData.
    /// </summary>
    public override void OnRemove()
    {
        base.OnRemove();
        m_login.StopWaiting();
        ClientUtils.RemovePauseCallback(OnFocusChanged);
    }

    internal void TryReconnect()
    {
        // Closes the old alert before a new one may be needed for the missing network.
        m_alert.Close();
        if (!Device.IsNetworkReachable)
        {
            Log.Info($"没有网络需要重连 relogin:{m_tryReLogin}");
            // The button leads back here. ShowError has reset a running reconnect by then, so
            // counting starts again at 1.
            ShowError(100044, TryReconnect);
            return;
        }

        Log.Info($"有网络自动尝试重连 :{m_reConnectingCount}  relogin:{m_tryReLogin}");
        if (!m_isReConnecting)
        {
            m_isReConnecting = true;
            Log.Info("转重连菊花");
            UI.s_reConnecting.Show();
        }

        // The session is cleared once per run, on attempt 1, and not again on attempts 2 and 3.
        if (++m_reConnectingCount == 1)
            ForgetSession();

        // Attempts 1 to 3 resume where the login stood; attempt 4 uses the silent login, and a
        // further one ends in an alert.
        if (m_reConnectingCount <= GameServerAttempts)
            ReconnectWhereLeft();
        else
            FallBackOnLoginServer();
    }

    /// <summary>Uses up the one silent login through the login server; false if it has been made already.</summary>
    internal bool TakeSilentLogin()
    {
        // Test and claim in one call: the first caller gets true, later ones false until
        // EndReconnecting clears the flag. Reconnects and refusals draw on the same single chance.
        if (m_tryReLogin)
            return false;

        m_tryReLogin = true;
        return true;
    }

    internal void EndReconnecting()
    {
        // Lets callers end a reconnect without asking whether one is running.
        if (!m_isReConnecting)
            return;

        m_tryReLogin = false;
        m_isReConnecting = false;
        m_reConnectingCount = 0;
        UI.s_reConnecting.Close();
        Log.Info("结束重连状态");
    }

    /// <inheritdoc cref="ConnectionAlert.Show"/>
    internal void ShowError(int textId, Action onConfirm, int code = 0)
    {
        // The spinner has to go before the alert asks for an answer, and the attempts start afresh
        // after it.
        EndReconnecting();
        m_alert.Show(textId, onConfirm, code);
    }

    internal void ReloadGame()
    {
        m_alert.Close();
        Notify(CmdConstant.ReloadGame);
    }

    protected override void Listen()
    {
        // Taken raw because the handler needs the notification's type as well as its body.
        OnRaw(CmdConstant.NetEvent, notification => OnNetEvent(notification.BodyAs<NetEvent>(), notification.Type));
        On<MsgLS2CLLoginReply>(m_login.OnLoginServerReply);
        On<MsgGS2CLLoginReply>(m_login.OnGameServerReply);
        On<MsgGS2CLEnterGameReply>(m_login.OnEnterGameReply);
        On<MsgGS2CLKickoutNotice>(notice => OnKickOut(notice.Reason));
        On<MsgGS2CLClientLogInfoReply>(m_reports.OnReply);
        On(CmdConstant.SendClientInfoLog, m_reports.Send);
        // One notification reports two steps: a PlayerProxy as its body stands for the role's
        // data, anything else for the buildings.
        On(CmdConstant.LoginProgress, proxy =>
            Proxy<PlayerProxy>().Steps.Take(proxy is PlayerProxy ? LoginStep.RoleData : LoginStep.Buildings));
        On(CmdConstant.LoginToServer, ResumeStoppedLogin);
        On(CmdConstant.SwitchMainCityFinished, HotfixTrial.Pass);
    }

    protected override void InitData()
    {
        m_netProxy = Proxy<NetProxy>();
        ClientUtils.AddPauseCallback(OnFocusChanged);
    }

    private static void QuitGame()
    {
        Log.Info("退出游戏");
        GameLoop.RequestQuit();
    }

    private void OnNetEvent(NetEvent netEvent, string? code)
    {
        var state = m_netProxy.GetLoginState();
        Log.Info($"OnNetEvent :{netEvent} {code} {state}");
        // Any network event ends the current wait, before the cases below start a new one. It also
        // voids a lookup still running in LoginExchange.
        m_login.StopWaiting();
        switch (netEvent)
        {
            // The same event means two things: the login state tells whether the login server or
            // the game server has been reached.
            case NetEvent.ConnectComplete when state == LoginState.ConnectLoginServer:
                m_login.LogInAtLoginServer();
                break;
            case NetEvent.ConnectComplete when state == LoginState.ConnectGameServer:
                m_login.LogInAtGameServer();
                break;
            case NetEvent.DisconnectedComplete or NetEvent.ConnectFail:
                // A refusal has already been answered by LoginExchange and a kick-out by
                // OnKickOut; reconnecting here would work against both.
                if (state is not (LoginState.LoginServerError or LoginState.GameServerError) && !m_serverKickOut)
                    TryReconnect();
                break;
            case NetEvent.ReconnectFail:
                TryReconnect();
                break;
        }
    }

    /// <summary>
    /// Leaving the front resets the time of the last heartbeat received. On return a heartbeat is
    /// set going only after the game server's login, since no keep-alive watches the link before
    /// that.
    /// </summary>
    private void OnFocusChanged(bool inFront)
    {
        if (!inFront)
            m_netProxy.ResetHeartMsgRecvTime();
        else if (m_netProxy.GetLoginState() == LoginState.GameServerOK)
            m_netProxy.SetHeartSend();
    }

    /// <summary>Maintenance or a ban can stop a login that began in the game; only a loading screen can take it up again.</summary>
    private void ResumeStoppedLogin()
    {
        if (!LoadingMediator.IsShown)
            ReloadGame();
    }

    /// <summary>The server sends everything again, so the features empty themselves, and their windows close with their questions.</summary>
    private void ForgetSession()
    {
        m_reports.Pause();
        Log.Info("发送系统重连事件");
        Proxy<PlayerProxy>().ForgetLoginData();

        // The guide keeps its city.
        if (!GuideLimits.KeepsWorld)
            FindMediator<GlobalViewMgrMediator>()?.HoldWorld();
        // Sent only after the player's data is forgotten and the world held, so listeners start
        // from the cleared state.
        Notify(CmdConstant.NetWorkReconnecting);
        if (GuideLimits.KeepsWorld)
            return;

        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowMenuLayer);
        UI.s_funcGuide.Close();
        AlertManager.Instance.TakeBackQuestions();
    }

    /// <summary>
    /// Resumes by login state: a known game server is connected again, while a login still at the
    /// login server has nothing to resume and goes back to loading.
    /// </summary>
    private void ReconnectWhereLeft()
    {
        switch (m_netProxy.GetLoginState())
        {
            case LoginState.ConnectGameServer or LoginState.GameServerOK:
                Log.Info("重连服务器中");
                m_netProxy.ReConnectGameServer();
                break;
            case LoginState.ConnectLoginServer:
                Log.Info($"请求登录账服时网络断开，重走登录 relogin:{m_tryReLogin}");
                ShowError(100028, ReloadGame, LoginExchange.NoAnswer);
                break;
        }
    }

    private void FallBackOnLoginServer()
    {
        // The chance may already be gone through a refusal in LoginExchange.TryAgain, not just
        // through an earlier fall-back.
        if (!TakeSilentLogin())
        {
            Log.Info($"重连login server失败，重走loading relogin:{true}");
            ShowError(100032, ReloadGame);
            return;
        }

        Log.Info($"重连3次失败，后台重连login server relogin:{false}");
        m_netProxy.Connection();
    }

    /// <summary>
    /// A duplicate login and a ban also end the stored session. After a duplicate login or a plain
    /// kick-out the alert only lets the player quit, after a shutdown it reloads, and a ban is
    /// passed on by notification.
    /// </summary>
    private void OnKickOut(KickoutReason reason)
    {
        switch (reason)
        {
            case KickoutReason.KKickoutReasonDuplicateLogin:
                AcceptKickOut();
                LoginCommand.EndSession();
                ShowError(100147, QuitGame);
                break;
            case KickoutReason.KKickoutReasonServerShutDown:
                AcceptKickOut();
                Log.Info("服务器即将关闭 服务器关闭");
                ShowError(100033, ReloadGame);
                break;
            case KickoutReason.KKickoutReasonBanAccount:
                AcceptKickOut();
                LoginCommand.EndSession();
                Notify(CmdConstant.AccountBan, LoginKind.InGame);
                break;
            case KickoutReason.KKickoutReasonKickout:
                AcceptKickOut();
                ShowError(100044, QuitGame);
                break;
        }
    }

    /// <summary>
    /// Comes first for every reason handled, so that no deadline still running can turn the
    /// kick-out into a reconnect.
    /// </summary>
    private void AcceptKickOut()
    {
        m_serverKickOut = true;
        m_login.StopWaiting();
        EndReconnecting();
    }
}
