/*
 * Lists every pair of a finished language and an English text that the language lacks, joining the
 * ids switched on in the LanguageSet table to the keys of the loaded translations.
 */
using System.Globalization;
using Tables;

namespace Content;

/// <summary>English texts that a finished language lacks. A language is finished once players are offered it.</summary>
internal sealed class TranslationCheck : ICheck
{
    public string Kind => "translation";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        // Ids become table suffixes here, since translations are keyed by suffix; letter case does
        // not matter.
        var finished = Offered(sources.Tables["LanguageSet"]).Select(TableNames.TextSuffix).ToHashSet(StringComparer.OrdinalIgnoreCase);
        return from language in sources.Texts.Translations
               where finished.Contains(language.Key)
               from english in sources.Texts.English
               where TextSource.HasWords(english.Value.Text) && !language.Value.ContainsKey(english.Key)
               select new Mention($"{language.Key}:{english.Key}", english.Value.Place);
    }

    /// <summary>
    /// The switch is tested before the ID is parsed, so only an offered row needs a numeric ID.
    /// </summary>
    private static IEnumerable<int> Offered(TableSource languages) =>
        from row in languages.Rows
        where row.Cells[languages.IndexOf(nameof(LanguageSetDefine.enumSwitch))] is not ("" or "0")
        select int.Parse(row.Cells[languages.IndexOf(nameof(LanguageSetDefine.ID))], CultureInfo.InvariantCulture);
}
