/*
 * Tests the agreement window as part of the login. Check sends the agreement notification and lets
 * time pass; the login may then finish at once or wait until the button is tapped, and
 * LoginInitFinish, collected from the constructor on, tells which. Other tests open the same
 * window only for viewing, or open the web page window behind its links.
 */
namespace Client.Tests;

public sealed class AgreementWindowTests : PlatformTest
{
    private const string Window = "UI_Win_Agreement";
    private const string Button = "UI_Win_Agreement/UI_btnOK";

    private readonly ScriptDriver _driver;
    private readonly List<Notification> _finished;

    public AgreementWindowTests()
    {
        // The login comes first because without a session no signature is asked for.
        LogIn();
        _driver = new ScriptDriver(Clock) { Patience = 5 };
        _finished = Listen(CmdConstant.LoginInitFinish);
    }

    [Fact]
    public void A_new_account_signs_once_and_the_login_waits_for_it()
    {
        var progress = Listen(CmdConstant.SetLoadingProgress);
        Check();
        _driver.Expect(Window, "Before you begin");
        // The back key must not get past an unsigned agreement: after another 60 steps the window
        // is still open and the login still waits.
        _driver.PressKey(Key.Escape);
        Step(60);
        Assert.True(UI.s_Agreement.IsActive);
        Assert.Empty(_finished);
        Assert.Equal(75, Assert.Single(progress).BodyAs<int>());

        // The point is taken once, so the second tap hits the same place even if the window is
        // already closing. Two taps must finish the login only once.
        var point = _driver.PointOf(Button);
        _driver.Tap(point);
        _driver.Tap(point);
        _driver.WaitUntilGone(Window);
        Assert.Single(_finished);

        // The version is signed now, so the check finishes the login without a window and brings
        // the count to two.
        Check();
        Assert.False(UI.s_Agreement.IsActive);
        Assert.Equal(2, _finished.Count);
    }

    [Fact]
    public void A_failed_signing_is_told_and_can_be_tried_again()
    {
        // A failure keeps the window open and the login waiting, so the same button can be used
        // again.
        Switches.Failures[SdkRequest.Sign] = "500";
        Check();
        _driver.Tap(Button);
        _driver.Expect("TipLayer", "error 500");
        Assert.Empty(_finished);

        Switches.Failures.Clear();
        _driver.Tap(Button);
        _driver.WaitUntilGone(Window);
        Assert.Single(_finished);
    }

    [Fact]
    public void An_answer_that_comes_after_a_reload_does_not_finish_the_next_login()
    {
        Check();
        _driver.PointOf(Button);
        // Clicking directly and closing everything before the next step ensures that the answer to
        // the signing arrives only after the reload.
        LoosePath.Find(Button)!.GetInChildren<GameButton>()!.Clicked.Invoke();
        CoreUtils.uiManager.CloseAll(isForceClose: true, returnToLogin: true);
        Step(30);
        Assert.Empty(_finished);
    }

    /// <summary>
    /// None of these answers may block the login: a failed request, an empty one and a version with
    /// nothing to sign each finish it once without a window.
    /// </summary>
    [Theory]
    [InlineData("failure")]
    [InlineData("empty")]
    [InlineData("nothing to sign")]
    public void The_login_goes_on_when_the_status_brings_no_file(string answer)
    {
        if (answer == "failure")
            Switches.Failures[SdkRequest.AgreementStatus] = "500";
        else if (answer == "empty")
            Switches.EmptyAnswers.Add(SdkRequest.AgreementStatus);
        else
            Switches.AgreementVersion = 0;

        Check();
        Assert.Single(_finished);
        Assert.False(UI.s_Agreement.IsActive);
    }

