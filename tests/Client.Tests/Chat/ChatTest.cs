/*
 * Lets a test play the other players in a chat. Line builds a message as the server would send it,
 * Say delivers it as a notice and returns what the contact then holds as its last message, and Ids
 * lists the stored messages in order.
 */
using Google.Protobuf.WellKnownTypes;
using Protomsg;

namespace Client.Tests;

/// <summary>A model in which other players write.</summary>
public abstract class ChatTest : MailTest
{
    protected const long Ann = 6_000_000_042;

    protected static ChatProxy Chat => Proxy<ChatProxy>();

    protected static ChatContact World => Chat.WorldContact!;

    protected static ChatMessage Line(
        long id, string text = "Hi", ChatContentType type = default, long from = Ann, long? time = null, Any? extra = null) => new()
    {
        MsgId = (ulong)id,
        CreateTime = time ?? ServerNow,
        Sender = new ChatSender { PlayerId = (ulong)from, PlayerName = "Ann" },
        Info = new ChatInfo { Type = type, TextContent = text, AnyContent = extra },
    };

    protected static ChatMsg? Say(ChatMessage line, ChatType channel = ChatType.KChatKing, long to = 0)
    {
        Receive(new MsgGS2CLOneChatMessageNotice { Type = channel, ChatMessage = line, ReceiveId = (ulong)to });
        // A private message to the player is kept under its sender, so the contact is looked up by
        // the sender's id in that case and by the receiver's otherwise.
        return Chat.GetChatContact(channel, to == Rid ? (long)line.Sender.PlayerId : to)?.lastMsg;
    }

    protected static long[] Ids(ChatContact contact) => [.. contact.ChatMsgList.ChatMsg.Select(message => message.uniqueIndex)];
}
