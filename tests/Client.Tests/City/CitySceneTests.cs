/*
 * Drives the city scene by taps, drags and notifications, and disturbs it with refused requests,
 * dropped links, zooming, lost focus and covering windows. Many tests take Picture, a text of the
 * models, their places and sprites and the cells, and compare it again after the disturbance. Lift
 * picks a building up and leaves the pointer down, so its caller decides how the drag ends.
 * Reconnect drops the link and returns when the game has been entered again. Faults are set before
 * the action that sends the request, because they apply to the next one of that type.
 */
using Protomsg;
using static Tables.EnumCityBuildingType;

namespace Client.Tests;

/// <summary>What must hold when the hand, the link or the server does not do as expected.</summary>
public class CitySceneTests : PlayerTest
{
    private const int Overlap = 5205;

    private static CityGlobalMediator Town => Global<CityGlobalMediator>();

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    private static CityRoadProxy Roads => Proxy<CityRoadProxy>();

    private static WorldMainCamera Eye => WorldMainCamera.Instance!;

    private static CityBuildingInfo Store => City.GetBuildingInfoByType(Storage)!;

    /// <summary>The models, where they stand and what they show, and the cells.</summary>
    private static string[] Picture =>
    [
        .. Town.CityBuildingContainer!.GetAllInChildren<CityBuildingLogic>()
            .Select(model => $"{model.Object.LocalPosition:F2} {model.FindBuildSprite()?.Sprite?.Name}").Order(),
        string.Concat(Town.Cells!.GridState),
    ];

    public static TheoryData<string> Interruptions => ["ground", "zoom", "refusal", "link"];

    [Theory]
    [MemberData(nameof(Interruptions))]
    public void A_move_that_does_not_hold_leaves_the_city_as_it_was(string interruption)
    {
        // All three are read before the lift, because lifting changes the picture and the cells.
        var (before, free, view) = (Picture, Town.Cells!.GetRandBuildLogic(3), Eye.GetViewCenter());
        if (interruption == "refusal")
            LocalServer.Faults.RefuseNext<MsgCL2GSCityMoveBuildingRequest>(Overlap);
        Lift(Store, interruption == "ground" ? (0, 0) : free);
        // The grid counts as used just in the case that drags to the occupied cell (0, 0). The
        // camera must not follow the finger while a building is held.
        Assert.Equal((interruption == "ground", view), (Town.IsGridUsed, Eye.GetViewCenter()));
        // Without this the comparison at the end would also pass if the drag had done nothing.
        Assert.NotEqual(before, Picture);

        if (interruption == "zoom")
            Eye.SetCameraDxf(300, WorldMainCamera.INVALID_FLOAT_VALUE);
        else if (interruption == "link")
            Reconnect();
        Step(2);
        Driver.Release();
        // Over a taken cell, letting go does not settle the move, so this case taps free ground to
        // give it up. The others must put the city right without another touch.
        if (interruption == "ground")
            Driver.Tap(PointOf(free));
        Driver.Pause(0.5);

        Assert.Equal(before, Picture);
        // Camera and grid flags are checked apart from the picture, since a drag that ends
        // abnormally could leave the city looking right but deaf to the hand.
        Assert.True(Eye.canDrag && Eye.canClick && !Town.IsGridUsed);
    }

    [Fact]
    public void A_building_stays_in_hand_while_the_player_looks_at_another_program()
    {
        Lift(Store, Town.Cells!.GetRandBuildLogic(3));
        var lifted = Picture;
        GameLoop.SetFocus(false);
        Step(2);
        GameLoop.SetFocus(true);

        Assert.Equal(lifted, Picture);
        Assert.True(Town.IsSelectBuildCanMove());
        Driver.Release();
    }

    [Fact]
    public void A_building_that_is_let_go_over_a_window_comes_down_all_the_same()
    {
        var free = Town.Cells!.GetRandBuildLogic(3);
        Lift(Store, free);
        // The mask goes up while the finger is still down, so the release happens under a window.
        Send(CmdConstant.ShowMask);
        Driver.Release();
        Send(CmdConstant.HideMask);
        Driver.Pause(0.2);
        // After a reconnect the city is loaded from the server, so the new position must have been
        // sent and not merely shown.
        Reconnect();

        Assert.Equal(free, Store.pos);
        Assert.True(Eye.canDrag);
    }

