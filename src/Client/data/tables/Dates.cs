namespace Client;

/// <summary>How players read a moment, in the one form of their language. Every date on the screen comes from here.</summary>
public static class Dates
{
    /// <summary>"2026/12/27".</summary>
    public static string Day(DateTime time) => time.ToString("d", LanguageUtils.Culture);

    /// <summary>"2026/12/27 18:05".</summary>
    public static string DayAndTime(DateTime time) => time.ToString("g", LanguageUtils.Culture);

    /// <summary>A day that is not far: "12/27".</summary>
    public static string DayOfYear(DateTime time) => time.ToString("M", LanguageUtils.Culture);

    /// <summary>"12/27 18:05".</summary>
    public static string DayOfYearAndTime(DateTime time) => string.Create(LanguageUtils.Culture, $"{time:M} {time:t}");

    /// <summary>"12/27 18:05:30", where reports of one minute are told apart.</summary>
    public static string DayOfYearAndSecond(DateTime time) => string.Create(LanguageUtils.Culture, $"{time:M} {time:T}");
}
