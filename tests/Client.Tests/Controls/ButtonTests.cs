/*
 * Checks buttons, toggles, tabs, long presses and the number field's caret through simulated
 * touches. Widgets are placed in the middle of the window layer, so a later one lies over an
 * earlier one and receives the touch first. Listeners append words to a list, and the sound
 * recorder keeps what was played; comparing both shows the order of callbacks as well as their
 * number. Hold leaves the finger down, so a test can change the widget before Lift releases it.
 */
using Engine.UI;

namespace Client.Tests;

public class ButtonTests : ControlTest
{
    private readonly List<string> _heard = [];

    /// <summary>
    /// Greying reaches labels directly under the button but not the nested one, whose outline is
    /// greyed all the same.
    /// </summary>
    [Fact]
    public void A_managed_button_greys_its_labels_and_tells_other_listeners_while_disabled()
    {
        var button = Touchable<GameButton>();
        var marker = Widget("img_forbid", button.Object);
        var direct = Widget("lbl_Text", button.Object).Add(new LanguageText { Color = Color.Red });
        var nested = Widget("lbl_line2", Widget("pl", button.Object)).Add(new LanguageText { Color = Color.Red });
        var outline = nested.Object.Add(new Outline { EffectColor = Color.Blue });
        marker.SetActive(false);
        button.InitDisableTextColor(Color.Gray, marker);
        button.AddClickEvent(() => _heard.Add("click"));
        button.AddDisableEvent(() => _heard.Add("refused"));

        button.SetInteractable(false);
        // A repeated call while the button is disabled must not take the grey for the normal
        // colour, or enabling would not bring back red.
        button.InitDisableTextColor(Color.Gray, marker);
        Driver.Tap(Middle);
        Assert.Equal((true, Color.Gray, Color.Red), (marker.Active, direct.Color, nested.Color));
        Assert.Equal(GameButton.outlineGrayColor, outline.EffectColor);

        button.SetInteractable(true);
        Driver.Tap(Middle);
        Assert.Equal((false, Color.Red, Color.Blue), (marker.Active, direct.Color, outline.EffectColor));
        Assert.Equal(["refused", "click"], _heard);
        Assert.Equal([ControlSounds.Useless, ControlSounds.Click], Sounds);
    }

    /// <summary>
    /// Without InitDisableTextColor the refusal listener stays silent, unlike in the test above;
    /// the sound is all that remains.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_button_that_is_disabled_or_greyed_with_its_row_only_sounds(bool isRowGreyed)
    {
        var button = Touchable<GameButton>();
        button.AddClickEvent(() => _heard.Add("click"));
        button.AddDisableEvent(() => _heard.Add("refused"));
        if (isRowGreyed)
            button.Object.Parent!.SetFaded(true);
        else
            button.SetInteractable(false);
        Driver.Tap(Middle);
        Assert.Empty(_heard);
        Assert.Equal([ControlSounds.Useless], Sounds);
    }

    /// <summary>
    /// The press clip multiplies the button's own scale: -0.8 * 0.95 = -0.76, with the mirroring
    /// kept. Disabling it before the release must not leave it stuck at the pressed size.
    /// </summary>
    [Fact]
    public void The_press_clip_keeps_the_buttons_own_scale_even_if_it_is_disabled_under_the_finger()
    {
        var button = OpenSample().Find("btn_colour")!;
        var scale = button.LocalScale = new Vector3(-0.8f, 0.8f, 1);
        Step(2);
        Hold(Driver.PointOf("btn_colour"), 0.2);
        Assert.Equal(-0.76f, button.LocalScale.X, 0.001f);

        button.Get<GameButton>()!.SetInteractable(false);
        Lift();
        Clock.Run(0.3);
        Assert.Equal(scale, button.LocalScale);
    }

    [Fact]
    public void A_button_in_a_greyed_row_does_not_sink_in()
    {
        var button = OpenSample().Find("btn_colour")!;
        button.Parent!.SetFaded(true);
        Step(2);
        Hold(Driver.PointOf("btn_colour"), 0.2);
        Assert.Equal(Vector3.One, button.LocalScale);
    }

