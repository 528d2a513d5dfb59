using Protomsg;

namespace Client;

/// <summary>The server's clock, which every countdown and date follows. A <c>timeStamp</c> is Unix seconds.</summary>
public sealed class ServerTimeModule : TSingleton<ServerTimeModule>
{
    private const long Now = -1;
    private const long Hour = TimeSpan.SecondsPerHour;
    private const long Day = TimeSpan.SecondsPerDay;

    /// <summary>An answer that has taken so many milliseconds more than the quickest of late was held up on its way.</summary>
    private const long HeldUp = 500;

    /// <summary>With each answer so much slower a line counts as usual.</summary>
    private const long Forgiveness = 20;

    private static readonly DateTime s_utcDTStart = DateTime.UnixEpoch;

    private long m_serverZone;

    /// <summary>The milliseconds of the quickest answer of late.</summary>
    private long m_quickest = int.MaxValue;

    /// <summary>The server's clock minus the device's, in milliseconds; 0 until the server has told its time.</summary>
    public long Lose_Time { get; private set; }

    /// <summary>The milliseconds that the latest keep-alive took there and back; 0 before the first.</summary>
    public long Ping { get; private set; }

    private static TimeZoneInfo DeviceZone => Time.Clock.LocalTimeZone;

    /// <summary>The device's time in 100 ns since the Unix epoch.</summary>
    public long GetTicks() => Time.Clock.GetUtcNow().UtcTicks - s_utcDTStart.Ticks;

    /// <summary>The device's time in Unix seconds.</summary>
    public long GetTimestamp() => GetTicks() / TimeSpan.TicksPerSecond;

    public long GetServerTimeMilli() => Lose_Time + (GetTicks() / TimeSpan.TicksPerMillisecond);

    /// <summary>The server's time in Unix seconds.</summary>
    public long GetServerTime() => GetServerTimeMilli() / TimeSpan.MillisecondsPerSecond;

    /// <param name="serverTime">Unix milliseconds.</param>
    /// <param name="clientTime">The <see cref="GetTicks"/> of the request, or 0 if the reply does not carry it.</param>
    public void UpdateServerTime(long serverTime, long clientTime)
    {
        var now = GetTicks();
        Ping = clientTime == 0 ? 0 : (now - clientTime) / TimeSpan.TicksPerMillisecond;

        // The time in a late answer is an old one, and all countdowns would step back. Below 0 the device's clock has been changed.
        m_quickest = clientTime == 0 || Ping < 0 ? int.MaxValue : Math.Min(Ping, m_quickest + Forgiveness);
        var lead = serverTime - (now / TimeSpan.TicksPerMillisecond);
        var isOnlyLate = Ping - m_quickest > HeldUp && Math.Abs(lead - Lose_Time) <= Ping;
        if (!isOnlyLate)
            Lose_Time = lead;
    }

    public void Execute(MsgGS2CLKeepLiveReply reply) => UpdateServerTime(reply.ServerTime, reply.ClientTime);

    /// <param name="serverZone">Hours ahead of UTC.</param>
    public void SetServerZone(long serverZone)
    {
        Log.Info($"时区：{serverZone}");
        m_serverZone = serverZone;
    }

    /// <summary>The current server second, in UTC.</summary>
    public DateTime GetCurrServerDateTime() => ConvertToUTCTime();

    public DateTime ConvertToUTCTime() => ConvertToUTCTime(GetServerTime());

    public DateTime ConvertToUTCTime(long timeStamp) => s_utcDTStart.AddSeconds(timeStamp);

    /// <summary>What the device's wall clock shows at that moment.</summary>
    public DateTime ConvertToDateTime(long timeStamp) =>
        DateTime.SpecifyKind(TimeZoneInfo.ConvertTimeFromUtc(ConvertToUTCTime(timeStamp), DeviceZone), DateTimeKind.Local);

    /// <summary>The same as <see cref="ConvertToDateTime"/>, which heeds daylight saving too.</summary>
    public DateTime ConverToDayLightDateTime(long timeStamp) => ConvertToDateTime(timeStamp);

    /// <summary>What the server's wall clock shows at that moment.</summary>
    public DateTime ConverToServerDateTime(long timeStamp) =>
        DateTime.SpecifyKind(ConvertToUTCTime(timeStamp + (m_serverZone * Hour)), DateTimeKind.Unspecified);

    public DateTime ConverToZeroDateTime(long timeStamp) => ConvertToUTCTime(timeStamp);

    /// <summary>A time that is not marked as UTC is read as the device's wall clock.</summary>
    public long ConverDateTimeToUnixTime(DateTime time)
    {
        var offset = time.Kind == DateTimeKind.Utc ? 0 : GetTimeZoneOffset(time);
        return (time.Ticks - offset - s_utcDTStart.Ticks) / TimeSpan.TicksPerSecond;
    }

    /// <summary>The ticks by which the device's zone is ahead of UTC at that time.</summary>
    public long GetTimeZoneOffset(DateTime dt) =>
        DeviceZone.GetUtcOffset(dt.Kind == DateTimeKind.Utc ? dt : DateTime.SpecifyKind(dt, DateTimeKind.Unspecified)).Ticks;

    /// <returns>0 if the device's zone has no daylight saving in that year, 1 in standard time, 2 in daylight time.</returns>
    public int DayLightStatus(long timeStamp)
    {
        if (IsDaylightSavingTime(timeStamp))
            return 2;

        var year = ConvertToDateTime(timeStamp).Year;
        return Enumerable.Range(1, 12).Any(month => DeviceZone.IsDaylightSavingTime(new DateTime(year, month, 15))) ? 1 : 0;
    }

    public bool IsDaylightSavingTime(long timeStamp) => DeviceZone.IsDaylightSavingTime(ConvertToUTCTime(timeStamp));

    /// <param name="date">Written as the number yyyymmdd.</param>
    public bool IsUTCToday(int date)
    {
        var today = GetCurrServerDateTime();
        return date == (today.Year * 10000) + (today.Month * 100) + today.Day;
    }

    /// <summary>The seconds to the next 00:00 UTC.</summary>
    public long GetDistanceUTCNextDayTime(long timeStamp = Now) => Day - SecondOfDay(timeStamp);

    /// <summary>The seconds to the next time that the UTC hour <see cref="ConfigDefine.systemDayTime"/> begins.</summary>
    public long GetDistanceNextDayTime(long timeStamp = Now)
    {
        var left = (CoreUtils.Config.systemDayTime * Hour) - SecondOfDay(timeStamp);
        return left > 0 ? left : left + Day;
    }

    /// <summary>The seconds to the next end of a weekday in UTC: 1 is Monday, 7 and 0 are Sunday.</summary>
    public long GetNextWeekRefreshTime(int targetRefreshDay)
    {
        var now = GetCurrServerDateTime();
        var daysAhead = (targetRefreshDay - (int)now.DayOfWeek + 7) % 7;
        return SecondsUntil(now.Date.AddDays(daysAhead + 1), now);
    }

    /// <summary>The seconds to 00:00 UTC on the first of the next month.</summary>
    public long GetNextMonthOneTime()
    {
        var now = GetCurrServerDateTime();
        return SecondsUntil(new DateTime(now.Year, now.Month, 1).AddMonths(1), now);
    }

    private static long SecondsUntil(DateTime end, DateTime now) => (long)(end - now).TotalSeconds;

    private long SecondOfDay(long timeStamp) =>
        (long)ConvertToUTCTime(timeStamp == Now ? GetServerTime() : timeStamp).TimeOfDay.TotalSeconds;
}
