using System.Text;

namespace Engine;

/// <summary>The styles, named colours and named values of all style files.</summary>
public sealed class StyleSheet
{
    private const int DeepestAlias = 16;

    private readonly Dictionary<string, MarkupElement> _styles = [];
    private readonly Dictionary<string, MarkupAttribute> _palette = [];
    private readonly Dictionary<string, MarkupAttribute> _values = [];

    internal StyleSheet(IEnumerable<MarkupElement> files)
    {
        foreach (var definition in files.SelectMany(file => file.Children))
        {
            if (definition.Tag is "palette" or "values")
                definition.Attributes.ForEach(entry => Define(definition.Tag == "palette" ? _palette : _values, entry));
            else
                TemplateFiles.Define(_styles, definition.Require("name"), definition);
        }
    }

    public static StyleSheet Current => TemplateLibrary.Current.Styles;

    /// <summary>Reads a colour as templates write it, so that code can use the palette too.</summary>
    /// <exception cref="FormatException">The text is no colour.</exception>
    public Color ReadColor(string text) => ReadColor(text, 0);

    /// <summary>For the content check: named colours and numbers that are none. Else their users would be blamed.</summary>
    internal List<string> FindFaults()
    {
        var faults = new List<string>();
        foreach (var entry in _palette.Values)
            Try(entry, text => ReadColor(text));
        foreach (var entry in _values.Values)
            Try(entry, ReadValue);
        return faults;

        void Try(MarkupAttribute entry, Action<string> read)
        {
            try
            {
                read(entry.Value);
            }
            catch (FormatException fault)
            {
                faults.Add(entry.Error($"{entry.Name}: {fault.Message}").Message);
            }
        }
    }

    internal MarkupElement? FindStyle(string name) => _styles.GetValueOrDefault(name);

    /// <summary>Replaces each <c>$name</c> of a value or a palette colour; any other dollar sign is text.</summary>
    internal string Substitute(string text, int depth = 0)
    {
        if (!text.Contains('$') || depth > DeepestAlias)
            return text;

        var pieces = text.Split('$');
        var result = new StringBuilder(pieces[0]);
        foreach (var piece in pieces.Skip(1))
        {
            var name = piece[..piece.TakeWhile(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_').Count()];
            if (_values.TryGetValue(name, out var value))
                result.Append(Substitute(value.Value, depth + 1));
            else
                result.Append(_palette.ContainsKey(name) ? ReadColor(name).ToString() : "$" + name);

            result.Append(piece.AsSpan(name.Length));
        }

        return result.ToString();
    }

    /// <summary>A value may be any text, but one that begins as a number must be numbers or a curve.</summary>
    private static void ReadValue(string text)
    {
        if (text.Contains(':'))
            Curve.Parse(text);
        else if (char.IsAsciiDigit(text.TrimStart('-').FirstOrDefault()))
            TextValues.Numbers(text);
    }

    private static void Define(Dictionary<string, MarkupAttribute> entries, MarkupAttribute entry)
    {
        if (!entries.TryAdd(entry.Name, entry))
            throw entry.Error($"\"{entry.Name}\" is already defined at {entries[entry.Name].File}({entries[entry.Name].Line}).");
    }

    private Color ReadColor(string text, int depth)
    {
        var words = TemplateFiles.Words(text);
        if (words is [_, .., [.. var percent, '%']])
        {
            var color = ReadColor(string.Join(' ', words[..^1]), depth);
            return color.WithAlpha(color.A * TextValues.Number(percent) / 100);
        }

        if (words is [var name] && depth < DeepestAlias && _palette.TryGetValue(name, out var entry))
            return ReadColor(entry.Value, depth + 1);
        if (words is [var word])
            return Color.Parse(word);

        return TextValues.Numbers(text) switch
        {
            [var r, var g, var b] => new Color(r, g, b),
            [var r, var g, var b, var a] => new Color(r, g, b, a),
            _ => throw new FormatException($"\"{text}\" is no colour."),
        };
    }
}
