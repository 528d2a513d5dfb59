/*
 * Checks the stores of the farms and the boosts and shields that act on the city. The constructor
 * enters the city and reports a first farm with 1,000 and a second with 6,000, so tests start from
 * the same amounts. From there they feed notices to BuildingResourcesProxy and CityBuffProxy, and
 * read either the values these hold or the requests that were sent. The two meet in the boost of
 * food, which changes how fast the stores fill.
 */
using Protomsg;
using static Protomsg.CurrencyType;

namespace Client.Tests;

public sealed class ProductionAndBoostTests : CityTest
{
    private const uint WarFever = 20101, Shield = 30101, FoodBoost = 40101;
    private const int ShieldItem = 301110001;
    private const PlayerExtendAttribute FoodYield = PlayerExtendAttribute.KExtendAttrkIncRateFood;

    public ProductionAndBoostTests()
    {
        Enter();
        Receive(new MsgGS2CLCollectInfoReply { Infos = { Store(Farm, 1000), Store(SecondFarm, 6000) } });
    }

    private static BuildingResourcesProxy Stores => Proxy<BuildingResourcesProxy>();

    private static CityBuffProxy Boosts => Proxy<CityBuffProxy>();

    [Fact]
    public void Amounts_grow_on_one_timer_however_often_the_game_is_entered()
    {
        var heard = Listen(CmdConstant.UpdateBuildingResourcesHud);
        Stores.CollectResource(KCurrencyTypeWood, 0);
        Stores.OnUpdateRss();
        Stores.OnUpdateRss();
        Wait(11);

        // The first farm gains 3,600 an hour, or 1 a second, and stands at 1,010 after the update
        // at ten seconds. The second is above its limit of 5,000 and neither grows nor is cut
        // back. A second timer from the repeated call would add notices to the two heard.
        Assert.Equal([1, 1], heard.Select(update => update.Body));
        Assert.Equal((1010, 6000), (Stores.FoodRss[Farm], Stores.FoodRss[SecondFarm]));
    }

    [Fact]
    public void Each_resource_is_harvested_at_once_a_double_tap_counts_once_and_a_refused_harvest_can_be_repeated()
    {
        // Wood is still waiting for its reply when food is harvested, so a running request must
        // block its own kind alone.
        Stores.CollectResource(EnumCityBuildingType.Sawmill);
        Assert.True(Harvest());
        Assert.Equal([KCurrencyTypeWood, KCurrencyTypeFood], Sent<MsgCL2GSCollectResourceRequest>().Select(request => request.Type));
        // The farm shows 0 before any reply has come.
        Assert.Equal(0, Stores.GetCurrencyNum(City.GetBuildingInfoByindex(Farm)!));

        // A notice that arrives during the harvest refills the amount, but must not open the
        // harvest again.
        Receive(new MsgGS2CLCollectInfoNotice { Info = Store(Farm, 1000) });
        Assert.False(Harvest());
        Assert.Equal((2, 1000), (Sent<MsgCL2GSCollectResourceRequest>().Length, Stores.FoodRss[Farm]));

        // The refusal has to clear IsCollecting, or the farms could not be harvested any more.
        Receive(new MsgGS2CLCollectResourceReply { ErrorCode = Refusal });
        Assert.Equal((2, false), (Sent<MsgCL2GSCollectInfoRequest>().Length, Stores.IsCollecting));
        Assert.True(Harvest());

        static bool Harvest()
        {
            // Asks in both ways in a row, as a double tap would. Together they may send one
            // request.
            var isHarvested = Stores.Harvest(EnumCityBuildingType.Farm);
            Stores.CollectResource(EnumCityBuildingType.Farm);
            return isHarvested;
        }
    }

