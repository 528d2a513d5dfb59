/*
 * Checks that links to the site open the game's own web view and that the game goes on behind it.
 * The constructor puts back the default PlatformSite before a test starts the game; both tests
 * then wait for the page's text, close the view and look at the screen beneath.
 */
namespace Client.Tests;

/// <summary>The game as it ships, whose settings name no real site.</summary>
public sealed class SubstitutePageTests : LoginTest
{
    private const string Page = "UI_Win_WebView/lbl_page";
    private const string ClosePage = "UI_Win_WebView/btn_close";

    public SubstitutePageTests() => GameSettings.Current.PlatformSite = new GameSettings().PlatformSite;

    [Theory]
    [InlineData(false, "btn_service", 1907101)]
    [InlineData(false, "UI_facebook", 1907121)]
    [InlineData(true, "UI_facebook", 1907111)]
    public void A_link_to_the_site_shows_a_page_of_the_game(bool isOutdated, string button, int paragraph)
    {
        Announce(-60, 3600);
        // The same button leads to another paragraph when the version is too old: 1907111 in place
        // of 1907121.
        if (isOutdated)
            Config.loginBox.forceVersion = "99";
        Start();
        WaitFor(UI.s_Maintain);

        Driver.Tap($"UI_Win_MainTain/{button}");
        Driver.Expect(Page, Text(paragraph));
        Driver.Tap(ClosePage);

        WaitUntilClosed(UI.s_WebView);
        Assert.True(IsShown(UI.s_Maintain));
        Assert.Empty(Browsed);
    }

    [Fact]
    public void After_a_failed_login_the_game_stays_open_to_show_the_support_page()
    {
        Switches.Failures[SdkRequest.AutoLogin] = "5000";
        Start();
        Answer(Text(100132, "5000"));

        Driver.Expect(Page, Text(1907103));
        Driver.Tap(ClosePage);
        Driver.Tap("UI_MainLogin");
        Answer(Text(100074), ConfirmButton);

        ReachChoice();
        Assert.False(GameLoop.IsQuitRequested);
    }
}
