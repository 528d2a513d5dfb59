using static Client.LanguageUtils;

namespace Client;

// Durations, given in whole seconds, and dates, in the words of the current language.
public static partial class ClientUtils
{
    private const int SecondsText = 300028;
    private const int MinutesText = 180610;
    private const int HoursText = 180611;
    private const int DaysText = 180612;
    private const int MinutesAndSecondsText = 180613;
    private const int HoursAndMinutesText = 180614;
    private const int DaysAndHoursText = 180615;
    private const int MondayText = 762003;
    private const int SundayText = 762009;

    /// <summary>"01:02:05", with the days in front from one day on.</summary>
    public static string FormatCountDown(int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        return time.Days < 1
            ? string.Format(Invariant, "{0:D2}:{1:D2}:{2:D2}", time.Hours, time.Minutes, time.Seconds)
            : string.Format(
                Invariant, "{0} {1:D2}:{2:D2}:{3:D2}", getTextFormat(128004, time.Days), time.Hours, time.Minutes, time.Seconds);
    }

    /// <summary>Every unit that is not zero, the largest first.</summary>
    public static string FormatTime(int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        var daysAndHours = Unit(DaysText, time.Days) + Unit(HoursText, time.Hours);
        return (daysAndHours + Unit(MinutesText, time.Minutes) + Unit(SecondsText, time.Seconds)).TrimEnd();
    }

    /// <summary>Seconds up to a minute, beyond that minutes with their fraction.</summary>
    public static string FormatTimeCityBuff(int seconds) =>
        seconds <= 60 ? getTextFormat(SecondsText, seconds) : getTextFormat(MinutesText, seconds / 60.0).TrimEnd();

    /// <summary>A clock in the pattern that the language gives, with the days in front from one day on.</summary>
    public static string FormatTimeSplit(int seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Max(seconds, 0));
        var clock = time.ToString(getText(300236), Invariant);
        return time.Days < 1 ? clock : getTextFormat(300138, time.Days, clock);
    }

    /// <summary>A clock; from one day on, four units of two digits each.</summary>
    public static string FormatTimeTroop(int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        return time.Days < 1
            ? time.ToString(@"hh\:mm\:ss", Invariant)
            : getTextFormat(300090, $"{time.Days:00}", $"{time.Hours:00}", $"{time.Minutes:00}", $"{time.Seconds:00}");
    }

    /// <summary>The two leading units; with <paramref name="isFull"/>, hours, minutes and seconds without the days.</summary>
    public static string FormatTimeUpgrad(int seconds, bool isFull = false) => TimeSpan.FromSeconds(seconds) switch
    {
        var time when isFull => getTextFormat(100715, time.Hours, time.Minutes, time.Seconds),
        { Days: > 0 } time => TwoUnits(DaysText, DaysAndHoursText, time.Days, time.Hours),
        { Hours: > 0 } time => TwoUnits(HoursText, HoursAndMinutesText, time.Hours, time.Minutes),
        { Minutes: > 0 } time => TwoUnits(MinutesText, MinutesAndSecondsText, time.Minutes, time.Seconds),
        var time => Unit(SecondsText, time.Seconds),
    };

    /// <param name="dayOfWeek">0 is Sunday.</param>
    public static string GetTitleWeekName(int dayOfWeek) => dayOfWeek switch
    {
        0 => getText(SundayText),
        >= 1 and <= 6 => getText(MondayText + dayOfWeek - 1),
        _ => "",
    };

    /// <summary>The calendar days from one date to the other, both counted.</summary>
    public static int TimeSpanDays(DateTime departure, DateTime arrival) => (arrival.Date - departure.Date).Days + 1;

    /// <summary>Some languages end these texts with the space that parts them from the next unit.</summary>
    private static string Unit(int text, int count) => count > 0 ? getTextFormat(text, count) : "";

    private static string TwoUnits(int singleText, int pairText, int larger, int smaller) =>
        smaller < 1 ? getTextFormat(singleText, larger).TrimEnd() : getTextFormat(pairText, larger, smaller);
}
