/*
 * Plays the login through the platform, with configurations that are missing and accounts that
 * fail, expire, are banned or are switched. The tests set Switches to make single SDK requests
 * fail or come back empty, start or reload the game, answer its messages and then look at the
 * windows, at Net and at the pages browsed. A fault has to be set before the step that meets it
 * and lifted before the retry. OpenAccountCentre is the common starting point of the tests that
 * need the account window.
 */
using Tables;

namespace Client.Tests;

public sealed class AccountLoginTests : LoginTest
{
    private const int NoServerList = 1930001;

    [Theory]
    [InlineData("not JSON")]
    [InlineData("{}")]
    [InlineData("""{"update":null,"loginBox":{"forceVersion":"new"},"LoginServer":[{"host":"","port":0}]}""")]
    [InlineData(null)]
    public void A_configuration_without_a_server_gives_a_message_and_sends_the_key_nowhere(string? configuration)
    {
        Switches.RawServerConfig = configuration;
        // For null the SDK request itself comes back empty. The other cases do get an answer, but
        // one that names no usable server.
        if (configuration == null)
            Switches.EmptyAnswers.Add(SdkRequest.Initialize);
        Start();
        StepUntil(() => Driver.TextOf("UI_Common_AlertMin").Length > 0, "a message");
        Assert.Empty(Net.MPassword);

        // Answering the message leads to another attempt, so the fault is lifted before the
        // answer.
        Switches.RawServerConfig = null;
        Switches.EmptyAnswers.Clear();
        Answer(Text(NoServerList));
        ReachChoice();
    }

    [Fact]
    public void Without_a_configuration_a_developer_has_a_server_of_his_own()
    {
        GameSettings.Current.DevelopmentLoginHost = "127.0.0.2";
        Switches.EmptyAnswers.Add(SdkRequest.Initialize);
        Start();
        StepUntil(() => Steps.Contains(40));

        Assert.Equal(("127.0.0.2", 11030), (Net.MServerIp, Net.MServerPort));
    }

    [Fact]
    public void The_stored_configuration_serves_when_the_platform_is_away()
    {
        ReloadWith(() => Switches.Failures[SdkRequest.Initialize] = "5000");

        ReachGame();
    }

    [Theory]
    [InlineData("5000", 1)]
    [InlineData("111201", 0)]
    [InlineData("0", 1)]
    public void A_failed_automatic_login_is_told_and_ends_the_game(string code, int pages)
    {
        // Code 0 stands for a request that comes back empty. The message then shows 0 where an
        // error code would be.
        if (code == "0")
            Switches.EmptyAnswers.Add(SdkRequest.AutoLogin);
        else
            Switches.Failures[SdkRequest.AutoLogin] = code;
        Start();
        Answer(Text(100132, code));

        StepUntil(() => GameLoop.IsQuitRequested);
        Assert.Equal(pages, Browsed.Count);
    }

    [Theory]
    [InlineData("114103")]
    [InlineData("5000")]
    public void An_automatic_login_that_leads_nowhere_opens_the_login_window(string code)
    {
        Switches.Failures[SdkRequest.AutoLogin] = code;
        // With the page request failing as well, 5000 no longer ends the game as in the test
        // above, but leads to the login window after its message. 114103 gets there without a
        // message.
        Switches.Failures[SdkRequest.Url] = "1";
        Start();
        if (code == "5000")
            Answer(Text(100132, code));

        Driver.Tap("UI_MainLogin");
        // Cancel has to leave the window open, since the same button is tapped again.
        Answer(Text(100074), CancelButton);
        Driver.Tap("UI_MainLogin");
        Answer(Text(100074), ConfirmButton);
        ReachChoice();
    }

    [Fact]
    public void An_expired_session_is_renewed_in_windows_that_the_back_key_leaves_open()
    {
        ReloadWith(StandInSdk.Current.ExpireSession);
        StepUntil(() => Driver.TextOf("UI_Common_AlertMin").Length > 0, "a message");
        // Ten more steps give the login window the chance to open too early, behind the message
        // that is still unanswered.
        Step(10);
        Assert.False(IsShown(UI.s_AccountLoginMain));
        Answer(Text(100072));

        Driver.Expect("UI_MainLogin", Text(100127));
        Driver.Tap("UI_OtherLogin");
        WaitFor(UI.s_AccountLoginOther);
        PressBack();
        Assert.True(IsShown(UI.s_AccountLoginMain) && IsShown(UI.s_AccountLoginOther));
        Assert.Null(LoosePath.Find("UI_GameCenter"));

        Switches.Failures[SdkRequest.Login] = "5000";
        Driver.Tap("UI_Machine");
        ExpectTip(Text(100132, "5000"));

        Switches.Failures.Clear();
        Driver.Tap("UI_Machine");
        ReachGame();
        WaitUntilClosed(UI.s_AccountLoginMain);
        WaitUntilClosed(UI.s_AccountLoginOther);
    }

    [Fact]
    public void A_banned_account_can_be_left_for_another()
    {
        ReloadWith(() => Switches.Banned.Add(Net.MUserName));
        Answer(Text(100049), CancelButton);
        Switches.Passport = new() { Name = "aldric", Password = "sword4ever" };

        Driver.Tap("UI_OtherLogin");
        Driver.Tap("UI_Tessiv");
        Answer(Text(100075), ConfirmButton);
        ReachChoice();
        Assert.Single(Browsed);
    }

