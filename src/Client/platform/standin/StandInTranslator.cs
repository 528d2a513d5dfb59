/*
 * Answers translation requests from the texts in the switches, found by target language and then
 * by source text. The three public methods differ only in the list they pass and the kind of set
 * they name; all go through Answer. It runs the lookups inside Serve, then gives the listener
 * either the finished set or the error along with the sources.
 */
namespace Client;

/// <summary>A text to translate, with or without a name.</summary>
internal sealed record SdkTranslationSource(string? Name, string Text) : ISdkObject;

/// <summary>There is no machine translation in the process: what the switches do not translate is not available.</summary>
internal sealed class StandInTranslator(StandInSdk sdk, string sourceLanguage, string targetLanguage) : ISdkObject
{
    private enum SetType
    {
        Indexed,
        Named,
    }

    public void TranslateText(SdkTranslationSource source, SdkListener listener) => Answer([source], SetType.Indexed, listener);

    public void TranslateTexts(SdkList sources, SdkListener listener) => Answer(sources, SetType.Indexed, listener);

    public void TranslateNamedTexts(SdkList sources, SdkListener listener) => Answer(sources, SetType.Named, listener);

    private void Answer(SdkList sources, SetType type, SdkListener listener)
    {
        // The spread looks up all texts while the callback runs, so one refusal leaves no set:
        // with two of three texts known, none of the three is delivered.
        var (error, set) = sdk.Serve(SdkRequest.Translate, () =>
            new TranslationSet(SdkConstant.Of(type), [.. sources.Cast<SdkTranslationSource>().Select(Translate)]));
        if (error != null)
            listener.Receive("onFailed", error, sources);
        else
            listener.Receive("onTranslated", set);
    }

    /// <summary>
    /// An empty string in the switches counts as a translation; only a missing or null entry is
    /// refused.
    /// </summary>
    private Translation Translate(SdkTranslationSource source) =>
        sdk.Switches.Translations.GetValueOrDefault(targetLanguage)?.GetValueOrDefault(source.Text) is { } text
            ? new Translation(source.Name, text, targetLanguage, sourceLanguage, source.Text)
            : throw new SdkRefusal(SdkError.NotAvailable);

    private sealed record Translation(string? Name, string Text, string Language, string SourceLanguage, string SourceText) : ISdkObject;

    private sealed record TranslationSet(SdkConstant Type, List<Translation> Members) : ISdkObject
    {
        /// <summary>
        /// Null for an index outside the set, negative ones included.
        /// </summary>
        public Translation? GetByIndex(int index) => Members.ElementAtOrDefault(index);

        /// <summary>
        /// The first member of that name, or null.
        /// </summary>
        public Translation? GetByName(string name) => Members.Find(member => member.Name == name);
    }
}
