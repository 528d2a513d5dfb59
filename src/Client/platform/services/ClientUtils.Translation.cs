namespace Client;

public static partial class ClientUtils
{
    private const int NotTranslatedText = 750007, NotAvailableText = 1906010;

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

    /// <summary>Tells the player why a text stays as it is.</summary>
    public static void TellNotTranslated(TessivException error)
    {
        Log.Info(error.ToString());
        var isOffered = error.getCode() != TessivSDKConstant.ErrorCode.NotAvailable;
        Tip.CreateTip(isOffered ? NotTranslatedText : NotAvailableText, Tip.TipStyle.Middle).Show();
    }
}
