using System.Globalization;

namespace Engine;

/// <summary>One key as it is written, <c>time: value [ease]</c>, before anyone knows what kind of value it holds.</summary>
internal readonly record struct KeyText(float Time, string Value, Ease Ease)
{
    private const StringSplitOptions Tidy = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;

    /// <summary>Reads keys with commas between them; a lone value is one key at time 0.</summary>
    public static KeyText[] ParseAll(string text)
    {
        var keys = Array.ConvertAll(text.Split(',', Tidy), Parse);
        if (keys.Length == 0)
            throw new FormatException("There are no keys.");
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

    public static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : throw new FormatException($"'{text}' is not a number.");

    private static KeyText Parse(string text)
    {
        var colon = text.IndexOf(':');
        var time = colon < 0 ? 0 : Number(text[..colon]);
        var words = Words(text[(colon + 1)..]);
        if (words.Length == 0)
            throw new FormatException($"The key '{text}' has no value.");

        var last = words[^1];
        if (words.Length > 1 && char.IsLetter(last[0]) && Enum.TryParse<Ease>(last, ignoreCase: true, out var ease))
            return new KeyText(time, string.Join(' ', words[..^1]), ease);
        return new KeyText(time, string.Join(' ', words), Ease.Linear);
    }
}
