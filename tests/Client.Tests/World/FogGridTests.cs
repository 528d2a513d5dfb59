/*
 * Checks the static fog grid directly, without server messages or a scene. The constructor resets
 * it to a small, fully fogged map, which matters because FogOfWar keeps its state between tests.
 * Tests then open, close or temporarily hold tiles and compare the tile queries, the fog count and
 * the alpha mask, which must agree.
 */
namespace Client.Tests;

public sealed class FogGridTests : ClientTest
{
    private const int Side = 40;

    /// <summary>
    /// One bit per tile gives 40 * 40 / 8 = 200 bytes; with no bit set, all 1600 tiles start
    /// fogged.
    /// </summary>
    public FogGridTests() => FogOfWar.InitFogOfWar(0, new byte[Side * Side / 8]);

    [Fact]
    public void Only_real_changes_inside_the_grid_are_counted_and_painted()
    {
        // Of these five calls one counts: (3, 7) is repeated and the other three lie just outside,
        // leaving 1599. Closing (9, 9), which is still fogged, must not raise the number again.
        foreach (var (x, y) in new[] { (3, 7), (3, 7), (-1, 0), (0, Side), (Side, 0) })
            FogOfWar.OpenFog(x, y);
        FogOfWar.CloseFog(9, 9);

        Assert.Equal((Side, (Side * Side) - 1), (FogOfWar.MapSize, FogOfWar.FogNumber));
        // A tile covers two by two mask pixels, so (3, 7) clears (6, 14) to (7, 15). Pixel (8, 14)
        // belongs to the neighbour, and (14, 6) would be clear if the axes were swapped.
        Assert.Equal([0, 0, 128, 128], new[] { (6, 14), (7, 15), (8, 14), (14, 6) }.Select(at => Density(at.Item1, at.Item2)));
    }

    [Fact]
    public void A_tile_that_is_explored_while_held_open_stays_open()
    {
        // The result tells whether the tile was newly held, so a second hold returns false.
        Assert.Equal((true, false), (FogOfWar.AddTempOpenFog(5, 5), FogOfWar.AddTempOpenFog(5, 5)));
        FogOfWar.AddTempOpenFog(6, 5);
        Assert.Equal((false, true, 0), (FogOfWar.HasFogAt(5, 5), FogOfWar.HasFogAt(5, 5, withTemp: false), Density(10, 10)));

        // Exploring while the hold is on must outlast its removal; (6, 5) was merely held and fogs
        // over again.
        FogOfWar.OpenFog(5, 5);
        FogOfWar.RemoveTempOpenFog(5, 5);
        FogOfWar.RemoveTempOpenFog(6, 5);

        Assert.Equal((false, 0, true, 128), (FogOfWar.HasFogAt(5, 5), Density(10, 10), FogOfWar.HasFogAt(6, 5), Density(12, 10)));
    }

    [Fact]
    public void Fog_can_be_explored_where_its_block_touches_what_is_joined_to_the_city()
    {
        Open(0, 0, 5);
        Open(10, 0, 5);
        FogOfWar.BuildConnections(2, 2, isAllOpen: false);
        // The tiles stand for the city's open block, the fogged block at 5 to 9 beside it, and the
        // fogged block at 15 to 19, whose open neighbour is not yet joined to the city.
        int[] States() => [FogOfWar.CanExploreTile(2, 2), FogOfWar.CanExploreTile(9, 4), FogOfWar.CanExploreTile(17, 2)];
        Assert.Equal([FogOfWar.ConnectionOpen, FogOfWar.ConnectionClose, FogOfWar.NotConnection], States());

        // Opening the gap joins the block at 10 to 14 to the city, which makes the fog beyond it
        // explorable.
        Open(5, 0, 5);

        Assert.Equal([FogOfWar.ConnectionOpen, FogOfWar.ConnectionOpen, FogOfWar.ConnectionClose], States());
    }

    [Fact]
    public void The_nearest_fog_is_the_first_of_equals_outside_highlighted_and_ignored_blocks()
    {
        Open(0, 0, Side);
        // With no fog left the answer is (0, 0), which a caller cannot tell from a real hit on
        // that tile.
        Assert.Equal((0, 0), FogOfWar.FindFogClosestAt(20, 20));
        // These tiles are all 4 away from (20, 20). The one closed last is returned first, so
        // closing order does not decide.
        foreach (var (x, y) in new[] { (24, 20), (20, 16), (16, 20) })
            FogOfWar.CloseFog(x, y);
        Assert.Equal((16, 20), FogOfWar.FindFogClosestAt(20, 20));

        // The highlighted block starting at (15, 20) contains (16, 20), which drops out of the
        // search.
        FogOfWar.CreateFadeGroup(FogOfWar.FadeTile2Id(15, 20), FogOfWar.FADE_TYPE_EXPLORE);
        var ignored = new Dictionary<int, bool> { [FogOfWar.GetGroupIdByTile(20, 16)] = true };
        Assert.Equal(((20, 16), (24, 20)), (FogOfWar.FindFogClosestAt(20, 20), FogOfWar.FindFogClosestAt(20, 20, ignored)));

        ignored[FogOfWar.GetGroupIdByTile(24, 20)] = true;
        // Once the other two blocks are ignored, the highlighted one is returned after all, as a
        // last resort.
        Assert.Equal((16, 20), FogOfWar.FindFogClosestAt(20, 20, ignored));
    }

    [Fact]
    public void An_item_takes_the_nearest_block_that_is_fogged_enough_or_else_at_all()
    {
        Open(0, 0, Side);
        (int, int) Found() => FogOfWar.FindGroupForUseItem(5, 0.5f, 12, 12);
        // (-5, -5) means that no block has fog.
        Assert.Equal((-5, -5), Found());

        // One fogged tile of 25 is 4 percent, below the 0.5 asked for, yet its block is taken
        // because no better one exists.
        FogOfWar.CloseFog(16, 11);
        Assert.Equal((15, 10), Found());

        // A fully fogged block now wins although it is much farther away; its 25 tiles and the
        // single one make 26.
        FogOfWar.CloseGroupFog(37, 37);
        Assert.Equal(((35, 35), 16, 26), (Found(), FogOfWar.FindGroup(7, 7, 5), FogOfWar.FogNumber));
    }

    private static int Density(int x, int y) => FogOfWar.LodMaskAlpha!.GetPixel(x, y).A;

    private static void Open(int left, int bottom, int side)
    {
        foreach (var (x, y) in new FogBlock(left, bottom, side))
            FogOfWar.OpenFog(x, y);
    }
}
