/*
 * Keeps a ContactInfo for each player met and starts private talks. The BeginChat overloads form a
 * chain: a lord, a city or loose values first refresh the partner's entry through Identity, the
 * entry is then matched to a listed or temporary ChatContact, and the last overload sends the
 * notification. The update methods change the stored entries in place and add nobody except the
 * player himself.
 */
using Protomsg;

namespace Client;

// The players met in the chat, and beginning a private talk with one.
public sealed partial class ChatProxy
{
    /// <summary>
    /// Multiplying the rank leaves the lower four digits to the office, so position 2 with office
    /// 15 gives 20015; an office of 10000 or more would run into the rank.
    /// </summary>
    private const int OfficesPerRank = 10000;

    private readonly Dictionary<long, ContactInfo> m_contactInfos = [];

    /// <summary>Rank and office in one number.</summary>
    public static int GetChatGuildPosition(GuildPosition position, GuildOfficial official) =>
        (int)position * OfficesPerRank + (int)official;

    public ContactInfo? GetContactInfo(long playerId) => m_contactInfos.GetValueOrDefault(playerId);

    public void UpdatePlayerContactInfo()
    {
        var player = Proxy<PlayerProxy>();
        var own = Identity(player.Rid);
        // The player's own data goes in first with no alliance (0 and null); UpdateGuildInfo
        // supplies it afterwards, provided he has one and its data is at hand.
        own.UpdateInfo(player.Rid, player.PlayerName, player.GetHeadIcon(), 0, null, 0);
        if (player.GuildId != 0 && Proxy<AllianceProxy>().GetGuild() is { } alliance)
            own.UpdateGuildInfo(alliance);
    }

    public void UpdateGuildInfo(PlayerGuildInfo alliance)
    {
        var members = m_contactInfos.Values.Where(each => each.guildID == (long)alliance.GuildId || each.rid == (long)alliance.PlayerId);
        foreach (var member in members)
            member.UpdateGuildInfo(alliance);
    }

    /// <summary>An ally may have taken another name or portrait since the last line.</summary>
    public void UpdateMembers()
    {
        var isChanged = false;
        foreach (var member in Proxy<AllianceProxy>().GetGuildAllMembers().Values)
        {
            // Members who have not been met are passed over, and so are those whose name and
            // portrait both match, so an unchanged list sends no notification.
            if (GetContactInfo((long)member.PlayerId) is not { } ally || (ally.name, ally.headID) == (member.Name, member.Head))
                continue;

            (ally.name, ally.headID, isChanged) = (member.Name, member.Head, true);
        }

        // One notification after the loop covers all changed members.
        if (isChanged)
            Notify(CmdConstant.UpdateChatMsg);
    }

    /// <summary>
    /// Does nothing for a member who has not been met.
    /// </summary>
    public void UpdateGuildInfo(GuildMemberData member) =>
        GetContactInfo((long)member.PlayerId)?.guildPosition = GetChatGuildPosition(member.Position, member.Official);

    public void BeginChat(PlayerLordInfo lord)
    {
        var partner = Identity((long)lord.PlayerId);
        partner.SetInfo(lord);
        BeginChat(partner);
    }

    public void BeginChat(long playerId, string name, string head, long guildId, string? guildName)
    {
        var partner = Identity(playerId);
        partner.UpdateInfo(playerId, name, head, guildId, guildName, 0);
        BeginChat(partner);
    }

    /// <summary>
    /// The city's head and frame ids are first combined into the one icon string that a contact
    /// stores.
    /// </summary>
    public void BeginChat(CastleLandObjData city) => BeginChat(
        city.playerRid, city.playerName, ClientUtils.GetHeadIconStr(city.headId, city.headFrameID), city.guildId, city.guildAbbName);

    /// <summary>A new conversation is listed only with its first message.</summary>
    public void BeginChat(ContactInfo partner) => BeginChat(
        PrivateContact.GetValueOrDefault(partner.rid) ?? GetOrCreateTempPrivateContact(partner.rid, EnumChatInfoQueryStatus.Completed, 0));

    public void BeginChat(ChatContact contact)
    {
        // The other overloads all end here, so this one check keeps the player from opening a talk
        // with himself.
        if (contact.rid != Proxy<PlayerProxy>().Rid)
            Notify(CmdConstant.BeginChat, contact);
    }

    /// <summary>
    /// A new entry is stored at once with only its id, so that later lookups find the same object
    /// the caller goes on to fill.
    /// </summary>
    private ContactInfo Identity(long playerId) =>
        GetContactInfo(playerId) ?? (m_contactInfos[playerId] = new ContactInfo { rid = playerId });
}
