/*
 * Exercises the window manager's stack: masks, hiding and closing, pop-ups, the back key and bulk
 * closes. Tests build windows with the base class's helpers, open them, then step single frames to
 * look at a state in passing or settle to look at its end. Much of what is checked lies between
 * the two, since a window stops counting as active before its picture has faded and its object is
 * gone. Probes hook into a window's closing to provoke failures and reentry.
 */
using Engine.UI;
using static Client.EnumMaskStatus;

namespace Client.Tests;

public class StackTests : WindowTest
{
    /// <summary>
    /// Two answers for each mask: whether something named as a mask takes the tap beside the
    /// window, and whether that tap closes it. Blocking does not imply closing, as kOnlyShow shows.
    /// </summary>
    [Theory]
    [InlineData(kOnlyShow, true, false)]
    [InlineData(kTouchClose, true, true)]
    [InlineData(kTouchCloseAlpha, true, true)]
    [InlineData(kNoMaskNoTouch, true, false)]
    [InlineData(KNoMaskTouchScale, false, false)]
    [InlineData(kNone, false, false)]
    public void The_mask_decides_what_a_tap_beside_the_window_does(EnumMaskStatus mask, bool blocks, bool closes)
    {
        var window = Window("A", mask: mask);
        Open(window);
        // Resizing after the window has opened makes the corner, 10 from the right edge, a place
        // the mask reaches only if it follows the screen.
        Screen.Resize(2400, 1080);
        Step(2);
        var corner = new Vector2(2390, 10);

        Assert.Equal(blocks, Engine.UI.UIRaycast.Top(corner).Object?.Name.EndsWith("Mask") == true);
        // The tap on the window itself comes first and must not close it; otherwise the second tap
        // would prove nothing.
        Driver.Tap(Screen.Size / 2);
        Assert.False(window.IsClosing);
        Driver.Tap(corner);
        Assert.Equal(closes, window.IsClosing);
    }

    [Fact]
    public void A_dark_mask_takes_taps_before_it_can_be_seen()
    {
        var window = Window("A", mask: kTouchClose);
        Manager.ShowUI(window);
        StepUntil(() => window.IsActive);

        // The mask has only begun to fade in, yet at alpha 0 it is already the topmost target, so
        // no tap slips through to what lies beneath.
        Assert.Equal(0, window.maskObj!.Get<CanvasGroup>()!.Alpha);
        Assert.Equal(window.maskObj, UIRaycast.Top(new Vector2(10)).Object);
    }

    [Fact]
    public void A_double_tap_opens_a_window_and_does_not_close_it_again()
    {
        var (window, beside) = (Window("A", mask: kTouchClose), new Vector2(10));
        // This tap stands for the one that opened the window. The next follows as soon as the
        // window is active and is ignored as its second half; a tap one second later closes.
        Driver.Tap(beside);
        Manager.ShowUI(window);
        StepUntil(() => window.IsActive);
        Driver.Tap(beside);
        Assert.False(window.IsClosing);

        Clock.Run(1);
        Driver.Tap(beside);
        Assert.True(window.IsClosing);
    }

    [Fact]
    public void Only_the_newest_shown_mask_is_visible()
    {
        var (a, b, c) = (Window("A", mask: kOnlyShow), Window("B", mask: kOnlyShow), Window("C"));
        Open(a, b, c);
        Assert.Equal((false, true), (a.maskObj!.Active, b.maskObj!.Active));
        // A mask sits directly beneath its own window, so it covers the older windows but not this
        // one.
        Assert.Equal(b.uiObj!.SiblingIndex - 1, b.maskObj.SiblingIndex);

        Manager.HideUI(b);
        Settle();
        Assert.Equal((true, false), (a.maskObj.Active, b.maskObj.Active));
        Manager.ShowUI(b);
        Settle();
        Assert.Equal((false, true), (a.maskObj.Active, b.maskObj.Active));
        // Hiding and closing both hand the darkness back to the older mask; after a forced close a
        // single frame is enough.
        Manager.CloseUI(b, IsForceClose: true);
        Step();
        Assert.True(a.maskObj.Active);
    }

