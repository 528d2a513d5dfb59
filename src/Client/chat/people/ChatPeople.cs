/*
 * Keeps one ContactInfo per player id and refreshes it in place, so whoever holds the object sees
 * the new name, portrait or alliance. Of creates a missing entry, and the Meet methods and
 * UpdateSelf go through it before they fill in details. The other updates touch only players
 * already in m_people and add nobody.
 */
using Protomsg;

namespace Client;

/// <summary>The players met in the chat, the player included.</summary>
internal sealed class ChatPeople
{
    /// <summary>
    /// The factor keeps the two parts apart as long as an office stays below it: position 4 with
    /// office 3 gives 40003.
    /// </summary>
    private const int OfficesPerRank = 10000;

    private readonly Dictionary<long, ContactInfo> m_people = [];

    /// <summary>Rank and office in one number.</summary>
    public static int RankAndOffice(GuildPosition position, GuildOfficial official) =>
        (int)position * OfficesPerRank + (int)official;

    public ContactInfo? Find(long playerId) => m_people.GetValueOrDefault(playerId);

    /// <summary>A player who has not been met before is known by the id alone.</summary>
    public ContactInfo Of(long playerId) => Find(playerId) ?? (m_people[playerId] = new ContactInfo { rid = playerId });

    /// <summary>
    /// An entry that is already there stays, and the one passed in is then dropped.
    /// </summary>
    public void Add(ContactInfo player) => m_people.TryAdd(player.rid, player);

    public ContactInfo Meet(PlayerLordInfo lord)
    {
        var player = Of((long)lord.PlayerId);
        player.SetInfo(lord);
        return player;
    }

    public ContactInfo Meet(long playerId, string name, string head, long guildId, string? guildName)
    {
        var player = Of(playerId);
        player.UpdateInfo(playerId, name, head, guildId, guildName, 0);
        return player;
    }

    public void UpdateSelf()
    {
        var player = Proxy<PlayerProxy>();
        var own = Of(player.Rid);
        own.UpdateInfo(player.Rid, player.PlayerName, player.GetHeadIcon(), 0, null, 0);
        if (player.GuildId != 0 && Proxy<AllianceProxy>().GetGuild() is { } alliance)
            own.UpdateGuildInfo(alliance);
    }

    public void UpdateAlliance(PlayerGuildInfo alliance)
    {
        // Matching by player id as well reaches the player whose stored guildID is still 0 or that
        // of another alliance.
        var members = m_people.Values.Where(each => each.guildID == (long)alliance.GuildId || each.rid == (long)alliance.PlayerId);
        foreach (var member in members)
            member.UpdateGuildInfo(alliance);
    }

    /// <summary>Since the last line an ally may have taken another name or portrait, have come, or have gone.</summary>
    public void UpdateMembers()
    {
        var members = Proxy<AllianceProxy>().GetGuildAllMembers();
        // An empty member list must stop here, or the loop would take every known ally for one who
        // has left.
        if (members.Count == 0 || Proxy<AllianceProxy>().GetGuild() is not { } alliance)
            return;

        var isChanged = false;
        foreach (var player in m_people.Values)
        {
            var isAlly = player.guildID == (long)alliance.GuildId;
            // Someone missing from the member list loses his alliance only if he was recorded in
            // this one; players of other alliances stay as they are.
            if (members.GetValueOrDefault(player.rid) is not { } member)
            {
                if (isAlly)
                    (player.guildID, player.guildName, player.guildPosition, isChanged) = (0, null, 0, true);
            }
            else if (!isAlly || (player.name, player.headID) != (member.Name, member.Head))
            {
                (player.name, player.headID, isChanged) = (member.Name, member.Head, true);
                // A newcomer gets his alliance here, so on the next pass he counts as an ally and
                // is skipped until his name or portrait differs.
                player.UpdateGuildInfo(alliance);
            }
        }

        if (isChanged)
            Notify(CmdConstant.UpdateChatMsg, null);
    }

    public void UpdateOffice(GuildMemberData member) =>
        Find((long)member.PlayerId)?.guildPosition = RankAndOffice(member.Position, member.Official);
}
