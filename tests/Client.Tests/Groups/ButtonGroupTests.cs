/*
 * Tests the groups of widgets that bind themselves to a template's children when constructed, and
 * the behaviour of the buttons among them. Nest places a group for a test, while tests that must
 * alter the template first instantiate it and call the constructor themselves. Listened notes taps
 * in _heard, so a test can compare the whole sequence of accepted and refused ones at its end.
 */
using System.Reflection;
using Engine.UI;

namespace Client.Tests;

public class ButtonGroupTests : GroupTest
{
    /// <summary>
    /// Starts empty for each test, since xUnit creates a new instance every time.
    /// </summary>
    private readonly List<string> _heard = [];

    [Fact]
    public void Every_group_finds_every_widget_in_its_template()
    {
        // The first purchase fills itself as it is bound.
        Facade.RegisterProxy(new RewardGroupProxy());
        Facade.RegisterProxy(new RechargeProxy());
        // Finds the groups by reflection: each concrete subclass whose VIEW_NAME is a known
        // template. A new group is thus covered without a change here.
        var groups = typeof(UI_SubView).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(UI_SubView)) && !type.IsAbstract)
            .Where(type => Templates.Names.Contains((string?)type.GetField("VIEW_NAME")?.GetValue(null))).ToList();
        // A public field with the prefix m_ that is still null after construction had no matching
        // child.
        var unbound = groups.Select(Nest).SelectMany(group => group.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Where(field => field.Name.StartsWith("m_", StringComparison.Ordinal) && field.GetValue(group) == null)
            .Where(field => field.Name != nameof(UI_LC_Captain_SubView.m_selectCaptainHead)) // The choice, which is no widget.
            .Select(field => $"{group.GetType().Name}.{field.Name}")).ToList();
        Clock.Run(2);

        // With no groups found, the next check would pass without testing anything, so one known
        // group must be among them.
        Assert.Contains(typeof(UI_Model_StandardButton_Blue_use_SubView), groups);
        Assert.Empty(unbound);
    }

    [Fact]
    public void A_missing_child_is_logged_and_the_rest_is_bound()
    {
        var root = Assets.Instantiate(UI_Model_HeadStar_SubView.VIEW_NAME, Layer);
        // Renamed before the group is built, because children are looked up by name in the
        // constructor.
        root.Find("img_stardark")!.Name = "other";

        var star = new UI_Model_HeadStar_SubView(root.Rect()!);

        Assert.Null(star.m_img_stardark_PolygonImage);
        Assert.NotNull(star.m_img_star_PolygonImage);
        Assert.Contains(Logged, line => line.Contains("can't not find img_stardark"));
    }

    [Fact]
    public void A_button_whose_template_shows_the_marker_starts_disabled()
    {
        var root = Assets.Instantiate(UI_Model_DoubleLineButton_Blue2_SubView.VIEW_NAME, Layer);
        // Must come before the constructor, which reads from the marker whether the button begins
        // disabled.
        root.Find("btn_languageButton/img_img/img_forbid")!.SetActive(true);
        var normal = root.Find("btn_languageButton/lbl_Text")!.Get<Text>()!.Color;
        var button = Listened(new UI_Model_DoubleLineButton_Blue2_SubView(root.Rect()!));

        Tap(button.m_btn_languageButton_GameButton);
        Assert.NotEqual(normal, button.m_lbl_Text_LanguageText.Color);
        button.SetGrayAndDisable(false);
        Tap(button.m_btn_languageButton_GameButton);
        // Also drops the listener for refused taps: the third tap, on a disabled button, leaves
        // nothing in _heard.
        button.RemoveAllClickEvent();
        button.SetGrayAndDisable(true);
        Tap(button.m_btn_languageButton_GameButton);

        Assert.Equal(["refused", "clicked"], _heard);
    }

    /// <summary>
    /// Grey has two separate effects, on taps and on the marker. The small red button shows the
    /// marker but still accepts taps, while the last two kinds do neither.
    /// </summary>
    [Theory]
    [InlineData(typeof(UI_Model_StandardButton_Blue_big_SubView), "refused", true)]
    [InlineData(typeof(UI_Model_StandardButton_MiniRed_SubView), "clicked", true)]
    [InlineData(typeof(UI_Model_StandardButton_Yellow_big_SubView), "refused", true)]
    [InlineData(typeof(UI_Model_StandardButton_Yellow2_SubView), "refused", true)]
    [InlineData(typeof(UI_Model_StandardButton_Blue2_SubView), "clicked", false)]
    [InlineData(typeof(UI_Model_DoubleLineButton_Yellow2_SubView), "clicked", false)]
    public void Grey_disables_some_buttons_and_only_paints_others(Type kind, string tapWhileGrey, bool showsMarker)
    {
        var button = Listened((ButtonSubView)Nest(kind));

        // Looked up on the concrete type, as each kind brings its own SetGray.
        kind.GetMethod("SetGray")!.Invoke(button, [true]);
        Tap(button.m_btn_languageButton_GameButton);
        Assert.Equal(showsMarker, IsShown(button.m_img_forbid_PolygonImage));
        kind.GetMethod("SetGray")!.Invoke(button, [false]);
        Tap(button.m_btn_languageButton_GameButton);

        Assert.Equal([tapWhileGrey, "clicked"], _heard);
        Assert.False(IsShown(button.m_img_forbid_PolygonImage));
    }

    [Fact]
    public void A_countdown_follows_the_last_end_time_runs_again_after_hiding_and_rests_at_zero()
    {
        var button = Nest<UI_Model_StandardButton_Blue2_SubView>();
        var now = ServerTimeModule.Instance.GetCurrServerDateTime();

        button.ShowEndTime(now.AddMinutes(5));
        // Replaces the five minutes. The whole day is not shown: 1 day 02:03:04 reads 02:03:04.
        button.ShowEndTime(now + new TimeSpan(1, 2, 3, 4));
        Step(2);
        Assert.Equal("02:03:04", button.m_lbl_line1_LanguageText.text);

        button.HideEndTime();
        // A countdown still running would overwrite this text within the two steps.
        button.SetText("still");
        Step(2);
        Assert.Equal("still", button.m_lbl_line1_LanguageText.text);

        button.ShowEndTime(now.AddSeconds(3));
        Step(2);
        Assert.Equal("00:00:03", button.m_lbl_line1_LanguageText.text);
        // Twice the three seconds, to show that it stops at zero and does not go below.
        Clock.Run(6);
        Assert.Equal("00:00:00", button.m_lbl_line1_LanguageText.text);
    }

    [Fact]
    public void The_bag_is_counted_once_in_half_a_second_and_not_after_its_button_is_gone()
    {
        const int FoodPack = 101030001;
        var bag = new BagProxy();
        Facade.RegisterProxy(bag);
        var button = Nest<UI_Model_FeatureBtn_SubView>();
        bag.ReddotRecord(FoodPack, nowCount: 100, oldCount: 0);

        button.DelayUpdateBagReddot();
        Clock.Run(0.3);
        // Asked again after 0.3 seconds, while the first request waits. The count must be there at
        // 0.6; had this call restarted the half second, it would come at 0.8.
        button.DelayUpdateBagReddot();
        Clock.Run(0.3);
        Assert.Equal(("...", true), (button.m_lbl_count_LanguageText.text, IsShown(button.m_img_redpoint_PolygonImage)));

        bag.ClearAllReddotRecord();
        Clock.Run(0.6);
        // Clearing the records alone does not touch the button; the dot goes with the next count.
        Assert.True(IsShown(button.m_img_redpoint_PolygonImage));
        button.DelayUpdateBagReddot();
        Clock.Run(0.6);
        Assert.False(IsShown(button.m_img_redpoint_PolygonImage));

        bag.ReddotRecord(FoodPack, nowCount: 5, oldCount: 0);
        button.DelayUpdateBagReddot();
        // Destroyed while a count is pending. The label keeps its old text, so the count did not
        // reach the button.
        button.gameObject.Destroy();
        Clock.Run(0.6);
        Assert.Equal("...", button.m_lbl_count_LanguageText.text);
    }

    [Fact]
    public void A_link_jumps_to_the_middle_of_its_map_position_in_place_of_its_other_listeners()
    {
        var camera = WorldCamera.At(100, 100, 150);
        var follows = Listen(CmdConstant.CancelCameraFollow);
        var link = Nest<UI_Model_Link_SubView>();
        link.SetLinkText("X:0 Y:10");
        link.AddClickEvent(() => _heard.Add("old"));
        link.SetPos(0, 10);
        // Takes the place of the listener "old" and runs its own callback on the tap that starts
        // the jump.
        link.RegisterPosJumpEvent(() => _heard.Add("before"));

        Tap(link.m_btn_treaty_GameButton);

        Assert.Equal(["before"], _heard);
        Assert.Single(follows);
        Clock.Run(1.1);
        // A map position is 6 units wide and its middle lies 3 in: 0 * 6 + 3 = 3 and 10 * 6 + 3 =
        // 63.
        Assert.Equal((new Vector2(3, 63), 980), (camera.viewCenter, camera.getCurrentCameraDxf()));
    }

    /// <summary>
    /// Returns the button it was given, so that it can wrap the creation.
    /// </summary>
    private T Listened<T>(T button) where T : ButtonSubView
    {
        button.AddClickEvent(() => _heard.Add("clicked"));
        button.AddDisableClickEvent(() => _heard.Add("refused"));
        return button;
    }
}
