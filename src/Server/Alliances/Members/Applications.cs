/*
 * Keeps the applications, invitations and rebuffs between players and alliances as rows of one
 * table, told apart by Kind. Each row runs out at EndTime, and the lookups pass over those that
 * have, so the daily ForgetOld only clears away what no longer counts. Apply either joins the
 * player at once or leaves an application, which Answer turns into a membership or a rebuff;
 * Invite and AnswerInvitation do the like from the other side. Joining goes through Membership,
 * whose Enter calls Withdraw to delete all the player's rows here. Officers are told whenever an
 * application comes or goes by a player's or officer's act.
 */
using SQLite;

namespace Server;

/// <summary>
/// The number of the kind is what the database holds, so reordering these would change the meaning
/// of stored rows.
/// </summary>
internal enum ApplicationKind
{
    Application,
    Invitation,

    /// <summary>The player was turned down or removed. Computer players take the hint.</summary>
    Rebuff,
}

/// <summary>What stands between a player and an alliance that they are not in.</summary>
[Table("applications")]
internal sealed class Application : AllianceRow
{
    /// <summary>
    /// Indexed for Of and Withdraw, which look a player up across all alliances.
    /// </summary>
    [Indexed]
    public long PlayerId { get; set; }

    public ApplicationKind Kind { get; set; }
    /// <summary>
    /// The first moment at which the row no longer counts: lookups ask for EndTime &gt; now, and
    /// ForgetOld deletes EndTime &lt;= now.
    /// </summary>
    public long EndTime { get; set; }
}

/// <summary>Applying and inviting, and the answers to both.</summary>
internal static class Applications
{
    public static List<Application> To(Turn turn, Alliance alliance, ApplicationKind kind) =>
        turn.RowsOf<Application>(alliance).FindAll(row => row.Kind == kind && row.EndTime > turn.Now);

    public static List<Application> Of(Turn turn, Player player, ApplicationKind kind) =>
        turn.Db.Query<Application>("select * from applications where PlayerId = ? and Kind = ? and EndTime > ? order by Id", player.Id,
            kind, turn.Now);

    /// <summary>An open alliance takes the player at once, and so does one that has invited them.</summary>
    public static void Apply(Turn turn, Player player, Alliance alliance)
    {
        // Neither branch needs to look at the player's own alliance first, since Join refuses a
        // player who has one, and a full alliance too. A rebuff is not looked for, so it does not
        // keep anyone from applying again.
        if (alliance.JoinType == GuildJoinType.KGuildJoinTypeAllow || Between(turn, player, alliance, ApplicationKind.Invitation) != null)
        {
            Membership.Join(turn, player, alliance);
            return;
        }

        Refusal.Unless(player.AllianceId == 0, ErrorCode.KEcguildAlreadyJoinGuild);
        Refusal.Unless(Between(turn, player, alliance, ApplicationKind.Application) == null, ErrorCode.KEcguildRepeatApply);
        // Only applications that have not run out count towards the limit, so old rows waiting for
        // ForgetOld take no place.
        Refusal.Unless(To(turn, alliance, ApplicationKind.Application).Count < turn.Tables.Config.allianceApproveNumLimit,
            ErrorCode.KEcguildOverApplicationLimit);
        Add(turn, player, alliance, ApplicationKind.Application);
        TellOfficers(turn, alliance);
    }

    public static void Answer(Turn turn, Alliance alliance, Player applicant, bool accepts)
    {
        // An application that has run out is refused like one that never was. It is dropped before
        // the join, so Withdraw no longer finds it and does not tell these officers a second time.
        turn.Drop(Between(turn, applicant, alliance, ApplicationKind.Application)
            ?? throw new Refusal(ErrorCode.KEcguildApplicantNoExist));
        TellOfficers(turn, alliance);
        if (accepts)
        {
            Membership.Join(turn, applicant, alliance);
            return;
        }

        Rebuff(turn, applicant, alliance);
        Post.Send(turn, applicant, MailType.KMailGuildRefused,
            new NormalMailContent { Extras = { alliance.Tag, alliance.Name, alliance.Name } });
    }

    /// <summary>
    /// The row lasts as long as an application would. Kick calls this as well, after the member has
    /// left.
    /// </summary>
    public static void Rebuff(Turn turn, Player player, Alliance alliance) => Add(turn, player, alliance, ApplicationKind.Rebuff);

    /// <summary>The player has joined an alliance, and wants no other.</summary>
    public static void Withdraw(Turn turn, Player player)
    {
        // Read before the delete, which takes the only record of whose officers must be told. The
        // delete covers every kind, so invitations and rebuffs go too, but only applications are
        // announced.
        var open = Of(turn, player, ApplicationKind.Application);
        turn.Db.Execute("delete from applications where PlayerId = ?", player.Id);
        // The alliance is still there for each row, because Dissolve deletes an alliance's rows
        // together with it.
        open.ForEach(row => TellOfficers(turn, turn.Find<Alliance>(row.AllianceId)!));
    }

    [Handler]
    public static void Join(Turn turn, MsgCL2GSGuildJoinRequest request, MsgGS2CLGuildJoinReply reply) =>
        Apply(turn, turn.Player, Alliances.Get(turn, reply.GuildId = request.GuildId));

