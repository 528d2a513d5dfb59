/*
 * Keeps the roster of the player's alliance: members by player id, the same members grouped by
 * rank, the office holders, and the city ids of the last full list. UpdateGuildMembers rebuilds
 * all of it from a full reply, while the other Add, Remove and Update methods apply single changes
 * and then send AllianceUpdateMembers. A member's Position names its group, so the group must be
 * left before the position changes or the entry is replaced. Castle positions are passed on to the
 * minimap, and CleanMembers takes them off again.
 */
using Protomsg;

namespace Client;

// Members, their ranks and rights, and the offices.
public sealed partial class AllianceProxy
{
    private const int OfficeTransferSeconds = 600;
    private const GuildPosition Master = GuildPosition.KGuildPositionMaster;
    private const GuildPosition ViceMaster = GuildPosition.KGuildPositionViceMaster;

    private readonly OrderedDictionary<long, GuildMemberData> m_guildMembers = [];
    private readonly HashSet<long> m_memberCities = [];
    /// <summary>
    /// Empty until GetGuildMemberLevels first runs, and again after CleanMembers. The leader's rank
    /// never gets a key, so JoinGroup and LeaveGroup do nothing for it.
    /// </summary>
    private readonly OrderedDictionary<GuildPosition, GuildMemberLevel> m_guildMemberLevels = [];
    private readonly OrderedDictionary<GuildOfficial, GuildOfficialInfo> m_guildOfficers = [];

    public IReadOnlyList<AllianceMemberDefine> AllianceMemberDefines => Data.All<AllianceMemberDefine>();

    /// <summary>The player's own rank; none without an alliance.</summary>
    public GuildPosition OwnPosition => GetGuildMember(OwnId)?.Position ?? GuildPosition.KGuildPositionNone;

    public GuildMemberData? GetGuildMember(long playerId) => m_guildMembers.GetValueOrDefault(playerId);

    public GuildMemberData? GetGuildMaster() => GetGuildMember(GetGuildMasterId());

    public bool IsGuildMember(long playerId) => m_guildMembers.ContainsKey(playerId);

    public IReadOnlyDictionary<long, GuildMemberData> GetGuildAllMembers() => m_guildMembers;

    /// <summary>As of the last full list of members.</summary>
    public bool ContainsCityObjectId(long cityObjectIndex) => m_memberCities.Contains(cityObjectIndex);

    public ulong GetGuildTotalKillCount() => m_guildMembers.Values.Aggregate(0ul, (sum, member) => sum + member.KillCount);

    /// <summary>
    /// True for the vice master's rank and above. Someone who is not a member gives null, and null
    /// compared with &gt;= is false.
    /// </summary>
    public bool CheckIsR45(long playerId) => GetGuildMember(playerId)?.Position >= ViceMaster;

    /// <summary>The groups of ranks 4 to 1. The leader is in none.</summary>
    public List<GuildMemberLevel> GetGuildMemberLevels()
    {
        // TryAdd keeps a group that exists, with its members and its selected state, and adds only
        // missing ones. Descending order makes the highest rank the first group. The returned list
        // is new, but the groups in it are the stored ones, so changes to them reach the model.
        foreach (var row in AllianceMemberDefines.Where(row => row.lv != (int)Master).OrderByDescending(row => row.lv))
            m_guildMemberLevels.TryAdd((GuildPosition)row.lv, new GuildMemberLevel(row) { selected = row.lv == (int)ViceMaster });
        return [.. m_guildMemberLevels.Values];
    }

    public GuildOfficialInfo? GetGuildOfficer(GuildOfficial office) => m_guildOfficers.GetValueOrDefault(office);

    /// <summary>
    /// Id 0 means that nobody holds the office, so it is turned away first; otherwise it would
    /// match a vacant office.
    /// </summary>
    public GuildOfficialInfo? GetGuildOfficerByPlayerId(long playerId) =>
        playerId == 0 ? null : m_guildOfficers.Values.FirstOrDefault(officer => (long)officer.PlayerId == playerId);

