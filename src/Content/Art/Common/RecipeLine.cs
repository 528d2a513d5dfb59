using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Content;

/// <summary>
/// A line of a recipe file: words and <c>key=value</c> settings, with double quotes around what has spaces. <c>//</c> starts a comment.
/// A line <c>[section key=value]</c> names the section of the lines below it and gives them default settings.
/// </summary>
public sealed partial class RecipeLine
{
    private readonly List<string> _words = [];
    private readonly Dictionary<string, string> _settings = [];
    private readonly HashSet<string> _inherited = [];
    private readonly RecipeLine? _header;

    private RecipeLine(SourcePlace place, string text, RecipeLine? header)
    {
        (Place, _header) = (place, header);
        Section = header?._words.FirstOrDefault() ?? "";
        IsIndented = char.IsWhiteSpace(text[0]);
        if (text.Count(letter => letter == '"') % 2 == 1)
            throw Error("a quotation mark is not closed");
        foreach (Match token in Token().Matches(text))
        {
            var (key, value) = (token.Groups["key"].Value, token.Groups["value"].Value);
            if (key.Length == 0)
                _words.Add(value);
            else if (!_settings.TryAdd(key, value))
                throw Error($"'{key}' is set twice");
        }

        foreach (var (key, value) in header?._settings ?? [])
        {
            if (_settings.TryAdd(key, value))
                _inherited.Add(key);
        }
    }

    public SourcePlace Place { get; }

    public string Section { get; }

    /// <summary>Indented lines are, by habit, parts of the line above.</summary>
    public bool IsIndented { get; }

    /// <summary>Everything that is no setting, in order.</summary>
    public IReadOnlyList<string> Words => _words;

    public IReadOnlyDictionary<string, string> Settings => _settings;

    /// <summary>The first word.</summary>
    public string Name => Word(0);

    /// <summary>The lines of all files at or below a path relative to the checkout.</summary>
    public static List<RecipeLine> Read(Workspace workspace, string path, string pattern = "*.txt") =>
        [.. workspace.Files(path, pattern).SelectMany(file => Parse(file, SourceFile.ReadText(file)))];

    public static List<RecipeLine> Parse(string file, string source)
    {
        var lines = new List<RecipeLine>();
        RecipeLine? header = null;
        foreach (var (index, raw) in source.Split('\n').Index())
        {
            var text = raw.Split("//")[0].TrimEnd();
            var place = new SourcePlace(file, index + 1);
            if (text is ['[', _, .., ']'])
                header = new RecipeLine(place, text[1..^1], null);
            else if (text is ['[', ..])
                throw place.Error("a section ends with ]");
            else if (text.Length > 0)
                lines.Add(new RecipeLine(place, text, header));
        }

        return lines;
    }

    /// <summary>Reads a number with a decimal point: a comma separates numbers.</summary>
    public static float ToNumber(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        && float.IsFinite(number) ? number : throw new FormatException($"'{text}' is no number");

    public string Word(int index) => index < _words.Count ? _words[index] : throw Error($"at least {index + 1} words are needed");

    /// <summary>Whether the line has this setting, or this word after its name.</summary>
    public bool Has(string key) => _settings.ContainsKey(key) || _words.LastIndexOf(key) > 0;

    /// <summary>A setting; one without a fallback must be there.</summary>
    public string Text(string key, string? fallback = null) => _settings.GetValueOrDefault(key) ?? fallback ?? throw Missing(key);

    public float Number(string key, float? fallback = null) => Value(key, fallback, ToNumber);

    /// <summary>A number above 0.</summary>
    public float Positive(string key, float? fallback = null) =>
        Number(key, fallback) is > 0 and var number ? number : throw GiverOf(key).Error($"'{key}' must be more than 0");

    public int Whole(string key, int? fallback = null) => Value(key, fallback, text =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"'{text}' is no whole number"));

    public SKColor Colour(string key, SKColor? fallback = null) => Value(key, fallback, Colours.Parse);

    /// <summary>A member of an enum; case and hyphens do not matter.</summary>
    public T Choice<T>(string key, T? fallback = null) where T : struct, Enum => Value(key, fallback, text =>
        Enum.TryParse<T>(text.Replace("-", ""), true, out var choice) && Enum.IsDefined(choice)
            ? choice
            : throw new FormatException($"'{text}' is none of {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}"));

    /// <summary>The items of a setting with commas; none if it is absent.</summary>
    public string[] List(string key) => Text(key, "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    public float[] Numbers(string key) => [.. List(key).Select(item => GiverOf(key).Convert(item, ToNumber))];

    /// <summary>The line that a mistake in a setting is told at: the section's, if that gave it.</summary>
    public RecipeLine GiverOf(string key) => _inherited.Contains(key) ? _header! : this;

    /// <summary>Reads a word or value with any parser; its <see cref="FormatException"/> becomes an error at this line.</summary>
    public T Convert<T>(string text, Func<string, T> parse)
    {
        try
        {
            return parse(text);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw Error(error.Message);
        }
    }

    /// <summary>Fails if the line has a setting that is not listed, so that a slip of the pen is seen.</summary>
    public void Allow(params IEnumerable<string> keys)
    {
        if (_settings.Keys.Except(keys).FirstOrDefault() is { } unknown)
            throw GiverOf(unknown).Error(keys.Any() ? $"'{unknown}' is none of {string.Join(", ", keys)}" : $"'{unknown}' does not belong here");
    }

    /// <summary>The same for words, of which the first ones have a meaning by their place.</summary>
    public void AllowWords(int first, params IEnumerable<string> others)
    {
        if (_words.Skip(first).Except(others).FirstOrDefault() is { } unknown)
            throw Error($"'{unknown}' does not belong here{string.Concat(others.Select(word => $", '{word}' would"))}");
    }

    public ContentException Error(string problem) => Place.Error(problem);

    private T Value<T>(string key, T? fallback, Func<string, T> parse) where T : struct =>
        _settings.TryGetValue(key, out var text) ? GiverOf(key).Convert(text, parse) : fallback ?? throw Missing(key);

    private ContentException Missing(string key) => Error($"'{key}' is missing");

    [GeneratedRegex("""(?:(?<key>[\w.-]+)=)?(?:"(?<value>[^"]*)"|(?<value>\S+))""")]
    private static partial Regex Token();
}
