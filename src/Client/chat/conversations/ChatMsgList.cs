namespace Client;

/// <summary>The messages of one conversation: the server's and the local ones, each by ascending time.</summary>
public sealed class ChatMsgList
{
    public bool bDirty = true;

    private readonly List<ChatMsg> m_chatMsgwithTime = [];

    public List<ChatMsg> ChatMsg { get; } = [];

    public List<ChatMsg> ChatLocalMsg { get; } = [];

    /// <summary>What the window lists: all of them, the newest first, with lines that tell the time.</summary>
    public List<ChatMsg> ChatMsgWithTime
    {
        get
        {
            if (bDirty)
                SetTimeStamp();
            return m_chatMsgwithTime;
        }
    }

    public int GetAllMsgCount() => ChatMsg.Count + ChatLocalMsg.Count;

    public void Add(ChatMsg message, bool isRead)
    {
        (bDirty, message.bRead) = (true, isRead);
        AddMsgToList(message, message.isLocalData ? ChatLocalMsg : ChatMsg);
    }

    /// <summary>Within one second the channel's order holds, so that an older page ends before the next begins.</summary>
    public void AddMsgToList(ChatMsg message, List<ChatMsg> list)
    {
        var index = list.Count;
        while (index > 0 && ComesAfter(index - 1))
            index--;
        list.Insert(index, message);

        bool ComesAfter(int i) =>
            list[i].timeStamp == message.timeStamp ? IndexOf(list[i]) > IndexOf(message) : list[i].timeStamp > message.timeStamp;
    }

    public void RemoveLocal(ChatMsg message) => bDirty |= ChatLocalMsg.Remove(message);

    public ChatMsg? RemoveFirstMsg()
    {
        var list = ChatLocalMsg.Count > 0 && (ChatMsg.Count == 0 || ChatLocalMsg[0].uniqueIndex < IndexOf(ChatMsg[0]))
            ? ChatLocalMsg
            : ChatMsg;
        if (list is not [var oldest, ..])
            return null;

        list.RemoveAt(0);
        bDirty = true;
        return oldest;
    }

    public void SetRead(long readMark) => ChatMsg.ForEach(message => message.bRead |= message.uniqueIndex <= readMark);

    /// <returns>Whether it was unread.</returns>
    public bool SetRead(ChatMsg message) => !message.bRead && (message.bRead = true);

    public void SetReadByLastReadTime(long time) => ChatMsg.ForEach(message => message.bRead |= message.timeStamp <= time);

    /// <summary>The local messages stay, and show again with the next message.</summary>
    public void ClearData()
    {
        ChatMsg.Clear();
        m_chatMsgwithTime.Clear();
        bDirty = false;
    }

    public void SetTimeStamp()
    {
        m_chatMsgwithTime.Clear();
        var local = ChatLocalMsg.Count;
        for (var i = ChatMsg.Count - 1; i >= 0; i--)
        {
            while (local > 0 && ChatLocalMsg[local - 1].uniqueIndex >= IndexOf(ChatMsg[i]))
                PushTimeBetweenMsg(ChatLocalMsg[--local]);
            PushTimeBetweenMsg(ChatMsg[i]);
        }

        while (local > 0)
            PushTimeBetweenMsg(ChatLocalMsg[--local]);
        if (ChatMsg is [var oldest, ..])
            PushTime(Math.Min(oldest.timeStamp, ChatLocalMsg.FirstOrDefault(oldest).timeStamp));
        bDirty = false;
    }

    // A comment stands with its share.
    private static long IndexOf(ChatMsg message) => (message.CommentOn ?? message).uniqueIndex;

    private void PushTimeBetweenMsg(ChatMsg message)
    {
        if (m_chatMsgwithTime is [.., var newer] && newer.timeStamp - message.timeStamp > ChatProxy.TimeStampInterval)
            PushTime(newer.timeStamp);
        m_chatMsgwithTime.Add(message);
    }

    private void PushTime(long time) => m_chatMsgwithTime.Add(new ChatMsg { msgType = EnumMsgType.Time, bRead = true, timeStamp = time });
}
