/*
 * Gives the game logic text and lookup helpers that keep no state of their own. Pictures and links
 * are records with one column per language: the id finds the record, and one shared choice by the
 * current language picks the column. The debug switches are integers in Preferences, so a reader
 * and its setter must use the same key. Amounts take their step and unit words from the current
 * language's record.
 */
using System.Globalization;

namespace Client;

/// <summary>What the game logic shares: pictures and links by language, the debug switches, and amounts and sizes as text.</summary>
public static partial class HotfixUtil
{
    private const long KB = 1024;
    private const long MB = KB * KB;
    private const long GB = KB * MB;

    /// <summary>
    /// Text ids in rising order: index n names the unit reached after n + 1 divisions by the step.
    /// </summary>
    private static readonly int[] s_thousandsUnits = [100401, 100402, 100403, 100404];
    private static readonly int[] s_tenThousandsUnits = [100402, 100403, 100404];

    private static CultureInfo Invariant => CultureInfo.InvariantCulture;

    public static string getLanguageImage(int id) => CoreUtils.dataService.QueryRecord<LanguageImgDefine>(id) is { } image
        ? OfLanguage(image.cn, image.tw, image.jp, image.kr, image.idn, image.en)
        : $"Not Found:{id}";

    public static string getLanguageLink(int id) =>
        FindLink(id) is { } link ? OfLanguage(link.cn, link.tw, link.jp, link.kr, link.idn, link.en) : "";

    public static string getLanguageLinkName(int id) => FindLink(id) is { } link ? Text(link.l_comment) : "";

    /// <summary>
    /// Compares as decimal because it holds the full range of int and ulong alike, so no member
    /// overflows. Only declared members count: with 1 and 2 declared, 3 gives false.
    /// </summary>
    public static bool IsEnumDefine(Type enumType, int value) =>
        Enum.GetValuesAsUnderlyingType(enumType).Cast<object>().Any(member => Convert.ToDecimal(member, Invariant) == value);

    /// <summary>
    /// The unit is chosen before rounding: 1536 gives "1.50 KB", but 1048575, one byte short of the
    /// next unit, gives "1024.00 KB".
    /// </summary>
    public static string FormatFileSize(long fileSize) => fileSize switch
    {
        < 0 => throw new ArgumentOutOfRangeException(nameof(fileSize)),
        < KB => string.Format(Invariant, "{0} bytes", fileSize),
        < MB => string.Format(Invariant, "{0:####0.00} KB", (decimal)fileSize / KB),
        < GB => string.Format(Invariant, "{0:####0.00} MB", (decimal)fileSize / MB),
        _ => string.Format(Invariant, "{0:########0.00} GB", (decimal)fileSize / GB),
    };

    public static bool IsLogShow() => IsOn("LogShow");

    public static bool IsDebugable() => IsOn("Debugable");

    public static bool IsShowLoginView() => IsOn("LoginView");

    public static bool IsDebugServerConfig() => IsOn("DebugServerConfig");

    public static void SetLogShow(bool on) => Switch("LogShow", on);

    public static void SetDebugable(bool on) => Switch("Debugable", on);

    public static void SetShowLoginView(bool on) => Switch("LoginView", on);

    public static void SetDebugServerConfig(bool on) => Switch("DebugServerConfig", on);

    /// <summary>Shows a web page in a window of the game.</summary>
    public static void OpenUrl(string url, string title = "", bool isFull = false) =>
        CoreUtils.uiManager.ShowUI(isFull ? UI.s_WebFullView : UI.s_WebView, null, new WebViewParam { url = url, title = title });

    /// <inheritdoc cref="OpenUrl"/>
    public static void OpenBrowser(string url, string title = "", bool isFull = false) => OpenUrl(url, title, isFull);

    /// <summary>For the log: a line break, then a tab and the name of each flag that is set.</summary>
    public static string ArmyStatusToString(long armyStatus) => Environment.NewLine + string.Concat(
        Enum.GetValues<ArmyStatus>().Where(flag => (armyStatus & (long)flag) != 0).Select(flag => $"\t{flag}"));

    /// <summary>An amount with one decimal and a unit word ("12.3K"), or in full if it is small or the language has none.</summary>
    public static string CurrencyFormatByLanguage(long number)
    {
        // Without a record, or with an abbreviation other than 1 or 2, the unit list is empty, so
        // the loop below does not run and the amount is written in full.
        var (step, units) = CoreUtils.dataService.QueryRecord<LanguageSetDefine>((int)LanguageUtils.GetLanguage())?.abbreviation switch
        {
            1 => (1000, s_thousandsUnits),
            2 => (10000, s_tenThousandsUnits),
            _ => (1000, []),
        };

        decimal amount = number;
        var unit = 0;
        // Stops at the last unit, however large the rest. With step 10000, 123456789 is divided
        // twice to 1.23456789, which picks 100403. A negative amount is below the step from the
        // start and stays in full.
        for (; amount >= step && unit < units.Length; unit++)
            amount /= step;

        // Cuts further decimals off instead of rounding up, so 999999 with step 1000 shows 999.9,
        // not 1000.0.
        return unit == 0
            ? ClientUtils.FormatComma(number)
            : LanguageUtils.getTextFormat(units[unit - 1], Math.Round(amount, 1, MidpointRounding.ToZero).ToString("0.0", LanguageUtils.Culture));
    }

    private static HyperLinkDefine? FindLink(int id)
    {
        var link = CoreUtils.dataService.QueryRecord<HyperLinkDefine>(id);
        if (link == null)
            Log.Warning($"Not Found:{id}");
        return link;
    }

    /// <summary>
    /// A language without a column of its own gets the English one.
    /// </summary>
    private static string OfLanguage(string cn, string tw, string jp, string kr, string idn, string en) =>
        (SystemLanguage)LanguageUtils.GetLanguage() switch
        {
            SystemLanguage.Chinese or SystemLanguage.ChineseSimplified => cn,
            SystemLanguage.ChineseTraditional => tw,
            SystemLanguage.Japanese => jp,
            SystemLanguage.Korean => kr,
            SystemLanguage.Indonesian => idn,
            _ => en,
        };

    /// <summary>
    /// A stored value other than 1 reads as off.
    /// </summary>
    private static bool IsOn(string key) => Preferences.GetInt(key) == 1;

    private static void Switch(string key, bool on)
    {
        Preferences.SetInt(key, on ? 1 : 0);
        Preferences.Save();
    }
}
