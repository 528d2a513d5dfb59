using Protomsg;

namespace Client;

public enum ChatRedDotType
{
    /// <summary>Unread is what lies between the read mark and the newest message.</summary>
    UniqueIndex,

    /// <summary>Unread is what the server has counted, and each message since.</summary>
    ServerCount,
}

public enum EnumChatInfoQueryStatus
{
    NotQuery,
    Querying,
    Queried,

    /// <summary>There are no older messages.</summary>
    Completed,
}

/// <summary>One conversation: the kingdom's channel, the alliance's, or a private talk.</summary>
public sealed class ChatContact
{
    private const int MessagesKeptWithoutARow = 200;

    private const string ReadMarkKey = "LastMsgIndex";
    private const string NoDisturbKey = "noDisturb";
    private const string TopKey = "isTop";
    private const string DeletedKey = "DeletedMsgIndex";
    private const string DeletedTimeKey = "DeletedMsgTime";

    public readonly ChatType channelType;

    /// <summary>The partner of a private talk.</summary>
    public readonly long rid;

    public readonly long guildID;
    public readonly ChatChannelDefine? Config;
    public readonly ChatMsgList ChatMsgList = new();

    /// <summary>Its weight in the list: the channel's number, less 10,000 when it is pinned.</summary>
    public int isTop;

    /// <summary>Its unread messages light no red dot.</summary>
    public bool noDisturb;

    /// <summary>What the player was writing when he last left the conversation.</summary>
    public ChatDraft Draft = ChatDraft.Empty;

    private long m_serverMaxUniqueIndex;
    private long m_maxMsgUniqueIndex;
    private int m_unreadNum;
    private int m_atNum;

    private readonly string m_keySuffix;

    /// <param name="id">The alliance for its channel, else the partner.</param>
    public ChatContact(ChatType type, ChatRedDotType redDotType, long serverReadMark, long id)
    {
        (channelType, RedDotType, Config) = (type, redDotType, Data.Find<ChatChannelDefine>((int)type));
        (guildID, rid) = type == ChatType.KChatGuild ? (id, 0L) : (0L, id);
        m_keySuffix = KeySuffix(type, rid, guildID);
        if (redDotType == ChatRedDotType.UniqueIndex)
            InitMaxUniqueIndexInfo(serverReadMark);
        SetDisturb();
        SetIsTop();
        InitContact();
    }

    public ChatRedDotType RedDotType { get; }

    public EnumChatInfoQueryStatus queryStatus { get; set; }

    /// <summary>The server's newest message.</summary>
    public ChatMsg? lastMsg { get; private set; }

    /// <summary>The oldest that has come; older pages are asked for from here.</summary>
    public long FirstUniqueIndex { get; private set; }

    /// <summary>The read mark, which only rises.</summary>
    public long MaxMsgUniqueIndex
    {
        get => m_maxMsgUniqueIndex;
        set
        {
            if (value > m_maxMsgUniqueIndex)
                SaveLocalLastMsgIndex((int)(m_maxMsgUniqueIndex = value));
        }
    }

    /// <summary>
    /// The server goes on naming a talk that the player has deleted; it stays away until somebody writes in it. In a world that has been set
    /// back or begun anew it is shorter than it was, and its lines get the numbers of deleted ones.
    /// </summary>
    public static bool IsDeleted(long partnerId, ChatMessage last)
    {
        var suffix = KeySuffix(ChatType.KChatPrivate, partnerId, 0);
        if ((long)last.MsgId >= Preferences.GetInt(DeletedKey + suffix))
            return false;

        var isNew = last.CreateTime > Preferences.GetInt(DeletedTimeKey + suffix, int.MaxValue);
        Preferences.SetInt(DeletedKey + suffix, isNew ? 0 : (int)last.MsgId + 1);
        return !isNew;
    }

    /// <summary>Whether the message went with the talk when the player deleted it; true also before the first of all.</summary>
    public bool IsDeleted(long msgIndex) => msgIndex < Preferences.GetInt(DeletedKey + m_keySuffix);

    public bool IsHide() => channelType == ChatType.KChatPrivate && lastMsg == null;

