namespace Engine.Typography;

/// <summary>Reads code points from text that may hold unpaired surrogates.</summary>
internal static class Utf16
{
    /// <summary>The code point that begins at the index; the replacement character for half a pair.</summary>
    public static int CodePointAt(ReadOnlySpan<char> text, int index)
    {
        if (!char.IsSurrogate(text[index]))
            return text[index];
        System.Text.Rune.DecodeFromUtf16(text[index..], out var rune, out _);
        return rune.Value;
    }
}
