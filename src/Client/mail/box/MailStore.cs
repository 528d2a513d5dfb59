namespace Client;

/// <summary>The mails that are held: by their ids, in the cache on the disk, and the reports that came as files of their own.</summary>
internal sealed class MailStore
{
    public Dictionary<long, EmailInfo> Mails { get; } = [];

    public MailCache Cache { get; } = new();

    public BattleReportFiles Reports { get; } = new(CmdConstant.GetEmailFightDetail);

    public List<long> Unread { get; private set; } = [];

    /// <summary>A mail that was not held has come, and is being announced.</summary>
    public bool HasGrown { get; set; }

    public void Close()
    {
        Cache.DeInitialize();
        Mails.Clear();
        Reports.Abandon();
    }

    public void Remove(long id)
    {
        Mails.Remove(id);
        Reports.ById.Remove(id);
        Cache.DeleteMail(id);
    }

    public void CountUnread() => Unread = [.. Mails.Values.Where(mail => !mail.IsRead).Select(mail => mail.emailIndex)];

    public void AnnounceChange(object? mailId = null)
    {
        CountUnread();
        Notify(CmdConstant.UpdateEmail);
        HasGrown = false;
    }
}
