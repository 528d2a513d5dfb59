/*
 * Plays the whole login of a new player up to the agreement window, disturbs it there, and checks
 * that signing still leads into the game. The trouble is named by its text, and prefixes and
 * suffixes of that text pick the steps, so a renamed case can silently lose one.
 */
namespace Client.Tests;

public sealed class AgreementRoadTests : LoginTest
{
    private const string Button = "UI_Win_Agreement/UI_btnOK";

    [Theory]
    [InlineData("nothing")]
    [InlineData("a lost link")]
    [InlineData("a lost link with a page open")]
    [InlineData("a reload")]
    [InlineData("a long read")]
    public void A_new_player_gets_from_the_agreement_into_the_game_after(string trouble)
    {
        Switches.AgreementVersion = 1;
        Start();
        ReachChoice();
        ChooseCivilisation();
        WaitFor(UI.s_Agreement);
        Driver.PointOf(Button);

        if (trouble.EndsWith("page open", StringComparison.Ordinal))
            Driver.Tap("pl_links/btn_treaty");
        if (trouble.StartsWith("a lost link", StringComparison.Ordinal))
            LocalServer.Faults.DropLinks();
        if (trouble == "a reload")
            Send(CmdConstant.ReloadGame);
        // A dropped link or a reload makes the client enter a second time; a quiet or long read
        // does not.
        var entries = trouble is "nothing" or "a long read" ? 1 : 2;
        var readUntil = Time.Now + (trouble == "a long read" ? 45 : 2);
        StepUntil(() => Entries >= entries && Time.Now > readUntil, "the trouble to pass", seconds: 60);

        // Whether the page survives depends on the trouble, and an open one would cover the
        // button.
        if (IsShown(UI.s_WebView))
            Driver.Tap("UI_Win_WebView/btn_close");
        Driver.Tap(Button);
        ReachGame(entries);
        WaitUntilClosed(UI.s_Agreement);
        WaitUntilClosed(UI.s_Loading);

        // The back key, which the signing had switched off, asks about leaving again.
        Driver.Pause(1);
        PressBack();
        Driver.WaitFor(ConfirmButton);
    }
}
