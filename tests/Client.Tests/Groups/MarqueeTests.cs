/*
 * Feeds notices to a ScrollMessageProxy and watches the line in its window to check the order, the
 * repeats, the direction of travel and the links. Notices enter through OnScrollMsgNotice, but
 * none plays until GameComeInMainMediator has been called. The tests drive the time themselves, so
 * Watch and Clock.Run decide how much of a showing is seen. Line looks the text up on each read,
 * because the window can close and come back.
 */
using Google.Protobuf.WellKnownTypes;
using Protomsg;
using Tables;

namespace Client.Tests;

public class MarqueeTests : GroupTest
{
    private readonly ScrollMessageProxy _proxy = new();

    /// <summary>
    /// The field is set before the base constructor boots the client; registering happens after it.
    /// </summary>
    public MarqueeTests() => Facade.RegisterProxy(_proxy);

    private static LinkImageText? Line => UI.s_scrollMessage.uiObj.OrNull()?.GetInChildren<LinkImageText>();

    [Fact]
    public void Announcements_wait_for_the_city_then_play_by_priority_and_arrival()
    {
        foreach (var text in (string[])["first", "second", "third"])
            _proxy.OnScrollMsgNotice(Announcement(text));
        _proxy.OnScrollMsgNotice(Announcement("urgent", MagicLampType.KMagicLampTypeAllKingdom));
        // A notice of this type without content is logged and dropped, and the queue goes on.
        _proxy.OnScrollMsgNotice(new MsgGS2CLMagicLampNotice { Type = MagicLampType.KMagicLampTypePassWin });
        Assert.Empty(Watch(2));

        _proxy.GameComeInMainMediator();

        // Higher priority takes "urgent" past "second" and "third", but not past "first", which
        // came while the queue was empty.
        Assert.Equal(["first", "urgent", "second", "third"], Watch(30));
        Assert.False(CoreUtils.uiManager.ExistUI(UI.s_scrollMessage));
        Assert.Contains(Logged, line => line.Contains("Id:2-> 跑马灯配置获取异常."));
    }

    [Fact]
    public void One_repeats_until_its_end_time_and_another_as_often_as_its_row_says()
    {
        _proxy.GameComeInMainMediator();
        _proxy.OnScrollMsgNotice(Announcement("timed", lasts: 25, interval: 10));
        // Showings at about 0, 10 and 20 seconds lie before the end at 25; one at 30 would not.
        Assert.Equal(3, Watch(60).Count);

        _proxy.OnScrollMsgNotice(Conquest("Wolves"));
        // This notice carries no end time: it plays once within 35 seconds and once more in the
        // next 80.
        Assert.Single(Watch(35));
        Assert.Single(Watch(80));

        _proxy.OnScrollMsgNotice(Announcement("without a pause", interval: 0));
        // An interval of 0 leaves 1 in the table row of its type.
        Assert.Equal(1, Data.Find<ChatMarqueeDefine>((int)MagicLampType.KMagicLampTypeKingdom)!.interval);
    }

    [Theory]
    [InlineData(SystemLanguage.English, -200)]
    [InlineData(SystemLanguage.Arabic, 200)]
    public void The_line_runs_against_the_reading_direction_and_names_bring_no_tags(SystemLanguage language, float unitsASecond)
    {
        LanguageUtils.SetLanguage((int)language);
        _proxy.GameComeInMainMediator();
        // Tag and placeholder in the name must stay plain text: the line may neither change its
        // size nor have {1} filled in.
        _proxy.OnScrollMsgNotice(Conquest("<size=90>{1}"));
        Opened<UI_Common_ScrollMessageView>(UI.s_scrollMessage);

        var before = MiddleOf(Line!).X;
        Step(60);

        Assert.Equal(unitsASecond, MiddleOf(Line!).X - before, 1.0);
        Assert.Contains("=90>{1}", Line!.text);
        Assert.DoesNotContain("<size", Line.text);
    }

    [Fact]
    public void The_queue_goes_on_after_the_window_is_closed_under_it_and_stops_with_the_login()
    {
        _proxy.GameComeInMainMediator();
        foreach (var text in (string[])["cut short", "next", "never"])
            _proxy.OnScrollMsgNotice(Announcement(text));
        Assert.Equal(["cut short"], Watch(1));

        CoreUtils.uiManager.CloseAll(isForceClose: true);
        // The showing that was cut off is not repeated; the next one takes its place.
        Assert.Equal(["next"], Watch(3));

        Facade.RemoveProxy(ScrollMessageProxy.ProxyNAME);
        Assert.Empty(Watch(10));
    }

