using System.Text.Json.Serialization;
using Engine.Typography;
using Protocol;
using Protomsg;

namespace Client;

public enum EnumMsgType
{
    Text,
    Emoji,

    /// <summary>A line with the time, between messages.</summary>
    Time,
    Announcement,
    Notice,
    Share,
}

/// <summary>
/// One line of the chat. Its text is ready for a label: whatever a player wrote in it is escaped. A share is decoded when it is first
/// read; one that makes no sense is a plain share, on which a tap does nothing.
/// </summary>
public sealed class ChatMsg
{
    /// <summary>The index of a share's comment, which the server does not count.</summary>
    public const long NoIndex = -1;

    private const int JoinedText = 750088;
    private const int LeftText = 750090;
    private const int BracketsText = 730138;

    private const int PlainShareText = 750901;

    /// <summary>Its place in the channel. A local message has that of the newest one before it.</summary>
    public long uniqueIndex;

    /// <summary>A message that was refused on this device, or the notice that says why.</summary>
    public bool isLocalData;

    /// <summary>For a local message whose answer was lost: the server may have it after all, under a later number than this.</summary>
    public long? SentAfter;

    public EnumMsgType msgType;
    public bool bRead;
    public long timeStamp;
    public bool isAtPlayer;
    public ContactInfo? contactInfo;

    [JsonInclude, JsonPropertyName("msg")]
    private string? m_msg;

    private object m_data = 0;

    /// <summary>The sender; 0 for the client's own notices.</summary>
    [JsonInclude]
    public long rid { get; private set; }

    /// <summary>The share whose comment this is.</summary>
    internal ChatMsg? CommentOn { get; init; }

    // Only local messages are stored, and they are never shares.
    [JsonInclude, JsonPropertyName("data")]
    private int StoredData
    {
        get => m_data as int? ?? 0;
        set => m_data = value;
    }

    public static ChatMsg Of(ChatMessage message)
    {
        var line = new ChatMsg();
        line.SetChatMsg(message);
        return line;
    }

    /// <summary>What a player wrote, ready for a label. Its spaces are sent as no-break spaces, at which no line would wrap.</summary>
    public static string Plain(string text) => RichText.Escape(text.Replace('\u00a0', ' '));

    public string? GetMsg()
    {
        CheckInit();
        return m_msg;
    }

    /// <summary>An emoji's id, or the <see cref="ChatShareData"/> of a share that could be read; else 0.</summary>
    public object GetData()
    {
        CheckInit();
        return m_data;
    }

    public bool IsMsgValid() => msgType != EnumMsgType.Announcement || !string.IsNullOrEmpty(m_msg);

    public void SetRid(long senderId)
    {
        (rid, contactInfo) = (senderId, Proxy<ChatProxy>().GetContactInfo(senderId));
        if (contactInfo == null && senderId != 0)
            Log.Error($"聊天=====对象数据未找到 Rid:{senderId}");
    }

    /// <summary>A message that the client makes.</summary>
    public void SetChatMsg(long senderId, string text, EnumMsgType type, long time, bool isLocal = false, long index = 0)
    {
        SetRid(senderId);
        (msgType, timeStamp, isLocalData, m_msg) = (type, time, isLocal, text);
        if (type == EnumMsgType.Text)
            SetMsgAndCheckMsgType(text);
        if (isLocal)
            (bRead, uniqueIndex) = (true, index);
    }

    public void SetChatMsg(ChatMessage message)
    {
        SetRid((long)(message.Sender?.PlayerId ?? 0));
        (uniqueIndex, timeStamp) = ((long)message.MsgId, message.CreateTime);
        CheckMsgType(message);
    }

    public void SetChatMsg(PrivateSenderInfo info) => SetChatMsg(info.LastMessage);

    public void CheckMsgType(ChatMessage message)
    {
        var info = message.Info ?? new ChatInfo();
        switch (info.Type)
        {
            case ChatContentType.KChatInfoText:
                SetMsgAndCheckMsgType(info.TextContent);
                break;
            case ChatContentType.KChatJoinTalk or ChatContentType.KChatQuitTalk:
                msgType = EnumMsgType.Notice;
                m_msg = Text(info.Type == ChatContentType.KChatJoinTalk ? JoinedText : LeftText, RichText.Escape(info.TextContent));
                break;
            case ChatContentType.KChatSpecialText:
                SetSpecialMsg(info.TextContent);
                break;
            case ChatContentType.KChatPureEmoticon:
                SetEmojiMsg(info.TextContent);
                break;
            case ChatContentType.KChatSharePosition or ChatContentType.KChatShareMail:
                (msgType, m_data) = (EnumMsgType.Share, info);
                break;
            case ChatContentType.KChatContentTypeAnnouncement:
                msgType = EnumMsgType.Announcement;
                SetAnnouncement(info);
                break;
        }
    }

