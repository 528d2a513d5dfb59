namespace Tables;

/// <summary>The names of tables and of their files.</summary>
public static class TableNames
{
    /// <summary>The folder of the table files inside the content folder.</summary>
    public const string Folder = "Config/Bin/";

    private const string EnglishSuffix = "EN";

    /// <summary>How the name of each language's text table ends. A language that is not listed is shown in English.</summary>
    private static readonly Dictionary<SystemLanguage, string> s_textSuffixes = new()
    {
        [SystemLanguage.English] = EnglishSuffix,
        [SystemLanguage.Chinese] = "CN",
        [SystemLanguage.ChineseSimplified] = "CN",
        [SystemLanguage.ChineseTraditional] = "TW",
        [SystemLanguage.Indonesian] = "IDN",
        [SystemLanguage.Japanese] = "JP",
        [SystemLanguage.Korean] = "KR",
        [SystemLanguage.German] = "DE",
        [SystemLanguage.Arabic] = "AR",
    };

    /// <summary>The endings, one for each language that can have texts of its own.</summary>
    public static IReadOnlyList<string> TextSuffixes { get; } = [.. s_textSuffixes.Values.Distinct()];

    /// <summary>The table of a record class. The language matters for the text table only.</summary>
    public static string Of(Type record, int language = (int)SystemLanguage.Unknown) =>
        record == typeof(LanguageSplitDefine) ? OfTexts(TextSuffix(language)) : record.Name[..^"Define".Length];

    public static string OfTexts(string suffix) => "Language" + suffix;

    /// <summary>The path of a table's file inside the content folder.</summary>
    public static string PathOf(string table) => $"{Folder}{table}.bin";

    public static string TextSuffix(int language) => s_textSuffixes.GetValueOrDefault((SystemLanguage)language, EnglishSuffix);
}
