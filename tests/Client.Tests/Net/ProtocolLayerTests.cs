/*
 * Tests what lies between raw frames and published messages: joining big packages, timing replies
 * for the viewer, and the keep-alives with their time-out. The constructor connects, and Deliver
 * sends messages from the server's end and returns once they have been handled. Time passes only
 * where a test moves the clock, since waiting for the network runs frames of no length.
 */
using Google.Protobuf;
using Protomsg;

namespace Client.Tests;

public class ProtocolLayerTests : NetTest
{
    private const int RenameReplyId = 10005;

    private readonly List<Notification> _renames;
    /// <summary>
    /// Hears the notice that Deliver puts behind its messages as an end mark.
    /// </summary>
    private readonly List<Notification> _marks;

    public ProtocolLayerTests()
    {
        _renames = Listen(nameof(MsgGS2CLRenameReply));
        _marks = Listen(nameof(MsgGS2CLNewPlayerNotice));
        Connect();
    }

    /// <summary>Pieces are written session:index; each transfer has three.</summary>
    [Theory]
    [InlineData("7:0 7:1 7:2", 1, 0)]
    [InlineData("7:0 7:2 7:1 7:2", 1, 1)]
    [InlineData("7:1 7:2", 0, 2)]
    [InlineData("0:0 0:1 0:2", 0, 3)]
    [InlineData("7:0 8:0 7:1 8:1 7:2 9:0 9:1 9:2", 2, 2)]
    public void Pieces_are_joined_only_in_order(string pieces, int published, int rejected)
    {
        // A stray piece is rejected without ending the open transfer: in "7:0 7:2 7:1 7:2" the
        // early 7:2 is logged, and 7:1 and the second 7:2 still complete it. While 7 is open, 8:0
        // and 8:1 are both rejected; after 7:2 the way is free for 9. Session 0 is not accepted.
        Deliver([.. pieces.Split(' ').Select(piece => Piece(uint.Parse(piece[..1]), int.Parse(piece[2..])))]);

        Assert.Equal(Enumerable.Repeat("abcdefg", published), _renames.Select(heard => heard.BodyAs<MsgGS2CLRenameReply>().Name));
        Assert.Equal(rejected, Logged.Count(line => line.StartsWith("big package msg")));
    }

    [Fact]
    public void A_long_message_arrives_whole_even_after_a_handler_threw_at_the_last()
    {
        // The numbers 0 to 99999 make 488890 digits, far more than a 16-bit frame length can hold,
        // so the reply travels in pieces.
        var reply = new MsgGS2CLRenameReply { Name = string.Concat(Enumerable.Range(0, 100000)) };
        Facade.RegisterMediator(new TestMediator("Broken", _ => throw new InvalidOperationException(), nameof(MsgGS2CLRenameReply)));

        // The second reply shows that the exception at the end of the first left no half-finished
        // state behind.
        Deliver(reply, reply);

        Assert.Equal([reply, reply], _renames.Select(heard => heard.Body));
        Assert.Equal(2, TakeExceptions().Length);
    }

    [Fact]
    public void Half_a_transfer_does_not_outlive_its_link()
    {
        Deliver(Piece(7, 0));

        // Were session 7 still open on the new link, the pieces of session 1 would be rejected as
        // strays.
        Connect(Net.ReConnectGameServer);
        Deliver(Piece(1, 0), Piece(1, 1), Piece(1, 2));

        Assert.Single(_renames);
    }

    [Fact]
    public void An_endless_transfer_is_given_up()
    {
        // The indexes run in order from 0, so the number of pieces is the one reason to refuse
        // them. Session 8 then shows that a new transfer can begin.
        var endless = Enumerable.Range(0, BigPackages.MaxPieces + 1)
            .Select(index => new MsgGS2CLBigPackage { SessionId = 7, PackIdx = (uint)index });

        Deliver([.. endless, Piece(8, 0), Piece(8, 1), Piece(8, 2)]);

        Assert.Single(Logged, line => line.StartsWith("big package msg too long"));
        Assert.Single(_renames);
    }

