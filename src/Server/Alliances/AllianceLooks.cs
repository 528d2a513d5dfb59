/*
 * Turns stored alliances and members into the messages that clients read, and changes nothing in
 * the store. Brief gathers the facts of an alliance, and Own adds the player's rank and office to
 * them. MemberData describes one member, with less detail for outsiders. The handlers answer
 * requests from these, while TellAll pushes a fresh Own to the members who are playing after
 * something visible has changed.
 */
namespace Server;

/// <summary>An alliance and its members as the wire describes them, and the requests that only read.</summary>
internal static class AllianceLooks
{
    /// <summary>
    /// Caps the replies of Search and RecommendMany.
    /// </summary>
    private const int MostListed = 50;

    /// <summary>
    /// Takes the alliance's facts from Brief, so that both messages agree on seats, power and
    /// territory. A player without an alliance gets a message with just their own id, which is how
    /// the client learns that they belong to none.
    /// </summary>
    public static PlayerGuildInfo Own(Turn turn, Player player)
    {
        if (Alliances.Of(turn, player) is not { } alliance)
            return new PlayerGuildInfo { PlayerId = (ulong)player.Id };

        var (brief, member) = (Brief(turn, alliance, player), Alliances.MemberOf(turn, player));
        return new PlayerGuildInfo
        {
            PlayerId = (ulong)player.Id,
            Position = member.Rank,
            Official = member.Office,
            JoinTime = member.JoinTime,
            GuildId = brief.GuildId,
            GuildName = brief.Name,
            GuildShortName = brief.ShortName,
            GuildIcon = brief.Icon,
            Language = brief.Language,
            Notice = brief.Bulletin,
            IdApply = brief.JoinType == GuildJoinType.KGuildJoinTypeApply,
            IsSameGame = true,
            LeaderId = brief.MasterId,
            LeaderName = brief.MasterName,
            MemberNum = brief.MemberCount,
            MemberLimit = brief.MemberLimit,
            Power = brief.TotalPower,
            Territory = brief.Territory,
            GiftLevel = brief.GiftLevel,
        };
    }

    /// <summary>
    /// The reader matters for IsRequest alone, which tells whether they have an application waiting
    /// here. The count and the total power come from loading all the members, so the cost grows
    /// with the alliance's size.
    /// </summary>
    public static GuildBriefData Brief(Turn turn, Alliance alliance, Player reader)
    {
        var (leader, members) = (turn.PlayerOf(alliance.LeaderId), Alliances.MembersOf(turn, alliance));
        return new GuildBriefData
        {
            GuildId = (ulong)alliance.Id,
            Name = alliance.Name,
            ShortName = alliance.Tag,
            Icon = alliance.Flag,
            Bulletin = alliance.Bulletin,
            Language = alliance.Language,
            JoinType = alliance.JoinType,
            Condition = new(),
            MasterId = (ulong)leader.Id,
            MasterName = leader.Name,
            MasterHead = leader.Head,
            MemberCount = (uint)members.Count,
            MemberLimit = (uint)Alliances.SeatsOf(turn, alliance),
            TotalPower = (ulong)members.Sum(member => member.Power),
            GiftLevel = (uint)alliance.GiftLevel,
            Territory = (uint)Stronghold.CountOf(turn, alliance.Id, EntityType.KEntityTypeGuildFlag),
            IsLocalServer = true,
            IsRequest = Applications.Of(turn, reader, ApplicationKind.Application).Exists(row => row.AllianceId == alliance.Id),
        };
    }

    /// <summary>The record has no notice of its own, and a client takes the reply at any time.</summary>
    public static void TellAll(Turn turn, Alliance alliance)
    {
        // Covers members with a link in World.Playing; others get the news when their client next
        // asks. The message is built anew for each one, because it holds that member's own rank,
        // office and join time.
        foreach (var member in turn.World.Playing.Select(link => turn.PlayerOf(link.PlayerId))
            .Where(player => player.AllianceId == alliance.Id))
            turn.Push(member, new MsgGS2CLGuildBaseInfoReply { Info = Own(turn, member) });
    }

    /// <summary>The record makes each member's client ask for the list, where the new name or head stands.</summary>
    [OnDeed]
    public static void OnNewLooks(Turn turn, Player player, Deed deed)
    {
        // The pattern takes in both kinds before the && applies, so either deed needs an alliance
        // to have an effect. It holds for any member, not just for the leader whose name the
        // message shows.
        if (deed.Kind is DeedKind.Renamed or DeedKind.ChangedPortrait && Alliances.Of(turn, player) is { } alliance)
            TellAll(turn, alliance);
    }

    /// <summary>For the members: one of them has come, gone, moved, or has another rank or office.</summary>
    public static MsgGS2CLGuildMemberUpdataNotice MemberNews(Turn turn, GuildOpType kind, Player player) =>
        new() { OperateType = kind, GuildId = (ulong)player.AllianceId, MemberData = { MemberData(turn, player, isForAlly: true) } };

    [Handler]
    public static void BaseInfo(Turn turn, MsgCL2GSGuildBaseInfoRequest request, MsgGS2CLGuildBaseInfoReply reply) =>
        reply.Info = Own(turn, turn.Player);

