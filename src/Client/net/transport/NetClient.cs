namespace Client;

/// <summary>Passes the events of its <see cref="NetworkManager"/> to the callbacks of whoever made it.</summary>
public sealed class NetClient : INetClient
{
    private readonly NetworkManager mNetworkManager = new();
    private readonly ProtocolResolverDelegate mProtocolResolver;

    public NetClient(Action<NetEvent, int>? connectEvent, Action<byte[], int>? reciveEvent, ProtocolResolverDelegate protocolResolver)
    {
        mProtocolResolver = protocolResolver;
        mNetworkManager.mReceiveEventCallback += (pack, size) => reciveEvent?.Invoke(pack, size);
        mNetworkManager.mConnectCompleteEvent += code => connectEvent?.Invoke(NetEvent.ConnectComplete, code);
        mNetworkManager.mDisconnectedCompleteEvent += code => connectEvent?.Invoke(NetEvent.DisconnectedComplete, code);
        mNetworkManager.mConnectFailEvent += code => connectEvent?.Invoke(NetEvent.ConnectFail, code);
        mNetworkManager.mReconnectFailEvent += code => connectEvent?.Invoke(NetEvent.ReconnectFail, code);
    }

    public int Backlog => mNetworkManager.Backlog;

    public void Connect(string host, int port) => mNetworkManager.Connect(host, port, mProtocolResolver);

    public void Disconnect() => mNetworkManager.Disconnect();

    public void Reconnect() => mNetworkManager.Reconnect();

    public void Send(byte[] packet, int length) => mNetworkManager.Send(packet, length);

    public void Update() => mNetworkManager.Update();
}
