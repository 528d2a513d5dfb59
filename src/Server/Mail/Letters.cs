/*
 * Sends letters from a player to chosen players or to a whole alliance, and limits how many can be
 * written in an hour. Both ways first check the wording, then charge the quota and only then post,
 * so a refused letter costs nothing. The author gets a copy under a mail type of its own. The
 * quota is one row per player, and the client hears of it on entry and after each charge. Decrees
 * use the same check of wording.
 */
using Google.Protobuf;
using SQLite;
using static Protomsg.ErrorCode;
using static Protomsg.MailType;

namespace Server;

/// <summary>How many letters a player has written in the hour since the first of them, under the player's id.</summary>
[Table("letter_quotas")]
internal sealed class LetterQuota : KeyedRow
{
    public int Count { get; set; }
    /// <summary>
    /// Start of the current hour; 0 in a new row, so the first letter opens an hour of its own.
    /// </summary>
    public long FirstTime { get; set; }
    public long LastTime { get; set; }

    /// <summary>
    /// A player who has not written yet gets a blank quota, which is stored only when Count saves
    /// it.
    /// </summary>
    public static LetterQuota Of(Turn turn, Player player) => turn.Find<LetterQuota>(player.Id) ?? new LetterQuota { Id = player.Id };

    public MsgGS2CLMailSendMailDataNotice ToNotice() => new() { Count = Count, Time = (ulong)FirstTime, LastOpTime = (ulong)LastTime };
}

/// <summary>What players write to each other, and officers to their alliance.</summary>
internal static class Letters
{
    private const int Unlimited = -1;
    private const int MostReceivers = 20;

    [Entry(EntryOrder.MailQuota)]
    public static IMessage[] OnEntry(Turn turn, Player player) => [LetterQuota.Of(turn, player).ToNotice()];

    [Handler]
    public static void Write(Turn turn, MsgCL2GSMailSendPrivateRequest request, MsgGS2CLMailSendPrivateReply reply)
    {
        // An id sent twice is charged and served once.
        var (author, ids) = (turn.Player, request.ReceiveIds.Distinct().ToList());
        // The number is tested first, so an overlong list costs no lookups. A single unknown
        // receiver refuses the whole letter.
        Refusal.Unless(ids.Count is > 0 and <= MostReceivers
            && ids.TrueForAll(id => turn.Db.Find<Player>((long)id) != null), KEcmailNoReceiveId);
        Refusal.Unless(!ids.Contains((ulong)author.Id), KEcmailNotSendMyself);
        Check(turn, request.Title, request.SubTitle, request.Content);
        // Each receiver counts as a letter, so writing to 5 players uses up 5; the author's own
        // copy is free.
        Count(turn, author, ids.Count);

        // The order of the cases matters: an answer to a circular becomes a private reply as soon
        // as one receiver is outside the author's alliance.
        var (type, copy) = request switch
        {
            { IsGuildReply: true } when AreAllies() => (KMailGuildAllPersonNormalReply, KMailGuildAllPersonNormalReplyAlreadySend),
            { IsReply: true } or { IsGuildReply: true } => (KMailPrivateNormalReply, KMailPrivateNormalReplyAlreadySend),
            _ => (KMailPrivateNormal, ids.Count > 1 ? KMailPrivateMoreAlreadySend : KMailPrivateNormalAlreadySend),
        };
        var letter = new PrivateContent { Title = request.Title, SubTitile = request.SubTitle, Content = request.Content };
        ids.ForEach(id => Post.SendFrom(turn, author, turn.PlayerOf((long)id), type, letter));
        Post.SendFrom(turn, author, author, copy, letter);

        // An answer to a circular bears the alliance's badge.
        bool AreAllies() => author.AllianceId != 0 && ids.TrueForAll(id => turn.PlayerOf((long)id).AllianceId == author.AllianceId);
    }

    [Handler]
    public static void WriteToAll(Turn turn, MsgCL2GSGuildSendMailRequest request, MsgGS2CLGuildSendMailReply reply)
    {
        var (author, alliance) = (turn.Player, Alliances.Require(turn, turn.Player, GuildRoot.mail));
        Check(turn, request.Title, request.Subject, request.Content);
        // A circular counts as one letter, however many members it reaches.
        Count(turn, author, 1);

        var letter = new PrivateContent { Title = request.Title, SubTitile = request.Subject, Content = request.Content };
        // The author is served within this loop, so no separate copy is sent as in Write.
        foreach (var member in Alliances.MembersOf(turn, alliance))
            Post.SendFrom(turn, author, member, member == author
                ? KMailGuildAllPersonNormalAlreadySend : KMailGuildAllPersonNormal, letter);
    }

    [Handler]
    public static void FindReceiver(Turn turn, MsgCL2GSMailPlayerIsInvalRequest request, MsgGS2CLMailPlayerIsInvalReply reply)
    {
        if (PlayerNames.Addressee(turn.Db, request.Name) is not { } player)
        {
            // An unknown name is a normal answer here and not a refusal.
            reply.IsInval = true;
            return;
        }

        (reply.PlayerId, reply.PlayerName, reply.PlayerHead) = ((ulong)player.Id, player.Name, player.Head);
        // A message's string field does not accept null, so a player without an alliance gets an
        // empty tag.
        reply.GuildShortName = Alliances.Of(turn, player)?.Tag ?? "";
    }

    /// <summary>The title is the line of receivers, and the subtitle what the writer has typed as a title.</summary>
    public static void Check(Turn turn, string title, string subtitle, string content)
    {
        var config = turn.Tables.Config;
        // The title may be as long as a content because it lists the receivers. With an
        // emailTitleLimit of 20, the subtitle may have 40 characters.
        Refusal.Unless(title.Length <= config.emailContentLimit && subtitle.Length <= 2 * config.emailTitleLimit, KEcmailTitleOverLimit);
        Refusal.Unless(content.Length <= config.emailContentLimit, KEcmailContentOverLimit);
        Silence.Check(turn, turn.Player);
    }

    private static void Count(Turn turn, Player author, int letters)
    {
        var quota = LetterQuota.Of(turn, author);
        Refusal.Unless(turn.Now - quota.LastTime >= turn.Tables.Config.emailTimeInterval, KEcmailSendIntervalShort);
        // The hour begins with a letter and not on the clock. If the first was written at 1000,
        // one at 4600 still counts towards it, and one at 4601 starts afresh.
        if (turn.Now - quota.FirstTime > TimeSpan.SecondsPerHour)
            (quota.FirstTime, quota.Count) = (turn.Now, 0);

        var most = turn.Tables.Get<MailLevelLimitDefine>(Building.TownHallLevel(turn.Db, author.Id)).mailNum;
        // With a limit of 10 and 8 written, a letter to 2 players passes and one to 3 is refused
        // as a whole.
        Refusal.Unless(most == Unlimited || quota.Count + letters <= most, KEcmailSendNumOverLimit);
        (quota.Count, quota.LastTime) = (quota.Count + letters, turn.Now);
        turn.Save(quota);
        turn.Push(author, quota.ToNotice());
    }
}
