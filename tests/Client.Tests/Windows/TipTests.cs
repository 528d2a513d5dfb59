/*
 * Checks how tips share the screen: top tips queue, middle and city tips replace each other, and
 * tips with templates of their own take turns. Most tests wait until a tip's object exists and
 * then pass measured time, so the expected texts describe a timeline that starts when the tip
 * appears. Other tests look at layout, such as scrolling, wrapping and keeping apart from windows.
 * Changing a duration therefore shifts the expectations in several tests at once.
 */
using Engine.UI;

namespace Client.Tests;

public class TipTests : WindowTest
{
    /// <summary>
    /// Reads the labels of the top tip holder first and then those of the menu layer, so the
    /// expected order is by place and not by age.
    /// </summary>
    private static string[] OnScreen =>
        [.. new[] { "TipLayer/pl_tip", "FullViewMenuLayer" }.SelectMany(layer => Scene.Find($"UIRoot/Container/{layer}")!.GetAllInChildren<LanguageText>())
            .Select(label => label.text)];

    [Fact]
    public void Top_tips_follow_each_other_and_the_last_lingers()
    {
        var first = Tip.CreateTip("one").Show();
        Tip.CreateTip("two").Show();
        Tip.CreateTip("three").Show();
        StepUntil(() => first.go.Exists());

        Pass(1);
        // The looks fall at 1, 3, 5 and 7 seconds: each tip has about two seconds while another
        // waits, and the last stays on beyond that but is gone by 9.
        foreach (var expected in new[] { "one", "two", "three", "three" })
        {
            Assert.Equal([expected], OnScreen);
            Pass(2);
        }

        Assert.Empty(OnScreen);
    }

    [Fact]
    public void A_new_top_tip_pushes_a_lingering_one_out_at_once_and_takes_no_taps()
    {
        Show(Tip.CreateTip("one"));
        // At 2.2 seconds the first tip has had its turn and only lingers, so the second appears at
        // once and both are seen while the old one leaves.
        Pass(2.2);

        var second = Tip.CreateTip("two").Show();
        Assert.Equal(["one", "two"], OnScreen);
        Pass(2.5);

        Assert.Equal(["two"], OnScreen);
        // The point lies on the second tip, yet the raycast has to find the input field's
        // background behind it.
        Assert.Equal("InputBg", UIRaycast.Top(second.go!.Rect()!.LocalToScreen(new Vector2(0, -30))).Object!.Name);
    }

    [Theory]
    [InlineData(SystemLanguage.English, 1)]
    [InlineData(SystemLanguage.Arabic, -1)]
    public void A_long_tip_scrolls_from_its_beginning_to_its_end_before_the_next_comes(SystemLanguage language, int side)
    {
        LanguageUtils.SetLanguage((int)language);
        var tip = Show(Tip.CreateTip(string.Concat(Enumerable.Repeat("a long message ", 10))));
        var next = Tip.CreateTip("next").Show();
        var label = tip.go!.GetInChildren<LanguageText>()!;
        // The part of the text that does not fit into 620. The label starts half of it to one side
        // and ends half of it to the other, with the sides swapped for Arabic. With a surplus of
        // 300 it stands at 150 until about 2 seconds, passes 0 near 3 and reaches -150 by 4.1.
        var surplus = label.PreferredWidth - 620;
        Assert.Equal(740, tip.go.Find("img_bg")!.Rect()!.Width);

        Pass(1.9);
        Assert.Equal(side * surplus / 2, label.RectTransform.AnchoredPosition.X, 1f);
        Pass(0.1 + surplus / 300);
        Assert.Equal(0, label.RectTransform.AnchoredPosition.X, 20f);
        Assert.Null(next.go);
        Pass(0.1 + surplus / 300);
        Assert.Equal(-side * surplus / 2, label.RectTransform.AnchoredPosition.X, 1f);
        // The next tip may appear only once the end of the long one has been reached.
        Assert.NotNull(next.go);
    }

