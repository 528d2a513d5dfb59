using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Protocol;
using Protomsg;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>A server in this process whose time moves only when it is told to, and the one person who plays on it.</summary>
internal sealed class SwiftWorld : IDisposable
{
    private const ulong Account = 1;
    private const string Key = "key";

    private readonly FrameWriter _frames = new();
    private readonly GameServer _server;
    private readonly MsgLS2CLLoginReply _ticket;
    private TcpClient _link;
    private Stream _stream;
    private readonly DateTime _begin;
    private double _held;

    /// <param name="seed">Of the world's dice.</param>
    /// <param name="camp">The civilisation of the player.</param>
    /// <param name="begin">When the player comes for the first time.</param>
    public SwiftWorld(int seed, uint camp, DateTime begin)
    {
        _begin = begin;
        _server = new GameServer(new ServerOptions { Clock = new StandingClock(begin), Seed = seed });
        _server.Ready.Wait();
        (_link, _stream) = Connect();
        _ticket = Ask<MsgLS2CLLoginReply>(new MsgCL2LSLoginRequest { Account = Account, CampId = camp, WebSession = Key });
        Enter();
    }

    /// <summary>All items and gems that have come in so far, in hours of speed-ups that are worth as much.</summary>
    public double Prizes { get; private set; }

    /// <summary>Where the player's resources come from and go to.</summary>
    public Ledger Ledger { get; } = new();

    public void Enter()
    {
        _link.Dispose();
        (_link, _stream) = Connect();
        Ask<MsgGS2CLLoginReply>(new MsgCL2GSLoginRequest { PlayerId = _ticket.PlayerId, LoginSession = _ticket.LoginSession });
        Ask<MsgGS2CLEnterGameReply>(new MsgCL2GSEnterGameRequest());
    }

    public void Leave()
    {
        _link.Dispose();
        while (_server.Run(turn => turn.World.IsPlaying((long)_ticket.PlayerId)))
            Thread.Sleep(1);
    }

    /// <summary>Whatever falls due meanwhile happens, each thing at its own time.</summary>
    public void Pass(long seconds)
    {
        _server.SkipTime(seconds);
        Count("time");
    }

    /// <summary>What the player's client shows, read where it is kept.</summary>
    public T Read<T>(Func<Turn, Player, T> look) => _server.Run(turn => look(turn, turn.PlayerOf((long)_ticket.PlayerId)));

    /// <returns>Whether the server has done it.</returns>
    public bool Do(IMessage request)
    {
        var reply = Ask(request, Handler.ById[MessageCatalog.Find(request.GetType())!.Id].NewReply()!.GetType());
        Count(request.GetType().Name.Replace("MsgCL2GS", "").Replace("Request", ""));
        return Convert.ToInt32(reply.Descriptor.FindFieldByName("error_code").Accessor.GetValue(reply)) == 0;
    }

    public TReply Ask<TReply>(IMessage request) where TReply : IMessage => (TReply)Ask(request, typeof(TReply));

    public void Dispose()
    {
        _link.Dispose();
        _server.Dispose();
    }

    private void Count(string entry)
    {
        const int Hour = 201010004;
        var (day, stock, held) = Read((turn, player) => (
            (int)(DateTimeOffset.FromUnixTimeSeconds(turn.Now).UtcDateTime - _begin).TotalDays,
            new Cost(player.Food, player.Wood, player.Stone, player.Gold),
            (player.Gems + turn.RowsOf<ItemStack>(player)
                .Sum(stack => stack.Count * RewardWorth.OfItem(turn.Tables.Get<ItemDefine>(stack.ItemId))))
                / RewardWorth.OfItem(turn.Tables.Get<ItemDefine>(Hour))));
        Ledger.Note(day, entry, stock);
        Prizes += Math.Max(0, held - _held);
        _held = held;
    }

    private (TcpClient Link, Stream Stream) Connect()
    {
        var link = new TcpClient { NoDelay = true };
        link.Connect(IPAddress.Loopback, _server.Port);
        return (link, new BufferedStream(link.GetStream(), 1 << 16));
    }

    /// <summary>What comes before the reply is passed over.</summary>
    private IMessage Ask(IMessage request, Type reply)
    {
        var wanted = MessageCatalog.Find(reply)!;
        _link.GetStream().Write(_frames.ToBytes(request));
        var header = new byte[Frame.HeaderSize];
        while (true)
        {
            _stream.ReadExactly(header);
            var body = new byte[BinaryPrimitives.ReadUInt16LittleEndian(header) - Frame.HeaderSize];
            _stream.ReadExactly(body);
            if (BinaryPrimitives.ReadUInt16LittleEndian(header.AsSpan(Frame.LengthSize)) == wanted.Id)
                return wanted.Parse(body)!;
        }
    }

    private sealed class StandingClock(DateTime time) : TimeProvider
    {
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override long GetTimestamp() => time.Ticks;

        public override DateTimeOffset GetUtcNow() => new(time, TimeSpan.Zero);
    }
}
