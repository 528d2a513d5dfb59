/*
 * Checks how the client gets through a login, a reconnect and a kick out when the server fails,
 * refuses or stays away. Many tests plan a fault on LocalServer, let the client run into it, and
 * then wait for a message with Answer or for the game with ReachGame; a fault has to be planned
 * before the request it is meant for. The notifications that Heard returns tell a reconnect
 * (NetWorkReconnecting) from a fresh start (ReloadGame). Refuse and Break turn a Request value
 * into the message type that LocalServer.Faults needs.
 */
using Google.Protobuf;
using Protomsg;

namespace Client.Tests;

public sealed class SessionTests : LoginTest
{
    /// <summary>
    /// The steps of a login at which a test can strike. Losing the link at LoginServer brings up a
    /// message, at the others a reconnect without a question, so tests branch on the first value.
    /// </summary>
    public enum Request
    {
        LoginServer,
        GameServer,
        EnterGame,
        CityInfo,
    }

    /// <summary>
    /// Drop cuts the link when the request comes; Silence leaves the request without an answer, so
    /// that the client has to notice by itself.
    /// </summary>
    public enum Fault
    {
        Drop,
        Silence,
    }

    [Fact]
    public void A_server_that_is_down_gives_a_message_whose_button_tries_again()
    {
        LocalServer.Dispose();
        Start();
        Answer(Text(100028, 1));
        StepUntil(() => Driver.TextOf("UI_Common_AlertMin").Length > 0);

        // The first press met a server that was still down and brought the same message again; the
        // next one finds it running.
        RestartServer();
        Answer(Text(100028, 1));
        ReachChoice();
    }

    [Theory]
    [InlineData(Request.LoginServer, Fault.Drop)]
    [InlineData(Request.LoginServer, Fault.Silence)]
    [InlineData(Request.GameServer, Fault.Drop)]
    [InlineData(Request.GameServer, Fault.Silence)]
    [InlineData(Request.EnterGame, Fault.Drop)]
    [InlineData(Request.EnterGame, Fault.Silence)]
    [InlineData(Request.CityInfo, Fault.Drop)]
    public void A_link_that_fails_during_the_login_is_tried_again(Request request, Fault fault)
    {
        ReloadWith(() => Break(request, fault));
        if (request == Request.LoginServer)
            Answer(Text(100028, 1));
        else
            StepUntil(() => Heard(CmdConstant.NetWorkReconnecting).Length == 1, "a reconnect");

        ReachGame();
    }

    /// <summary>
    /// The same code can lead to different messages: 101 gives 100028 at EnterGame and 1930003 at
    /// CityInfo, while at the two server logins it is first retried silently, as the next test
    /// shows.
    /// </summary>
    [Theory]
    [InlineData(Request.LoginServer, 1028, 100033)]
    [InlineData(Request.GameServer, 1028, 100033)]
    [InlineData(Request.GameServer, 1038, 100015)]
    [InlineData(Request.EnterGame, 101, 100028)]
    [InlineData(Request.EnterGame, 104, 3352007)]
    [InlineData(Request.CityInfo, 101, 1930003)]
    [InlineData(Request.CityInfo, 0, 1930003)]
    public void A_refusal_is_told_and_its_button_reloads(Request request, int code, int message)
    {
        ReloadWith(() => Refuse(request, code));
        Answer(Text(message, code));

        ReachGame();
    }

    [Theory]
    [InlineData(Request.LoginServer, 101, 101)]
    [InlineData(Request.GameServer, 101, 101)]
    [InlineData(Request.LoginServer, 0, 1)]
    public void An_unknown_code_or_an_empty_reply_gets_one_silent_retry(Request request, int code, int shown)
    {
        ReloadWith(() => Refuse(request, code));
        ReachGame();

        // Two refusals are planned: the login of the reload takes the first, its silent retry the
        // second, and only then is the message due. An empty reply, code 0, is shown as 1.
        Refuse(request, code);
        Refuse(request, code);
        Send(CmdConstant.ReloadGame);
        Answer(Text(100028, shown));
        ReachGame(entries: 2);
    }

