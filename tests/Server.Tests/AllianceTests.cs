namespace Server.Tests;

public sealed class AllianceTests : WorldTest
{
    [Fact]
    public void An_alliance_lists_its_members_and_tells_only_them_where_the_cities_are()
    {
        var (leader, member, stranger) = (Enter(1), Enter(2), Enter(3));
        Gm(leader, "alliance OAK");
        Gm(member, "alliance OAK");
        var id = leader.Ask<MsgGS2CLGuildBaseInfoReply>(new MsgCL2GSGuildBaseInfoRequest()).Info.GuildId;

        Assert.Equal([(GuildPosition.KGuildPositionMaster, true), (GuildPosition.KGuildPositionMember, true)],
            Query(member, id).Members.Select(each => (each.Position, each.CastlePos != null)));
        Assert.Equal([null, null], Query(stranger, id).Members.Select(each => each.CastlePos));
        Assert.Equal((int)ErrorCode.KEcguildGuildNoExist, Query(stranger, id + 1).ErrorCode);
    }

    private static MsgGS2CLGuildQueryReply Query(Caller caller, ulong id) =>
        caller.Ask<MsgGS2CLGuildQueryReply>(new MsgCL2GSGuildQueryRequest { GuildId = id });
}
