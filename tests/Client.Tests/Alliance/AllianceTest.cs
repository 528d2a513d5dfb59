/*
 * Sets up the alliance that the derived tests start from. xUnit runs the constructor before each
 * test: it puts the player into the alliance, names it and then sends the list of members through
 * the same path as a server reply.
 */
using Protomsg;
using static Protomsg.GuildPosition;

namespace Client.Tests;

/// <summary>A player who has just become a member of an alliance of three.</summary>
public abstract class AllianceTest : PlayerTest
{
    /// <summary>
    /// The ids exceed 32 bits, so a cast to int or uint on the way would show.
    /// </summary>
    protected const long GuildId = 6_000_000_001;
    protected const long Leader = 6_000_000_002;
    protected const long Ally = 6_000_000_003;

    protected AllianceTest()
    {
        Change(Attribute(PlayerAttributeType.KPlayerAttrGuild, GuildId));
        Alliance.UpdateGuildBaseInfo(new() { GuildId = GuildId, GuildName = "Oaks", GuildShortName = "OAK", LeaderId = Leader });
        ReceiveMembers();
    }

    protected static AllianceProxy Alliance => Shortcuts.Proxy<AllianceProxy>();

    protected static ulong Now => (ulong)Shortcuts.ServerNow;

    /// <summary>
    /// The city's index is the id plus 100, so tests can tell the one from the other in events.
    /// </summary>
    protected static GuildMemberData Member(long id, GuildPosition rank, GuildOfficial office = 0) =>
        new() { PlayerId = (ulong)id, Name = $"Lord {id % 10}", Position = rank, Official = office, CityObjectIndex = (ulong)id + 100 };

    protected static void ReceiveMembers(string bulletin = "") => Receive(new MsgGS2CLGuildQueryReply
    {
        GuildId = GuildId,
        Param = new() { Bulletin = bulletin },
        Members = { Member(Leader, KGuildPositionMaster), Member(Player.Rid, KGuildPositionMember), Member(Ally, KGuildPositionSenior) },
    });

    /// <summary>
    /// An alliance id of 0 means none.
    /// </summary>
    protected static void Leave() => Change(Attribute(PlayerAttributeType.KPlayerAttrGuild, 0));
}
