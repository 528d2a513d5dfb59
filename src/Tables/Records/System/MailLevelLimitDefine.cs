namespace Tables;

/// <summary>Number of mails a level may send.</summary>
public class MailLevelLimitDefine
{
    public int ID;
    public int mailNum;
}
