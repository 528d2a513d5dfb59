namespace Client;

/// <summary>The tabs of the mailbox: the column "tab" of the mail table.</summary>
public enum EmailType
{
    system = 1,
    report,
    alliance,
    personal,
    sent,
    decree,
    collection,
}

public enum MailSubType
{
    RssCollect = 1,
    Battle = 2,
    Discover = 3,
    AcitonForceReturn = 4,
    VisitCave = 6,
}

/// <summary>The bits of a mail's <c>read_flag</c>. In a request that field holds a code instead.</summary>
[Flags]
public enum EmailReadFlag
{
    kMailNoneFlag = 0,
    kMailReadFlag = 1,

    /// <summary>The attachment has been taken.</summary>
    kMailGetFlag = 2,
    kMailConfirmFlag = 4,
    kMailRefuseFlag = 8,
    kMailDoneStatus = 16,
}

public enum OperatorType
{
    None,
    Read,
    Delete,
    Collect,
    GetReward,
    DeleteRead,
    ReadGetReward,
    DoFunction,
    Accept,
    Refuse,
}
