namespace Client;

public static partial class GameHelper
{
    private const int NotTranslatedText = 750007, NotAvailableText = 1906010;

    /// <summary>Tells the player why a text stays as it is.</summary>
    public static void TellNotTranslated(TessivException error) => Tip.CreateTip(
        error.getCode() == TessivSDKConstant.ErrorCode.NotAvailable ? NotAvailableText : NotTranslatedText, Tip.TipStyle.Middle).Show();

    /// <summary>A translator from any language into the game's.</summary>
    public static TessivTranslator GetTranslator() => new(TessivLanguage.auto, (SystemLanguage)LanguageUtils.GetLanguage() switch
    {
        SystemLanguage.Chinese or SystemLanguage.ChineseSimplified => TessivLanguage.Zh_CN,
        SystemLanguage.ChineseTraditional => TessivLanguage.Zh_TW,
        SystemLanguage.English => TessivLanguage.En,
        SystemLanguage.German => TessivLanguage.De,
        SystemLanguage.Indonesian => TessivLanguage.Id,
        SystemLanguage.Japanese => TessivLanguage.Ja,
        SystemLanguage.Korean => TessivLanguage.Ko,
        SystemLanguage.Turkish => TessivLanguage.Tr,
        _ => TessivLanguage.Ar,
    });
}
