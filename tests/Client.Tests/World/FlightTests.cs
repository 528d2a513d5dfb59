/*
 * Exercises the reward and currency flight effects through the mediator in Flights and reads the
 * outcome from the UI. A test starts a flight from the player's portrait, steps the client, and
 * inspects the loose icons on the tip layer together with the callbacks collected in _done.
 * Counters must keep their old text until icons arrive, and callbacks must come once even if
 * nothing can be drawn. Flyers is evaluated afresh on access, so asserting it empty at the end
 * proves that the layer was cleaned up.
 */
using Engine.UI;
using Protomsg;
using Tables;

namespace Client.Tests;

public class FlightTests : PlayerTest
{
    private const string Gold = "UI_Model_gold/lbl_val", Power = "Pl_Power/lbl_powerVal";
    private const int Item = 502100001;

    /// <summary>
    /// Callbacks append a label here, so a missing label means a lost callback and a repeated one
    /// means a double call.
    /// </summary>
    private readonly List<string> _done = [];

    private static GlobalEffectMediator Flights => Facade.RetrieveMediator<GlobalEffectMediator>()!;

    private static RectTransform Source => LoosePath.Find("UI_Item_PlayerPowerInfo/img_head")!.Rect()!;

    /// <summary>
    /// Children whose names start with "pl_" are skipped because they are not flying icons;
    /// inactive children still count, which lets a test find an icon that has landed.
    /// </summary>
    private static List<SceneObject> Flyers =>
        [.. CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object.ChildSpan.ToArray()
            .Where(child => child.Exists() && !child.Name.StartsWith("pl_"))];

    [Fact]
    public void A_counter_waits_until_its_icons_have_landed_on_it()
    {
        var pops = Listen(CmdConstant.PlayCurrencyPopAni);
        // The balance changes before the flight starts, so the counter has a new value to hold
        // back while icons are under way.
        Change(Currency(EnumCurrencyType.gold, 777));
        Step(3);
        Flights.FlyUICurrency((int)EnumCurrencyType.gold, 1001, Source.Object.Position, () => _done.Add("gold"));
        var icons = Flyers;
        Assert.Equal(Shortcuts.Data.Config.flyingNum_2, icons.Count);

        StepUntil(() => pops.Count > 0, "the first icon to land");
        var target = LoosePath.Find("UI_Model_gold/img_icon")!.Rect()!;
        // An icon that has landed is inactive but not yet destroyed, so its last screen position
        // can be compared with the centre of the target within one pixel.
        Assert.True(Vector2.Distance(target.LocalToScreen(target.Rect.Center),
            icons.Find(icon => !icon.Active)!.Rect()!.LocalToScreen(default)) < 1);
        // The first landing has been announced, yet the label still shows the old amount; 777
        // follows later.
        Assert.Equal("500", Driver.TextOf(Gold));

        Driver.Expect(Gold, "777");
        // One start and one stop are expected for the whole flight, however many icons land.
        Assert.Equal([true, false], pops.Select(pop => pop.BodyAs<CurrencyPopAniParam>().play));
        Assert.Equal(["gold"], _done);
        Assert.Empty(Flyers);
    }

    [Fact]
    public void Power_flies_from_a_source_that_is_gone_at_once_and_leaves_nothing_behind()
    {
        var before = Driver.TextOf(Power);
        // A copy serves as the source so that it can be destroyed without harming the real
        // portrait that other tests look up.
        var source = Source.Object.Copy(Source.Object.Parent);
        Change(Attribute(PlayerAttributeType.KPlayerAttrPower, 99_999));
        Step(3);
        Flights.FlyPowerUpEffect(source, source.Rect()!, Vector3.One, () => _done.Add("power"));
        // The flight has to have taken what it needs from the source by now, since the object is
        // gone before the next frame.
        source.Destroy();

        Driver.Pause(0.8);
        Assert.Equal(before, Driver.TextOf(Power));
        Assert.Contains(Flyers, flyer => flyer.Name.StartsWith("UI_10019"));
        Driver.Expect(Power, "99,999");
        Driver.Pause(2);
        Assert.Equal(["power"], _done);
        Assert.Empty(Flyers);
    }

