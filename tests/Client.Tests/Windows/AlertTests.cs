/*
 * Covers the alert dialog from its chained setters to its removal. An alert is configured first
 * and then shown; its layout is chosen from what was set, and its game object appears only when
 * the template has loaded, which the Show helper waits for. Later tests deal with the countdown,
 * the back key, the clearing of all alerts and answers given while one fades. Callbacks leave
 * their names in Events, so both their order and their absence can be checked.
 */
using Engine.UI;

namespace Client.Tests;

public class AlertTests : WindowTest
{
    private const string Red = "UI_Model_StandardButton_Red";
    private const string Blue = "UI_Model_StandardButton_Blue_sure";

    /// <summary>
    /// Each row names the setters called, the layout expected, the button tapped with its label,
    /// and the callbacks that follow. A lone button confirms; beside a second one the left callback
    /// belongs to Cancel. With a price, Confirm reports only to the price callback and Cancel runs
    /// the right one. Without any setter there is still a Confirm button that merely closes.
    /// </summary>
    [Theory]
    [InlineData("left", "UI_Common_AlertMin", Blue, "Confirm", "left")]
    [InlineData("left right", "UI_Common_Alert", Blue, "Cancel", "left")]
    [InlineData("left right", "UI_Common_Alert", Red, "Confirm", "right")]
    [InlineData("left right toggle", "UI_Common_AlertSure2", Red, "Cancel", "left")]
    [InlineData("left right toggle", "UI_Common_AlertSure2", "UI_Model_StandardButton_Blue", "Confirm", "right, toggle True")]
    [InlineData("left right toggle price", "UI_Common_AlertSure", Red, "Cancel", "right")]
    [InlineData("left right toggle price", "UI_Common_AlertSure", "UI_Model_DoubleLineButton_Blue", "Confirm", "price True")]
    [InlineData("", "UI_Common_AlertMin", Blue, "Confirm", "")]
    public void The_setters_choose_the_layout_and_its_buttons(string parts, string layout, string button, string label, string calls)
    {
        var alert = Alert.CreateAlert("Really?");
        if (parts.Contains("left"))
            alert.SetLeftButton(() => Events.Add("left"));
        if (parts.Contains("right"))
            alert.SetRightButton(() => Events.Add("right"));
        if (parts.Contains("toggle"))
            alert.SetAlertToggle(isOn => Events.Add($"toggle {isOn}"));
        if (parts.Contains("price"))
            alert.SetCurrencyRemind(isOn => Events.Add($"price {isOn}"), 1200);
        Show(alert);

        Assert.Equal(("Notice", "Really?"), (TextOf(alert.gameObject, "lbl_title"), TextOf(alert.gameObject, "lbl_text")));
        Assert.Contains(label, Driver.TextOf($"{layout}/{button}"));
        // The toggle reports nothing when it is ticked; its state is passed on when the alert is
        // confirmed.
        if (parts.Contains("toggle"))
            Driver.Tap($"{layout}/ck_tips");
        Driver.Tap($"{layout}/{button}/btn_languageButton");

        Assert.Equal(calls, string.Join(", ", Events));
        Assert.True(alert.gameObject.IsMissing());
    }

    [Theory]
    [InlineData("left", Blue)]
    [InlineData("right", Red)]
    [InlineData("left right", Red)]
    public void What_agrees_is_blue_and_stands_right(string acting, string button)
    {
        // Both buttons are set in each case, but only a named one gets a callback. The one that
        // acts must be blue and on the right, and if both act it is the right one.
        var alert = Alert.CreateAlert("?").SetLeftButton(acting.Contains("left") ? () => { } : null);
        Show(alert.SetRightButton(acting.Contains("right") ? () => { } : null));

        // The colour in a node's name does not tell its look, so the sprite is compared.
        var face = alert.gameObject!.Find($"img_bg/{button}/btn_languageButton/img_img")!.Get<Image>()!;
        Assert.Equal("btn_blue", face.Sprite!.Name);
        Assert.True(Driver.PointOf(button).X > Driver.PointOf(button == Red ? Blue : Red).X);
    }

    [Fact]
    public void Buttons_can_trade_places_and_keep_the_alert_open()
    {
        var alert = Show(Alert.CreateAlert("?").SetLeftButton(destroySelf: false).SetRightButton().SetReverseButton().SetSortingOrder(40));

        // Without the reversal the left button, which is the Blue node, would stand on the left.
        Assert.True(Driver.PointOf(Blue).X > Driver.PointOf(Red).X);
        Driver.Tap(Blue);
        Assert.True(alert.gameObject.Exists());
        Assert.Equal(40, alert.gameObject.Get<Canvas>()!.SortingOrder);
    }

