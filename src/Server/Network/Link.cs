using System.Net.Sockets;
using Google.Protobuf;
using Protocol;

namespace Server;

/// <summary>
/// One client's connection. A thread of its own reads and another writes, so the world never waits for a socket; the public members are
/// for the world thread.
/// </summary>
internal sealed class Link
{
    /// <summary>A client that falls this far behind in reading is dropped.</summary>
    public const int MaxUnsentBytes = 8 << 20;

    private readonly Socket _socket;
    private readonly ServerOptions _options;
    private readonly Action<Link, int, byte[]> _serve;
    private readonly FrameWriter _frames = new();
    private readonly Queue<byte[]> _unsent = new();
    private readonly Thread _writer;
    private int _unsentBytes;
    private long _lastHeard;
    private long _bytesServed;
    private long _clientClockLead;
    private volatile bool _hasSpoken;
    private volatile bool _closed;

    /// <param name="socket">Belongs to the link from now on.</param>
    /// <param name="options">For the clock and the log.</param>
    /// <param name="serve">Gets the id and body of each frame, on the reading thread.</param>
    public Link(Socket socket, ServerOptions options, Action<Link, int, byte[]> serve)
    {
        _socket = socket;
        _socket.NoDelay = true;
        ClientPort = (socket.RemoteEndPoint as System.Net.IPEndPoint)?.Port ?? 0;
        _options = options;
        _serve = serve;
        _lastHeard = options.Clock.GetTimestamp();
        _writer = new Thread(() => UseSocket(Write, Abort)) { IsBackground = true, Name = "Server write" };
        _writer.Start();
        new Thread(() => UseSocket(Read, Close)) { IsBackground = true, Name = "Server read" }.Start();
    }

    public Stage Stage { get; set; }

    /// <summary>0 until the connection has logged in.</summary>
    public long PlayerId { get; set; }

    /// <summary>Of its last login request.</summary>
    public SentKey? Key { get; set; }

    /// <summary>The hash of the session with which it logged in.</summary>
    public byte[] Session { get; set; } = [];

    /// <summary>What it looks at on the map; null until it has asked.</summary>
    public MapView? View { get; set; }

    /// <summary>The player's own entities of which this connection has been told.</summary>
    public HashSet<long> OwnEntities { get; } = [];

    public int ClientPort { get; }

    public long BytesServed => Volatile.Read(ref _bytesServed);

    public long BytesQueued { get; private set; }

    /// <summary>What the client's clock shows now, in milliseconds, going by its last keep-alive.</summary>
    public long ClientTime
    {
        get => _options.Clock.GetUtcNow().ToUnixTimeMilliseconds() + _clientClockLead;
        set => _clientClockLead += value - ClientTime;
    }

    /// <summary>Its requests are dropped.</summary>
    public bool IsMuted { get; set; }

    /// <summary>It has sent a whole frame.</summary>
    public bool HasSpoken => _hasSpoken;

    /// <summary>It takes no more requests and no more to send.</summary>
    public bool IsClosed => _closed;

    /// <summary>It is closed and the socket is gone.</summary>
    public bool HasEnded => !_writer.IsAlive;

    /// <summary>The time since its last whole frame.</summary>
    public TimeSpan Silence => _options.Clock.GetElapsedTime(Volatile.Read(ref _lastHeard));

    public void Send(IMessage message)
    {
        var bytes = _frames.ToBytes(message);
        lock (_unsent)
        {
            if (_closed)
                return;

            if (_unsentBytes <= MaxUnsentBytes)
            {
                _unsent.Enqueue(bytes);
                _unsentBytes += bytes.Length;
                BytesQueued += bytes.Length;
                Monitor.Pulse(_unsent);
                return;
            }
        }

        _options.Log($"Player {PlayerId} does not read what is sent and is dropped.");
        Abort();
    }

    public void Kick(KickoutReason reason)
    {
        Send(new MsgGS2CLKickoutNotice { Reason = reason });
        Close();
    }

    /// <summary>Hangs up once all that is queued has been sent.</summary>
    public void Close()
    {
        lock (_unsent)
        {
            _closed = true;
            Monitor.Pulse(_unsent);
        }
    }

    /// <summary>Hangs up now.</summary>
    public void Abort()
    {
        Close();
        UseSocket(() => _socket.Shutdown(SocketShutdown.Both), _socket.Dispose);
    }

    /// <summary>Gives a closed link some time to send the rest, then hangs up.</summary>
    public void Abort(TimeSpan after)
    {
        _writer.Join(after);
        Abort();
    }

    private static void UseSocket(Action use, Action then)
    {
        try
        {
            use();
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The peer is gone, or the other thread has hung up.
        }

        then();
    }

    private void Read()
    {
        var buffer = new byte[Frame.MaxLength];
        var held = 0;
        while (!_closed && _socket.Receive(buffer.AsSpan(held)) is > 0 and var read)
        {
            ReadOnlySpan<byte> rest = buffer.AsSpan(0, held + read);
            FrameStatus status;
            while ((status = Frame.Cut(rest, out var frame)) == FrameStatus.Complete)
            {
                Volatile.Write(ref _lastHeard, _options.Clock.GetTimestamp());
                _hasSpoken = true;
                _serve(this, frame.Id, frame.Body.ToArray());
                Interlocked.Add(ref _bytesServed, frame.Length);
                rest = rest[frame.Length..];
            }

            if (status != FrameStatus.Incomplete)
            {
                _options.Log("A frame is shorter than its header; the connection is closed.");
                return;
            }

            rest.CopyTo(buffer);
            held = rest.Length;
        }
    }

    private void Write()
    {
        while (TakeUnsent() is { } bytes)
        {
            for (var sent = 0; sent < bytes.Length;)
                sent += _socket.Send(bytes.AsSpan(sent));
        }
    }

    private byte[]? TakeUnsent()
    {
        lock (_unsent)
        {
            while (_unsent.Count == 0 && !_closed)
                Monitor.Wait(_unsent);
            if (!_unsent.TryDequeue(out var bytes))
                return null;

            _unsentBytes -= bytes.Length;
            return bytes;
        }
    }
}
