/*
 * Checks the rules for moving the city, collisions while a building is placed, the screen mark
 * that points home, and camera flights that lock the map. The tests run against a booted map and
 * change the player's state through Gm commands, whose effect they wait for. Where a flight is cut
 * short, they check that control of the map or the windows comes back.
 */
using Engine.UI;
using Protomsg;
using Tables;
using static Client.MoveCityRules;
using static Protomsg.MoveCastleType;

namespace Client.Tests;

/// <summary>Where the city may stand, where the mark that leads home goes, and the shows that take the camera for a while.</summary>
public class ExploringTests : MapObjectTest
{
    private const int KingdomMap = 502100001;
    private const float CityRadius = 2;

    private static WorldMainCamera Eye => WorldMainCamera.Instance!;

    private static Vector3 Home => PosHelper.ServerUnitToClientUnit(Player.CastlePos);

    [Fact]
    public void A_place_is_judged_by_fog_room_and_province_and_the_settlers_charters_go_first()
    {
        var (near, shore, heartland) = (Home + new Vector3(20, 0, 0), Home + new Vector3(0, 0, 30), new Vector3(3400, 0, 3400));
        var mask = new byte[BlockedGround.Side * BlockedGround.Side];
        // Blocks just the cell of the shore, so the other places do not depend on real ground
        // data.
        mask[BlockedGround.IndexOf((int)shore.X / BlockedGround.CellWidth, (int)shore.Z / BlockedGround.CellWidth)] = 1;
        var rules = new MoveCityRules(new BlockedGround(mask), CityRadius);
        // Fog is judged first: this place would also be refused for the object and, once the fog
        // has gone, for its province.
        Assert.Equal(FogText, rules.CheckCanTeleport(heartland, hitsObject: true).Refusal);

        Gm("clearfog", () => FogOfWar.IsAllFogOpen());
        (Vector3 Place, bool HitsObject, int Refusal)[] cases =
        [
            (near, false, 0), (near, true, BlockedText), (Home, false, BlockedText), (shore, false, BlockedText),
            (Home with { X = 0.5f }, false, BlockedText), (Home + new Vector3(-5, 0, 5), false, BlockedText),
            (heartland, false, UnreachableText),
        ];
        // A refusal of 0 means the place is allowed. With X at 0.5 the city's radius of 2 would
        // reach over the edge of the map.
        Assert.Equal(cases.Select(each => each.Refusal), cases.Select(each => rules.CheckCanTeleport(each.Place, each.HitsObject).Refusal));

        // The type is given even for a refused place, and the new player's item is chosen as long
        // as one is owned.
        Assert.All([false, true], isBlocked => Assert.Equal(KMoveCastleTypeNewPlayer, rules.CheckCanTeleport(near, isBlocked).Type));
        // A negative amount takes away all that the player owns, after which the choice falls to
        // the position type.
        Gm($"give {ItemOf(KMoveCastleTypeNewPlayer).item_id} -{Owned(KMoveCastleTypeNewPlayer)}",
            () => Owned(KMoveCastleTypeNewPlayer) == 0);
        Assert.Equal((0, KMoveCastleTypePosition), rules.CheckCanTeleport(near, hitsObject: false));
    }

    [Fact]
    public void An_object_collides_as_far_as_both_radii_reach_and_the_own_city_only_if_it_stays()
    {
        var map = Shortcuts.Global<WorldMgrMediator>();
        Add(Mine(Id, dx: 30));
        // The distance at which both circles touch: the city's radius of 2 plus 1.2 for the mine.
        var edge = DataOf<LandObjDataBase>().Pos.Value + new Vector3(CityRadius + 1.2f, 0, 0);
        map.SetWorldMapState(WorldEditState.GuildBuildCreate);

        var hair = new Vector3(0.02f, 0, 0);
        // 0.02 nearer collides and 0.02 farther does not, while the own city collides until it is
        // ignored.
        Assert.Equal([true, false, true], [Collides(edge - hair), Collides(edge + hair), Collides(Home)]);
        map.SetIgnoreOwn(true);
        Assert.False(Collides(Home));

        StepUntil(() => map.GetRoot()!.Find($"block_{Id}") != null, "the block");
        map.SetWorldMapState(WorldEditState.Normal);
        // The block goes in the frame after the state returns to normal.
        Step();
        Assert.Null(map.GetRoot()!.Find($"block_{Id}"));

        // The place has to be set before the check runs, and the answer is read from the map
        // afterwards.
        bool Collides(Vector3 place)
        {
            map.SetGuildCreateBuildPos(place, CityRadius);
            map.CheckAllBlockOnlyData();
            return map.HasCollideMapObject();
        }
    }