    public int GetUnreadCount() => noDisturb ? 0 : m_unreadNum;

    public int GetUnreadCountWithoutNoDisturb() => m_unreadNum;

    public bool IsAt() => m_atNum > 0;

    public bool IsReceivedMsg() => queryStatus != EnumChatInfoQueryStatus.NotQuery;

    public bool IsReceivedAllMsg()
    {
        if (queryStatus != EnumChatInfoQueryStatus.Querying && IsDeleted(FirstUniqueIndex - 1))
            queryStatus = EnumChatInfoQueryStatus.Completed;
        return queryStatus == EnumChatInfoQueryStatus.Completed;
    }

    public void SetMsgQueryStatus(EnumChatInfoQueryStatus status) => queryStatus = status;

    public bool NeedSaveMaxUniqueIndex() => m_maxMsgUniqueIndex > m_serverMaxUniqueIndex;

    public void InitServerCountRedDotInfo(int count) => m_unreadNum = Math.Max(count, 0);

    public void InitMaxUniqueIndexInfo(long serverReadMark)
    {
        m_maxMsgUniqueIndex = GetLocalLastMsgIndex();
        MaxMsgUniqueIndex = m_serverMaxUniqueIndex = serverReadMark;
    }

    /// <summary>The player may have read on on another device.</summary>
    public void SetServerMaxUniqueIndex(long readMark)
    {
        if (readMark <= m_serverMaxUniqueIndex)
            return;

        MaxMsgUniqueIndex = m_serverMaxUniqueIndex = readMark;
        if (RedDotType != ChatRedDotType.UniqueIndex || lastMsg == null)
            return;

        ChatMsgList.SetRead(MaxMsgUniqueIndex);
        m_atNum = ChatMsgList.ChatMsg.Count(message => message is { isAtPlayer: true, bRead: false });
        SetLastMsg(lastMsg, notify: false);
    }

    public void InitContact()
    {
        ClearData();
        queryStatus = channelType == ChatType.KChatPrivate ? EnumChatInfoQueryStatus.NotQuery : EnumChatInfoQueryStatus.Queried;
    }

    public void ClearData()
    {
        (m_unreadNum, m_atNum, FirstUniqueIndex, lastMsg) = (0, 0, long.MaxValue, null);
        ChatMsgList.ClearData();
    }

    /// <summary>Paging cannot fill a gap that an absence has left in the middle, so the conversation begins anew behind one.</summary>
    public void ResumeAt(long nextIndex)
    {
        if (nextIndex > lastMsg?.uniqueIndex + 1)
            InitContact();
    }

    /// <summary>Adds a message, unless it is here already.</summary>
    /// <param name="notify">It is news, and counts as unread in a private talk.</param>
    public void PushMsg(ChatMsg message, bool notify)
    {
        if (!message.IsMsgValid() || Holds(message))
            return;

        if (IsOwn(message) && message.uniqueIndex == MaxMsgUniqueIndex + 1)
            MaxMsgUniqueIndex = message.uniqueIndex;
        var isRead = message.uniqueIndex <= MaxMsgUniqueIndex;
        if (!isRead && message.isAtPlayer)
            m_atNum++;
        ChatMsgList.Add(message, isRead);
        if (!message.isLocalData && message.CommentOn == null)
        {
            FirstUniqueIndex = Math.Min(FirstUniqueIndex, message.uniqueIndex);
            if (lastMsg == null || lastMsg.uniqueIndex < message.uniqueIndex)
                SetLastMsg(message, notify);
        }

        CheckMsg(message);
        if (ChatMsgList.GetAllMsgCount() > (Config?.saveNum ?? MessagesKeptWithoutARow))
            RemoveFirstMsg();
    }

    public void SetLastMsg(ChatMsg message, bool notify)
    {
        lastMsg = message;
        if (RedDotType == ChatRedDotType.UniqueIndex)
            m_unreadNum = int.CreateSaturating(Math.Max(message.uniqueIndex - MaxMsgUniqueIndex, 0));
        else if (notify && !IsOwn(message))
            m_unreadNum++;
        Notify(CmdConstant.UpdateChatRedDot, channelType);
    }

