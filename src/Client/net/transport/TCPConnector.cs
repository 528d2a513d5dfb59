using System.Buffers;
using System.Net;
using System.Net.Sockets;
using Tables;

namespace Client;

/// <summary>
/// One TCP connection: tries to reach the server, and delivers what its <see cref="TCPLink"/> has received. All of it runs on the main
/// thread, which never waits for the network.
/// </summary>
public sealed class TCPConnector : INetConnector
{
    private const float FullRateFrameSeconds = 0.016f;
    private const double SecondsBetweenTries = 0.5;

    private readonly ArrayPool<byte> m_buffers = ArrayPool<byte>.Shared;
    private readonly Queue<NetPackInfo> m_delivering = new();
    private readonly CancellationTokenSource m_closing = new();
    private readonly SlowLine? m_slowLine = GameSettings.Current.AnswerDelay is > 0 and var delay ? new SlowLine(delay) : null;
    private int m_timeout = 5000;
    private ProtocolResolverDelegate? m_protocolResolver;
    private TCPLink? m_link;
    private Func<Task<(Socket? Socket, int Error)>>? m_try;
    private Task<(Socket? Socket, int Error)>? m_attempt;
    private double m_started;
    private double m_nextTry;
    private long m_frameOfTry;
    private (int Server, int Client) m_ports;

    public event Action? OnConnected;

    /// <summary>With a code of <see cref="TCPCommon"/>, or 0 if the link broke as it was handed over.</summary>
    public event Action<int>? OnConnectFailed;

    public event Action? OnDisconnected;

    public event Action<byte[], int>? OnReceived;

    public ConnectState State { get; private set; }

    /// <summary>The frames that have arrived and wait for <see cref="Tick"/>.</summary>
    public int Backlog => m_link?.Backlog ?? 0;

    /// <summary>Null while nothing more can arrive: without a link, or until a full queue has been worked off.</summary>
    public LinkTraffic? Traffic => State == ConnectState.Connected ? m_link?.Traffic : null;

    /// <summary>The machine at the other end of the link; a name can stand for others as well.</summary>
    public IPAddress? ServerAddress { get; private set; }

    /// <summary>A host that refuses at once may be starting again, so it gets as long as one that is silent.</summary>
    private bool IsTimeOver => (Time.RealNow - m_started) * 1000 >= TCPCommon.CONNECT_TIMEOUT;

    private bool IsClosed => m_closing.IsCancellationRequested;

    /// <param name="timeout">Milliseconds after which a write that the peer does not take ends the link.</param>
    /// <param name="protocolResolver">Says where a frame ends.</param>
    public void Init(int timeout, ProtocolResolverDelegate protocolResolver)
    {
        m_timeout = timeout;
        m_protocolResolver = protocolResolver;
    }

    public void Connect(string ipOrName, int port)
    {
        if (State != ConnectState.None || m_protocolResolver == null || IsClosed)
            return;

        State = ConnectState.Connecting;
        m_started = Time.RealNow;
        m_try = () => ConnectAsync(ipOrName, port);
        Try();
    }

    public void Send(byte[]? data, int size)
    {
        if (data != null && State == ConnectState.Connected)
            m_link!.Send(data, size);
    }

    public void Tick()
    {
        if (State == ConnectState.Connecting)
            FollowAttempt();
        if (State != ConnectState.Connected)
            return;

        var lost = m_link!.TakeFrames(m_delivering, FrameBudget(Time.SmoothDelta));
        if (m_slowLine != null)
        {
            m_slowLine.Hold(m_delivering);
            m_slowLine.TakeDue(m_delivering);
            lost &= m_slowLine.IsEmpty;
        }

        while (m_delivering.TryDequeue(out var frame))
            Deliver(frame);

        // A handler may have closed the connection.
        if (!lost || State != ConnectState.Connected)
            return;

        Clear();
        State = ConnectState.Disconnected;
        OnDisconnected?.Invoke();
    }

    public void Close() => Clear();

    /// <summary>The full number at full rate, falling towards a tenth of it, so that messages do not stretch slow frames.</summary>
    private static int FrameBudget(float frameSeconds)
    {
        var speed = frameSeconds <= FullRateFrameSeconds ? 1 : FullRateFrameSeconds / frameSeconds;
        return (int)(TCPCommon.PACKET_PROCESS_PERFRAME * (1 + (9.0 * speed)) / 10);
    }

