/*
 * Writes the label with time and age and gives it its look for day or night. UpdateServerTime may
 * be called often, since it rewrites the label only when the minute or the level differs from
 * m_shown.
 */
namespace Client;

/// <summary>The server's time and the city's age, dark on light by day and light on dark by night.</summary>
public sealed class MainClock(MainInterfaceView view)
{
    private const int TimeText = 100717;

    private (long Minute, long Level) m_shown;

    public static string TimeOfDay =>
        Text(TimeText, Dates.DayOfYearAndTime(ServerTimeModule.Instance.ConvertToUTCTime()));

    public void UpdateServerTime()
    {
        var now = (ServerNow / TimeSpan.SecondsPerMinute, Proxy<PlayerProxy>().Level);
        if (now == m_shown)
            return;

        m_shown = now;
        view.m_lbl_time_LanguageText.text = $"{TimeOfDay} {Text(AgeNameAt(m_shown.Level))}";
    }

    public void ChangeDateTimeColor()
    {
        const int LastDayLight = 4;
        // Indexes 0 to 4 are day, and so is a missing mediator; 5 or -1 is night.
        var isDay = FindMediator<GameEventGlobalMediator>()?.GetCurrLightIndex() is null or (>= 0 and <= LastDayLight);
        view.m_lbl_time_LanguageText.Color = isDay ? Color.Black : Color.White;
        view.m_img_day_PolygonImage.SetVisible(isDay);
        view.m_img_night_PolygonImage.SetVisible(!isDay);
    }

    /// <summary>
    /// The last row at or below the level wins, so the rows must ascend by townLevel.
    /// </summary>
    private static int AgeNameAt(long level) => Data.All<CityAgeSizeDefine>().LastOrDefault(age => age.townLevel <= level)?.l_nameId ?? 0;
}
