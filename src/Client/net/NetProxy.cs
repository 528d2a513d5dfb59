using System.Globalization;
using Google.Protobuf;
using Protocol;

namespace Client;

/// <summary>
/// Owns the game's connection, across reloads, and reports it as "LoginEvent" and "NetEvent"; the type of both is the code in decimal.
/// What a lost or refused connection means is for the login to decide.
/// </summary>
public sealed class NetProxy : GameProxy
{
    public const string ProxyNAME = nameof(NetProxy);

    private LoginState m_loginState;

    /// <summary>Raised with each new layer before it connects, for a viewer of the traffic.</summary>
    public event Action<ProtobufAp>? OnConnection;

    /// <summary>The current layer; null before the first <see cref="Connection"/>.</summary>
    public ProtobufAp? netClient { get; internal set; }

    /// <summary>The account: the platform's user id in decimal.</summary>
    public string MUserName { get; private set; } = "";

    /// <summary>The account's key. Never log it.</summary>
    public string MPassword { get; private set; } = "";

    public string MServerIp { get; private set; } = "";

    public int MServerPort { get; private set; }

    /// <inheritdoc cref="ServerKey.StoredSuffix"/>
    public string StoredSuffix { get; private set; } = "";

    public string MServerNode { get; private set; } = "";

    /// <summary>The chosen civilisation; 0 until there is one.</summary>
    public int MCampId { get; private set; }

    private ProtobufAp Layer => netClient ?? throw new InvalidOperationException("There has been no connection to the login server.");

    public override void OnRegister()
    {
        Log.Info(" NetProxy register");
        var start = Time.RealNow;
        ProtobufFactory.Instance.Initialize();
        Log.Info($"ProtobufFactory.Instance.Initialize() use time:{Time.RealNow - start}");
    }

    public override void OnRemove() => Log.Info(" NetProxy remove");

    public LoginState GetLoginState() => m_loginState;

    public void SaveLoginInfo(string serverIp, int port, string userName, string passWord, string serverNode, int campId)
    {
        MServerIp = serverIp;
        MServerPort = port;
        MUserName = userName;
        MPassword = passWord;
        StoredSuffix = ServerKey.StoredSuffix(userName, serverIp, port);
        MServerNode = serverNode;
        MCampId = campId;
    }

    /// <summary>Connects to the saved login server, in place of any earlier connection. The outcome is a "NetEvent".</summary>
    public void Connection()
    {
        netClient?.Close();
        var layer = netClient = ProtobufAp.CreateInstance(MServerIp, MServerPort, OnNetEvent);
        OnConnection?.Invoke(layer);
        OnLoginEvent(LoginState.ConnectLoginServer, 0);
        layer.ConnectLoginServer();
    }

    public void RedirectGameServer(string host, int port)
    {
        OnLoginEvent(LoginState.ConnectGameServer, 0);
        Layer.RedirectGameServer(host, port);
    }

    public void ReConnectGameServer()
    {
        Log.Info("开始重连游服");
        OnLoginEvent(LoginState.ConnectGameServer, 0);
        Layer.ReConnectGameSever();
    }

    /// <summary>No "NetEvent" follows.</summary>
    public void CloseGameServer()
    {
        Log.Info("断开链接");
        netClient?.Close();
    }

    public void SendMessage(IMessage obj) => netClient?.SendMessage(obj);

    /// <summary>Sends nothing: the protobuf messages are the whole live protocol.</summary>
    public void SendSproto(object obj)
    {
    }

    public void SetHeartSend() => netClient?.SetHeartSend();

    public void ResetHeartMsgRecvTime() => netClient?.ResetHeartRecvTime();

    public void OnLoginEvent(LoginState state, int errorCode)
    {
        m_loginState = state;
        Notify(CmdConstant.LoginEvent, state, errorCode.ToString(CultureInfo.InvariantCulture));
        if (netClient is { IsNetworkingViewerEnable: true })
            netClient.OnLoginStateChange?.Invoke(state, errorCode);
    }

    public void OnNetEvent(NetEvent netEvent, int error)
    {
        Notify(CmdConstant.NetEvent, netEvent, error.ToString(CultureInfo.InvariantCulture));
        if (netClient is { IsNetworkingViewerEnable: true })
            netClient.OnNetStateChange?.Invoke(netEvent, error);
    }
}
