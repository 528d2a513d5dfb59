using Google.Protobuf;

namespace Client;

/// <summary>What the facade needs of the connection proxy, which is registered as "NetProxy".</summary>
public interface IRequestSender
{
    void SendMessage(IMessage obj);

    void SendSproto(object obj);
}
