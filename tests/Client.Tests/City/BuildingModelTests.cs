/*
 * Checks the client's model of the city against the messages of the server: the player's own
 * buildings, roads, wall and builders, and a neighbour's city. Enter delivers a whole city, by
 * default with a hall, two farms and three roads, and Update delivers one changed building. Tests
 * then change buildings locally, as the player would, and send the replies. Much of it turns on
 * the time between a local change and its answer, when ids, positions and scene objects must stay
 * matched.
 */
using System.Text;
using Protomsg;
using static Client.CmdConstant;
using static Protomsg.BuildingStatus;
using Kind = Tables.EnumCityBuildingType;

namespace Client.Tests;

public sealed class BuildingModelTests : CityTest
{
    /// <summary>
    /// Sorted, so that comparisons do not depend on the order in which roads are held.
    /// </summary>
    private static (int x, int y)[] Roads => [.. City.GetAllBuildingInfoByType((Kind)201).Select(road => road.pos).Order()];

    [Fact]
    public void The_first_list_is_quiet_and_later_ones_announce_what_rose()
    {
        var heard = Listen(CityInfoInitFinish, CityBuildingStart, CityBuildingLevelUP, UpdateMainRoleLevel, CityAgeChange,
            CityBuildinginfoChange, CityWallDataChange);
        // The wall notice comes before the city exists; its loss of 40 must be kept and show in
        // the city built afterwards.
        Receive(new MsgGS2CLCityWallNotice { LostDurableCount = 40 });
        Enter();
        Assert.Equal([CityWallDataChange, CityInfoInitFinish, CityBuildinginfoChange], Names(heard));
        Assert.Equal((4, 40, 6), (Player.Level, City.MyCityObjData!.lostHp, City.GetAllBuldingObjData().Count));

        heard.Clear();
        // None of these three announces anything: a rise to level 5 that waits for activation, a
        // new building with status None, and one of type 0.
        Update(Building(Hall, Kind.TownCenter, 5, -3, KBuildingStatusWaitActive));
        Update(Building(77, Kind.Farm, 1, 0, KBuildingStatusNone));
        Update(Building(78, 0, 1, 0));
        Assert.Empty(heard);

        // The same level 5 without the waiting status now counts as a rise from 4, and brings the
        // new age with it.
        Update(Building(Hall, Kind.TownCenter, 5, -3));
        Assert.Equal([CityBuildingLevelUP, UpdateMainRoleLevel, CityAgeChange, CityBuildinginfoChange], Names(heard));

        // The city is not in view, so its buildings wait for the show.
        Assert.Equal((30, 900, "build_2_101_1"),
            (City.GetCitySize(), City.MakeCityMapEmpty().Count(cell => cell == 5), City.GetModelIdByType(Kind.Farm)));
        // The image already follows the new age, while the model keeps the old one until AgeChange
        // is cleared.
        Assert.Equal("ui_build_2_101_2", City.GetImgIdByType(Kind.Farm));
        City.AgeChange = false;
        Assert.Equal("build_2_101_2", City.GetModelIdByType(Kind.Farm));
    }

    [Fact]
    public void The_highest_and_lowest_of_a_type_follow_upgrades_and_removals()
    {
        Enter();
        // Both farms start at the same level, and the tie goes to the first for highest and lowest
        // alike.
        Assert.Equal((Farm, Farm), Extremes());
        Update(Building(Farm, Kind.Farm, 3, 4));
        Assert.Equal((Farm, SecondFarm), Extremes());
        // Status None removes the farm, so both lookups must fall back to the second one.
        Update(Building(Farm, Kind.Farm, 3, 4, KBuildingStatusNone));
        Assert.Equal((SecondFarm, SecondFarm), Extremes());
        Assert.Equal(SecondFarm, City.GetBuldingObjDataByType(Kind.Farm)!.index);

        static (long, long) Extremes() =>
            (City.GetBuildingInfoByType(Kind.Farm)!.buildingIndex, City.GetMinBuildingInfoByType(Kind.Farm)!.buildingIndex);
    }

