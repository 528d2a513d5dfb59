using System.Globalization;
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>A text and the line that gives it.</summary>
public sealed record SourceText(SourcePlace Place, string Text);

/// <summary>The texts of all languages, read from the lines "id text" of "assets/texts/language/feature.txt".</summary>
public sealed partial class TextSource
{
    public const string Folder = "assets/texts";
    private const string RightToLeftMark = "\u200F";

    private readonly Dictionary<string, Dictionary<int, SourceText>> _languages =
        TableNames.TextSuffixes.ToDictionary(suffix => suffix, _ => new Dictionary<int, SourceText>(), StringComparer.OrdinalIgnoreCase);

    private TextSource()
    {
    }

    /// <summary>Every id has an English text; the other languages fall back to it.</summary>
    public IReadOnlyDictionary<int, SourceText> English => _languages["EN"];

    /// <summary>The texts of each language that has any, English excepted, by the language's folder.</summary>
    public IEnumerable<KeyValuePair<string, IReadOnlyDictionary<int, SourceText>>> Translations =>
        from language in _languages
        where language.Key != "EN" && language.Value.Count > 0
        select KeyValuePair.Create(language.Key.ToLowerInvariant(), (IReadOnlyDictionary<int, SourceText>)language.Value);

    /// <summary>Whether there is anything to translate: a letter outside of placeholders and tags.</summary>
    public static bool HasWords(string text) => PlaceholderOrTag().Replace(text, "").Any(char.IsLetter);

    public static TextSource Read(Workspace workspace)
    {
        var source = new TextSource();
        foreach (var file in workspace.Files(Folder, "*.txt"))
            source.ReadFile(file);
        foreach (var (id, text) in source._languages.Values.SelectMany(texts => texts))
            source.VerifyAgainstEnglish(id, text);
        return source;
    }

    /// <summary>The scrambled text table of the language with this suffix.</summary>
    public byte[] Compile(string suffix)
    {
        string[] Row(int id) => [id.ToString(CultureInfo.InvariantCulture), TextOf(suffix, id)];
        return TableFile.Write(KeyKind.OneColumn, 2, [.. English.Keys.Order().Select(Row)]);
    }

    /// <summary>An Arabic text runs from right to left even where a name in other letters fills the placeholder that it begins with.</summary>
    private string TextOf(string suffix, int id)
    {
        if (!_languages[suffix].TryGetValue(id, out var text))
            return English[id].Text;
        return suffix == "AR" && BeginsWithPlaceholder().IsMatch(text.Text) ? RightToLeftMark + text.Text : text.Text;
    }

    private void ReadFile(string file)
    {
        var language = Path.GetFileName(Path.GetDirectoryName(file))!;
        if (!_languages.TryGetValue(language, out var texts))
            throw new ContentException(file, 1, $"texts go into one of the folders {string.Join(' ', _languages.Keys).ToLowerInvariant()}");

        foreach (var (index, line) in SourceFile.ReadLines(file).Select(line => line.Trim(' ', '\t')).Index())
        {
            if (line.Length == 0 || line[0] == '#')
                continue;
            var place = new SourcePlace(file, index + 1);
            var parts = Line().Match(line);
            if (!parts.Success || !int.TryParse(parts.Groups["id"].Value, CultureInfo.InvariantCulture, out var id))
                throw place.Error("a line is an id, a space and the text");
            TextMarkup.Verify(place, parts.Groups["text"].Value);
            if (!texts.TryAdd(id, new SourceText(place, Unescape(place, parts.Groups["text"].Value))))
                throw place.Error($"the text {id} is already given at {texts[id].Place}");
        }
    }

    private void VerifyAgainstEnglish(int id, SourceText text)
    {
        if (!English.TryGetValue(id, out var english))
            throw text.Place.Error($"the text {id} has no English original");
        if (text.Text.Length == 0 && english.Text.Length > 0)
            throw text.Place.Error($"the text {id} is empty: translate it, or leave the line out");
        if (!MarkupOf(text).SequenceEqual(MarkupOf(english)))
            throw text.Place.Error($"the text {id} has other placeholders or tags than its original at {english.Place}");
    }

    private static IEnumerable<string> MarkupOf(SourceText text) =>
        Markup().Matches(text.Text).Select(match => CountForms().Replace(match.Value, "}")).Order(StringComparer.Ordinal);

    private static string Unescape(SourcePlace place, string text) => Escape().Replace(text, escape => escape.Value switch
    {
        @"\n" => "\n",
        @"\s" => " ",
        @"\\" => @"\",
        _ => throw place.Error($@"unknown escape {escape.Value}: there are \n, \s and \\"),
    });

    [GeneratedRegex(@"^(?<id>[0-9]+)(?:[ \t]+(?<text>.*))?$")]
    private static partial Regex Line();

    // Of a tag, only its kind must be the same.
    [GeneratedRegex(@"\{[^{}]*\}|</?[A-Za-z]+")]
    private static partial Regex Markup();

    // "{0:# day|# days}": each language has its own forms.
    [GeneratedRegex(@":[^{}]*\|[^{}]*\}")]
    private static partial Regex CountForms();

    [GeneratedRegex(@"\{[^{}|]*\}|</?[A-Za-z][^<>]*>")]
    private static partial Regex PlaceholderOrTag();

    [GeneratedRegex(@"^(?:<[^<>]*>|[^\p{L}{<])*\{")]
    private static partial Regex BeginsWithPlaceholder();

    [GeneratedRegex(@"\\.?")]
    private static partial Regex Escape();
}
