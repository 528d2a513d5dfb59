/*
 * Drives the world camera to chosen heights and checks what the view mediators make of them: the
 * level, the requests to the server, the notifications, the borders and the labels. The
 * constructor waits for the fog system and then looks from 980, so each test starts from the same
 * zoom. Most tests go on through Look, which moves the camera and lets three frames pass; some
 * call WorldCamera.At alone to see what happens within a frame. The queue test uses no camera of
 * its own and counts visits only.
 */
using Protomsg;
using static Client.MapViewLevel;

namespace Client.Tests;

public sealed class ViewLevelTests : ModelTest
{
    private const float X = 1521, Z = 1521;
    private const long Neighbour = Rid + 1;

    private readonly GlobalViewLevelMediator _levels;

    public ViewLevelTests()
    {
        _levels = Global<GlobalViewLevelMediator>();
        StepUntil(() => Global<FogSystemMediator>().FogSystem != null);
        Look(X, 980);
    }

    /// <summary>
    /// The upper bound belongs to the level: 3600 is still TacticsToStrategy_1, and 3601 is the
    /// first value of the next level.
    /// </summary>
    [Theory]
    [InlineData(250, City)]
    [InlineData(3000, Tactical)]
    [InlineData(3600, TacticsToStrategy_1)]
    [InlineData(3601, TacticsToStrategy_2)]
    [InlineData(5200, TacticsToStrategy_2)]
    [InlineData(20000, Strategic)]
    [InlineData(99999, Nationwide)]
    public void A_level_reaches_up_to_its_zoom(float dxf, MapViewLevel level) => Assert.Equal(level, _levels.CalcMapViewLevel(dxf));

    [Fact]
    public void The_server_is_asked_anew_only_where_the_strategic_view_begins_or_ends()
    {
        // Requests sent during set-up are counted first, so that the slice below holds only those
        // of this test.
        var before = Sent<MsgCL2GSViewMapRequest>().Length;

        foreach (var dxf in (float[])[5000, 6000, 30000, 980])
            Look(X, dxf);

        Assert.Equal([1u, 0u], Sent<MsgCL2GSViewMapRequest>()[before..].Select(request => request.ViewLod));
    }

    [Fact]
    public void Entering_and_leaving_the_city_and_the_end_of_its_music_are_told_once()
    {
        var heard = Listen(CmdConstant.EnterCityShow, CmdConstant.ExitCityHide, CmdConstant.StopCityBGM);

        // Both 240 and 200 lie within the city level, so the second must not announce the entry
        // again; nor may the later swing from 600 to 300 and 700 repeat the exit or the music.
        foreach (var dxf in (float[])[240, 200, 300, 600, 300, 700])
            Look(X, dxf);

        Assert.Equal([CmdConstant.EnterCityShow, CmdConstant.ExitCityHide, CmdConstant.StopCityBGM], Names(heard));
    }

    [Fact]
    public void A_city_is_in_view_while_it_is_on_screen_and_free_of_fog()
    {
        var heard = Listen(CmdConstant.CityInViewPort, CmdConstant.CityOutViewPort, CmdConstant.MapCreateOtherCity,
            CmdConstant.CityInDefaultViewPort, CmdConstant.CityOutDefaultViewPort);
        var node = Proxy<LandObjNodeProxy>().CreateLandObjNodeByType(ELandObjNodeType.City)!;
        var city = (CastleLandObjData)node.NodeData;
        (city.objectId, city.playerRid, city.objectPos) = (7, Neighbour, new Vector2(X, Z));
        Proxy<LandObjNodeProxy>().AddNode(7, node);
        _levels.AddToCheckList(7);
        Look(X, 200);
        Assert.Empty(heard);

        // The camera stays where it is, so the fog's opening alone has to trigger the three
        // notifications.
        FogOfWar.OpenFog(84, 84);
        Step(3);
        Assert.Equal([CmdConstant.CityInViewPort, CmdConstant.MapCreateOtherCity, CmdConstant.CityInDefaultViewPort], Names(heard));
        heard.Clear();

        Look(X, 980);
        Assert.Equal([CmdConstant.CityOutViewPort, CmdConstant.CityOutDefaultViewPort], Names(heard));
        // The list holds the owner's playerRid, not the objectId 7 that was put on the check list.
        Assert.Equal([Neighbour], _levels.m_isViewCityIDTactical);

        Look(X + 100, 980);
        Assert.Empty(_levels.m_isViewCityIDTactical);
    }

