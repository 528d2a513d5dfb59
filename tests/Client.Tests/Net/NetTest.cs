using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Protocol;

namespace Client.Tests;

/// <summary>Gives a test the connection proxy and a bare socket at the other end, through which it plays the server.</summary>
public abstract class NetTest : ClientTest
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly List<Socket> _peers = [];
    private readonly List<Notification> _events;

    protected NetTest()
    {
        Boot();
        _listener.Start();
        Facade.RegisterProxy(Net);
        Net.SaveLoginInfo("127.0.0.1", Port, "7", "key", "", 0);
        _events = Listen(CmdConstant.NetEvent);
    }

    protected NetProxy Net { get; } = new();

    protected int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>The server's end of the latest connection.</summary>
    protected Socket Peer => _peers[^1];

    /// <summary>The connection events so far, each as "name code".</summary>
    protected string[] Events => [.. _events.Select(heard => $"{heard.Body} {heard.Type}")];

    public override void Dispose()
    {
        base.Dispose();
        _peers.ForEach(peer => peer.Dispose());
        _listener.Dispose();
    }

    protected static byte[] FramesOf(params IEnumerable<IMessage> messages) => [.. messages.SelectMany(new FrameWriter().ToBytes)];

    /// <summary>Waits for another thread without running a frame.</summary>
    protected static void Await(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, TimeSpan.FromSeconds(10)));

    /// <summary>Runs frames of no length, so that waiting for the network takes none of the game's time.</summary>
    protected void Pump(Func<bool> condition)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 20, string.Join('\n', Logged.TakeLast(10)));
            Clock.Step(0);
        }
    }

    protected void PumpForEvent()
    {
        var count = _events.Count;
        Pump(() => _events.Count > count);
    }

    /// <summary>Accepts the connection that the action starts; by default a first one.</summary>
    protected void Connect(Action? start = null)
    {
        (start ?? Net.Connection)();
        PumpForEvent();
        Assert.Equal("ConnectComplete 0", Events[^1]);
        _events.Clear();
        _peers.Add(_listener.AcceptSocket());
        Peer.ReceiveTimeout = 10000;
        Peer.NoDelay = true;
    }

    protected void StopListening() => _listener.Stop();

    protected byte[] ReadBytes(int count)
    {
        var bytes = new byte[count];
        using var stream = new NetworkStream(Peer);
        stream.ReadExactly(bytes);
        return bytes;
    }

    protected T ReadRequest<T>()
    {
        var rest = ReadBytes(BinaryPrimitives.ReadUInt16LittleEndian(ReadBytes(Frame.LengthSize)) - Frame.LengthSize);
        return Assert.IsType<T>(MessageCatalog.Find(BinaryPrimitives.ReadUInt16LittleEndian(rest))!.Parse(rest.AsSpan(Frame.IdSize)));
    }
}
