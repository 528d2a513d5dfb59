using Protomsg;

namespace Client;

/// <summary>Names the one conversation that has a new message.</summary>
public sealed class ChatNotifyData(ChatType type, long targetID, long senderID)
{
    public ChatType Type = type;
    public long targetID = targetID;
    public long senderID = senderID;
}
