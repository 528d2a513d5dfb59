/*
 * Covers the path of the SDK's configuration from a server document to the record the game reads.
 * Each test sets its switches first and then starts the SDK through the private Initialize helper,
 * because the document, the planned failures and the server address have to be in place before the
 * request goes out. The results are read from TessivSDK.appConfig, whose getServerConfig gives the
 * parsed record or null. Tests about a fallback need a successful run before the failing one, as
 * the fallback is what that earlier run left behind. Two tests stand apart: one parses a file of
 * switches, the other changes the game's edition.
 */
using System.Text.Json;

namespace Client.Tests;

public sealed class ConfigurationTests : PlatformTest
{
    /// <summary>
    /// The address is split at the port, and an IPv6 host loses its brackets: "[::1]:4711" gives
    /// host "::1" and port 4711, so cutting at the first colon would fail the second row.
    /// </summary>
    [Theory]
    [InlineData("127.0.0.1:4711", "127.0.0.1")]
    [InlineData("[::1]:4711", "::1")]
    public void The_login_server_is_that_of_the_settings_and_the_clock_runs_on(string address, string host)
    {
        GameSettings.Current.Server = address;
        var now = Clock.GetUtcNow().ToUnixTimeSeconds();

        Assert.Equal((true, now), Initialize());
        var config = TessivSDK.appConfig!;
        var server = Assert.Single(config.getServerConfig()!.LoginServer);
        Assert.Equal((host, 4711), (server.host, server.port));
        // Compares references: asking twice has to give one and the same record, not two equal
        // ones.
        Assert.Same(config.getServerConfig(), config.getServerConfig());

        // A server time that has been set keeps running with the clock and is cut to whole
        // seconds. After 2.7 seconds it reads 2 more, and after another 3600 the sum of 3602.7
        // reads 3602, so the fraction is dropped on reading and not lost from the count.
        config.serverTime = 1_700_000_000;
        Clock.Advance(2.7);
        Assert.Equal(1_700_000_002, config.serverTime);
        Clock.Sleep(3600);
        Assert.Equal(1_700_003_602, config.serverTime);
    }

    [Fact]
    public void A_failed_initialisation_offers_the_last_configuration_with_the_server_of_this_run()
    {
        // With no earlier success there is nothing to fall back on, so a failed first run leaves
        // appConfig null.
        Switches.Failures[SdkRequest.Initialize] = "1";
        Assert.False(Initialize().Finished);
        Assert.Null(TessivSDK.appConfig);

        Switches.Failures.Clear();
        // The successful run stores version "2.0" along with port 1. After the restart the setting
        // says port 2 and the request fails: the version then comes from the stored record and the
        // port from the present setting, so a stale server address isn't revived.
        Switches.ServerConfig.loginBox.version = "2.0";
        GameSettings.Current.Server = "localhost:1";
        Initialize();
        Restart();
        GameSettings.Current.Server = "localhost:2";
        Switches.Failures[SdkRequest.Initialize] = "1";

        Assert.False(Initialize().Finished);
        var config = TessivSDK.appConfig!.getServerConfig()!;
        Assert.Equal(("2.0", 2), (config.loginBox.version, config.LoginServer[0].port));
    }

    [Fact]
    public void A_document_is_read_loosely_and_what_it_lacks_is_off()
    {
        // Bends the format in several ways at once: names in another case, a port written as text,
        // a null section, an unknown member, and sections that are missing altogether.
        Switches.RawServerConfig = """
            {"loginserver": [{"HOST": "a", "port": "7"}], "loginBox": null, "unknown": 1, "pageLink": {"event": "e"},
             "update": {"isMaintain": {"startAt": "2026-03-01T10:00:00"}, "singleServerMaintain": {"rule": "include"}}}
            """;
        Initialize();

        var config = TessivSDK.appConfig!.getServerConfig()!;
        Assert.Equal(("a", 7, "e"), (config.LoginServer[0].host, config.LoginServer[0].port, config.pageLink!.@event));
        Assert.Equal(new DateTime(2026, 3, 1, 10, 0, 0), config.update.isMaintain.startAt);
        Assert.Equal("include", config.update.singleServerMaintain!.rule);
        // A null loginBox and an absent reviewCheck still give objects with empty contents, so
        // callers can reach into them without a null check. The absent misc stays null and does
        // need one.
        Assert.Equal((0, "", null), (config.loginBox.whiteList.Count, config.reviewCheck.version, config.misc));
    }

    /// <summary>
    /// The third row looks almost right but lacks the comma before "loginBox", which makes the
    /// whole document unreadable rather than one part of it.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("""{"update": {"hotfixVersion": "1.0.0,1|" "loginBox": {}}}""")]
    public void An_unreadable_document_gives_no_record_and_leaves_the_last_good_one(string text)
    {
        Switches.ServerConfig.loginBox.version = "2.0";
        Initialize();
        Switches.RawServerConfig = text;
        Initialize();
        // The run itself succeeds, so appConfig is there while its record is null. The bad text
        // must not replace the stored record either, which the failing run below proves by
        // bringing back "2.0".
        Assert.Null(TessivSDK.appConfig!.getServerConfig());

        Switches.Failures[SdkRequest.Initialize] = "1";
        Initialize();
        Assert.Equal("2.0", TessivSDK.appConfig!.getServerConfig()!.loginBox.version);
    }

