/*
 * Tests the decisions of the login one by one: which update is due, when a notice or a maintenance
 * applies, which kingdoms are closed, which server is used, how a period is written into a text
 * and which loading tip a draw picks. The configurations are built in memory, and the moment or
 * the installed version is passed as an argument, so nothing here waits for a clock or a server.
 */
using System.Text.Json;
using Tables;

namespace Client.Tests;

public sealed class LoginRulesTests : ClientTest
{
    private static readonly DateTime s_noon = new(2030, 1, 1, 12, 0, 0);

    [Theory]
    [InlineData(1_020_304, "1.2.3.5", "", MaintainType.ForceUpdate)]
    [InlineData(1_020_304, "1.2.3.4", "", null)]
    [InlineData(1_020_905, "1.0", "1.3", MaintainType.OptionalUpdate)]
    [InlineData(1_020_905, "2", "1.3", MaintainType.ForceUpdate)]
    [InlineData(1_020_905, "soon", "1.3", MaintainType.OptionalUpdate)]
    [InlineData(1_020_905, "1.x", "99999999999999999999", null)]
    public void An_update_is_due_below_its_version(long installed, string forced, string offered, MaintainType? due) =>
        Assert.Equal(due, LoginRules.DueUpdate(new() { loginBox = { forceVersion = forced, version = offered } }, installed));

    /// <summary>
    /// Both periods run from noon to 60 seconds later. At second 0 the notice already shows while
    /// the maintenance is not yet closed; at second 60 both are over.
    /// </summary>
    [Theory]
    [InlineData(-1, false, false)]
    [InlineData(0, true, false)]
    [InlineData(1, true, true)]
    [InlineData(60, false, false)]
    public void The_notice_includes_its_start_and_the_maintenance_neither_end(int second, bool notice, bool closed)
    {
        var config = Maintenance();
        config.loginBox = new() { showLoginPop = 1, startTime = s_noon, endTime = s_noon.AddSeconds(60) };

        Assert.Equal(notice, LoginRules.ShowsLoginNotice(config, s_noon.AddSeconds(second)));
        Assert.Equal(closed, LoginRules.IsAllClosed(config, s_noon.AddSeconds(second)));
    }

    /// <summary>
    /// Lines may end in \r\n or \n alone. "include" closes the listed kingdoms, "exclude" all but
    /// the listed ones.
    /// </summary>
    [Theory]
    [InlineData("include", "101\r\n102", 102, true)]
    [InlineData("include", "101\r\n102", 103, false)]
    [InlineData("exclude", "101\r\n102", 101, false)]
    [InlineData("exclude", "101\r\n102", 103, true)]
    [InlineData("include", "101\n102", 101, true)]
    [InlineData("", "101", 102, false)]
    public void A_list_of_kingdoms_closes_only_those_that_its_rule_means(string rule, string list, long kingdom, bool closed)
    {
        var config = Maintenance();
        config.update.singleServerMaintain = new() { rule = rule, server = list };

        // Even during the period, a list means that the maintenance no longer closes everything.
        Assert.False(LoginRules.IsAllClosed(config, s_noon.AddSeconds(1)));
        Assert.Equal(closed, LoginRules.IsKingdomClosed(config, s_noon.AddSeconds(1), kingdom));
        Assert.False(LoginRules.IsKingdomClosed(config, s_noon.AddSeconds(60), kingdom));
    }

    [Theory]
    [InlineData("", 1_000_600, "first")]
    [InlineData("1.0.6", 1_000_500, "first")]
    [InlineData("1.0.6", 1_000_600, "review")]
    public void A_review_build_has_a_server_of_its_own(string review, long installed, string host)
    {
        var config = new TessivServerConfig
        {
            reviewCheck = { version = review, server = "review", port = 7 },
            LoginServer = [new() { host = "first", port = 7 }, new() { host = "second", port = 8 }],
        };

        Assert.Equal((host, 7), LoginRules.LoginServerOf(config, installed));
    }

    [Fact]
    public void Sections_that_are_null_stop_nobody()
    {
        // The sections are null here and the server list holds a single null entry, so every rule
        // must cope before reading a member.
        var config = JsonSerializer.Deserialize<TessivServerConfig>(
            """{"update":null,"loginBox":null,"reviewCheck":null,"LoginServer":[null]}""");

        Assert.Null(LoginRules.DueUpdate(config, 1));
        Assert.False(LoginRules.IsAllClosed(config, s_noon) || LoginRules.ShowsLoginNotice(config, s_noon));
        Assert.Null(LoginRules.LoginServerOf(config, 1));
    }

    /// <summary>
    /// string.Format would throw on the lone brace and on {2}, so only {0} and {1} may be replaced.
    /// </summary>
    [Fact]
    public void A_notice_may_hold_stray_braces() =>
        Assert.Equal("{ 2030-01-01 12:00 {2} 2030-01-02 12:00", LoginRules.WithPeriod("{ {0} {2} {1}", s_noon, s_noon.AddDays(1)));

    /// <summary>
    /// Four tips of chance 100 make 400. A draw of 0.2 lands at 80, in the first tip; 0.25 lands at
    /// 100, which already belongs to the second; 1 lands at 400, past the end, and still gives the
    /// last. If all chances are zero, the first is taken.
    /// </summary>
    [Theory]
    [InlineData(100, 0.2f, 0)]
    [InlineData(100, 0.25f, 1)]
    [InlineData(100, 1f, 3)]
    [InlineData(0, 0.9f, 0)]
    public void A_tip_is_always_chosen(int chance, float draw, int chosen)
    {
        LoadTipsDefine[] tips = [.. Enumerable.Range(0, 4).Select(_ => new LoadTipsDefine { chance = chance })];

        Assert.Same(tips[chosen], LoadingMediator.ChooseTip(tips, draw));
    }

    private static TessivServerConfig Maintenance() =>
        new() { update = { isMaintain = { state = 1, startAt = s_noon, endAt = s_noon.AddSeconds(60) } } };
}
