/*
 * Stores an alliance's decrees and keeps a copy of each as a mail with its members. The copies
 * bear the decree's id, by which they are found and removed again. Issue and Change both end in
 * Publish, which saves the row and then hands out copies; Change and Delete first call Withdraw,
 * which collects the old ones. Two hooks keep the mailboxes in step when a player joins or leaves.
 */
using SQLite;

namespace Server;

/// <summary>A rule that stands in every member's mailbox until an officer takes it back.</summary>
[Table("decrees")]
internal sealed class Decree : AllianceRow
{
    /// <summary>
    /// Whoever published last, so a change by another officer replaces the first author.
    /// </summary>
    public long AuthorId { get; set; }
    public string Title { get; set; } = "";
    public string Subtitle { get; set; } = "";
    public string Content { get; set; } = "";
    /// <summary>
    /// Set anew at each change, although the copies show it as their creation time.
    /// </summary>
    public long Time { get; set; }
}

/// <summary>The alliances' decrees. The kingdom has no king, so nobody may issue one of his.</summary>
internal static class Decrees
{
    [Handler]
    public static void Issue(Turn turn, MsgCL2GSIssueDecreeRequest request, MsgGS2CLIssueDecreeReply reply)
    {
        var alliance = Require(turn, request.Type);
        // With a limit of 10, the tenth decree passes and the eleventh is refused. Change needs no
        // such test, as it adds no row.
        Refusal.Unless(turn.RowsOf<Decree>(alliance).Count < turn.Tables.Config.UnionRegulationsNum, ErrorCode.KEcmailSendNumOverLimitEx);
        Publish(turn, alliance, new Decree { AllianceId = alliance.Id }, request.Title, request.SubTitle, request.Content);
    }

    /// <summary>The copies are replaced, so that the new wording is unread.</summary>
    [Handler]
    public static void Change(Turn turn, MsgCL2GSChangeDecreeRequest request, MsgCL2GSChangeDecreeReply reply)
    {
        var alliance = Require(turn, request.Type);
        // Withdraw runs before Publish, being its argument. The other way round it would also
        // remove the new copies, since the row keeps its id.
        Publish(turn, alliance, Withdraw(turn, alliance, request.Id), request.Title, request.SubTitle, request.Content);
    }

    [Handler]
    public static void Delete(Turn turn, MsgCL2GSDeleteDecreeRequest request, MsgCL2GSDeleteDecreeReply reply) =>
        turn.Drop(Withdraw(turn, Require(turn, request.Type), request.Id));

    /// <summary>
    /// The player must already belong to the alliance when the deed is raised, because the alliance
    /// is looked up from the player.
    /// </summary>
    [OnDeed]
    public static void OnJoining(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind == DeedKind.JoinedAlliance)
            turn.RowsOf<Decree>(Alliances.Require(turn, player)).ForEach(decree => Hand(turn, decree, player));
    }

    /// <summary>
    /// Takes the copies of all decrees but leaves the decrees themselves, even those that the
    /// leaver has written.
    /// </summary>
    [LeavesAlliance]
    public static void OnLeaving(Turn turn, Player player) => TakeBack(turn, player, copy => true);

    private static Alliance Require(Turn turn, Enum_DecreeType type) => type == Enum_DecreeType.KEnumDecreeTypeGuild
        ? Alliances.Require(turn, turn.Player, GuildRoot.Decree)
        : throw new Refusal(ErrorCode.KEcguildNoPermission);

    private static void Publish(Turn turn, Alliance alliance, Decree decree, string title, string subtitle, string content)
    {
        Letters.Check(turn, title, subtitle, content);
        (decree.AuthorId, decree.Title, decree.Subtitle, decree.Content, decree.Time) =
            (turn.Player.Id, title, subtitle, content, turn.Now);
        // Saved first, because a new decree gets its id here and the copies need it; a mail whose
        // DecreeId is 0 does not count as a copy.
        turn.Save(decree);
        Alliances.MembersOf(turn, alliance).ForEach(member => Hand(turn, decree, member));
    }

    private static void Hand(Turn turn, Decree decree, Player member)
    {
        var body = new DecreeContent
        {
            NID = (uint)decree.Id,
            Title = { decree.Title },
            Subtitle = { decree.Subtitle },
            Content = { decree.Content },
            CreateTime = (ulong)decree.Time,
        };
        Post.SendFrom(turn, turn.PlayerOf(decree.AuthorId), member, MailType.KMailGuildDecree, body, decree.Id);
    }

    private static Decree Withdraw(Turn turn, Alliance alliance, uint id)
    {
        // Searches this alliance's rows only, so the id of another alliance's decree is refused
        // before any copy is touched.
        var decree = turn.RowsOf<Decree>(alliance).Find(each => each.Id == id) ?? throw new Refusal(ErrorCode.KEcmailTypeError);
        Alliances.MembersOf(turn, alliance).ForEach(member => TakeBack(turn, member, copy => copy.DecreeId == id));
        return decree;
    }

    private static void TakeBack(Turn turn, Player member, Predicate<StoredMail> isMeant)
    {
        // Only these two columns are read, so isMeant can rely on nothing else, and the rows are
        // fit for dropping but not for saving.
        var copies = turn.Db.Query<StoredMail>("select Id, DecreeId from mails where PlayerId = ? and DecreeId != 0", member.Id)
            .FindAll(isMeant);
        copies.ForEach(copy => turn.Drop(copy));
        if (copies.Count > 0)
            turn.Push(member, new MsgGS2CLDeleteDecreeNotice { MailId = { copies.Select(copy => (ulong)copy.Id) } });
    }
}
