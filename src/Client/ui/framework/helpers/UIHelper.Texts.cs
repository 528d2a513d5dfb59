using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Engine.Typography;
using Engine.UI;
using Protomsg;
using static Client.LanguageUtils;

namespace Client;

// Names, counts, and fitting a text into its label.
public static partial class UIHelper
{
    private const int TagAndNameText = 300030;
    private const int EllipsisText = 300250;
    private const int OfficersPerRank = 10000;
    private const char LeftToRightMark = '\u200E';

    [GeneratedRegex("</?(color|b|i|size|href|mark).*?>")]
    private static partial Regex RichTag { get; }

    public static string? GetPlayerName(string? playerName, string? guildShortName) =>
        string.IsNullOrEmpty(guildShortName) ? playerName : getTextFormat(TagAndNameText, guildShortName, playerName);

    /// <summary>The name with the sender's title in the alliance's chat, and with the alliance's tag elsewhere.</summary>
    public static string? GetChatPlayerName(ChatType type, ContactInfo? info, bool withColon = false)
    {
        if (info == null)
        {
            Log.Error("玩家聊天个人信息为空！！！");
            return null;
        }

        var name = RichText.Escape(info.name);
        if (type == ChatType.KChatGuild && TitleOf(info.guildPosition) is { } title)
            return getTextFormat(withColon ? 750094 : 750086, title, name);
        if (type != ChatType.KChatGuild && !string.IsNullOrEmpty(info.guildName))
            return getTextFormat(withColon ? 300112 : TagAndNameText, RichText.Escape(info.guildName), name);

        return withColon ? getTextFormat(300113, name) : name;
    }

    /// <summary>The current language, with Chinese of no variant counted as simplified.</summary>
    public static int GetCurLanguageType() =>
        GetLanguage() == (int)SystemLanguage.Chinese ? (int)SystemLanguage.ChineseSimplified : GetLanguage();

    /// <summary>For a badge, which has room for two digits.</summary>
    public static string NumerBeyondFormat(long num) => num > 99 ? "..." : num.ToString(CultureInfo.InvariantCulture);

    /// <summary>Aligns a label to the side on which its text begins, unless it is centred, and sets its width.</summary>
    public static void AlignRightWhenIsArabic(LanguageText text, float width)
    {
        const int Columns = 3;
        if ((int)text.Alignment % Columns == (text.isArabicText ? 0 : Columns - 1))
            text.Alignment = text.Alignment.Mirrored();
        text.RectTransform.SizeDelta = text.RectTransform.SizeDelta with { X = width };
    }

    /// <summary>Shows as much of a message as fits on the line, then an ellipsis and the ends of the open tags.</summary>
    /// <param name="text">The label.</param>
    /// <param name="message">The whole text.</param>
    /// <param name="ellipsis">Only says how much room the ellipsis takes.</param>
    /// <param name="fontStrLength">Width that is kept for something else.</param>
    /// <param name="isRich">Whether tags are tags, and take no room.</param>
    /// <returns>The width up to and with the character that did not fit.</returns>
    public static int SetTextWithEllipsis(Text text, string? message, string ellipsis = "...", int fontStrLength = 0, bool isRich = false)
    {
        message ??= "";
        var settings = text.Settings with { RichText = false };
        var room = text.RectTransform.Width - fontStrLength;
        var tags = (isRich ? GetRichTextRange(message) : null) ?? [];
        var (index, openTags, width) = Fit(message, tags, room, settings);
        if (isRich && index < message.Length)
            (index, openTags, width) = Fit(message, tags, room - TextMeasure.Width(ellipsis, settings), settings);

        text.text = index >= message.Length ? message
            : Shortened(message, isRich ? index : index - ellipsis.Length, tags.Where(tag => tag.BeginIndex > index), openTags);
        return (int)MathF.Ceiling(width);
    }

    /// <summary>The tags of a text in their order; null for no text.</summary>
    public static List<RichInfo>? GetRichTextRange(string? txt) => string.IsNullOrEmpty(txt)
        ? null
        : [.. RichTag.Matches(txt).Select(tag => new RichInfo(tag.Index, tag.Length, tag.ValueSpan[1] != '/'))];

    /// <returns>The first character that has no room, the tags that are open there, and the width up to and with it.</returns>
    private static (int Index, int OpenTags, float Width) Fit(string message, List<RichInfo> tags, float room, in TextSettings settings)
    {
        var (index, width, openTags, nextTag) = (0, 0f, 0, 0);
        var (word, widthBefore) = (0, 0f);
        while (index < message.Length)
        {
            if (nextTag < tags.Count && tags[nextTag].BeginIndex <= index)
            {
                var tag = tags[nextTag++];
                openTags += tag.IsStart ? 1 : -1;
                (word, widthBefore) = (index = tag.BeginIndex + tag.Length, width);
                continue;
            }

            var next = index + StringInfo.GetNextTextElementLength(message, index);

            // Arabic letters are much narrower where they join, so they are measured with those before them.
            if (!IsArabicLetter(message[index]) || !IsArabicLetter(message[word]))
                (word, widthBefore) = (index, width);
            width = widthBefore + AdvanceOf(message[word..next], settings);
            if (width > room)
                break;
            index = next;
        }

        return (index, openTags, width);
    }

    private static bool IsArabicLetter(char letter) => letter is >= '\u0620' and <= '\u064A';

    private static float AdvanceOf(string character, in TextSettings settings)
    {
        if (EmojiMap.IsEmoji(character[0]))
            return settings.FontSize;

        // A space has no width at the end of a line.
        return character == " "
            ? TextMeasure.Width("| |", settings) - TextMeasure.Width("||", settings)
            : TextMeasure.Width(character, settings);
    }

    private static string Shortened(string message, int length, IEnumerable<RichInfo> laterTags, int openTags)
    {
        length = Math.Max(length, 0);
        if (length > 0 && char.IsHighSurrogate(message[length - 1]))
            length--;

        var shown = new StringBuilder(getTextFormat(EllipsisText, message[..length]));
        // The dots of a cut Latin name follow its last letter in Arabic too.
        if (IsArabic() && length > 0 && char.IsAsciiLetterOrDigit(message[length - 1]))
            shown.Append(LeftToRightMark);
        var openedLater = 0;
        foreach (var tag in laterTags)
        {
            if (tag.IsStart || openedLater > 0)
                openedLater += tag.IsStart ? 1 : -1;
            else if (openTags-- > 0)
                shown.Append(message, tag.BeginIndex, tag.Length);
        }

        return shown.ToString();
    }

    /// <summary>Officers and the leader have one.</summary>
    private static string? TitleOf(int guildPosition)
    {
        var (rank, officer) = Math.DivRem(guildPosition, OfficersPerRank);
        if (officer == 0 && rank != (int)GuildPosition.KGuildPositionMaster)
            return null;

        var title = officer != 0
            ? CoreUtils.dataService.QueryRecord<AllianceOfficiallyDefine>(officer)?.l_officiallyID
            : CoreUtils.dataService.QueryRecord<AllianceMemberDefine>((rank * 100) + 1)?.l_nameID;
        if (title != null)
            return getText(title.Value);

        Log.Error($"{(officer != 0 ? "AllianceOfficially" : "AllianceMember")}配置获取错误 guildPosition：{guildPosition}");
        return null;
    }

    /// <summary>Where one tag lies in a text.</summary>
    public readonly record struct RichInfo(int BeginIndex, int Length, bool IsStart);
}
