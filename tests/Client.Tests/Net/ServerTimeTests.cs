/*
 * Checks the server clock: distances to the next day, week and month, time zones, the midnight
 * announcement, and how answers of the server correct the time. ServerTimeModule is a single
 * shared instance, so a test sets the time it needs, through Set or Answer, or passes a stamp of
 * its own. Expected values are in seconds unless the code says otherwise.
 */
using System.Globalization;

namespace Client.Tests;

public class ServerTimeTests : ClientTest
{
    private static ServerTimeModule Module => ServerTimeModule.Instance;

    /// <summary>
    /// Weekday 0 is Monday, and 7 means Monday too: from Sunday noon it is 43200 seconds away. With
    /// 1, Tuesday, the last second of Saturday 31 January gives 1 + 2 * 86400 = 172801. Exactly on
    /// a boundary the whole next period is returned, not 0, as with 604800 on a Monday at midnight.
    /// </summary>
    [Theory]
    [InlineData("2026-01-03 12:00:00", 0, 43200, 129600, 2462400)]
    [InlineData("2026-01-04 12:00:00", 7, 43200, 43200, 2376000)]
    [InlineData("2026-01-05 00:00:00", 0, 86400, 604800, 2332800)]
    [InlineData("2026-01-31 23:59:59", 1, 1, 172801, 1)]
    [InlineData("2026-02-01 00:00:00", 3, 86400, 345600, 2419200)]
    public void Boundaries_lie_ahead(string now, int weekday, long day, long week, long month)
    {
        Set(now);

        Assert.Equal(day, Module.GetDistanceUTCNextDayTime());
        Assert.Equal(week, Module.GetNextWeekRefreshTime(weekday));
        Assert.Equal(month, Module.GetNextMonthOneTime());
    }

    /// <summary>
    /// At the very hour the new day has already begun, so the distance is a full 86400.
    /// </summary>
    [Theory]
    [InlineData(5, "04:00:00", 3600)]
    [InlineData(5, "05:00:00", 86400)]
    [InlineData(0, "23:00:00", 3600)]
    [InlineData(0, "00:00:00", 86400)]
    public void The_game_day_begins_at_its_hour(int hour, string now, long seconds)
    {
        Boot();
        CoreUtils.Config.systemDayTime = hour;

        Assert.Equal(seconds, Module.GetDistanceNextDayTime(Stamp($"2026-01-05 {now}")));
    }

    /// <summary>
    /// The last number is the daylight status: 0 for a zone without summer time, 1 outside it, 2
    /// within it. Sydney has summer time in January.
    /// </summary>
    [Theory]
    [InlineData("Europe/Berlin", "2026-01-15 12:00:00", 13, 1)]
    [InlineData("Europe/Berlin", "2026-07-15 12:00:00", 14, 2)]
    [InlineData("Australia/Sydney", "2026-01-15 12:00:00", 23, 2)]
    [InlineData("Asia/Shanghai", "2026-07-15 12:00:00", 20, 0)]
    public void Wall_clocks_are_exact_in_every_season(string zone, string utc, int localHour, int daylight)
    {
        GameLoop.Reset(new ZonedClock(TimeZoneInfo.FindSystemTimeZoneById(zone)));
        Module.SetServerZone(-5);
        var stamp = Stamp(utc);

        var local = Module.ConvertToDateTime(stamp);

        Assert.Equal((localHour, daylight, stamp), (local.Hour, Module.DayLightStatus(stamp), Module.ConverDateTimeToUnixTime(local)));
        // The server's zone of -5 turns 12 into 7, whatever the local zone is.
        Assert.Equal((7, 12), (Module.ConverToServerDateTime(stamp).Hour, Module.ConverToZeroDateTime(stamp).Hour));
    }

    [Fact]
    public void Midnight_is_announced_once_even_if_the_clock_is_set_back_across_it()
    {
        Boot();
        var changes = Listen(CmdConstant.SystemDayTimeChange);
        Facade.RegisterMediator(new GlobalGameTimeMediator());
        // 2028 is a leap year, so the day after is 29 February. After 2.5 seconds it is
        // 23:59:59.5, and 2 more lead past midnight.
        Set("2028-02-28 23:59:57");
        Facade.SendNotification(CmdConstant.GameTimeInit);

        Clock.Run(2.5);
        Assert.Equal((0, false, 0), (changes.Count, Module.IsUTCToday(20280229), Module.Ping));
        Clock.Run(2);
        Assert.Equal((1, true), (changes.Count, Module.IsUTCToday(20280229)));

        Set("2028-02-28 23:59:58");
        Clock.Run(5);
        Facade.RemoveMediator(GlobalGameTimeMediator.NameMediator);
        // With the mediator removed, even a new day must bring no announcement.
        Set("2028-03-01 10:00:00");
        Clock.Run(2);
        Assert.Single(changes);
    }

    [Fact]
    public void An_answer_that_was_held_up_does_not_turn_the_clock_back_but_a_slower_line_is_believed()
    {
        const int Way = 100, Stall = 1500;
        Answer(Way);
        var time = Module.GetServerTimeMilli();

        // This answer carries a time 1500 ms older. A single one changes the ping but not the
        // clock; after sixty more the clock has gone back by the full 1500.
        Answer(Way + Stall);
        Assert.Equal((time, Way + Stall), (Module.GetServerTimeMilli(), Module.Ping));

        for (var i = 0; i < 60; i++)
            Answer(Way + Stall);
        Assert.Equal(time - Stall, Module.GetServerTimeMilli());

        // Plays an answer whose request left the given milliseconds ago: 100 gives a server time
        // of 11:59:59.900 and a ping of 100.
        static void Answer(long way) => Module.UpdateServerTime(
            (Stamp("2026-01-05 12:00:00") * 1000) - way, Module.GetTicks() - (way * TimeSpan.TicksPerMillisecond));
    }

    private static long Stamp(string utc) => DateTimeOffset.Parse($"{utc}Z", CultureInfo.InvariantCulture).ToUnixTimeSeconds();

    /// <summary>
    /// With 0 for the sending ticks no ping is measured; the midnight test finds it at 0.
    /// </summary>
    private static void Set(string utc) => Module.UpdateServerTime(Stamp(utc) * 1000, 0);

    private sealed class ZonedClock(TimeZoneInfo zone) : TimeProvider
    {
        public override TimeZoneInfo LocalTimeZone => zone;
    }
}
