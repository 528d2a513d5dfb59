using Protomsg;
using static Protomsg.ChatType;

namespace Client;

/// <summary>The conversations of this login: the kingdom's channel, the alliance's, and private talks.</summary>
internal sealed class Conversations(RefusedLines refused)
{
    /// <summary>Talks that the player has opened and in which nothing has been said. They are listed nowhere.</summary>
    private readonly Dictionary<long, ChatContact> m_opened = [];

    public List<ChatContact> All { get; } = [];

    public ChatContact? World { get; private set; }

    public ChatContact? Alliance { get; private set; }

    public Dictionary<long, ChatContact> Private { get; } = [];

    public List<ChatContact> PrivateList { get; } = [];

    /// <summary>Talks without a message first; then the pinned, the channels in their order, and the latest message.</summary>
    public static int Compare(ChatContact a, ChatContact b)
    {
        return a.IsHide() || b.IsHide() ? b.IsHide().CompareTo(a.IsHide()) : Key(a).CompareTo(Key(b));

        static (int, bool, long) Key(ChatContact each) =>
            (each.isTop, each.lastMsg != null, -each.lastMsg?.timeStamp ?? (long)each.channelType);
    }

    public void Clear()
    {
        All.ForEach(contact => contact.ClearData());
        All.Clear();
        Private.Clear();
        PrivateList.Clear();
    }

    public ChatContact? Find(ChatType type, long id = 0) => type switch
    {
        KChatKing => World,
        KChatGuild => Alliance,
        KChatPrivate => Private.GetValueOrDefault(id),
        _ => null,
    };

    /// <summary>Of a channel, or of all private talks, the oldest first.</summary>
    public List<ChatMsg>? LogOf(ChatType type) => type == KChatPrivate
        ? [.. PrivateList.SelectMany(contact => contact.ChatMsgList.ChatMsg).OrderBy(message => message.timeStamp)]
        : Find(type)?.ChatMsgList.ChatMsg;

    public void Open(ChatType type, long readMark, long targetId)
    {
        if (type == KChatKing)
            OpenWorld(readMark);
        else if (type == KChatGuild)
            OpenAlliance(readMark);
        else if (type == KChatPrivate)
            OpenPrivate(targetId);
        else if (type != KGroupChar)
            Log.Error(type switch { KSadOfLand => "没有失落之地的频道", KCircle => "没有跑马灯的频道", _ => $"没有该频道消息： {type}" });
    }

    public void OpenWorld(long readMark)
    {
        if (World == null)
            OpenChannel(World = new ChatContact(KChatKing, ChatRedDotType.UniqueIndex, readMark, 0));
        World.SetServerMaxUniqueIndex(readMark);
    }

    /// <summary>
    /// The channel of an alliance that the player has left goes, and a line that was still on its way does not bring it back.
    /// </summary>
    public void OpenAlliance(long readMark)
    {
        var allianceId = Proxy<PlayerProxy>().GuildId;
        if (Alliance is { } old && old.guildID != allianceId)
            CloseAllianceChannel(old);

        // The membership may have ended while he was away.
        if (allianceId == 0)
            refused.Remove(KChatGuild);
        if (Alliance == null && allianceId != 0)
            OpenChannel(Alliance = new ChatContact(KChatGuild, ChatRedDotType.UniqueIndex, readMark, allianceId));
        Alliance?.SetServerMaxUniqueIndex(readMark);
    }

    public void OpenPrivate(long partnerId)
    {
        if (Private.ContainsKey(partnerId))
            return;

        GetPrivate(partnerId, EnumChatInfoQueryStatus.NotQuery, 0);
        KeepWithin(KChatPrivate, Data.Config.privateChatSaveNum);
    }

    public ChatContact GetPrivate(long partnerId, EnumChatInfoQueryStatus status, int unreadCount)
    {
        if (Private.TryGetValue(partnerId, out var contact))
            return contact;

        contact = Private[partnerId] = GetOpened(partnerId, status, unreadCount);
        m_opened.Remove(partnerId);
        contact.SetMsgQueryStatus(status);
        contact.InitServerCountRedDotInfo(unreadCount);
        PrivateList.Add(contact);
        Add(contact);
        return contact;
    }

    public ChatContact? FindOpened(long partnerId) => m_opened.GetValueOrDefault(partnerId);

    public ChatContact GetOpened(long partnerId, EnumChatInfoQueryStatus status, int unreadCount)
    {
        if (m_opened.TryGetValue(partnerId, out var contact))
            return contact;

        contact = m_opened[partnerId] =
            new ChatContact(KChatPrivate, ChatRedDotType.ServerCount, 0, partnerId) { queryStatus = status };
        contact.InitServerCountRedDotInfo(unreadCount);
        return contact;
    }

    public void Add(ChatContact contact)
    {
        if (All.Contains(contact))
            return;

        All.Add(contact);
        Notify(CmdConstant.UpdateChatContact);
    }

    /// <summary>What was said in a private talk does not come back with its next line.</summary>
    public void Delete(ChatContact contact)
    {
        if (contact.channelType == KChatPrivate)
            contact.MarkDeleted();
        Remove(contact);
    }

    /// <summary>Drops private talks from the end of the list, those that are pinned or unread only when nothing else is left.</summary>
    public void KeepWithin(ChatType type, int limit)
    {
        var excess = PrivateList.Count - limit;
        if (type != KChatPrivate || excess <= 0)
            return;

        var sorted = PrivateList.Order(Comparer<ChatContact>.Create(Compare));
        sorted.Reverse().OrderBy(each => each.isTop < 0 || each.GetUnreadCountWithoutNoDisturb() > 0 || each.IsHide())
            .Take(excess).ToList().ForEach(Remove);
    }

    /// <summary>A private talk goes; the alliance's channel is only emptied.</summary>
    private void Remove(ChatContact contact)
    {
        if (PrivateList.Remove(contact))
        {
            refused.Remove(contact);
            All.Remove(contact);
            Private.Remove(contact.rid);
        }

        if (contact.channelType is KChatPrivate or KChatGuild)
            contact.ClearData();
        Notify(CmdConstant.DeleteChatContact);
        Notify(CmdConstant.UpdateChatRedDot, contact.channelType);
    }

    private void OpenChannel(ChatContact contact)
    {
        refused.PutBack(contact);
        Add(contact);
    }

    private void CloseAllianceChannel(ChatContact contact)
    {
        refused.Remove(contact);
        contact.RemoveContact();
        All.Remove(contact);
        Alliance = null;
        Notify(CmdConstant.UpdateChatContact);
        Notify(CmdConstant.UpdateChatRedDot, KChatGuild);
    }
}
