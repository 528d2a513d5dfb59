using Protomsg;

namespace Client;

/// <summary>A mail's texts, as its row in the list and its body show them.</summary>
public static class MailTexts
{
    /// <summary>A mail's row of the table; null for a type that it lacks.</summary>
    public static MailDefine? KindOf(EmailInfo mail) => Data.Find<MailDefine>(
        mail.Type == MailType.KMailBattleReport ? BattleReportTexts.KindOf(mail) : mail.emailType);

    public static string TitleOf(EmailInfo mail, MailDefine kind)
    {
        if (mail.senderId != 0)
            return MailBody.PlayerName(mail.senderName, mail.guildShortName);

        var content = MailBody.Of(mail);
        var text = mail.Type == MailType.KMailBattleReport ? BattleReportTexts.TitleOf(mail, kind) : kind.l_nameID?.FirstOrDefault() ?? 0;
        return Format(mail, text, content.titleContents);
    }

    public static string SubtitleOf(EmailInfo mail, MailDefine kind)
    {
        var text = Format(mail, kind.l_subheadingID, MailBody.Of(mail).subTitleContents);
        return IsWrittenByPlayers(kind) ? BannedWord.CheckBannedWord(text) : text;
    }

    public static string BodyOf(EmailInfo mail, MailDefine kind) => Format(mail, kind.l_mesID, MailBody.Of(mail).emailContents);

    /// <summary>The picture behind the title. A battle report's follows from how it ended.</summary>
    public static string PosterOf(EmailInfo mail, MailDefine kind) => ByOutcome(kind.poster, mail);

    /// <summary>The picture in the list and in the bubble of a new mail. A battle report's follows from how it ended.</summary>
    public static string IconOf(EmailInfo mail, MailDefine kind) => ByOutcome(kind.icon, mail);

    /// <summary>A decree keeps the time of its issue, whenever the player's copy was sent.</summary>
    public static long TimeOf(EmailInfo mail) =>
        MailBody.Of(mail).content is DecreeContent decree ? (long)decree.CreateTime : mail.sendTime;

    /// <summary>The arguments of the bubble that announces it.</summary>
    public static List<string> BubbleArgumentsOf(EmailInfo mail) =>
        mail.Type == MailType.KMailBattleReport ? BattleReportTexts.BubbleArgumentsOf(mail) : MailBody.Of(mail).subTitleContents;

    public static bool IsWrittenByPlayers(MailDefine kind) =>
        (EmailType)kind.tab is EmailType.alliance or EmailType.personal or EmailType.decree;

    internal static T Fail<T>(T fallback, string message)
    {
        Log.Error(message);
        return fallback;
    }

    private static string ByOutcome(string pictures, EmailInfo mail) =>
        pictures.Split('|') is [_, _, ..] all ? all.ElementAtOrDefault(mail.BattleMailInfo?.OutcomeIndex ?? 0) ?? "" : pictures;

    private static string Format(EmailInfo mail, int textId, List<string> arguments)
    {
        var content = MailBody.Of(mail);
        var isUnreadable = mail.Type == MailType.KMailGuildCancelMarch && content.content is not GuildCancelMarchContent;
        return textId < 1 || isUnreadable ? "" : MailTokens.Fill(Text(textId), arguments, content.TargetType);
    }
}
