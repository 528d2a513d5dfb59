/*
 * Follows windows through the manager from request to removal. Window makes a record whose
 * mediator writes each of its moments to Events, and ProbeOf lets a test run code inside such a
 * moment, which is how closes and reads during the opening are staged. The tests share a few
 * rules: a window has one instance at a time, a request for one that is already there does not
 * replace its data, and whatever is closed leaves neither object, mediator nor stack entry behind.
 */
using Engine.UI;

namespace Client.Tests;

public class OpeningTests : WindowTest
{
    [Fact]
    public void A_window_lives_through_its_moments_in_order()
    {
        var window = Window("A");
        // Records that data and layer are already set when the start moment runs.
        ProbeOf(window).At["start"] = () => Events.Add($"with {window.View!.data} in {window.uiObj!.Parent!.Name}");

        Manager.ShowUI(window, () => Events.Add("callback"), 7);
        // The window is still loading, so this second request is dropped with its data and
        // callback: the log below has only 7 and the first callback.
        Manager.ShowUI(window, () => Events.Add("second callback"), 8);
        Settle();
        var root = window.uiObj;
        Driver.Tap("ProbeWindow/btn_close");
        Assert.True(window.IsClosing);
        Settle();

        Assert.Equal(
            ["A start", "with 7 in WindowLayer", "A focus", "callback", "A shown", "A opened", "A closing", "A close", "A removed"],
            Events);
        Assert.True(root.IsMissing());
        Assert.False(Manager.ExistUI(window));
        Assert.False(Manager.IsHasPopView());
    }

    [Fact]
    public void Showing_a_shown_window_raises_it_and_keeps_its_data()
    {
        var (a, b) = (Window("A"), Window("B"));
        Open(a, b);
        Events.Clear();

        // For a window that is already open only the callback runs. None of its moments is
        // repeated and the new data is ignored.
        Manager.ShowUI(a, () => Events.Add("callback"), "other");

        Assert.Equal(["callback"], Events);
        Assert.Equal("data of A", a.View!.data);
        Assert.True(a.uiObj!.SiblingIndex > b.uiObj!.SiblingIndex);
    }

    [Fact]
    public void A_window_that_only_hides_comes_back_with_new_data_and_takes_taps()
    {
        var window = Window("A", UI.s_popWinHide, EnumMaskStatus.kOnlyShow);
        Open(window);
        Manager.CloseUI(window);
        Settle();
        Assert.False(window.uiObj!.Active || window.maskObj!.Active);
        Events.Clear();

        Manager.ShowUI(window, null, "new");
        Settle();

        // There is no start moment this time, because the hidden object was kept and is used
        // again.
        Assert.Equal(["A focus", "A opened"], Events);
        Assert.Equal("new", window.View!.data);
        Assert.Equal(1, window.uiObj.Get<CanvasGroup>()!.Alpha);
        Assert.True(window.maskObj!.Active);
        // The tap proves that input works again after the hiding, not only that the window is
        // visible.
        Driver.Tap("ProbeWindow/btn_close");
        Assert.True(window.IsClosing);
    }

    [Fact]
    public void A_window_shown_during_its_closing_clip_is_loaded_anew_and_stays_on_the_stack()
    {
        var window = Window("A");
        Open(window);
        var old = window.uiObj;
        Manager.CloseUI(window);
        // One frame puts the next request in the middle of the closing clip.
        Step();

        Open(window);

        Assert.True(old.IsMissing());
        Assert.Equal([window], Manager.Stack);
        // The old instance ends with a single close, and its late end must not take the new one
        // off the stack.
        Assert.Single(Events, "A close");
    }

    [Theory]
    [InlineData("start")]
    [InlineData("focus")]
    public void A_window_that_closes_itself_while_it_opens_leaves_nothing(string moment)
    {
        var window = Window("A", mask: EnumMaskStatus.kOnlyShow);
        // The close comes from inside the opening. What follows, such as the shown moment, must
        // then be skipped, and the mask must go as well.
        ProbeOf(window).At[moment] = () => Manager.CloseUI(window, IsForceClose: true);

        Manager.ShowUI(window);
        Settle();

        Assert.Equal(0, Manager.GetUILayer((int)UILayer.WindowLayer).Object.ChildCount);
        Assert.DoesNotContain("A shown", Events);
        Assert.False(Facade.HasMediator("A"));
    }

