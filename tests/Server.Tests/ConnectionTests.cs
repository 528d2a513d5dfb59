/*
 * Tests the link itself and not the game: framing, the order of login and entry, silence, stalled
 * readers, foreign protocols and shutdown. Most tests send something improper on one connection
 * and then ping, on the same or another one, to show that the server still serves. Dropped
 * requests get no answer, so their proof is an empty Notices after the next reply, together with
 * the ids in the log.
 */
using Protocol;

namespace Server.Tests;

public class ConnectionTests : WorldTest
{
    /// <summary>
    /// A frame's length includes its four header bytes, so 0 to 3 are impossible. The request in
    /// front of the garbage must still be answered.
    /// </summary>
    [Theory]
    [InlineData(new byte[] { 0, 0 })]
    [InlineData(new byte[] { 1, 0 })]
    [InlineData(new byte[] { 2, 0 })]
    [InlineData(new byte[] { 3, 0, 9 })]
    public void A_frame_shorter_than_its_header_ends_the_link_after_what_came_before(byte[] garbage)
    {
        var caller = Connect();

        caller.Send([.. new FrameWriter().ToBytes(new MsgCL2GSKeepLiveRequest()), .. garbage]);

        Assert.IsType<MsgGS2CLKeepLiveReply>(Assert.Single(caller.ReadToEnd()));
        Connect().Ping();
    }

    [Fact]
    public void Requests_out_of_turn_and_the_orders_of_other_servers_are_dropped()
    {
        var caller = Connect();
        caller.Send(new MsgCL2GSEnterGameRequest());
        caller.LogIn(Ticket());
        Assert.Empty(caller.Notices);

        caller.Send(new MsgCL2GSCityInfoRequest());
        caller.Ask<MsgGS2CLEnterGameReply>(new MsgCL2GSEnterGameRequest());
        Assert.Empty(caller.Notices);

        // Reads away the notices of the entry, which would otherwise be taken for an answer to the
        // next message.
        caller.Ping();
        caller.Send(MessageCatalog.Find(10356)!.Creator());
        caller.Ping();
        Assert.Empty(caller.Notices);
        Assert.Equal(["10145", "10027", "10356"], Logged.Select(line => line.Split(' ')[1]));
    }

    [Fact]
    public void Garbage_in_any_request_is_survived()
    {
        var caller = Enter();
        // The fixed seed gives the same garbage in each run. Bodies have at most 11 bytes, so the
        // whole length fits in the low byte of the header.
        var random = new Random(1);
        ProtocolLog.Error = _ => { };
        foreach (var id in Handler.ById.Keys.SelectMany(id => Enumerable.Repeat(id, 20)))
        {
            var body = new byte[random.Next(12)];
            random.NextBytes(body);
            caller.Send([(byte)(4 + body.Length), 0, (byte)id, (byte)(id >> 8), .. body]);
        }

        // A lone 0xFF is a varint that breaks off, so this body can't be parsed; the answer is
        // expected to be a rename reply with an error.
        caller.Send([5, 0, 10004 & 0xFF, 10004 >> 8, 0xFF]);
        caller.Send(new MsgCL2GSKeepLiveRequest { ClientTime = 987654321 });
        // The garbage may have drawn keep-alive replies of its own, so only the one with this time
        // marks the end. Each wait clears Notices, which leaves the rename reply last.
        while (caller.Await<MsgGS2CLKeepLiveReply>().ClientTime != 987654321)
            continue;

        Assert.Equal(101, Assert.IsType<MsgGS2CLRenameReply>(caller.Notices[^1]).ErrorCode);
        Assert.Empty(Logged);
    }

    [Fact]
    public void Requests_are_answered_once_and_in_order_however_they_are_cut()
    {
        var caller = Connect();
        var times = Enumerable.Range(1, 2000).Select(number => (long)number).ToArray();
        var stream = times.SelectMany(time => new FrameWriter().ToBytes(new MsgCL2GSKeepLiveRequest { ClientTime = time }));

        // Pieces of five bytes end in the middle of headers and bodies alike. A lost or doubled
        // reply would shift the numbers after it.
        foreach (var chunk in stream.Chunk(5))
            caller.Send(chunk);

        Assert.Equal(times, times.Select(_ => caller.Await<MsgGS2CLKeepLiveReply>().ClientTime).ToArray());
    }

