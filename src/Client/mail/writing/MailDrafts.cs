using Protomsg;
using static Protomsg.MailType;

namespace Client;

/// <summary>What the role has begun to write and not sent: title and text, a file each.</summary>
public static class MailDrafts
{
    private const int SentText = 570056;

    public static string PathOf(EmailDraftType type, EmailDraftTextType textType) =>
        Path.Combine(AppFolders.Persistent, $"EmailDraft{type}", $"{Proxy<PlayerProxy>().StoredName}_{textType}");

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

    /// <summary>
    /// A letter whose answer was lost has stayed as a draft. If it has arrived all the same, the player's own copy is among the new mail of
    /// the next login.
    /// </summary>
    public static void Recognise(EmailInfo mail)
    {
        var (title, content) = mail.senderId != Proxy<PlayerProxy>().Rid ? default : MailBody.Of(mail).content switch
        {
            PrivateContent letter => (letter.SubTitile, letter.Content),
            DecreeContent decree => (decree.Subtitle.FirstOrDefault(), decree.Content.FirstOrDefault()),
            _ => default,
        };
        var type = mail.Type is KMailPrivateNormalReplyAlreadySend or KMailGuildAllPersonNormalReplyAlreadySend
            ? EmailDraftType.Reply : EmailDraftType.Write;
        if (content == null || Load(type) is not { Content: { } draft } kept || (type == EmailDraftType.Write && kept.Title != title))
            return;

        _ = BannedWord.CheckBannedWordAsync(draft, masked =>
        {
            if (masked != content)
                return;

            Clear(type);
            Tip.CreateTip(SentText).Show();
        });
    }
}
