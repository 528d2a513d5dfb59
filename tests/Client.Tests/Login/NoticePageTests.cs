/*
 * Follows notices from the page to the HUD: fetching the page, reading and sorting its entries,
 * loading pictures and hanging a bubble for unread ones. It also covers the labels over buildings
 * that gain a level. Several tests enter the bare city and hand a page straight to
 * CacheNoticeBoardData; those about transfers let the proxy fetch it from the local server or a
 * MoodyServer. Results are read from the proxy's lists of all, game and event notices, or from the
 * HUDs on show.
 */
using System.Text;

namespace Client.Tests;

public sealed class NoticePageTests : NoticeTest
{
    [Theory]
    [InlineData(SystemLanguage.English, "Welcome to Hearthmarch")]
    [InlineData(SystemLanguage.German, "Willkommen in Hearthmarch")]
    [InlineData(SystemLanguage.ChineseSimplified, "欢迎来到 Hearthmarch")]
    [InlineData(SystemLanguage.Arabic, "مرحبًا بك في Hearthmarch")]
    public void The_local_server_gives_its_notices_and_their_pictures_in_the_language_played(SystemLanguage language, string title)
    {
        EnterCity(language);

        Send(CmdConstant.RequestNoticeBoardMsg);
        // The pictures may arrive after the notices, so the wait covers both.
        StepUntil(() => Board.ClientGameNoticeBoardData is [{ image: not null }, { image: not null }]);

        Assert.Equal(title, Board.ClientGameNoticeBoardData![0].title);
    }

    [Fact]
    public void The_link_gets_the_game_id_and_the_access_key_which_is_never_logged()
    {
        using var service = new MoodyServer(Encoding.UTF8.GetBytes(Page(Notice(1))));
        Config.pageLink = new() { @event = service.Url + "/page?game={0}&key={1}" };
        Start();
        ReachChoice();

        Send(CmdConstant.RequestNoticeBoardMsg);
        StepUntil(() => Board.ClientAllNoticeBoardData is [_]);

        // {0} became the game id and {1} the access key; Single also proves that the page was
        // fetched only once.
        Assert.Equal($"/page?game=10100100010&key={Net.MPassword}", Assert.Single(service.Downloads).Path);
        Assert.DoesNotContain(Logged, line => line.Contains(Net.MPassword));
    }

    [Fact]
    public void Notices_are_sorted_by_their_exact_type_in_the_order_of_the_page()
    {
        EnterCity();

        // The type is compared with its case: "Event" appears among all notices but in neither of
        // the two sorted lists.
        Board.CacheNoticeBoardData(Page(Notice(1, "news"), Notice(2, "event"), Notice(3, "Event"), Notice(4, "bulletin")));

        Assert.Equal(["1", "2", "3", "4"], Board.ClientAllNoticeBoardData!.Select(notice => notice.id));
        Assert.Equal(["1", "4"], Board.ClientGameNoticeBoardData!.Select(notice => notice.id));
        Assert.Equal(["2"], Board.ClientEventNoticeBoardData!.Select(notice => notice.id));
        // A create_time of 0 counts from the Unix epoch.
        Assert.Equal("1970/01/01 00:00", Board.ClientAllNoticeBoardData![0].create_time);
    }

