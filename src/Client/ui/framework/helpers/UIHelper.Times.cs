using System.Globalization;
using static Client.LanguageUtils;

namespace Client;

// Countdowns and dates. Times are seconds since 1970 on the server's clock.
public static partial class UIHelper
{
    private const int ClockText = 300031;
    private const int UtcText = 100717;
    private const long Minute = 60;
    private const long Hour = 60 * Minute;
    private const long Day = 24 * Hour;

    private static ServerTimeModule ServerTime => ServerTimeModule.Instance;

    /// <summary>At least two digits.</summary>
    public static string GetTimeFormat(long num) => num.ToString("00", CultureInfo.InvariantCulture);

    /// <summary>Hours, however many, minutes and seconds; null once the time has passed.</summary>
    public static string? GetHMSCounterDown(long endTime) =>
        TimeLeft(endTime) is { } left ? WithTwoDigits(ClockText, left / Hour, left % Hour / Minute, left % Minute) : null;

    /// <summary>With the days in front from one day on; null once the time has passed.</summary>
    public static string? GetDHMSCounterDown(long endTime) =>
        TimeLeft(endTime) is { } left ? ClientUtils.FormatTimeTroop(int.CreateSaturating(left)) : null;

    /// <summary>Says that it is over once the time has passed.</summary>
    public static string GetFixedDHMSCounterDown(long endTime) =>
        (endTime - ServerTime.GetServerTime() >= Day ? GetDHMSCounterDown(endTime) : GetHMSCounterDown(endTime)) ?? getText(500780);

    /// <summary>Date and time in the device's zone.</summary>
    public static string GetClientLongTimeFormat(long timeStamp) => Dates.DayAndTime(ServerTime.ConvertToDateTime(timeStamp));

    public static string GetClientLongTimeFormat_MDHMS(long timeStamp) => Dates.DayOfYearAndSecond(ServerTime.ConvertToDateTime(timeStamp));

    /// <summary>Date and time in zone zero.</summary>
    public static string GetLongTimeFormat(long timeStamp) => Dates.DayAndTime(ServerTime.ConverToZeroDateTime(timeStamp));

    public static string GetAstTimeFormat(long times) => getTextFormat(UtcText, Dates.DayAndTime(ServerTime.ConvertToUTCTime(times)));

    public static string GetDateTimeFormat(long times) => getTextFormat(UtcText, GetClientLongTimeFormat(times));

    /// <summary>The time of day in UTC.</summary>
    public static string GetShortTimeFormat(long timeStamp)
    {
        var time = ServerTime.ConvertToUTCTime(timeStamp);
        return WithTwoDigits(ClockText, time.Hour, time.Minute, time.Second);
    }

    /// <summary>The server's time of day now, whatever the argument.</summary>
    public static string GetServerShortTimeFormat(long timeStamp = 0) => GetShortTimeFormat(ServerTime.GetServerTime());

    /// <summary>How long ago, or from the third day on the date.</summary>
    public static string FormatEmailSendTime(long sendTime)
    {
        var sent = ServerTime.ConvertToUTCTime(sendTime);
        return (ServerTime.GetServerTime() - sendTime) switch
        {
            < Hour and var elapsed => getTextFormat(570085, Math.Max(1, elapsed / Minute)),
            < Day and var elapsed => getTextFormat(570086, elapsed / Hour),
            < 3 * Day and var elapsed => getTextFormat(570087, elapsed / Day),
            _ => sent.Year == ServerTime.GetCurrServerDateTime().Year ? Dates.DayOfYear(sent) : Dates.Day(sent),
        };
    }

    private static long? TimeLeft(long endTime)
    {
        var left = endTime - ServerTime.GetServerTime();
        if (left >= 0)
            return left;

        Log.Warning("倒计时小于0");
        return null;
    }

    private static string WithTwoDigits(int text, params long[] numbers) =>
        getTextFormat(text, Array.ConvertAll<long, object?>(numbers, GetTimeFormat));
}
