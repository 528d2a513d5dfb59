using System.Text.RegularExpressions;
using Client;
using Tables;

namespace Launcher;

/// <summary>Finds the texts of another language by pieces of the English ones, so that every road can be played in it.</summary>
internal sealed partial class Wording
{
    /// <summary>Shorter pieces between placeholders stand in too many texts.</summary>
    private const int TellingLength = 4;

    private readonly Dictionary<(string Text, bool AsWhole), Regex?> _known = [];
    private readonly (string English, string[] Pieces, string Other)[] _texts;

    private Wording(int language)
    {
        var folder = ContentFolder.Find();
        var others = TextsIn(language).ToDictionary(text => text.id, text => text.SplitValue);
        _texts =
        [
            .. from text in TextsIn((int)SystemLanguage.English)
               from reading in ReadingsOf(text.SplitValue)
               select (reading, PiecesOf(reading), others[text.id]),
        ];

        IEnumerable<LanguageSplitDefine> TextsIn(int number) =>
            new TableSet(folder, (SystemLanguage)number).All<LanguageSplitDefine>();
    }

    public static void Use(int language)
    {
        if (language == (int)SystemLanguage.English)
            return;

        ScriptWording.Translate = new Wording(language).Find;
        ScriptWording.HasDecimalComma = LanguageCultures.Of(language).NumberFormat.NumberDecimalSeparator == ",";
    }

    // "Visit {0:a village|# villages}" is "Visit a village" or "Visit {#} villages".
    private static IEnumerable<string> ReadingsOf(string english) => Enumerable.Range(0, 2)
        .Select(form => CountForms().Replace(english, forms => forms.Groups["form"].Captures[form].Value.Replace("#", "{#}")))
        .Distinct();

    private static string[] PiecesOf(string text) =>
        [.. Placeholder().Split(text).Select(piece => piece.Trim()).Where(piece => piece.Length >= TellingLength)];

    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex Placeholder();

    [GeneratedRegex(@"\{\w+:(?:(?<form>[^{}|]*)[|}]){2}")]
    private static partial Regex CountForms();

    [GeneratedRegex("[0-9][0-9.,]*")]
    private static partial Regex Number();

    [GeneratedRegex("[.,]")]
    private static partial Regex Separator();

    private Regex? Find(string text, bool asWhole)
    {
        if (!_known.TryGetValue((text, asWhole), out var pattern))
        {
            var outline = Outline(text);
            var meant = Array.FindAll(_texts, known => asWhole ? Outline(known.English) == outline : Outline(known.English).Contains(outline));

            // Words may fill placeholders too. Shorter texts would be found in most of them, so this is only the second choice.
            if (meant.Length == 0 && !asWhole)
                meant = Array.FindAll(_texts, known => known.Pieces.Length > 0 && known.English.Contains('{')
                    && Array.TrueForAll(known.Pieces, text.Contains));

            var readings = string.Join('|', meant.Select(known => PatternOf(known.Other)).Distinct());
            var numbers = string.Concat(Number().Matches(text).Select(number => PatternOf(number, asWhole)));
            pattern = meant.Length == 0 ? null : new Regex(asWhole ? $@"\A{numbers}(?:{readings})\z" : $"{numbers}(?:{readings})");
            _known[(text, asWhole)] = pattern;
        }

        return pattern;
    }

    // Numbers fill most placeholders.
    private static string Outline(string text) => Number().Replace(Placeholder().Replace(text, "#"), "#");

    // "50" as a whole label is not "2,500".
    private static string PatternOf(Match number, bool asWhole)
    {
        var digits = Separator().Replace(number.Value.TrimEnd('.', ','), "[.,]");
        return asWhole ? $"(?=.*(?<![0-9][.,]?){digits}(?![0-9]))" : $"(?=.*{digits})";
    }

    private static string PatternOf(string text) => string.Join(".*?", Placeholder().Split(text).Select(Regex.Escape));
}
