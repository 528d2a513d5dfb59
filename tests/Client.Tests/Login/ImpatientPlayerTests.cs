/*
 * Plays input that comes too early: the back key while a window has been requested but is not yet
 * visible, and taps before the start-up has shown anything. Either way the login must still arrive
 * at the window it was heading for.
 */
namespace Client.Tests;

public sealed class ImpatientPlayerTests : LoginTest
{
    [Theory]
    [InlineData("UI_Win_MainTain")]
    [InlineData("UI_Win_LoginMain")]
    [InlineData("UI_Win_Agreement")]
    public void The_back_key_does_not_take_away_a_window_that_the_login_has_only_just_asked_for(string name)
    {
        var window = new[] { UI.s_Maintain, UI.s_AccountLoginMain, UI.s_Agreement }.Single(info => info.assetName == name);
        ReloadWith(() =>
        {
            if (window == UI.s_Maintain)
                Announce(-60, 3600);
            else if (window == UI.s_AccountLoginMain)
                LoginCommand.EndSession();
            else
                Switches.AgreementVersion = 1;
        });
        // ExistUI is already true for a requested window, while IsShown also needs it to be
        // active; the back key has to fall between the two.
        StepUntil(() => CoreUtils.uiManager.ExistUI(window));
        Assert.False(IsShown(window));

        CoreUtils.uiManager.PopLastWindowView();

        WaitFor(window);
    }

    [Fact]
    public void Who_clicks_before_anything_is_shown_starts_all_the_same()
    {
        Launch();
        for (var click = 0; click < 10; click++)
            Driver.Tap(Screen.Size / 2);
        ReachChoice();
    }
}
