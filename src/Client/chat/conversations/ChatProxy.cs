/*
 * Gives the rest of the client one object to call for chat, and hands nearly all the work to five
 * parts that it builds once and keeps. Server notices go to m_arrivals, what the player sends goes
 * to m_post, and both work on the same m_conversations and m_refused, so a change made through one
 * part is seen by the others. What is decided here is little: the red dot totals, the order of
 * shutting down and of losing the link, and how a talk is opened. The markup and share methods
 * pass to static helpers and use none of the five parts.
 */
using Google.Protobuf.WellKnownTypes;
using Protomsg;
using static Protomsg.ChatType;

namespace Client;

/// <summary>The chat, as everything else reaches it. Its parts do the work; it keeps what outlasts the chat's window.</summary>
public sealed class ChatProxy : GameProxy
{
    public const string ProxyNAME = nameof(ChatProxy);
    /// <summary>
    /// These stay constants, not properties, so that callers can use them where the language wants
    /// a compile-time value, such as an attribute argument or a case label.
    /// </summary>
    public const string emojiPre = ChatMarkup.emojiPre;
    public const string EmojiPattern = ChatMarkup.EmojiPattern;
    public const string MarkerPattern = ChatMarkup.MarkerPattern;
    public const string AtPrefix = ChatMarkup.AtPrefix;
    public const string AtPattern = ChatMarkup.AtPattern;

    /// <summary>The channel that the window showed last.</summary>
    public ChatType CurrentChannelType;

    public bool HideContactList = true;

    private readonly ChatPeople m_people = new();
    private readonly RefusedLines m_refused;
    private readonly Conversations m_conversations;
    private readonly ChatArrivals m_arrivals;
    private readonly ChatPost m_post;

    public ChatProxy()
    {
        // Each part is handed the ones made before it, so the order matters: a line moved up would
        // pass on a field that is still null. Each part exists once, and its users share that one
        // instance.
        m_refused = new RefusedLines(m_people);
        m_conversations = new Conversations(m_refused);
        m_arrivals = new ChatArrivals(m_conversations, m_people, m_refused);
        m_post = new ChatPost(m_conversations, m_refused);
    }

    /// <inheritdoc cref="ChatArrivals.HasBegun"/>
    public bool HasBegun => m_arrivals.HasBegun;

    /// <summary>Seconds between two messages from which a line tells the time.</summary>
    public static int TimeStampInterval => Data.Config.timeStamp;

    /// <summary>
    /// A reply with fewer lines than this counts as the last page and sets the contact to
    /// Completed. Request and reply must therefore go by the same number: with 20, a page of 20
    /// leaves the contact at Queried and a page of 19 ends the paging.
    /// </summary>
    public static int ChatPageItemCount => Data.Config.channelPageLimit;

    public List<ChatContact> AllContact => m_conversations.All;

    public ChatContact? WorldContact => m_conversations.World;

    public ChatContact? AllianceContact => m_conversations.Alliance;

    public Dictionary<long, ChatContact> PrivateContact => m_conversations.Private;

    public List<ChatContact> PrivateContactList => m_conversations.PrivateList;

    /// <summary>Always empty: the server has no groups.</summary>
    public List<ChatContact> ChatGroupContactList { get; } = [];

    /// <inheritdoc cref="RefusedLines.ByTalk"/>
    public Dictionary<string, LocalCacheMsg> LocalMsgs => m_refused.ByTalk;

    public override void OnRemove()
    {
        // Arrivals stop before the conversations are cleared, so that lines still being taken in
        // do not land in an emptied set.
        m_arrivals.Stop();
        m_conversations.Clear();
    }

    public void InitChatChannel()
    {
        // Zero means that no read mark of the server is known yet. It cannot lower anything: a
        // contact first loads the mark stored on the device and then only lets it rise, so a
        // stored 120 stays 120 until the server names a higher one.
        InitWorldContact(0);
        InitAllianceContact(0);
    }

    /// <summary>
    /// A muted conversation adds 0, whatever it holds: 3 unread in the alliance and 5 in a muted
    /// kingdom channel give 3.
    /// </summary>
    public int GetMainInterfaceRedDotCount() => AllContact.Sum(contact => contact.GetUnreadCount());

    /// <summary>
    /// Unlike the count, this does not look at muting, so a mention in a muted conversation still
    /// shows.
    /// </summary>
    public bool IsSomeOneAtPlayer() => AllContact.Exists(contact => contact.IsAt());

    /// <summary>
    /// Goes by the same count as the total, so a channel whose unread messages are all in muted
    /// conversations gives false.
    /// </summary>
    public bool HasUnreadMsg(ChatType type) => AllContact.Exists(contact => contact.channelType == type && contact.GetUnreadCount() > 0);

    /// <summary>The link is cut: neither what has been asked for will come, nor the answers to what was sent.</summary>
    public void OnLinkLost()
    {
        // The lost lines first: as they appear, the window can ask for a page, which will not come either.
        m_post.OnLinkLost();
        // A contact left at Querying would be taken for one whose page is still on its way, and
        // would not ask for it again.
        m_arrivals.OnLinkLost();
    }

