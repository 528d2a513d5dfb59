/*
 * Holds the alliance's members in one dictionary by player id and lists the same objects again in
 * a group per rank, so every change of rank has to touch both. Take loads a full list from the
 * server, and Add, Remove, Promote, Move and Appoint apply single changes on top of it. The groups
 * exist only once Ranks has built them, which Take does itself. Most changes are passed on to the
 * minimap, and the single ones end in notices for the windows. Clear empties everything, the
 * groups included.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance's members by rank, and who holds its offices.</summary>
public sealed class AllianceMembers
{
    /// <summary>
    /// Counted from the officer's Time: with Time 1000 and the server at 1200, 400 seconds remain,
    /// and from 1600 on the answer is 0.
    /// </summary>
    private const int OfficeTransferSeconds = 600;
    private const GuildPosition Master = GuildPosition.KGuildPositionMaster;
    private const GuildPosition ViceMaster = GuildPosition.KGuildPositionViceMaster;

    /// <summary>
    /// Keyed by player id. The leader is here too, though no group lists him.
    /// </summary>
    private readonly OrderedDictionary<long, GuildMemberData> m_members = [];
    private readonly HashSet<long> m_cities = [];
    private readonly OrderedDictionary<GuildPosition, GuildMemberLevel> m_ranks = [];
    private readonly OrderedDictionary<GuildOfficial, GuildOfficialInfo> m_officers = [];

    public IReadOnlyDictionary<long, GuildMemberData> All => m_members;

    /// <summary>The player's own rank; none without an alliance.</summary>
    public GuildPosition OwnPosition => Find(OwnId)?.Position ?? GuildPosition.KGuildPositionNone;

    private static long OwnId => Proxy<PlayerProxy>().Rid;

    public GuildMemberData? Find(long playerId) => m_members.GetValueOrDefault(playerId);

    /// <summary>As of the last full list of members.</summary>
    public bool HasCity(long cityEntityId) => m_cities.Contains(cityEntityId);

    /// <summary>The groups of ranks 4 to 1. The leader is in none.</summary>
    public List<GuildMemberLevel> Ranks()
    {
        // Safe to repeat: TryAdd keeps a group that exists, with its members and its fold, and
        // only a new group gets the starting state, in which rank 4 alone is unfolded. The groups
        // go in from the highest rank down, and the dictionary keeps that order for the list
        // returned.
        foreach (var row in Data.All<AllianceMemberDefine>().Where(row => row.lv != (int)Master).OrderByDescending(row => row.lv))
            m_ranks.TryAdd((GuildPosition)row.lv, new GuildMemberLevel(row) { selected = row.lv == (int)ViceMaster });
        return [.. m_ranks.Values];
    }

    public GuildOfficialInfo? OfficerIn(GuildOfficial office) => m_officers.GetValueOrDefault(office);

    /// <summary>
    /// Id 0 is turned away first, so that an office whose entry names no player is never taken for
    /// a match.
    /// </summary>
    public GuildOfficialInfo? OfficerOf(long playerId) =>
        playerId == 0 ? null : m_officers.Values.FirstOrDefault(officer => (long)officer.PlayerId == playerId);

    /// <summary>The seconds until the office can be given to another member.</summary>
    public long SecondsUntilFree(GuildOfficial office) =>
        OfficerIn(office) is { PlayerId: not 0 } officer ? Math.Max(0, officer.Time + OfficeTransferSeconds - ServerNow) : 0;

    /// <summary>The groups stay the same objects, so those that the player has unfolded stay unfolded.</summary>
    public void Take(MsgGS2CLGuildQueryReply reply)
    {
        // ToList must run before the clearing below, because Except is lazy and would otherwise
        // read an empty dictionary. With 1, 2 and 3 stored and 2, 3 and 4 in the reply, only 1 is
        // gone.
        var gone = m_members.Keys.Except(reply.Members.Select(member => (long)member.PlayerId)).ToList();
        m_members.Clear();
        m_cities.Clear();
        m_officers.Clear();
        // Ranks creates missing groups, so that StoreMember can file the members. Old entries must
        // go here: with m_members already empty, StoreMember finds no earlier record to take out,
        // and members would be listed twice.
        Ranks().ForEach(group => group.members.Clear());
        foreach (var member in reply.Members)
        {
            StoreMember(member);
            m_cities.Add((long)member.CityObjectIndex);
        }

        foreach (var officer in reply.Officials)
            m_officers[officer.Official] = officer;

        // No notice has told of those who left while the link was down.
        gone.ForEach(id => FindProxy<MinimapProxy>()?.RemoveMemberPos(id));
    }

    /// <summary>Before the first list of members nothing is stored: that list will hold the newcomer.</summary>
    public void Add(GuildMemberData member)
    {
        if (m_ranks.ContainsKey(member.Position))
            StoreMember(member);
        // Both notices go out even if the member was not stored.
        Notify(CmdConstant.AllianceUpdateMembers);
        Notify(CmdConstant.OnAoiLineUpdateAll);
    }

    public void Remove(GuildMemberData member)
    {
        var playerId = (long)member.PlayerId;
        if (m_members.Remove(playerId, out var stored))
        {
            // The stored record is used, not the argument, because its Position names the group
            // that lists the member.
            LeaveGroup(stored);
            Notify(CmdConstant.AllianceMemberRemoveEntity, (long)stored.CityObjectIndex);
        }

        if (OfficerOf(playerId) is { } officer)
            m_officers.Remove(officer.Official);
        Proxy<MinimapProxy>().RemoveMemberPos(playerId);
        Notify(CmdConstant.AllianceUpdateMembers);
        Notify(CmdConstant.OnAoiLineUpdateAll);
    }

    /// <param name="guild">The player's alliance, whose record names its leader and the player's rank.</param>
    public void Promote(long playerId, GuildPosition position, PlayerGuildInfo? guild)
    {
        // An unknown player or no rank changes nothing, but the notice below is still sent.
        if (Find(playerId) is { } member && position != GuildPosition.KGuildPositionNone)
        {
            // LeaveGroup finds the group by member.Position, so it must come before the new rank
            // is set and JoinGroup after it. From rank 3 to 4, the member leaves group 3 and goes
            // to the end of group 4. A new leader joins no group, as there is none for that rank.
            LeaveGroup(member);
            member.Position = position;
            JoinGroup(member);
            // The alliance's record has its own copy of the player's rank, which has to follow the
            // member's.
            if (playerId == OwnId)
                guild?.Position = position;
            if (position == Master && guild != null)
                (guild.LeaderId, guild.LeaderName) = (member.PlayerId, member.Name);
        }

        Notify(CmdConstant.AllianceUpdateMembers);
    }

    public void Move(long playerId, vector2d pos)
    {
        Find(playerId)?.CastlePos = pos;
        // The minimap is told even if the player is not among the stored members.
        Proxy<MinimapProxy>().UpdateMemberPos(playerId, PosHelper.ServerPosToClient(pos));
        Notify(CmdConstant.AllianceUpdateMembers);
    }

    /// <summary>
    /// Gives the member the office and time that the message carries; KGuildOfficialNone takes the
    /// office away.
    /// </summary>
    public void Appoint(GuildMemberData member, PlayerGuildInfo? guild)
    {
        var playerId = (long)member.PlayerId;
        // The dictionary is keyed by office, so without this a member who changes office would
        // stay listed under the old one as well.
        if (OfficerOf(playerId) is { } former)
            m_officers.Remove(former.Official);
        if (member.Official != GuildOfficial.KGuildOfficialNone)
            m_officers[member.Official] = new() { Official = member.Official, PlayerId = member.PlayerId, Time = member.Time };
        // The stored object is edited, not replaced, so the rank's group shows the change too.
        if (Find(playerId) is { } stored)
            (stored.Official, stored.Time) = (member.Official, member.Time);
        if (playerId == OwnId)
            guild?.Official = member.Official;
        Notify(CmdConstant.AllianceUpdateMembers);
        Notify(CmdConstant.AllianceUpdateOfficial, member);
    }

    public void Clear()
    {
        // Without groups, Add stores nobody until Ranks has built them anew. The folds that the
        // player chose are lost with them.
        m_ranks.Clear();
        m_officers.Clear();
        // The loop runs over a copy, so it stays valid even if a notice leads to a change of
        // m_members.
        foreach (var member in m_members.Values.ToList())
        {
            Proxy<MinimapProxy>().RemoveMemberPos((long)member.PlayerId);
            // The player's own city gets no removal notice, since it stays after leaving the
            // alliance.
            if ((long)member.PlayerId != OwnId)
                Notify(CmdConstant.AllianceMemberRemoveEntity, (long)member.CityObjectIndex);
        }

        m_members.Clear();
        m_cities.Clear();
    }

    private void StoreMember(GuildMemberData member)
    {
        var playerId = (long)member.PlayerId;
        // A member who is stored again may have another rank by now, so the earlier record leaves
        // the group of its own Position first.
        if (Find(playerId) is { } earlier)
            LeaveGroup(earlier);
        m_members[playerId] = member;
        JoinGroup(member);
        // Without a castle position the member is still stored and listed; only the map updates
        // are skipped.
        if (member.CastlePos is not { } pos)
            return;

        Proxy<MinimapProxy>().UpdateMemberPos(playerId, PosHelper.ServerPosToClient(pos));
        Proxy<LandObjNodeProxy>().UpdateMemberPos((long)member.CityObjectIndex, pos, false);
    }

    private void JoinGroup(GuildMemberData member) => m_ranks.GetValueOrDefault(member.Position)?.members.Add(member);

    /// <summary>
    /// Compares ids, not objects, so any record of the player will do, as long as its Position is
    /// that of the group that lists the player.
    /// </summary>
    private void LeaveGroup(GuildMemberData member) =>
        m_ranks.GetValueOrDefault(member.Position)?.members.RemoveAll(listed => listed.PlayerId == member.PlayerId);
}
