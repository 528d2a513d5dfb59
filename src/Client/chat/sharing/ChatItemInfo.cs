/*
 * Derives a row's name and picture from its conversation once, in the constructor, so a later
 * change to the talk does not reach them.
 */
using Protomsg;

namespace Client;

/// <summary>One conversation in the window that asks where to send a share.</summary>
public sealed class ChatItemInfo
{
    private const int KingdomText = 750011;

    public ChatContact Contact;

    /// <summary>A channel's picture.</summary>
    public string Icon = "";

    public string Frame = "";

    /// <summary>A player's head.</summary>
    public string Icon2 = "";

    public string Name = "";

    public ChatItemInfo(ChatContact contact)
    {
        // Name and icons keep their empty defaults for another channel type, and for a private
        // talk whose partner GetContactInfo does not find. A null name, head or channel icon
        // becomes an empty string as well.
        Contact = contact;
        if (contact.channelType == ChatType.KChatPrivate && Proxy<ChatProxy>().GetContactInfo(contact.rid) is { } partner)
            (Name, Icon2) = (partner.name ?? "", partner.headID ?? "");
        else if (contact.channelType == ChatType.KChatGuild)
            (Name, Icon) = (Proxy<AllianceProxy>().GetGuildName(), contact.Config?.icon ?? "");
        else if (contact.channelType == ChatType.KChatKing)
            (Name, Icon) = (Text(KingdomText), contact.Config?.icon ?? "");
    }
}
