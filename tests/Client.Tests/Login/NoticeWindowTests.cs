/*
 * Drives the notice board and the login announcement through the user interface and checks what
 * the player would see. A board test enters the city, opens the window by its bubble or by ShowUI,
 * and reads texts and child objects by their paths. Close waits until the window has gone, because
 * bubbles and textures are checked after that. The announcement tests set Config before Start and
 * count AutoLogin notifications to tell whether the login went on.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class NoticeWindowTests : NoticeTest
{
    private const string Window = "UI_Win_NoticeBoard";
    private const string Link = "https://news.example/more";

    // Opening the board asks for the page again; here nothing answers, so the test's page stays.
    public NoticeWindowTests() => GameSettings.Current.ServerSite = "";

    private string Shown => Driver.TextOf($"{Window}/c_mes/lbl_text");

    [Fact]
    public void Reading_takes_away_the_marks_then_the_red_dots_then_the_bubble()
    {
        EnterCity();
        Board.CacheNoticeBoardData(Page(Notice(1), Notice(2), Notice(3, "event")));

        Driver.Tap($"{Bubble}/pl_size");
        Driver.Expect($"{Window}/c_mes", "Body 1");
        Driver.WaitFor($"{Window}/UI_Item_NoticeBtn[1]");
        // Notice 1 was opened by the bubble and has lost its mark, notice 2 has not; notice 3 is
        // on the other tab and has no row here. The red dot of this tab stays until notice 2 is
        // read as well.
        Assert.Equal([false, true], Rows("img_new"));
        Assert.True(Has("img_redpoint4"));

        Driver.Tap($"{Window}/UI_Item_NoticeBtn[1]");
        Assert.Equal(("Body 2", false, true), (Shown, Has("img_redpoint4"), Has("img_redpoint5")));
        Assert.Equal([false, true], Rows("img_bgActive"));
        Close();
        Assert.Single(Huds);

        Driver.Tap($"{Bubble}/pl_size");
        Driver.Tap($"{Window}/ck_game");
        Assert.Equal(("Body 3", false), (Shown, Has("img_redpoint5")));
        Close();
        Assert.Empty(Huds);
    }

    [Theory]
    [InlineData(Link, 1)]
    [InlineData("file:///bin/sh", 0)]
    public void Only_a_web_link_is_opened_and_an_empty_tab_clears_the_pane(string link, int opened)
    {
        Open(Notice(1, link: link), Notice(2));

        Driver.Tap($"{Window}/btn_go");
        // Repeat with 0 gives an empty list, so the file link must not reach the browser.
        Assert.Equal(Enumerable.Repeat(link, opened), Browsed);
        Driver.Tap($"{Window}/UI_Item_NoticeBtn[1]");
        Assert.False(Has("btn_go"));
        // Going back to notice 1, which has a link, makes sure that there is something for the
        // empty tab to clear.
        Driver.Tap($"{Window}/UI_Item_NoticeBtn[0]");
        Driver.Tap($"{Window}/ck_game");

        Assert.Equal(("", false, true), (Shown, Has("btn_go"), Has("pl_empty")));
        Assert.Empty(Rows("img_bg"));
    }

    [Fact]
    public void A_reused_row_is_not_selected_for_another_notice()
    {
        Open([.. Enumerable.Range(1, 30).Select(id => Notice(id))]);
        var list = Driver.PointOf($"{Window}/sv_list");

        // The list reuses its rows. The selected notice 1 is out of view after this, so no row may
        // look selected; 40 notches back are more than the 25 down and end at the top.
        Driver.TurnWheel(list, -25);
        Driver.Pause(1);
        Assert.All(Rows("img_bg"), Assert.True);
        Driver.TurnWheel(list, 40);
        Driver.Pause(1);

        Assert.True(Rows("img_bgActive")[0]);
        Assert.Single(Rows("img_bgActive"), true);
    }

    [Fact]
    public void An_open_board_keeps_its_page_and_its_picture_which_fits_the_pane()
    {
        EnterCity();
        Board.CacheNoticeBoardData(Page(Notice(1, image: $"{LocalServer.Site}/pictures/welcome.png")));
        StepUntil(() => Board.ClientAllNoticeBoardData![0].image != null);
        var texture = Board.ClientAllNoticeBoardData![0].image!.Texture;
        CoreUtils.uiManager.ShowUI(UI.s_noticeBoard);
        var picture = Driver.WaitFor($"{Window}/img_blert");

        // A new page arrives while the board is open. The window goes on with the one it opened
        // with, so the texture must live until the closing and be gone after it.
        Board.CacheNoticeBoardData(Page(Notice(2)));
        Driver.Tap($"{Window}/ck_game");
        Driver.Tap($"{Window}/ck_inside");

        Assert.Equal(("Body 1", true), (Shown, texture.Exists()));
        Assert.Equal(Driver.WaitFor($"{Window}/c_mes").Rect()!.Rect.Width, picture.Rect()!.Size.X, 0.1);
        Close();
        Assert.True(texture.IsMissing());
    }

    [Fact]
    public void Without_a_page_the_board_opens_empty_and_asks_for_one()
    {
        EnterCity();
        // Listening starts after the city is entered, so the one request is that of the opening,
        // and changing the tab adds none.
        var requests = Listen(CmdConstant.RequestNoticeBoardMsg);

        CoreUtils.uiManager.ShowUI(UI.s_noticeBoard);
        Driver.Tap($"{Window}/ck_game");

        Assert.Equal((true, 1), (Has("pl_empty"), requests.Count));
        Close();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_announcement_holds_the_login_until_its_button_or_the_back_key(bool byBackKey)
    {
        var logins = StartWithAnnouncement();
        // The times are one hour before ConfigNow and 2.5 hours after it, which gives 06:00 and
        // 09:30 around 07:00. The {x} must survive, although string.Format would throw on it.
        Assert.Equal("From 2026-01-05 06:00 to 2026-01-05 09:30 {x}", Driver.TextOf("UI_Pop_Notice/lbl_Content"));
        Assert.Empty(logins);

        // The second press falls into the closing clip.
        var button = Driver.PointOf("UI_Pop_Notice/btn_languageButton");
        if (byBackKey)
            Driver.PressKey(Key.Escape);
        else
            Driver.Tap(button);
        Driver.Tap(button);

        ReachChoice();
        WaitUntilClosed(UI.s_loginPop);
        Assert.Single(logins);
    }

    [Fact]
    public void A_reload_closes_the_announcement_without_logging_in()
    {
        var logins = StartWithAnnouncement();

        Send(CmdConstant.ReloadGame);
        // The second loading of the config belongs to the reload, so the announcement awaited next
        // is the new one.
        StepUntil(() => Heard(CmdConstant.LoadAppConfig).Length == 2);
        WaitFor(UI.s_loginPop);

        Assert.Empty(logins);
    }

    private static bool Has(string name) => LoosePath.Find($"{Window}/{name}") != null;

    /// <summary>For each row in view, from the top, whether it shows the child.</summary>
    private bool[] Rows(string child) =>
    [
        .. Driver.WaitFor($"{Window}/sv_list").Get<ListView>()!.itemList
            .Where(item => item.HasGameObject())
            .Select(item => item.go.FindDescendant(child)!.Active),
    ];

    private void Open(params object[] notices)
    {
        EnterCity();
        Board.CacheNoticeBoardData(Page(notices));
        CoreUtils.uiManager.ShowUI(UI.s_noticeBoard);
        Driver.Expect($"{Window}/c_mes", "Body 1");
    }

    private void Close()
    {
        Driver.Tap($"{Window}/btn_close");
        WaitUntilClosed(UI.s_noticeBoard);
        Step(2);
    }

    private List<Notification> StartWithAnnouncement()
    {
        (Config.loginBox.showLoginPop, Config.messages.content.login) = (1, "From {0} to {1} {x}");
        (Config.loginBox.startTime, Config.loginBox.endTime) = (ConfigNow.AddHours(-1), ConfigNow.AddHours(2.5));
        // Listening has to begin before Start, or an early login would be missed.
        var logins = Listen(CmdConstant.AutoLogin);
        Start();
        WaitFor(UI.s_loginPop);
        Driver.Pause(1);
        return logins;
    }
}