    [Theory]
    [InlineData(Models)]
    [InlineData(Afar)]
    [InlineData(20_000)]
    public void The_mark_that_leads_home_covers_no_control_from_any_side(float zoom)
    {
        Gm("hero own");
        Gm("troops 10101 100");
        Gm("march 10 6 50", () => Shortcuts.Proxy<TroopProxy>().GetAllTroopCount() == 1);
        Zoom(zoom);
        Driver.Pause(1);
        var main = (MainInterfaceView)UI.s_mainInterface.View!;
        // Switches on controls that may be hidden at this moment, so that the mark is tested
        // against them too.
        main.m_pl_warn.SetVisible(true);
        main.m_btn_Assemble_PolygonImage.SetVisible(true);
        var (covered, hits) = (new SortedSet<string>(), new List<UIHit>());
        var screen = UI.s_mainInterface.uiObj!.SelfAndDescendants().ToHashSet();
        for (var degrees = 0; degrees < 360; degrees += 2)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            // PlaceTowards gives a share of the screen, which the camera's pixel size turns into
            // pixels.
            var middle = ScreenEdge.PlaceTowards(ScreenEdge.Centre + new Vector2(cos, sin)) * Eye.GetCamera().PixelSize;
            // Probes four points 30 pixels from the mark's middle, as the mark can cover a control
            // with its rim alone.
            foreach (var rim in (Vector2[])[new(30, 0), new(-30, 0), new(0, 30), new(0, -30)])
            {
                UIRaycast.All(middle + rim, hits);
                // Counts only hits inside the main interface and keeps their names, so a failure
                // tells which controls are covered.
                covered.UnionWith(hits.Where(hit => screen.Contains(hit.Object!)).Select(hit => hit.Object!.Name));
            }
        }

        Assert.Empty(covered);
    }

    [Fact]
    public void The_mark_makes_way_for_the_controls_that_come_back_after_a_window()
    {
        Gm("build 28 1", Shortcuts.Proxy<ScoutProxy>().isScoutBuildingExit);
        Eye.ViewTerrainPos(Home.X - 100, Home.Z - 200, WorldCamera.AtOnce);
        // Taken before the window opens, as the place to which the mark has to return.
        var place = Driver.PointOf("UI_Tip_Screen/img_icon");

        UI.s_scoutSelectMenu.Show(new ScoutSelectParam { pos = Home.XZ() });
        WaitFor(UI.s_scoutSelectMenu);
        UI.s_scoutSelectMenu.Close();
        Driver.Pause(1);

        Assert.Equal(place, Driver.PointOf("UI_Tip_Screen/img_icon"));
    }

    [Fact]
    public void The_guided_flight_to_a_city_gives_the_map_back_although_another_flight_takes_over()
    {
        UI.s_pop_WorldObjectPlayer.Show(DataOf<CastleLandObjData>(Player.MyCityEntityId));
        WaitFor(UI.s_pop_WorldObjectPlayer);
        Send(CmdConstant.FuncGuildEnd, 2501);
        // The guided flight has taken dragging, zooming and clicking away, all three.
        Assert.False(Eye.canDrag || Eye.canZoom || Eye.canClick);

        // These flights replace the guided one before it arrives, so the controls must not depend
        // on its own end.
        Eye.ViewTerrainPos(Home.X + 40, Home.Z, 200);
        Eye.SetCameraDxf(Icons, 900);
        StepUntil(() => Eye.canDrag && Eye.canZoom && Eye.canClick, "the map", seconds: 3);
    }

    [Fact]
    public void A_map_is_kept_if_its_show_ends_during_the_flight()
    {
        var (bag, fog) = (Shortcuts.Proxy<BagProxy>(), FogOfWar.FogNumber);
        Gm($"give {KingdomMap} 1", () => bag.GetItemNum(KingdomMap) == 1);
        UI.s_openFogShow.Show(KingdomMap);
        WaitFor(UI.s_openFogShow);
        UI.s_openFogShow.Close();
        Driver.Pause(5);
        // The flight has had five seconds to end; the item is still in the bag and the fog is as
        // it was.
        Assert.Equal((1, fog), (bag.GetItemNum(KingdomMap), FogOfWar.FogNumber));

        // Opening another window and closing it with the back key shows that the broken-off show
        // does not go on holding the input.
        UI.s_MapMarker.Show();
        WaitFor(UI.s_MapMarker);
        PressBack();
        WaitUntilClosed(UI.s_MapMarker);
    }

    /// <summary>
    /// The command is only sent here; without a condition the method returns before any effect can
    /// be relied on. The command also labels the wait.
    /// </summary>
    private void Gm(string command, Func<bool>? isDone = null)
    {
        Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = command });
        if (isDone != null)
            StepUntil(isDone, command);
    }
}