    [Fact]
    public void A_moving_link_takes_a_tap_but_leads_nowhere_outside_the_main_interface()
    {
        _proxy.GameComeInMainMediator();
        _proxy.OnScrollMsgNotice(Conquest("Wolves"));
        Opened<UI_Common_ScrollMessageView>(UI.s_scrollMessage);
        var tapped = new List<string>();
        Line!.onHrefClick.AddListener(tapped.Add);
        // Gives the line four seconds to bring its end on to the screen, because the link is
        // tapped 50 units before the right edge.
        Clock.Run(4);

        Driver.Tap(Line.RectTransform.LocalToScreen(new Vector2(Line.RectTransform.Rect.XMax - 50, 0)));
        Clock.Run(0.5);

        Assert.Equal(["jump_2"], tapped);
        Assert.Empty(AnswerButtons());
    }

    [Fact]
    public void No_link_leaves_the_others_dead()
    {
        var camera = WorldCamera.At(100, 100, 980);
        var clip = new ScrollMsgClip { contents = ["Wolves", "x,y", "12000,6000"] };
        // The number after the underscore picks an entry of contents. These links are empty, lack
        // a number, lie outside 0 to 2, pick "x,y", which holds no numbers, or start with another
        // word.
        foreach (var useless in (string[])["", "jump", "jump_x", "jump_9", "jump_-1", "jump_1", "name_0"])
            _proxy.OnLinkTextClick(useless, clip);

        Ask(clip);
        // Dismissing the question must leave the link able to ask again.
        Driver.PressKey(Key.Escape);
        var answers = Ask(clip);
        Assert.False(camera.IsAutoMoving());
        Tap(answers.MaxBy(button => MiddleOf(button).X)!);

        Clock.Run(1.1);
        // The entry 12000,6000 is divided by 1000 for the camera.
        Assert.Equal(new Vector2(12, 6), camera.viewCenter);
        Assert.Empty(AnswerButtons());
    }

    private static List<GameButton> AnswerButtons() => CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object
        .GetAllInChildren<GameButton>().FindAll(button => button.Object.Name == "btn_languageButton");

    private static MsgGS2CLMagicLampNotice Announcement(
        string text, MagicLampType type = MagicLampType.KMagicLampTypeKingdom, int lasts = -1, ulong interval = 5)
    {
        // With the default of -1 the end already lies in the past, so the announcement plays once.
        var end = (ulong)(ServerTimeModule.Instance.GetServerTime() + lasts);
        var content = new MagicLampAnnouncementContent { Content = text, EndTime = end, Interval = interval };
        return new() { Type = type, Content = Any.Pack(content) };
    }

    private static MsgGS2CLMagicLampNotice Conquest(string alliance) => new()
    {
        Type = MagicLampType.KMagicLampTypeTempleFirstWin,
        Content = Any.Pack(new MagicLampTempleFirstWinContent { GuildName = alliance }),
    };

    /// <summary>Taps the link twice; one question comes.</summary>
    private List<GameButton> Ask(ScrollMsgClip clip)
    {
        _proxy.OnLinkTextClick("jump_2", clip);
        _proxy.OnLinkTextClick("jump_2", clip);
        StepUntil(() => AnswerButtons().Count > 0, seconds: 3);
        Clock.Run(0.5);
        Assert.Equal(2, AnswerButtons().Count);
        return AnswerButtons();
    }

    /// <summary>The text of each showing that is seen in that time.</summary>
    private List<string> Watch(double seconds)
    {
        var shown = new List<string>();
        string? last = null;
        // Counts 60 frames a second. Frames spent waiting for the line of an existing window are
        // not counted, so this may run longer than asked.
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            StepUntil(() => Line != null || !CoreUtils.uiManager.ExistUI(UI.s_scrollMessage));
            if (Line?.text is { } text && text != last)
                shown.Add(text);
            // Goes back to null while there is no line, so a repeat of the same text counts as a
            // new showing.
            last = Line?.text;
            Step();
        }

        return shown;
    }
}
