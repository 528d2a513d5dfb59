/*
 * Each call goes straight to one NetworkManager, which lives as long as the client and swaps
 * connections underneath, so the callbacks are hooked up once and survive a reconnect. Connect
 * does not wait for the server: its outcome, like the received frames, reaches the callbacks only
 * while Update runs.
 */
using System.Net;

namespace Client;

/// <summary>Passes the events of its <see cref="NetworkManager"/> to the callbacks of whoever made it.</summary>
public sealed class NetClient : INetClient
{
    private readonly NetworkManager m_networkManager = new();
    private readonly ProtocolResolverDelegate m_protocolResolver;

    public NetClient(Action<NetEvent, int>? connectEvent, Action<byte[], int>? reciveEvent, ProtocolResolverDelegate protocolResolver)
    {
        m_protocolResolver = protocolResolver;
        // The array returns to the shared pool after the callback and may be longer than size, so
        // a handler must copy what it keeps.
        m_networkManager.mReceiveEventCallback += (pack, size) => reciveEvent?.Invoke(pack, size);
        m_networkManager.mConnectCompleteEvent += code => connectEvent?.Invoke(NetEvent.ConnectComplete, code);
        m_networkManager.mDisconnectedCompleteEvent += code => connectEvent?.Invoke(NetEvent.DisconnectedComplete, code);
        m_networkManager.mConnectFailEvent += code => connectEvent?.Invoke(NetEvent.ConnectFail, code);
        m_networkManager.mReconnectFailEvent += code => connectEvent?.Invoke(NetEvent.ReconnectFail, code);
    }

    public int Backlog => m_networkManager.Backlog;

    public LinkTraffic? Traffic => m_networkManager.Traffic;

    public IPAddress? ServerAddress => m_networkManager.ServerAddress;

    public void Connect(string host, int port) => m_networkManager.Connect(host, port, m_protocolResolver);

    public void Disconnect() => m_networkManager.Disconnect();

    public void Reconnect() => m_networkManager.Reconnect();

    public void Send(byte[] packet, int length) => m_networkManager.Send(packet, length);

    public void Update() => m_networkManager.Update();
}
