/*
 * Tests help tips and speech bubbles by where they end up on the screen, how large they grow and
 * what closes them. A tip is described by chained calls on HelpTip or TalkTip, and nothing opens
 * until its Show. Opened then gives the window's view, from which the tests read the background,
 * arrow and text. Closing takes a moment, so they let the clock run before asking whether the
 * window still exists.
 */
using Engine.UI;
using static Client.HelpTipData;

namespace Client.Tests;

public class BubbleTests : GroupTest
{
    private const string Sentence = "Farms fill your granary even while you are away. ";

    private static bool IsHelpOpen => CoreUtils.uiManager.ExistUI(UI.s_helpTip);

    /// <summary>
    /// With a filter, the side asked for gives way when there is no room. A right arrow puts the
    /// bubble left of its target, but at x 50 it does not fit, so it moves over and gets the left
    /// arrow. At y 780 of 810 a bubble is likewise turned from above to below.
    /// </summary>
    [Theory]
    [InlineData(1440, 1400, 300, Style.arrowDown, FilterType.None, "img_arrowSideButtom")]
    [InlineData(2880, 80, 1500, Style.arrowUp, FilterType.None, "img_arrowSideTop")]
    [InlineData(1440, 900, 35, Style.arrowRight, FilterType.None, "img_arrowSideR")]
    [InlineData(1440, 50, 400, Style.arrowRight, FilterType.Horizontal, "img_arrowSideL")]
    [InlineData(1440, 50, 780, Style.arrowDown, FilterType.Vertical, "img_arrowSideTop")]
    [InlineData(1440, 720, 700, Style.autoFilter, FilterType.None, "img_arrowSideR")]
    public void A_help_tip_stays_on_the_screen_and_points_at_its_target(
        int width, float x, float y, Style style, FilterType filter, string arrowName)
    {
        // Keeps 16 to 9: a width of 1440 gives a height of 810, and 2880 gives 1620.
        Screen.Resize(width, width * 9 / 16);
        Step(2);
        HelpTip.CreateTip(Sentence, new Vector3(x, y, 0), isUIObj: false).SetStyle(style).AutoFilter(filter).Show();
        var bubble = Opened<HelpTipView>(UI.s_helpTip).m_img_bg_PolygonImage.RectTransform;

        var arrow = Assert.Single(bubble.Object.ChildSpan.ToArray(), child => child.Active);
        // The arrow's distance from the target on each axis. The smaller must be near 0, as the
        // arrow is in line with the target; the larger is the gap, at most 1440 / 60 = 24 pixels,
        // or 48 on the wide screen.
        var miss = Vector2.Abs(MiddleOf(arrow.Rect()!) - new Vector2(x, y));
        Assert.Equal(arrowName, arrow.Name);
        Assert.InRange(Math.Min(miss.X, miss.Y), 0, 0.1);
        Assert.InRange(Math.Max(miss.X, miss.Y), 1, width / 60);
        // The screen is widened by one pixel on each side to allow for rounding.
        Assert.All([bubble.Rect.Min, bubble.Rect.Max], corner =>
            Assert.True(new Rect(-1, -1, Screen.Width + 2, Screen.Height + 2).Contains(bubble.LocalToScreen(corner))));
    }

    [Fact]
    public void A_help_tip_keeps_to_a_border_that_is_not_the_screens()
    {
        HelpTip.CreateTip(Sentence, new Vector3(400, 300, 0), isUIObj: false).SetWidthBorder(300, 1200).Show();
        var bubble = Opened<HelpTipView>(UI.s_helpTip).m_img_bg_PolygonImage.RectTransform;

        // Around a target at x 400 the bubble would reach further left, so its edge rests on the
        // border.
        Assert.Equal(300, bubble.LocalToScreen(bubble.Rect.Min).X, 0.1);
    }

    [Fact]
    public void A_help_tip_is_as_wide_as_its_text_or_as_it_is_told_and_a_very_long_one_scrolls()
    {
        var brief = Show(HelpTip.CreateTip("Two words", Layer));
        Assert.Equal(brief.m_lbl_text_LanguageText.PreferredWidth + 60, brief.m_img_bg_PolygonImage.RectTransform.Width, 1.0);
        Assert.Equal(1, brief.m_lbl_text_LanguageText.Layout.Lines.Length);

        // The width that is set is the text's; the background adds its margin of 60, hence 560.
        Assert.Equal(560, Show(HelpTip.CreateTip("Two words", Layer).SetWidth(500)).m_img_bg_PolygonImage.RectTransform.Width);

        var unknown = Show(HelpTip.CreateTip(987, Layer));
        // For the number 987 the tip shows text 1910007 with that number as its argument.
        Assert.Equal(Text(1910007, 987), unknown.m_lbl_text_LanguageText.text);
        Assert.Equal(360, unknown.m_img_bg_PolygonImage.RectTransform.Width);

        var essay = Show(HelpTip.CreateTip(string.Concat(Enumerable.Repeat(Sentence, 100)), Layer));
        // A hundred sentences meet the largest size, and the rest is reached by scrolling.
        Assert.Equal(new Vector2(1440, 580), essay.m_img_bg_PolygonImage.RectTransform.Size);
        Assert.True(essay.m_sv_list_text_ScrollRect.Vertical);
    }

