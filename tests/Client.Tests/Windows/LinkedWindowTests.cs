/*
 * Covers a bar that several windows share by linking to it. Opening a window brings the bar along,
 * into the same layer and just behind it in drawing order; when that window closes, the bar goes
 * back to an earlier parent or, after the last, closes too. The tests take the close at awkward
 * times: while the bar loads, after it was destroyed and while it fades.
 */
namespace Client.Tests;

public class LinkedWindowTests : WindowTest
{
    [Fact]
    public void The_bar_follows_its_newest_parent_and_goes_with_the_last()
    {
        var bar = Bar();
        var (window, popUp) = (Window("A", link: bar), Window("P", UI.s_popWinPop, link: bar));

        // The callback must not run before the bar is in its layer, which the recorded parent name
        // shows.
        Manager.ShowUI(window, () => Events.Add($"bar in {bar.uiObj?.Parent?.Name}"));
        Settle();
        Assert.Contains("bar in WindowLayer", Events);
        Assert.True(bar.uiObj!.SiblingIndex < window.uiObj!.SiblingIndex);

        Open(popUp);
        Assert.Equal("WindowPopLayer", bar.uiObj.Parent!.Name);

        Manager.CloseUI(popUp, IsForceClose: true);
        Settle();
        Assert.True(bar.IsActive);
        Assert.Equal(window.uiObj.Parent, bar.uiObj.Parent);
        Assert.True(bar.uiObj.SiblingIndex < window.uiObj.SiblingIndex);

        Manager.CloseUI(window);
        Settle();
        Assert.False(Manager.ExistUI(bar));
    }

    [Fact]
    public void Two_parents_that_wait_for_one_link_are_both_called_back()
    {
        var bar = Bar();
        var calls = 0;

        // Neither request is settled before the other is made, so the load of the one bar has to
        // answer both.
        Manager.ShowUI(Window("A", link: bar), () => calls++);
        Manager.ShowUI(Window("B", link: bar), () => calls++);
        Settle();

        Assert.Equal(2, calls);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_close_waits_for_a_loading_link_unless_the_game_returns_to_the_login(bool returnToLogin)
    {
        var bar = Bar();
        var window = Window("A", link: bar);
        Manager.ShowUI(window);
        StepUntil(() => window.IsActive);

        Manager.CloseUI(window, returnToLogin: returnToLogin);
        // The window is active but its bar is still loading. An ordinary close is therefore put
        // off and does not show as closing yet; a return to the login starts it at once.
        Assert.Equal(returnToLogin, window.IsClosing);
        Settle();

        Assert.False(Manager.ExistUI(window) || Manager.ExistUI(bar));
        Assert.Empty(Manager.Stack);
    }

    [Fact]
    public void A_window_closes_although_its_link_was_destroyed_or_it_is_still_loading()
    {
        var bar = Bar();
        var (orphan, loading) = (Window("A", link: bar), Window("B", link: bar));
        Open(orphan);
        // This takes the bar away under an open window, and the second window is closed before it
        // has loaded. Neither may be left waiting for its link.
        Manager.CloseUI(bar, IsForceClose: true);
        Manager.ShowUI(loading);

        Manager.CloseUI(loading);
        Manager.CloseUI(orphan);
        Settle();

        Assert.Equal(0, Manager.GetUILayer((int)UILayer.WindowLayer).Object.ChildCount);
    }

    [Fact]
    public void A_bar_that_is_fading_out_belongs_to_the_next_window_that_links_it()
    {
        var bar = Bar();
        var (first, second) = (Window("A", link: bar), Window("B", link: bar));
        Open(first);
        Manager.CloseUI(first, IsForceClose: true);
        // The window is gone at once, but its bar is still fading, and the next window has to take
        // over that same bar.
        Assert.True(bar.IsClosing);

        Open(second);
        Assert.True(bar.IsActive);
        Manager.CloseUI(second);
        Settle();

        Assert.False(Manager.ExistUI(bar));
    }
}
