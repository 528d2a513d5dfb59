/*
 * Checks that server error codes reach the screen as readable tips, and that the reconnect window
 * stays up until it is closed by code. No player logs in: the client is only booted and given a
 * march proxy. Tips appear some steps after the call, so the tests poll Shown, which joins the
 * text of all labels under the UI root.
 */
using Engine.UI;
using Protomsg;

namespace Client.Tests;

public class ErrorTipTests : ClientTest
{
    private readonly TroopProxy _marches = new();

    public ErrorTipTests()
    {
        Boot();
        Facade.RegisterProxy(_marches);
    }

    /// <summary>
    /// A code without a text of its own, such as 99999, is shown by its number.
    /// </summary>
    [Theory]
    [InlineData(1152, "This name is already taken.")]
    [InlineData(1326, "already rallying")]
    [InlineData(1345, "level 6 or higher")]
    [InlineData(5036, "The rally has no room")]
    [InlineData(7722, "You cannot change your civilisation while troops are away")]
    [InlineData(99999, "Error code: 99999")]
    public void A_code_is_shown_as_its_text(int code, string text)
    {
        ErrorCodeHelper.BCErrorCodeTip(code);

        StepUntil(() => Shown().Contains(text), text, seconds: 3);
    }

    [Fact]
    public void Every_code_that_names_a_text_has_one()
    {
        var ids = ErrorCodeHelper.TextIds.Concat(ErrorCodeHelper.RecordTextIds).ToArray();

        // Needed because Assert.All passes on an empty collection.
        Assert.NotEmpty(ids);
        // The pattern matches a text that begins with "Not Found" or has a brace anywhere, that
        // is, a missing text or a placeholder left unfilled.
        Assert.All(ids, id => Assert.DoesNotMatch("^Not Found|[{}]", LanguageUtils.getText(id)));
    }

    [Fact]
    public void Some_codes_show_nothing()
    {
        var before = Shown();
        foreach (var code in new[] { 5047, 6207 })
            ErrorCodeHelper.BCErrorCodeTip(code);
        ErrorCodeHelper.ShowErrorCodeTip(new SprotoType.ErrorMessage { errorCode = 1 });
        // The one code here that does show a tip. It marks the point by which the silent ones
        // before it would have appeared.
        ErrorCodeHelper.ShowErrorCodeTip(new SprotoType.ErrorMessage { errorCode = 12041 });

        StepUntil(() => Shown() != before, "a tip");
        // Exact equality proves the silence: any tip from the earlier codes would stand in the
        // joined text too.
        Assert.Equal(before + "You cannot build in the fog.", Shown());
    }

    [Fact]
    public void A_refused_reinforcement_is_explained_once()
    {
        // The explanation depends on the last order having been a reinforcement. Showing it resets
        // the field to none, so a later error is not explained the same way.
        _marches.LastMarchrequestType = MarchCommandTarget.KMarchCommandTargetJoinReenforce;

        ErrorCodeHelper.BCErrorCodeTip(5033);

        StepUntil(() => Shown().Contains("cannot be reinforced"), "the tip", seconds: 3);
        Assert.Equal(MarchCommandTarget.KMarchCommandTargetNone, _marches.LastMarchrequestType);
    }

    [Fact]
    public void The_reconnect_window_ignores_the_back_key_and_closes_when_told()
    {
        CoreUtils.uiManager.ShowUI(UI.s_reConnecting);
        StepUntil(() => Facade.HasMediator(nameof(ReConnectMediator)), "the spinner");

        InputFeed.PressKey(Key.Escape);
        // Gives the key time to take effect; without it the check would pass before the window
        // could have reacted.
        Clock.Run(1);
        Assert.NotNull(LoosePath.Find("img_spin"));

        CoreUtils.uiManager.CloseUI(UI.s_reConnecting);
        StepUntil(() => LoosePath.Find("img_spin") == null, "the spinner to go");
    }

    private static string Shown() => string.Concat(LoosePath.Find("UIRoot")!.GetAllInChildren<Text>().Select(label => label.text));
}
