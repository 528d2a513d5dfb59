/*
 * Moves members between ranks and offices and tells the alliance of each move. Change and Appoint
 * answer the client: each fills in the reply, then checks the right to do it and the target, and
 * only then alters anything, with a refusal thrown as an exception. Change goes through Set for an
 * ordinary move and through HandOver when the leader gives away his own place. Set and Appoint
 * alter the Member row in memory and rely on Tell to save and announce it. An office is bound to
 * one rank, so Set takes it away with any move to another.
 */
using static Protomsg.GuildPosition;

namespace Server;

/// <summary>Promotions, the handing over of the lead, and the four offices.</summary>
internal static class Ranks
{
    /// <summary>A member of a lower rank than the player's.</summary>
    public static Player Subordinate(Turn turn, Player player, ulong id) =>
        Alliances.Fellow(turn, player, id) is var other && Alliances.MemberOf(turn, other).Rank < Alliances.MemberOf(turn, player).Rank
            ? other
            : throw new Refusal(ErrorCode.KEcguildSameLvCanNotDoPermission);

    /// <summary>Only rank 4 holds offices.</summary>
    public static void Set(Turn turn, Player player, GuildPosition rank)
    {
        var member = Alliances.MemberOf(turn, player);
        member.Rank = rank;
        // Moving up costs the office as much as moving down does, which keeps true what Appoint
        // demands of a holder's rank. OfficeTime stays as it was.
        member.Office = rank == KGuildPositionViceMaster ? member.Office : GuildOfficial.KGuildOfficialNone;
        Tell(turn, player, member);
    }

    /// <summary>The old leader takes the highest seat that is free.</summary>
    public static void HandOver(Turn turn, Alliance alliance, Player heir)
    {
        // Has to be read before LeaderId is overwritten, or the old leader could no longer be
        // found.
        var leader = turn.PlayerOf(alliance.LeaderId);
        alliance.LeaderId = heir.Id;
        turn.Save(alliance);
        turn.News.Touched.UnionWith(HolyPlaces.Of(turn, alliance.Id).Select(place => place.Id));
        // The heir moves first because HasSeat counts the members as they stand. If four of four
        // seats were taken and the heir had one, the count is now three and the old leader can
        // take it.
        Set(turn, heir, KGuildPositionMaster);
        Set(turn, leader, HasSeat(turn, alliance, KGuildPositionViceMaster) ? KGuildPositionViceMaster : KGuildPositionLeader);
        Alliances.MailAll(turn, alliance, MailType.KMailGuildTransferMaster,
            new GuildTransferMasterContent { OldMaster = Alliances.Signature(leader), NewMaster = Alliances.Signature(heir) });
    }

    /// <summary>What the player's office gives each of their heroes.</summary>
    public static IEnumerable<Amount> OfficeBonuses(Turn turn, Player player) =>
        AttributeRules.OfOffice(turn.Tables, (int)(turn.Find<Member>(player.Id)?.Office ?? 0));

    [Handler]
    public static void Change(Turn turn, MsgCL2GSGuildChangePositionRequest request, MsgGS2CLGuildChangePositionReply reply)
    {
        (reply.PlayerId, reply.Position) = (request.PlayerId, request.Position);
        var alliance = Alliances.Require(turn, turn.Player, GuildRoot.LvUpDown);
        var member = Subordinate(turn, turn.Player, request.PlayerId);
        var (old, rank) = (Alliances.MemberOf(turn, member).Rank, request.Position);
        // Anyone else who asks for this rank goes on to the checks below, where the new rank must
        // be lower than his own.
        if (rank == KGuildPositionMaster && alliance.LeaderId == turn.Player.Id)
        {
            HandOver(turn, alliance, member);
            return;
        }

        Refusal.Unless(rank >= KGuildPositionMember, ErrorCode.KEcgeneralInvalidParameter);
        // With equal ranks ruled out, the comparison after Set can only mean a promotion or a
        // demotion.
        Refusal.Unless(rank != old, ErrorCode.KEcGuildTargetAlreadyInPos);
        Refusal.Unless(rank < Alliances.MemberOf(turn, turn.Player).Rank, ErrorCode.KEcguildNoPermission);
        // The member is not yet counted in the new rank, so one free seat is enough: three of four
        // taken passes, four of four is refused.
        Refusal.Unless(HasSeat(turn, alliance, rank), ErrorCode.KEcguildPositionFull);
        Set(turn, member, rank);
        if (rank > old)
            Post.Send(turn, member, MailType.KMailGuildPromote, new GuildPromoteContent { OldPosition = old, NewPosition = rank });
        else
            Post.Send(turn, member, MailType.KMailGuildDemote, new GuildDemoteContent { OldPosition = old, NewPosition = rank });
    }

    [Handler]
    public static void Appoint(Turn turn, MsgCL2GSAppointOfficialRequest request, MsgGS2CLAppointOfficialReply reply)
    {
        (reply.PlayerId, reply.Official) = (request.PlayerId, request.Official);
        var alliance = Alliances.Require(turn, turn.Player, GuildRoot.office);
        var player = Alliances.Fellow(turn, turn.Player, request.PlayerId);
        var member = Alliances.MemberOf(turn, player);
        Refusal.Unless(turn.Tables.Find<AllianceOfficiallyDefine>((int)request.Official) != null, ErrorCode.KEcguildNotOfficial);
        Refusal.Unless(member.Rank == KGuildPositionViceMaster, ErrorCode.KEcguildUnderOfficialCondition);
        // The office is emptied before it is given again, so that it has one holder. If the player
        // holds it already, he is found here too, and his time starts afresh.
        foreach (var holder in Alliances.MembersOf(turn, alliance).Where(each => Alliances.MemberOf(turn, each).Office == request.Official))
        {
            var held = Alliances.MemberOf(turn, holder);
            // A holder is protected for allianceOfficerCD seconds from his appointment: with 3600,
            // one appointed at 1000 can be replaced from 4600 on.
            Refusal.Unless(turn.Now >= held.OfficeTime + turn.Tables.Config.allianceOfficerCD, ErrorCode.KEcguildUnderOfficialCondition);
            held.Office = GuildOfficial.KGuildOfficialNone;
            Tell(turn, holder, held);
        }

        (member.Office, member.OfficeTime) = (request.Official, turn.Now);
        // A different office that the player held is simply overwritten, since a member has room
        // for one.
        Tell(turn, player, member);
        Alliances.MailAll(turn, alliance, MailType.KMailGuildAppoint,
            new GuildAppointContent { Official = request.Official, Member = Alliances.Signature(player),
                Appointer = Alliances.Signature(turn.Player) });
    }

    /// <summary>
    /// A limit of 0 means that the rank has no limit, and then nobody is counted.
    /// </summary>
    private static bool HasSeat(Turn turn, Alliance alliance, GuildPosition rank) =>
        turn.Tables.Get<AllianceMemberDefine>((int)rank).researchersLimit is var seats
        && (seats == 0 || Alliances.MembersOf(turn, alliance).Count(member => Alliances.MemberOf(turn, member).Rank == rank) < seats);

    private static void Tell(Turn turn, Player player, Member member)
    {
        // Callers have only changed the object they hold; without this their change would not be
        // stored.
        turn.Save(member);
        turn.PushToAlliance(player.AllianceId, AllianceLooks.MemberNews(turn, GuildOpType.KGuildOpTypeAppointment, player));
    }
}
