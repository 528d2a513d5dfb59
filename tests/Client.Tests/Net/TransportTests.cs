/*
 * Tests the connection at the level of bytes and frames: cutting, order, limits for each frame of
 * the game, and the ways a link can end. Most tests send numbered notices from the server's end
 * and compare Numbers with what should have been delivered. Net.netClient.Backlog tells how many
 * frames have arrived but not yet been handed out, so a test can wait for it without running a
 * frame.
 */
using System.Net.Sockets;
using Protomsg;

namespace Client.Tests;

public class TransportTests : NetTest
{
    private const string Numbered = nameof(MsgGS2CLRemoveStatusNotice);

    private readonly List<Notification> _heard;

    public TransportTests() => _heard = Listen(Numbered);

    private int[] Numbers => [.. _heard.Select(heard => (int)heard.BodyAs<MsgGS2CLRemoveStatusNotice>().StatusId)];

    [Fact]
    public void A_request_goes_out_as_length_id_and_body()
    {
        Connect();

        Facade.SendProtoBuf(new MsgCL2GSAllActivityInfosRequest());
        Facade.SendSproto(new SprotoType.ErrorMessage());
        Facade.SendProtoBuf(new MsgGS2CLKickoutNotice());
        Facade.SendProtoBuf(new MsgCL2GSRenameRequest { Name = new string('x', 65530) });
        Facade.SendProtoBuf(new MsgCL2GSRenameRequest { Name = "A" });

        // The length counts itself and the id: 4 for an empty body, 7 for the name "A" with its
        // tag and length. The two frames touch, so the three messages between them sent nothing.
        // The long name needs 65530 + 4 bytes of body and 4 of header, 65538, more than 16 bits
        // can hold.
        Assert.Equal([0x04, 0x00, 0xE6, 0x29, 0x07, 0x00, 0x14, 0x27, 0x0A, 0x01, 0x41], ReadBytes(11));
        Assert.Contains("can not send unkonw message:Protomsg.MsgGS2CLKickoutNotice", Logged);
        Assert.Contains(Logged, line => line.StartsWith("can not send too long message"));
    }

    [Fact]
    public void The_key_is_not_logged()
    {
        Connect();

        Net.SendMessage(new MsgCL2LSLoginRequest { Account = 4711, WebSession = "sesame" });

        // The account must appear, or the missing key would only show that nothing was logged.
        Assert.Contains(Logged, line => line.Contains("4711"));
        Assert.DoesNotContain(Logged, line => line.Contains("sesame"));
    }

    [Fact]
    public void A_frame_is_delivered_when_its_last_byte_has_come()
    {
        Connect();
        foreach (var next in Notices(1, 1))
        {
            // The pause gives the previous byte time to arrive. The check comes before the next
            // send, so the last one is made with a single byte missing.
            Thread.Sleep(5);
            Step();
            Assert.Empty(_heard);
            Peer.Send([next]);
        }

        Pump(() => _heard.Count > 0);
        Assert.Equal([1], Numbers);
    }

    [Fact]
    public void Garbage_that_can_be_cut_is_passed_over()
    {
        Connect();

        // The frames are an empty one, one with a single byte where an id needs two, one with the
        // unknown id 1, and one with a known id whose body cannot be parsed. Their lengths are
        // right, so the next frame can be found.
        Peer.Send([2, 0, 3, 0, 9, 4, 0, 1, 0, 5, 0, 10231 & 0xFF, 10231 >> 8, 0xFF, .. Notices(1, 1)]);

        Pump(() => _heard.Count > 0);
        Assert.Equal([1], Numbers);
        Assert.Contains("can not parse msgType:1", Logged);
        Assert.Contains("can not parse msgType:10231 msgLen:1", Logged);
        Assert.Empty(Events);
    }

    /// <summary>
    /// A length below 2 does not even cover its own field, so nobody can tell where the next frame
    /// starts. Notices 1 and 2 are still delivered, 3 is not, and the client closes its end.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_length_that_cannot_be_cut_ends_the_link(byte length)
    {
        Connect();

        Peer.Send([.. Notices(1, 2), length, 0, .. Notices(3, 1)]);

        PumpForEvent();
        Assert.Equal(["DisconnectedComplete 0"], Events);
        Assert.Equal([1, 2], Numbers);
        Assert.Equal(0, Peer.Receive(new byte[1]));
    }

    [Fact]
    public void All_that_came_before_a_hang_up_is_delivered_before_the_loss_is_told_once()
    {
        Connect();

        // The last three bytes promise a frame of 9 that never gets complete. It is dropped
        // without holding up the loss.
        Peer.Send([.. Notices(1, 1000), 9, 0, 1]);
        Peer.Close();

        PumpForEvent();
        Assert.Equal(Enumerable.Range(1, 1000), Numbers);
        Step(5);
        Assert.Equal(["DisconnectedComplete 0"], Events);
    }

    [Fact]
    public void A_reset_is_a_loss_too()
    {
        Connect();

        // Lingering for zero seconds makes Close reset the connection instead of ending it in
        // order.
        Peer.LingerState = new LingerOption(true, 0);
        Peer.Close();

        PumpForEvent();
        Assert.Equal(["DisconnectedComplete 0"], Events);
    }

    [Theory]
    [InlineData(0.015, 100)]
    [InlineData(1.0 / 30, 53)]
    [InlineData(2, 10)]
    public void Slow_frames_deliver_fewer_messages(double frameSeconds, int budget)
    {
        Connect();
        for (var frame = 0; frame < 100; frame++)
            Clock.Step(frameSeconds);
        Peer.Send(Notices(1, 250));
        // All 250, more than any of the budgets, must be waiting before the measured step, or the
        // count would depend on the network.
        Await(() => Net.netClient!.Backlog == 250);

        Clock.Step(frameSeconds);

        Assert.Equal(budget, _heard.Count);
    }