    [Fact]
    public void A_countdown_fires_once_and_stops_while_the_refresh_goes_on()
    {
        var refreshes = 0;
        var alert = Alert.CreateAlert("?").SetRightButton(() => Events.Add("fired"), "Go", countdown: 3);
        Show(alert.SetRefresh(label => label.text = $"{++refreshes}"));
        Assert.Equal("Go(2)", TextOf(alert.gameObject, Blue));
        Pass(1);
        Assert.Equal(("Go(1)", 0), (TextOf(alert.gameObject, Blue), Events.Count));

        Pass(3);
        Assert.Equal(["fired"], Events);
        // The alert outlives its countdown: the label loses its number, and the text has been
        // refreshed on through all four seconds.
        Assert.Equal(("Go", "5"), (TextOf(alert.gameObject, Blue), TextOf(alert.gameObject, "lbl_text")));

        alert.DestroySelf();
        Pass(2);
        Assert.Equal(5, refreshes);
    }

    [Fact]
    public void The_back_key_takes_the_newest_alert_and_never_passes_one_that_refuses()
    {
        var window = Window("A");
        Open(window);
        var older = Show(Alert.CreateAlert("older").SetLeftButton().CanAndroidBack(false));
        var newer = Show(Alert.CreateAlert("newer").SetLeftButton(() => Events.Add("pressed")));

        // The first press closes the newer alert without running its button. The other two end at
        // the older one, which refuses, and so never reach the window below.
        PressBack();
        PressBack();
        PressBack();
        Assert.Equal((false, true, true), (newer.gameObject.Exists(), older.gameObject.Exists(), window.IsActive));
        Assert.DoesNotContain("pressed", Events);

        older.CanAndroidBack(true);
        PressBack();
        Assert.Equal((false, true), (older.gameObject.Exists(), window.IsActive));
    }

    [Fact]
    public void Clearing_leaves_nothing_on_the_pop_stack_and_an_alert_that_loads_later_appears()
    {
        Manager.SetExitGame(() => Events.Add("exit"));
        var shown = Show(Alert.CreateAlert("shown").SetLeftButton().CanAndroidBack(false));
        // Called directly, Show returns before the template has loaded, so this alert is still
        // without an object when the others are cleared.
        var late = Alert.CreateAlert("late").SetLeftButton().SetRightButton().Show();
        Assert.Null(late.gameObject);

        AlertManager.Instance.Clear();
        Settle();
        Assert.True(shown.gameObject.IsMissing());
        Assert.Equal("pl_dialog", late.gameObject!.Parent!.Name);

        // The first press closes the late alert and the second must reach the exit. An entry left
        // behind by the cleared alert, which refuses the back key, would swallow it.
        PressBack();
        PressBack();
        Assert.Equal(["exit"], Events);
    }

    [Fact]
    public void An_alert_closed_before_its_template_has_loaded_never_appears()
    {
        var alert = Alert.CreateAlert("?").SetLeftButton().Show();
        Assert.Null(alert.gameObject);

        // The close comes while the load is under way, so its result must be dropped when it
        // arrives.
        alert.DestroySelf();
        Settle();

        Assert.Null(alert.gameObject);
    }

    [Fact]
    public void A_callback_that_fails_still_closes_the_alert()
    {
        var alert = Show(Alert.CreateAlert("?").SetLeftButton(() => throw new InvalidOperationException("broken")));

        Driver.Tap(Blue);

        // The exception is recorded once and does not stop the closing that follows the callback.
        Assert.Single(TakeExceptions());
        Assert.True(alert.gameObject.IsMissing());
    }

    [Fact]
    public void An_answered_alert_fades_and_takes_no_second_answer()
    {
        Show(Alert.CreateAlert("?").SetLeftButton(() => Events.Add("yes")).SetRightButton());
        var (yes, container) = (Driver.PointOf(Blue), Manager.GetUILayer((int)UILayer.TipLayer).Object.Find("pl_dialog")!);

        // The second tap lands while the alert is still fading: its object is in the container
        // until Settle, yet it takes no further answer.
        Driver.DoubleTap(yes);

        Assert.Equal(["yes"], Events);
        Assert.Equal(1, container.ChildCount);
        Settle();
        Assert.Equal(0, container.ChildCount);
    }

    private Alert Show(Alert alert)
    {
        // Show only starts the load. The object has to exist before anything can be read or
        // tapped, and Settle then lets the opening finish.
        alert.Show();
        StepUntil(() => alert.gameObject.Exists());
        Settle();
        return alert;
    }
}