    [Fact]
    public void The_screen_stays_dark_from_one_window_to_the_next_and_clears_with_the_last()
    {
        var (a, b) = (Window("A", mask: kOnlyShow), Window("B", mask: kOnlyShow));
        Open(a);
        var mask = a.maskObj!;

        Manager.CloseUI(a, IsForceClose: true);
        Manager.ShowUI(b);
        // Each frame is checked, since a gap between the old mask fading and the new one appearing
        // would show as a flash. Light passes through both masks in turn, so the values multiply:
        // two that each let half through give 0.25, within the limit of 0.35.
        for (var frame = 0; frame < 30; frame++)
        {
            Step();
            Assert.InRange(LightThrough(mask) * LightThrough(b.maskObj), 0, 0.35f);
        }

        Assert.True(mask.IsDestroyed);
        mask = b.maskObj!;
        Manager.CloseUI(b, IsForceClose: true);
        Settle();
        Assert.True(mask.IsDestroyed);

        // A mask that is missing, destroyed or inactive lets all light through, which is 1;
        // otherwise its colour's alpha and its group's alpha together decide.
        static float LightThrough(SceneObject? mask) =>
            mask is { IsDestroyed: false, Active: true } ? 1 - (mask.Get<Image>()!.Color.A * mask.Get<CanvasGroup>()!.Alpha) : 1;
    }

    [Theory]
    [InlineData("shown")]
    [InlineData("closed")]
    [InlineData("closed by force")]
    public void A_hidden_window_is_gone_at_once_though_its_picture_fades(string meanwhile)
    {
        var window = Window("A", mask: kTouchClose);
        Open(window);
        Manager.HideUI(window);
        Step(2);
        // Two frames after hiding, the window is no longer active although its object still is.
        // Raycasts must pass it by in the meantime.
        Assert.Equal((false, true), (window.IsActive, window.uiObj!.Active));
        Assert.DoesNotContain("Window", Engine.UI.UIRaycast.Top(Screen.Size / 2).Object?.Path ?? "");

        if (meanwhile == "shown")
            Manager.ShowUI(window);
        else
            Manager.CloseUI(window, IsForceClose: meanwhile == "closed by force");
        Settle();
        Assert.Equal(meanwhile == "shown", window.IsActive);
        // A shown window leaves two children in the layer, itself and its mask. After either way
        // of closing none may remain.
        Assert.Equal(meanwhile == "shown" ? 2 : 0, Manager.GetUILayer((int)UILayer.WindowLayer).Object.ChildCount);
    }

