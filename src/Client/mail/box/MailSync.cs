/*
 * Brings the mailbox up to date after login and takes in mail that arrives later. The list of ids
 * starts the cache reader, whose result is compared with it: mails not named are removed, and
 * missing or outdated ones are requested. The reply, or the finding that nothing is needed,
 * completes the list. New mails that came before that wait, and are then announced in their order
 * of arrival.
 */
using Protomsg;

namespace Client;

/// <summary>
/// Keeps the held mails in step with the server. It names its mails; those that the cache lacks, or holds in an older state, are fetched.
/// </summary>
internal sealed class MailSync(MailStore store)
{
    private const double RetrySeconds = 5;

    private readonly MailNews m_news = new();

    /// <summary>New mails that have come before the list was complete.</summary>
    private readonly List<MailInfo> m_early = [];

    private List<MailID> m_named = [];
    private MailCacheReader? m_reader;
    private MsgCL2GSMailListRequest? m_fetch;
    private Timer? m_retry;

    /// <summary>The list of this login is complete.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>
    /// With the reader gone, the next list of ids reads the cache from the start.
    /// </summary>
    public void Stop()
    {
        m_reader?.Stop();
        m_retry?.Cancel();
        (m_reader, m_retry, m_fetch) = (null, null, null);
        m_early.Clear();
        IsComplete = false;
    }

    public void TakeIds(IEnumerable<MailID> ids)
    {
        // Replaced even while the cache is being read, so the comparison uses the latest list.
        m_named = [.. ids];
        if (m_reader == null)
        {
            m_reader = new MailCacheReader(store.Cache, Proxy<PlayerProxy>().Rid, Compare);
            m_reader.Start();
        }
        else if (m_fetch != null && store.Mails.Count == 0)
        {
            // The cache has been read and the mailbox is empty, so a later list counts too.
            Compare([]);
        }
    }

    public void TakeMails(MsgGS2CLMailListReply reply)
    {
        if (!IsRoleKnown())
            return;

        if (reply.ErrorCode != 0)
        {
            // The player hears of the first refusal only.
            reply.IsHandled = m_retry != null;
            // Follows the line above, which must see whether a retry was set before this refusal.
            FetchAgain();
            return;
        }

        store.Cache.Batch(reply.Mail, info =>
        {
            // Only a mail that was not held goes on to the drafts, and by then it is in the store.
            if (!Take(info))
                MailDrafts.Recognise(store.Mails[(long)info.Id]);
        });
        Complete();
    }

    public void TakeNew(MsgGS2CLMailNewNotice notice)
    {
        if (!IsRoleKnown() || notice.Mail == null)
            return;

        // Before completion the comparison could still remove this mail, as the list of ids may
        // not name it.
        if (IsComplete)
            Announce(notice.Mail);
        else
            m_early.Add(notice.Mail);
    }

    private static bool IsRoleKnown()
    {
        if (Proxy<PlayerProxy>().Rid == 0)
            Log.Error("roleInfo尚未下发 收到邮件消息");
        return Proxy<PlayerProxy>().Rid != 0;
    }

    private void Compare(List<EmailInfo> cached)
    {
        cached.ForEach(mail => store.Mails[mail.emailIndex] = mail);
        // The ids are copied to a list first, since removing mails changes the dictionary they
        // come from.
        store.Cache.Batch(store.Mails.Keys.Except(m_named.Select(brief => (long)brief.Id)).ToList(), id =>
        {
            Log.Info($"delete old email id : {id}");
            store.Remove(id);
        });

        // A mail that is not held gives null, which differs from any time. Held at 100 and named
        // at 120, or not held at all, it is fetched; at 100 and 100 it is not.
        var stale = m_named.Where(brief => store.Mails.GetValueOrDefault((long)brief.Id)?.MailInfo.OperateTime != brief.OpeartorTime);
        m_fetch = new MsgCL2GSMailListRequest { Id = { stale.Select(brief => brief.Id) } };
        if (m_fetch.Id.Count > 0)
        {
            Send(m_fetch);
            return;
        }

        Log.Info("no request, use eamil cache!!!");
        Complete();
    }

    private void FetchAgain()
    {
        // Keeps at most one retry waiting.
        m_retry?.Cancel();
        if (m_fetch is { } request)
            m_retry = Timer.Start(RetrySeconds, () => Send(request), realTime: true);
    }

    private void Complete()
    {
        IsComplete = true;
        store.AnnounceChange();
        // Copied and cleared first, so that no mail is announced twice and the list may change
        // during the announcements.
        MailInfo[] waiting = [.. m_early];
        m_early.Clear();
        Array.ForEach(waiting, Announce);
    }

    private void Announce(MailInfo info)
    {
        var wasHeld = Take(info);
        if (!wasHeld)
            MailNews.RaiseBubble(store.Mails[(long)info.Id]);
        store.AnnounceChange(wasHeld ? info.Id : null);
    }

    /// <returns>Whether the mail was held already.</returns>
    private bool Take(MailInfo info)
    {
        if (store.Mails.TryGetValue((long)info.Id, out var held))
        {
            // The held object is updated in place, so those who refer to it see the new state.
            held.UpdateInfo(info);
            store.Cache.UpdateMail(held);
            return true;
        }

        var mail = store.Mails[(long)info.Id] = new EmailInfo(info);
        store.HasGrown = true;
        store.Cache.InsertMail(mail);
        m_news.Tell(mail);
        return false;
    }
}
