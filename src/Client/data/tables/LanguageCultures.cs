using System.Globalization;
using Engine.Typography;

namespace Client;

/// <summary>
/// How the languages write numbers, dates and lists for people to read. They stand here because the program runs without the
/// system's cultures. What is parsed again is written in the invariant culture.
/// </summary>
public static class LanguageCultures
{
    private static readonly CultureInfo s_english = Culture("yyyy/MM/dd", "MM/dd", ", ");
    private static readonly CultureInfo s_chinese = Culture("yyyy/MM/dd", "MM/dd", "、");
    private static readonly CultureInfo s_arabic = Culture("dd/MM/yyyy", "dd/MM", "، ");
    private static readonly CultureInfo s_german = Culture("dd.MM.yyyy", "dd.MM.", ", ", thousands: ".", point: ",");

    public static CultureInfo Of(int language) => (SystemLanguage)language switch
    {
        SystemLanguage.German => s_german,
        SystemLanguage.Arabic => s_arabic,
        SystemLanguage.Chinese or SystemLanguage.ChineseSimplified or SystemLanguage.ChineseTraditional => s_chinese,
        _ => s_english,
    };

    private static CultureInfo Culture(string date, string dayOfYear, string listSeparator, string thousands = ",", string point = ".")
    {
        var culture = new CultureInfo("");
        (culture.DateTimeFormat.ShortDatePattern, culture.DateTimeFormat.MonthDayPattern) = (date, dayOfYear);
        culture.TextInfo.ListSeparator = listSeparator;
        var numbers = culture.NumberFormat;
        (numbers.NumberGroupSeparator, numbers.NumberDecimalSeparator) = (thousands, point);
        return CultureInfo.ReadOnly(culture);
    }
}
