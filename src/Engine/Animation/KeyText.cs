using System.Globalization;

namespace Engine;

/// <summary>One key as it is written, <c>time: value [ease]</c>, before anyone knows what kind of value it holds.</summary>
internal readonly record struct KeyText(float Time, string Value, Ease Ease)
{
    private const StringSplitOptions Tidy = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;

    /// <summary>Reads keys with commas between them; a lone value is one key at time 0.</summary>
    public static KeyText[] ParseAll(string text)
    {
        var keys = new KeyText[text.AsSpan().Count(',') + 1];
        var count = 0;
        for (var rest = text.AsSpan(); !rest.IsEmpty;)
        {
            var comma = rest.IndexOf(',') is >= 0 and var index ? index : rest.Length;
            if (rest[..comma].Trim() is { IsEmpty: false } key)
                keys[count++] = Parse(key);
            rest = rest[Math.Min(comma + 1, rest.Length)..];
        }

        if (count == 0)
            throw new FormatException("There are no keys.");
        Array.Resize(ref keys, count);
        for (var i = 1; i < keys.Length; i++)
        {
            if (keys[i].Time <= keys[i - 1].Time)
                throw new FormatException($"The times of the keys must rise: '{text}'.");
        }
        return keys;
    }

    /// <summary>The last key that is not after a time, or the first key.</summary>
    public static int IndexAt(KeyText[] keys, float time)
    {
        var index = keys.Length - 1;
        while (index > 0 && keys[index].Time > time)
            index--;
        return index;
    }

    public static string[] Words(string text) => text.Split([' ', '\t'], Tidy);

    public static float Number(ReadOnlySpan<char> text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : throw new FormatException($"'{text}' is not a number.");

    private static KeyText Parse(ReadOnlySpan<char> text)
    {
        var colon = text.IndexOf(':');
        var time = colon < 0 ? 0 : Number(text[..colon]);
        var value = text[(colon + 1)..].Trim();
        if (value.IsEmpty)
            throw new FormatException($"The key '{text}' has no value.");

        var gap = value.LastIndexOfAny(' ', '\t');
        if (gap < 0 || !char.IsLetter(value[gap + 1]) || !Enum.TryParse<Ease>(value[(gap + 1)..], ignoreCase: true, out var ease))
            return new KeyText(time, Joined(value), Ease.Linear);
        return new KeyText(time, Joined(value[..gap]), ease);
    }

    /// <summary>The words with one space between them.</summary>
    private static string Joined(ReadOnlySpan<char> text) =>
        text.IndexOf('\t') < 0 && text.IndexOf("  ") < 0 ? text.Trim().ToString() : string.Join(' ', Words(text.ToString()));
}
