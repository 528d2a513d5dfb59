namespace Client.Tests;

public sealed class AnalyticsTests : PlatformTest
{
    private const int Day = 24 * 60 * 60;

    private readonly List<string> _sent = [];

    public AnalyticsTests() => Watch();

    private static ADService Ads => (ADService)CoreUtils.adService;

    /// <summary>
    /// The channel does not limit every event: "Levels Achieved" reaches all three services
    /// although Firebase is given, while "Open Mall" goes only where the channel says, and to
    /// nobody for the value 3. "EUR|4.99" is split into currency and price, and 2.665 reaches
    /// Firebase as 2.66 but the others in full.
    /// </summary>
    [Theory]
    [InlineData("Purchases", "EUR|4.99", Channel.None,
        "AppsFlyer af_purchase af_price=4.99 Currency=EUR userid=1", "Firebase Purchases price=4.99 Currency=EUR tessiv_id=1")]
    [InlineData("Purchases499", "", Channel.All,
        "Facebook Purchases499 tessiv_id=1", "AppsFlyer af_purchases499 userid=1", "Firebase Purchases499 tessiv_id=1")]
    [InlineData("Spent Credits", "30", Channel.All, "Facebook Spend Credits30 tessiv_id=1", "AppsFlyer af_spent_credits value=30 userid=1",
        "Firebase spend_virtual_currency item_name=props virtual_currency_name=gems currency=USD value=30 tessiv_id=1 character=")]
    [InlineData("earn_virtual_currency", "2.665", Channel.All,
        "Facebook earn_virtual_currency value=2.665 tessiv_id=1", "AppsFlyer earn_virtual_currency value=2.665 userid=1",
        "Firebase earn_virtual_currency virtual_currency_name=gems currency=USD value=2.66 tessiv_id=1 character=")]
    [InlineData("Levels Achieved", "3", Channel.Firebase, "Facebook Achieve Level fb_level=3 tessiv_id=1",
        "AppsFlyer af_level_achieved af_level=3 userid=1", "Firebase level_up level=3 tessiv_id=1")]
    [InlineData("Open Mall", "1", Channel.Appsflyer, "AppsFlyer Open Mall value=1 userid=1")]
    [InlineData("tutorial_begin", "1", Channel.Firebase, "Firebase tutorial_begin value=1")]
    [InlineData("Open Mall", "1", (Channel)3)]
    public void An_event_reaches_each_service_under_its_own_name(string key, string value, Channel channel, params string[] expected)
    {
        Ads.SendEvent(key, value, channel);
        // Nothing is sent before the player id is known. The list is then cleared so that the
        // events of the login itself stay out of the comparison.
        Assert.Empty(_sent);
        LogInToday();

        _sent.Clear();
        Ads.SendEvent(key, value, channel);
        Assert.Equal(expected, _sent);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Sign_up_is_sent_once_launch_once_a_day_and_retention_only_on_the_next_day(int daysLater, bool retained)
    {
        // Moves to day 365 of the year, for example by 265 days from day 100, so that the later
        // days cross into a new year.
        Clock.Advance((365 - Clock.GetLocalNow().DayOfYear) * Day);
        // The first argument is the larger set: both names must be there, and others may be.
        Assert.Subset(LogInToday(), new HashSet<string> { "SIGN_UP", "Tessiv_LAUNCH" });
        Assert.Empty(LogInToday());

        Restart();
        Watch();
        Clock.Advance(daysLater * Day);
        // One day later the retention event joins the launch; two days later it is missed. Sorting
        // makes the order of sending irrelevant.
        Assert.Equal(retained ? ["DAY2_RETENTION", "Tessiv_LAUNCH"] : ["Tessiv_LAUNCH"], LogInToday().Order());

        Clock.Advance(Day);
        Assert.Equal(["Tessiv_LAUNCH"], LogInToday());
    }

    [Theory]
    [InlineData("Android OS 5.1", 0)]
    [InlineData("no number", 0)]
    [InlineData("Android OS 13 / API-33", 1)]
    public void Only_a_recent_system_is_counted(string description, int marker)
    {
        Ads.SendSystemVersion(description);
        Assert.Equal(marker, Preferences.GetInt("OSVersionCheck"));
    }

    [Fact]
    public void The_module_starts_without_analytics_and_then_drops_its_events()
    {
        // The switch is changed between Quit and Boot so that the module meets the missing
        // analytics while starting.
        Quit();
        Switches.AnalyticsAvailable = false;
        Boot();
        Watch();

        LogInToday();
        Assert.Contains(_sent, line => line.StartsWith("Facebook", StringComparison.Ordinal));
        Assert.DoesNotContain(_sent, line => line.StartsWith("Firebase", StringComparison.Ordinal));
        Assert.Equal($$"""{"g_id":"{{Preferences.GetString("TessivGameID")}}"}""", StandIn.Outside.CustomerUserId);
    }

    /// <summary>
    /// Name and sum are joined without a space, so "Spend Credits" with the sum 30 reads "Spend
    /// Credits30".
    /// </summary>
    private void Watch() => StandIn.Outside.Tracked += sent => _sent.Add(
        string.Join(' ', [sent.Service, $"{sent.Name}{sent.Sum}", .. sent.Parameters.Select(pair => $"{pair.Key}={pair.Value}")]));

    /// <summary>The names of the events that attribution gets from a login.</summary>
    private HashSet<string> LogInToday()
    {
        _sent.Clear();
        Ads.OnFetchTessivID("1");
        Step();
        // Splitting at spaces keeps only the first word of a name, so this suits event names
        // without spaces.
        return [.. _sent.Select(line => line.Split(' ')).Where(words => words[0] == "AppsFlyer").Select(words => words[1])];
    }
}
