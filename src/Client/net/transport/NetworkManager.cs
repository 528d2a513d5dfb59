/*
 * Keeps the last host, port and resolver, so that Reconnect can repeat a Connect. A connector
 * works for one connection only, since closing it cancels it for good; each attempt therefore
 * closes the old one, then creates, hooks up and starts another. Update ticks the current
 * connector, which raises its events from there, and they are passed on.
 */
using System.Net;

namespace Client;

public delegate void NetworkEventCallback(int errorCode);

public delegate void ReceiveEventCallback(byte[] pack, int size);

/// <summary>Holds the current connector of one client, and replaces it for every connect and reconnect.</summary>
public sealed class NetworkManager
{
    /// <summary>
    /// Limits how long a blocked write may last; the time allowed for connecting is set in
    /// TCPCommon.
    /// </summary>
    private const int SocketTimeoutMilliseconds = 10000;

    private TCPConnector? m_tcpConnector;
    private string m_host = "";
    private int m_port;
    private ProtocolResolverDelegate? m_protocolResoulver;
    /// <summary>
    /// Stays set until the next Connect, and only decides which event reports a failure.
    /// </summary>
    private bool m_isReconect;

    public event NetworkEventCallback? mConnectFailEvent;

    public event NetworkEventCallback? mReconnectFailEvent;

    public event NetworkEventCallback? mConnectCompleteEvent;

    public event NetworkEventCallback? mDisconnectedCompleteEvent;

    public event ReceiveEventCallback? mReceiveEventCallback;

    public int Backlog => m_tcpConnector?.Backlog ?? 0;

    /// <summary>
    /// Reading this has an effect: on an open link, the next Update takes no more frames than had
    /// arrived by now.
    /// </summary>
    public LinkTraffic? Traffic => m_tcpConnector?.Traffic;

    public IPAddress? ServerAddress => m_tcpConnector?.ServerAddress;

    public void Connect(string host, int port, ProtocolResolverDelegate resolver)
    {
        m_isReconect = false;
        m_host = host;
        m_port = port;
        m_protocolResoulver = resolver;
        CloseCurrentConnect();
        CreateTcpConnect().Connect(m_host, m_port);
    }

    public void Reconnect()
    {
        Log.Info("网络重连");
        m_isReconect = true;
        CloseCurrentConnect();
        CreateTcpConnect().Connect(m_host, m_port);
    }

    /// <summary>
    /// Raises no event; mDisconnectedCompleteEvent tells only of a link that was lost.
    /// </summary>
    public void Disconnect()
    {
        Log.Info("网络断开");
        CloseCurrentConnect();
    }

    /// <summary>
    /// Dropped unless connected. Once queued, the array belongs to the link, which returns it to
    /// the pool after sending, so the caller must not reuse it.
    /// </summary>
    public void Send(byte[] packet, int length) => m_tcpConnector?.Send(packet, length);

    public void Update() => m_tcpConnector?.Tick();

    private TCPConnector CreateTcpConnect()
    {
        m_tcpConnector = new TCPConnector();
        m_tcpConnector.Init(SocketTimeoutMilliseconds, m_protocolResoulver ?? throw new InvalidOperationException("Connect comes first."));
        m_tcpConnector.OnConnected += OnConnnectComplete;
        m_tcpConnector.OnConnectFailed += OnConnectFail;
        m_tcpConnector.OnDisconnected += OnDisconnected;
        m_tcpConnector.OnReceived += OnReceive;
        return m_tcpConnector;
    }

    private void CloseCurrentConnect()
    {
        if (m_tcpConnector == null)
            return;

        m_tcpConnector.OnConnected -= OnConnnectComplete;
        m_tcpConnector.OnConnectFailed -= OnConnectFail;
        m_tcpConnector.OnDisconnected -= OnDisconnected;
        m_tcpConnector.OnReceived -= OnReceive;
        m_tcpConnector.Close();
        m_tcpConnector = null;
    }

    private void OnConnnectComplete() => mConnectCompleteEvent?.Invoke(0);

    /// <summary>
    /// An unresolved host gives 101, through mConnectFailEvent after Connect but
    /// mReconnectFailEvent after Reconnect. Success has one event for both.
    /// </summary>
    private void OnConnectFail(int errorCode) => (m_isReconect ? mReconnectFailEvent : mConnectFailEvent)?.Invoke(errorCode);

    private void OnDisconnected() => mDisconnectedCompleteEvent?.Invoke(0);

    private void OnReceive(byte[] pack, int size) => mReceiveEventCallback?.Invoke(pack, size);
}