    /// <summary>The seconds until the office can be given to another member.</summary>
    public long GetGuildOfficerTransferCD(GuildOfficial office) =>
        GetGuildOfficer(office) is { PlayerId: not 0 } officer ? Math.Max(0, officer.Time + OfficeTransferSeconds - ServerNow) : 0;

    /// <summary>
    /// The office's numeric value serves as the id of its config row; null if there is no such row.
    /// </summary>
    public AllianceOfficiallyDefine? GetGuildOfficiallyDefine(GuildOfficial office) => Data.Find<AllianceOfficiallyDefine>((int)office);

    public IReadOnlyList<AllianceOfficiallyDefine> GetGuildOfficiallyDefines() => Data.All<AllianceOfficiallyDefine>();

    public bool CheckIsOffiecOrLeader(long playerId) =>
        (HasJoinGuild() && playerId == GetGuildMasterId()) || GetGuildOfficerByPlayerId(playerId) != null;

    /// <param name="isAll">False for only the rights that the window of rights lists.</param>
    public List<AllianceMemberJurisdictionDefine> GetGuildJurisdictions(bool isAll = false) =>
        [.. Data.All<AllianceMemberJurisdictionDefine>().Where(right => isAll || right.show == 1)];

    public bool GetMemberRoot(GuildPosition level, GuildRoot permission) => AllianceRules.HasRight(Data, (int)level, (int)permission);

    public bool GetSelfRoot(GuildRoot permission) => GetMemberRoot(OwnPosition, permission);

    /// <summary>The groups stay the same objects, so those that the player has unfolded stay unfolded.</summary>
    public void UpdateGuildMembers(MsgGS2CLGuildQueryReply reply)
    {
        // Has to come before the clearing, and ToList has to run it at once: Except is lazy, so it
        // would otherwise compare the refilled list with the reply and find nobody gone. With A, B
        // and C stored and A and C in the reply, gone holds B.
        var gone = m_guildMembers.Keys.Except(reply.Members.Select(member => (long)member.PlayerId)).ToList();
        m_guildMembers.Clear();
        m_memberCities.Clear();
        m_guildOfficers.Clear();
        // On the first list this also creates the groups, which StoreMember needs below to sort
        // the members in.
        GetGuildMemberLevels().ForEach(group => group.members.Clear());
        // A reply without settings keeps those already known.
        m_guildSettingInfo = reply.Param ?? m_guildSettingInfo;
        foreach (var member in reply.Members)
        {
            StoreMember(member);
            m_memberCities.Add((long)member.CityObjectIndex);
        }

        foreach (var officer in reply.Officials)
            m_guildOfficers[officer.Official] = officer;

        // No notice has told of those who left while the link was down.
        gone.ForEach(id => FindProxy<MinimapProxy>()?.RemoveMemberPos(id));
    }

    /// <summary>Before the first list of members nothing is stored: that list will hold the newcomer.</summary>
    public void AddGuildMember(GuildMemberData member)
    {
        if (m_guildMemberLevels.ContainsKey(member.Position))
            StoreMember(member);
        Notify(CmdConstant.AllianceUpdateMembers);
        Notify(CmdConstant.OnAoiLineUpdateAll);
    }

    public void RemoveGuildMember(GuildMemberData member)
    {
        var playerId = (long)member.PlayerId;
        // The stored entry is used from here on, not the one passed in, because its Position names
        // the group that it is really listed in.
        if (m_guildMembers.Remove(playerId, out var stored))
        {
            LeaveGroup(stored);
            Notify(CmdConstant.AllianceMemberRemoveEntity, (long)stored.CityObjectIndex);
        }

        // Done outside the block above, so the office is freed even if the player was not among
        // the stored members.
        if (GetGuildOfficerByPlayerId(playerId) is { } officer)
            m_guildOfficers.Remove(officer.Official);
        Proxy<MinimapProxy>().RemoveMemberPos(playerId);
        Notify(CmdConstant.AllianceUpdateMembers);
        Notify(CmdConstant.OnAoiLineUpdateAll);
    }