    /// <summary>
    /// The two flags tell whether the tip is still open after a tap on it, and then after one
    /// beside it.
    /// </summary>
    [Theory]
    [InlineData("plain", true, false)]
    [InlineData("any touch", false, false)]
    [InlineData("no touch", true, true)]
    public void What_closes_a_help_tip(string kind, bool afterTapOnIt, bool afterTapElsewhere)
    {
        var sounds = Listen(CmdConstant.AudioHelpTip);
        var tip = HelpTip.CreateTip(Sentence, Layer);
        var view = Show(kind switch { "any touch" => tip.TouchCloseOneselfClose(), "no touch" => tip.UnEnableTouchClose(), _ => tip });

        Tap(view.m_img_bg_PolygonImage);
        Clock.Run(0.3);
        Assert.Equal(afterTapOnIt, IsHelpOpen);
        Driver.Tap(new Vector2(20, 20));
        Clock.Run(0.3);

        Assert.Equal(afterTapElsewhere, IsHelpOpen);
        // One notification with true on opening and one with false on closing. A tip that the
        // first tap closed must not send a second false.
        Assert.Equal(afterTapElsewhere ? [true] : [true, false], sounds.Select(sound => ((AudioData)sound.Body!).IsOpenTip));
    }

    [Fact]
    public void A_button_shows_its_tip_again_while_the_last_one_is_open()
    {
        var button = Nest<UI_Model_StandardButton_Blue_SubView>();
        button.AddClickEvent(() => HelpTip.CreateTip(Sentence, button.gameObject).SetOffset(40).Show());

        // From the second round on, the tap falls outside an open tip and so closes it, while the
        // click asks for a new one. The new one has to survive.
        for (var tap = 0; tap < 3; tap++)
        {
            Tap(button.m_btn_languageButton_GameButton);
            Clock.Run(0.5);
            Assert.True(IsHelpOpen);
        }
    }

    [Fact]
    public void A_help_tip_follows_a_moved_target_without_drifting_and_ends_with_its_child()
    {
        var child = new SceneObject("child", Layer).Add<RectTransform>();
        var view = Show(HelpTip.CreateTip(child.Object, new Vector2(200, 100), Layer.Rect()!).SetFilterPerFrame(true));

        Facade.SendNotification(CmdConstant.FilterHelpTip, new Vector2(820, 705));
        // The tip is placed again in each frame, so an offset that added up would show after seven
        // steps.
        Step(7);
        // The child's width of 200 and the margin of 60 make 260, half of which is 130; 20 more is
        // the gap to the target.
        AssertNear(new Vector2(820 - 130 - 20, 705), MiddleOf(child));
        Assert.False(IsShown(view.m_lbl_text_LanguageText));

        child.Object.Destroy();
        Clock.Run(0.3);
        Assert.False(IsHelpOpen);
    }

    [Theory]
    [InlineData(TalkTipData.Style.arrowDownLeft, 700, "img_arrowSideBL")]
    [InlineData(TalkTipData.Style.arrowDownLeft, 1300, "img_arrowSideBL")]
    [InlineData(TalkTipData.Style.arrowDownRight, 700, "img_arrowSideBR")]
    [InlineData(TalkTipData.Style.arrowRight, 700, "img_arrowSideR")]
    [InlineData(TalkTipData.Style.arrowLeft, 700, "img_arrowSideL")]
    public void A_speech_bubble_has_its_arrow_at_the_speaker(TalkTipData.Style style, float x, string arrowName)
    {
        TalkTip.CreateTip(Sentence, new Vector3(x, 300, 0), parentIsUI: false).SetStyle(style).Show();
        var bubble = Opened<TalkTipView>(UI.s_talkTip).m_img_bg_PolygonImage.RectTransform;

        // Here the text is a direct child of the background, so it is left out to find the arrow.
        var arrow = Assert.Single(bubble.Object.ChildSpan.ToArray(), child => child.Active && child.Name != "lbl_text");
        Assert.Equal(arrowName, arrow.Name);
        Assert.InRange(Vector2.Distance(MiddleOf(arrow.Rect()!), new Vector2(x, 300)), 0, 30);
        // At x 1300 the bubble would run off the right, so it must shift while its arrow stays at
        // the speaker.
        Assert.InRange(bubble.LocalToScreen(bubble.Rect.Max).X, 0, 1440.1);
    }

    [Fact]
    public void A_heros_line_replaces_the_last_and_ends_in_real_time()
    {
        TalkTip.CreateTip("First", Layer).Show();
        Opened<TalkTipView>(UI.s_talkTip);
        TalkTip.CreateTip(Sentence, Layer, isHeroDialog: true).SetWidth(200).SetCloseTime(5).Show();
        var view = Opened<TalkTipView>(UI.s_talkTip);
        var closing = false;
        view.vb.closeAniStartCallback += () => closing = true;
        // At a quarter of the speed, five seconds of game time would take twenty. The tip has to
        // be gone after 4.4 + 1 = 5.4 real seconds.
        Time.Scale = 0.25f;

        var textHeight = view.m_lbl_tex_2_LanguageText.PreferredHeight;
        Assert.Equal(new Vector2(265, textHeight + 80), view.m_pl_HeroTalk_PolygonImage.RectTransform.Size);
        Clock.Run(4.4);
        // Listens for the start of the closing animation, as the window still exists while that
        // plays.
        Assert.False(closing);
        Clock.Run(1);
        Assert.False(CoreUtils.uiManager.ExistUI(UI.s_talkTip));
    }

    [Fact]
    public void A_text_tips_background_grows_with_its_text()
    {
        var tip = Nest<UI_Pop_TextTip_SubView>();
        tip.m_lbl_text_LanguageText.text = Sentence + Sentence + Sentence;
        Step();

        Assert.Equal(tip.m_lbl_text_LanguageText.PreferredHeight + 40, tip.m_img_bg_PolygonImage.RectTransform.Height, 0.1);
    }

    private HelpTipView Show(HelpTip tip)
    {
        tip.Show();
        return Opened<HelpTipView>(UI.s_helpTip);
    }
}
