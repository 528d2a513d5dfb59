/*
 * Starts a complete client in the process and gives its frame loop a stream of four repeated
 * notices to digest. Everything the client hears is observed through Listener mediators, whose
 * running total in _received tells both parts when their messages have arrived. The throughput
 * part is fed by a bare socket and sets the client's rate beside that of parsing alone. The steady
 * part logs in to a real server, lets a second thread broadcast, and steps frames by the same
 * stopwatch. StartClient must come first, since both parts use its facade, proxy and counting
 * listener.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Client;
using Google.Protobuf;
using Protocol;
using Protomsg;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>
/// Messages over loopback through the whole client stack: socket, cutting, registry, notification. First as fast as the client's tick
/// takes them, then from the real server at a steady rate. The option is the length of the second part in seconds.
/// </summary>
internal sealed class NetBenchmark : IBenchmark
{
    private const int Batch = 1000;
    private const int Batches = 1000;
    private const int SteadyRate = 5000;
    private const int FrameRate = 60;

    /// <summary>
    /// Senders go round this list by index, and ParseAll picks its parser by the same order. Batch
    /// is a multiple of the list's length (1000 = 250 × 4), so a batch can be repeated without
    /// breaking the cycle.
    /// </summary>
    private static readonly IMessage[] s_mix =
    [
        new MsgGS2CLUpdateItemNotice { Info = new() { ItemId = 201010002, Count = 17 } },
        new MsgGS2CLPlayerAttributeNotice
        {
            Attributes = { Enumerable.Range(2, 4).Select(kind => new PlayerAttribute { Type = 1, SubType = (uint)kind, Value = 123456 }) },
        },
        new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { 100001, 100002, 100003 } },
        new MsgGS2CLUpdateStatusNotice { Status = new() { Id = 30103, EndTime = 1_800_000_000 } },
    ];

    private readonly NetProxy _net = new();
    private long _received;

    public string Name => "net";

    public void Run(string[] options)
    {
        var data = Directory.CreateTempSubdirectory("net-benchmark-");
        try
        {
            StartClient(data.FullName);
            MeasureThroughput();
            MeasureSteadyLoad(options is [var seconds] ? int.Parse(seconds) : 60);
        }
        finally
        {
            // The client stops before its data folder is deleted, also when a measurement throws.
            GameLoop.Shutdown();
            data.Delete(recursive: true);
        }
    }

    /// <summary>
    /// Tests the condition before the first step, so nothing runs if it already holds. The frames
    /// run on the caller's thread.
    /// </summary>
    private static void StepUntil(Func<bool> condition)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            if (watch.Elapsed.TotalSeconds > 30)
                throw new TimeoutException("The benchmark's client is stuck.");
            GameLoop.Step();
        }
    }

    /// <summary>Does something, then runs frames until a notification of that name has come.</summary>
    private static Notification Await(string name, Action cause)
    {
        Notification? heard = null;
        // Listening begins before the cause runs, so a notification raised during it is not
        // missed; of several, the first is kept.
        var listener = new Listener(notification => heard ??= notification, name);
        AppFacade.GetInstance().RegisterMediator(listener);
        cause();
        StepUntil(() => heard != null);
        AppFacade.GetInstance().RemoveMediator(listener.MediatorName);
        return heard!.Value;
    }

    private static (double PerSecond, double BytesEach) Measure(int messages, Action work)
    {
        var allocated = GC.GetTotalAllocatedBytes(precise: true);
        var watch = Stopwatch.StartNew();
        work();
        // The time is read before the second precise count, which therefore does not lengthen it.
        // The bytes are those of all threads in the process.
        return (messages / watch.Elapsed.TotalSeconds, (GC.GetTotalAllocatedBytes(precise: true) - allocated) / (double)messages);
    }

    private static void ParseAll(ReadOnlySpan<byte> frames)
    {
        // Each pass slices off one whole frame and ends when no complete one is left.
        for (var i = 0; Frame.Cut(frames, out var frame) == FrameStatus.Complete; i++, frames = frames[frame.Length..])
            s_mix[i % s_mix.Length].Descriptor.Parser.ParseFrom(frame.Body);
    }

    private void StartClient(string dataFolder)
    {
        GameLoop.Reset(TimeProvider.System);
        AppFolders.Use(ContentFolder.Find(), dataFolder);
        var facade = AppFacade.GetInstance();
        facade.RemoveCommand(AppFacade.STARTUP);
        var app = ClientApp.OpenStartScene();
        StepUntil(() => app.mCanUpdate);
        Log.Filter = LogKind.Warning;
        facade.RegisterProxy(_net);
        facade.RegisterMediator(new Listener(_ => _received++, [.. s_mix.Select(message => message.GetType().Name)]));
    }

    private void Connect(int port)
    {
        _net.SaveLoginInfo("127.0.0.1", port, "1", "", "", 0);
        Await(CmdConstant.NetEvent, _net.Connection);
    }

    /// <summary>
    /// A reply is recognised by its type name alone, so requests go out one at a time.
    /// </summary>
    private TReply Ask<TReply>(IMessage request) => Await(typeof(TReply).Name, () => _net.SendMessage(request)).BodyAs<TReply>();

    // The sender repeats bytes that are framed already, so that it adds no allocations of its own to the process's.
    private void MeasureThroughput()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Connect(((IPEndPoint)listener.LocalEndpoint).Port);
        // The system completes a connection to a listening socket before it is accepted, so
        // Connect can finish first.
        using var peer = listener.AcceptSocket();
        byte[] frames = [.. Enumerable.Range(0, Batch).SelectMany(i => new FrameWriter().ToBytes(s_mix[i % s_mix.Length]))];
        var service = PluginManager.Instance.FindModule<INetServcice>()!;

        Console.WriteLine($"{Batch * Batches:N0} messages of {frames.Length / Batch} bytes, the net module's tick in a loop; best of 5");
        Report("whole stack", Receive);
        Report("parsing alone", () => Repeat(() => ParseAll(frames)));
        _net.CloseGameServer();

        void Receive()
        {
            // The target is relative to the count so far, which lets the five runs follow one
            // another. Sending needs its own thread: Send blocks once the socket buffers are full,
            // and only this loop empties them.
            var all = _received + (Batch * Batches);
            new Thread(() => Repeat(() => peer.Send(frames))) { IsBackground = true }.Start();
            while (_received < all)
                service.Update();
        }

        static void Repeat(Action batch)
        {
            for (var i = 0; i < Batches; i++)
                batch();
        }

        static void Report(string what, Action work)
        {
            // Max compares tuples by their first item, so the bytes shown belong to the fastest
            // run.
            var (perSecond, bytes) = Enumerable.Range(0, 5).Select(_ => Measure(Batch * Batches, work)).Max();
            Console.WriteLine($"  {what,-14} {perSecond,12:N0} a second {bytes,8:F1} bytes each");
        }
    }

    private void MeasureSteadyLoad(int seconds)
    {
        using var server = new GameServer(new ServerOptions());
        Connect(server.Port);
        var ticket = Ask<MsgLS2CLLoginReply>(new MsgCL2LSLoginRequest { Account = 1, CampId = 101 });
        Ask<MsgGS2CLLoginReply>(new MsgCL2GSLoginRequest { PlayerId = ticket.PlayerId, LoginSession = ticket.LoginSession });
        Ask<MsgGS2CLMapAlarmNotice>(new MsgCL2GSEnterGameRequest());

        var pings = new List<long>();
        var losses = 0;
        var facade = AppFacade.GetInstance();
        facade.RegisterMediator(new Listener(_ => pings.Add(ServerTimeModule.Instance.Ping), nameof(MsgGS2CLKeepLiveReply)));
        facade.RegisterMediator(new Listener(_ => losses++, CmdConstant.NetEvent));
        _net.SetHeartSend();
        // Notices of the mix that came during login must not count, because the wait below wants
        // the exact total.
        _received = 0;

        var watch = Stopwatch.StartNew();
        var sender = new Thread(() => SendSteadily(server, watch, seconds * SteadyRate)) { IsBackground = true };
        sender.Start();
        var backlogs = RunFrames(watch, seconds * FrameRate);
        // One peak for each 600 frames: 60 s give six, 25 s give three, the last from 300 frames.
        var peaks = backlogs.Chunk(10 * FrameRate).Select(Enumerable.Max);
        // The last frame is due exactly at the end of the period, so the excess is its delay plus
        // its own work.
        var lateness = watch.Elapsed.TotalSeconds - seconds;
        sender.Join();
        StepUntil(() => _received == seconds * SteadyRate || losses > 0);

        Console.WriteLine($"{SteadyRate:N0} a second from the server for {seconds} s, at {FrameRate} frames a second");
        Console.WriteLine($"  delivered {_received:N0}; the last frame was {lateness * 1000:F0} ms late; links lost {losses}");
        Console.WriteLine($"  largest backlog after a frame, every 10 s: {string.Join(' ', peaks)}");
        Console.WriteLine($"  keep-alives answered {pings.Count}, the slowest in {pings.DefaultIfEmpty().Max()} ms");
    }

    private static void SendSteadily(GameServer server, Stopwatch watch, int count)
    {
        for (var sent = 0; sent < count; sent++)
        {
            // Message 5000 is due at 1 s. After an oversleep of 10 ms, 50 messages go out without
            // a pause, so the average rate holds.
            while (sent > watch.Elapsed.TotalSeconds * SteadyRate)
                Thread.Sleep(1);
            server.Broadcast(s_mix[sent % s_mix.Length]);
        }
    }

    private int[] RunFrames(Stopwatch watch, int count)
    {
        var backlogs = new int[count];
        for (var frame = 0; frame < count; frame++)
        {
            // Frame 0 is due after 16.7 ms. Late frames are not dropped but run back to back until
            // the clock is caught up.
            while (watch.Elapsed.TotalSeconds * FrameRate < frame + 1)
                Thread.Sleep(1);
            GameLoop.Step();
            backlogs[frame] = _net.netClient!.Backlog;
        }

        return backlogs;
    }

    /// <summary>
    /// At least one name is needed, as the first one also names the mediator.
    /// </summary>
    private sealed class Listener(Action<Notification> handle, params string[] names) : GameMediator($"Listener of {names[0]}")
    {
        public override string[] ListNotificationInterests() => names;

        public override void HandleNotification(Notification notification) => handle(notification);

        protected override void InitData()
        {
        }

        protected override void BindUIData()
        {
        }

        protected override void BindUIEvent()
        {
        }
    }
}