    /// <summary>
    /// Scaling works about the pivot, here a corner, so the clip has to shift the button as well to
    /// keep its middle under the finger. Both the scale and that shift must be gone after the
    /// button was parked while pressed.
    /// </summary>
    [Fact]
    public void A_button_placed_by_its_corner_shrinks_towards_its_middle_and_comes_back_from_a_pool_at_rest()
    {
        var rect = OpenSample().Find("btn_colour")!.Rect()!;
        (rect.Pivot, rect.Object.LocalScale) = (Vector2.Zero, new Vector3(-0.8f, 0.8f, 1));
        var (middle, place) = (Driver.PointOf("btn_colour"), rect.Object.LocalPosition);
        Hold(middle, 0.2);
        Assert.InRange(Vector2.Distance(middle, rect.LocalToScreen(rect.Rect.Center)), 0, 0.01f);

        rect.Object.Park(rect.Object.Parent);
        Lift();
        rect.Object.Unpark(rect.Object.Parent);
        Step(2);
        Assert.Equal((0.8f, place), (rect.Object.LocalScale.Y, rect.Object.LocalPosition));
    }

    [Fact]
    public void A_long_press_ends_when_its_widget_is_parked_under_the_finger()
    {
        var (button, firings) = (Touchable<LongClickButton>(), 0);
        (button.reqHoldTimeFristTime, button.reqHoldTimeOtherTime, button.action) = (0.2f, 0.1f, () => firings++);
        // Half of the 0.2 seconds needed for the first firing. The later run of one second would
        // fire if the press had outlived the parking.
        Hold(Middle, 0.1);
        button.Object.Park(null);
        Lift();
        button.Object.Unpark(Root);
        Clock.Run(1);
        Assert.Equal(0, firings);
    }

    [Fact]
    public void A_toggle_sounds_by_its_state_and_its_switch_shows_one_of_two_objects()
    {
        var toggle = Touchable<GameToggle>();
        (toggle.SoundAssetName, toggle.SoundAssetNameClose) = ("open", "shut");
        var faces = toggle.Object.Add(new SwitchToggle { m_onObj = Widget("on"), m_closeObj = Widget("off") });
        // The switch shows the right object for the initial off state, before any tap.
        Assert.Equal((false, true), (faces.m_onObj!.Active, faces.m_closeObj!.Active));

        Driver.Tap(Middle);
        Assert.Equal((true, false), (faces.m_onObj.Active, faces.m_closeObj.Active));
        Driver.Tap(Middle);
        Assert.Equal(["open", "shut"], Sounds);
    }

    /// <summary>
    /// The relay is added last and takes the first drag. It stays within the widget's 100 units, so
    /// the drop lands on the relay itself.
    /// </summary>
    [Fact]
    public void Listeners_hear_a_drag_of_their_own_widget_from_press_to_exit()
    {
        var heard = new List<string>();
        var (clicks, relay) = (Touchable<UIClickListener>(), Touchable<UIEventTrtessiver>());
        var drags = clicks.Object.Add<UIDrag>();
        (clicks.onPointerDown, clicks.onPointerUp, clicks.onPointerClick) = (Note("down"), Note("up"), Note("click"));
        (drags.onBeginDrag, drags.onDrag, drags.onEndDrag) = (Note("begin"), Note("drag"), Note("end"));
        (relay.onPointerEnter, relay.onPointerDown) = (_ => heard.Add("enter"), _ => heard.Add("down"));
        (relay.onBeginDrag, relay.onDrop) = (_ => heard.Add("begin"), _ => heard.Add("drop"));
        (relay.onPointerExit, relay.onSelect) = (_ => heard.Add("exit"), _ => heard.Add("select"));

        Driver.Drag(Middle, Middle + new Vector2(30, 0), 0.02);
        Assert.Equal("enter select down begin drop exit", string.Join(' ', heard));

        heard.Clear();
        relay.Object.Destroy();
        Driver.Drag(Middle, Middle + new Vector2(30, 0), 0.02);
        // With the relay gone the widget beneath is touched. A drag that ends on its own widget
        // still counts as a click, which comes after the release and before the end of the drag.
        // The one sound below belongs to this click, as the relay made none.
        Assert.Equal("down begin drag up click end", string.Join(' ', heard));
        Assert.Equal([ControlSounds.Click], Sounds);

        UIClickListener.EventTrtessiverCB1 Note(string word) => _ => heard.Add(word);
    }