    public void UpdateGuildMemberByLevel(long playerId, GuildPosition position)
    {
        if (GetGuildMember(playerId) is { } member && position != GuildPosition.KGuildPositionNone)
        {
            // LeaveGroup finds the group by the current Position, so it must run before the
            // change. Otherwise a member raised from rank 3 to 4 would be looked for in group 4
            // and stay listed in group 3.
            LeaveGroup(member);
            member.Position = position;
            JoinGroup(member);
            if (playerId == OwnId)
                m_playerGuild?.Position = position;
            // A new leader must also be entered in the alliance's own record. The member itself
            // then sits in no group, as the leader's rank has none.
            if (position == Master && m_playerGuild != null)
                (m_playerGuild.LeaderId, m_playerGuild.LeaderName) = (member.PlayerId, member.Name);
        }

        Notify(CmdConstant.AllianceUpdateMembers);
    }

    public void UpdateGuildMemberCastleChangePos(long playerId, vector2d pos)
    {
        // Skipped for an unknown player, though the minimap is told the position in either case.
        GetGuildMember(playerId)?.CastlePos = pos;
        Proxy<MinimapProxy>().UpdateMemberPos(playerId, PosHelper.ServerPosToClient(pos));
        Notify(CmdConstant.AllianceUpdateMembers);
    }

    public void UpdateGuildOfficial(GuildMemberData member)
    {
        var playerId = (long)member.PlayerId;
        // A player holds one office at a time here, so the former one is vacated before the new
        // one is entered. With KGuildOfficialNone only this first step changes m_guildOfficers,
        // which amounts to a dismissal.
        if (GetGuildOfficerByPlayerId(playerId) is { } former)
            m_guildOfficers.Remove(former.Official);
        if (member.Official != GuildOfficial.KGuildOfficialNone)
            m_guildOfficers[member.Official] = new() { Official = member.Official, PlayerId = member.PlayerId, Time = member.Time };
        if (GetGuildMember(playerId) is { } stored)
            (stored.Official, stored.Time) = (member.Official, member.Time);
        if (playerId == OwnId)
            m_playerGuild?.Official = member.Official;
        Notify(CmdConstant.AllianceUpdateMembers);
        Notify(CmdConstant.AllianceUpdateOfficial, member);
    }

    private void StoreMember(GuildMemberData member)
    {
        var playerId = (long)member.PlayerId;
        // The new entry may carry another rank, so the earlier one leaves its group first. A
        // player who comes twice in a reply is thus listed once, with the later entry.
        if (GetGuildMember(playerId) is { } earlier)
            LeaveGroup(earlier);
        m_guildMembers[playerId] = member;
        JoinGroup(member);
        // Without a castle position the member is stored all the same, but neither map proxy is
        // told of it.
        if (member.CastlePos is not { } pos)
            return;

        Proxy<MinimapProxy>().UpdateMemberPos(playerId, PosHelper.ServerPosToClient(pos));
        Proxy<LandObjNodeProxy>().UpdateMemberPos((long)member.CityObjectIndex, pos, false);
    }

    private void JoinGroup(GuildMemberData member) => m_guildMemberLevels.GetValueOrDefault(member.Position)?.members.Add(member);

    private void LeaveGroup(GuildMemberData member) =>
        m_guildMemberLevels.GetValueOrDefault(member.Position)?.members.RemoveAll(listed => listed.PlayerId == member.PlayerId);

    private void CleanMembers()
    {
        m_guildMemberLevels.Clear();
        m_guildOfficers.Clear();
        // Runs over a copy, so that a handler of the notice may change the members without
        // breaking the loop. The player's own minimap position is removed too, but no removal
        // notice is sent for the player's own city.
        foreach (var member in m_guildMembers.Values.ToList())
        {
            Proxy<MinimapProxy>().RemoveMemberPos((long)member.PlayerId);
            if ((long)member.PlayerId != OwnId)
                Notify(CmdConstant.AllianceMemberRemoveEntity, (long)member.CityObjectIndex);
        }

        m_guildMembers.Clear();
        m_memberCities.Clear();
    }
}