    [Fact]
    public void A_refused_building_stays_in_hand_and_a_lost_link_takes_it_away()
    {
        var before = Picture;
        var replies = Listen(nameof(MsgGS2CLCityCreateBuildingReply));
        Send(CmdConstant.CreateTempBuild, City.GetBuildConfig(Farm));
        Driver.Pause(0.7);
        LocalServer.Faults.RefuseNext<MsgCL2GSCityCreateBuildingRequest>(Overlap);
        Send(CmdConstant.CreateTempBuildYes);
        // The second confirmation comes while the first is still unanswered. One reply in the list
        // means that it sent no request of its own.
        Send(CmdConstant.CreateTempBuildYes);
        Driver.Pause(0.5);
        Assert.Single(replies);
        Assert.True(Town.tempBuildingInfoEntity is { type: Farm, IsConfirmed: false } && Town.IsSelectBuildCanMove());

        Reconnect();

        Assert.Equal(before, Picture);
        // A tap on another building shows that no trace of the lost farm still holds the
        // selection.
        Driver.Tap(PointOf(Middle(Store)));
        Driver.Expect("UI_Pop_BuildingMenu", City.GetBuldingObjDataByType(Storage)!.name);
    }

    [Fact]
    public void A_building_whose_request_a_lost_link_has_swallowed_can_be_confirmed_again()
    {
        var farms = City.GetAllBuildingInfoByType(Farm).Count;
        Send(CmdConstant.CreateTempBuild, City.GetBuildConfig(Farm));
        Driver.Pause(0.7);

        // As it stands after a lost request in the guide, which keeps the scene over a reconnect.
        Town.tempBuildingInfoEntity!.level = 1;
        City.IsReconnect = true;
        // The reply is handled with the reconnect flag set, in the same scene. The farm in hand
        // must survive it and lose its waiting state, or the tap below would send nothing.
        Shortcuts.Send(new MsgCL2GSCityInfoRequest());
        Driver.Pause(0.5);

        Driver.Tap("UI_Pop_BuildingMenu/2");
        Driver.Pause(0.5);
        Assert.Null(Town.tempBuildingInfoEntity);
        // The count at the start was taken before the farm came into hand, so one more confirmed
        // farm means that it was built exactly once.
        Assert.Equal(farms + 1, City.GetAllBuildingInfoByType(Farm).Count(farm => farm.IsConfirmed));
    }

    [Fact]
    public void The_next_road_leaves_the_hand_free_for_what_is_chosen_in_the_open_build_menu()
    {
        UI.s_buildCity.Show();
        Driver.Pause(0.5);
        Send(CmdConstant.CreateTempBuild, City.GetBuildConfig(NewRoad));
        Driver.Pause(0.7);
        Send(CmdConstant.CreateTempBuildYes);
        Driver.Pause(0.5);

        // Confirming a road puts the next road in hand by itself. Choosing a farm has to replace
        // that road although the player has not dismissed it.
        Send(CmdConstant.CreateTempBuild, City.GetBuildConfig(Farm));
        Assert.Equal(Farm, Town.tempBuildingInfoEntity?.type);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Roads_come_back_joined_when_the_server_refuses(bool isRemoval)
    {
        var before = Picture;
        var road = City.GetAllBuildingInfoByType(NewRoad).MinBy(road => road.pos.y)!;
        // Both kinds of refusal are set, and the case that runs meets the one for its own request.
        LocalServer.Faults.RefuseNext<MsgCL2GSCityRemoveRoadRequest>(Overlap);
        LocalServer.Faults.RefuseNext<MsgCL2GSCityMoveRoadRequest>(Overlap);
        Town.ShowMenu(road);
        if (isRemoval)
        {
            Assert.True(Roads.SelectLineRoad() && Roads.IsMultiSelected());
            Roads.SendDestroyRoad(null);
        }
        else
        {
            Roads.MoveLinePos(Town.Cells!.GetRandBuildLogic(1));
            Roads.RoadMove();
        }

        // Nothing has been stepped since the request, so the change is shown before the server
        // answers. The refusal must then undo it, including the sprites that show how the roads
        // join.
        Assert.NotEqual(before, Picture);
        Driver.Pause(1);

        Assert.Equal(before, Picture);
    }

    [Fact]
    public void A_menu_that_is_asked_for_on_the_map_is_open_when_the_camera_has_come_down()
    {
        Send(CmdConstant.ExitCity);
        Driver.Pause(1);

        Send(CmdConstant.ShowBuildingMenu, Store);
        // The menu can open only after the camera is back in the city, so the request has to be
        // kept over that flight.
        Driver.Pause(1.5);

        Driver.Expect("UI_Pop_BuildingMenu", City.GetBuldingObjDataByType(Storage)!.name);
        Assert.True(Global<GlobalViewLevelMediator>().IsInCity() && Eye.canDrag);
    }

    [Fact]
    public void A_link_lost_in_the_change_of_age_gives_everything_back()
    {
        var ends = Listen(CmdConstant.AgeEnd);
        Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = "townhall 5" });
        // The link is cut in the middle of the show, when dragging is locked and the mask may be
        // up, so there is something to give back.
        StepUntil(() => Town.AgeShow.Stage == CityGlobalMediator.AgeChangeProcess.BuildingChange, "the buildings to change");
        Assert.False(Eye.canDrag);

