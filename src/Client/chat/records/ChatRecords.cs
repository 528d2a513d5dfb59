// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Makes lines of chat records.</summary>
public static class ChatRecords
{
    extension(ChatProxy)
    {
        /// <summary>A record names its receiver; the line names who wrote it.</summary>
        public static ChatMsg ChatInfoToChatMsg(long targetId, ChatInfo record)
        {
            record.toRid = targetId == record.toRid ? Proxy<PlayerProxy>().Rid : targetId;
            var line = new ChatMsg();
            line.SetChatMsg(record);
            return line;
        }
    }

    extension(ChatMsg line)
    {
        public void SetChatMsg(ChatInfo record) => line.SetChatMsg(record.toRid, record.msg ?? "", EnumMsgType.Text, record.timeStamp);
    }
}
