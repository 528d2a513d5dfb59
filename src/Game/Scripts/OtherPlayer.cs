using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Protocol;
using Protomsg;
using Tables;

namespace Launcher;

/// <summary>A further player of a script: a bare connection to the local server, which keeps what it receives.</summary>
internal sealed class OtherPlayer(ulong account) : IDisposable
{
    private const int MostMilliseconds = 30_000;

    private readonly List<IMessage> _received = [];
    private NetworkStream? _stream;
    private long _marker;

    public long PlayerId { get; private set; }

    /// <summary>Logs in, unless he is in the game. The first time makes him a player.</summary>
    public void Enter(int port)
    {
        if (_stream != null)
            return;

        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, ReceiveTimeout = MostMilliseconds };
        socket.Connect(IPAddress.Loopback, port);
        _stream = new NetworkStream(socket, ownsSocket: true);
        Ask(new MsgCL2LSLoginRequest { Account = account, WebSession = "script", CampId = (uint)Data.All<ChooseInfluenceDefine>()[0].id });
        var ticket = _received.OfType<MsgLS2CLLoginReply>().Last();
        PlayerId = (long)ticket.PlayerId;
        Ask(new MsgCL2GSLoginRequest { PlayerId = ticket.PlayerId, LoginSession = ticket.LoginSession });
        Ask(new MsgCL2GSEnterGameRequest());
    }

    /// <summary>Returns when the request has been served.</summary>
    /// <exception cref="ScriptException">It was refused.</exception>
    public void Ask(IMessage request)
    {
        var before = _received.Count;
        Write(request);
        CatchUp();
        foreach (var message in _received.Skip(before))
        {
            if (message.Descriptor.FindFieldByName("error_code")?.Accessor.GetValue(message) is { } code && Convert.ToInt32(code) != 0)
                throw Road.RefusalOf(request, Convert.ToInt32(code));
        }
    }

    /// <summary>Reads all that the server has sent so far, which a keep-alive's reply comes after.</summary>
    public void CatchUp()
    {
        if (_stream == null)
            return;

        // A jump of the world's time brings such a reply unasked, with a later time than the last one sent: so these run backwards.
        Write(new MsgCL2GSKeepLiveRequest { ClientTime = --_marker });
        for (var message = Read(); (message as MsgGS2CLKeepLiveReply)?.ClientTime != _marker; message = Read())
            _received.Add(message);
    }

    /// <summary>Forgets the oldest message of that name whose JSON contains the text, and tells whether there was one.</summary>
    public bool Take(string name, string text)
    {
        CatchUp();
        return _received.Find(message => message.GetType().Name == name && message.ToString()!.Contains(text)) is { } found
            && _received.Remove(found);
    }

    /// <summary>The messages of that name in full, and the names of the others.</summary>
    public string Describe(string name) => string.Join('\n', _received
        .Select(message => message.GetType().Name == name ? $"{name} {message}" : message.GetType().Name).Distinct());

    public void Dispose()
    {
        _stream?.Dispose();
        _stream = null;
    }

    private void Write(IMessage request) => _stream!.Write(new FrameWriter().ToBytes(request));

    private IMessage Read()
    {
        var header = new byte[Frame.HeaderSize];
        _stream!.ReadExactly(header);
        var body = new byte[BinaryPrimitives.ReadUInt16LittleEndian(header) - Frame.HeaderSize];
        _stream.ReadExactly(body);
        return MessageCatalog.Find(BinaryPrimitives.ReadUInt16LittleEndian(header.AsSpan(Frame.LengthSize)))?.Parse(body)
            ?? throw new IOException("The server has sent what cannot be read.");
    }
}