        Reconnect();
        Driver.Pause(8);

        // The end is announced once even though the show was broken off. The long pause gives a
        // leftover step of the old show the time to announce it again.
        Assert.Single(ends);
        Assert.True(Eye.canDrag && Eye.canZoom && !Town.IsInAgeChangeProcess());
        Assert.Null(LoosePath.Find("StoryMask"));
        // The models must be those of the new age, although the show that swaps them did not
        // finish.
        Assert.All(City.CityBuildingInfoDic.Values,
            building => Assert.Equal(City.GetModelIdByType(building.type, building.pos), building.assetName));
        Assert.Equal(30 * 30, Town.Cells!.GridState.Length);
    }

    [Fact]
    public void A_model_that_fails_does_not_keep_the_city_from_loading()
    {
        // The row's key is made of the digits of the building type, the country and 1, written one
        // after another.
        Data.Find<CityModelDataDefine>(int.Parse($"{Storage:D}{Player.Country}1"))!.modelId = "no_such_model";

        Reconnect();

        // A failed model still leaves an object in the scene, marked as missing, so the building
        // keeps its entry in BuildObjDic and the counts agree.
        Assert.True(Store.sceneObject!.IsMissingAsset);
        Assert.Equal(City.CityBuildingInfoDic.Count, City.BuildObjDic.Count);
    }

    /// <summary>
    /// Holds for buildings of three cells: one at (4, -2) has its middle at (5, -1).
    /// </summary>
    private static (int x, int y) Middle(CityBuildingInfo building) => (building.pos.x + 1, building.pos.y + 1);

    private static Vector2 PointOf((int x, int y) cell) => Eye.GetCamera()
        .WorldToScreenPoint(Town.CityBuildingContainer!.TransformPoint(Town.Layout.ConvertMeshGirdToLocal(cell.x, cell.y))).XY();

    /// <summary>Selects a building of three cells, and holds it over another cell.</summary>
    private void Lift(CityBuildingInfo building, (int x, int y) cell)
    {
        // The target is given as the building's lowest corner, while the finger holds its middle,
        // hence the 1 added on both axes.
        var (from, to) = (Middle(building), (x: cell.x + 1, y: cell.y + 1));
        Driver.Tap(PointOf(from));
        Driver.Pause(0.3);
        Driver.Press(PointOf(from));

        // A little past the cell's middle: the building follows in whole cells.
        var next = (to.x + Math.Sign(to.x - from.x), to.y + Math.Sign(to.y - from.y));
        // From (1, 1) to (6, 1) the finger stops at 6.3, that is 0.3 of the way to the cell behind
        // the target. An axis without movement has the sign 0 and gets no extra.
        Driver.Move(Vector2.Lerp(PointOf(to), PointOf(next), 0.3f), 0.3);
        Step(3);
    }

    private void Reconnect()
    {
        // The number of entries is read before the link drops, so that the wait is for a new entry
        // and not satisfied by the old one.
        var entries = Entries;
        LocalServer.Faults.DropLinks();
        ReachGame(entries + 1);
        Step(3);
        // The container of the old scene must be gone, or its models would stand among the new
        // ones and be counted in Picture.
        Assert.Single(Scene.Find("SceneObject/land_root")!.ChildSpan.ToArray(), child => child.Name == "CityBuildingContainer");
    }
}