    /// <summary>A text that holds an emoji's token becomes that emoji.</summary>
    public void SetMsgAndCheckMsgType(string text)
    {
        if (ChatMarkup.GetEmojiStrInfo(ChatMarkup.EmojiToken.Match(text).Value, out var id) && Data.Find<ChatEmojiDefine>(id) is { } emoji)
            (msgType, m_data, m_msg) = (EnumMsgType.Emoji, id, Text(emoji.l_nameId));
        else
            m_msg = Plain(text);
    }

    /// <summary>A sticker, named by its id.</summary>
    public void SetEmojiMsg(string text) =>
        (msgType, m_data, m_msg) = int.TryParse(text, out var id) && Data.Find<ChatEmojiDefine>(id) is { } emoji
            ? (EnumMsgType.Emoji, id, Text(BracketsText, Text(emoji.l_nameId)))
            : (EnumMsgType.Text, 0, Plain(text));

    /// <summary>A text with a marker, mentions or emoji in it.</summary>
    public void SetSpecialMsg(string text)
    {
        text = Plain(text);
        SetMsgAndCheckIsMarker(ref text);
        text = ChatMarkup.AtToken.Replace(text, token => Mention(token.Value));
        m_msg = ChatMarkup.EmojiToken.Replace(text, token =>
            ChatMarkup.GetEmojiStrInfo(token.Value, out var id) ? ChatMarkup.GetEmojiDisplayStr(id) ?? "" : "");
    }

    /// <summary>The token of an alliance's marker stands for a whole sentence about it.</summary>
    public void SetMsgAndCheckIsMarker(ref string text)
    {
        if (!int.TryParse(ChatMarkup.MarkerToken.Match(text).Value, out var id) || Data.Find<MapMarkerTypeDefine>(id) is not { } row)
            return;
        if (row.chatMessage.Split('|') is not [var bare, var described])
            return;

        var description = FindProxy<MapMarkerProxy>()?.GetGuildMapMarkerById(id)?.description;
        text = string.IsNullOrEmpty(description)
            ? Text(int.Parse(bare), Text(row.l_nameId))
            : Text(int.Parse(described), Text(row.l_nameId), RichText.Escape(description));
    }

    /// <summary>The operators write these, markup included; the server lets no player send one.</summary>
    public void SetAnnouncement(ChatInfo? info) => m_msg = info?.AnyContent.Read<KingdomChatAnnouncement>()?.MultiLanguage
        .FirstOrDefault(version => (int)version.Type == UIHelper.GetCurLanguageType())?.Content;

    public void CheckInit()
    {
        if (msgType != EnumMsgType.Share || m_data is not ChatInfo info)
            return;

        if (info.Type == ChatContentType.KChatSharePosition)
            SetSharePositionMsg(info.TextContent);
        else
            SetMailShare(info);
    }

    public void SetSharePositionMsg(string shareText)
    {
        if (ShareText.Read(shareText) is not { Type: EnumChatShareType.Position, PosData: { } place } share || !IsOnMap(place))
        {
            SetPlainShare("Share data error");
            return;
        }

        SetShare(share);
    }

    public void SetMailShare(ChatInfo info)
    {
        if (info.AnyContent.Read<MailInfo>() is { } mail
            && ChatShares.Of(MailBody.Read(mail)) is { } share)
        {
            SetShare(share);
        }
        else
        {
            SetPlainShare("Share data error");
        }
    }

    private static bool IsOnMap(ChatSharePositionData place) =>
        place.GridX >= 0 && place.GridX <= Data.Config.kingdomMapLength / Data.Config.kingdomClientDistance
        && place.GridY >= 0 && place.GridY <= Data.Config.kingdomMapWidth / Data.Config.kingdomClientDistance;

    private string Mention(string token)
    {
        if (!ChatMarkup.GetAtStrInfo(token, out var name, out var playerId))
            return "";

        var isMeant = playerId == ChatMarkup.Everybody || playerId == Proxy<PlayerProxy>().Rid;
        isAtPlayer |= isMeant;
        return ChatMarkup.GetAtDisplayStr(name, isMeant);
    }

    private void SetShare(ChatShareData share)
    {
        var (subject, coordinates) = share.Words();
        if (Data.Find<ChatShareDefine>((int)share.SubType) is { } row)
            (msgType, m_data, m_msg) = (EnumMsgType.Share, share, Text(row.chatShow, subject, coordinates));
        else
            SetPlainShare($"ChatShareDefine error ID:{share.SubType}");
    }

    private void SetPlainShare(string error)
    {
        Log.Error(error);
        (msgType, m_data, m_msg) = (EnumMsgType.Share, 0, Text(PlainShareText));
    }
}