    [Fact]
    public void Every_caller_hears_back_once_also_where_nothing_can_fly()
    {
        // The cases are a zero amount, a currency without an icon, an unknown item and an empty
        // map row; the last two calls have something to fly and must report back as well.
        Flights.FlyUICurrency((int)EnumCurrencyType.food, 0, default, () => _done.Add("nothing"));
        Flights.FlyUICurrency((int)EnumCurrencyType.leaguePoints, 5, default, () => _done.Add("no icon"));
        Flights.FlyItemEffect(-1, 1, Source, () => _done.Add("no item"));
        Flights.FlyBuffEffect(new MapItemTypeDefine(), default, Source, () => _done.Add("no picture"));
        Flights.FlyHeroStarUpEffect(Item, Source, Source, () => _done.Add("star"));
        Flights.PlayVipPointFlyEffect(default, default, () => _done.Add("vip"), uiPos: true, worldPos: false, flyItemNum: 12);
        Driver.Pause(2);

        // Callbacks may arrive in any order, so the labels are sorted ordinally before comparison.
        Assert.Equal(["no icon", "no item", "no picture", "nothing", "star", "vip"], _done.Order(StringComparer.Ordinal));
        Assert.False(CurrencyFlights.IsFlying(EnumCurrencyType.food));
        Assert.Empty(Flyers);
    }

    [Fact]
    public void A_star_stays_between_its_two_widgets()
    {
        var target = LoosePath.Find("UI_Model_gold/img_icon")!.Rect()!;
        var (from, to) = (Source.LocalToScreen(Source.Rect.Center), target.LocalToScreen(target.Rect.Center));
        var detours = new List<float>();

        Flights.FlyHeroStarUpEffect(Item, Source, target, () => _done.Add("star"));
        StepUntil(() =>
        {
            // The detour is the way from start to star to end minus the direct distance: 0 on the
            // straight line, and growing as the star strays. With ends 100 apart, a star 60 from
            // both gives 20.
            detours.AddRange(Flyers.Select(star => star.Rect()!.LocalToScreen(default))
                .Select(place => Vector2.Distance(from, place) + Vector2.Distance(place, to) - Vector2.Distance(from, to)));
            return _done.Count > 0;
        }, "the star to land");

        // The lower bound of -1 leaves room for rounding, as a true detour cannot be negative.
        Assert.InRange(detours.Max(), -1, 20);
    }

    [Fact]
    public void Rewards_fly_by_their_kind_and_not_at_all_from_too_few_places()
    {
        var tips = Listen(CmdConstant.TipRewardGroup);
        // 5,000,000,000 does not fit in an int, so the amount has to be carried as a long all the
        // way.
        List<RewardGroupData> rewards =
        [
            new() { RewardType = (int)EnumRewardType.Currency, CurrencyData = new() { ID = 3 }, number = 5_000_000_000 },
            new() { RewardType = (int)EnumRewardType.Item, ItemData = new() { ID = Item }, number = 12_345 },
            new() { RewardType = (int)EnumRewardType.Hero },
            RewardNews.Of(EnumCurrencyType.vipPoint, 8),
        ];
        Facade.RemoveCommand(CmdConstant.TipRewardGroup);

        UIHelper.FlyRewardEffect([Source, Source, Source], rewards);
        // Three places are too few for four rewards: no tip is sent. The same call with a fourth
        // place goes through.
        Assert.Empty(tips);
        UIHelper.FlyRewardEffect([Source, Source, Source, Source], rewards);

        Assert.Single(tips);
        // Counted before any frame passes, so these are the icons that the call itself created.
        Assert.Equal(Shortcuts.Data.Config.flyingNum_7 + 8, Flyers.Count);
        StepUntil(() => Flyers.Exists(flyer => flyer.GetAllInChildren<Text>().Exists(label => label.text == "12,345")), "the item's card");
    }
}
