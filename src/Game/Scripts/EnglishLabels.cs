using System.Text.RegularExpressions;
using Tables;

namespace Launcher;

/// <summary>
/// Reads the labels of a run in another language as the English that scripts name them by. A text can have several originals.
/// Amounts that a language shortens in its own way stay as they are.
/// </summary>
internal sealed partial class EnglishLabels
{
    private const int MostOriginals = 12, DeepestArgument = 2;

    private readonly ILookup<string, string> _whole;
    private readonly (Regex Pattern, string Original)[] _formatted;
    private readonly Dictionary<(string Text, int Depth), string[]> _read = [];

    private EnglishLabels(string contentFolder, SystemLanguage language)
    {
        var (english, other) = (new TableSet(contentFolder), new TableSet(contentFolder, language));
        var pairs = english.All<LanguageSplitDefine>()
            .Select(row => (Original: row.SplitValue, Text: other.Get<LanguageSplitDefine>(row.id).SplitValue)).Distinct().ToArray();
        _whole = pairs.ToLookup(pair => pair.Text, pair => pair.Original);
        _formatted = [.. pairs.Where(pair => Placeholder().Replace(pair.Text, "").Length > 0 && Placeholder().IsMatch(pair.Text))
            .Select(pair => (PatternOf(pair.Text), pair.Original))];
    }

    /// <summary>Lets the scripts of this run find and expect labels by their English texts.</summary>
    public static void Use(string contentFolder, SystemLanguage language)
    {
        if (TableNames.TextSuffix((int)language) != TableNames.TextSuffix((int)SystemLanguage.English))
            LoosePath.Wordings = new EnglishLabels(contentFolder, language).Read;
    }

    private static Regex PatternOf(string text)
    {
        var (pattern, end, seen) = ("^", 0, new HashSet<string>());
        foreach (Match match in Placeholder().Matches(text))
        {
            var name = match.Groups[1].Value;
            pattern += Regex.Escape(text[end..match.Index]) + (seen.Add(name) ? $"(?<a{name}>.+?)" : $@"\k<a{name}>");
            end = match.Index + match.Length;
        }

        return new Regex($"{pattern}{Regex.Escape(text[end..])}$", RegexOptions.Singleline | RegexOptions.CultureInvariant);
    }

    [GeneratedRegex(@"\{([0-9]+)[^}]*\}")]
    private static partial Regex Placeholder();

    private IEnumerable<string> Read(string text) => Read(text, depth: 0);

    private string[] Read(string text, int depth)
    {
        if (text.Length == 0 || depth > DeepestArgument)
            return [];
        if (_read.TryGetValue((text, depth), out var known))
            return known;

        var formatted = _formatted.Select(row => (Match: row.Pattern.Match(text), row.Original)).Where(row => row.Match.Success)
            .SelectMany(row => Fill(row.Original, row.Match, depth));
        return _read[(text, depth)] = [.. _whole[text].Concat(formatted).Distinct().Take(MostOriginals)];
    }

    /// <summary>The original with the text's arguments, as they stand and as they read in English.</summary>
    private IEnumerable<string> Fill(string original, Match match, int depth)
    {
        string FillWith(Func<string, string> wording) =>
            Placeholder().Replace(original, place => wording(match.Groups[$"a{place.Groups[1].Value}"].Value));

        return [FillWith(argument => Read(argument, depth + 1).FirstOrDefault(argument)), FillWith(argument => argument)];
    }
}
