/*
 * Keeps the messages refused on this device in their conversations and stores them in the
 * preferences. SaveLocalErrorMsg adds the text and its reason to both the conversation and
 * LocalMsgs, saves, then announces the change. PushCached puts kept messages back into a
 * conversation, and RemoveLocalMsg forgets them. LocalMsgs is the working copy, so a change to it
 * lasts only if SaveLocalMsg follows.
 */
using Protomsg;

namespace Client;

/// <summary>The messages of one conversation that were refused on this device.</summary>
public sealed class LocalCacheMsg
{
    public ChatType ChatType;

    /// <summary>The partner of a private talk.</summary>
    public ContactInfo? TargetInfo;

    public List<ChatMsg> ChatMsgs = [];
}

// Refused messages stay in their conversations, each with its reason, and are kept for the role in the preferences.
public sealed partial class ChatProxy
{
    private Dictionary<string, LocalCacheMsg>? m_localMsgs;

    /// <summary>Read at the first use, when the role is known.</summary>
    public Dictionary<string, LocalCacheMsg> LocalMsgs => m_localMsgs ??= GetLocalMsg();

    /// <summary>
    /// The Rid keeps the roles on one device apart.
    /// </summary>
    private static string LocalMsgKey => $"{Proxy<PlayerProxy>().Rid}AllLocalChatMsg";

    /// <summary>
    /// Type 2 with rid 15 gives "215". These keys are stored, so renumbering ChatType would part
    /// saved messages from their conversations.
    /// </summary>
    public static string GetLocalCacheMsgKey(ChatType type, long rid) => $"{(int)type}{rid}";

    public Dictionary<string, LocalCacheMsg> GetLocalMsg()
    {
        var stored = StoredJson.Read<Dictionary<string, LocalCacheMsg?>>(Preferences.GetString(LocalMsgKey)) ?? [];
        // Entries that are null or have no list are dropped here, and below them null messages and
        // those not marked local, so users of the result need not test for them.
        var sound = stored.Where(entry => entry.Value?.ChatMsgs != null).ToDictionary(entry => entry.Key, entry => entry.Value!);
        foreach (var entry in sound.Values)
            entry.ChatMsgs.RemoveAll(message => message is not { isLocalData: true });
        return sound;
    }

    public void SaveLocalMsg() => Preferences.SetString(LocalMsgKey, StoredJson.Write(LocalMsgs));

    public void SaveLocalErrorMsg(ChatContact contact, string refusal, string text, long timeStamp)
    {
        var (playerId, key) = (Proxy<PlayerProxy>().Rid, GetLocalCacheMsgKey(contact.channelType, contact.rid));
        var partner = contact.channelType == ChatType.KChatPrivate ? GetContactInfo(contact.rid) : null;
        // An entry that exists is kept with its earlier messages and partner; only the first
        // refusal creates one.
        LocalMsgs.TryAdd(key, new LocalCacheMsg { ChatType = contact.channelType, TargetInfo = partner });
        // The text goes in before its reason, which has sender 0, so the two stay in reading
        // order.
        Keep(playerId, text, EnumMsgType.Text);
        Keep(0, refusal, EnumMsgType.Notice);
        SaveLocalMsg();
        // Sent once, after both messages are in place and saved; the pushes themselves do not
        // notify.
        Notify(CmdConstant.UpdateChatMsg, new ChatNotifyData(contact.channelType, contact.rid, playerId));

        void Keep(long sender, string line, EnumMsgType type)
        {
            var message = new ChatMsg();
            // A refused line borrows the number of the conversation's last message, or 0 if there
            // is none.
            message.SetChatMsg(sender, line, type, timeStamp, isLocal: true, contact.lastMsg?.uniqueIndex ?? 0);
            contact.PushMsg(message, notify: false);
            LocalMsgs[key].ChatMsgs.Add(message);
        }
    }

    public void RemoveLocalMsg(ChatContact contact)
    {
        LocalMsgs.Remove(GetLocalCacheMsgKey(contact.channelType, contact.rid));
        SaveLocalMsg();
    }

    /// <summary>
    /// A conversation without kept messages is left as it is.
    /// </summary>
    private void PushCached(ChatContact contact) => LocalMsgs.GetValueOrDefault(GetLocalCacheMsgKey(contact.channelType, contact.rid))
        ?.ChatMsgs.ForEach(message => contact.PushMsg(message, notify: false));
}
