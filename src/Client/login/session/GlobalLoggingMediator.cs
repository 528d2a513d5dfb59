using Protomsg;

namespace Client;

/// <summary>Carries the login from the first connection into the game, and keeps the session alive afterwards.</summary>
public sealed partial class GlobalLoggingMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalLoggingMediator);

    /// <summary>The proxies whose login data is awaited; true until it has arrived.</summary>
    private readonly Dictionary<GameProxy, bool> m_proxies = [];

    private NetProxy m_netProxy = null!;
    private GameProxy? m_playerProxy;
    private GameProxy? m_cityBuildingProxy;

    public bool IsReconnecting => m_isReConnecting;

    private ILoginRole? Role => m_playerProxy as ILoginRole;

    public bool IsCacheLoginDataCompleted() => !m_proxies.ContainsValue(true);

    public override void Update()
    {
        SendDeviceReportIfDue();
        if (m_trySendEnterGameReuqest)
            TrySendEnterGame();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        StopWaiting();
        ClientUtils.RemovePauseCallback(OnFocusChanged);
    }

    protected override void Listen()
    {
        OnRaw(CmdConstant.NetEvent, notification => OnNetEvent(notification.BodyAs<NetEvent>(), notification.Type));
        On<MsgLS2CLLoginReply>(OnLoginServerReply);
        On<MsgGS2CLLoginReply>(OnGameServerReply);
        On<MsgGS2CLEnterGameReply>(OnEnterGameReply);
        On<MsgGS2CLKickoutNotice>(notice => OnKickOut(notice.Reason));
        On<MsgGS2CLClientLogInfoReply>(OnDeviceReportReply);
        On(CmdConstant.SendClientInfoLog, SendDeviceReport);
        OnRaw(CmdConstant.LoginProgress, notification => OnLoginData(notification.Body as GameProxy));
        On(CmdConstant.LoginToServer, ResumeStoppedLogin);
    }

    protected override void InitData()
    {
        m_netProxy = Proxy<NetProxy>();
        m_playerProxy = Facade.RetrieveProxy("PlayerProxy");
        m_cityBuildingProxy = Facade.RetrieveProxy("CityBuildingProxy");
        AwaitLoginData();
        ClientUtils.AddPauseCallback(OnFocusChanged);
    }

    private void AwaitLoginData()
    {
        if (m_playerProxy != null)
            m_proxies[m_playerProxy] = true;
        if (m_cityBuildingProxy != null)
            m_proxies[m_cityBuildingProxy] = true;
    }

    private void OnLoginData(GameProxy? proxy)
    {
        if (proxy != null && m_proxies.ContainsKey(proxy))
            m_proxies[proxy] = false;
    }

    private void OnNetEvent(NetEvent netEvent, string? code)
    {
        var state = m_netProxy.GetLoginState();
        CoreUtils.logService.Info("OnNetEvent :{0} {1} {2}", netEvent, code, state);
        StopWaiting();
        switch (netEvent)
        {
            case NetEvent.ConnectComplete when state == LoginState.ConnectLoginServer:
                LogInAtLoginServer();
                break;
            case NetEvent.ConnectComplete when state == LoginState.ConnectGameServer:
                LogInAtGameServer();
                break;
            case NetEvent.DisconnectedComplete or NetEvent.ConnectFail:
                if (state is not (LoginState.LoginServerError or LoginState.GameServerError) && !m_serverKickOut)
                    TryReconnect();
                break;
            case NetEvent.ReconnectFail:
                TryReconnect();
                break;
        }
    }

    private void OnFocusChanged(bool inFront)
    {
        if (!inFront)
            m_netProxy.ResetHeartMsgRecvTime();
        else if (m_netProxy.GetLoginState() == LoginState.GameServerOK)
            m_netProxy.SetHeartSend();
    }

    private void Report(LoadingProcessEvent step) => Notify(CmdConstant.SetLoadingProgress, step);

    private void Track(EnumEventTracking kind, int? code = null) =>
        Notify(CmdConstant.EventTracking, new EventTrackingData(kind, FormattableString.Invariant($"{code}")));

    /// <summary>Maintenance or a ban can stop a login that began in the game; only a loading screen can take it up again.</summary>
    private void ResumeStoppedLogin()
    {
        if (!LoadingMediator.IsShown)
            ReloadGame();
    }
}