    private async Task<(Socket? Socket, int Error)> ConnectAsync(string ipOrName, int port)
    {
        var addresses = await Resolve(ipOrName);
        if (addresses.Length == 0)
            return (null, TCPCommon.ErrorDNS);

        foreach (var address in addresses)
        {
            if (await TryConnect(address, port) is { } socket)
                return (socket, 0);
        }

        return (null, TCPCommon.ErrorConnectTimeout);
    }

    private async Task<IPAddress[]> Resolve(string ipOrName)
    {
        try
        {
            // The resolver takes an empty name for this machine's own.
            return string.IsNullOrWhiteSpace(ipOrName) ? [] : await Dns.GetHostAddressesAsync(ipOrName, m_closing.Token);
        }
        catch (Exception error) when (error is SocketException or ArgumentException or OperationCanceledException)
        {
            return [];
        }
    }

    private async Task<Socket?> TryConnect(IPAddress address, int port)
    {
        using var timer = CancellationTokenSource.CreateLinkedTokenSource(m_closing.Token);
        timer.CancelAfter(TCPCommon.CONNECT_TIMEOUT);
        Socket? socket = null;
        try
        {
            socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, SendTimeout = m_timeout };
            await socket.ConnectAsync(address, port, timer.Token);
            m_ports = (port, ((IPEndPoint)socket.LocalEndPoint!).Port);
            ServerAddress = address;
            return socket;
        }
        catch (Exception error)
        {
            if (!timer.IsCancellationRequested)
                Log.Info($"Connect error :{error.Message}");
            socket?.Dispose();
            return null;
        }
    }

    private void Try() => (m_attempt, m_frameOfTry) = (Workers.Watch(Task.Run(m_try!)), Time.Frame);

    private void FollowAttempt()
    {
        if (m_attempt == null && Time.RealNow >= m_nextTry)
            Try();

        // It would be chance whether one that has only just begun is over.
        if (m_attempt is not { IsCompleted: true } || m_frameOfTry == Time.Frame)
            return;

        var (socket, error) = m_attempt.Result;
        m_attempt = null;
        if (socket != null)
            AfterConnected(socket);
        else if (error == TCPCommon.ErrorConnectTimeout && !IsTimeOver)
            m_nextTry = Time.RealNow + SecondsBetweenTries;
        else
            ConnectFailed(error);
    }

    private void AfterConnected(Socket socket)
    {
        m_link = new TCPLink(socket, m_protocolResolver!, m_ports.Server, m_ports.Client);
        if (!socket.Connected)
        {
            Log.Info("AfterConnected connect failed");
            ConnectFailed(0);
            return;
        }

        Log.Info("AfterConnected connect success");
        State = ConnectState.Connected;
        try
        {
            m_link.Start();
        }
        catch (OutOfMemoryException error)
        {
            Log.Error($"AfterConnected, exception:{error.Message}");
            ConnectFailed(0);
            return;
        }

        OnConnected?.Invoke();
    }

    private void ConnectFailed(int errorCode)
    {
        Log.Info($"Connect failed: {errorCode}");
        Clear();
        OnConnectFailed?.Invoke(errorCode);
    }

    private void Deliver(NetPackInfo frame)
    {
        try
        {
            OnReceived?.Invoke(frame.packet_content, frame.msg_size);
        }
        catch (Exception error)
        {
            CoreUtils.LogCaught(error);
        }

        m_buffers.Return(frame.packet_content);
    }

    private void Clear()
    {
        if (State == ConnectState.None)
            return;

        Log.Info("TcpConnector Clear");
        m_closing.Cancel();
        m_attempt?.ContinueWith(static attempt => attempt.Result.Socket?.Dispose(), TaskScheduler.Default);
        m_attempt = null;
        m_link?.Close();
        m_link = null;
        while (m_delivering.TryDequeue(out var frame))
            m_buffers.Return(frame.packet_content);
        Log.Info("TcpConnector Clear 2");
        State = ConnectState.None;
    }
}