    /// <summary>
    /// GOOD stands for a readable notice. Reading stops at the first entry with a fault, so a good
    /// one after it is lost too: GOOD, null, GOOD keeps 1. Faults include a missing create_time, a
    /// word for a number and a time beyond the range of dates. Numbers written as strings are
    /// accepted.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("null", 0)]
    [InlineData("<html>Busy</html>", 0)]
    [InlineData("""{"data": null}""", 0)]
    [InlineData("""{"data": [{"id": {}}]}""", 0)]
    [InlineData("""{"data": [GOOD, null, GOOD]}""", 1)]
    [InlineData("""{"data": [GOOD, {"is_hot": 0, "is_new": 0}, GOOD]}""", 1)]
    [InlineData("""{"data": [GOOD, {"is_hot": "yes", "is_new": 0, "create_time": 0}]}""", 1)]
    [InlineData("""{"data": [GOOD, {"is_hot": 0, "is_new": 0, "create_time": 999999999999999}]}""", 1)]
    [InlineData("""{"data": [GOOD, GOOD], "status": "1"}""", 2)]
    public void A_bad_page_keeps_only_the_notices_before_its_fault(string page, int kept)
    {
        EnterCity();
        // Three notices are there beforehand, so a count of 0 shows that the bad page has replaced
        // them.
        Board.CacheNoticeBoardData(Page(Notice(1), Notice(2), Notice(3)));

        Board.CacheNoticeBoardData(page.Replace("GOOD", """{"is_hot": "1", "is_new": 0, "create_time": "5", "image": null}"""));

        Assert.Equal(kept, Board.ClientAllNoticeBoardData!.Count);
    }

    [Theory]
    [InlineData(Mood.BreaksOff, "has not arrived", 2)]
    [InlineData(Mood.Fails, "is unreadable", 0)]
    public void A_broken_transfer_keeps_the_lists_and_an_error_page_empties_them(Mood mood, string logged, int left)
    {
        using var service = new MoodyServer(Encoding.UTF8.GetBytes(Page(Notice(1))));
        // The mood spoils the next answer. The service's intact page holds one notice, so neither
        // expected count, 2 or 0, could come from it.
        service.Moods.Enqueue(mood);
        EnterCity();
        Board.CacheNoticeBoardData(Page(Notice(1), Notice(2)));

        Board.LoadAssetByUrlAsync(service.Url);
        StepUntil(() => Logged.Any(line => line.Contains(logged)));

        Assert.Equal(left, Board.ClientAllNoticeBoardData!.Count);
    }

    [Fact]
    public void What_is_no_picture_leaves_its_notice_without_one()
    {
        EnterCity();

        Board.CacheNoticeBoardData(Page(Notice(1, image: "file:///etc/hosts"), Notice(2, image: $"{LocalServer.Site}/notices")));
        // The log line shows that an answer has been examined, so the missing pictures are not
        // merely still on their way.
        StepUntil(() => Logged.Any(line => line.Contains("is not a picture")));

        Assert.All(Board.ClientAllNoticeBoardData!, notice => Assert.Null(notice.image));
    }

    [Fact]
    public void One_bubble_hangs_while_a_new_notice_is_unread_by_this_role()
    {
        EnterCity();
        // The key joins role 77 and notice 5 and marks that notice as read by that role. Notice 6
        // is not new, so no bubble is due until the role changes to 78.
        Preferences.SetInt("775", 1);
        Send(CmdConstant.OnCityLoadFinished);
        Board.CacheNoticeBoardData(Page(Notice(5), Notice(6, isNew: 0)));
        Assert.Empty(Huds);

        Player.Rid = 78;
        Send(CmdConstant.OnCityLoadFinished);
        // A second occasion to show the bubble must not hang another one.
        Send(CmdConstant.CityBuildingDone);
        Assert.Equal(Bubble, Assert.Single(Huds).assetName);

        Facade.RemoveMediator(GlobalNoticeBoardMediator.NameMediator);
        Assert.Empty(Huds);
    }

    [Fact]
    public void A_second_level_replaces_the_label_and_gets_its_own_three_seconds()
    {
        EnterCity();
        var (labels, farm) = (new BuildingLevelLabels(), new SceneObject("Farm"));
        labels.Show(farm, 4);
        labels.Show(new SceneObject("Mill"), 9);
        Clock.Run(2);

        // The farm's new label starts at second 2 and lasts until 5. At 4.9 the mill's, due to go
        // at 3, has gone and the farm's remains; at 5.1 none is left.
        labels.Show(farm, 5);
        Assert.Equal(2, Huds.Count);
        Clock.Run(2.9);
        Assert.Same(farm, Assert.Single(Huds).targetObj);
        Assert.Equal("Level 5", Driver.TextOf("UI_Item_Upgrade"));
        Clock.Run(0.2);
        Assert.Empty(Huds);
    }
}