    [Handler]
    public static void Cancel(Turn turn, MsgCL2GSGuildCancelApplyRequest request, MsgGS2CLGuildCancelApplyReply reply)
    {
        var alliance = Alliances.Get(turn, reply.GuildId = request.GuildId);
        turn.Drop(Between(turn, turn.Player, alliance, ApplicationKind.Application)
            ?? throw new Refusal(ErrorCode.KEcguildApplicantNoExist));
        TellOfficers(turn, alliance);
    }

    /// <summary>A client asks by itself, so one without the right gets an empty list and no refusal.</summary>
    [Handler]
    public static void List(Turn turn, MsgCL2GSGuildListApplicantRequest request, MsgGS2CLGuildListApplicantReply reply)
    {
        if (!Alliances.May(turn, turn.Player, GuildRoot.checkInvice))
            return;

        // The town hall level fills both Level and CastleLevel.
        reply.Applicants.Add(
            from row in To(turn, Alliances.Require(turn, turn.Player), ApplicationKind.Application)
            let player = turn.PlayerOf(row.PlayerId)
            let hall = (uint)Building.TownHallLevel(turn.Db, player.Id)
            select new ApplicantData
            {
                PlayerId = (ulong)player.Id,
                Name = player.Name,
                Head = player.Head,
                Level = hall,
                CastleLevel = hall,
                BattlePower = (ulong)player.Power,
                KillCount = (ulong)Records.Of(turn, player).Kills,
                ExpiredTime = row.EndTime,
                CastleId = (ulong)player.CastleEntityId,
                CastlePos = Castles.Of(turn, player).Place.ToWire(),
            });
    }

    [Handler]
    public static void AnswerApplicant(Turn turn, MsgCL2GSGuildAnswerApplyRequest request, MsgGS2CLGuildAnswerApplyReply reply)
    {
        (reply.PlayerId, reply.Agree) = (request.PlayerId, request.Agree);
        Answer(turn, Alliances.Require(turn, turn.Player, GuildRoot.checkInvice), turn.PlayerOf((long)request.PlayerId), request.Agree);
    }

    /// <summary>Inviting again while an invitation stands sends no second mail.</summary>
    [Handler]
    public static void Invite(Turn turn, MsgCL2GSGuildInviteRequest request, MsgGS2CLGuildInviteReply reply)
    {
        reply.PlayerId = request.PlayerId;
        var (alliance, guest) = (Alliances.Require(turn, turn.Player, GuildRoot.invicePlayer), turn.PlayerOf((long)request.PlayerId));
        // Room in the alliance is not looked at here; a full one refuses only when the guest
        // accepts and Join runs.
        Refusal.Unless(guest.AllianceId == 0, ErrorCode.KEcguildAlreadyJoinGuild);
        if (Between(turn, guest, alliance, ApplicationKind.Invitation) != null)
            return;

        Add(turn, guest, alliance, ApplicationKind.Invitation);
        Post.Send(turn, guest, MailType.KMailGuildInvite,
            new GuildInviteContent { GuildData = AllianceLooks.Brief(turn, alliance, guest), Inviter = Alliances.Signature(turn.Player) });
    }

    [Handler]
    public static void AnswerInvitation(Turn turn, MsgCL2GSJoinMailOperaRequest request, MsgCL2GSJoinMailOperaReply reply)
    {
        var alliance = Alliances.Get(turn, reply.GuildId = request.GuildId);
        var invitation = Between(turn, turn.Player, alliance, ApplicationKind.Invitation);
        if (request.OpType == GuildInviteeOpType.KInviteeOpTypeAgree)
        {
            // Asked before the invitation, since joining elsewhere has deleted it: a player with
            // an alliance would otherwise be told that the invitation does not exist.
            Refusal.Unless(turn.Player.AllianceId == 0, ErrorCode.KEcguildAlreadyJoinGuild);
            Refusal.Unless(invitation != null, ErrorCode.KEcguildInviteeNoExist);
            // The invitation is not dropped here, because entering the alliance withdraws it along
            // with the rest.
            Membership.Join(turn, turn.Player, alliance);
        }
        else if (invitation != null)
        {
            // Any answer but agreement removes the invitation. If there is none left, the answer
            // passes without a refusal.
            turn.Drop(invitation);
        }
    }

    [Due("applications", Period = TimeSpan.SecondsPerDay)]
    public static void ForgetOld(Turn turn, long subject) => turn.Db.Execute("delete from applications where EndTime <= ?", turn.Now);

    private static Application? Between(Turn turn, Player player, Alliance alliance, ApplicationKind kind) =>
        Of(turn, player, kind).Find(row => row.AllianceId == alliance.Id);

    /// <summary>
    /// Looks for no earlier row. Apply and Invite check that themselves, while rebuffs may pile up
    /// until they run out or the player joins an alliance.
    /// </summary>
    private static void Add(Turn turn, Player player, Alliance alliance, ApplicationKind kind) => turn.Save(new Application
    {
        AllianceId = alliance.Id, PlayerId = player.Id, Kind = kind, EndTime = turn.Now + turn.Tables.Config.allianceApproveTimeLimit,
    });

    private static void TellOfficers(Turn turn, Alliance alliance)
    {
        // The notice has no fields filled in; the applicants themselves go out through List.
        foreach (var officer in Alliances.MembersOf(turn, alliance).Where(member => Alliances.May(turn, member, GuildRoot.checkInvice)))
            turn.Push(officer, new MsgGS2CLApplicantMemberChangeNotice());
    }
}
