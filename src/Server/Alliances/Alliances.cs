using SQLite;

namespace Server;

/// <summary>Who belongs to which alliance.</summary>
internal static class Alliances
{
    public static Alliance? Of(Turn turn, Player player) => player.AllianceId == 0 ? null : turn.Db.Get<Alliance>(player.AllianceId);

    /// <summary>The player as the owner of something on the map.</summary>
    public static EntityOwnerData OwnerData(Turn turn, Player player)
    {
        var alliance = Of(turn, player) ?? new Alliance();
        return new EntityOwnerData
        {
            PlayerId = (ulong)player.Id,
            PlayerName = player.Name,
            PlayerHead = player.Head,
            GuildId = (ulong)alliance.Id,
            GuildName = alliance.Name,
            GuildShortName = alliance.Tag,
            GuildIcon = alliance.Flag,
        };
    }

    [Handler]
    public static void BaseInfo(Turn turn, MsgCL2GSGuildBaseInfoRequest request, MsgGS2CLGuildBaseInfoReply reply)
    {
        reply.Info = new PlayerGuildInfo { PlayerId = (ulong)turn.Player.Id };
        if (Of(turn, turn.Player) is not { } alliance)
            return;

        var members = MembersOf(turn, alliance);
        var info = reply.Info;
        (info.GuildId, info.GuildName, info.GuildShortName, info.GuildIcon) =
            ((ulong)alliance.Id, alliance.Name, alliance.Tag, alliance.Flag);
        (info.LeaderId, info.LeaderName) = ((ulong)alliance.LeaderId, turn.PlayerOf(alliance.LeaderId).Name);
        (info.MemberNum, info.Power) = ((uint)members.Count, (ulong)members.Sum(member => member.Power));
        info.Position = RankOf(alliance, turn.Player);
    }

    [Handler]
    public static void Query(Turn turn, MsgCL2GSGuildQueryRequest request, MsgGS2CLGuildQueryReply reply)
    {
        reply.GuildId = request.GuildId;
        var alliance = turn.Db.Find<Alliance>((long)request.GuildId);
        Refusal.Unless(alliance != null, ErrorCode.KEcguildGuildNoExist);
        reply.Param = new GuildParam { Name = alliance.Name, ShortName = alliance.Tag, Icon = alliance.Flag };
        foreach (var member in MembersOf(turn, alliance))
        {
            reply.TotalPower += (ulong)member.Power;
            reply.Members.Add(MemberData(turn, alliance, member));
        }
    }

    [Gm("alliance TAG [NAME]|leave", "joins the alliance of that tag, founding it if there is none")]
    public static void JoinByCommand(Turn turn, Player player, GmWords words)
    {
        Leave(turn, player);
        var tag = words.Text(0);
        if (tag == "leave")
            return;

        var alliance = turn.Db.Find<Alliance>(row => row.Tag == tag);
        if (alliance == null)
        {
            var name = words.Count > 1 ? string.Join(' ', Enumerable.Range(1, words.Count - 1).Select(words.Text)) : tag;
            turn.Db.Insert(alliance = new Alliance { Tag = tag, Name = name, LeaderId = player.Id });
        }

        player.AllianceId = alliance.Id;
    }

    // Later(alliance): the ranks between, officers, limits and the rest of what an alliance keeps.
    private static GuildPosition RankOf(Alliance alliance, Player member) =>
        alliance.LeaderId == member.Id ? GuildPosition.KGuildPositionMaster : GuildPosition.KGuildPositionMember;

    /// <summary>Only allies learn where a member's city is.</summary>
    private static GuildMemberData MemberData(Turn turn, Alliance alliance, Player member) => new()
    {
        PlayerId = (ulong)member.Id,
        Name = member.Name,
        Head = member.Head,
        Position = RankOf(alliance, member),
        IsOnline = turn.World.Playing.Any(link => link.PlayerId == member.Id),
        BattlePower = (ulong)member.Power,
        CastleLevel = (uint)Building.TownHallLevel(turn.Db, member.Id),
        CityObjectIndex = (ulong)member.CastleEntityId,
        CastlePos = turn.Player.AllianceId == alliance.Id ? Castles.Of(turn, member).Place.ToWire() : null,
    };

    private static List<Player> MembersOf(Turn turn, Alliance alliance) =>
        turn.Db.QueryScalars<long>("select Id from players where AllianceId = ? order by Id", alliance.Id).ConvertAll(turn.PlayerOf)
            .FindAll(member => member.AllianceId == alliance.Id);

    /// <summary>A leader hands over to the oldest player; the last member takes the alliance along.</summary>
    private static void Leave(Turn turn, Player player)
    {
        if (Of(turn, player) is not { } alliance)
            return;

        player.AllianceId = 0;
        if (MembersOf(turn, alliance) is not [var heir, ..])
        {
            turn.Db.Delete(alliance);
        }
        else if (alliance.LeaderId == player.Id)
        {
            alliance.LeaderId = heir.Id;
            turn.Db.Update(alliance);
        }
    }
}

[Table("alliances")]
internal sealed class Alliance
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    public string Name { get; set; } = "";

    [Unique]
    public string Tag { get; set; } = "";

    public uint Flag { get; set; }

    public long LeaderId { get; set; }
}
