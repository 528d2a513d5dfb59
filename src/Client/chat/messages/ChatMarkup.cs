using System.Text.RegularExpressions;
using Protomsg;

namespace Client;

/// <summary>The tokens by which a message carries emoji, mentions and markers.</summary>
public static partial class ChatMarkup
{
    public const string emojiPre = "/e";
    public const string EmojiPattern = @"(#/e)\d{1,}(#)";
    public const string MarkerPattern = "(?<=#markerId=)[0-9]{1,9}(?=#)";
    public const string AtPrefix = "@At&";
    public const string AtPattern = "(#@At&).*?(|)[0-9]{1,9}(#)";

    /// <summary>The id in a mention that is meant for every reader.</summary>
    public const long Everybody = 0;

    public static string AtTextColor => ColorOf(ColorEnumType.ChatAtText).ToHex();

    public static string AtBottomColor => ColorOf(ColorEnumType.ChatAtBottom).ToHex(withAlpha: true);

    [GeneratedRegex(EmojiPattern)]
    internal static partial Regex EmojiToken { get; }

    [GeneratedRegex(MarkerPattern)]
    internal static partial Regex MarkerToken { get; }

    // Without backtracking, a long run of unfinished tokens costs no more than its length.
    internal static Regex AtToken { get; } = new(AtPattern, RegexOptions.NonBacktracking);

    public static string GetEmojiStr(int emojiId) => $"#{emojiPre}{emojiId}#";

    public static bool GetEmojiStrInfo(string token, out int emojiId) => int.TryParse(Inside(token, emojiPre), out emojiId);

    public static string? GetEmojiDisplayStr(int emojiId) =>
        Data.Find<ChatEmojiDefine>(emojiId) is { } row ? LinkImageText.ConvertStringToUnicode(row.emojiKey) : null;

    /// <summary>The pages of the emoji panel, from 1.</summary>
    public static Dictionary<int, List<ChatEmojiDefine>> GetEmojiGroup() => Enumerable.Range(1, Data.Config.chatEmojiGroupNum)
        .ToDictionary(page => page, page => Data.All<ChatEmojiDefine>().Where(row => row.group == page).ToList());

    public static string GetAtStr(string name, long playerId) => $"#{AtPrefix}{name}|{playerId}#";

    public static bool GetAtStrInfo(string token, out string name, out long playerId)
    {
        var parts = Inside(token, AtPrefix).Split('|');
        var isMention = long.TryParse(parts.ElementAtOrDefault(1), out playerId);
        name = isMention ? parts[0] : "";
        return isMention;
    }

    /// <param name="name">Escaped already.</param>
    /// <param name="isAtPlayer">A mention of the reader is framed.</param>
    public static string GetAtDisplayStr(string name, bool isAtPlayer) =>
        $"<mark=#{AtTextColor}>@{name}</mark{(isAtPlayer ? $"#{AtBottomColor}" : "0")}>";

    /// <summary>A message as its writer typed it, from what was sent; null for a share or a marker, which nobody has typed.</summary>
    public static string? AsTyped(string text, ChatContentType type) => type switch
    {
        ChatContentType.KChatInfoText => text,
        ChatContentType.KChatSpecialText when !MarkerToken.IsMatch(text) => AsTyped(text),
        ChatContentType.KChatPureEmoticon when int.TryParse(text, out var emoji) => GetEmojiStr(emoji),
        _ => null,
    };

    /// <summary>A text as its writer saw it, from what was sent.</summary>
    public static string AsTyped(string text) => AtToken.Replace(text, token =>
        GetAtStrInfo(token.Value, out var name, out _) ? GetAtDisplayStrWithoutRichText(name) : "");

    public static string GetAtDisplayStrWithoutRichText(string name) => $"@{name}";

    private static string Inside(string token, string prefix) => token.Length > prefix.Length + 1 ? token[(prefix.Length + 1)..^1] : "";

    private static Color ColorOf(ColorEnumType type) => ColorHelper.Instance?.GetColor(type) ?? Color.White;
}
