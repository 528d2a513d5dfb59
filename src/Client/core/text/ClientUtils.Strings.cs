using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Client;

// Cutting, cleaning and joining texts.
public static partial class ClientUtils
{
    private static readonly string[] s_formats = [.. Enumerable.Range(0, 11).Select(index => $"{{{index}}}")];

    /// <summary>The length of the UTF-8 sequence that begins at the index; 0 at the end or at a zero byte.</summary>
    public static int SubStringGetByteCount(byte[]? bytes, int index)
    {
        if (bytes == null || index >= bytes.Length)
            return 0;

        return bytes[index] switch
        {
            0 => 0,
            >= 0xC0 and <= 0xDF => 2,
            >= 0xE0 and <= 0xEF => 3,
            >= 0xF0 and <= 0xF7 => 4,
            _ => 1,
        };
    }

    /// <summary>The number of characters before the end or the first zero character.</summary>
    public static int SubStringGetTotalIndex(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        var count = 0;
        for (var offset = 0; SubStringGetByteCount(bytes, offset) is > 0 and var length; offset += length)
            count++;
        return count;
    }

    /// <summary>The byte offset of character <paramref name="n"/>, counted from 1.</summary>
    public static int SubStringGetTrueIndex(byte[] bytes, int n)
    {
        var offset = 0;
        for (var i = 1; i < n && offset < bytes.Length; i++)
            offset += SubStringGetByteCount(bytes, offset);
        return Math.Min(offset, bytes.Length);
    }

    public static int SubStringGetTrueIndex(string text, int n) => SubStringGetTrueIndex(Encoding.UTF8.GetBytes(text), n);

    /// <summary>Characters start to end, both included, counted from 1 or, if negative, from the back. End 0 is the end.</summary>
    public static string SubStringUTF8(string? text, int start, int end)
    {
        if (string.IsNullOrEmpty(text))
            return "";
        if (start < 0)
            start += SubStringGetTotalIndex(text) + 1;
        if (end < 0)
            end += SubStringGetTotalIndex(text) + 1;

        var bytes = Encoding.UTF8.GetBytes(text);
        var first = SubStringGetTrueIndex(bytes, start);
        var length = (end == 0 ? bytes.Length : SubStringGetTrueIndex(bytes, end + 1)) - first;
        return length < 0 ? "" : Encoding.UTF8.GetString(bytes, first, length);
    }

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(text))]
    public static string? ClearRichText(string? text) => text == null ? null : RichTextTag().Replace(text, "");

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(text))]
    public static string? ClearLinkImageRichText(string? text) => text == null ? null : LinkOrMarkTag().Replace(text, "");

    /// <summary>Removes all characters beyond the 16-bit range, private and unassigned ones, and dingbats.</summary>
    public static string FilterEmoji(string text) => UnwantedCharacter().Replace(text, "");

    /// <summary>For a text that is too long: its longest proper prefix of whole characters that fits into the UTF-8 bytes.</summary>
    public static string GetValidNameByLimitLength(string text, int maxBytes)
    {
        var length = 0;
        foreach (var character in text.EnumerateRunes())
        {
            maxBytes -= character.Utf8SequenceLength;
            if (maxBytes < 0 || length + character.Utf16SequenceLength >= text.Length)
                break;
            length += character.Utf16SequenceLength;
        }

        return text[..length];
    }

    /// <summary>Fills in "{0}" to "{10}" and leaves every other brace alone, so no text of a table can make it fail.</summary>
    public static string SafeFormat(string? text, IReadOnlyList<int>? values)
    {
        text ??= "";
        for (var i = 0; i < Math.Min(values?.Count ?? 0, s_formats.Length); i++)
            text = text.Replace(s_formats[i], values![i].ToString(Invariant));
        return text;
    }

    /// <summary>Each item followed by a blank.</summary>
    public static string ListToString<T>(IEnumerable<T> items) => string.Concat(items.Select(item => $"{item} "));

    /// <summary>Logs an object as JSON, for debugging.</summary>
    public static void Print(object? obj, string label = "")
    {
        if (obj != null)
            Log.Info($"{label}  {JsonSerializer.Serialize(obj, JsonUtil.Options)}");
    }

    [GeneratedRegex("<.?(color|b|i|size|href|mark|quad|material).*?>")]
    private static partial Regex RichTextTag();

    [GeneratedRegex("<.?(href|mark).*?>")]
    private static partial Regex LinkOrMarkTag();

    [GeneratedRegex(@"[\p{Cs}\p{Co}\p{Cn}\u2702-\u27B0]")]
    private static partial Regex UnwantedCharacter();
}
