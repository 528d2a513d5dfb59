namespace Client;

/// <summary>What the role has begun to write and not sent: title and text, a file each.</summary>
public static class MailDrafts
{
    public static string PathOf(EmailDraftType type, EmailDraftTextType textType) =>
        Path.Combine(AppFolders.Persistent, $"EmailDraft{type}", $"{Proxy<PlayerProxy>().Rid}_{textType}");

    public static EmailDraftData? Load(EmailDraftType type)
    {
        var title = MailFile.Read(PathOf(type, EmailDraftTextType.Title));
        var content = MailFile.Read(PathOf(type, EmailDraftTextType.Content));
        return title == null && content == null ? null : new EmailDraftData { Title = title, Content = content };
    }

    public static void Save(EmailDraftData draft, EmailDraftType type)
    {
        MailFile.Write(PathOf(type, EmailDraftTextType.Title), draft.Title);
        MailFile.Write(PathOf(type, EmailDraftTextType.Content), draft.Content);
    }

    public static void Clear(EmailDraftType type) => Save(new EmailDraftData(), type);
}
