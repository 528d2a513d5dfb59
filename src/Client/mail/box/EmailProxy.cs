/*
 * Gives the rest of the client one entry to the player's mail and passes most calls on. MailSync
 * fills the shared MailStore from the server's lists, MailOperations changes it on the player's
 * orders, and static helpers handle writing, links and texts. The proxy itself keeps the window's
 * notes, the sending quota and the shared battle reports. Server messages come in through the
 * Update, Handle and On methods; ReLoad empties the mailbox until the next list of ids.
 */
using Protomsg;
using SprotoType;

namespace Client;

/// <summary>The player's mail, as everything outside the mailbox reaches it. Its parts do the work; it keeps the window's notes.</summary>
public sealed class EmailProxy : GameProxy
{
    public const string ProxyNAME = nameof(EmailProxy);

    /// <summary>
    /// AddMenuSwitchVal starts again at 0 once this value has been reached.
    /// </summary>
    private const int LargestMenuSwitchVal = 10000;
    private const long SecondsPerHour = 3600;

    // The mail window's notes, which outlast it.
    public readonly Dictionary<long, bool> PersonalIndexDic = [];
    public readonly Dictionary<long, bool> RequestedIndexDic = [];
    /// <summary>
    /// Emptied by ReLoad together with PersonalIndexDic.
    /// </summary>
    public readonly List<long> BattleReportIndexList = [];
    public int MailCurrentPage;
    public int MenuSwitchVal;

    /// <summary>The battle report that was decoded last, for the developers' tools.</summary>
    public BattleReportEx? LastBattleReport;

    /// <summary>
    /// The one store that m_sync and m_operations both work on. Each must get this same instance,
    /// or operations would miss the mails that were synchronised.
    /// </summary>
    private readonly MailStore m_store = new();
    private readonly MailSync m_sync;
    private readonly MailOperations m_operations;
    /// <summary>
    /// Kept apart from the store's own reports, so that a shared report and one of the player's
    /// with the same id do not mix. It is created with an event name of its own.
    /// </summary>
    private readonly BattleReportFiles m_sharedReports = new(CmdConstant.GetSharedEmailFightDetail);
    /// <summary>
    /// Starts as an empty notice, so the quota can be read before the server has sent one.
    /// </summary>
    private MsgGS2CLMailSendMailDataNotice m_quota = new();

    /// <summary>
    /// Field initialisers run before this body, so m_store already exists when it is handed to
    /// both.
    /// </summary>
    public EmailProxy() => (m_sync, m_operations) = (new MailSync(m_store), new MailOperations(m_store));

    public Dictionary<long, EmailInfo> GetEmails => m_store.Mails;

    /// <summary>The unread mails.</summary>
    public List<long> RedPointsIndex => m_store.Unread;

    /// <summary>The list of this login is complete, and the mailbox may be opened.</summary>
    public bool EmailReceived => m_sync.IsComplete;

    /// <inheritdoc cref="MailStore.HasGrown"/>
    public bool m_isAddEmail => m_store.HasGrown;

    /// <inheritdoc cref="MailOperations.RefreshesGatherings"/>
    public bool m_NeedRefresh_RssCollect => m_operations.RefreshesGatherings;

    /// <inheritdoc cref="MailOperations.DeletedMail"/>
    public long DeleteEmailIndex
    {
        // The note lives in m_operations, which acts on it when a deletion is answered; the window
        // sets it through here.
        get => m_operations.DeletedMail;
        set => m_operations.DeletedMail = value;
    }

    public long DeleteEmailListIndex
    {
        // Goes with DeleteEmailIndex: that names the mail, this its row in the window's list.
        get => m_operations.DeletedRow;
        set => m_operations.DeletedRow = value;
    }

    public override void OnRegister() => Log.Info(" EmailProxy register");

    public override void OnRemove()
    {
        Log.Info(" EmailProxy remove");
        // Removing the proxy cleans up just as a reload does, so the cache is not left open.
        ReLoad();
    }