    [Theory]
    [InlineData(Request.LoginServer)]
    [InlineData(Request.GameServer)]
    [InlineData(Request.EnterGame)]
    [InlineData(Request.CityInfo)]
    public void A_link_that_is_lost_right_after_the_choice_does_not_strand_the_new_player(Request request)
    {
        Start();
        ReachChoice();
        Break(request, Fault.Drop);
        PickAndConfirm();
        // When the login server was not reached, the choice is asked for again; after a later loss
        // the client carries it through the reconnect.
        if (request == Request.LoginServer)
        {
            Answer(Text(100028, 1));
            ReachChoice();
            PickAndConfirm();
        }

        ReachGame();
        Driver.PointOf("Pl_Head");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_link_that_is_lost_at_the_agreement_brings_it_up_again(bool isNewPlayer)
    {
        if (isNewPlayer)
        {
            Switches.AgreementVersion = 1;
            Start();
            ReachChoice();
            ChooseCivilisation();
        }
        else
        {
            ReloadWith(() => Switches.AgreementVersion = 1);
        }

        WaitFor(UI.s_Agreement);
        LocalServer.Faults.DropLinks();
        // Pressed too early, the button would answer the agreement of the lost session. The second
        // entry and the complete login data show that the new one has come this far.
        StepUntil(() => Entries == 2 && Keeper.IsCacheLoginDataCompleted(), "a reconnect");
        Driver.Pause(0.5);
        Driver.Tap("UI_Win_Agreement/UI_btnOK");

        ReachGame();
        Driver.PointOf("Pl_Head");
    }

    [Fact]
    public void A_player_may_take_his_time_over_the_choice_and_signs_with_it()
    {
        Switches.AgreementVersion = 1;
        Start();
        ReachChoice();
        Pass(seconds: 70);
        PickAndConfirm();

        ReachGame();
        Assert.Empty(Heard(CmdConstant.NetWorkReconnecting));
        Assert.Equal(1, StandInSdk.Current.Accounts.CurrentAccount.SignedAgreementVersion);
    }

    [Fact]
    public void A_wrong_key_ends_the_session_and_is_told_only_once()
    {
        StartInGame();
        Net.SaveLoginInfo(Net.MServerIp, Net.MServerPort, Net.MUserName, "not the key", "", 0);
        Net.Connection();
        Answer(Text(100072));

        Driver.Tap("UI_MainLogin");
        ReachGame();
        // The mark of the expired session has to be cleared again, since the message is due only
        // once.
        Assert.Equal(0, Preferences.GetInt(LoginCommand.SessionExpiredKey));
    }

    [Fact]
    public void A_ban_during_a_reconnect_leads_to_the_login_window_and_from_there_through_loading()
    {
        StartInGame();
        // Planned before the links are dropped, so that the reconnect runs into the refusal.
        Refuse(Request.GameServer, 1030);
        LocalServer.Faults.DropLinks();
        Answer(Text(100049), ConfirmButton);

        Driver.Tap("UI_MainLogin");
        ReachGame();
    }

    [Fact]
    public void A_lost_link_is_restored_behind_the_spinner_and_closes_the_windows()
    {
        StartInGame();
        CoreUtils.uiManager.ShowUI(UI.s_AccountCenter);
        WaitFor(UI.s_AccountCenter);
        LocalServer.Faults.DropLinks();
        StepUntil(() => Keeper.IsReconnecting && CoreUtils.uiManager.ExistUI(UI.s_reConnecting));

        ReachGame();
        WaitUntilClosed(UI.s_AccountCenter);
        Assert.Empty(Heard(CmdConstant.ReloadGame));
    }

    [Fact]
    public void A_silent_link_is_given_up_only_once_the_player_is_back_in_the_window()
    {
        StartInGame();
        Driver.Pause(0.5);
        LocalServer.Faults.MuteLinks();
        ClientUtils.ApplicationPause(inFront: false);
        Pass(seconds: 25);
        // 25 seconds of silence in the background are not held against the link; the reconnect
        // comes once the window is in front again.
        Assert.Empty(Heard(CmdConstant.NetWorkReconnecting));

        ClientUtils.ApplicationPause(inFront: true);
        ReachGame();
    }

    [Fact]
    public void A_server_that_is_back_after_some_seconds_finds_its_players_still_there()
    {
        StartInGame();
        LocalServer.Dispose();
        Pass(seconds: 25);

        RestartServer();
        ReachGame();
        Assert.Empty(Heard(CmdConstant.ReloadGame));
    }

    [Fact]
    public void A_server_that_stays_away_gets_three_reconnects_and_one_login_before_the_player_is_asked()
    {
        StartInGame();
        LocalServer.Dispose();
        StepUntil(() => Driver.TextOf("UI_Common_AlertMin").Length > 0, "a message", seconds: 60);
        // Taken before the server is back, since answering the message sets off further logins
        // that must not be counted.
        var attempts = Heard(CmdConstant.LoginEvent).Select(state => state.BodyAs<LoginState>()).ToArray();

        RestartServer();
        Answer(Text(100032));
        Assert.Equal([.. Enumerable.Repeat(LoginState.ConnectGameServer, 3), LoginState.ConnectLoginServer], attempts);
        ReachGame();
    }

    [Theory]
    [InlineData(KickoutReason.KKickoutReasonDuplicateLogin, 100147, true)]
    [InlineData(KickoutReason.KKickoutReasonKickout, 100044, true)]
    [InlineData(KickoutReason.KKickoutReasonServerShutDown, 100033, false)]
    public void A_kick_out_is_told_and_not_reconnected(KickoutReason reason, int message, bool quits)
    {
        StartInGame();
        LocalServer.Kick(reason);
        Answer(Text(message));

        Assert.Empty(Heard(CmdConstant.NetWorkReconnecting));
        // Where the button quits, the game is not reached again; the shutdown message leads back
        // into a login.
        Assert.Equal(quits, GameLoop.IsQuitRequested);
        if (!quits)
            ReachGame();
    }

    [Theory]
    [InlineData(ConfirmButton, 0)]
    [InlineData(CancelButton, 1)]
    public void A_ban_in_the_game_reloads_whichever_button_is_pressed(string button, int pages)
    {
        StartInGame();
        LocalServer.Kick(KickoutReason.KKickoutReasonBanAccount);
        Answer(Text(100049), button);

        WaitFor(UI.s_AccountLoginMain);
        Assert.Single(Heard(CmdConstant.ReloadGame));
        // Both buttons reload, and the cancel button opens one page in the browser besides.
        Assert.Equal(pages, Browsed.Count);
    }

    [Fact]
    public void A_kick_out_for_another_reason_is_only_a_lost_link()
    {
        StartInGame();
        LocalServer.Kick(KickoutReason.KKickoutReasonKeepLiveTimeout);

        ReachGame();
    }

    [Fact]
    public void A_role_that_has_become_unknown_gives_a_message()
    {
        StartInGame();
        Refuse(Request.LoginServer, 1038);
        // Connection logs in anew from the running game, so it is this call that meets the
        // refusal.
        Net.Connection();
        Answer(Text(100015, 1038));

        ReachGame();
    }

    [Fact]
    public void The_game_is_entered_in_the_first_frame_with_a_fog()
    {
        ReloadWith(() => { });
        StepUntil(() => Steps.Contains(10));
        StepUntil(() => Shortcuts.FindMediator<FogSystemMediator>()?.FogSystem != null);
        // The fog is taken away before step 51. For 30 further frames step 55 must not come, and
        // once the fog is back, a single frame is enough for it, exactly once.
        var fog = Shortcuts.Global<FogSystemMediator>();
        var shown = fog.FogSystem;
        fog.FogSystem = null;
        StepUntil(() => Steps.Contains(51));
        Step(30);
        Assert.DoesNotContain(55, Steps);

        fog.FogSystem = shown;
        Step();
        Assert.Single(Steps, 55);
    }

    [Fact]
    public void A_refused_device_report_doubles_the_pause_and_an_accepted_one_resets_it()
    {
        StartInGame();
        Driver.Pause(0.5);
        LocalServer.Faults.RefuseNext<MsgCL2GSClientLogInfoRequest>(1);
        var times = new List<double>();
        Net.netClient!.IsNetworkingViewerEnable = true;
        Net.netClient.OnSendMessage = (_, message) =>
        {
            if (message is MsgCL2GSClientLogInfoRequest)
                times.Add(Time.Now);
        };

        Send(CmdConstant.SendClientInfoLog);
        StepUntil(() => times.Count == 3, "three reports", seconds: 100);
        // Sent at 0, 60 and 90 seconds, the three reports give the pauses 60 and 30: the refused
        // first one doubles the pause of 30, the accepted second one brings it back. Rounding
        // takes out the fraction of a frame.
        Assert.Equal([60, 30], times.Zip(times.Skip(1), (earlier, later) => Math.Round(later - earlier)));
    }

    private void Pass(double seconds)
    {
        // StepUntil gets one second more than the wait, so that its own limit is not reached
        // first.
        var end = Time.Now + seconds;
        StepUntil(() => Time.Now >= end, seconds: seconds + 1);
    }

    private void PickAndConfirm()
    {
        Driver.Tap("CreateCharFlagItem[0]/img_civilization");
        Driver.Tap("UI_btn_ok");
    }

    private void Refuse(Request request, int code)
    {
        // The message type is a type argument and has to be fixed at compile time, while
        // InlineData passes an enum; the switch joins the two. A value added to Request would fall
        // into the last arm and hit CityInfo.
        Action<int> refuse = request switch
        {
            Request.LoginServer => LocalServer.Faults.RefuseNext<MsgCL2LSLoginRequest>,
            Request.GameServer => LocalServer.Faults.RefuseNext<MsgCL2GSLoginRequest>,
            Request.EnterGame => LocalServer.Faults.RefuseNext<MsgCL2GSEnterGameRequest>,
            _ => LocalServer.Faults.RefuseNext<MsgCL2GSCityInfoRequest>,
        };
        refuse(code);
    }

    private void Break(Request request, Fault fault)
    {
        // Same mapping as in Refuse, with the same last arm. The method groups name the generic
        // overload below, which takes the Fault alone.
        Action<Fault> plan = request switch
        {
            Request.LoginServer => Break<MsgCL2LSLoginRequest>,
            Request.GameServer => Break<MsgCL2GSLoginRequest>,
            Request.EnterGame => Break<MsgCL2GSEnterGameRequest>,
            _ => Break<MsgCL2GSCityInfoRequest>,
        };
        plan(fault);
    }

    private void Break<TRequest>(Fault fault) where TRequest : IMessage
    {
        if (fault == Fault.Drop)
            LocalServer.Faults.DropOnNext<TRequest>();
        else
            LocalServer.Faults.IgnoreNext<TRequest>();
    }
}
