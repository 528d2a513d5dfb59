/*
 * Drives the fog system through server notices and checks the tile state, the masks and the quads
 * drawn for fog. The constructor waits until the fog system exists and then places the camera,
 * since the quads depend on the view. Most tests call Explore first to load a whole map, then send
 * clear or temporary-open notices and let frames pass, as openings spread over time. FogNumber,
 * HasFogAt and Quads are then compared to show that data and drawing agree.
 */
using Protomsg;

namespace Client.Tests;

public sealed class FogSystemTests : ModelTest
{
    private const int All = 400 * 400;

    private readonly FogSystemMediator _fog;

    public FogSystemTests()
    {
        _fog = Global<FogSystemMediator>();
        StepUntil(() => _fog.FogSystem != null);
        WorldCamera.At(270, 270, 980);
    }

    /// <summary>
    /// A quad is two triangles of three indices, hence the division by 6; disabled or inactive
    /// grids add nothing.
    /// </summary>
    private static int Quads => Scene.FindComponents<MeshRenderer>(activeOnly: true)
        .Where(grid => grid.Enabled && grid.Object.Parent?.Name == "highLevelFogGrids").Sum(grid => grid.Mesh!.Triangles.Length / 6);

    [Fact]
    public void The_bitmap_runs_along_x_and_what_lies_beyond_the_grid_is_ignored()
    {
        // 160,000 tiles need 2500 words. Bit 1 of word 0 is tile (1, 0); bit 16 of word 6 is index
        // 400, the first tile of the second row, (0, 1). Word 2500 lies past the end and must
        // change nothing.
        var words = new ulong[2600];
        (words[0], words[6], words[2500]) = (2, 1 << 16, ulong.MaxValue);

        Receive(new MsgGS2CLMapFogDataNotice { FogData = new() { Bitmap = { words } } });
        // The index equal to All is the first one outside the grid.
        Receive(new MsgGS2CLClearMapFogNotice { ClearFogIndex = { All, uint.MaxValue } });
        Receive(new MsgGS2CLMapTempFogUpdateNotice { AddBlock = { new MapTempFogBlock { FromIndex = 0, ToIndex = int.MaxValue } } });
        Wait(1);

        Assert.Equal((false, false, All - 2), (FogOfWar.HasFogAt(1, 0), FogOfWar.HasFogAt(0, 1), FogOfWar.FogNumber));
        Assert.False(_fog.HasFogAtWorldPos(-50, 20));
    }

    [Fact]
    public void Overlapping_notices_open_from_the_middle_outwards_and_take_quads_away()
    {
        Explore();
        var before = Quads;
        // A tile already held open lies in the corner of the area to be cleared; it must still be
        // explored for good, as the check after the hold ends shows.
        FogOfWar.AddTempOpenFog(13, 13);

        // The same notice twice must not count tiles twice: 25 open in the end, not 50.
        Clear(13, 13, 5);
        Clear(13, 13, 5);
        Step(8);
        // After 8 frames the inner three by three tiles are open, and the outer ring follows.
        Assert.Equal(All - 9, FogOfWar.FogNumber);
        Step(30);
        FogOfWar.RemoveTempOpenFog(13, 13);

        Assert.Equal((All - 25, false), (FogOfWar.FogNumber, FogOfWar.HasFogAt(13, 13)));
        // Nine quads go, not 25. That matches a quad which vanishes when its tile and all eight
        // neighbours are open: of the tiles 13 to 17, the inner 14 to 16 qualify.
        Assert.Equal((900, 900 - 9), (before, Quads));
    }

    [Fact]
    public void A_reconnect_drops_the_rings_and_what_was_open_only_for_a_while()
    {
        Explore(0);
        Receive(new MsgGS2CLMapTempFogUpdateNotice { AddBlock = { Block(12, 12, 18, 18) } });
        // No frame passes before the link drops, so these 81 tiles are still waiting to open and
        // have to be discarded.
        Clear(30, 30, 9);

        Notify(CmdConstant.NetWorkReconnecting);
        Explore(0);
        Wait(2);

        // Pixel (30, 30) belongs to tile (15, 15) inside the temporary block, and 128 shows it
        // fogged again; the one tile missing from All is the explored tile 0.
        Assert.Equal((All - 1, 900, 128), (FogOfWar.FogNumber, Quads, FogOfWar.LodMaskAlpha!.GetPixel(30, 30).A));
    }

    [Fact]
    public void Closing_a_temporary_block_leaves_what_the_player_has_explored()
    {
        Explore(PosHelper.TileToFogIndex(3, 3));
        Receive(new MsgGS2CLMapTempFogUpdateNotice { AddBlock = { Block(2, 2, 4, 5) } });
        // The block spans 3 by 4 tiles, both corners included, and (3, 3) was open already: 1 + 11
        // = 12. Removing the block brings back those 11.
        Assert.Equal(All - 12, FogOfWar.FogNumber);

        Receive(new MsgGS2CLMapTempFogUpdateNotice { RemoveBlock = { Block(2, 2, 4, 5) } });

        Assert.Equal((All - 1, false), (FogOfWar.FogNumber, FogOfWar.HasFogAt(3, 3)));
    }

