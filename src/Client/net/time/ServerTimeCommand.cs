using Protomsg;

namespace Client;

/// <summary>Sets the server's clock from each keep-alive reply.</summary>
public sealed class ServerTimeCommand : GameCmd
{
    public override void Execute(Notification notification) =>
        ServerTimeModule.Instance.Execute(notification.BodyAs<MsgGS2CLKeepLiveReply>());
}
