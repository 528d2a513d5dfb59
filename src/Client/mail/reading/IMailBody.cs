namespace Client;

/// <summary>What the reading pane shows of a mail. One object serves every mail of its template.</summary>
public interface IMailBody
{
    /// <param name="kind">The row of the first mail.</param>
    /// <param name="mails">The selected mail, followed by the reports that share its entry in the list.</param>
    void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails);
}