    [Fact]
    public void A_tip_of_a_window_keeps_clear_of_the_players_block_once_that_window_has_closed()
    {
        var window = Window("A");
        Open(window);
        var tip = Show(Tip.CreateTip(string.Concat(Enumerable.Repeat("a long message ", 6))));
        var plate = tip.go!.Find("img_bg")!.Rect()!;
        // With the window open the plate may grow to fit the text; after closing, the same tip has
        // to shrink to 740 while it is still shown.
        Assert.InRange(plate.Width, 750, 1120);

        Manager.CloseUI(window);
        Settle();

        Assert.Equal(740, plate.Width);
    }

    [Fact]
    public void What_waits_already_is_not_said_twice()
    {
        Show(Tip.CreateTip("used"));
        // Were all five repeats queued behind the first at about two seconds each, "next" would
        // come only after some twelve seconds instead of within 5.5.
        for (var i = 0; i < 5; i++)
            Tip.CreateTip("used").Show();
        Tip.CreateTip("next").Show();

        Pass(5.5);

        Assert.Equal(["next"], OnScreen);
    }

    [Fact]
    public void What_is_no_longer_true_makes_way_at_once_and_never_comes_if_it_still_waits()
    {
        Show(Tip.CreateTip("old"));
        // Ended before its turn, this tip leaves the queue, and the same text may be queued anew
        // straight away.
        Tip.CreateTip("no room").Show().End();
        var second = Tip.CreateTip("no room").Show();
        Pass(3);
        Assert.Equal(["no room"], OnScreen);

        // Ending a shown tip clears its place early: "next" is there within 0.6 seconds and no
        // copy of the ended text follows it.
        second.End();
        Tip.CreateTip("next").Show();
        Pass(0.6);
        Assert.Equal(["next"], OnScreen);
        Pass(2);
        Assert.Equal(["next"], OnScreen);
    }

    [Fact]
    public void A_tip_waits_for_its_own_template_when_the_other_kind_has_loaded_first()
    {
        // This loads the template for ordinary top tips in advance. The help tip needs another
        // one, and the ordinary tip behind it must not overtake while that loads.
        Show(Tip.CreateTip("top"));
        Pass(5);

        var help = Tip.CreateTip("help", Tip.TipStyle.AllianceHelp).SetHelpType(Tip.AllianceHelpType.Other).Show();
        Tip.CreateTip("top").Show();
        Settle();
        Assert.Equal(["help"], OnScreen);
        Assert.Equal(RS.Tip_HelpOther, help.go!.FindDescendant("img_icon")!.Get<PolygonImage>()!.assetName);
        Pass(2);
        Assert.Equal(["top"], OnScreen);
    }

    /// <summary>
    /// The second tip is still fully opaque 1.9 seconds after its start, 3.7 after the first, so
    /// the first one's end must not take it along. City tips go on using the same object, middle
    /// tips get a new one.
    /// </summary>
    [Theory]
    [InlineData(Tip.TipStyle.Middle, false)]
    [InlineData(Tip.TipStyle.City, true)]
    public void The_newest_middle_or_city_tip_takes_over_and_lives_its_own_time(Tip.TipStyle style, bool reusesObject)
    {
        var first = Show(Tip.CreateTip("one", style));
        Pass(1.8);

        var second = Tip.CreateTip("two", style).Show();
        Assert.Equal(["two"], OnScreen);
        Assert.Equal(reusesObject, first.go == second.go);
        Pass(1.9);
        Assert.Equal(1, second.go!.Get<CanvasGroup>()!.Alpha);
        Settle();
        Assert.Empty(OnScreen);
    }

