/*
 * Checks that list views, buttons and countdown labels let go of what they were given before when
 * they are set up again. The constructor shows the first sample window, waits until one of its row
 * clones exists and keeps the window's scene object, in which the tests look up widgets by name.
 * xUnit builds a new instance for each test, so the constructor's steps run before every one.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class WidgetHabitTests : WindowTest
{
    private readonly SceneObject _window;

    public WidgetHabitTests()
    {
        var window = SampleWindows.Frames[0];
        window.Show();
        StepUntil(() => window.uiObj?.FindDescendant("UI_Sample_Row(Clone)") != null);
        Clock.Run(1);
        _window = window.uiObj!;
    }

    [Fact]
    public void A_list_that_is_filled_again_shows_the_new_items_and_no_spare_rows()
    {
        var list = _window.FindDescendant("sv_list")!.Get<ListView>()!;

        list.Fill<UI_Sample_RowView, string>(["a", "b", "c"], (row, name) => row.m_lbl_name_LanguageText.text = name);
        list.Clear();
        list.Fill<UI_Sample_RowView, string>(["x", "y"], (row, name) => row.m_lbl_name_LanguageText.text = name);

        // Only labels that are active in the hierarchy count, so rows kept but switched off do no
        // harm, while a visible third row would keep the wait from ending.
        StepUntil(() => list.Object.GetAllInChildren<Text>().Where(label => label.Object.ActiveInHierarchy)
            .Select(label => label.text).Order().SequenceEqual(["x", "y"]));
    }

    [Fact]
    public void A_click_action_replaces_the_one_before()
    {
        var (button, calls) = (_window.FindDescendant("btn_ask")!.GetInChildren<Button>()!, new List<string>());
        button.OnClick(() => calls.Add("old"));
        button.OnClick(() => calls.Add("new"));

        Driver.Tap("btn_ask");

        Assert.Equal(["new"], calls);
    }

    [Fact]
    public void A_countdown_replaces_the_one_before_ends_once_and_goes_with_its_window()
    {
        var (label, calls) = (_window.FindDescendant("lbl_amount")!.Get<Text>()!, new List<string>());
        label.CountDownTo(ServerNow + 1, () => calls.Add("replaced"));
        label.CountDownTo(ServerNow + 3, () => calls.Add("done"), left => $"{left} s");
        // The call itself writes the text, since the clock has not moved yet.
        Assert.Equal("3 s", label.text);

        // Four seconds pass both ends, at 1 and at 3, so a first countdown still running would
        // have added "replaced".
        Clock.Run(4);
        Assert.Equal("0 s", label.text);

        label.CountDownTo(ServerNow + 2, () => calls.Add("closed"));
        SampleWindows.Frames[0].Close();
        // The window closes with two seconds left; three go by without "closed" being added.
        Clock.Run(3);
        Assert.Equal(["done"], calls);
    }
}
