namespace Client.Tests;

public sealed class MaintenanceTests : LoginTest
{
    private const string Refresh = "UI_Win_MainTain/UI_reflash";
    private const string Link = "UI_Win_MainTain/UI_facebook";

    private static bool CanRefresh => LoosePath.Find(Refresh)!.GetInChildren<GameButton>()!.IsInteractable();

    [Fact]
    public void A_forced_update_offers_only_the_store_and_leaving()
    {
        Config.loginBox.forceVersion = "99";
        Config.update.googleUrl = "https://example.com/download";
        Start();
        WaitFor(UI.s_Maintain);
        PressBack();
        Driver.Tap(Link);

        Assert.Equal([Config.update.googleUrl], Browsed);
        // The second lookup runs only if the first finds nothing, so null proves that both buttons
        // are missing.
        Assert.Null(LoosePath.Find(Refresh) ?? LoosePath.Find("UI_Win_MainTain/btn_close"));
        // The chain halts at step 15, long before the login server; a closed kingdom stops it only
        // at 45.
        Assert.Equal(15, Steps.Max());
        Driver.Tap("UI_ExitGame");
        Assert.True(GameLoop.IsQuitRequested);
    }

    [Fact]
    public void An_optional_update_can_be_put_off()
    {
        Config.loginBox.version = "99";
        Config.messages.content.update = "Now with dragons";
        Start();
        Driver.Expect("UI_Win_MainTain", "Now with dragons");
        PressBack();
        Driver.Tap(Refresh);

        ReachChoice();
    }

    [Fact]
    public void The_login_goes_on_once_when_the_countdown_ends()
    {
        Announce(-60, 5);
        Start();
        Driver.Expect("UI_Win_MainTain/tip", Text(100052, "00:00:03"));
        PressBack();
        Assert.Empty(Heard(CmdConstant.LoginToServer));

        ReachChoice();
        Driver.Pause(2);
        // The extra two seconds would bring to light a second login sent by a countdown that kept
        // running.
        Assert.Single(Heard(CmdConstant.LoginToServer));
    }

    [Fact]
    public void Whoever_lets_the_computer_sleep_through_the_maintenance_is_let_in_when_it_wakes()
    {
        Announce(-60, 7200);
        Start();
        WaitFor(UI.s_Maintain);
        // Three hours of sleep carry the clock past the end, which lies two hours ahead.
        Clock.Sleep(10_800);

        ReachChoice();
    }

    [Fact]
    public void Refreshing_is_throttled_and_finds_out_that_the_maintenance_was_called_off()
    {
        // 93,800 seconds are 1 day, 2 hours, 3 minutes and 20 seconds; the text below is the one
        // due two seconds later.
        Announce(-60, 93_800);
        Start();
        Driver.Expect("UI_Win_MainTain/tip", Text(300090, "01", "02", "03", "18"));
        Driver.Expect(Refresh, Text(100138, CoreUtils.Config.maintainRefreshTime - 4));
        Assert.False(CanRefresh);

        StepUntil(() => CanRefresh);
        Driver.Tap(Refresh);
        // The first load came from the start, the second from the tap. The maintenance still
        // holds, so the window returns with its button locked.
        StepUntil(() => Heard(CmdConstant.LoadAppConfig).Length == 2 && IsShown(UI.s_Maintain) && !CanRefresh, "a new cool-down");

        Config.update.isMaintain.state = 0;
        StepUntil(() => CanRefresh);
        Driver.Tap(Refresh);
        ReachChoice();
    }

    [Fact]
    public void A_player_on_the_white_list_passes()
    {
        // The user name is known only once the guest has played, hence the reload.
        ReloadWith(() =>
        {
            Announce(-60, 600);
            Config.loginBox.whiteList.Add(new() { userList = Net.MUserName });
        });

        ReachGame();
    }

    [Fact]
    public void A_closed_kingdom_stops_the_login_after_the_login_server()
    {
        ReloadWith(() => CloseKingdom(seconds: 6));
        WaitFor(UI.s_Maintain);
        Assert.Equal(45, Steps.Max());

        ReachGame();
    }

    [Fact]
    public void A_kingdom_that_closes_during_a_reconnect_leads_back_through_loading()
    {
        StartInGame();
        CloseKingdom(seconds: 8);
        // LoginRules holds the configuration loaded at the start, so the closed period has to be
        // put there too for the reconnect to see it.
        LoginRules.Config!.update = Config.update;
        // The refusal must be waiting before the links drop, so that it meets the login request of
        // the reconnect.
        LocalServer.Faults.RefuseNext<Protomsg.MsgCL2GSLoginRequest>(101);
        LocalServer.Faults.DropLinks();

        WaitFor(UI.s_Maintain);
        Driver.PointOf(Link);
        Assert.False(Keeper.IsReconnecting);
        ReachGame();
    }

    private void CloseKingdom(double seconds)
    {
        Announce(-60, seconds);
        // The player's own kingdom stands second, so the list has to be split to find it.
        Config.update.singleServerMaintain = new() { rule = "include", server = $"77\r\n{TessivSDK.shareInstance().getServerID()}" };
    }
}