    /// <summary>
    /// With canWait true and the guide unfinished, the window stays away and the login finishes at
    /// once. An urgent file, or a finished guide, brings the window and holds the login.
    /// </summary>
    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(true, true, true)]
    public void Only_an_urgent_file_interrupts_the_guide(bool canWait, bool guideComplete, bool shown)
    {
        Switches.AgreementCanWait = canWait;
        Facade.RegisterProxy(new PlayerProxy());
        Facade.RegisterProxy(new TaskProxy());
        Facade.RegisterProxy(new GuideProxy());
        GuideProxy.IsOpenGuide = !guideComplete;
        Check();
        Assert.Equal(shown, UI.s_Agreement.IsActive);
        Assert.Equal(shown ? 0 : 1, _finished.Count);
    }

    [Theory]
    [InlineData(SystemLanguage.English, true)]
    [InlineData(SystemLanguage.German, false)]
    public void The_caption_keeps_its_spaces_only_in_some_languages(SystemLanguage language, bool keeps)
    {
        LanguageUtils.SetLanguage((int)language);
        Check();
        var caption = _driver.TextOf("lbl_Content");
        // The character U+00A0 is the space that does not break a line. English keeps ordinary
        // spaces, while in German every one is replaced.
        Assert.Equal((keeps, !keeps), (caption.Contains(' '), caption.Contains('\u00A0')));
    }

    [Theory]
    [InlineData(0, "Terms of Service", "Fair play")]
    [InlineData(1, "Privacy Policy", "Deleting your data")]
    public void Each_link_opens_its_page_inside_the_game(int link, string title, string heading)
    {
        Check();
        _driver.Tap($"pl_links/btn_treaty[{link}]");
        _driver.Expect("UI_Win_WebView/lbl_title", title);
        _driver.Expect("UI_Win_WebView/lbl_page", heading);
        _driver.Tap("UI_Win_WebView/btn_close");
        _driver.WaitUntilGone("UI_Win_WebView");

        _driver.Tap(Button);
        _driver.WaitUntilGone(Window);
        Assert.Single(_finished);
    }

    [Fact]
    public void Viewing_signs_nothing_and_the_back_key_closes_one_window_at_a_time()
    {
        var assigned = Await<TessivAssignedAgreements>(done => Sdk.getAgreementSigning().requestAssignedAgreements((_, all) => done(all)));
        // Handing the agreements to the window opens it for viewing, so its button just closes it
        // and no login is finished.
        CoreUtils.uiManager.ShowUI(UI.s_Agreement, null, assigned);
        _driver.Tap("pl_links/btn_treaty");
        _driver.PointOf("UI_Win_WebView/btn_close");
        _driver.PressKey(Key.Escape);
        _driver.WaitUntilGone("UI_Win_WebView");

        _driver.Tap(Button);
        _driver.WaitUntilGone(Window);
        Assert.Empty(_finished);
    }

    [Fact]
    public void A_list_without_agreements_shows_no_link()
    {
        // A null list must still give a usable window, with the button but no link.
        CoreUtils.uiManager.ShowUI(UI.s_Agreement, null, new TessivAssignedAgreements(null));
        _driver.PointOf(Button);
        Assert.Null(LoosePath.Find("btn_treaty"));
    }

    /// <summary>
    /// The web address is offered, but its query must not appear in the window. An unknown page of
    /// the game's own site and a file address show the title without a button for the browser.
    /// </summary>
    [Theory]
    [InlineData("https://example.com/news?key=secret", true)]
    [InlineData("https://www.hearthmarch.example/unknown", false)]
    [InlineData("file:///etc/passwd", false)]
    public void Another_page_is_offered_to_the_browser_if_it_is_on_the_web(string url, bool offered)
    {
        HotfixUtil.OpenUrl(url, "News");
        _driver.Expect("UI_Win_WebView/lbl_title", "News");
        Assert.Null(LoosePath.Find("lbl_page"));
        Assert.Equal(offered, LoosePath.Find("btn_open") != null);
        Assert.DoesNotContain("secret", _driver.TextOf("UI_Win_WebView"));
    }

    private void Check()
    {
        Facade.SendNotification(CmdConstant.AgreementCheck);
        // The status is answered later, so steps must pass before the window or the end of the
        // login can be seen.
        Step(60);
    }
}
