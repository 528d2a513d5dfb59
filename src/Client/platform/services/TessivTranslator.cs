/*
 * Sends texts to the SDK's translator for one fixed pair of languages. The constructor binds the
 * data center, game id and languages to an SDK object; each translate method then passes it the
 * sources with a new listener. That listener turns the SDK's answer into a TessivTranslationSet,
 * or into an error with the failed sources, for the caller's callbacks.
 */
namespace Client;

/// <summary>The platform's machine translation from one language into another. One of a request's two callbacks is called.</summary>
public sealed class TessivTranslator(ISdkObject? handle) : TessivObject(handle)
{
    internal const string Package = "com.tessiv.sdk.translate";

    /// <summary>The languages are constants of <see cref="TessivLanguage"/>.</summary>
    public TessivTranslator(string sourceLanguage, string targetLanguage) : this(SdkBridge.New(
        $"{Package}.TessivTranslator",
        EnumToObject(TessivSDK.shareInstance().getDataCenter().ToString(), "com.tessiv.sdk.TessivSDKConstant$TessivIDC"),
        TessivSDK.shareInstance().getGameId(),
        sourceLanguage,
        targetLanguage))
    {
    }

    public void translateText(
        TessivTranslationSource source, TessivTranslatorListener.Listener1? success, TessivTranslatorListener.Listener2? failure) =>
        mObject.Call("translateText", source.GetObject(), new TessivTranslatorListener(success, failure));

    /// <summary>
    /// The sources are converted to an SDK list in their given order of enumeration by ListToList,
    /// and one listener serves the whole batch, so the callbacks concern the request and not each
    /// text.
    /// </summary>
    public void translateTexts(
        List<TessivTranslationSource> sources, TessivTranslatorListener.Listener1? success, TessivTranslatorListener.Listener2? failure) =>
        mObject.Call("translateTexts", ListToList(sources), new TessivTranslatorListener(success, failure));

    public void translateNamedTexts(
        List<TessivTranslationNamedSource> sources,
        TessivTranslatorListener.Listener1? success,
        TessivTranslatorListener.Listener2? failure) =>
        mObject.Call("translateNamedTexts", ListToList(sources), new TessivTranslatorListener(success, failure));

    /// <summary>Brings the answer to the main thread.</summary>
    public sealed class TessivTranslatorListener(TessivTranslatorListener.Listener1? success, TessivTranslatorListener.Listener2? failure)
        : SdkListener($"{Package}.TessivTranslatorListener", ("onTranslated", success), ("onFailed", failure))
    {
        public delegate void Listener1(TessivTranslationSet translations);

        public delegate void Listener2(TessivException error, List<TessivTranslationSource> failedSources);

        // The SDK's list is read on the thread that brings it.
        public override void Receive(string method, params object?[] arguments)
        {
            // Only a failure carries a list that must be unpacked. Its second argument is replaced
            // by managed wrappers to match Listener2, while the error in the first passes on
            // unchanged; other methods go to the base as they came.
            if (method == "onFailed")
            {
                var sources = Elements((ISdkObject?)arguments[1]).Select(source => new TessivTranslationSource(source));
                // ToList does the reading now. Select alone is lazy and would touch the SDK's list
                // only when the callback enumerates it, on the main thread.
                arguments = [arguments[0], sources.ToList()];
            }

            base.Receive(method, arguments);
        }
    }
}