    /// <summary>
    /// Any alliance can be asked about. Whether the asker belongs to it decides if the members'
    /// places and presence are filled in.
    /// </summary>
    [Handler]
    public static void Query(Turn turn, MsgCL2GSGuildQueryRequest request, MsgGS2CLGuildQueryReply reply)
    {
        // The id is put into the reply within the argument, hence before Get can refuse an
        // alliance that does not exist.
        var alliance = Alliances.Get(turn, reply.GuildId = request.GuildId);
        reply.Param = AllianceSettings.Of(alliance);
        reply.Members.Add(Alliances.MembersOf(turn, alliance)
            .Select(member => MemberData(turn, member, turn.Player.AllianceId == alliance.Id)));
        // Adds up the members just listed, so it must follow them. The cast is there because Sum
        // has no overload for ulong.
        reply.TotalPower = (ulong)reply.Members.Sum(member => (long)member.BattlePower);
        // Filters the finished member list too, so Time here is the OfficeTime that MemberData has
        // put in.
        reply.Officials.Add(reply.Members.Where(member => member.Official != GuildOfficial.KGuildOfficialNone)
            .Select(member => new GuildOfficialInfo { Official = member.Official, PlayerId = member.PlayerId, Time = member.Time }));
    }

    /// <summary>
    /// By a part of the name or the tag. An exact match comes first: a client that looks one alliance up takes the first.
    /// </summary>
    [Handler]
    public static void Search(Turn turn, MsgCL2GSGuildSearchRequest request, MsgGS2CLGuildSearchReply reply)
    {
        // An id other than 0 wins, and the text is then ignored for finding. A request without a
        // condition counts as id 0 and an empty text.
        var (id, text) = (request.SearchCondition?.GuildId ?? 0, request.SearchCondition?.Name.Trim() ?? "");
        var key = PlayerNames.SearchKeyOf(text);
        // Both sides go through SearchKeyOf, so that they are compared in the same form. The query
        // is lazy and runs when the reply is filled below.
        var found = Alliances.All(turn).Where(alliance => id != 0
            ? (ulong)alliance.Id == id
            : PlayerNames.SearchKeyOf(alliance.Name).Contains(key) || PlayerNames.SearchKeyOf(alliance.Tag).Contains(key));
        // True sorts before false in descending order, and the sort is stable, so the other
        // matches stay in order of id. Cutting after the sort keeps an exact match from falling
        // beyond the 50, and a Brief is built just for those that remain.
        reply.Guilds.Add(found.OrderByDescending(alliance => alliance.Name == text || alliance.Tag == text).Take(MostListed)
            .Select(alliance => Brief(turn, alliance, turn.Player)));
    }

    /// <summary>
    /// WithRoom must build the Brief of every alliance before the cut, since it filters by seats
    /// and sorts by power.
    /// </summary>
    [Handler]
    public static void RecommendMany(Turn turn, MsgCL2GSRecommendGuildListRequest request, MsgGS2CLRecommendGuildListReply reply) =>
        reply.Guilds.Add(WithRoom(turn, turn.Player).Take(MostListed));

    /// <summary>
    /// Offers the strongest alliance that can be joined without applying. The reply stays empty for
    /// a player who already has an alliance, or if no open one has room.
    /// </summary>
    [Handler]
    public static void RecommendOne(Turn turn, MsgCL2GSRecommendGuildRequest request, MsgGS2CLRecommendGuildReply reply) =>
        reply.Guild = turn.Player.AllianceId != 0
            ? null : WithRoom(turn, turn.Player).FirstOrDefault(brief => brief.JoinType == GuildJoinType.KGuildJoinTypeAllow);

    /// <summary>The reply has no code: without the right it has no place.</summary>
    [Handler]
    public static void PlaceOf(Turn turn, MsgCL2GSGuildMemberPosRequest request, MsgGS2CLGuildMemberPosReply reply)
    {
        // A target from another alliance leaves the place unset, whereas an asker without an
        // alliance or without the right is refused by Require.
        var member = turn.PlayerOf((long)request.TargetId);
        if (member.AllianceId == Alliances.Require(turn, turn.Player, GuildRoot.reviewMemberPos).Id)
            reply.Pos = Castles.Of(turn, member).Place.ToWire();
    }

    /// <summary>The open ones first, and of those the strongest.</summary>
    private static IEnumerable<GuildBriefData> WithRoom(Turn turn, Player reader) =>
        Alliances.All(turn).Select(alliance => Brief(turn, alliance, reader)).Where(brief => brief.MemberCount < brief.MemberLimit)
            .OrderBy(brief => brief.JoinType).ThenByDescending(brief => brief.TotalPower);

    /// <summary>Only allies learn where a member's city is, and who is there.</summary>
    private static GuildMemberData MemberData(Turn turn, Player player, bool isForAlly)
    {
        // The town hall's level serves as both Level and CastleLevel. For an outsider IsOnline is
        // false and CastlePos null, whatever the truth is. To allies a computer player shows as
        // online although it need not have a link in World.Playing.
        var (member, hall) = (Alliances.MemberOf(turn, player), (uint)Building.TownHallLevel(turn.Db, player.Id));
        return new GuildMemberData
        {
            PlayerId = (ulong)player.Id,
            Name = player.Name,
            Head = player.Head,
            Position = member.Rank,
            Official = member.Office,
            Time = member.OfficeTime,
            JoinTime = (ulong)member.JoinTime,
            IsOnline = isForAlly && (turn.World.Playing.Any(link => link.PlayerId == player.Id) || ComputerPlayers.Includes(turn, player)),
            BattlePower = (ulong)player.Power,
            KillCount = (ulong)Records.Of(turn, player).Kills,
            Level = hall,
            CastleLevel = hall,
            CityObjectIndex = (ulong)player.CastleEntityId,
            CastlePos = isForAlly ? Castles.Of(turn, player).Place.ToWire() : null,
        };
    }
}
