namespace Server;

/// <summary>Who belongs to which alliance, and what they may do there.</summary>
internal static class Alliances
{
    public static Alliance? Of(Turn turn, Player player) => player.AllianceId == 0 ? null : turn.Find<Alliance>(player.AllianceId);

    public static Alliance Get(Turn turn, ulong id) => turn.Find<Alliance>((long)id) ?? throw new Refusal(ErrorCode.KEcguildGuildNoExist);

    public static List<Alliance> All(Turn turn) =>
        turn.Db.QueryScalars<long>("select Id from alliances order by Id").ConvertAll(id => turn.Find<Alliance>(id)!);

    /// <summary>The player's alliance. Refuses one who has none, or whose rank lacks the right.</summary>
    public static Alliance Require(Turn turn, Player player, GuildRoot? right = null)
    {
        var alliance = Of(turn, player) ?? throw new Refusal(ErrorCode.KEcguildNotJoinGuildYet);
        Refusal.Unless(right == null || May(turn, player, right.Value), ErrorCode.KEcguildNoPermission);
        return alliance;
    }

    public static bool May(Turn turn, Player player, GuildRoot right) =>
        player.AllianceId != 0 && AllianceRules.HasRight(turn.Tables, (int)MemberOf(turn, player).Rank, (int)right);

    /// <summary>Of a player who is in an alliance.</summary>
    public static Member MemberOf(Turn turn, Player player) => turn.Find<Member>(player.Id) ?? new Member
    {
        Id = player.Id,
        Rank = Of(turn, player)?.LeaderId == player.Id ? GuildPosition.KGuildPositionMaster : GuildPosition.KGuildPositionMember,
    };

    /// <summary>Another member of the player's alliance, by an id from a request.</summary>
    public static Player Fellow(Turn turn, Player player, ulong id) =>
        turn.PlayerOf((long)id) is var other && other.Id != player.Id && other.AllianceId == Require(turn, player).Id
            ? other
            : throw new Refusal(ErrorCode.KEcguildMemberNoExist);

    /// <summary>Those who have joined or left in this turn count as they are now.</summary>
    public static List<Player> MembersOf(Turn turn, Alliance alliance) =>
        turn.Db.QueryScalars<long>("select Id from players where AllianceId = ? order by Id", alliance.Id).ConvertAll(turn.PlayerOf);

    public static int SizeOf(Turn turn, Alliance alliance) =>
        turn.Db.ExecuteScalar<int>("select count(*) from players where AllianceId = ?", alliance.Id);

    /// <summary>Research, each fortress and every so many flags add seats.</summary>
    public static int SeatsOf(Turn turn, Alliance alliance) => turn.Tables.Config.allianceInitialNum
        + (int)Studies.Bonus(turn, alliance, PlayerExtendAttribute.KExtendGuildAttrMemberCapacity)
        + (Stronghold.CountOf(turn, alliance.Id, EntityType.KEntityTypeGuildFort) * turn.Tables.Config.allianceFortressMemberNum)
        + (Stronghold.CountOf(turn, alliance.Id, EntityType.KEntityTypeGuildFlag) / turn.Tables.Config.allianceMemberNumFlag);

    public static List<T> RowsOf<T>(this Turn turn, Alliance alliance)
        where T : AllianceRow, new() => turn.World.Rows.Where<T>(nameof(AllianceRow.AllianceId), alliance.Id);

    /// <summary>The player as the owner of something on the map.</summary>
    public static EntityOwnerData OwnerData(Turn turn, Player player)
    {
        var owner = OwnerData(Of(turn, player));
        (owner.PlayerId, owner.PlayerName, owner.PlayerHead) = ((ulong)player.Id, player.Name, player.Head);
        return owner;
    }

    public static EntityOwnerData OwnerData(Alliance? alliance) => alliance == null
        ? new()
        : new() { GuildId = (ulong)alliance.Id, GuildName = alliance.Name, GuildShortName = alliance.Tag, GuildIcon = alliance.Flag };

    public static void MailAll(Turn turn, Alliance alliance, MailType type, Google.Protobuf.IMessage body) =>
        MembersOf(turn, alliance).ForEach(member => Post.Send(turn, member, type, body));

    public static MailPlayerData Signature(Player player) => new() { PlayerId = (ulong)player.Id, Name = player.Name, Head = player.Head };
}
