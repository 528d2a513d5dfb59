using System.Globalization;
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Text ids without an English text.</summary>
internal sealed partial class TextCheck : ICheck
{
    /// <summary>Columns of text ids whose names do not begin with "l_".</summary>
    private static readonly (string Table, string Columns)[] s_idColumns =
    [
        ("CityArrowtowerBuilding", "des"),
        ("Config", "rareLanguage allianceRandomManifesto expeditionVictoryBubble marchnote1 marchnote2"),
        ("HeroTalentGainTree", "nameID descID"),
        ("NormalStatus", "group_nameid group_desid"),
        ("NormalStatusSeries", "nameID"),
        ("Science", "name desc I_function I_buffDesID"),
        ("Troop", "name desc"),
    ];

    /// <summary>The same for columns in which the id is followed by its arguments.</summary>
    private static readonly (string Table, string Columns)[] s_formatColumns =
        [("BuffType", "title desc"), ("Item", "name description"), ("NormalStatus", "introduction tipName")];

    public string Kind => "text";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var lists = sources.InCells((_, column) => IsMarked(column) && !HasArguments(column))
            .Concat(s_idColumns.SelectMany(chosen => sources.InCells(chosen.Table, chosen.Columns)));
        var formats = sources.InCells((_, column) => IsMarked(column) && HasArguments(column))
            .Concat(s_formatColumns.SelectMany(chosen => sources.InCells(chosen.Table, chosen.Columns)));
        return sources.InCode(NumberBesideTextWord())
            .Concat(sources.InTemplates(LanguageId()))
            .Concat(lists.SelectMany(Sources.Entries))
            .Concat(formats.SelectMany(cell => Sources.Entries(cell).Take(1)))
            .Where(id => int.TryParse(id.Name.Replace("{i}", "2"), CultureInfo.InvariantCulture, out var number)
                && !sources.Texts.English.ContainsKey(number));
    }

    private static bool IsMarked(Column column) => column.Name.StartsWith("l_", StringComparison.Ordinal);

    // The bonus of an alliance's office is the one list of numbers that holds a text and its arguments.
    private static bool HasArguments(Column column) => column.Type == typeof(List<string>) || column.Name == "l_addDesID";

    // Six or seven digits on a line that speaks of a text, tip or alert. An amount is told apart by its separators: 100_000.
    [GeneratedRegex(@"(?<![\w.#""]|[-+*/%<>] )(?<name>[1-9][0-9]{5,6})(?![\w.""]| [-+*/%])"
        + @"(?:(?<=(?:Text|Tip|Alert|[lL]anguageId).*)|(?=.*Text))")]
    private static partial Regex NumberBesideTextWord();

    // An id may end in the number of a repeated element; every such row has a second one.
    [GeneratedRegex(@"languageId=""(?<name>[1-9][0-9]*(\{i\})?)""", RegexOptions.IgnoreCase)]
    private static partial Regex LanguageId();
}