    [Fact]
    public void A_tab_bar_tells_the_old_tab_the_new_one_and_then_its_own_listeners()
    {
        var group = Widget("tabs").Add<GameToggleGroup>();
        for (var i = 0; i < 3; i++)
        {
            // The listener needs its own copy of the counter, since a captured loop variable would
            // read 3 in all of them.
            var (index, tab) = (i, Touchable<GameToggleTab>());
            tab.Object.Rect()!.AnchoredPosition = new Vector2(200 * (i - 1), 0);
            // The button's own click sound is switched off so that the tab's sound is heard alone.
            tab.m_btn = tab.Object.Add(new GameButton { AutoPlaySound = false });
            tab.AddListener(isOn => _heard.Add($"{index} {isOn}"));
            group.m_tabs.Add(tab);
        }

        group.AddListener(index => _heard.Add($"group {index}"));
        // Selects the third tab without telling anyone, so the record starts with the first tap.
        group.CreateGroup(2, false);
        Driver.Tap(Middle);
        // Tapping the selected tab again sounds but notifies nobody, and the previous index stays
        // 2.
        Driver.Tap(Middle);
        Assert.Equal(2, group.GetPrevTabIndex());
        group.m_tabs[1].isOn = false;
        // The silent setter skips the tab's own listener, yet the group still reports its new
        // index.
        group.m_tabs[0].SetIsOnWithoutNotify(true);
        Assert.Equal(["2 False", "1 True", "group 1", "group 0"], _heard);
        Assert.Equal([ControlSounds.SidePage, ControlSounds.SidePage], Sounds);
    }

    /// <summary>
    /// With a first wait of 1 and an interval of 0.1 seconds, 1.37 seconds fire at 1.0, 1.1, 1.2
    /// and 1.3. An interval of 0 fires once. A hold that is too short passes to the button beneath
    /// as a click and brings no release call.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0.1f, "click")]
    [InlineData(1.37, 0.1f, "fire fire fire fire release")]
    [InlineData(3, 0, "fire release")]
    public void A_long_press_fires_and_keeps_the_click_from_the_button_beneath(double seconds, float interval, string expected)
    {
        Touchable<GameButton>().AddClickEvent(() => _heard.Add("click"));
        var press = Touchable<LongClickButton>();
        (press.reqHoldTimeFristTime, press.reqHoldTimeOtherTime, press.IsPassEvent) = (1, interval, true);
        press.action = () => _heard.Add("fire");
        press.releaseAction = () => _heard.Add("release");
        Hold(Middle, seconds);
        Lift();
        Assert.Equal(expected, string.Join(' ', _heard));
    }

    /// <summary>
    /// The order button appears where the menu button was just tapped. A tap 0.6 seconds later is
    /// refused, one after a further 1.3 seconds is accepted, and both travel through the long-press
    /// area.
    /// </summary>
    [Fact]
    public void An_order_below_an_area_for_long_presses_refuses_a_hurried_tap_that_was_meant_for_something_else()
    {
        Touchable<GameButton>(Widget("menu")).OnClick(() => _heard.Add("open"));
        Driver.Tap(Middle);
        Touchable<GameButton>().OnOrder(() => _heard.Add("pay"));
        var press = Touchable<LongClickButton>();
        (press.reqHoldTimeFristTime, press.IsPassEvent) = (1, true);
        foreach (var pause in (double[])[0.6, 1.3])
        {
            Clock.Run(pause);
            Driver.Tap(Middle);
        }

        Assert.Equal(["open", "pay"], _heard);
    }

    /// <summary>
    /// 0.2 seconds stay below the registered 0.5 and give the release alone; 0.7 seconds give both
    /// calls. The terrain is blocked from the press on, not from the moment the hold counts.
    /// </summary>
    [Fact]
    public void A_held_widget_keeps_the_terrain_from_the_touch_until_it_is_lifted()
    {
        var press = Touchable<UIPressBtn>();
        press.Register(0.5f);
        press.AddPressClick(() => _heard.Add("held"));
        press.OnPointUpCallback = () => _heard.Add("up");
        Hold(Middle, 0.2);
        Assert.True(CoreUtils.inputManager.IsIgnoreToucheTerrain());
        Lift();
        Hold(Middle, 0.7);
        Lift();
        Assert.Equal(["up", "held", "up"], _heard);
        Assert.False(CoreUtils.inputManager.IsIgnoreToucheTerrain());
    }

    /// <summary>
    /// The group covers the characters 3 to 6, so the caret may stand at 3 or 7 but not between.
    /// Moving right from 2 to 4 lands on 7, moving left from 7 to 5 lands on 3, and 3 itself is
    /// allowed.
    /// </summary>
    [Theory]
    [InlineData(2, 4, 7)]
    [InlineData(7, 5, 3)]
    [InlineData(2, 3, 3)]
    public void The_caret_skips_a_group_in_the_direction_in_which_it_moves(int from, int to, int expected)
    {
        var field = OpenSample().Find("ipt_count")!.Get<GameInput>()!;
        field.text = "abcdefghi";
        Driver.Tap("ipt_count");
        field.caretPosition = from;
        // The starting position has to be taken in by a frame first, because the direction is
        // judged against it.
        Step();
        field.SetCharGroup([3, 6]);
        field.caretPosition = to;
        Step();
        Assert.Equal(expected, field.caretPosition);
    }
}