    [Theory]
    [InlineData(-8)]
    [InlineData(-9)]
    public void A_placed_building_keeps_its_model_wherever_the_server_puts_it(int x)
    {
        Enter();
        var (placed, model) = Place();
        var started = Listen(CityBuildingStart);
        Assert.Equal((2, true), (City.GetBuildCount(Kind.Farm), City.IsPlaceStatus(placed.buildingIndex)));
        Assert.Equal([2, 1], City.GetCurmenuButtons(placed.buildingIndex, City.GetBuildConfig(Kind.Farm)!));

        // At level 0 the building in hand is left out of the count; level 1 raises it from 2 to 3.
        placed.level = 1;
        Assert.Equal(3, City.GetBuildCount(Kind.Farm));
        Assert.Equal([2, 1], City.GetCurmenuButtons(placed.buildingIndex, City.GetBuildConfig(Kind.Farm)!));
        // The server's building 9 takes the place of the one with the temporary id. Finding it by
        // position would fail for -9, and the model must be carried over, not loaded anew.
        Update(Building(9, Kind.Farm, 0, x, KBuildingStatusUpgrading));

        Assert.Equal(9L, Assert.Single(started).Body);
        Assert.Null(City.GetBuildingInfoByindex(City.GetTempId()));
        Assert.Equal((3, x), (City.GetAllBuildingInfoByType(Kind.Farm).Count, City.GetBuildingInfoByindex(9)!.pos.x));
        Assert.All([City.GetBuildingByName("Farm_9"), City.GetBuildObjByID(9), City.GetBuldingObjDataByIndex(9)!.sceneObject],
            found => Assert.Same(model, found));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, Refusal)]
    [InlineData(Refusal, 0)]
    public void A_building_stays_where_the_player_has_put_it_until_the_last_of_its_moves_is_answered(int first, int second)
    {
        Enter();
        var farm = City.GetBuildingInfoByindex(Farm)!;
        foreach (var x in new[] { 5, 6 })
        {
            farm.SetPos(x, 1);
            City.BuildMove(Farm, x, 1);
        }

        // Both moves are still unanswered, so the server's 5 is out of date and the player's 6
        // stands. After two replies, refused or not, the server's 9 is taken.
        Update(Building(Farm, Kind.Farm, 2, 5));
        Assert.Equal(6, farm.pos.x);
        Receive(new MsgGS2CLCityMoveBuildingReply { BuildingId = Farm, ErrorCode = first });
        Receive(new MsgGS2CLCityMoveBuildingReply { BuildingId = Farm, ErrorCode = second });
        Update(Building(Farm, Kind.Farm, 2, 9));
        Assert.Equal(9, farm.pos.x);
    }

    [Fact]
    public void A_refused_building_is_in_hand_again()
    {
        Enter();
        // Level 1 without an answer is a building already asked for. The refusal must return it to
        // placing under its temporary id.
        Place().Building.level = 1;
        Receive(new MsgGS2CLCityCreateBuildingReply { ErrorCode = Refusal });
        Assert.True(City.IsPlaceStatus(City.GetTempId()));
    }

    [Fact]
    public void A_line_of_roads_slides_along_itself_and_a_new_one_crosses_it_without_harm()
    {
        Enter();
        var laid = new CityBuildingInfo(City.GenServerBuildIndexID((Kind)201), (Kind)201, isPlayer: true) { level = 1 };
        City.AddBuild(laid, null);
        // On its way to (7, 7) the new road lies for a moment on the cell of road 2002, which must
        // not lose its entry there.
        laid.SetPos(2, -5);
        laid.SetPos(7, 7);
        Receive(new MsgGS2CLCityAddRoadReply { Coords = { Cell(7, 7) } });
        // Old and new cells overlap at 2 and 3. Moved one by one, 2001 would overwrite the cell
        // that 2002 still holds.
        Receive(new MsgGS2CLCityMoveRoadReply { Olds = { Cell(1, -5), Cell(2, -5), Cell(3, -5) },
            News = { Cell(2, -5), Cell(3, -5), Cell(4, -5) } });

        Assert.True(laid.IsConfirmed);
        Assert.Equal([(2, -5), (3, -5), (4, -5), (7, 7)], Roads);
        // The roads keep their order: cell 1 is free and 2001 to 2003 stand on 2 to 4. Middle
        // turns city positions into the server's coordinates.
        Assert.Equal([0, 2001, 2002, 2003], Enumerable.Range(1, 4).Select(x => City.GetRoadBuildingIDByServerPos(x + Middle, Middle - 5)));
    }

    [Fact]
    public void Roads_laid_at_once_each_keep_their_own_model()
    {
        Enter();
        var laid = Enumerable.Range(6, 3).Select(x =>
        {
            var road = new CityBuildingInfo(City.GenServerBuildIndexID((Kind)201), (Kind)201, isPlayer: true) { level = 1 };
            road.SetPos(x, 7);
            City.AddBuild(road, new SceneObject($"Road {x}"));
            return (road.buildingIndex, Model: road.sceneObject);
        }).ToList();

        // One reply confirms three roads. Each must be matched by its own cell, or the models
        // would be swapped or lost.
        Receive(new MsgGS2CLCityAddRoadReply { Coords = { Cell(6, 7), Cell(7, 7), Cell(8, 7) } });

        Assert.Equal([(1, -5), (2, -5), (3, -5), (6, 7), (7, 7), (8, 7)], Roads);
        Assert.All(laid, road => Assert.Same(road.Model, City.GetBuildObjByID(road.buildingIndex)));
    }

    [Fact]
    public void Refused_moves_and_removals_are_put_back_from_the_servers_city()
    {
        Enter();
        City.GetBuildingInfoByindex(Farm)!.SetPos(11, 11);
        City.RemoveBuild(City.GetBuildingInfoByindex(2002)!);
        // An accepted move needs no new city. Each of the two refusals below asks for one, and the
        // second Enter plays the answer that undoes the local changes.
        Receive(new MsgGS2CLCityMoveBuildingReply { BuildingId = Farm });
        Assert.Empty(Sent<MsgCL2GSCityInfoRequest>());

        Receive(new MsgGS2CLCityMoveBuildingReply { BuildingId = Farm, ErrorCode = Refusal });
        Receive(new MsgGS2CLCityRemoveRoadReply { ErrorCode = Refusal });
        Assert.Equal(2, Sent<MsgCL2GSCityInfoRequest>().Length);
        Enter();
        Assert.Equal((4, 1), City.GetBuildingInfoByindex(Farm)!.pos);
        Assert.Equal([(1, -5), (2, -5), (3, -5)], Roads);
    }

    [Theory]
    [InlineData(true, nameof(CityInfoInitFinish))]
    [InlineData(false, nameof(CityInfoInitReconnect))]
    public void After_a_reconnect_the_city_is_the_servers(bool isCleared, string announced)
    {
        Enter();
        var heard = Listen(CityInfoInitFinish, CityInfoInitReconnect);
        // With the flag set, a city still in memory is announced as a reconnect; after ResetData
        // the same list counts as a first one.
        City.IsReconnect = true;
        if (isCleared)
            City.ResetData();
        var now = Layout(roads: 2);
        // Takes out the first farm. With one road fewer as well, 4 of the 6 buildings remain, and
        // the update to the second farm adds none.
        now.Buildings.RemoveAt(1);

        Enter(now);
        Update(Building(SecondFarm, Kind.Farm, 3, 8));

        Assert.Equal([announced], Names(heard));
        Assert.Equal((4, 4, 1), (City.CityBuildingInfoDic.Count, City.GetAllBuldingObjData().Count, City.GetBuildCount(Kind.Farm)));
    }

    [Fact]
    public void A_neighbours_city_is_replaced_by_each_answer_and_coloured_by_its_alliance()
    {
        Enter();
        var castle = new CastleLandObjData { playerRid = 9, cityCountry = 201, guildId = 3 };
        castle.Level.Value = 10;
        City.AddCityObjData(castle);
        var city = City.GetCityObjData(9)!;
        City.UpdateOtherBuildingInfo(9, Layout());
        // Road 2003 gets a scene object to show that dropping the road also destroys it, while
        // 2001 must keep the very same data object.
        var (road, lost) = (city.GetBuldingObjData(2001), city.GetBuldingObjData(2003)!.sceneObject = new SceneObject("road"));

        City.UpdateOtherBuildingInfo(9, Layout(roads: 2));

        Assert.Equal([Hall, Farm, SecondFarm, 2001, 2002], city.buildingList.Keys);
        Assert.Same(road, city.GetBuldingObjData(2001));
        Assert.True(lost.IsMissing());
        Assert.Equal(("build_2_201_3", 234), (city.GetBuldingObjData(Farm)!.curmodelId, city.CountSortingOrder()));
        // The player now shares the castle's alliance 3, which raises the order of that city from
        // 234 to 236.
        Player.GuildId = 3;
        City.SetColor(City.MyCityObjData!);
        Assert.Equal(
            (236, 536, 212), (city.CountSortingOrder(), city.CountTrainArmySortingOrder(), City.MyCityObjData!.CountSortingOrder()));
    }

    [Fact]
    public void Menus_and_the_board_follow_work_and_means()
    {
        Enter();
        var farm = City.GetBuildConfig(Kind.Farm)!;
        Assert.Equal([120, 102, 100], City.GetCurmenuButtons(Farm, farm));
        // The board needs means as well as a possible upgrade: it is off until food and wood are
        // there.
        Assert.False(City.ShowUpgradeBoard(Farm));
        (Player.Food, Player.Wood) = (100_000, 100_000);
        Assert.True(City.ShowUpgradeBoard(Farm));
        Assert.False(City.ShowUpgradeBoard(Hall));

        Update(Building(Farm, Kind.Farm, 2, 4, KBuildingStatusUpgrading));
        // The one builder is now busy, which also takes the board from the second farm although
        // the means are there.
        Work(new BuildWorkInfo { BuildingId = Farm, EndTime = ServerNow + 60 });
        Assert.Equal([103, 100], City.GetCurmenuButtons(Farm, farm));
        Assert.False(City.ShowUpgradeBoard(SecondFarm));
        Assert.Equal(SecondFarm, City.GetBuildingInfominlevel().buildingIndex);
    }

    [Theory]
    [InlineData(null, 0, 3600, BuildQueueState.LEISURE1)]
    [InlineData(100, 0, 100, BuildQueueState.LEISURE1)]
    [InlineData(100, 0, 101, BuildQueueState.LEISURE2)]
    [InlineData(100, Farm, 101, BuildQueueState.NOLEISURE)]
    [InlineData(-1, 0, 0, BuildQueueState.LOCK)]
    public void The_second_builder_takes_work_that_ends_within_his_hire(
        int? hiredFor, uint building, long seconds, BuildQueueState expected)
    {
        // The first builder is always busy at the hall, so the answer depends on the second. The
        // sum is formed before ?? applies, so null gives 0 and not ServerNow.
        Work(new() { BuildingId = Hall }, new() { BuildingId = building, EndTime = ServerNow, ExpiredTime = ServerNow + hiredFor ?? 0 });
        Assert.Equal(expected, Proxy<WorkerProxy>().GetSecendQueueState(seconds));
        Assert.Equal(expected == BuildQueueState.LEISURE1, City.IsbuildQueueleisur(seconds));
    }

    [Fact]
    public void Cancelling_a_site_hides_it_until_the_server_refuses()
    {
        Enter();
        Update(Building(9, Kind.Farm, 0, -8, KBuildingStatusUpgrading));
        var (site, model) = (City.GetBuildingInfoByindex(9)!, new SceneObject("site"));
        City.AddBuild(site, model);
        Work(new BuildWorkInfo { BuildingId = 9 });
        var heard = Listen(RemoveBuildHud, CloseAddSpeed, ShowBuildAfterRemoveBuildFail);

        // Opens the speed-up window, whose data holds the cancel callback. Calling that and
        // confirming sends the request and hides the model at once.
        City.AddBuildingUpdateSpeed(site);
        ((SpeedUpData)Requested.Single(asked => asked.Window == UI.s_speedUp).Data!).cancelCallback!();
        Driver.Tap(Confirm);
        Assert.Equal((9u, false), (Assert.Single(Sent<MsgCL2GSCityCancelBuildingRequest>()).BuildingId, model.Active));

        // The refusal adds the last notice, by which the hidden site can be shown again.
        Receive(new MsgGS2CLCityCancelBuildingReply { BuildingId = 9, ErrorCode = Refusal });
        Assert.Equal([RemoveBuildHud, CloseAddSpeed, ShowBuildAfterRemoveBuildFail], Names(heard));
    }

    [Fact]
    public void The_grid_file_frees_fixed_buildings_and_survives_a_bad_cell()
    {
        var bytes = Encoding.UTF8.GetBytes("5\n\n101,7,100,5,\n");
        // The grid file is read in scrambled form, so the plain text is scrambled in place first.
        Scramble.Apply(bytes);
        var grid = new CityGridFile(bytes);

        // 101 becomes 8 in the map and 5 in the empty one, where 100 becomes 5 too and 7 stays.
        // The cell after the last comma is empty and reads as 0.
        Assert.Equal([8, 7, 100, 5, 0], grid.Map(EnumAgeType.BronzeAge));
        Assert.Equal([5, 7, 5, 5, 0], grid.EmptyMap(EnumAgeType.BronzeAge));
        // Five cells give a side of 2, the whole part of the root; an age without a line gives 0.
        Assert.Equal((2, 0), (grid.Side(EnumAgeType.BronzeAge), grid.Side(EnumAgeType.IronAge)));
        // Squares of 28, 30, 34, 38 and 40, one for each age.
        Assert.Equal([784, 900, 1156, 1444, 1600], Enumerable.Range(1, 5).Select(age => City.MakeCityMap((EnumAgeType)age).Length));
    }

    [Fact]
    public void The_wall_loses_durability_only_while_it_burns()
    {
        Enter();
        Receive(new MsgGS2CLCityWallNotice { LostDurableCount = 100, StartBurnTime = ServerNow, EndBurnTime = ServerNow + 10 });
        var city = City.MyCityObjData!;
        Wait(4);
        // Four seconds of fire add 4 to the 100. The value is read twice because reading must not
        // add the loss again.
        Assert.Equal((104, 104, true), (city.lostHp, city.lostHp, city.IsInFire()));
        Wait(20);
        // 24 seconds have passed but just 10 of them burned. A later end must not turn the pause
        // into loss: 110 stays, not 124.
        city.EndBurnTime = ServerNow + 10;
        Assert.Equal(110, city.lostHp);
    }

    [Fact]
    public void Flames_follow_a_fire_that_changes_while_they_load()
    {
        Enter();
        var (farm, model) = (City.GetBuldingObjDataByIndex(Farm)!, new SceneObject("farm"));
        City.AddBuild(farm.buildingInfoEntity!, model);
        Burn();
        // The fire goes out while its flames are loading, so the finished load must not attach
        // them.
        farm.SetfireState(FireState.NONE);
        StepUntil(() => !farm.isFireLoading);
        Assert.Equal(0, model.ChildCount);

        Burn();
        // The number changes during the load; the one flame attached must carry the new 2, not the
        // value from the start.
        farm.fireFightingNum = 2;
        StepUntil(() => !farm.isFireLoading);
        Assert.Equal((1, 2, FireState.FIRED), (model.ChildCount, farm.fireObjFightingNum, farm.fireObjState));

        void Burn()
        {
            City.SetFireState([farm], isCityView: true);
            farm.UpdateFireStateShow();
        }
    }

    /// <summary>
    /// Puts a farm in hand at (-8, 1) under the temporary id. Its level is left alone, so it stays
    /// in placing until a test sets level 1.
    /// </summary>
    private static (CityBuildingInfo Building, SceneObject Model) Place()
    {
        var placed = new CityBuildingInfo(City.GetTempId(), Kind.Farm, isPlayer: true);
        placed.SetPos(-8, 1);
        City.AddBuild(placed, new SceneObject("Farm"));
        return (placed, placed.sceneObject!);
    }
}
