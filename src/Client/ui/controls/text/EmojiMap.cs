using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Client;

/// <summary>
/// Translates between the sequence form of a text, which holds real emoji, and its code form, in which every configured emoji is one
/// private-use character. Codes never leave the client.
/// </summary>
public class EmojiMap : EmojiParser
{
    public const int EMOJI_SEQ_START = 0xE030;

    /// <summary>The em quad, which keeps an emoji's place in laid-out text.</summary>
    public const char EMJSPACE = '\u2001';

    public const string DEFAULT_EMOJI = "❓";

    private const char FirstCode = '\uE000';
    private const char LastCode = '\uF8FF';

    private static readonly Dictionary<string, int> s_emoji2code = [];
    private static readonly Dictionary<int, string> s_code2emoji = [];
    private static int s_emojiSeq = EMOJI_SEQ_START;

    private string m_strTransText = "";

    /// <summary>Set once the emoji table has been asked for.</summary>
    public static bool IsInit { get; set; }

    /// <summary>Gives a new key the next code. None is given beyond the private use area, where codes are real characters.</summary>
    public static void AddEmojiKey(string key)
    {
        if (s_emojiSeq <= LastCode && s_emoji2code.TryAdd(key, s_emojiSeq))
            s_code2emoji[s_emojiSeq++] = key;
    }

    public static void ClearEmojiKey()
    {
        s_emoji2code.Clear();
        s_code2emoji.Clear();
        s_emojiSeq = EMOJI_SEQ_START;
    }

    /// <summary>The sequence form of a text.</summary>
    public static string InvTranslate(string? text)
    {
        var result = new StringBuilder();
        foreach (var unit in text ?? "")
        {
            if (s_code2emoji.TryGetValue(unit, out var key))
                result.Append(key);
            else
                result.Append(unit);
        }

        return result.ToString();
    }

    [return: NotNullIfNotNull(nameof(text))]
    public static string? ReplaceEmojiToSpace(string? text)
    {
        if (text == null || !text.AsSpan().ContainsAnyInRange(FirstCode, LastCode))
            return text;
        return string.Create(text.Length, text, static (result, text) =>
        {
            for (var i = 0; i < result.Length; i++)
                result[i] = IsEmoji(text[i]) ? EMJSPACE : text[i];
        });
    }

    public static bool IsEmoji(char character) => character is >= FirstCode and <= LastCode;

    public static string GetEmojiKeyOfCode(int code, out bool isRegistered)
    {
        isRegistered = s_code2emoji.TryGetValue(code, out var key);
        return key ?? DEFAULT_EMOJI;
    }

    /// <summary>The code form of a text. Emoji that are not registered vanish; other characters of several units become a space.</summary>
    public string Translate(string text)
    {
        try
        {
            Parse(text);
        }
        catch (ArgumentException error)
        {
            Log.Error($"Translate Emoji Exception,msg:{error.Message},stack trace:{error.StackTrace}");
            return m_strTransText = text;
        }

        var result = new StringBuilder(text.Length);
        var codes = s_emoji2code.GetAlternateLookup<ReadOnlySpan<char>>();
        foreach (var node in GetCharacterList())
        {
            if (!node.isEmoji)
                result.Append(node.charLength > 1 ? ' ' : text[node.startIndex]);
            else if (codes.TryGetValue(text.AsSpan(node.startIndex, node.charLength), out var code))
                result.Append((char)code);
        }

        return m_strTransText = result.ToString();
    }

    /// <summary>The key of the code at this index of the last translated text, if one stands there.</summary>
    public string? GetEmojiKeyOfIndex(int index) =>
        (uint)index < m_strTransText.Length ? s_code2emoji.GetValueOrDefault(m_strTransText[index]) : null;

    public void SetTranslatedText(string text) => m_strTransText = text;
}