    /// <summary>
    /// The limit is tested on both sides: at 60 seconds the silent link still gets the broadcast,
    /// at 61 it is closed. Receiving does not count as a sign of life.
    /// </summary>
    [Fact]
    public void A_link_that_is_silent_for_a_minute_is_closed()
    {
        var (silent, talking) = (Enter(), Enter(account: 8));

        Clock.Advance(60);
        talking.Ping();
        Server.Broadcast(new MsgGS2CLNewPlayerNotice());
        silent.Await<MsgGS2CLNewPlayerNotice>();
        Clock.Advance(1);

        Assert.Empty(silent.ReadToEnd());
        talking.Ping();
    }

    [Fact]
    public void Links_that_never_log_in_keep_nobody_out()
    {
        var player = Enter();
        for (var i = 0; i < 200; i++)
            Connect();

        Enter(8);
        player.Ping();
    }

    /// <summary>
    /// "GE" read as a little-endian length is 71 + 69 * 256 = 17735. The page is filled to just
    /// that size, so the login behind it would start a proper frame.
    /// </summary>
    [Theory]
    [InlineData("GET / HTTP/1.1\r\n\r\n")]
    [InlineData("POST / HTTP/1.1\r\n\r\n")]
    public void What_speaks_another_language_is_hung_up_on_before_it_can_say_more(string line)
    {
        // Its first bytes are taken for a length, and a page can fill that up and go on with a login.
        var page = new byte[line[0] + (line[1] << 8)];
        System.Text.Encoding.ASCII.GetBytes(line).CopyTo(page, 0);
        var caller = Connect();

        caller.Send([.. page, .. new FrameWriter().ToBytes(new MsgCL2LSLoginRequest { Account = 9, CampId = 101, WebSession = "page" })]);

        Assert.Empty(caller.ReadToEnd());
        // The first player id is still free, so the login hidden in the page created nobody.
        Assert.Equal(1ul, Ticket().PlayerId);
    }

    [Fact]
    public void A_reader_that_stalls_is_dropped_and_holds_nobody_up()
    {
        var (stalled, reading) = (Enter(), Enter(account: 8));
        // Large, to fill the buffers of the stalled link soon, yet below the 65,535 bytes that a
        // frame's length can express.
        var notice = new MsgGS2CLDisplayPhotoNotice { Displayphoto = new string('x', 60000) };

        for (var sent = 0; sent < 2000 && Logged.IsEmpty; sent++)
        {
            Server.Broadcast(notice);
            reading.Await<MsgGS2CLDisplayPhotoNotice>();
        }

        Assert.Equal(["Player 1 does not read what is sent and is dropped."], Logged);
        Assert.NotEmpty(stalled.ReadToEnd());
        reading.Ping();
    }

    [Fact]
    public void A_planned_refusal_uses_the_replys_own_field_once()
    {
        var caller = Connect();
        caller.LogIn(Ticket());

        Server.Faults.RefuseNext<MsgCL2GSEnterGameRequest>(1028);

        Assert.Equal(1028, caller.Ask<MsgGS2CLEnterGameReply>(new MsgCL2GSEnterGameRequest()).ErrorCode);
        Assert.Equal(0, caller.Ask<MsgGS2CLEnterGameReply>(new MsgCL2GSEnterGameRequest()).ErrorCode);
        Assert.Empty(caller.Notices);
    }

    /// <summary>
    /// The notice must be written out before the socket closes, though Dispose follows without a
    /// pause.
    /// </summary>
    [Fact]
    public void A_kick_arrives_although_the_server_stops_at_once()
    {
        var caller = Enter();

        Server.Kick(KickoutReason.KKickoutReasonServerShutDown);
        Server.Dispose();

        Assert.Equal([new MsgGS2CLKickoutNotice { Reason = KickoutReason.KKickoutReasonServerShutDown }], caller.ReadToEnd());
    }
}
