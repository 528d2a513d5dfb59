using Protomsg;

namespace Client;

/// <summary>A mail's texts, as its row in the list and its body show them.</summary>
public static class MailTexts
{
    public static string TitleOf(EmailInfo mail, MailDefine kind)
    {
        if (mail.senderId != 0)
            return MailBody.PlayerName(mail.senderName, mail.guildShortName);

        var content = EmailProxy.GetContent(mail);
        var text = mail.Type == MailType.KMailBattleReport ? EmailProxy.GetBattleTitleId(mail, kind) : kind.l_nameID?.FirstOrDefault() ?? 0;
        return Format(mail, text, content.titleContents);
    }

    public static string SubtitleOf(EmailInfo mail, MailDefine kind)
    {
        var text = Format(mail, kind.l_subheadingID, EmailProxy.GetContent(mail).subTitleContents);
        return IsWrittenByPlayers(kind) ? BannedWord.CheckBannedWord(text) : text;
    }

    public static string BodyOf(EmailInfo mail, MailDefine kind) => Format(mail, kind.l_mesID, EmailProxy.GetContent(mail).emailContents);

    /// <summary>The picture behind the title. A battle report's follows from how it ended.</summary>
    public static string PosterOf(EmailInfo mail, MailDefine kind) => ByOutcome(kind.poster, mail);

    /// <summary>The picture in the list and in the bubble of a new mail. A battle report's follows from how it ended.</summary>
    public static string IconOf(EmailInfo mail, MailDefine kind) => ByOutcome(kind.icon, mail);

    /// <summary>A decree keeps the time of its issue, whenever the player's copy was sent.</summary>
    public static long TimeOf(EmailInfo mail) =>
        EmailProxy.GetContent(mail).content is DecreeContent decree ? (long)decree.CreateTime : mail.sendTime;

    public static bool IsWrittenByPlayers(MailDefine kind) =>
        (EmailType)kind.tab is EmailType.alliance or EmailType.personal or EmailType.decree;

    private static string ByOutcome(string pictures, EmailInfo mail) =>
        pictures.Split('|') is [_, _, ..] all ? all.ElementAtOrDefault(mail.BattleMailInfo?.OutcomeIndex ?? 0) ?? "" : pictures;

    private static string Format(EmailInfo mail, int textId, List<string> arguments)
    {
        var content = EmailProxy.GetContent(mail);
        var isUnreadable = mail.Type == MailType.KMailGuildCancelMarch && content.content is not GuildCancelMarchContent;
        return textId < 1 || isUnreadable ? "" : EmailProxy.OnTextFormat(Text(textId), arguments, content.TargetType);
    }
}
