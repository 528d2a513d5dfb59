/*
 * Checks which game milestones reach the analytics service and how often. A test reports a
 * milestone by sending the EventTracking notification, the registered command decides whether it
 * counts, and the nested Analytics class notes what is sent as "key=value". A milestone reported
 * once is marked in the preferences under the user's id, so the login has to come before the
 * report. BecomePhone installs the service and a command with analytics switched on.
 */
using static Client.EnumEventTracking;

namespace Client.Tests;

public sealed class EventTrackingTests : PlatformTest
{
    /// <summary>
    /// Belongs to the test and not to the client, so its list goes on across a restart and counts
    /// the events of both runs.
    /// </summary>
    private readonly Analytics _analytics = new();

    public EventTrackingTests() => BecomePhone();

    /// <summary>
    /// Each kind is reported twice, so the last column tells the rule: 1 for once per account, 2
    /// for every time, 0 for kinds without a key, among them the undefined value 60.
    /// </summary>
    [Theory]
    [InlineData(SetLanguage, "Set Language", 1)]
    [InlineData(BarbarianLevel1, "Barbarian 1", 1)]
    [InlineData(BarbarianLevel6, "Barbarian 6", 1)]
    [InlineData(Purchases499, "Purchases499", 1)]
    [InlineData(enter_game_end, "enter_game_end", 1)]
    [InlineData(Purchases, "Purchases", 2)]
    [InlineData(LevelAchieved, "Levels Achieved", 2)]
    [InlineData(APP_LAUNCH, "", 0)]
    [InlineData(AchievementUnlocked, "", 0)]
    [InlineData((EnumEventTracking)60, "", 0)]
    public void A_milestone_is_reported_once_always_or_never(EnumEventTracking kind, string key, int times)
    {
        LogIn();
        Report(kind);
        Report(kind);
        Assert.Equal(Enumerable.Repeat($"{key}=5", times), _analytics.Events);
    }

    [Fact]
    public void Once_is_for_each_account_and_outlasts_a_restart()
    {
        // Without a login nothing is sent and the milestone isn't used up: the same report counts
        // after the login below.
        Report(SetLanguage);
        Assert.Empty(_analytics.Events);

        LogIn();
        Report(SetLanguage);
        Restart();
        // The restart boots the client anew, so the service and the command are put in place
        // again.
        BecomePhone();
        LogIn();
        Report(SetLanguage);
        Assert.Single(_analytics.Events);

        Switches.Passport = new PassportEntry { Name = "Ada", Password = "secret123" };
        LogIn(Login.SwitchToTessivPassport);
        Report(SetLanguage);
        Assert.Equal(2, _analytics.Events.Count);
    }

    [Fact]
    public void A_mark_without_a_user_counts_for_everybody()
    {
        LogIn();
        // The key has no user id in front, unlike the one in the desktop test, and still blocks
        // the report for the account logged in.
        Preferences.SetInt("SetLanguage", 1);
        Report(SetLanguage);
        Assert.Empty(_analytics.Events);
    }

    [Fact]
    public void A_desktop_marks_the_milestone_and_reports_nothing()
    {
        var user = LogIn().getTessivId();
        // Replaces the phone's command by one without HasAnalytics; the mark is still written, so
        // the milestone counts as reached.
        Facade.RegisterCommand(CmdConstant.EventTracking, () => new EventTrackingCMD());
        Report(SetLanguage);
        Assert.Equal(1, Preferences.GetInt($"{user}_SetLanguage"));
        Assert.Empty(_analytics.Events);
    }

    private static void Report(EnumEventTracking kind) =>
        Facade.SendNotification(CmdConstant.EventTracking, new EventTrackingData(kind, "5"));

    private void BecomePhone()
    {
        CoreUtils.adService = _analytics;
        Facade.RegisterCommand(CmdConstant.EventTracking, () => new EventTrackingCMD { HasAnalytics = true });
    }

    private sealed class Analytics : Module, IADService
    {
        public List<string> Events { get; } = [];

        public void SendEvent(string key, string value, Channel channel) => Events.Add($"{key}={value}");

        public void SetupGameID(string? gameId)
        {
        }

        public void OnFetchTessivID(string accountId)
        {
        }

        public void SetCharacterID(string characterId)
        {
        }
    }
}
