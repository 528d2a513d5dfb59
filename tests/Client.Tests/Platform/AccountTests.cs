using Codes = Client.TessivSDKConstant.ErrorCode;

namespace Client.Tests;

public sealed class AccountTests : PlatformTest
{
    private const string Password = "secret123";

    /// <summary>
    /// Asked anew on each use, so no instance is held across a Restart.
    /// </summary>
    private static TessivAccountManagementGuideline Guideline => TessivAccountManagementGuideline.shareInstance();

    [Fact]
    public void The_first_start_makes_a_guest_and_the_next_one_finds_it()
    {
        // Before a login there is a session object whose isNull is true, not a null reference, so
        // its getters can still be called and give an empty id and the type NONE.
        Assert.True(TessivSession.currentSession.isNull());
        Assert.Equal(("", TessivLoginType.NONE), (TessivSession.currentSession.getTessivId(), TessivSession.currentSession.getLoginType()));

        var first = LogIn();
        // Taken before the restart, because the comparison needs the id, the access key and the
        // device id as the first launch had them.
        var known = (first.getTessivId(), first.getAccesskey(), TessivSDKUtils.shareInstance().getGuestDeviceId());
        Assert.Matches("^[0-9]{10}$", first.getTessivId());
        Assert.Equal((TessivLoginType.GUEST, true, false), (first.getLoginType(), first.isValid(), first.isHasBind()));

        Restart();
        var second = LogIn();
        Assert.Equal(known, (second.getTessivId(), second.getAccesskey(), TessivSDKUtils.shareInstance().getGuestDeviceId()));
    }

    [Fact]
    public void A_bound_name_leads_back_to_its_account_with_the_right_password_only()
    {
        var guest = LogIn().getTessivId();
        var profile = LoadProfile();
        Assert.Null(profile.getBindingProfile(TessivLoginType.Tessiv_PASSPORT));

        Enter("Ada");
        Assert.True(Bind(Login.BindToTessivPassport).Error!.isNone());
        // A profile is a snapshot: the one loaded before the bind still lacks the name, while
        // getUserProfile already returns one that has it.
        Assert.Null(profile.getBindingProfile(TessivLoginType.Tessiv_PASSPORT));
        Assert.Equal("Ada", Guideline.getUserProfile().getBindingProfile(TessivLoginType.Tessiv_PASSPORT)!.getDisplayName());
        Assert.Equal(GuestBindState.BIND_CURRENT_DEVICE, profile.getDeviceBindState());

        // Nobody has used this name yet, so switching to it makes a new account. It is not the
        // guest of this device, hence the bind state NONE below.
        Enter("Bob");
        var bob = LogIn(Login.SwitchToTessivPassport).getTessivId();
        Assert.NotEqual(guest, bob);
        Assert.Equal(GuestBindState.NONE, LoadProfile().getDeviceBindState());

        // The plain login after a restart returns to the account used last, which is Bob's and not
        // the guest's.
        Restart();
        Assert.Equal(bob, LogIn().getTessivId());
        Enter("Ada", "another123");
        var (error, session) = Try(Login.SwitchToTessivPassport);
        Assert.Equal((Codes.PASSWORD_INCORRECT_ERROR_CODE, null), (error!.getCode(), session));
        // A refused switch must leave the running session alone.
        Assert.Equal(bob, TessivSession.currentSession.getTessivId());

        // The spaces and the small letter still find "Ada", and that name leads to the guest
        // account it was bound to at the start of the test.
        Enter(" ada ");
        session = LogIn(Login.SwitchToTessivPassport);
        Assert.Equal((guest, TessivLoginType.Tessiv_PASSPORT, true), (session.getTessivId(), session.getLoginType(), session.isHasBind()));
    }

    [Fact]
    public void A_name_of_another_account_is_not_bound_and_tells_its_owner_only_to_who_knows_the_password()
    {
        // Switching to the unknown name creates the owner, and the guest login then moves to a
        // second account that tries to claim the same name.
        Enter("Ada");
        var owner = LogIn(Login.SwitchToTessivPassport).getTessivId();
        LogIn(Login.GuestLogin);

        var (error, userId) = Bind(Login.BindToTessivPassport);
        Assert.Equal((Codes.AlreadyBound, owner), (error!.getCode(), userId));

        // With the wrong password the answer carries an empty id, so the owner is told only to
        // someone who proves to know the account.
        Enter("Ada", "another123");
        (error, userId) = Bind(Login.BindToTessivPassport);
        Assert.Equal((Codes.PASSWORD_INCORRECT_ERROR_CODE, ""), (error!.getCode(), userId));
        Assert.False(TessivSession.currentSession.isHasBind());
    }

