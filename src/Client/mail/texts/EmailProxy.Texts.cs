using System.Globalization;
using System.Text.RegularExpressions;
using Protomsg;

namespace Client;

// A mail's texts are rows of the text table with placeholders, {0}, and tokens, {kind_0}, which say how to show an argument.
public sealed partial class EmailProxy
{
    [GeneratedRegex(@"\{([0-9a-zA-Z]+)_([0-9]+)\}")]
    private static partial Regex Token { get; }

    /// <summary>Reads the body at the first call.</summary>
    public static EmailContent GetContent(EmailInfo mail)
    {
        if (mail.emailContent == null)
            new MailBody(mail, mail.emailContent = new EmailContent()).Unpack();
        return mail.emailContent;
    }

    /// <summary>For a mail that is not the player's own: one that has been shared in the chat.</summary>
    public static EmailInfo GetEmailInfoByMailInfo(MailInfo info)
    {
        var mail = new EmailInfo(info);
        GetContent(mail);
        return mail;
    }

    public static List<SystemAnnounceMailContent> GetSystemAnnounceMailContentList(SystemAnnounceContent announcement) =>
    [
        .. (announcement.Content?.Title ?? []).Select(title => new SystemAnnounceMailContent
        {
            LanguageType = title.Type,
            Title = title.Title,
            Content = announcement.Content!.Content.FirstOrDefault(body => body.Type == title.Type)?.Content
                ?? Fail("", $"系统邮件多语言中未找到目标语言的Content{title.Type}"),
        }),
    ];

    /// <summary>Without arguments the text stays as it is. One that cannot be filled is logged, and gives the empty text.</summary>
    public static string OnTextFormat(string text, IReadOnlyList<string>? args, EntityType entityType = EntityType.KEntityTypeNone)
    {
        if (args is not { Count: > 0 })
            return text;

        try
        {
            // Doubled, the braces in a player's name are not taken for placeholders.
            var rendered = Token.Replace(text, token =>
                TranslateParam(token.Groups[1].Value, args[int.Parse(token.Groups[2].Value)], entityType).Replace("{", "{{")
                    .Replace("}", "}}"));
            return string.Format(CultureInfo.InvariantCulture, rendered, [.. args]);
        }
        catch (Exception error) when (error is FormatException or OverflowException or KeyNotFoundException or ArgumentException
            or IndexOutOfRangeException)
        {
            CoreUtils.logService.Error(error.Message);
            CoreUtils.logService.Error("参数格式化异常：text:{0} args:{1}", text, string.Join(' ', args));
            return "";
        }
    }
}
