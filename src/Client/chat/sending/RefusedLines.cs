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

/// <summary>Refused messages stay in their conversations, each with its reason, and are kept for the role in the preferences.</summary>
internal sealed class RefusedLines(ChatPeople people)
{
    private Dictionary<string, LocalCacheMsg>? m_byTalk;

    /// <summary>Read at the first use, when the role is known.</summary>
    public Dictionary<string, LocalCacheMsg> ByTalk => m_byTalk ??= Load();

    private static string StorageKey => $"{Proxy<PlayerProxy>().Rid}AllLocalChatMsg";

    public static string KeyOf(ChatType type, long rid) => $"{(int)type}{rid}";

    public Dictionary<string, LocalCacheMsg> Load()
    {
        var stored = StoredJson.Read<Dictionary<string, LocalCacheMsg?>>(Preferences.GetString(StorageKey)) ?? [];
        var sound = stored.Where(entry => entry.Value?.ChatMsgs != null).ToDictionary(entry => entry.Key, entry => entry.Value!);
        foreach (var entry in sound.Values)
            entry.ChatMsgs.RemoveAll(message => message is not { isLocalData: true });
        return sound;
    }

    public void Save() => Preferences.SetString(StorageKey, StoredJson.Write(ByTalk));

    public void Add(ChatContact contact, string refusal, string text, long timeStamp)
    {
        var (playerId, key) = (Proxy<PlayerProxy>().Rid, KeyOf(contact.channelType, contact.rid));
        var partner = contact.channelType == ChatType.KChatPrivate ? people.Find(contact.rid) : null;
        ByTalk.TryAdd(key, new LocalCacheMsg { ChatType = contact.channelType, TargetInfo = partner });
        Keep(playerId, text, EnumMsgType.Text);
        Keep(0, refusal, EnumMsgType.Notice);
        Save();
        Notify(CmdConstant.UpdateChatMsg, new ChatNotifyData(contact.channelType, contact.rid, playerId));

        void Keep(long sender, string line, EnumMsgType type)
        {
            var message = new ChatMsg();
            message.SetChatMsg(sender, line, type, timeStamp, isLocal: true, contact.lastMsg?.uniqueIndex ?? 0);
            contact.PushMsg(message, notify: false);
            ByTalk[key].ChatMsgs.Add(message);
        }
    }

    public void Remove(ChatContact contact)
    {
        ByTalk.Remove(KeyOf(contact.channelType, contact.rid));
        Save();
    }

    public void PutBack(ChatContact contact) => ByTalk.GetValueOrDefault(KeyOf(contact.channelType, contact.rid))
        ?.ChatMsgs.ForEach(message => contact.PushMsg(message, notify: false));
}