    [Fact]
    public void What_comes_after_a_peer_in_step_was_asked_waits_for_the_next_frame()
    {
        Connect();
        Peer.Send(Notices(1, 1));
        Await(() => Net.netClient!.Backlog == 1);
        // Asking marks what has arrived so far. Notice 2 is in the backlog before the next step,
        // and yet that step delivers only 1.
        Assert.True(CoreUtils.IsInStepWith(Port, (_, _, received) => received > 0));
        Peer.Send(Notices(2, 1));
        Await(() => Net.netClient!.Backlog == 2);

        Step();
        Assert.Equal([1], Numbers);
        Step();
        Assert.Equal([1, 2], Numbers);
    }

    [Fact]
    public async Task A_flood_backs_up_at_its_sender_while_the_game_stalls_and_nothing_is_lost()
    {
        const int Count = 60000;
        Log.Filter = LogKind.Warning;
        Connect();

        // Send blocks once the buffers are full, so it needs a thread of its own; here it would
        // stall the test before the game could read.
        var sending = Task.Run(() => Peer.Send(Notices(1, Count)), TestContext.Current.CancellationToken);
        Await(() => Net.netClient!.Backlog >= TCPCommon.MaxQueuedFrames);
        // Leaves time for the backlog to grow past its limit, if it would.
        Thread.Sleep(100);

        // The limit is looked at between reads, and one read brings at most this many.
        Assert.InRange(Net.netClient!.Backlog, 0, TCPCommon.MaxQueuedFrames + (TCPCommon.RECV_BUFFER_SIZE / 6));
        Pump(() => _heard.Count == Count);
        Assert.Equal(Enumerable.Range(1, Count), Numbers);
        await sending;
    }

    [Fact]
    public void A_server_that_reads_late_holds_up_no_frame_and_gets_everything()
    {
        const int Count = 300;
        Log.Filter = LogKind.Warning;
        Connect();

        // About 18 MB go out while the peer reads nothing. If sending waited for the reader, the
        // test would hang here, as the reading comes further down on the same thread.
        for (var number = 0; number < Count; number++)
            Net.SendMessage(new MsgCL2GSRenameRequest { Name = $"{number}".PadRight(60000) });
        Peer.Send(Notices(1, 1));
        Pump(() => _heard.Count > 0);

        for (var number = 0; number < Count; number++)
            Assert.Equal($"{number}", ReadRequest<MsgCL2GSRenameRequest>().Name.TrimEnd());
        Assert.Empty(Events);
    }

    [Fact]
    public void A_handler_that_throws_stops_nothing_and_one_that_closes_stops_everything()
    {
        Connect();
        Facade.RegisterMediator(new TestMediator("Moody", _ => React(), Numbered));
        Peer.Send(Notices(1, 5));
        Await(() => Net.netClient!.Backlog == 5);

        Step(3);

        // The handler throws at the first notice and closes the connection at the second, so 3 to
        // 5 are dropped although they had arrived. Closing by one's own will is not told as a
        // loss.
        Assert.Equal([1, 2], Numbers);
        Assert.Empty(Events);
        Assert.Contains("handler", Assert.Single(TakeExceptions()));

        void React()
        {
            if (_heard.Count == 1)
                throw new InvalidOperationException("handler");
            Net.CloseGameServer();
        }
    }

    [Fact]
    public void Failures_tell_what_was_tried()
    {
        // Read while the listener still runs, because the number comes from its bound socket.
        var port = Port;
        Connect();
        StopListening();

        Net.ReConnectGameServer();
        StepUntil(() => Events.Length == 1);
        Net.RedirectGameServer("127.0.0.1", port);
        StepUntil(() => Events.Length == 2);
        Net.RedirectGameServer("", port);
        StepUntil(() => Events.Length == 3);
        Net.RedirectGameServer("127.0.0.1", 70000);
        StepUntil(() => Events.Length == 4);

        // A refused connection and the impossible port 70000 both give 199, an empty address 101.
        // Only the attempt to reconnect is named ReconnectFail.
        Assert.Equal(["ReconnectFail 199", "ConnectFail 199", "ConnectFail 101", "ConnectFail 199"], Events);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_replaced_connection_is_closed_and_never_heard_again(bool sameLayer)
    {
        var states = Listen(CmdConstant.LoginEvent);
        Connect();
        var old = Peer;
        old.Send(Notices(1, 3));
        // Three notices wait undelivered in the old connection. They must be dropped with it,
        // although frames run while the new one is being made.
        Await(() => Net.netClient!.Backlog == 3);

        Connect(sameLayer ? Net.ReConnectGameServer : Net.Connection);
        Peer.Send(Notices(4, 1));

        Pump(() => _heard.Count > 0);
        Assert.Equal([4], Numbers);
        // Receiving 0 bytes means that the client has closed the old link, and this must not be
        // told as a loss.
        Assert.Equal(0, old.Receive(new byte[1]));
        Assert.Empty(Events);
        Assert.Equal(sameLayer ? LoginState.ConnectGameServer : LoginState.ConnectLoginServer, states[^1].Body);
    }

    [Fact]
    public void Quitting_closes_the_connection()
    {
        Connect();

        Quit();

        Assert.Equal(0, Peer.Receive(new byte[1]));
    }

    /// <summary>
    /// Numbers the notices upwards from first, so that a gap, a repeat or a wrong order shows in
    /// Numbers. The smallest frame has 6 bytes: 4 of header, a tag and a number up to 127.
    /// </summary>
    private static byte[] Notices(int first, int count) =>
        FramesOf(Enumerable.Range(first, count).Select(number => new MsgGS2CLRemoveStatusNotice { StatusId = (uint)number }));
}
