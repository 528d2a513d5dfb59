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

    private static string StorageKey => $"{Proxy<PlayerProxy>().StoredName}AllLocalChatMsg";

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

    /// <param name="contact">The talk.</param>
    /// <param name="refusal">The reason, which stands below the line.</param>
    /// <param name="text">As typed.</param>
    /// <param name="timeStamp">The server's time.</param>
    /// <param name="sentAfter">For a line whose answer was lost: the talk's newest number when it was sent.</param>
    public void Add(ChatContact contact, string refusal, string text, long timeStamp, long? sentAfter = null)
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
            var message = new ChatMsg { SentAfter = type == EnumMsgType.Text ? sentAfter : null };
            message.SetChatMsg(sender, line, type, timeStamp, isLocal: true, contact.lastMsg?.uniqueIndex ?? ChatMsg.NoIndex);
            contact.PushMsg(message, notify: false);
            ByTalk[key].ChatMsgs.Add(message);
        }
    }

    /// <summary>
    /// If this is a line whose answer was lost, the talk has it now and need not keep it as lost. It says the same under a later number
    /// than the talk had when it was sent; and one message stands for one line only, so what was said twice and arrived once stays.
    /// </summary>
    public void Recognise(ChatContact contact, ChatMessage message)
    {
        var (key, number) = (KeyOf(contact.channelType, contact.rid), (long)message.MsgId);
        if (!ByTalk.TryGetValue(key, out var talk) || (long?)message.Sender?.PlayerId != Proxy<PlayerProxy>().Rid
            || ChatMarkup.AsTyped(message.Info?.TextContent ?? "", message.Info?.Type ?? default) is not { } typed)
            return;

        var said = new ChatMsg();
        said.SetMsgAndCheckMsgType(typed);
        var same = talk.ChatMsgs.FindAll(line => line.SentAfter < number && line.GetMsg() == said.GetMsg());
        if (same is not [var arrived, .. var others])
            return;

        others.ForEach(line => line.SentAfter = number);
        var place = talk.ChatMsgs.IndexOf(arrived);
        Drop(arrived);
        if (talk.ChatMsgs.ElementAtOrDefault(place) is { msgType: EnumMsgType.Notice } reason)
            Drop(reason);
        if (talk.ChatMsgs.Count == 0)
            ByTalk.Remove(key);
        Save();

        void Drop(ChatMsg line)
        {
            talk.ChatMsgs.Remove(line);
            contact.ChatMsgList.RemoveLocal(line);
        }
    }

    public void Remove(ChatContact contact) => Remove(contact.channelType, contact.rid);

    public void Remove(ChatType type, long rid = 0)
    {
        if (ByTalk.Remove(KeyOf(type, rid)))
            Save();
    }

    public void PutBack(ChatContact contact) => ByTalk.GetValueOrDefault(KeyOf(contact.channelType, contact.rid))
        ?.ChatMsgs.ForEach(message => contact.PushMsg(message, notify: false));
}
