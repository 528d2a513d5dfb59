namespace Tables;

/// <summary>Number of mails a level may send.</summary>
[Numbered]
public class MailLevelLimitDefine
{
    public int ID;
    [Signed]
    public int mailNum;
}
