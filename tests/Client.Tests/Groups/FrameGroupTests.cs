/*
 * Drives window frames, tab lists, red dots, sliding tags and the web window with calls and taps,
 * then checks what was heard and what is left on the screen. Listeners write to _heard in the
 * order in which they run, so one comparison covers the content, the count and the order of the
 * calls. The base class boots the client and supplies Nest, Tap and Opened.
 */
using Engine.UI;

namespace Client.Tests;

public class FrameGroupTests : GroupTest
{
    private readonly List<string> _heard = [];

    [Fact]
    public void The_close_handle_replaces_what_came_before_it()
    {
        var frame = Nest<UI_Model_Window_TypeMid_SubView>();
        frame.AddCloseEvent(() => _heard.Add("early"));
        frame.setCloseHandle(() => _heard.Add("first"));
        frame.setCloseHandle(() => _heard.Add("second"));
        // Added after the last handle, so it survives; setCloseHandle clears "early" and "first"
        // alike.
        frame.AddCloseEvent(() => _heard.Add("late"));

        Tap(frame.m_btn_close_GameButton);

        Assert.Equal(["second", "late"], _heard);
    }

    [Fact]
    public void Side_tabs_switch_each_other_off_and_unregistered_ones_are_ignored()
    {
        var frame = Nest<UI_Model_Window_Type1_SubView>();
        frame.AddPageListener(0, _ => _heard.Add("replaced"));
        // Page 0 already has a listener, which this one replaces. Pages -1 and 4 must be ignored
        // without an exception.
        foreach (var page in (int[])[0, 1, -1, 4])
            frame.AddPageListener(page, on => _heard.Add($"{page} {on}"));

        // The pages without effect come first: -1 and 4 are ignored and 2 has no listener. Then 0
        // becomes active and gets its dot.
        foreach (var page in (int[])[-1, 2, 4, 0])
        {
            frame.ActivePage(page);
            frame.ShowRedDotInPageSide(page, 3);
        }

        // The second side tab is page 1. Switching it on turns page 0 off first, which the
        // listener of page 0 hears.
        Tap(frame.m_pl_side2.m_ck_ck_GameToggle);

        Assert.Equal(["0 True", "0 False", "1 True"], _heard);
        Assert.Equal(0, frame.m_pl_side1.m_img_highLight_PolygonImage.Get<CanvasGroup>()!.Alpha);
        Assert.Equal(1, frame.m_pl_side2.m_img_highLight_PolygonImage.Get<CanvasGroup>()!.Alpha);
        Assert.True(IsShown(frame.m_UI_Common_Redpoint.m_lbl_num_LanguageText));
        Assert.False(IsShown(frame.m_pl_side3.m_UI_Common_Redpoint.m_lbl_num_LanguageText));
    }

    [Fact]
    public void A_tab_list_reuses_its_tabs_and_calls_only_for_taps()
    {
        var list = Nest<UI_Common_Toggle_SubView>();
        list.SetToggleInfo(0, ["a", "b"], (on, index) => _heard.Add($"old {index} {on}"));
        // One tab is added and the listener is replaced. Selecting index 2 from code calls neither
        // listener.
        list.SetToggleInfo(2, ["a", "b", "c"], (on, index) => _heard.Add($"{index} {on}"));
        Assert.Empty(_heard);

        Tap(list.m_toggles[1].m_lbl_label_LanguageText);
        // An index of -1 selects no tab, and the two surplus tabs are switched off but kept in
        // m_toggles.
        list.SetToggleInfo(-1, ["only"], null);

        Assert.Equal(["2 False", "1 True"], _heard);
        Assert.Equal([true, false, false], list.m_toggles.Select(tab => tab.gameObject.Active));
        Assert.DoesNotContain(list.m_toggles, tab => tab.m_UI_Common_ToggleItem_GameToggle.IsOn);
    }

    [Theory]
    [InlineData(false, 150, true, false, true)]
    [InlineData(false, 0, true, false, false)]
    [InlineData(false, -1, false, false, false)]
    [InlineData(true, 2, true, true, false)]
    [InlineData(true, 0, false, false, false)]
    public void A_red_dot_shows_one_form_at_most(bool small, int count, bool root, bool plain, bool numbered)
    {
        var dot = Nest<UI_Common_Redpoint_SubView>();
        // The other form is shown first, so each case also checks that the tested one takes it
        // away. With false and 0 the root stays on, but both forms are hidden.
        Action<int>[] forms = small ? [dot.ShowRedPoint, dot.ShowSmallRedPoint] : [dot.ShowSmallRedPoint, dot.ShowRedPoint];

        forms[0](1);
        forms[1](count);

        Assert.Equal(root, dot.gameObject.Active);
        Assert.Equal((plain, numbered), (IsShown(dot.m_img_redpoint_PolygonImage), IsShown(dot.m_lbl_num_LanguageText)));
    }

    [Fact]
    public void A_sliding_tag_brings_its_panel_to_the_place_that_it_had()
    {
        var panel = new SceneObject("panel", Layer).Add<RectTransform>();
        panel.AnchoredPosition = new Vector2(300, 40);

        Assets.Instantiate(UI_Tag_CapIFAnime_Left_SubView.VIEW_NAME, panel.Object);
        Step(3);
        // Three frames in, the panel is still left of its place and on its way back to x 300.
        Assert.InRange(panel.AnchoredPosition.X, 180, 299);
        Clock.Run(0.5);

        AssertNear(new Vector2(300, 40), panel.AnchoredPosition);
    }

    [Fact]
    public void The_web_window_opens_only_web_addresses_and_hides_their_query()
    {
        var opened = new List<string>();
        Device.UrlOpened += opened.Add;
        HotfixUtil.OpenUrl("file:///etc/passwd", isFull: true);
        Assert.False(IsShown(Opened<UI_Win_HyperlinksView>(UI.s_WebFullView).gameObject.GetInChildren<WebView>()!.OpenButton!));
        Driver.PressKey(Key.Escape);
        // The first window must be gone, or Opened could return its view for the second address.
        StepUntil(() => !CoreUtils.uiManager.ExistUI(UI.s_WebFullView), seconds: 1);

        HotfixUtil.OpenUrl("https://example.com/news?key=secret", isFull: true);
        var page = Opened<UI_Win_HyperlinksView>(UI.s_WebFullView).gameObject.GetInChildren<WebView>()!;
        Assert.Equal("https://example.com/news", page.Address!.text);
        Tap(page.OpenButton!);
        Device.UrlOpened -= opened.Add;

        // The label drops the query, but the opened address keeps it.
        Assert.Equal(["https://example.com/news?key=secret"], opened);
        StepUntil(() => !CoreUtils.uiManager.ExistUI(UI.s_WebFullView), seconds: 1);
    }
}