    [Fact]
    public void A_long_middle_tip_wraps_inside_a_plate_beside_the_far_maps_menu()
    {
        var tip = Show(Tip.CreateTip(string.Concat(Enumerable.Repeat("a long message ", 20)), Tip.TipStyle.Middle));

        var label = tip.go!.GetInChildren<LanguageText>()!;
        var plate = tip.go.Find("img_bg")!.Rect()!;
        // The text must be wide but stay within its plate, and the plate has to leave 206 free on
        // either side of the default width. At least three lines show that it wraps.
        Assert.InRange(label.RectTransform.Width, 800, plate.Width);
        Assert.InRange(plate.Width, 800, Screen.DefaultWidth - (2 * 206));
        Assert.InRange(label.PreferredHeight, 3 * label.FontSize, plate.Height);
    }

    [Fact]
    public void Tips_of_other_assets_take_turns_and_a_missing_template_does_not_stop_them()
    {
        Tip Call(string template, string text, float seconds) =>
            Tip.CreateTip(new Tip.OtherAssetData(template, go => go.GetInChildren<LanguageText>()!.text = text, seconds)).Show();

        var first = Call("UI_Common_Aggregation", "one", 2);
        // The missing template is logged and takes up no time: "one" still stands at 1.9 seconds,
        // "two" has followed by 2.6 and is gone by 3.6.
        Call("Nowhere", "lost", 1);
        Call("UI_Common_MidTips", "two", 1);
        StepUntil(() => first.go.Exists());

        Pass(1.9);
        Assert.Equal(["one"], OnScreen);
        Pass(0.7);
        Assert.Equal(["two"], OnScreen);
        Pass(1);
        Assert.Empty(OnScreen);
        Assert.Contains("load prefab fail:Nowhere", Logged);
    }

    [Fact]
    public void After_a_reload_the_shown_tips_end_the_waiting_ones_are_gone_and_new_ones_come()
    {
        Show(Tip.CreateTip("top"));
        Show(Tip.CreateTip("middle", Tip.TipStyle.Middle));
        Tip.CreateTip("waiting").Show();

        // Clearing drops the waiting tip and ends the middle one, while the top tip remains for
        // now. It must still go within 4.5 seconds although all timers were cancelled.
        TipManager.Instance.Clear();
        Timer.CancelAll();
        Assert.Equal(["top"], OnScreen);
        Pass(4.5);
        Assert.Empty(OnScreen);

        // Created from a text id with 4 as its argument. It has to appear without further waiting,
        // so clearing must leave the manager ready for use.
        Tip.CreateTip(1910014, 4).Show();
        Assert.Equal(["Caravan 4"], OnScreen);
    }

    [Fact]
    public void Messages_stand_apart_and_take_turns_below_an_open_window()
    {
        var window = Window("A");
        var call = Show(Tip.CreateTip(new Tip.OtherAssetData("UI_Common_Aggregation", null, showTimer: 3)));
        Tip[] tips = [Show(Tip.CreateTip("top")), Show(Tip.CreateTip("band", Tip.TipStyle.Middle)), call];
        float[] Heights() => [.. tips.Where(tip => tip.go.Exists()).Select(tip => tip.go!.Rect()!.LocalToScreen(default).Y)];
        var free = Heights();
        // Each height is compared with all of them, itself included; exactly one match means that
        // no other message is closer than 34.
        Assert.All(free, height => Assert.Single(free, other => Math.Abs(other - height) < 34));

        Open(window);
        var screen = new Rect(default, Screen.Size);
        // Below a window there is room for one message: first the middle band, then the top tip,
        // then the one with its own template. Those waiting may exist but must lie outside the
        // screen.
        foreach (var index in new[] { 1, 0, 2 })
        {
            Assert.Equal([tips[index]], tips.Where(tip => tip.go.Exists() && screen.Contains(tip.go.Rect()!.LocalToScreen(default))));
            StepUntil(() => !tips[index].go.Exists());
            Settle();
        }
    }

    /// <summary>
    /// Waits until the tip's object exists, so that times in the tests count from its appearance
    /// and not from the request.
    /// </summary>
    private Tip Show(Tip tip)
    {
        tip.Show();
        StepUntil(() => tip.go.Exists());
        return tip;
    }
}