    /// <summary>
    /// The nearest height rises with the distance from the city: 85.25 at 3 units, 141.75 at 5, and
    /// 250 at 40.
    /// </summary>
    [Theory]
    [InlineData(3, 85.25f)]
    [InlineData(5, 141.75f)]
    [InlineData(40, 250)]
    public void The_camera_comes_nearest_only_over_a_city(float distance, float nearest)
    {
        var city = new CityObjData { rid = Neighbour, pos = new Vector2(X + distance, Z) };
        city.SetSceneObject(new SceneObject("city"));
        Proxy<CityBuildingProxy>().OtherCityDic[Neighbour] = city;
        Proxy<PlayerProxy>().Steps.Take(LoginStep.Consent);

        var camera = WorldCamera.At(X, Z, 245);

        Assert.Equal(nearest, camera.getcamraInfo_min_dxf(), 0.01f);
    }

    [Fact]
    public void Borders_come_back_from_the_city_at_the_width_of_the_view_that_shows_them()
    {
        DomainMgr.CreateLineFromCache_S([new(X, Z), new(X + 6, Z), new(X + 6, Z + 6), new(X, Z)], 0, 1, Color.White, 0);
        StepUntil(() => !DomainLineMgr.Instance.IsLoading);
        Step(2);
        var border = DomainMgr.territoryTacticalLineRoot.GetInChildren<MeshRenderer>()!;
        Assert.Equal("BeforeCity", border.SortingLayer);

        // Look gives the city level three frames to take hold, but no frame follows the jump to
        // 9000, so the layer is read in the very frame of the return.
        Look(X, 200);
        WorldCamera.At(X, Z, 9000);

        Assert.Equal("CityBuildSprite", border.SortingLayer);
    }

    [Fact]
    public void Names_that_arrive_after_the_view_has_left_their_level_are_given_back()
    {
        var isLoaded = false;
        TerrainManager.Instance!.LoadWorld(() => isLoaded = true);
        StepUntil(() => isLoaded);

        // No frame passes between the three heights, so loads started for one level are still
        // under way when the next is set. Labels left over from the first visit would push the
        // count above 10.
        foreach (var dxf in (float[])[30000, 9000, 30000])
            WorldCamera.At(X, Z, dxf);
        Step(5);

        Assert.Equal(10, Scene.FindComponents<WorldText>(activeOnly: true).Count(label => label.Object.Path.Contains("ProvinceName")));
    }

    [Fact]
    public void The_queue_visits_forty_a_frame_in_turn_and_drops_what_is_gone()
    {
        var queue = new RefreshQueue();
        // Each id from 0 to 99 is added twice, yet a full round visits only 100.
        for (var id = 0; id < 200; id++)
            queue.Add(id % 100);
        (long First, int Count) Walk()
        {
            var visited = new List<long>();
            queue.Walk(id =>
            {
                visited.Add(id);
                return id != 99;
            });
            return (visited[0], visited.Count);
        }

        // A round ends short instead of wrapping: 40, 40, 20. Id 99 is visited in the third walk
        // and dropped because the callback returns false, so the second round ends with 19.
        Assert.Equal([(0, 40), (40, 40), (80, 20), (0, 40), (40, 40), (80, 19)], Enumerable.Range(0, 6).Select(_ => Walk()));
    }

    private void Look(float x, float dxf)
    {
        WorldCamera.At(x, Z, dxf);
        Step(3);
    }
}