    [Fact]
    public void A_march_holds_nine_tiles_open_and_leaves_no_hole_behind()
    {
        Explore();
        var node = Proxy<LandObjNodeProxy>().CreateLandObjNodeByType(ELandObjNodeType.Troop)!;
        (node.NodeData.objectId, node.NodeData.gameobject) = (7, new SceneObject("march") { Position = PosHelper.TileToWorldPos(15, 15) });
        Proxy<LandObjNodeProxy>().AddNode(7, node);
        Proxy<TroopProxy>().AddMyTroopId(7);
        Step(20);
        // The march opens the tiles 14 to 16 both ways; just the middle one has open neighbours
        // all round, so a single quad goes.
        Assert.Equal((true, 899), (new FogBlock(14, 14, 3).CountFog(withTemp: true) == 0, Quads));

        node.NodeData.gameobject.Position = PosHelper.TileToWorldPos(16, 15);
        Step(20);

        // One step to the right fogs column 14 and opens column 17. Tiles held by a march leave
        // FogNumber untouched, unlike those of a temporary block notice.
        Assert.Equal((true, false, 899, All), (FogOfWar.HasFogAt(14, 15), FogOfWar.HasFogAt(17, 15), Quads, FogOfWar.FogNumber));
    }

    [Fact]
    public void Exploring_outranks_a_tap_and_the_pulse_ends_with_the_highlight()
    {
        Explore();
        (int Density, int Exploring) Pixel() => (FogOfWar.LodMaskAlpha!.GetPixel(22, 22).A, FogOfWar.LodMask!.GetPixel(22, 22).A);
        // A tap highlight comes both before and after the exploring one on the same block; neither
        // the later tap nor the removal of taps may end it.
        FogOfWar.CreateFadeGroup(_fog.Tile2Id(10, 10), FogOfWar.FADE_TYPE_CLICK);
        var id = _fog.ShowExplorFogFadeGroup(13, 11, 5);
        FogOfWar.CreateFadeGroup(id, FogOfWar.FADE_TYPE_CLICK);
        FogOfWar.RemoveFadeGroupByType(FogOfWar.FADE_TYPE_CLICK);
        Step(19);
        // Pixel (22, 22) is in tile (11, 11). Fog that is not highlighted reads (128, 0), which is
        // what it returns to after the removal.
        Assert.Equal((159, 19), Pixel());

        _fog.RemoveExplorFogFadeGroup(id);
        Step();

        Assert.Equal((128, 0), Pixel());
    }

    /// <summary>
    /// The distances 7990 and 8010 lie on either side of the switch from quads to the single plane;
    /// the other rows place the view at a corner and at an edge of the map.
    /// </summary>
    [Theory]
    [InlineData(5, 5, 7990, 400)]
    [InlineData(7190, 3690, 980, 630)]
    [InlineData(270, 270, 8010, 0)]
    public void The_blocks_follow_the_view_and_give_way_to_the_plane_from_afar(float x, float z, float dxf, int quads)
    {
        WorldCamera.At(x, z, dxf);

        Assert.Equal((quads, quads == 0), (Quads, _fog.FogSystem!.Find("highLevelFog")!.Get<Renderer>()!.Enabled));
    }

    [Fact]
    public void Land_counts_as_hidden_only_while_fog_is_drawn()
    {
        static float Hides() => ShaderGlobals.Values.GetFloat("_FogHides");
        Explore();
        Assert.Equal(1, Hides());

        // AllClear carries no indices and empties the map at once, while single tiles need time to
        // open.
        Receive(new MsgGS2CLClearMapFogNotice { AllClear = true });
        Assert.Equal(0, Hides());

        Notify(CmdConstant.NetWorkReconnecting);
        Explore();
        Assert.Equal(1, Hides());

        // The cleared square covers the whole view, so no quads are left to hide land. Much of the
        // map is still fogged, and from afar the plane is drawn and the value returns to 1.
        Clear(0, 0, 40);
        Wait(5);
        Assert.Equal(0, Hides());
        WorldCamera.At(270, 270, 8010);
        Assert.Equal(1, Hides());
    }

    private static MapTempFogBlock Block(int x, int y, int toX, int toY) =>
        new() { FromIndex = (uint)PosHelper.TileToFogIndex(x, y), ToIndex = (uint)PosHelper.TileToFogIndex(toX, toY) };

    /// <summary>
    /// Without arguments this sends a fully fogged map. Tile index 1203, for example, sets bit 51
    /// of word 18, as 18 * 64 + 51 = 1203.
    /// </summary>
    private static void Explore(params int[] tiles)
    {
        var words = new ulong[2500];
        Array.ForEach(tiles, tile => words[tile / 64] |= 1ul << (tile % 64));
        Receive(new MsgGS2CLMapFogDataNotice { FogData = new() { Bitmap = { words } } });
    }

    private static void Clear(int left, int bottom, int side)
    {
        var notice = new MsgGS2CLClearMapFogNotice();
        foreach (var (x, y) in new FogBlock(left, bottom, side))
            notice.ClearFogIndex.Add((uint)PosHelper.TileToFogIndex(x, y));
        Receive(notice);
    }
}
