/*
 * Runs the client's connection against a local server, through login, loss and reconnect. The
 * constructor asks the login server for a ticket and enters the game server with it, so a test
 * begins with a player in the game. Expect waits for a connection event and Ask for a message;
 * both start listening before they act, so that nothing quick is missed.
 */
using Google.Protobuf;
using Protomsg;

namespace Client.Tests;

/// <summary>The client's connection against the real server. The test plays the part of the login.</summary>
public class LocalServerTests : ServerTest
{
    private readonly NetProxy _net = new();
    private readonly MsgLS2CLLoginReply _ticket;

    public LocalServerTests()
    {
        Boot();
        Facade.RegisterProxy(_net);
        _net.SaveLoginInfo("localhost", LocalServer.Port, "7", "key", "", 101);
        Expect(NetEvent.ConnectComplete, _net.Connection);
        _ticket = Ask<MsgLS2CLLoginReply>(new MsgCL2LSLoginRequest { Account = 7, WebSession = "key", CampId = 101 });
        Enter(() => _net.RedirectGameServer(_ticket.NetAddress.Ip, (int)_ticket.NetAddress.Port));
    }

    [Theory]
    [InlineData("dropped")]
    [InlineData("half open")]
    [InlineData("restarted")]
    public void What_was_acknowledged_is_there_once_after_a_reconnect(string fault)
    {
        var replies = Listen(nameof(MsgGS2CLRenameReply));
        var gems = Listen(nameof(MsgGS2CLPlayerAttributeNotice));
        Ask<MsgGS2CLRenameReply>(new MsgCL2GSRenameRequest { Name = "Anna" });

        // The fault is set before the rename is sent, so that the request runs into it. The name
        // "Unheard" must not be found after the reconnect.
        Expect(NetEvent.DisconnectedComplete, () =>
        {
            Action fail = fault switch
            {
                "dropped" => LocalServer.Faults.DropOnNext<MsgCL2GSRenameRequest>,
                "half open" => LocalServer.Faults.MuteLinks,
                _ => RestartServer,
            };
            fail();
            _net.SendMessage(new MsgCL2GSRenameRequest { Name = "Unheard" });
        });
        var player = Enter(_net.ReConnectGameServer);

        // The first rename took the item; a second one, or the first again, would have cost gems.
        Assert.Equal(("Anna", CoreUtils.dataService.QueryRecord<DefaultStatsDefine>(1)!.e_money), (player.Name, (int)player.Emoney));
        Assert.Single(replies);
        Assert.Empty(gems);
    }

    [Fact]
    public void A_kick_is_heard_before_the_loss()
    {
        // One list hears both names, so it keeps the order in which they came.
        var heard = Listen(nameof(MsgGS2CLKickoutNotice), CmdConstant.NetEvent);

        Expect(NetEvent.DisconnectedComplete, () => LocalServer.Kick(KickoutReason.KKickoutReasonKickout));

        Assert.Equal([nameof(MsgGS2CLKickoutNotice), CmdConstant.NetEvent], heard.Select(notification => notification.Name));
    }

    [Fact]
    public void Texts_too_long_for_one_frame_come_back_in_pieces()
    {
        // A text of 60000 letters fits a frame, whose length has 16 bits, but the four together,
        // 240000, do not. The notice that brings them back has to be cut.
        string[] texts = [.. "abcd".Select(letter => new string(letter, 60000))];
        foreach (var (index, text) in texts.Index())
            _net.SendMessage(new MsgCL2GSUpdateClientLocalDataRequest { Type = (ClientLocalDataType)(index + 1), Data = text });
        // The updates are sent without waiting for answers, so a request that has one follows them
        // before the link is given up.
        Ask<MsgGS2CLCityInfoReply>(new MsgCL2GSCityInfoRequest());

        // The texts were stored under the types 1 to 4, so entry 0 is passed over.
        Assert.Equal(texts, Enter(_net.ReConnectGameServer).ClientLocalDatas.Skip(1));
    }

    /// <summary>
    /// Used for the first entry and for reconnects, with the same ticket. The heartbeat started at
    /// the end is what turns a silent server into a loss.
    /// </summary>
    private MsgGS2CLPlayerBaseNotice Enter(Action connect)
    {
        Expect(NetEvent.ConnectComplete, connect);
        Ask<MsgGS2CLLoginReply>(new MsgCL2GSLoginRequest { PlayerId = _ticket.PlayerId, LoginSession = _ticket.LoginSession });
        var player = Ask<MsgGS2CLPlayerBaseNotice>(new MsgCL2GSEnterGameRequest());
        _net.SetHeartSend();
        return player;
    }

    /// <summary>
    /// Fails also when a second event arrives together with the expected one.
    /// </summary>
    private void Expect(NetEvent expected, Action cause)
    {
        var events = Listen(CmdConstant.NetEvent);
        cause();
        StepUntil(() => events.Count > 0, $"{expected}");
        Assert.Equal(expected, Assert.Single(events).Body);
    }

    /// <summary>
    /// Returns the first T heard after the call, recognised by its type name alone and not matched
    /// to the request.
    /// </summary>
    private T Ask<T>(IMessage request)
    {
        var heard = Listen(typeof(T).Name);
        Facade.SendProtoBuf(request);
        StepUntil(() => heard.Count > 0, typeof(T).Name);
        return heard[0].BodyAs<T>();
    }
}
