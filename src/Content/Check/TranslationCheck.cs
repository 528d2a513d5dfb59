namespace Content;

/// <summary>English texts that a language lacks. A language counts once it has any texts of its own.</summary>
internal sealed class TranslationCheck : ICheck
{
    public string Kind => "translation";

    public IEnumerable<Mention> FindMissing(Sources sources) =>
        from language in sources.Texts.Translations
        from english in sources.Texts.English
        where TextSource.HasWords(english.Value.Text) && !language.Value.ContainsKey(english.Key)
        select new Mention($"{language.Key}:{english.Key}", english.Value.Place);
}
