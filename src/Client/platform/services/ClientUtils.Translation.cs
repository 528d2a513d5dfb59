namespace Client;

public static partial class ClientUtils
{
    /// <summary>Translates a label in place, unless it is gone or shows another text when the answer comes.</summary>
    public static void TranslatorSDK(LanguageText control) => GameHelper.GetTranslator().translateText(
        new TessivTranslationSource(control.BaseText),
        translations =>
        {
            var translation = translations.getByIndex(0);
            if (control.Exists() && !translation.isNull() && translation.getSourceText() == control.BaseText)
                control.text = translation.getText();
        },
        static (error, _) => GameHelper.TellNotTranslated(error));
}
