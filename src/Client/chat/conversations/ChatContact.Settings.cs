using Protomsg;

namespace Client;

// What the device remembers of a conversation.
public sealed partial class ChatContact
{
    private const string ReadMarkKey = "LastMsgIndex";
    private const string NoDisturbKey = "noDisturb";
    private const string TopKey = "isTop";
    private const string DeletedKey = "DeletedMsgIndex";

    /// <summary>Its weight in the list: the channel's number, less 10,000 when it is pinned.</summary>
    public int isTop;

    /// <summary>Its unread messages light no red dot.</summary>
    public bool noDisturb;

    private readonly string m_keySuffix;

    /// <summary>The server goes on naming a talk that the player has deleted; it stays away until somebody writes in it.</summary>
    public static bool IsDeleted(long partnerId, long lastMsgIndex) =>
        lastMsgIndex < Preferences.GetInt(DeletedKey + KeySuffix(ChatType.KChatPrivate, partnerId, 0));

    public void MarkDeleted() => Preferences.SetInt(DeletedKey + m_keySuffix, (int)(lastMsg?.uniqueIndex + 1 ?? 0));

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
        $"{type}{Proxy<PlayerProxy>().Rid}{partnerId}{allianceId}";
}