    [Fact]
    public void A_viewer_sees_each_reply_with_the_time_since_its_own_request_and_no_map_notices()
    {
        var seen = new List<(int, float)>();
        Net.netClient!.IsNetworkingViewerEnable = true;
        Net.netClient.OnReceiveMessage = (id, _, seconds) => seen.Add((id, seconds));
        var mapNotices = Listen(nameof(MsgGS2CLEntityStopMoveNotice));
        Net.SendMessage(new MsgCL2GSRenameRequest());
        Clock.Advance(2);
        Net.SendMessage(new MsgCL2GSRenameRequest());
        Clock.Advance(1);

        Deliver(new MsgGS2CLRenameReply(), new MsgGS2CLEntityStopMoveNotice(), new MsgGS2CLRenameReply());

        // The requests left at 0 and 2 seconds and both replies come at 3, so they took 3 and 1.
        // The last entry is Deliver's end mark, which has no request and therefore gets -1.
        Assert.Equal([(RenameReplyId, 3), (RenameReplyId, 1), (10147, -1)], seen);
        Assert.Single(mapNotices);
    }

    [Fact]
    public void Answered_keep_alives_go_out_every_five_seconds_and_set_the_clock()
    {
        var time = ServerTimeModule.Instance;
        Net.SetHeartSend();
        // A round lasts 1 + 4 = 5 seconds. Six make 30, twice the time-out, so the link lives on
        // only because the replies count.
        for (var beat = 0; beat < 6; beat++)
        {
            var request = ReadRequest<MsgCL2GSKeepLiveRequest>();
            Assert.Equal(time.GetTicks(), request.ClientTime);
            Clock.Step(1);
            Deliver(new MsgGS2CLKeepLiveReply { ClientTime = request.ClientTime, ServerTime = 1_700_000_000_999 });
            // The reply comes one second after its request, hence a ping of 1000 ms. The server's
            // 999 ms are cut off, not rounded up.
            Assert.Equal((1000, 1_700_000_000), (time.Ping, time.GetServerTime()));
            Seconds(4);
        }

        Assert.Empty(Events);
    }

    [Fact]
    public void A_half_open_link_is_given_up_once_after_fifteen_seconds()
    {
        Net.SetHeartSend();
        // A second start must not lead to a second loss.
        Net.SetHeartSend();

        Seconds(15);
        Assert.Empty(Events);
        Seconds(1);
        Assert.Equal(["DisconnectedComplete 0"], Events);
        Seconds(60);
        Assert.Single(Events);
    }

    [Fact]
    public void A_game_that_has_stood_still_gives_the_server_its_whole_time_again()
    {
        Net.SetHeartSend();
        Seconds(2);
        Clock.Advance(20);

        // By now 22 seconds have gone by without an answer, yet the link must last 15 more and
        // fall within the 2 after that.
        Seconds(15);
        Assert.Empty(Events);
        Seconds(2);
        Assert.Single(Events);
    }

    [Fact]
    public void The_time_out_rests_while_the_game_is_away()
    {
        Net.SetHeartSend();
        Net.ResetHeartMsgRecvTime();

        // The reset suspends the time-out until SetHeartSend starts it anew with its full length.
        Seconds(100);
        Assert.Empty(Events);

        Net.SetHeartSend();
        Seconds(16);
        Assert.Single(Events);
    }

    /// <summary>
    /// The encoded reply has 9 bytes, a tag, a length and seven letters, so the indexes 0 to 2 take
    /// three bytes each. A higher index would reach past the end.
    /// </summary>
    private static MsgGS2CLBigPackage Piece(uint session, int index) => new()
    {
        SessionId = session,
        PackIdx = (uint)index,
        PackCount = 3,
        MsgType = RenameReplyId,
        Content = ByteString.CopyFrom(new MsgGS2CLRenameReply { Name = "abcdefg" }.ToByteArray(), index * 3, 3),
    };

    /// <summary>
    /// Messages are handled in the order sent, so once the mark is heard, those before it are done.
    /// Marks of earlier calls are cleared first, or the wait would end at once.
    /// </summary>
    private void Deliver(params IMessage[] messages)
    {
        _marks.Clear();
        Peer.Send(FramesOf([.. messages, new MsgGS2CLNewPlayerNotice()]));
        Pump(() => _marks.Count > 0);
    }

    /// <summary>
    /// Steps second by second, because a single long jump counts as a game that stood still.
    /// </summary>
    private void Seconds(int count)
    {
        for (; count > 0; count--)
            Clock.Step(1);
    }
}