    [Fact]
    public void A_boost_shortens_the_time_until_the_farms_are_full()
    {
        // 7,000 are there, and 2,400 come in an hour; half as much again for an hour saves half an hour.
        var seconds = (Data.Get<CityResourcesLvDefine>(205).resources_max - 7_000) * 3600 / 2400;
        var plain = Stores.GetResourceReachMaxTime();
        Receive(new MsgGS2CLUpdateStatusNotice { Status = Status(FoodBoost, 3600) });

        // An hour of the boost does the work of 5,400 plain seconds, so the saving of 1,800 holds
        // only while the farms need at least that long. The second or two of slack allows for
        // rounding.
        Assert.InRange(plain.Food, seconds, seconds + 1);
        Assert.InRange(Stores.GetResourceReachMaxTime().Food, seconds - 1800, seconds - 1798);
        // Kinds without a store that is filling give 0.
        Assert.Equal((0, 0, 0), (plain.Wood, plain.Stone, plain.Gold));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bonuses_add_up_in_whatever_order_they_arrive(bool isReversed)
    {
        // The added row gives the food yield 250 thousandths, that is 0.25, beside the 0.5 of the
        // boost.
        Row(1, new NormalStatusDefine { id = 1, attr = ["111*250"] });
        StatusInfo[] statuses = [Status(FoodBoost, 100), Status(1, 200)];
        Boosts.AddCityBuff(new StatusData { Statuses = { isReversed ? statuses.Reverse() : statuses } });

        // The result is a list of periods by their end: 0.5 + 0.25 = 0.75 until 100, then 0.25
        // until 200. The order of arrival must not change it.
        Assert.Equal([new(ServerNow + 100, 0.75f), new BuffInfo(ServerNow + 200, 0.25f)], Boosts.GetBuffInfos()[FoodYield]);
    }

    [Fact]
    public void A_status_that_ended_while_the_link_was_lost_is_gone_with_its_bonus()
    {
        Receive(new MsgGS2CLStatusInfoNotice { Statuses = new() { Statuses = { Status(FoodBoost, 100), Status(WarFever, 100) } } });
        Assert.Equal((true, 500), (Boosts.HasType1Buff(), Proxy<PlayerAttributeProxy>().GetCityAttribute(FoodYield).origvalue));

        // This notice carries the whole list, so a status that is missing from it has ended. The
        // next one has no list at all and must leave the shield alone, as the last check shows.
        Receive(new MsgGS2CLStatusInfoNotice { Statuses = new() { Statuses = { Status(Shield, 100) } } });
        Receive(new MsgGS2CLStatusInfoNotice());

        Assert.Equal((false, 0), (Boosts.HasType1Buff(), Proxy<PlayerAttributeProxy>().GetCityAttribute(FoodYield).origvalue));
        // Lines for which no status is running have a null id, and OfType drops them.
        Assert.Equal([Shield], Boosts.GetScrollItemList().Select(line => line.cityBuffGroupData?.StatusInfo?.Id).OfType<uint>());
    }

    [Fact]
    public void A_shield_asks_before_it_replaces_one_and_is_refused_in_war_fever()
    {
        Receive(new MsgGS2CLUpdateStatusNotice { Status = Status(Shield, 100) });
        Boosts.SendUseItem((int)Shield, ShieldItem);
        // With a shield already running, the item is not used until the player agrees to replace
        // it.
        Assert.Empty(Sent<MsgCL2GSItemUseRequest>());
        Driver.Tap(Confirm);

        Receive(new MsgGS2CLRemoveStatusNotice { StatusId = Shield });
        Receive(new MsgGS2CLUpdateStatusNotice { Status = Status(WarFever, 100) });
        Boosts.SendUseItem((int)Shield, ShieldItem);

        Driver.Expect("pl_tip", Text(128008));
        // The single request is the one from the confirmed alert, so the attempt in war fever sent
        // nothing.
        Assert.Equal((uint)ShieldItem, Assert.Single(Sent<MsgCL2GSItemUseRequest>()).Id);
    }

    [Fact]
    public void Agreeing_to_war_fever_holds_for_one_departure_to_that_target()
    {
        // The agreement for target 7 is given anew in each round. In the first, the departure to 8
        // uses it up, so the one to 7 sends nothing; in the second, the first departure to 7 sends
        // the request and the next does not. That makes one request out of four departures.
        foreach (var departures in (long[][])[[8, 7], [7, 7]])
        {
            Boosts.warfeverTargetId = 7;
            Array.ForEach(departures, Boosts.SendWarFever);
        }

        Assert.Single(Sent<MsgCL2GSStartWarManiaRequest>());
    }

    /// <summary>
    /// The change time is the server's present, so nothing has been added yet to the amount given.
    /// </summary>
    private static CollectInfo Store(uint building, ulong amount) => new()
    {
        BuildingId = building, Type = KCurrencyTypeFood, Store = amount, Speed = 3600, MaxCollection = 5000, LastChangeTime = ServerNow,
    };

    private static StatusInfo Status(uint id, int seconds) => new() { Id = id, EndTime = ServerNow + seconds };
}
