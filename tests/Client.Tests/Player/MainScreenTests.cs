/*
 * Checks the main screen of a running game: the labels, the town's sprites, the counting numbers
 * and what becomes of them after a cut link or a failed load. PlayerTest brings the game to this
 * screen, and the tests then send attribute changes or make the local server misbehave. Watch
 * follows a label frame by frame for the tests of counting numbers, and Sprites lists the town so
 * that it can be compared before and after a reconnect.
 */
using Engine.UI;
using Protomsg;
using static Protomsg.PlayerAttributeType;

namespace Client.Tests;

public class MainScreenTests : PlayerTest
{
    private const string Power = "Pl_Power/lbl_powerVal";
    private const string Gold = "UI_Model_gold/lbl_val";

    /// <summary>
    /// Sorted, so that two towns compare equal whatever the order of their objects. A town must be
    /// in the scene, or this throws.
    /// </summary>
    private static string[] Sprites =>
        [.. Scene.FindComponent<CastleContainer>()!.Object.GetAllInChildren<MaskSprite>()
            .Select(each => each.Get<SpriteRenderer>()!.Sprite!.Name).Order()];

    [Fact]
    public void It_shows_the_player_over_the_town_that_the_server_has_sent()
    {
        Assert.Equal((Player.PlayerName, "VIP 0"), (Driver.TextOf("UI_Item_PlayerPowerInfo/lbl_name"), Driver.TextOf("lbl_vip")));
        Assert.Equal(["3.0K", "3.0K", "1.0K", "500", "300"], Driver.TextOf("UI_Item_PlayerResources").Split('\n'));
        Assert.EndsWith("head_edric", LoosePath.Find("img_head")!.Get<Image>()!.Sprite!.Name.TrimEnd(']'));

        var sprites = Sprites;
        Assert.Single(sprites, name => name.Contains("build_1_101"));
        Assert.Equal(4, sprites.Count(name => name.Contains("build_8_101")));
        Assert.Equal(CoreUtils.dataService.QueryRecords<DefaultBuildingDefine>().Count(row => row.building_id == 200),
            sprites.Count(name => name.Contains("build_200_")));
        Driver.Pause(3);
        Assert.Equal(["hamlet", "hearth"], Audio.Audible.Order());
    }

    [Fact]
    public void A_reconnect_brings_the_news_and_one_town()
    {
        // Taken before the false news below, as these are the values that the server still holds.
        var (name, power, sprites) = (Player.PlayerName, Driver.TextOf(Power), Sprites);
        // Only the client hears of this name, the power of 7 and the 7 gold. If they vanish after
        // the reconnect, the state was fetched anew. The "<b>" also shows that markup in a name
        // appears as plain text.
        Receive(new MsgGS2CLRenameReply { Name = "<b>Stale" });
        Change(Attribute(KPlayerAttrPower, 7), Currency(EnumCurrencyType.gold, 7));
        Driver.Expect(Power, "7");
        Assert.Equal("<b>Stale", Driver.TextOf("UI_Item_PlayerPowerInfo/lbl_name"));

        LocalServer.Faults.DropLinks();
        StepUntil(() => Steps.Contains((int)LoadingProcessEvent.FristInitCityBuild), "the town to be built again");
        Driver.Expect(Power, power);
        Driver.Expect(Gold, "500");

        Assert.Equal(name, Driver.TextOf("UI_Item_PlayerPowerInfo/lbl_name"));
        Assert.Equal(sprites, Sprites);
        // A reconnect builds the town again but must not run the loading through to its end as a
        // login does.
        Assert.DoesNotContain((int)LoadingProcessEvent.Complete, Steps);
    }

    /// <summary>Slow frames can turn it on while the game still loads.</summary>
    [Fact]
    public void It_opens_although_the_simple_mode_is_on_already()
    {
        var power = Driver.TextOf(Power);
        UI.s_mainInterface.Close();
        UI.s_Pop_WorldArmySimple.Show();
        Step();

        UI.s_mainInterface.Show();

        Driver.Expect(Power, power);
    }