    /// <summary>Forgets the mails and closes the cache, until the next list of ids.</summary>
    public void ReLoad()
    {
        // The synchronisation is stopped before the store that it works on is closed.
        m_sync.Stop();
        m_store.Close();
        // Shared reports lie outside the store, so they have to be abandoned separately.
        m_sharedReports.Abandon();
        PersonalIndexDic.Clear();
        BattleReportIndexList.Clear();
        m_operations.Forget();
    }

    public bool IsEmailHasRedPoint() => RedPointsIndex.Count > 0;

    /// <summary>
    /// Counts up and wraps: 9999 becomes 10000, and 10000 becomes 0.
    /// </summary>
    public void AddMenuSwitchVal() => MenuSwitchVal = MenuSwitchVal < LargestMenuSwitchVal ? MenuSwitchVal + 1 : 0;

    /// <summary>
    /// Each notice replaces the whole quota; nothing is added up here.
    /// </summary>
    public void UpdateSendMailInfo(MsgGS2CLMailSendMailDataNotice notice) => m_quota = notice;

    /// <summary>Private mails sent in the hour that is being counted.</summary>
    public int GetSendCount() => m_quota.Count;

    public long GetLastOpTime() => (long)m_quota.LastOpTime;

    /// <summary>That hour is over.</summary>
    public bool IsSendCountRecalculate() => ServerNow - (long)m_quota.Time > SecondsPerHour;

    /// <summary>
    /// Counts the held decrees of one kind; mails that have not arrived yet are missing from the
    /// number.
    /// </summary>
    public int GetDecreeCount(Enum_DecreeType decreeType)
    {
        // Any type other than the guild's is counted as the king's.
        var type = decreeType == Enum_DecreeType.KEnumDecreeTypeGuild ? MailType.KMailGuildDecree : MailType.KMailKingDecree;
        var row = Data.Find<MailDefine>((int)type);
        if (row == null)
            Log.Error("mailDefine为null!");
        // Counts only while the table puts this kind on the decree tab. A missing row or another
        // tab gives 0.
        return row?.tab == (int)EmailType.decree ? GetEmails.Values.Count(mail => mail.Type == type && mail.sendTime >= 0) : 0;
    }

    /// <summary>1 for an invitation that has been accepted, 2 for one refused, else 0.</summary>
    public int GetGuildInviteMailOperatorType(uint readFlag) =>
        ((EmailReadFlag)readFlag).HasFlag(EmailReadFlag.kMailConfirmFlag) ? 1
        : ((EmailReadFlag)readFlag).HasFlag(EmailReadFlag.kMailRefuseFlag) ? 2
        : 0;

    // The list
    public void UpdateEmailBriefData(MsgGS2CLMailIDListNotice notice) => m_sync.TakeIds(notice.Id);
    /// <summary>
    /// Whether the ids come as a reply or as a notice makes no difference; both take the same path.
    /// </summary>
    public void UpdateEmailBriefData(MsgGS2CLMailIDListReply reply) => m_sync.TakeIds(reply.Id);
    /// <summary>
    /// Brings the mails that were requested after the ids had been compared.
    /// </summary>
    public void UpdateEmails(MsgGS2CLMailListReply reply) => m_sync.TakeMails(reply);
    /// <summary>
    /// A single mail that the server sends on its own, outside the requested list.
    /// </summary>
    public void UpdateNewEmail(MsgGS2CLMailNewNotice notice) => m_sync.TakeNew(notice);