    [Fact]
    public void The_box_is_asked_before_an_account_is_made_or_changed_and_can_refuse()
    {
        var asked = new List<(string, AccountState, TessivLoginType)>();
        var sure = false;
        // The box reads the captured variable when it replies, so one handler refuses first and
        // agrees later.
        Login.setCheckStateBox((userId, state, type, reply) =>
        {
            asked.Add((userId, state, type));
            reply(sure);
        });

        // A refusal ends the route without calling back at all. The steps leave time for a late
        // callback to show itself, and no account may have been stored.
        Login.GuestLogin((_, _) => Assert.Fail("The route went on."));
        Step(10);
        Assert.Empty(StandIn.Store.State.Accounts);

        sure = true;
        var id = LogIn(Login.GuestLogin).getTessivId();
        Assert.Equal(id, LogIn(Login.GuestLogin).getTessivId());
        var create = ("", AccountState.CreateAccount, TessivLoginType.GUEST);
        // Creation is asked twice, once for the refused try and once for the accepted one, both
        // with an empty id as no account exists yet. The third login finds a session and so asks
        // about a change, naming the current id.
        Assert.Equal([create, create, (id, AccountState.ChangeAccount, TessivLoginType.GUEST)], asked);
    }

    [Fact]
    public void An_expired_session_is_reported_and_a_chosen_login_renews_it()
    {
        var id = LogIn().getTessivId();
        StandIn.ExpireSession();
        Restart();
        var expired = new List<TessivSession>();
        // The delegate collects each report of expiry, so the count tells how often the game would
        // be notified.
        Login.setLoginDelegate(expired.Add);

        // The automatic login does not renew an expired session: it answers Cancelled and hands
        // the delegate a session that keeps its id but is no longer valid.
        Assert.Equal(Codes.Cancelled, Try(Login.AutoLogin).Error!.getCode());
        Assert.Equal((id, false), (Assert.Single(expired).getTessivId(), expired[0].isValid()));
        // Loading a profile with the expired session yields a null profile and makes the second
        // report counted below.
        Assert.True(LoadProfile().isNull());
        Assert.Equal(2, expired.Count);

        // A login the player chooses renews the same account, after which the plain login works
        // again.
        Assert.Equal(id, LogIn(Login.GuestLogin).getTessivId());
        Assert.True(LogIn().isValid());
    }

    [Fact]
    public void A_ban_lies_beneath_the_error_on_every_route()
    {
        // The id must come from a real login first, since the ban is set by account id.
        Switches.Banned.Add(LogIn().getTessivId());

        Assert.Equal("911", Try(Login.AutoLogin).Error!.getUnderlyingException().getCode());
        Assert.Equal("911", Try(Login.GuestLogin).Error!.getUnderlyingException().getCode());
    }

    /// <summary>
    /// Two kinds of refusal are kept apart: a route that does not exist here gives NotAvailable,
    /// while an outside service that yields no token gives neither error nor session. ExternalToken
    /// is left unset in this test for that reason.
    /// </summary>
    [Fact]
    public void The_routes_of_phones_are_answered_without_a_session()
    {
        Assert.Equal(Codes.NotAvailable, Try(Login.SwitchToGameCenter).Error!.getCode());
        Assert.Equal((null, null), Try(Login.SwitchToGooglePlay));
        Assert.Equal((null, null), Bind(Login.BindToGooglePlay));
        var forged = Try(done => Login.SwitchByThirdAccount(TessivLoginType.FACEBOOK, "made up", done));
        Assert.Equal(Codes.NotAvailable, forged.Error!.getCode());

        var answers = new List<(TessivException?, TessivSession?)>();
        // Called without a waiting helper, so the assertion also shows that the callback has run,
        // once, before the call returns.
        Login.SwitchToFacebook((error, session) => answers.Add((error, session)));
        Assert.Equal([(null, null)], answers);
        Assert.True(TessivSession.currentSession.isNull());
    }

    [Fact]
    public void The_held_profile_serves_only_its_own_session()
    {
        LogIn();
        LoadProfile();
        var atOnce = false;
        // No step follows this call, so the flag can be true only if the held profile was served
        // before the call returned.
        Guideline.loadUserFromServerOrCache((error, _) => atOnce = error.isNone());
        Assert.True(atOnce);

        Switches.ExternalToken = "token";
        Bind(Login.BindToGooglePlay);
        LogIn(Login.SwitchToGooglePlay);
        // The session has changed since the profile was held. Getting GOOGLE_PLAY proves that the
        // guest's profile was not handed out again.
        var profile = Await<TessivUserProfile>(done => Guideline.loadUserFromServerOrCache((_, loaded) => done(loaded)));
        Assert.Equal(TessivLoginType.GOOGLE_PLAY, profile.getLoginTypeEnum());
    }

    [Fact]
    public void Secrets_stay_out_of_logs_and_texts_and_the_file_is_private()
    {
        const string Token = "outside-token";
        Switches.ExternalToken = Token;
        var session = LogIn();
        Enter("Ada");
        Bind(Login.BindToTessivPassport);
        Assert.Equal(TessivLoginType.FACEBOOK, LogIn(Login.SwitchToFacebook).getLoginType());
        var authorization = new TessivThirdPartyAuthorizationProfile();
        authorization.setToken(Token);

        // Interpolation calls ToString on the sessions and the authorization, so their texts are
        // searched together with the log lines.
        var shown = string.Join('\n', [.. Logged, $"{session}", $"{TessivSession.currentSession}", $"{authorization}"]);
        // Shows that the login really was logged; without it the checks for missing secrets could
        // pass on an empty log.
        Assert.Contains("LoginFacebook Success Response", shown);
        Assert.All([Password, Token, session.getAccesskey()], secret => Assert.DoesNotContain(secret, shown));
        // The access key is left out of this list because the file has to hold it to log in again.
        Assert.All([Password, Token], secret => Assert.DoesNotContain(secret, File.ReadAllText(StandIn.Store.FilePath)));
        // Unix file modes are not supported on Windows. Elsewhere the mode must be exactly read
        // and write for the owner.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(StandIn.Store.FilePath));
    }

