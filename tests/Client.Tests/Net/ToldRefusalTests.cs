/*
 * Sends the client replies that carry the same error code and counts the labels that tell it. One
 * tip is expected, or none where the game asked by itself or a listener has marked the reply as
 * handled.
 */
using Engine.UI;
using Google.Protobuf;
using Protomsg;

namespace Client.Tests;

public sealed class ToldRefusalTests : NetTest
{
    private const int NameTaken = 1152;

    public static TheoryData<IMessage, int> Replies => new()
    {
        { new MsgGS2CLRenameReply { ErrorCode = NameTaken }, 1 },
        { new MsgGS2CLIssueDecreeReply { ErrorCode = NameTaken }, 1 },

        // The game has asked this by itself, and the listener below explains the other.
        { new MsgGS2CLViewMapReply { ErrorCode = NameTaken }, 0 },
        { new MsgGS2CLTransportReply { ErrorCode = NameTaken }, 0 },
    };

    [Theory]
    [MemberData(nameof(Replies))]
    public void A_refusal_is_told_once_unless_a_listener_has_handled_it(IMessage reply, int tips)
    {
        Connect();
        Facade.RegisterMediator(new TestMediator(
            "Carter", heard => ((MsgGS2CLTransportReply)heard.Body!).IsHandled = true, nameof(MsgGS2CLTransportReply)));
        // This notice is sent behind the reply, so hearing it proves that the reply was handled.
        // Without it and the twenty steps, a count of 0 would prove nothing.
        var last = Listen(nameof(MsgGS2CLTransportArriveNotice));

        Peer.Send(FramesOf(reply, new MsgGS2CLTransportArriveNotice()));
        Pump(() => last.Count > 0);
        Step(20);

        Assert.Equal(tips, LoosePath.Find("UIRoot")!.GetAllInChildren<Text>().Count(label => label.text == "This name is already taken."));
    }
}
