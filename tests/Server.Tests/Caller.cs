/*
 * Drives the server over a real loopback socket as a game client would, with blocking reads and no
 * background thread. Send frames a request and writes it; Await then reads messages one by one
 * until the wanted one arrives and leaves the others in Notices. Ask joins the two, and Enter
 * chains login, entry and a ping. Await clears Notices before it reads, so a test must look at
 * them before its next request.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Protocol;
using Protomsg;

namespace Server.Tests;

/// <summary>A bare client on a real socket. Every wait fails after ten seconds.</summary>
public sealed class Caller : IDisposable
{
    private readonly TcpClient _tcp = new(AddressFamily.InterNetwork) { ReceiveTimeout = 60_000, SendTimeout = 60_000, NoDelay = true };
    private readonly NetworkStream _stream;

    public Caller(int port)
    {
        _tcp.Connect(IPAddress.Loopback, port);
        _stream = _tcp.GetStream();
    }

    /// <summary>What came before the latest reply; after <see cref="Enter"/>, what came with the entry.</summary>
    public List<IMessage> Notices { get; } = [];

    public void Dispose() => _tcp.Dispose();

    public void Send(IMessage request) => Send(new FrameWriter().ToBytes(request));

    public void Send(byte[] bytes) => _stream.Write(bytes);

    public TReply Ask<TReply>(IMessage request) where TReply : IMessage
    {
        Send(request);
        return Await<TReply>();
    }

    public TReply Await<TReply>(Func<TReply, bool>? isWanted = null) where TReply : IMessage
    {
        Notices.Clear();
        while (Receive() is { } message)
        {
            if (message is TReply reply && isWanted?.Invoke(reply) != false)
                return reply;
            Notices.Add(message);
        }

        throw new EndOfStreamException($"The server has hung up before {typeof(TReply).Name}.");
    }

    /// <summary>The code of the reply, whichever class that has. What has come before it stays in <see cref="Notices"/>.</summary>
    public ErrorCode CodeOf(IMessage request)
    {
        // The class of the reply is known only at run time, so the handler registered for the
        // request's id makes an empty one, and its type picks the answer out of the stream.
        var kind = Handler.ById[MessageCatalog.Find(request.GetType())!.Id].NewReply()!.GetType();
        Send(request);
        var reply = Await<IMessage>(message => message.GetType() == kind);
        return (ErrorCode)Convert.ToInt32(reply.Descriptor.FindFieldByName("error_code").Accessor.GetValue(reply));
    }

    /// <summary>Returns once everything sent so far has been served.</summary>
    public void Ping() => Ask<MsgGS2CLKeepLiveReply>(new MsgCL2GSKeepLiveRequest());

    public int LogIn(MsgLS2CLLoginReply ticket) =>
        Ask<MsgGS2CLLoginReply>(new MsgCL2GSLoginRequest { PlayerId = ticket.PlayerId, LoginSession = ticket.LoginSession }).ErrorCode;

    public Caller Enter(MsgLS2CLLoginReply ticket)
    {
        Assert.Equal(0, LogIn(ticket));
        Assert.Equal(0, Ask<MsgGS2CLEnterGameReply>(new MsgCL2GSEnterGameRequest()).ErrorCode);
        Assert.Empty(Notices);
        // The entry notices follow the entry reply, so the ping reads up to its own answer and
        // thereby gathers them in Notices.
        Ping();
        return this;
    }

    public T Notice<T>() => Assert.Single(Notices.OfType<T>());

    /// <summary>All that still comes before the server hangs up.</summary>
    public List<IMessage> ReadToEnd()
    {
        var rest = new List<IMessage>();
        while (Receive() is { } message)
            rest.Add(message);
        return rest;
    }

    /// <summary>
    /// Returns null once the server has closed or reset the link, also in the middle of a frame. A
    /// read that times out is an IOException of another kind and goes through to the test.
    /// </summary>
    private IMessage? Receive()
    {
        try
        {
            var header = new byte[Frame.HeaderSize];
            _stream.ReadExactly(header);
            // The length in the header counts the header too: a frame of length 5 has a body of
            // one byte.
            var body = new byte[BinaryPrimitives.ReadUInt16LittleEndian(header) - Frame.HeaderSize];
            _stream.ReadExactly(body);
            return MessageCatalog.Find(BinaryPrimitives.ReadUInt16LittleEndian(header.AsSpan(Frame.LengthSize)))!.Parse(body);
        }
        catch (IOException error)
            when (error is EndOfStreamException || error.InnerException is SocketException { SocketErrorCode: SocketError.ConnectionReset })
        {
            return null;
        }
    }
}