    // Reading, claiming, saving, deleting
    public void MailOperatorRequest(IReadOnlyCollection<long> ids, OperatorType type) => m_operations.Request(ids, type);
    /// <summary>
    /// Answers MailOperatorRequest.
    /// </summary>
    public void HandleEmailOperator(MsgGS2CLMailOperatorReply reply) => m_operations.OnReply(reply);
    public void DeleteDecreeMailRequest(long mailId, int index, Enum_DecreeType type) => m_operations.DeleteDecree(mailId, index, type);
    /// <summary>
    /// The deletion of decrees is reported by this notice and not through HandleEmailOperator.
    /// </summary>
    public void DeleteDecreeMail(MsgGS2CLDeleteDecreeNotice notice) => m_operations.OnDecreeDeleted(notice);
    /// <summary>
    /// Takes the mail's id as well as the guild's, so the answer is tied to a letter.
    /// SendInviteMailReplyRequest below knows only the guild.
    /// </summary>
    public void AnswerInvitation(long mail, long guildId, GuildInviteeOpType answer) => m_operations.AnswerInvitation(mail, guildId, answer);
    public void OnInvitationAnswered(MsgCL2GSJoinMailOperaReply reply) => m_operations.OnInvitationAnswered(reply);

    // Battle reports that are files of their own
    public void RequestFightDetail(long mailId, string url, bool shared = false) =>
        (shared ? m_sharedReports : m_store.Reports).Request(mailId, url, report => LastBattleReport = report);
    /// <summary>
    /// Null until RequestFightDetail has fetched the report. IsGetBattleReportEx tells beforehand
    /// whether it is there.
    /// </summary>
    public BattleReportEx? GetBattleReportEx(long mailId) => m_store.Reports.ById.GetValueOrDefault(mailId);
    public bool IsGetBattleReportEx(long mailId) => m_store.Reports.ById.ContainsKey(mailId);
    /// <summary>
    /// Finds only reports that were requested with shared set to true; the others are in the store.
    /// </summary>
    public BattleReportEx? GetShareBattleReportEx(long mailId) => m_sharedReports.ById.GetValueOrDefault(mailId);
    public bool IsGetShareBattleReportEx(long mailId) => m_sharedReports.ById.ContainsKey(mailId);

    // Writing: MailPost, RecentContacts, MailDrafts
    public void SendPrivateMailRequest(IEnumerable<long> receivers, string title, string subTitle, string content, bool isReply, bool isGuildReply) =>
        MailPost.SendLetter(receivers, title, subTitle, content, isReply, isGuildReply);
    public void SendAllianceMailRequest(string title, string subTitle, string content) => MailPost.SendCircular(title, subTitle, content);
    public void SendDecreeMailRequest(Enum_DecreeType type, string title, string subTitle, string content) =>
        MailPost.IssueDecree(type, title, subTitle, content);
    /// <summary>
    /// Changing a decree needs the id and index of the existing one, which issuing a new one does
    /// not.
    /// </summary>
    public void UpdateDecreeMailRequest(long mailId, int index, Enum_DecreeType type, string title, string subTitle, string content) =>
        MailPost.ChangeDecree(mailId, index, type, title, subTitle, content);
    /// <summary>
    /// Goes out through MailPost directly and involves no mail in the mailbox.
    /// </summary>
    public void SendInviteMailReplyRequest(long guildId, GuildInviteeOpType answer) => MailPost.AnswerInvitation(guildId, answer);
    public string GetEmailContactPath() => RecentContacts.FilePath;
    public List<WriteMailReceiverInfo> GetContactInfo() => RecentContacts.Load();
    public void SaveNewContactInfo(List<WriteMailReceiverInfo> receivers) => RecentContacts.Add(receivers);
    public void SaveContactToFile(List<WriteMailReceiverInfo> contacts) => RecentContacts.Save(contacts);
    public string GetEmailDraftPath(EmailDraftType type, EmailDraftTextType textType) => MailDrafts.PathOf(type, textType);
    /// <summary>
    /// Drafts are kept by type, so the type used for saving must be used again for loading and
    /// clearing.
    /// </summary>
    public EmailDraftData? GetDraftInfo(EmailDraftType type) => MailDrafts.Load(type);
    public void SaveDraftInfoToFile(EmailDraftData draft, EmailDraftType type) => MailDrafts.Save(draft, type);
    public void ClearDraftInfo(EmailDraftType type) => MailDrafts.Clear(type);

