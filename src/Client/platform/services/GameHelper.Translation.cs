namespace Client;

public static partial class GameHelper
{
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
