namespace Client;

public static partial class ClientUtils
{
    private const int NotTranslatedText = 1981014;

    /// <summary>Translates a label in place, unless it is gone or shows another text when the answer comes. A failure is told.</summary>
    public static void TranslatorSDK(LanguageText control) => GameHelper.GetTranslator().translateText(
        new TessivTranslationSource(control.BaseText),
        translations =>
        {
            var translation = translations.getByIndex(0);
            if (control.Exists() && !translation.isNull() && translation.getSourceText() == control.BaseText)
                control.text = translation.getText();
        },
        static (error, _) => TellNotTranslated(error));

    public static void TellNotTranslated(TessivException error)
    {
        CoreUtils.logService?.Info(error.ToString());
        Tip.CreateTip(NotTranslatedText, Tip.TipStyle.Middle).Show();
    }
}
