using Protomsg;
using static Protomsg.ChatType;

namespace Client;

/// <summary>The conversations of this login, and everything of the chat that outlasts its window.</summary>
public sealed partial class ChatProxy : GameProxy
{
    public const string ProxyNAME = nameof(ChatProxy);

    /// <summary>The channel that the window showed last.</summary>
    public ChatType CurrentChannelType;

    public bool HideContactList = true;

    private readonly Dictionary<long, ChatContact> m_tempPrivateContact = [];

    /// <summary>Seconds between two messages from which a line tells the time.</summary>
    public static int TimeStampInterval => Data.Config.timeStamp;

    public static int ChatPageItemCount => Data.Config.channelPageLimit;

    public List<ChatContact> AllContact { get; } = [];

    public ChatContact? WorldContact { get; private set; }

    public ChatContact? AllianceContact { get; private set; }

    public Dictionary<long, ChatContact> PrivateContact { get; } = [];

    public List<ChatContact> PrivateContactList { get; } = [];

    /// <summary>Always empty: the server has no groups.</summary>
    public List<ChatContact> ChatGroupContactList { get; } = [];

    /// <summary>Talks without a message first; then the pinned, the channels in their order, and the latest message.</summary>
    public static int SortContact(ChatContact a, ChatContact b)
    {
        return a.IsHide() || b.IsHide() ? b.IsHide().CompareTo(a.IsHide()) : Key(a).CompareTo(Key(b));

        static (int, bool, long) Key(ChatContact each) =>
            (each.isTop, each.lastMsg != null, -each.lastMsg?.timeStamp ?? (long)each.channelType);
    }

    public override void OnRemove()
    {
        StopBatches();
        AllContact.ForEach(contact => contact.ClearData());
        AllContact.Clear();
        PrivateContact.Clear();
        PrivateContactList.Clear();
    }

    public ChatContact? GetChatContact(ChatType type, long id = 0) => type switch
    {
        KChatKing => WorldContact,
        KChatGuild => AllianceContact,
        KChatPrivate => PrivateContact.GetValueOrDefault(id),
        _ => null,
    };

    public int GetMainInterfaceRedDotCount() => AllContact.Sum(contact => contact.GetUnreadCount());

    public bool IsSomeOneAtPlayer() => AllContact.Exists(contact => contact.IsAt());

    public bool HasUnreadMsg(ChatType type) => AllContact.Exists(contact => contact.channelType == type && contact.GetUnreadCount() > 0);

    /// <summary>A channel's own list, the oldest first; for private talks, the messages of them all.</summary>
    public List<ChatMsg>? GetChatLog(ChatType type) => type == KChatPrivate
        ? [.. PrivateContactList.SelectMany(contact => contact.ChatMsgList.ChatMsg).OrderBy(message => message.timeStamp)]
        : GetChatContact(type)?.ChatMsgList.ChatMsg;

    public void InitChatChannel()
    {
        InitWorldContact(0);
        InitAllianceContact(0);
    }

    public void InitContact(ChatType type, long readMark, long targetId)
    {
        if (type == KChatKing)
            InitWorldContact(readMark);
        else if (type == KChatGuild)
            InitAllianceContact(readMark);
        else if (type == KChatPrivate)
            InitPrivateContact(targetId);
        else if (type != KGroupChar)
            CoreUtils.logService.Error(type switch { KSadOfLand => "没有失落之地的频道", KCircle => "没有跑马灯的频道", _ => $"没有该频道消息： {type}" });
    }

    public void InitWorldContact(long readMark)
    {
        if (WorldContact == null)
            OpenChannel(WorldContact = new ChatContact(KChatKing, ChatRedDotType.UniqueIndex, readMark, 0));
        WorldContact.SetServerMaxUniqueIndex(readMark);
    }

