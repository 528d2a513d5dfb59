/*
 * Checks that a refused rename puts its text on the screen one time, whether the asking window
 * still listens or was removed between request and reply. The test sends the reply through its own
 * socket and then counts the labels under UIRoot.
 */
using Engine.UI;
using Protomsg;

namespace Client.Tests;

public sealed class LateRefusalTests : NetTest
{
    private const int NameTaken = 1152;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_refusal_is_told_once_also_when_its_window_has_closed_before(bool closesFirst)
    {
        Connect();
        var window = new AskingWindow();
        Facade.RegisterMediator(window);
        Net.SendMessage(new MsgCL2GSRenameRequest());
        if (closesFirst)
            Facade.RemoveMediator(window.MediatorName);

        var replies = Listen(nameof(MsgGS2CLRenameReply));
        Peer.Send(FramesOf(new MsgGS2CLRenameReply { ErrorCode = NameTaken }));
        Pump(() => replies.Count > 0);

        StepUntil(() => Told() == 1, "the refusal");
        // The wait ends at the first telling, so twenty more steps follow in which a second one
        // would show up.
        Step(20);
        Assert.Equal(1, Told());
    }

    private static int Told() =>
        LoosePath.Find("UIRoot")!.GetAllInChildren<Text>().Count(label => label.text == "This name is already taken.");

    private sealed class AskingWindow() : WindowMediator<GameView>(new SceneObject("window"))
    {
        protected override void Listen() => On<MsgGS2CLRenameReply>(reply => Shortcuts.Refused(reply.ErrorCode));
    }
}
