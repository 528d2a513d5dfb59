using System.Buffers;
using System.Buffers.Binary;
using System.Net;
using Google.Protobuf;
using Msgtype;
using Protocol;
using Protomsg;

namespace Client;

/// <summary>The protocol over one connection: frames requests, and publishes each received message under its class name.</summary>
public sealed class ProtobufAp
{
    // The map's notices come by the hundred and would drown the log.
    private static readonly HashSet<int> s_ignoreMessageType =
    [
        IdOf<MsgGS2CLAddSyncEntitieNotice>(), IdOf<MsgGS2CLUpdateSyncEntitieNotice>(), IdOf<MsgGS2CLRemoveSyncEntitieNotice>(),
        IdOf<MsgGS2CLEntityMovePathNotice>(), IdOf<MsgGS2CLPlayerEntityUpdateNotice>(), IdOf<MsgGS2CLAddPlayerEntityNotice>(),
        IdOf<MsgGS2CLRemovePlayerEntityNotice>(), IdOf<MsgGS2CLMarchCommandUpdateNotice>(), IdOf<MsgGS2CLEntityStopMoveNotice>(),
        IdOf<MsgGS2CLEntityUpdateMovePathNotice>(),
    ];

    private static readonly ArrayPool<byte> s_arrayPool = ArrayPool<byte>.Shared;

    private readonly INetClient m_netClient;
    private readonly Action<NetEvent, int>? m_onNetEventCallback;
    private readonly BigPackages m_bigPackages;
    private readonly KeepAlive m_keepAlive;
    private readonly RequestTimes m_requests = new();
    private string m_serverHost;
    private int m_serverPort;

    private ProtobufAp(string ip, int port, Action<NetEvent, int>? netEvent)
    {
        var service = CoreUtils.netService ?? throw new InvalidOperationException("There is no net service.");
        m_netClient = service.CreateClient(OnNetEvent, OnReciveEvent, PacketProtocolResolve);
        m_onNetEventCallback = netEvent;
        m_bigPackages = new BigPackages((id, joined, size) => OnReceiveMsg(id, joined.AsSpan(0, size)));
        m_keepAlive = new KeepAlive(this);
        m_serverHost = ip;
        m_serverPort = port;
    }

    /// <summary>The traffic goes to the four hooks instead of the log.</summary>
    public bool IsNetworkingViewerEnable { get; set; }

    /// <summary>The map's notices are neither logged nor shown to a viewer.</summary>
    public bool IsIgnoreMessage { get; set; } = true;

    public Action<LoginState, int>? OnLoginStateChange { get; set; }

    public Action<NetEvent, int>? OnNetStateChange { get; set; }

    public Action<int, IMessage>? OnSendMessage { get; set; }

    /// <summary>Id, message, and the seconds since its request or -1.</summary>
    public Action<int, IMessage, float>? OnReceiveMessage { get; set; }

    internal bool IsLinked { get; private set; }

    /// <summary>The frames that have arrived and are not delivered yet.</summary>
    public int Backlog => m_netClient.Backlog;

    /// <inheritdoc cref="TCPConnector.ServerAddress"/>
    public IPAddress? ServerAddress => m_netClient.ServerAddress;

    // Asked before a message is rendered as text, which costs many times as much as parsing it.
    private static bool IsLogging => Log.IsAllowed(LogKind.Log);

    /// <summary>A layer that is not connected yet.</summary>
    public static ProtobufAp CreateInstance(string ip, int port, Action<NetEvent, int>? netEvent) => new(ip, port, netEvent);

    /// <summary>Cuts one frame; its content is the id and the body. Runs on the receive thread.</summary>
    public static NetPackInfo? PacketProtocolResolve(ArraySegment<byte> received)
    {
        var status = Frame.Cut(received, out var frame);
        if (status == FrameStatus.Incomplete)
            return null;
        if (status == FrameStatus.Broken)
            return new NetPackInfo(0, 0, []);

        var size = frame.Length - Frame.LengthSize;
        var content = s_arrayPool.Rent(size);
        received.AsSpan(Frame.LengthSize, size).CopyTo(content);
        return new NetPackInfo(frame.Length, size, content);
    }

    public void ConnectLoginServer()
    {
        Log.Info($"连接网络:{m_serverHost} {m_serverPort}");
        m_netClient.Connect(m_serverHost, m_serverPort);
    }

