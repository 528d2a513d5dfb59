using Protomsg;

namespace Client;

/// <summary>The player's mail, kept in step with the server's list and with the cache on the disk.</summary>
public sealed partial class EmailProxy : GameProxy
{
    public const string ProxyNAME = nameof(EmailProxy);

    private const int LargestMenuSwitchVal = 10000;
    private const long SecondsPerHour = 3600;

    /// <summary>The list of this login is complete, and the mailbox may be opened.</summary>
    public bool EmailReceived;

    /// <summary>A mail that was not held has come, and is being announced.</summary>
    public bool m_isAddEmail;

    // The mail window's notes, which outlast it.
    public readonly Dictionary<long, bool> PersonalIndexDic = [];
    public readonly Dictionary<long, bool> RequestedIndexDic = [];
    public readonly List<long> BattleReportIndexList = [];
    public int MailCurrentPage;
    public int MenuSwitchVal;

    private MsgGS2CLMailSendMailDataNotice m_quota = new();

    public Dictionary<long, EmailInfo> GetEmails { get; } = [];

    /// <summary>The unread mails.</summary>
    public List<long> RedPointsIndex { get; private set; } = [];

    public override void OnRegister() => CoreUtils.logService.Info(" EmailProxy register");

    public override void OnRemove()
    {
        CoreUtils.logService?.Info(" EmailProxy remove");
        ReLoad();
    }

    public bool IsEmailHasRedPoint() => RedPointsIndex.Count > 0;

    public void AddMenuSwitchVal() => MenuSwitchVal = MenuSwitchVal < LargestMenuSwitchVal ? MenuSwitchVal + 1 : 0;

    public void UpdateSendMailInfo(MsgGS2CLMailSendMailDataNotice notice) => m_quota = notice;

    /// <summary>Private mails sent in the hour that is being counted.</summary>
    public int GetSendCount() => m_quota.Count;

    public long GetLastOpTime() => (long)m_quota.LastOpTime;

    /// <summary>That hour is over.</summary>
    public bool IsSendCountRecalculate() => ServerNow - (long)m_quota.Time > SecondsPerHour;

    public int GetDecreeCount(Enum_DecreeType decreeType)
    {
        var type = decreeType == Enum_DecreeType.KEnumDecreeTypeGuild ? MailType.KMailGuildDecree : MailType.KMailKingDecree;
        var row = Data.Find<MailDefine>((int)type);
        if (row == null)
            CoreUtils.logService.Error("mailDefine为null!");
        return row?.tab == (int)EmailType.decree ? GetEmails.Values.Count(mail => mail.Type == type && mail.sendTime >= 0) : 0;
    }

    /// <summary>1 for an invitation that has been accepted, 2 for one refused, else 0.</summary>
    public int GetGuildInviteMailOperatorType(uint readFlag) =>
        ((EmailReadFlag)readFlag).HasFlag(EmailReadFlag.kMailConfirmFlag) ? 1
        : ((EmailReadFlag)readFlag).HasFlag(EmailReadFlag.kMailRefuseFlag) ? 2
        : 0;

    private void UpdateEmailRedPoint() =>
        RedPointsIndex = [.. GetEmails.Values.Where(mail => !mail.IsRead).Select(mail => mail.emailIndex)];

    private void AnnounceChange(object? mailId = null)
    {
        UpdateEmailRedPoint();
        Notify(CmdConstant.UpdateEmail, mailId);
        m_isAddEmail = false;
    }
}
