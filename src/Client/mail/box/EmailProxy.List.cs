/*
 * Brings the mailbox in line with the server at login and takes in new mails afterwards. TakeIds
 * stores the server's ids and starts the cache reader; CheckEmailUpdate then drops mails that are
 * no longer named and requests missing or outdated ones. UpdateEmails stores the answer, and
 * CompleteList opens the mailbox and works off new mails that came too early. ReLoad ends this
 * cycle, and the next list of ids starts it again.
 */
using Protomsg;

namespace Client;

// The server names its mails; those that the cache lacks, or holds in an older state, are fetched.
public sealed partial class EmailProxy
{
    private const int NewMailText = 570051;
    private const double RetrySeconds = 5;

    private readonly MailCache m_mailCache = new();
    /// <summary>
    /// New mails that arrive before the list is complete. CompleteList empties it.
    /// </summary>
    private readonly List<MailInfo> m_newMailCache = [];
    /// <summary>
    /// The ids last sent, each with the time of its last operation. A newer list replaces it as a
    /// whole.
    /// </summary>
    private List<MailID> m_emailBriefDataList = [];
    private MailCacheReader? m_reader;
    /// <summary>
    /// Null until the cache has been read, which TakeIds relies on; afterwards kept so that
    /// FetchAgain can repeat it.
    /// </summary>
    private MsgCL2GSMailListRequest? m_fetch;
    /// <summary>
    /// Stays set after it has run, until ReLoad, and so also marks that a refusal has been shown.
    /// </summary>
    private Timer? m_retry;
    private double m_tipEnd;

    /// <summary>Forgets the mails and closes the cache, until the next list of ids.</summary>
    public void ReLoad()
    {
        // The reader and the timer are stopped before the cache closes. Clearing m_reader lets the
        // next list of ids start a new one.
        m_reader?.Stop();
        m_retry?.Cancel();
        (m_reader, m_retry, m_fetch) = (null, null, null);
        m_mailCache.DeInitialize();
        PersonalIndexDic.Clear();
        BattleReportIndexList.Clear();
        GetEmails.Clear();
        m_newMailCache.Clear();
        m_ownReports.Abandon();
        m_sharedReports.Abandon();
        EmailReceived = m_isWaitingOperate = false;
    }

    public void UpdateEmailBriefData(MsgGS2CLMailIDListNotice notice) => TakeIds(notice.Id);

    public void UpdateEmailBriefData(MsgGS2CLMailIDListReply reply) => TakeIds(reply.Id);

    public void UpdateEmails(MsgGS2CLMailListReply reply)
    {
        if (!IsRoleKnown())
            return;

        if (reply.ErrorCode != 0)
        {
            // Nothing of a refused reply is stored, and the same request goes out again later.
            FetchAgain(reply.ErrorCode);
            return;
        }

        m_mailCache.Batch(reply.Mail, info => UpdateEmail(info));
        CompleteList();
    }

    public void UpdateNewEmail(MsgGS2CLMailNewNotice notice)
    {
        if (!IsRoleKnown() || notice.Mail == null)
            return;

        // Before the list is complete a new mail has to wait, or it would be announced ahead of
        // the mailbox itself.
        if (EmailReceived)
            LateUpdateNewEmail(notice.Mail);
        else
            m_newMailCache.Add(notice.Mail);
    }

    private static bool IsRoleKnown()
    {
        if (Proxy<PlayerProxy>().Rid == 0)
            CoreUtils.logService.Error("roleInfo尚未下发 收到邮件消息");
        return Proxy<PlayerProxy>().Rid != 0;
    }

    private static void RaiseBubble(EmailInfo mail)
    {
        // No bubble for a changed mail, nor for a kind that has no table row or no message names.
        if (mail.MailInfo.IsUpdate || GetMailDefine(mail) is not { messageName.Count: > 0 } row)
            return;

        // Read first, since BattleMailInfo below comes from the body.
        var content = GetContent(mail);
        // Mails without a battle use name 0. With two names, an index of 2 gives no bubble, and −1
        // gives one with an empty name.
        var nameIndex = mail.BattleMailInfo?.OutcomeIndex ?? 0;
        if (mail.BattleMailInfo != null && row.messageName.Count < BattleMailInfo.Outcomes)
            CoreUtils.logService.Error($"战斗mail配表错误{row.key}");
        if (nameIndex >= row.messageName.Count)
            return;

        Notify(CmdConstant.AddEmailBubble, new EmailBubblesData
        {
            emailID = row.key,
            icon = MailTexts.IconOf(mail, row),
            messageName = nameIndex < 0 ? "" : Text(row.messageName[nameIndex]),
            message = OnTextFormat(Text(row.message), GetMailPopSubTitleContents(mail), content.TargetType),
        });
    }