    [Fact]
    public void A_replacing_window_takes_the_last_of_its_layer_off_the_stack_too()
    {
        var (page, tool) = (Window("Page", UI.s_backCloseBrowserViewInfo), Window("Tool", UI.s_browserViewInfo));

        Open(page, tool);

        Assert.Contains("Page close", Events);
        // The replaced page closes without its closing clip, hence no closing moment.
        Assert.DoesNotContain("Page closing", Events);
        Assert.Null(page.uiObj);
        Assert.Empty(Manager.Stack);
    }

    [Fact]
    public void Records_that_share_a_view_class_act_on_the_one_that_is_open()
    {
        var open = Window("A");
        // This is a separate record with another view setting but the same view class, and the
        // manager finds the open window by that class.
        var twin = new UIInfo("A", open.viewClass, UI.s_popWinPop);
        Open(open);

        Manager.ShowUI(twin);
        Assert.Equal([open], Manager.Stack);

        Manager.CloseUI(twin, IsForceClose: true);
        Assert.Null(open.uiObj);
        Assert.Empty(Manager.Stack);
    }

    [Fact]
    public void A_window_without_its_template_opens_empty_and_can_be_left()
    {
        var window = Window("A", mask: EnumMaskStatus.kOnlyShow);
        ProbeOf(window).Template = "Nowhere";

        Open(window);
        PressBack();

        Assert.Contains("Load Prefab Fail: A", Logged);
        Assert.False(Manager.ExistUI(window));
    }

    [Fact]
    public void The_loading_check_takes_requests_over()
    {
        var window = Window("A");
        object? held = null;
        // Returning true tells the manager that the request has been taken over. It does so here
        // because the data, 5, is not null.
        Manager.SetCheckIsLoadingWaitCallback((_, _, data) => (held = data) != null);

        Manager.ShowUI(window, null, 5);

        Assert.Equal(5, held);
        Assert.False(Manager.ExistUI(window));
    }

    [Fact]
    public void A_mediator_is_ticked_only_while_its_window_exists()
    {
        var (first, second) = (Window("A"), Window("B"));
        ProbeOf(first).IsOpenUpdate = ProbeOf(second).IsOpenUpdate = true;
        Open(first, second);
        Events.Clear();
        Step();
        Assert.Equal(["A update", "B update"], Events);

        // The first window closes both during the update pass, so the second must not be ticked
        // even in the pass that is running.
        ProbeOf(first).At["update"] = () => Manager.CloseAll(isForceClose: true);
        Events.Clear();
        Step(3);

        Assert.Equal(["A update"], Events.Where(moment => moment.EndsWith("update")));
    }

    [Fact]
    public void An_update_action_starts_after_the_running_pass_unless_it_is_removed()
    {
        Action kept = () => Events.Add("kept"), removed = () => Events.Add("removed");
        Manager.AddUIUpdateAction(kept);
        Manager.AddUIUpdateAction(removed);
        Manager.RemoveUIUpdateAction(removed);

        // The first step only takes the waiting actions in. The two after it run the kept one
        // twice, and the one removed while it waited never starts.
        Step();
        Assert.Empty(Events);
        Step(2);
        Assert.Equal(["kept", "kept"], Events);
    }

    [Fact]
    public void A_generated_view_binds_its_widgets_and_has_its_mediator_while_it_is_open()
    {
        Open(UI.s_longDragTip);

        var mediator = Facade.RetrieveMediator<UI_Common_DownTipsMediator>()!;
        Assert.Equal(LanguageUtils.getText(1910002), mediator.view.m_lbl_message_LanguageText.text);
        Manager.CloseUI(UI.s_longDragTip, IsForceClose: true);
        // The mediator is registered under its class name and leaves with the window.
        Assert.False(Facade.HasMediator(nameof(UI_Common_DownTipsMediator)));
    }

    [Fact]
    public void The_touch_areas_of_the_top_window_are_marked_until_switched_off()
    {
        var marks = Manager.GetUILayer((int)UILayer.BrowserLayer).Object;
        Open(Window("A"));

        Manager.DrawUITouchArea();
        Pass(2.1);
        Assert.Equal(["ray_img_bg", "ray_btn_close"], marks.ChildSpan.ToArray().Select(mark => mark.Name));
        Assert.Equal(new Vector2(400, 300), marks.GetChild(0).Rect()!.Size);

        // The same call switches the marks on and off, and the time passed after it lets the last
        // ones disappear.
        Manager.DrawUITouchArea();
        Pass(1.1);
        Assert.Equal(0, marks.ChildCount);
    }
}
