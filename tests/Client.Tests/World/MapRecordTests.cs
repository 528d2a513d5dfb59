/*
 * Drives WorldMapObjectProxy with updates and deletions, partly as numbered pushes and partly by
 * direct calls, and reads the records back by place, resource point or owner. Pushed changes are
 * held until a frame passes, so a test has to step before it looks, while direct calls answer at
 * once. Two tests stand apart: one for the arithmetic of PosHelper, one for TerrainManager reading
 * files that do not exist.
 */
using SprotoType;

namespace Client.Tests;

public class MapRecordTests : PlayerTest
{
    private static WorldMapObjectProxy Store => Facade.RetrieveProxy<WorldMapObjectProxy>()!;

    [Fact]
    public void Pushes_wait_for_the_next_frame_and_come_as_one_change_before_one_removal()
    {
        var heard = Listen(CmdConstant.MapObjectChange, CmdConstant.MapObjectRemove);
        // The deletion is sent first and still heard last, since the frame reports its changes
        // before its removals.
        Send("30002", new Map_ObjectDelete.request { objectId = 5 });
        Send("30001", Update(new() { objectId = 5, objectType = 10, resourcePointId = 9, cityLevel = 3, objectPos = Place(1, 1) }));
        // With tag 2 the position is taken and the level is not: the grid is (2, 3) afterwards,
        // while cityLevel stays 3 instead of 99.
        Send("30001", Update(new() { objectId = 5, cityLevel = 99, objectPos = Place(61, 95) }, tags: [2]));
        // Unknown and without a type, object 6 leaves no trace: the change holds two entries, both
        // for object 5.
        Send("30001", Update(new() { objectId = 6 }));
        Assert.Empty(Store.GetWorldMapObjects());
        Step(2);

        Assert.Equal([CmdConstant.MapObjectChange, CmdConstant.MapObjectRemove], heard.Select(notification => notification.Name));
        var gone = Assert.Single(heard[1].BodyAs<List<MapObjectInfoEntity>>());
        Assert.Equal([gone, gone], heard[0].BodyAs<List<MapObjectChangeData>>().Select(change => change.Entity));
        Assert.Equal((3, 2, 3, RssType.Village), (gone.cityLevel, gone.gridX, gone.gridY, gone.rssType));
        Assert.Empty(Store.GetWorldMapObjects());
        Assert.Null(Store.GetWorldMapObjectByresourcePoint(9));
    }

    [Fact]
    public void A_city_waits_for_its_place_and_the_players_own_is_never_removed()
    {
        // Null does not mean that the city is lost: without objectPos it is held back, and the
        // last assertion finds it by its rid.
        Assert.Null(Store.UpdateMapObject(Update(new() { objectId = 7, objectType = 3, cityRid = Player.Rid })));
        Send(CmdConstant.GuideMapObjectInfo,
            Update(new() { objectId = 8, objectType = 5, objectPos = Place(120, 45), collectRid = Player.Rid }));
        var mine = Store.GetWorldMapObjectByPos(120, 45)!;
        var shown = mine.gameobject = new SceneObject("mine");
        Assert.Equal(RS.StateCollect1, mine.showHudIcon);

        // Deleting the player's own city yields null and leaves the record, which outlives the
        // clearing as well.
        Assert.Null(Store.DelMapObject(7));
        Store.ClearAllMapObject();

        Assert.True(shown.IsMissing());
        Assert.Empty(Store.GetWorldMapObjects());
        Assert.Equal(7, Store.GetWorldMapObjectByRid(Player.Rid)!.objectId);
    }

    [Fact]
    public void Coordinates_are_cut_toward_zero_and_shown_rounded_down()
    {
        // A shown coordinate spans 6000 server units: 5999 / 6000 gives 0 and 7199999 / 6000 gives
        // 1199.
        Assert.Equal([0, 1, 1199], new float[] { 5999, 6000, 7_199_999 }.Select(PosHelper.ServerUnitToClientPos));
        // Here -1 / 6 is cut to 0, while FormatPos below rounds the same value down to -1.
        Assert.Equal((0, 9), PosHelper.ClientUnitToClientPos(new Vector2(-1, 59.9f)));
        Assert.Equal("#3 X:-1 Y:9", PosHelper.FormatPos("3", -1, 59.9f));
        Assert.Equal("X:1 Y:1", PosHelper.FormatServerPos(new PosInfo { x = 6001, y = 11_999 }));
        Assert.Equal((-1, 1), PosHelper.WorldPosToTile(-1, 18));
        Assert.Equal(new Vector3(1, 0, 2), PosHelper.ServerUnitToClientUnit((1999, 2500)));
        Assert.Equal((0, 5), PosHelper.ServerBuildingPosToClientPos(new Protomsg.CityCoord { X = 20, Y = 25 }));
    }

    [Fact]
    public void A_missing_map_file_is_named_and_holds_nothing_up()
    {
        var terrain = new SceneObject("terrain").Add<TerrainManager>();
        var isDone = false;

        // The second read starts in the callback of the first, so isDone turns true only if both
        // report back without their files.
        terrain.ReadMapBriefDataFromFile2("no_map_data", 0, 0, () => terrain.ReadMapDataFromFile2("no_tiles", () => isDone = true));
        StepUntil(() => isDone);

        Assert.Contains(Logged, line => line.Contains("\"no_map_data\" is missing"));
        Assert.False(terrain.m_load_data_done);
    }

    private static PosInfo Place(long x, long y) => new() { x = x * 1000, y = y * 1000 };

    private static Map_ObjectInfo.request Update(MapObjectInfo info, List<long>? tags = null) =>
        new() { mapObjectInfo = info, lstAttrEnum = tags };
}
