using System.Globalization;

namespace Engine.Typography;

/// <summary>The tags color, b, i, size, quad and material. Anything else between angle brackets is ordinary text.</summary>
public static class RichText
{
    /// <summary>What a quad tag leaves in the text: a blank of the size it asks for.</summary>
    internal const char ObjectMark = '\uFFFC';

    private const int LongestTag = 128;
    private const float LargestSize = 500;

    /// <summary>Makes what a player typed show as it stands: a word joiner after each "&lt;" keeps it from being a tag.</summary>
    public static string Escape(string? text) => text?.Replace("<", "<\u2060") ?? "";

    /// <summary>The units that are shown, each with the style, size and colour that the tags around it give.</summary>
    internal static ShapedUnit[] Parse(string text, TextStyle style, bool obeyTags)
    {
        var units = new ShapedUnit[text.Length];
        var count = 0;
        var open = obeyTags && text.Contains('<') ? new OpenTags() : null;
        for (var i = 0; i < text.Length; i++)
        {
            var unit = new ShapedUnit { Source = i, Character = text[i], Style = style };
            if (open != null)
            {
                open.ApplyTo(ref unit);
                var tag = TagAt(text, i);
                var isQuad = ReadQuad(tag, ref unit);
                if (isQuad || open.Read(tag))
                {
                    i += tag.Length + 1;
                    if (!isQuad)
                        continue;
                }
            }

            units[count++] = unit;
        }

        Array.Resize(ref units, count);
        return units;
    }

    private static ReadOnlySpan<char> TagAt(string text, int index)
    {
        if (text[index] != '<')
            return [];
        var rest = text.AsSpan(index + 1, Math.Min(LongestTag, text.Length - index - 1));
        var end = rest.IndexOfAny('>', '<', '\n');
        return end > 0 && rest[end] == '>' ? rest[..end] : [];
    }

    private static bool ReadQuad(ReadOnlySpan<char> tag, ref ShapedUnit unit)
    {
        tag = tag.TrimEnd('/');
        if (!tag.StartsWith("quad") || (tag.Length > 4 && !char.IsWhiteSpace(tag[4])))
            return false;

        unit.Character = ObjectMark;
        unit.Advance = 1;
        foreach (var range in tag.SplitAny(' ', '\u00A0'))
        {
            var attribute = tag[range];
            if (attribute.StartsWith("size=") && ReadSize(attribute[5..], out var size))
                unit.Size = size;
            else if (attribute.StartsWith("width=") && ReadSize(attribute[6..], out var width))
                unit.Advance = width;
        }

        return true;
    }

    private static bool ReadSize(ReadOnlySpan<char> value, out float size)
    {
        var isNumber = float.TryParse(value.Trim("\"'"), NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out size);
        size = Math.Min(size, LargestSize);
        return isNumber && size > 0;
    }

    /// <summary>The tags in force. One that is never closed holds to the end; a closing tag too many does nothing.</summary>
    private sealed class OpenTags
    {
        private readonly Stack<Color?> _colors = [];
        private readonly Stack<float> _sizes = [];
        private int _bold;
        private int _italic;

        public void ApplyTo(ref ShapedUnit unit)
        {
            unit.Style |= (_bold > 0 ? TextStyle.Bold : 0) | (_italic > 0 ? TextStyle.Italic : 0);
            _colors.TryPeek(out unit.Color);
            _sizes.TryPeek(out unit.Size);
        }

        public bool Read(ReadOnlySpan<char> tag)
        {
            if (tag.IsEmpty)
                return false;

            var equals = tag.IndexOf('=');
            var value = equals < 0 ? [] : tag[(equals + 1)..].Trim("\"' \u00A0");
            Span<char> name = stackalloc char[equals < 0 ? tag.Length : equals + 1];
            tag[..name.Length].ToLowerInvariant(name);
            switch (name)
            {
                case "b":
                    _bold++;
                    return true;
                case "/b":
                    _bold = Math.Max(0, _bold - 1);
                    return true;
                case "i":
                    _italic++;
                    return true;
                case "/i":
                    _italic = Math.Max(0, _italic - 1);
                    return true;
                case "color=":
                    _colors.Push(Color.TryParse(value, out var color) ? color : null);
                    return true;
                case "/color":
                    _colors.TryPop(out _);
                    return true;
                case "size=":
                    _sizes.Push(ReadSize(value, out var size) ? size : 0);
                    return true;
                case "/size":
                    _sizes.TryPop(out _);
                    return true;
                default:
                    // A label has one material, so these tags only have to vanish.
                    return name is "material=" or "/material";
            }
        }
    }
}