    [Fact]
    public void A_window_that_is_hidden_while_it_closes_is_closed()
    {
        var window = Window("A");
        Open(window);
        Manager.CloseUI(window);
        // Hiding comes while the closing is still running and must not turn it into a window that
        // is merely hidden.
        Manager.HideUI(window);
        Settle();

        Assert.False(Manager.ExistUI(window));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pop_up_hidden_by_a_window_returns_with_its_data(bool closedAsGroup)
    {
        var (a, popUp, b) = (Window("A"), Window("P", UI.s_popWinPop, kOnlyShow), Window("B", group: 3));
        Open(a, popUp, b);
        Assert.False(popUp.IsActive || popUp.maskObj!.Active);

        // Closing the window beneath does not bring the pop-up back while B still covers it. Only
        // closing B does, whether directly or through its group.
        Manager.CloseUI(a, IsForceClose: true);
        Assert.False(popUp.IsActive);
        if (closedAsGroup)
            Manager.CloseGroupUI(3);
        else
            Manager.CloseUI(b);
        Settle();

        Assert.True(popUp.IsActive && popUp.maskObj!.Active);
        Assert.Equal("data of P", popUp.View!.data);
    }

    /// <summary>
    /// A window on the window layer clears the pop-ups. One on the pop-up layer does so only with
    /// the scaling mask, and during a guide they stay even for an ordinary window.
    /// </summary>
    [Theory]
    [InlineData(UILayer.WindowLayer, kNone, false, true)]
    [InlineData(UILayer.WindowPopLayer, KNoMaskTouchScale, false, true)]
    [InlineData(UILayer.WindowPopLayer, kNone, false, false)]
    [InlineData(UILayer.WindowLayer, kOnlyShow, true, false)]
    public void Pop_ups_of_the_map_make_way(UILayer layer, EnumMaskStatus mask, bool duringGuide, bool closes)
    {
        UIInfo[] popUps = [Window("P", UI.s_popWinPop), Window("Q", UI.s_popWinPop)];
        // Both pop-ups carry the flag, so that a new window is seen to clear several and not just
        // the newest.
        popUps[0].m_isClosePopView = popUps[1].m_isClosePopView = true;
        Open(popUps);
        Manager.SetGuideStatus(this, duringGuide);

        Manager.ShowUI(Window("A", layer == UILayer.WindowLayer ? UI.s_popWin : UI.s_popWinPop, mask));

        Assert.All(popUps, popUp => Assert.Equal(!closes, Manager.ExistUI(popUp)));
    }

    /// <summary>
    /// Stays tells whether the newest window survives the key, and the number how often the game
    /// was asked to exit. Only chat leads to an exit; a locked window, one that handles the key
    /// itself and a running guide swallow it.
    /// </summary>
    [Theory]
    [InlineData("window", false, 0)]
    [InlineData("hiding window", false, 0)]
    [InlineData("chat", true, 1)]
    [InlineData("locked", true, 0)]
    [InlineData("handled", true, 0)]
    [InlineData("guide", true, 0)]
    public void The_back_key_closes_the_newest_window_or_exits(string situation, bool stays, int expectedExits)
    {
        var older = Window("Older");
        var window = Window("A", situation switch { "chat" => UI.s_chatview, "hiding window" => UI.s_popWinHide, _ => UI.s_popWin });
        window.CanAndroidBack = situation != "locked";
        ProbeOf(window).UsesBackKey = situation == "handled";
        var exits = 0;
        Manager.SetExitGame(() => exits++);
        Open(older, window);
        Manager.SetGuideStatus(this, situation == "guide");
        // Guide status is kept for each owner: the window switching its own on and off must not
        // end the one set by this test.
        Manager.SetGuideStatus(window, true);
        Manager.SetGuideStatus(window, false);

        PressBack();

        Assert.Equal((stays, expectedExits), (Manager.ExistUI(window), exits));
        Assert.True(older.IsActive);
    }

    [Fact]
    public void The_back_key_closes_the_window_beneath_a_hint()
    {
        var (window, hint) = (Window("A"), Window("Hint", UI.s_guide));
        Open(window, hint);

        PressBack();

        Assert.Equal((false, true), (Manager.ExistUI(window), Manager.ExistUI(hint)));
    }

    [Fact]
    public void Closing_everything_takes_the_windows_that_are_still_loading_too()
    {
        // Nothing is stepped before closing, so all three are still loading. The callback must
        // never run, and the two that belong to the stack close before the one outside it,
        // although that was requested second.
        Manager.ShowUI(Window("Stacked"), () => Events.Add("callback"));
        Manager.ShowUI(Window("Unstacked", UI.s_loading));
        Manager.ShowUI(Window("Hiding", UI.s_popWinHide));

        Manager.CloseAll();
        Settle();

        Assert.Equal(["Stacked closing", "Hiding closing", "Unstacked closing"], Events);
        Assert.Null(Scene.Find("ProbeWindow(Clone)"));
    }

    [Fact]
    public void The_layer_count_leaves_out_only_what_a_bulk_close_is_closing()
    {
        var (a, b, popUp) = (Window("A"), Window("B"), Window("P", UI.s_popWinPop));
        Open(a, b, popUp);
        // Closing the group leaves the count at 2, whereas closing the layer drops it to 0 at
        // once, while the two views are still active. Opening A again makes it count once more.
        Manager.CloseGroupUI(0);
        Assert.Equal(2, Manager.LayerCount(UILayer.WindowLayer));

        Manager.CloseLayerUI(UILayer.WindowLayer);
        Assert.Equal((0, 2), (Manager.LayerCount(UILayer.WindowLayer), Manager.LayerActiveViewCount(UILayer.WindowLayer)));
        Assert.Equal([popUp], Manager.Stack);

        Open(a);
        Assert.Equal(1, Manager.LayerCount(UILayer.WindowLayer));
    }

    [Fact]
    public void A_mediator_that_fails_or_closes_again_while_closing_does_not_keep_its_window()
    {
        var window = Window("A", mask: kOnlyShow);
        // The hook first closes the window again from inside its own closing and then throws. The
        // exception must be reported once, and the window, its mask and its stack entry must still
        // go.
        ProbeOf(window).At["close"] = () =>
        {
            Manager.CloseUI(window, IsForceClose: true);
            throw new InvalidOperationException("broken");
        };
        Open(window);

        Manager.CloseUI(window);
        Settle();

        Assert.Contains("broken", Assert.Single(TakeExceptions()));
        Assert.Equal(0, Manager.GetUILayer((int)UILayer.WindowLayer).Object.ChildCount);
        Assert.Empty(Manager.Stack);
    }

    [Fact]
    public void A_window_that_its_own_closing_shows_again_starts_afresh()
    {
        var window = Window("A");
        Open(window);
        // Showing from inside the closing has to win: the window returns with the new data and
        // stands in the stack just once.
        ProbeOf(window).At["close"] = () => Manager.ShowUI(window, null, "again");

        Manager.CloseUI(window);
        Settle();
        // Without this, the next close of the window would show it again.
        ProbeOf(window).At.Clear();

        Assert.True(window.IsActive);
        Assert.Equal("again", window.View!.data);
        Assert.Equal([window], Manager.Stack);
    }
}