    /// <summary>A share's comment follows it as a message of its own, held to the rules of one.</summary>
    public void CheckMsg(ChatMsg message)
    {
        if (message.GetData() is not ChatShareData { Content: { Length: > 0 } text })
            return;

        var comment = new ChatMsg { uniqueIndex = ChatMsg.NoIndex, CommentOn = message };
        comment.SetChatMsg(message.rid, text[..Math.Min(text.Length, Data.Config.channelWordLimit)], EnumMsgType.Text, message.timeStamp);
        PushMsg(comment, notify: true);
    }

    public void RemoveFirstMsg()
    {
        if (ChatMsgList.RemoveFirstMsg() is { bRead: false } oldest)
            CountAsRead(oldest);
    }

    public void SetRead()
    {
        // Lines that were read one by one are no longer counted, but the mark still lies before them.
        MaxMsgUniqueIndex = lastMsg?.uniqueIndex ?? 0;
        if (m_unreadNum == 0 && m_atNum == 0)
            return;

        m_unreadNum = m_atNum = 0;
        ChatMsgList.SetRead(MaxMsgUniqueIndex);
        Notify(CmdConstant.UpdateChatRedDot, channelType);
    }

    /// <summary>Reads one message, and leaves the read mark where it is.</summary>
    /// <returns>Whether it was unread.</returns>
    public bool SetRead(ChatMsg message)
    {
        if (!ChatMsgList.SetRead(message))
            return false;

        CountAsRead(message);
        Notify(CmdConstant.UpdateChatRedDot, channelType);
        return true;
    }

    public void MarkDeleted()
    {
        if (lastMsg == null)
            return;

        Preferences.SetInt(DeletedKey + m_keySuffix, (int)lastMsg.uniqueIndex + 1);
        Preferences.SetInt(DeletedTimeKey + m_keySuffix, (int)lastMsg.timeStamp);
    }

    public long GetLocalLastMsgIndex() => Preferences.GetInt(ReadMarkKey + m_keySuffix);

    public void SaveLocalLastMsgIndex(int value) => Preferences.SetInt(ReadMarkKey + m_keySuffix, value);

    /// <summary>The kingdom's switch follows the account; the others stay on the device.</summary>
    public void SetDisturb() => noDisturb = channelType == ChatType.KChatKing
        ? Proxy<PlayerProxy>().GetClientLocalData(ClientLocalDataType.KingChatStatus) == "1"
        : GetDisturb();

    public bool GetDisturb() => Preferences.GetInt(NoDisturbKey + m_keySuffix) == 1;

    public void SaveDisturb(int value) => Preferences.SetInt(NoDisturbKey + m_keySuffix, value);

    public void SetIsTop() => isTop = GetIsTop() is not 0 and var stored ? stored : (int)channelType;

    public void SetIsTop(int value) => SaveIsTop(isTop = value);

    public int GetIsTop() => Preferences.GetInt(TopKey + m_keySuffix);

    public void SaveIsTop(int value) => Preferences.SetInt(TopKey + m_keySuffix, value);

    /// <summary>The next conversation of this name starts afresh.</summary>
    public void RemoveContact()
    {
        SaveLocalLastMsgIndex(0);
        SaveDisturb(0);
    }

    private static string KeySuffix(ChatType type, long partnerId, long allianceId) =>
        $"{type}{Proxy<PlayerProxy>().StoredName}{partnerId}{allianceId}";

    // He has read what he writes, also if he closes the chat before the server sends it back.
    private static bool IsOwn(ChatMsg message) => !message.isLocalData && message.rid == Proxy<PlayerProxy>().Rid;

    private bool Holds(ChatMsg message) => message.isLocalData
        ? ChatMsgList.ChatLocalMsg.Contains(message)
        : message.CommentOn == null && ChatMsgList.ChatMsg.Exists(held => held.uniqueIndex == message.uniqueIndex);

    // The older pages of a private talk come unread without having been counted.
    private void CountAsRead(ChatMsg message)
    {
        m_unreadNum = Math.Max(m_unreadNum - 1, 0);
        m_atNum = Math.Max(m_atNum - (message.isAtPlayer ? 1 : 0), 0);
    }
}