    public void RedirectGameServer(string host, int port)
    {
        Log.Info($"连接游服:{host} {port}");
        m_serverHost = host;
        m_serverPort = port;
        ForgetLink();
        m_netClient.Connect(host, port);
    }

    public void ReConnectGameSever()
    {
        ForgetLink();
        m_netClient.Reconnect();
    }

    /// <summary>Ends the connection without an event. The layer can reconnect.</summary>
    public void Close()
    {
        Clear();
        m_netClient.Disconnect();
    }

    public void Clear()
    {
        IsLinked = false;
        ForgetLink();
        m_keepAlive.Stop();
    }

    /// <summary>Queues the request. Without an established connection it is dropped.</summary>
    public void SendMessage(IMessage? message)
    {
        if (message == null)
            return;

        var id = ProtobufFactory.Instance.GetMessageTypeId(message.GetType());
        if (id == 0)
        {
            Log.Error($"can not send unkonw message:{message.GetType().FullName}");
            return;
        }

        var length = Frame.LengthOf(message);
        if (length > Frame.MaxLength)
        {
            Log.Error($"can not send too long message:{message.GetType().FullName} length:{length}");
            return;
        }

        var frame = s_arrayPool.Rent(length);
        Frame.Write(frame.AsSpan(0, length), id, message);
        m_requests.Add(id);
        m_netClient.Send(frame, length);

        if (IsNetworkingViewerEnable)
            OnSendMessage?.Invoke(id, message);
        else if (IsLogging)
            Log.Info($"客户端请求消息 {id} {message}");
    }

    /// <inheritdoc cref="KeepAlive.Start"/>
    public void SetHeartSend() => m_keepAlive.Start();

    /// <inheritdoc cref="KeepAlive.Suspend"/>
    public void ResetHeartRecvTime() => m_keepAlive.Suspend();

    public void SendHeart() => m_keepAlive.Ask();

    public void ClearBigPackage() => m_bigPackages.Clear();

    /// <summary>Tells the listeners of the message's class, and then the player if it is a refusal that none of them has handled.</summary>
    internal static void Publish(IMessage message)
    {
        AppFacade.GetInstance().SendNotification(message.GetType().Name, message);
        Refusals.Tell(message);
    }

    /// <summary>Ends a link that is silent, as if it had been cut.</summary>
    internal void GiveUp()
    {
        Close();
        OnNetEvent(NetEvent.DisconnectedComplete, 0);
    }

    internal void OnReciveEvent(byte[] content, int size)
    {
        if (size < Frame.IdSize)
            return;

        int id = BinaryPrimitives.ReadUInt16LittleEndian(content);
        var body = content.AsSpan(Frame.IdSize, size - Frame.IdSize);
        if (id == Frame.BigPackageId)
            m_bigPackages.Take(body);
        else
            OnReceiveMsg(id, body);
    }

    private static int IdOf<T>() where T : IMessage => MessageCatalog.Find(typeof(T))!.Id;

    private void OnReceiveMsg(int id, ReadOnlySpan<byte> body)
    {
        if (ProtobufFactory.Instance.GetMessageData(id) is not { } data)
        {
            Log.Error($"can not parse msgType:{id}");
            return;
        }

        if (data.Parse(body) is not { } message)
            return;

        var cost = m_requests.TakeSecondsOf(id);
        if ((IsNetworkingViewerEnable || IsLogging) && !(IsIgnoreMessage && s_ignoreMessageType.Contains(id)))
        {
            if (IsNetworkingViewerEnable)
                OnReceiveMessage?.Invoke(id, message, cost);
            else
                Log.Info($"客户端收到消息包 {id} {body.Length} {data.Name} {message} {cost}");
        }

        if (id == (int)MsgType.KMsgGs2ClkeepLiveReply)
            m_keepAlive.OnReply();
        Publish(message);
    }

    private void OnNetEvent(NetEvent netEvent, int code)
    {
        if (netEvent == NetEvent.DisconnectedComplete)
        {
            Log.Info("网络断开");
            Clear();
        }

        IsLinked = netEvent is NetEvent.ConnectComplete;
        m_onNetEventCallback?.Invoke(netEvent, code);
    }

    /// <summary>Neither the rest of a transfer nor a reply can come over another link.</summary>
    private void ForgetLink()
    {
        m_bigPackages.Clear();
        m_requests.Clear();
    }
}