    [Fact]
    public void The_player_is_told_why_a_damaged_account_file_leads_to_a_new_start()
    {
        var folder = Path.Combine(DataFolder, "platform");
        // The JSON breaks off in the middle. The damaged file is kept under another name, and the
        // message has to give exactly that name.
        Files.Write(Path.Combine(folder, "accounts.json"), "{\"Accounts\": [");
        Start();
        ReachChoice();

        Answer(Text(1906021, Path.GetFileName(Assert.Single(Directory.GetFiles(folder, "*.damaged-*")))));
    }

    [Fact]
    public void A_passport_can_be_entered_with_the_keyboard_alone()
    {
        OpenAccountCentre();
        // OpenAccountCentre has set a passport that would answer for the player. Without it the
        // window appears and wants to be typed into.
        Switches.Passport = null;
        Driver.Tap("UI_BindingTessiv/UI_Binding");
        Driver.PointOf("ipt_name");

        // The first Return comes after the password, while the last field is still empty. It must
        // not close the window, because the loop goes on typing there. The second Return, after
        // the repeated password, completes the entry.
        foreach (var (text, endsWithReturn) in new[] { ("aldric", false), ("sword4ever", true), ("sword4ever", true) })
        {
            Driver.Type(text);
            if (endsWithReturn)
                Driver.PressKey(Key.Return);
            Driver.PressKey(Key.Tab);
        }

        Driver.WaitUntilGone("UI_Win_Passport");
        Driver.Expect("UI_BindingTessiv", "aldric");
        Assert.DoesNotContain("sword", Driver.TextOf("UI_BindingTessiv"));
    }

    [Fact]
    public void The_account_centre_binds_a_passport_and_shows_it_at_once()
    {
        OpenAccountCentre();
        Driver.Expect("UI_BindingMachine", Text(100106));
        Driver.Expect("lbl_accountID", Net.MUserName);
        Assert.NotNull(LoosePath.Find("binding/safe"));
        // The second path is looked up only if the first gives null, so a null result means that
        // neither exists.
        Assert.Null(LoosePath.Find("UI_BindingMachine/UI_Binding") ?? LoosePath.Find("UI_BindingGameCenter"));

        Switches.Failures[SdkRequest.Bind] = "5000";
        Driver.Tap("UI_BindingTessiv/UI_Binding");
        ExpectTip(Text(100125, "5000"));

        Switches.Failures.Clear();
        Driver.Tap("UI_BindingTessiv/UI_Binding");
        Driver.Expect("UI_BindingTessiv", "aldric");
        Assert.Null(LoosePath.Find("UI_BindingTessiv/UI_Binding"));
        Assert.NotNull(LoosePath.Find("binding/safe"));

        PressBack();
        WaitUntilClosed(UI.s_AccountCenter);
    }

    [Fact]
    public void Without_its_profile_the_account_centre_shows_the_session_alone()
    {
        Switches.Failures[SdkRequest.LoadUser] = "5000";
        OpenAccountCentre();
        Driver.Pause(0.3);

        Driver.Expect("lbl_logName", Text(100103, Text(100127)));
        Assert.Null(LoosePath.Find("UI_BindingMachine") ?? LoosePath.Find("UI_BindingTessiv") ?? LoosePath.Find("binding/safe"));
    }

    [Fact]
    public void A_switch_asks_first_and_reloads_into_the_other_account()
    {
        OpenAccountCentre();
        // Both names are read before the switch replaces them. The question on the way back has to
        // show them again.
        var (guest, lord) = (Net.MUserName, Proxy<PlayerProxy>().PlayerName);
        Driver.Tap("UI_Change");
        Assert.False(Driver.WaitFor("UI_Win_AccountChange/UI_Machine").GetInChildren<GameButton>()!.IsInteractable());
        Driver.Tap("UI_Tessiv");
        Answer(Text(100075), ConfirmButton);
        ReachChoice();
        ChooseCivilisation();
        ReachGame();
        Assert.NotEqual(guest, Net.MUserName);

        CoreUtils.uiManager.ShowUI(UI.s_AccountSwitch);
        Driver.Tap("UI_Tessiv");
        ExpectTip(Text(100120));
        Driver.Tap("UI_Machine");
        Answer(Text(100078, $"{lord} ({guest})"), ConfirmButton);
        // The guest already has a civilisation, so this switch leads straight into the game,
        // unlike the first one. It is the second entry after the one in StartInGame, hence the 2.
        ReachGame(entries: 2);
        Assert.Equal(guest, Net.MUserName);
    }

    [Fact]
    public void A_switch_to_a_banned_account_leaves_the_game_running()
    {
        OpenAccountCentre();
        // The star covers the other account, whose name the test does not know beforehand. The ban
        // has to be noticed before the reload, or the running game would be lost.
        Switches.Banned.Add("*");
        Send(CmdConstant.SwitchAccount, TessivLoginType.Tessiv_PASSPORT);
        Answer(Text(100075), ConfirmButton);
        Answer(Text(100049), ConfirmButton);

        Assert.Empty(Heard(CmdConstant.ReloadGame));
    }

    [Fact]
    public void A_session_that_expires_in_the_game_reloads_into_the_login_window()
    {
        StartInGame();
        StandInSdk.Current.ExpireSession();
        // Opening the account window makes the game meet the expired session, and the message
        // follows.
        CoreUtils.uiManager.ShowUI(UI.s_AccountCenter);
        Answer(Text(100072));

        Driver.Tap("UI_MainLogin");
        ReachGame();
    }

    private void OpenAccountCentre()
    {
        Switches.Passport = new() { Name = "aldric", Password = "sword4ever" };
        StartInGame();
        CoreUtils.uiManager.ShowUI(UI.s_AccountCenter);
        WaitFor(UI.s_AccountCenter);
    }
}