    [Fact]
    public void A_damaged_file_is_kept_and_one_that_cannot_be_written_fails_the_login()
    {
        var path = StandIn.Store.FilePath;
        // A directory in the place of the file makes the write fail whatever rights the test runs
        // with.
        Directory.CreateDirectory(path);
        Assert.Equal(Codes.StorageFailed, Try(Login.AutoLogin).Error!.getCode());
        Assert.True(TessivSession.currentSession.isNull());

        Directory.Delete(path);
        // A directory under the name of the copy leaves no copy to recover from, so the damaged
        // text has to be set aside and the login starts afresh.
        Directory.CreateDirectory(path + ".copy");
        File.WriteAllText(path, "{\"Accounts\": [");
        LogIn();
        Assert.Equal("{\"Accounts\": [", File.ReadAllText(Assert.Single(Directory.GetFiles(Path.GetDirectoryName(path)!, "*.damaged-*"))));
    }

    /// <summary>
    /// The cases are text cut off in the middle, valid JSON with a null account, a null binding
    /// inside an account, and, for the null argument, no file at all.
    /// </summary>
    [Theory]
    [InlineData("{\"Accounts\": [")]
    [InlineData("{\"Accounts\": [null]}")]
    [InlineData("{\"Accounts\": [{\"Bindings\": [null]}]}")]
    [InlineData(null)]
    public void A_damaged_or_missing_file_gives_way_to_its_last_good_copy(string? damaged)
    {
        LogIn();
        var key = StandIn.Accounts.CurrentAccount.AccessKey;
        File.Delete(StandIn.Store.FilePath);
        if (damaged != null)
            File.WriteAllText(StandIn.Store.FilePath, damaged);

        // A second store over the same directory reads the files as a new launch would.
        var store = new StandInStore(Path.GetDirectoryName(StandIn.Store.FilePath)!);

        Assert.Equal(key, Assert.Single(store.State.Accounts).AccessKey);
        // The recovered state is also written back to the main file, not only held in memory.
        Assert.Contains(key, File.ReadAllText(store.FilePath));
        Assert.Null(store.SetAside);
    }

    [Fact]
    public void The_window_registers_a_name_refuses_a_wrong_password_and_answers_when_closed()
    {
        var driver = new ScriptDriver(Clock) { Patience = 3 };
        var answers = new List<string>();
        void Open()
        {
            // Waits for the previous window to go, so that taps cannot land on one that is still
            // closing.
            driver.WaitUntilGone("UI_Win_Passport");
            Login.SwitchToTessivPassport((error, _) => answers.Add(error!.getCode()));
        }

        void Submit(params (string Field, string Text)[] entries)
        {
            // Select all comes before typing so that the new text replaces the old. Fields that
            // are not named keep their text, which is why later calls pass only what changes.
            foreach (var (field, text) in entries)
            {
                driver.Tap(field);
                driver.PressKey(Key.A, KeyModifiers.Control);
                driver.Type(text);
            }

            driver.Tap("btn_continue/btn_languageButton");
            driver.Pause(0.2);
        }

        Open();
        // "short" has five characters, below the minimum of eight. The next try is long enough,
        // but the name is new, so the window asks for the password again before registering it.
        Submit(("ipt_name", "Ada"), ("ipt_password", "short"));
        driver.Expect("lbl_fault", "8 to 16");
        Submit(("ipt_password", Password));
        driver.Expect("lbl_fault", "Repeat");
        Assert.DoesNotContain(Password, driver.TextOf("ipt_password"));
        Submit(("ipt_repeat", Password));
        // An empty code means success.
        Assert.Equal([""], answers);

        Open();
        // The name exists now, so a different password is reported as wrong instead of starting a
        // registration. Closing the window must still answer the caller, with Cancelled.
        Submit(("ipt_name", "Ada"), ("ipt_password", "another123"));
        driver.Expect("lbl_fault", "wrong");
        driver.PressKey(Key.Escape);
        driver.Pause(1);
        Assert.Equal(["", Codes.Cancelled], answers);
    }

    /// <summary>
    /// The entry stays until it is replaced, so one call can serve a switch and a later bind. The
    /// window test leaves it unset and types into the window instead.
    /// </summary>
    private static void Enter(string name, string password = Password) =>
        Switches.Passport = new PassportEntry { Name = name, Password = password };

    /// <summary>
    /// The error is dropped, so a failed load shows only as a profile whose isNull is true.
    /// </summary>
    private TessivUserProfile LoadProfile() => Await<TessivUserProfile>(done => Guideline.loadUser((_, profile) => done(profile)));
}