    /// <summary>Turns the window to a talk. A new one is listed only with its first message.</summary>
    public void BeginChat(ChatContact contact)
    {
        // The player's own id is turned away without a notice, as nobody talks with himself. The
        // alliance's contact has rid 0, so the test bears on partners.
        if (contact.rid != Proxy<PlayerProxy>().Rid)
            Notify(CmdConstant.BeginChat, contact);
    }

    /// <summary>
    /// A talk that exists is taken as it is, with its messages and its draft. Otherwise a temporary
    /// one is made with nothing unread; Completed keeps the window from asking the server for older
    /// pages of it.
    /// </summary>
    public void BeginChat(ContactInfo partner) => BeginChat(m_conversations.Find(KChatPrivate, partner.rid)
        ?? GetOrCreateTempPrivateContact(partner.rid, EnumChatInfoQueryStatus.Completed, 0));

    /// <summary>
    /// The player is made known to m_people before the talk is opened, because the argument is
    /// evaluated first.
    /// </summary>
    public void BeginChat(PlayerLordInfo lord) => BeginChat(m_people.Meet(lord));

    public void BeginChat(long playerId, string name, string head, long guildId, string? guildName) =>
        BeginChat(m_people.Meet(playerId, name, head, guildId, guildName));

    /// <summary>
    /// Ends in the overload above, which takes the head and its frame as one string.
    /// </summary>
    public void BeginChat(CastleLandObjData city) => BeginChat(
        city.playerRid, city.playerName, ClientUtils.GetHeadIconStr(city.headId, city.headFrameID), city.guildId, city.guildAbbName);

    // Conversations
    public static int SortContact(ChatContact a, ChatContact b) => Conversations.Compare(a, b);
    public ChatContact? GetChatContact(ChatType type, long id = 0) => m_conversations.Find(type, id);
    public List<ChatMsg>? GetChatLog(ChatType type) => m_conversations.LogOf(type);
    public void InitContact(ChatType type, long readMark, long targetId) => m_conversations.Open(type, readMark, targetId);
    public void InitWorldContact(long readMark) => m_conversations.OpenWorld(readMark);
    public void InitAllianceContact(long readMark) => m_conversations.OpenAlliance(readMark);
    public void InitPrivateContact(long partnerId) => m_conversations.OpenPrivate(partnerId);
    /// <summary>
    /// The read mark of 0 leaves a higher one standing, as in InitChatChannel.
    /// </summary>
    public void OnUpdateAllianceContact() => m_conversations.OpenAlliance(0);
    public ChatContact GetOrCreatePrivateContact(long partnerId, EnumChatInfoQueryStatus status, int unreadCount) =>
        m_conversations.GetPrivate(partnerId, status, unreadCount);
    public ChatContact GetOrCreateTempPrivateContact(long partnerId, EnumChatInfoQueryStatus status, int unreadCount) =>
        m_conversations.GetOpened(partnerId, status, unreadCount);
    public void AddNewContact(ChatContact contact) => m_conversations.Add(contact);
    public void RemoveContact(ChatContact contact) => m_conversations.Delete(contact);
    public void CheckContactLimit(ChatType type, int limit) => m_conversations.KeepWithin(type, limit);

    // What comes
    public void OnProgressMsg(MsgGS2CLOneChatMessageNotice notice) => m_arrivals.Take(notice);
    public void OnProgressMsg(MsgGS2CLAllChatMessageNotice notice) => m_arrivals.Take(notice);
    public void OnDistributeMsg(ChatMessage message, ChatType type, long targetId) => m_arrivals.Deliver(message, type, targetId);
    public void SetPrivateChatList(MsgGS2CLPrivateChatContactsListNotice notice) => m_arrivals.TakeTalks(notice);
    public void SetChatMsgs(MsgGS2CLQueryChatListReply reply) => m_arrivals.TakePage(reply);
    /// <summary>
    /// True for every status but NotQuery, so also while the first page is on its way. Channels
    /// start at Queried and give true at once; a private talk starts at NotQuery.
    /// </summary>
    public bool CheckContactHasReceivedMsg(ChatContact contact) => contact.IsReceivedMsg();
    /// <inheritdoc cref="ChatArrivals.HasAllOrAsks"/>
    public bool CheckContactMsgAllReceive(ChatContact contact) => m_arrivals.HasAllOrAsks(contact);
    /// <summary>
    /// Asks without looking at the status first; CheckContactMsgAllReceive is the one that looks.
    /// The page wanted ends just before the oldest message held: with FirstUniqueIndex at 41 the
    /// request names 40.
    /// </summary>
    public void QueryChatListMsg(ChatContact contact) => m_arrivals.AskForPage(contact);