    [Fact]
    public void A_city_that_never_comes_ends_in_a_message_and_a_new_start()
    {
        // The reload's request for the city goes unanswered, so the old town is gone and no new
        // one comes until the message is confirmed.
        LocalServer.Faults.IgnoreNext<MsgCL2GSCityInfoRequest>();
        Send(CmdConstant.ReloadGame);
        Step();
        Assert.Null(Scene.FindComponent<CastleContainer>());
        Assert.False(Camera.Main!.Orthographic);

        Answer(Text(1930003));
        ReachGame(entries: 2);
    }

    [Theory]
    [InlineData(1200, true)]
    [InlineData(800, false)]
    public void Power_counts_to_its_new_value_and_flashes_when_it_rises(long power, bool flashes)
    {
        Change(Attribute(KPlayerAttrPower, 1000));
        Driver.Pause(2);

        // A rise waits a moment for a flight.
        Change(Attribute(KPlayerAttrPower, power));
        // A fall starts to count at once, while a rise first waits, so it gets more steps before
        // the flash is looked for and the count is watched.
        Step(flashes ? 14 : 5);
        Assert.Equal(flashes, LoosePath.Find("UI_10010") != null);
        var shown = Watch(Power).Select(step => long.Parse(step.Text.Replace(",", ""))).ToList();

        Assert.InRange(shown.Count, 10, 21);
        Assert.Equal(power, shown[^1]);
        // The count may not turn back on its way: a rise only goes up, a fall only goes down.
        Assert.Equal(flashes ? shown.Order() : shown.OrderDescending(), shown);
    }

    [Fact]
    public void A_loss_rolls_in_red_and_ends_in_white()
    {
        Change(Currency(EnumCurrencyType.gold, 450));

        // Gold starts at 500. The last step before the end, 480, is still red, and white returns
        // only together with the final 450.
        Assert.Equal([("480", Color.Red), ("450", Color.White)], Watch(Gold)[^2..]);
    }

    [Fact]
    public void A_second_change_takes_over_from_the_first()
    {
        Change(Currency(EnumCurrencyType.gold, 100));
        Step(3);
        Change(Currency(EnumCurrencyType.gold, 200));
        Step(15);

        var shown = Watch(Gold);
        // From here on the label has to stay between the two targets. A first count that went on
        // would end at 100 and not at 200.
        Assert.All(shown, step => Assert.InRange(int.Parse(step.Text), 100, 200));
        Assert.Equal(("200", Color.White), shown[^1]);
    }

    [Fact]
    public void Spent_action_points_are_asked_for_until_the_bar_is_full_again()
    {
        // Fills the server's own count, so that its reply can bring the bar back from the quarter
        // that the client is told of below.
        Gm("give ap 1000");
        var replies = Listen(nameof(MsgCL2GSGetCurApReply));
        var bar = LoosePath.Find("pb_ap")!.Get<GameSlider>()!;

        Change(Attribute(KPlayerAttrAp, Player.GetActionPowerUpperLimit() / 4));
        Assert.Equal(0.25, bar.Value, 2);
        StepUntil(() => bar.Value == 1, "the server's count", seconds: 15);
        // Eleven more seconds leave time for another request, which a full bar must not send.
        var end = Time.Now + 11;
        StepUntil(() => Time.Now > end);

        Assert.Single(replies);
    }

    /// <summary>Everything that a label shows in the next two seconds.</summary>
    private List<(string Text, Color Color)> Watch(string path)
    {
        var label = LoosePath.Find(path)!.Get<Text>()!;
        var shown = new List<(string Text, Color Color)>();
        for (var frame = 0; frame < 120; frame++)
        {
            Step();
            // Notes a frame only when the text or the colour differs from the last one, so the
            // list holds changes and not 120 entries.
            if (shown.Count == 0 || shown[^1] != (label.text, label.Color))
                shown.Add((label.text, label.Color));
        }

        return shown;
    }
}