    // Links: MailLinks
    public void CoordinateJump(string text) => MailLinks.FlyToPosition(text);
    /// <summary>
    /// Leads to FlyToPlace, whereas CoordinateJump leads to FlyToPosition. The mail bodies hand
    /// these same two to their links.
    /// </summary>
    public void CoordinateJumpForServerPos(string text) => MailLinks.FlyToPlace(text);

    // Texts: MailTexts, MailBody, MailTokens
    public static MailDefine? GetMailDefine(EmailInfo mail) => MailTexts.KindOf(mail);
    /// <summary>
    /// Reading the body also fills the mail's body fields, so this call comes before BattleMailInfo
    /// or resourceCollectReport is used.
    /// </summary>
    public static EmailContent GetContent(EmailInfo mail) => MailBody.Of(mail);
    public static EmailInfo GetEmailInfoByMailInfo(MailInfo info) => MailBody.Read(info);
    /// <summary>
    /// Arguments for the pop-up's message. Those for a battle report's subtitle come from
    /// GetSubTitleContents.
    /// </summary>
    public static List<string> GetMailPopSubTitleContents(EmailInfo mail) => MailTexts.BubbleArgumentsOf(mail);
    public static List<SystemAnnounceMailContent> GetSystemAnnounceMailContentList(SystemAnnounceContent announcement) =>
        MailBody.VersionsOf(announcement);
    /// <summary>
    /// Callers that name no entity type pass KEntityTypeNone on to the tokens.
    /// </summary>
    public static string OnTextFormat(string text, IReadOnlyList<string>? args, EntityType entityType = EntityType.KEntityTypeNone) =>
        MailTokens.Fill(text, args, entityType);
    public static string TranslateParam(string kind, string? value, EntityType entityType) => MailTokens.Show(kind, value, entityType);
    public static string GuideAbNameFormat(string text) => MailTokens.GuideAbNameFormat(text);
    public static string GetNameFormat(string tag, string name) => MailTokens.NameArgument(tag, name);
    public static string FormatAllianceBuildName(string text) => MailTokens.FormatAllianceBuildName(text);
    public static string FormatStrongHold(string text) => MailTokens.FormatStrongHold(text);
    public static string FormatTempleTitle(string id) => MailTokens.FormatTempleTitle(id);
    public static string GetKickCauseByType(int reason) => MailTokens.GetKickCauseByType(reason);

    // Battle reports: BattleReportTexts
    public static int GetRealBattleReportType(EmailInfo mail) => BattleReportTexts.KindOf(mail);
    public static int GetBattleTitleId(EmailInfo mail, MailDefine mailDefine) => BattleReportTexts.TitleOf(mail, mailDefine);
    /// <summary>
    /// Goes to BattleReportTexts, unlike the pop-up's arguments, which come from MailTexts.
    /// </summary>
    public static List<string> GetSubTitleContents(EmailInfo mail) => BattleReportTexts.SubtitleArgumentsOf(mail);
    public static string FormatBattleReportSubTitle(int key, string text, List<string>? list) =>
        BattleReportTexts.FormatBattleReportSubTitle(key, text, list);
    public static bool IsSimpleTarget(BattleMail report) => BattleReportTexts.IsSimpleTarget(report);
    public static bool SelfIsLeader(BREntity entity) => BattleReportTexts.SelfIsLeader(entity);
    public static long GetExtraMsgPlayerId(BREntity entity) => BattleReportTexts.GetExtraMsgPlayerId(entity);
    /// <summary>
    /// Hands back two results at once: the name as the return value and the player's id through the
    /// out parameter.
    /// </summary>
    public static string? GetTargetNameForMailSubTitle(BREntity entity, out long playerId) =>
        BattleReportTexts.GetTargetNameForMailSubTitle(entity, out playerId);
    public static string? GetEnemyName(BREntity entity) => BattleReportTexts.GetEnemyName(entity);
    public static int GetMyHeroId(EmailInfo mail) => BattleReportTexts.GetMyHeroId(mail);
    public static Dictionary<long, int> GetEntityPlayerIdAndHeroId(BREntity entity) => BattleReportTexts.GetEntityPlayerIdAndHeroId(entity);
}
