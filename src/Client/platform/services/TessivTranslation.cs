/*
 * Wraps the SDK's objects for translation requests and their answers. Sources go into a
 * TessivTranslator call, and the answer is a TessivTranslationSet, from which single translations
 * are taken by index or name. The getters ask the SDK object on each call; nothing is cached here.
 */
namespace Client;

/// <summary>A text to translate.</summary>
public sealed class TessivTranslationSource(ISdkObject? handle) : TessivObject(handle)
{
    /// <summary>
    /// Creates a new SDK object for the text, while the primary constructor wraps one that exists,
    /// such as a failed source the translator hands back.
    /// </summary>
    public TessivTranslationSource(string text) : this(SdkBridge.New($"{TessivTranslator.Package}.TessivTranslationSource", text))
    {
    }

    public string getText() => CallText("getText");
}

/// <summary>A text to translate whose translation is found by a name.</summary>
public sealed class TessivTranslationNamedSource(ISdkObject? handle) : TessivObject(handle)
{
    public TessivTranslationNamedSource(string name, string text)
        : this(SdkBridge.New($"{TessivTranslator.Package}.TessivTranslationNamedSource", name, text))
    {
    }

    public string getText() => CallText("getText");

    public string getName() => CallText("getName");
}

/// <summary>The translations of one request. One that is not there comes without a handle.</summary>
public sealed class TessivTranslationSet(ISdkObject? handle) : TessivObject(handle)
{
    /// <summary>
    /// The wrapper itself is never null, so a caller tests isNull() before reading the text, as
    /// ClientUtils.TranslatorSDK does.
    /// </summary>
    public TessivTranslation getByIndex(int index) => new(CallObject("getByIndex", index));

    public TessivTranslation getByName(string name) => new(CallObject("getByName", name));

    public int getType() => ObjectToEnum(CallObject("getType"));
}

/// <summary>One translated text.</summary>
public sealed class TessivTranslation(ISdkObject? handle) : TessivObject(handle)
{
    public string getText() => CallText("getText");

    public string getLanguage() => CallText("getLanguage");

    public string getSourceLanguage() => CallText("getSourceLanguage");

    public string getSourceText() => CallText("getSourceText");

    public override string ToString() =>
        $"TessivTranslation:source {getSourceLanguage()} target:{getLanguage()} sourceText:{getSourceText()} targetText:{getText()}";
}