    /// <summary>
    /// Closure is judged at 1 January 2026. The last row has a readable period around that moment
    /// and no rule for single servers, so it closes all. The first row's start lies later in that
    /// year and has a space in place of the T, the second has an empty end, and the third limits
    /// the maintenance by a server rule.
    /// </summary>
    [Theory]
    [InlineData("""{"state": 1, "startAt": "2026-12-30 02:00", "endAt": "2027-01-01T00:00:00"}""", "null", false)]
    [InlineData("""{"state": 1, "startAt": "2025-12-30T02:00:00", "endAt": ""}""", "null", false)]
    [InlineData("""{"state": 1, "startAt": "2025-12-30T02:00:00", "endAt": "2027-01-01T00:00:00"}""", """{"rule": "include", "server": 7}""", false)]
    [InlineData("""{"state": 1, "startAt": "2025-12-30T02:00:00", "endAt": "2027-01-01T00:00:00"}""", "null", true)]
    public void A_part_that_is_void_is_told_and_takes_no_other_along(string period, string kingdoms, bool isClosed)
    {
        // With two dollar signs a hole needs double braces, so the single braces of the JSON stand
        // for themselves.
        Switches.RawServerConfig = $$"""
            {"update": {"isMaintain": {{period}}, "singleServerMaintain": {{kingdoms}}, "hotfixVersion": "1.0.0,1|", "maintainItemNum": "x"},
             "loginBox": {"forceVersion": "2.0", "startTime": "tomorrow", "showLoginPop": 1, "whiteList": [{"userList": 5}, {"userList": "6"}]},
             "LoginServer": [{"host": "a", "port": 7}]}
            """;
        Initialize();

        var config = TessivSDK.appConfig!.getServerConfig()!;
        Assert.Equal(isClosed, LoginRules.IsAllClosed(config, new DateTime(2026, 1, 1)));
        Assert.Equal(("1.0.0,1|", "2.0", 0), (config.update.hotfixVersion, config.loginBox.forceVersion, config.loginBox.showLoginPop));
        // The first whiteList entry holds a number where text is due, yet "6" is still found at
        // index 1: a void value doesn't remove its entry or shift those after it.
        Assert.Equal(("a", "6"), (Assert.Single(config.LoginServer).host, config.loginBox.whiteList[1].userList));
        // The log has to name the member and quote the refused value, so that a faulty document
        // can be corrected.
        Assert.Contains(Logged, line => line.EndsWith("\"startTime\" is void: \"tomorrow\"", StringComparison.Ordinal));
    }

    [Fact]
    public void A_file_of_switches_changes_only_what_it_names_and_refuses_a_misspelt_one()
    {
        // The file is laid over the defaults: state becomes 1 while googleUrl, a neighbour in the
        // same section, keeps its default value. Requests are given by their enum names, as keys
        // and as list items.
        var switches = StandInSwitches.Parse("""
            {"serverConfig": {"update": {"isMaintain": {"state": 1}}}, "failures": {"Sign": "5"}, "emptyAnswers": ["Url"]}
            """);

        Assert.Equal(1, switches.ServerConfig.update.isMaintain.state);
        Assert.NotEmpty(switches.ServerConfig.update.googleUrl);
        Assert.Equal(("5", SdkRequest.Url), (switches.Failures[SdkRequest.Sign], Assert.Single(switches.EmptyAnswers)));
        // "failure" lacks the final s of "failures". Refusing it keeps a typing error from passing
        // as a switch that has no effect.
        Assert.Throws<JsonException>(() => StandInSwitches.Parse("""{"failure": {}}"""));
    }

    [Fact]
    public void The_edition_follows_the_language_and_falls_back_to_the_default()
    {
        var english = Sdk.getGameId();
        var german = Sdk.gameItems.Find(item => item.Language == SystemLanguage.German)!.GameId;
        // The key is entered before the change of edition, since the configuration checked below
        // is the one that this change produces.
        GameSettings.Current.PlatformSecretKeys[german] = "key";

        Sdk.ChangeGame((int)SystemLanguage.German);
        Assert.Equal((german, german, "key"), (Sdk.getGameId(), Preferences.GetString("TessivGameID"), StandIn.Configuration!.SecretKey));
        Assert.Equal(TessivIDC.EU, Sdk.getDataCenter());
        Assert.Equal((false, true), (Sdk.IsSupportType(TessivLoginType.GOOGLE_PLAY), Sdk.IsSupportType(TessivLoginType.FACEBOOK)));

        // An unknown id selects the default edition and also overwrites the saved German id, so
        // the choice on disk matches the one in use.
        Sdk.ChangeGame("no such id");
        Assert.Equal((english, english), (Sdk.getGameId(), Preferences.GetString("TessivGameID")));

        // With an empty game configuration even a known language can't be resolved, and the
        // request for German ends at the default as well.
        Sdk.gameConfig = new TessivGameConfig();
        Sdk.ChangeGame((int)SystemLanguage.German);
        Assert.False(Sdk.loadParamFromConfig());
        Assert.Equal((english, english), (Sdk.getGameId(), Preferences.GetString("TessivGameID")));
    }

    /// <summary>
    /// Success and failure feed the same answer, told apart by Finished. Passing both through Await
    /// also proves that just one of them is called, once, and not inside the call itself.
    /// </summary>
    private (bool Finished, long Time) Initialize() => Await<(bool, long)>(done =>
        Sdk.initialize("server_config", (_, time) => done((true, time.getTimestamp())), (_, time) => done((false, time.getTimestamp()))));
}
