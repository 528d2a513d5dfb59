using System.Globalization;
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Text ids without an English text.</summary>
internal sealed partial class TextCheck : ICheck
{
    public string Kind => "text";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        return sources.InCode(NumberBesideTextWord())
            .Concat(sources.InTemplates(LanguageId()))
            .Concat(sources.Named<TextAttribute>().Select(text => text.Entry))
            .Where(id => !int.TryParse(id.Name.Replace("{i}", "2"), CultureInfo.InvariantCulture, out var number)
                || !sources.Texts.English.ContainsKey(number));
    }

    // Six or seven digits on a line that speaks of a text, tip or alert. An amount is told apart by its separators: 100_000.
    [GeneratedRegex(@"(?<![\w.#""]|[-+*/%<>] )(?<name>[1-9][0-9]{5,6})(?![\w.""]| [-+*/%])"
        + @"(?:(?<=(?:Text|Tip|Alert|[lL]anguageId).*)|(?=.*Text))")]
    private static partial Regex NumberBesideTextWord();

    // An id may end in the number of a repeated element; every such row has a second one.
    [GeneratedRegex(@"languageId=""(?<name>[1-9][0-9]*(\{i\})?)""", RegexOptions.IgnoreCase)]
    private static partial Regex LanguageId();
}