    private void TakeIds(IEnumerable<MailID> ids)
    {
        // While the reader is still at work, replacing the list is enough: CheckEmailUpdate looks
        // at it only when the reader is done.
        m_emailBriefDataList = [.. ids];
        if (m_reader == null)
        {
            m_reader = new MailCacheReader(m_mailCache, Proxy<PlayerProxy>().Rid, CheckEmailUpdate);
            m_reader.Start();
        }
        else if (m_fetch != null && GetEmails.Count == 0)
        {
            // The cache has been read and the mailbox is empty, so a later list counts too.
            CheckEmailUpdate([]);
        }
    }

    private void CheckEmailUpdate(List<EmailInfo> cached)
    {
        cached.ForEach(mail => GetEmails[mail.emailIndex] = mail);
        // The ids are copied to a list first, because Remove changes GetEmails during the loop.
        m_mailCache.Batch(GetEmails.Keys.Except(m_emailBriefDataList.Select(brief => (long)brief.Id)).ToList(), id =>
        {
            CoreUtils.logService.Info("delete old email id : {0}", id);
            Remove(id);
        });

        // A mail that is not held yields null, which differs from any time, so missing and
        // outdated mails are both caught. A held time of 50 against the server's 70 is fetched; 70
        // against 70 is not.
        var stale =
            m_emailBriefDataList.Where(brief => GetEmails.GetValueOrDefault((long)brief.Id)?.MailInfo.OperateTime != brief.OpeartorTime);
        m_fetch = new MsgCL2GSMailListRequest { Id = { stale.Select(brief => brief.Id) } };
        if (m_fetch.Id.Count > 0)
        {
            Send(m_fetch);
            return;
        }

        CoreUtils.logService.Info("no request, use eamil cache!!!");
        CompleteList();
    }

    // The player hears of the first refusal only.
    private void FetchAgain(int errorCode)
    {
        if (m_retry == null)
            Refused(errorCode);
        // Cancelled before a new one starts, so that only one repeat is pending.
        m_retry?.Cancel();
        if (m_fetch is { } request)
            m_retry = Timer.Start(RetrySeconds, () => Send(request), realTime: true);
    }

    private void CompleteList()
    {
        // Set before the waiting mails are handled, so that mails arriving from now on go straight
        // to LateUpdateNewEmail.
        EmailReceived = true;
        AnnounceChange();
        // Copied and cleared first, so the loop does not run over a list that is still being
        // filled.
        MailInfo[] waiting = [.. m_newMailCache];
        m_newMailCache.Clear();
        Array.ForEach(waiting, LateUpdateNewEmail);
    }

    private void LateUpdateNewEmail(MailInfo info)
    {
        var wasHeld = UpdateEmail(info);
        // Only a mail that was not held gets a bubble. For a held one the announcement names its
        // id instead.
        if (!wasHeld)
            RaiseBubble(GetEmails[(long)info.Id]);
        AnnounceChange(wasHeld ? info.Id : null);
    }

    /// <returns>Whether the mail was held already.</returns>
    private bool UpdateEmail(MailInfo info)
    {
        if (GetEmails.TryGetValue((long)info.Id, out var held))
        {
            // The object stays and only its record is exchanged, so whoever holds this EmailInfo
            // sees the new state.
            held.UpdateInfo(info);
            m_mailCache.UpdateMail(held);
            return true;
        }

        var mail = GetEmails[(long)info.Id] = new EmailInfo(info);
        m_isAddEmail = true;
        m_mailCache.InsertMail(mail);
        // No tip during the guide, nor for mails that are read, merely changed or on the sent tab.
        // A kind without a table row gets none either.
        if (!GuideProxy.IsGuideing && !mail.IsRead && !info.IsUpdate && GetMailDefine(mail) is { tab: not (int)EmailType.sent })
            TellOfMail();
        return false;
    }

    /// <summary>Once for all that come together. Over a window it would only repeat the mailbox's count.</summary>
    private void TellOfMail()
    {
        if (Time.Now < m_tipEnd || MessagePlace.IsWindowOpen)
            return;

        // Covers the time that the tip is on screen; mails that arrive before then stay silent.
        m_tipEnd = Time.Now + Tip.QuickShowTime + Tip.ShowTime;
        Tip.CreateTip(NewMailText).Show();
    }

    /// <summary>
    /// Drops the mail in all three places that know it: the list, the downloaded battle reports and
    /// the cache.
    /// </summary>
    private void Remove(long id)
    {
        GetEmails.Remove(id);
        m_ownReports.Reports.Remove(id);
        m_mailCache.DeleteMail(id);
    }
}