    /// <summary>
    /// The channel of an alliance that the player has left goes, and a line that was still on its way does not bring it back.
    /// </summary>
    public void InitAllianceContact(long readMark)
    {
        var allianceId = Proxy<PlayerProxy>().GuildId;
        if (AllianceContact is { } old && old.guildID != allianceId)
            CloseAllianceChannel(old);
        if (AllianceContact == null && allianceId != 0)
            OpenChannel(AllianceContact = new ChatContact(KChatGuild, ChatRedDotType.UniqueIndex, readMark, allianceId));
        AllianceContact?.SetServerMaxUniqueIndex(readMark);
    }

    public void OnUpdateAllianceContact() => InitAllianceContact(0);

    public void InitPrivateContact(long partnerId)
    {
        if (PrivateContact.ContainsKey(partnerId))
            return;

        GetOrCreatePrivateContact(partnerId, EnumChatInfoQueryStatus.NotQuery, 0);
        CheckContactLimit(KChatPrivate, Data.Config.privateChatSaveNum);
    }

    public ChatContact GetOrCreatePrivateContact(long partnerId, EnumChatInfoQueryStatus status, int unreadCount)
    {
        if (PrivateContact.TryGetValue(partnerId, out var contact))
            return contact;

        contact = PrivateContact[partnerId] = GetOrCreateTempPrivateContact(partnerId, status, unreadCount);
        m_tempPrivateContact.Remove(partnerId);
        contact.SetMsgQueryStatus(status);
        contact.InitServerCountRedDotInfo(unreadCount);
        PrivateContactList.Add(contact);
        AddNewContact(contact);
        return contact;
    }

    /// <summary>A talk that the player has opened, and that is listed nowhere.</summary>
    public ChatContact GetOrCreateTempPrivateContact(long partnerId, EnumChatInfoQueryStatus status, int unreadCount)
    {
        if (m_tempPrivateContact.TryGetValue(partnerId, out var contact))
            return contact;

        contact = m_tempPrivateContact[partnerId] =
            new ChatContact(KChatPrivate, ChatRedDotType.ServerCount, 0, partnerId) { queryStatus = status };
        contact.InitServerCountRedDotInfo(unreadCount);
        return contact;
    }

    public void AddNewContact(ChatContact contact)
    {
        if (AllContact.Contains(contact))
            return;

        AllContact.Add(contact);
        Notify(CmdConstant.UpdateChatContact);
    }

    /// <summary>A private talk goes; the alliance's channel is only emptied.</summary>
    public void RemoveContact(ChatContact contact)
    {
        if (PrivateContactList.Remove(contact))
        {
            contact.MarkDeleted();
            RemoveLocalMsg(contact);
            AllContact.Remove(contact);
            PrivateContact.Remove(contact.rid);
        }

        if (contact.channelType is KChatPrivate or KChatGuild)
            contact.ClearData();
        Notify(CmdConstant.DeleteChatContact);
    }

    /// <summary>Drops private talks from the end of the list, those that are pinned or unread only when nothing else is left.</summary>
    public void CheckContactLimit(ChatType type, int limit)
    {
        var excess = PrivateContactList.Count - limit;
        if (type != KChatPrivate || excess <= 0)
            return;

        var sorted = PrivateContactList.Order(Comparer<ChatContact>.Create(SortContact));
        sorted.Reverse().OrderBy(each => each.isTop < 0 || each.GetUnreadCountWithoutNoDisturb() > 0 || each.IsHide())
            .Take(excess).ToList().ForEach(RemoveContact);
    }

    private void OpenChannel(ChatContact contact)
    {
        PushCached(contact);
        AddNewContact(contact);
    }

    private void CloseAllianceChannel(ChatContact contact)
    {
        RemoveLocalMsg(contact);
        contact.RemoveContact();
        AllContact.Remove(contact);
        AllianceContact = null;
        Notify(CmdConstant.UpdateChatContact);
        Notify(CmdConstant.UpdateChatRedDot, KChatGuild);
    }
}