    // People
    public static int GetChatGuildPosition(GuildPosition position, GuildOfficial official) => ChatPeople.RankAndOffice(position, official);
    public ContactInfo? GetContactInfo(long playerId) => m_people.Find(playerId);
    public void UpdatePlayerContactInfo() => m_people.UpdateSelf();
    public void UpdateGuildInfo(PlayerGuildInfo alliance) => m_people.UpdateAlliance(alliance);
    public void UpdateGuildInfo(GuildMemberData member) => m_people.UpdateOffice(member);
    public void UpdateMembers() => m_people.UpdateMembers();

    // Sending, and what was refused
    public long GetSilenceEndTime() => m_post.SilenceEnd;
    public void SetSilenceEndTime(MsgGS2CLSilenceEndTimeNotice notice) => m_post.SilenceEnd = (long)notice.SilenceEndtime;
    /// <inheritdoc cref="ChatPost.Approve"/>
    public bool CheckCanSendMsg(ChatContact contact, ref string text, bool checkLevel = true) => m_post.Approve(contact, ref text, checkLevel);
    public void BeginPause(ChatType channel) => m_post.BeginPause(channel);
    public void OnAnswer(MsgGS2CLSendChatMessageReply reply) => m_post.OnAnswer(reply);
    public void SendMsg(long targetId, string? text, ChatContentType contentType, ChatType channel, Any? extra = null) =>
        m_post.Say(targetId, text, contentType, channel, extra);
    public void SendReadRecord(ChatContact contact) => m_post.MarkRead(contact);
    public void OnSendReadUniqueIndex(ChatContact contact) => m_post.SendReadMark(contact);
    public void SendChatNoDisturb(ChatContact contact) => m_post.KeepMuted(contact);
    public static string GetLocalCacheMsgKey(ChatType type, long rid) => RefusedLines.KeyOf(type, rid);
    public Dictionary<string, LocalCacheMsg> GetLocalMsg() => m_refused.Load();
    public void SaveLocalMsg() => m_refused.Save();
    public void SaveLocalErrorMsg(ChatContact contact, string refusal, string text, long time) => m_refused.Add(contact, refusal, text, time);
    public void RemoveLocalMsg(ChatContact contact) => m_refused.Remove(contact);

    // Markup: ChatMarkup
    public static string AtTextColor => ChatMarkup.AtTextColor;
    public static string AtBottomColor => ChatMarkup.AtBottomColor;
    public static string GetEmojiStr(int emojiId) => ChatMarkup.GetEmojiStr(emojiId);
    public static bool GetEmojiStrInfo(string token, out int emojiId) => ChatMarkup.GetEmojiStrInfo(token, out emojiId);
    public static string? GetEmojiDisplayStr(int emojiId) => ChatMarkup.GetEmojiDisplayStr(emojiId);
    public static Dictionary<int, List<ChatEmojiDefine>> GetEmojiGroup() => ChatMarkup.GetEmojiGroup();
    public static string GetAtStr(string name, long playerId) => ChatMarkup.GetAtStr(name, playerId);
    public static bool GetAtStrInfo(string token, out string name, out long playerId) => ChatMarkup.GetAtStrInfo(token, out name, out playerId);
    public static string GetAtDisplayStr(string name, bool isAtPlayer) => ChatMarkup.GetAtDisplayStr(name, isAtPlayer);
    public static string GetAtDisplayStrWithoutRichText(string name) => ChatMarkup.GetAtDisplayStrWithoutRichText(name);
    /// <summary>
    /// Only converts. The line joins a conversation when the caller hands it to
    /// ChatContact.PushMsg.
    /// </summary>
    public static ChatMsg PushMsgInfoToChatMsg(ChatMessage message) => ChatMsg.Of(message);
    /// <summary>
    /// Takes the last message alone, which must be there; the partner's details and the unread
    /// count in the info have to be applied separately.
    /// </summary>
    public static ChatMsg PrivateSenderInfoToChatMsg(PrivateSenderInfo info) => ChatMsg.Of(info.LastMessage);

    // Shares: ChatShares, ShareText
    public static ChatShareData? GetChatShareDataByEmailInfo(EmailInfo mail) => ChatShares.Of(mail);
    public static string ShareDataToString(ChatShareData share) => ShareText.Write(share);
    /// <summary>
    /// Reads what ShareDataToString writes, so the two must change together. The result can be
    /// null, and callers have to check it.
    /// </summary>
    public static ChatShareData? StringToShareData(string text) => ShareText.Read(text);
    public void SharePosition(LandObjDataBase? land, bool isBookmark = false) => ChatShares.Offer(land, isBookmark);
    public void ShareEmptyPosition(Vector3 terrainPos) => ChatShares.Offer(terrainPos);
    public void ShareMarker(MapMarkerCoord marker) => ChatShares.Offer(marker);
    public void ShareBattleReport(EmailInfo mail) => ChatShares.Offer(mail);
    public bool ProcessShareMsg(ChatMsg message) => ChatShares.Follow(message);
}
