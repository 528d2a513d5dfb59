/*
 * Checks the readers of map tiles, tile samples and blocked ground against small files built in
 * memory. Bytes writes a list of fields one after another, and the type of each field decides how
 * many bytes it takes, so 0, 0f and (byte)0 are not interchangeable. The world and the sample are
 * shared by several tests, so a change of their fields moves the expected values of all of them.
 */
using System.Numerics;

namespace Tables.Tests;

public class MapFileTests
{
    /// <summary>
    /// Four groups of trees with 0, 2, 0 and 1 trees, which the tiles take in turn.
    /// </summary>
    private static readonly object[] s_groups =
    [
        4, 0, 2, "Grove_a", "tree", 2, 10f, 0f, 20f, 45f, "Grove_b", "tree", 3, 30f, 0f, 40f, 0f, 0, 1, "Grove_d", "tree", 1,
            5f, 0f, 5f, 0f,
    ];

    /// <summary>Two tiles by two, and a fifth beyond the square. The second leaves out a tree.</summary>
    private static readonly byte[] s_world = Bytes(
    [
        .. s_groups, 5, 2,
        "Tile-a", 90f, false, true, true, (byte)4, "300205", "300206", "300209", "sea", 0,
        "Tile-b", 0f, false, true, false, (byte)1, "5", 1, 10f, 0f, 20f,
        .. Plain(), .. Plain(), .. Plain(),
    ]);

    /// <summary>
    /// One sample without the count of samples before it, so that tests can put one or two of them
    /// into a file.
    /// </summary>
    private static readonly object[] s_sample =
    [
        "Tile-a", 2, "Grove_TYPE_0", 0f, 1f, 1f, 1f, "I_TYPE_1", 90f, 1f, 1f, 1f,
        2, "Grove_a", -90f, 2f, -90f, 0f, 1f, 1f, 1f, (byte)0, "_river_", 0f, 0f, 0f, 0f, 2f, 2f, 2f, (byte)7,
    ];

    /// <summary>
    /// A tile is 180 wide and each quarter 90, so x decides between the first two names and z leads
    /// to the next two. A tile with a single name has it everywhere. Positions outside the square,
    /// NaN included, give an empty name and zeros.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "300205", 6, 1)]
    [InlineData(90, 0, "300206", 7, 2)]
    [InlineData(0, 90, "300209", 10, 3)]
    [InlineData(179.9f, 179.9f, "sea", 0, 0)]
    [InlineData(359, 179, "5", 6, 1)]
    [InlineData(360, 10, "", 0, 0)]
    [InlineData(-0.1f, 10, "", 0, 0)]
    [InlineData(float.NaN, 10, "", 0, 0)]
    public void Each_quarter_of_a_tile_has_its_province(float x, float z, string name, int zone, int level)
    {
        var tiles = Read(s_world);
        Assert.Equal((name, zone, level), (tiles.ProvinceNameAt(x, z), tiles.ZoneAt(x, z), tiles.ZoneLevelAt(x, z)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Tiles_take_turns_among_the_trees_in_the_world_and_in_a_block_beside_it(int blockY)
    {
        var tiles = Read(s_world, blockY);

        // The second tile leaves out the tree at (10, 0, 20), which is Grove_a, and keeps Grove_b.
        Assert.Equal(["", "Grove_b", "", "Grove_d"],
            tiles.Briefs.Values.Select(tile => string.Concat(tile.m_brief_adorning.Select(tree => tree.m_adorn_id))));
        // Tile (1, 1) in rows of two is 1 * 2 + 1 = 3. A block is 40 tiles or 7,200 units long, so
        // block 3 shifts the tile to row 121 and the label by 21,600.
        Assert.Equal(3, tiles.GetKey(1, (blockY * 40) + 1));
        Assert.Equal(new ProvinceName(new Vector3(90, 0, (blockY * 7200) + 90), "300205"), Assert.Single(tiles.ProvinceLabels()));
    }

    [Fact]
    public void A_sample_places_its_pieces_and_keeps_its_groves_apart()
    {
        var sample = Assert.Single(TileSample.ReadAll("tiles", Bytes([1, .. s_sample]), lod: 2));

        // Pieces of the plane stand at the centres of cells 60 wide, hence 30 and 90. The river is
        // stored relative to the middle of the tile, which adds 90 to x and z.
        Assert.Equal(
            [("Grove_TYPE_0", new(30, 0, 30), true), ("I_TYPE_1", new(90, 0, 30), true), ("_river_", new Vector3(90, 0, 90), true)],
            sample.Plane.m_map_obj_data_list.Select(thing => (thing.m_prefab_id, thing.m_pos, thing.m_river_flow_direction)));
        var grove = Assert.Single(sample.Groves.m_map_obj_data_list);
        // The stored -90 becomes 0 in the same way, while the height of 2 stays.
        Assert.Equal((new Vector3(0, 2, 0), false, 2), (grove.m_pos, grove.m_river_flow_direction, grove.m_lod));
    }

    [Fact]
    public void A_file_that_is_missing_cut_anywhere_or_malformed_is_named_and_adds_nothing()
    {
        var tiles = new MapTiles();
        // The files are the world cut at each possible length, one with a huge count, and one
        // whose rows are zero tiles wide.
        byte[][] faulty = [.. Enumerable.Range(0, s_world.Length).Select(length => s_world[..length]), Bytes([int.MaxValue]),
            Bytes([0, 1, 0, 0])];
        Assert.All(faulty, bytes => Names("\"world\"", () => tiles.Read("world", bytes)));
        // All faulty files went into the same MapTiles, so a tile kept from any of them would show
        // here.
        Assert.Empty(tiles.Briefs);

        Names("\"tiles\" has the tile \"Tile-a\" twice", () => TileSample.ReadAll("tiles", Bytes([2, .. s_sample, .. s_sample])));
        Names("\"map_world_1_data\" is missing", () => MapTiles.LoadWorld("nowhere"));
        Names("\"tile_mask_client\"", () => _ = new BlockedGround(new byte[1200]));

        static void Names(string text, Action read) => Assert.Contains(text, Assert.Throws<MapFileException>(read).Message);
    }

    /// <summary>
    /// The marked square is 6 wide and spans 366 to 372 by 732 to 738. A radius of 3 from x 363
    /// just touches its edge, but from (363, 729) the corner is 4.24 away, beyond a radius of 4.
    /// Swapped axes miss it, and a point off the map counts as blocked.
    /// </summary>
    [Theory]
    [InlineData(369, 735, 0, true)]
    [InlineData(363, 735, 3, true)]
    [InlineData(363, 729, 4, false)]
    [InlineData(735, 369, 3, false)]
    [InlineData(1, 1, 5, false)]
    [InlineData(7200, 1, 0, true)]
    public void A_circle_is_blocked_where_it_reaches_a_marked_square(float x, float z, float radius, bool isBlocked)
    {
        // The map position (61, 122): block (1, 2), and (1, 2) within it.
        var mask = new byte[1200 * 1200];
        // The mask is stored block by block, 20 blocks to a row and 60 by 60 squares in each:
        // block 2 * 20 + 1 = 41, then row 2 and column 1 within it.
        mask[(((41 * 60) + 2) * 60) + 1] = 1;

        Assert.Equal(isBlocked, new BlockedGround(mask).Touches(new Vector2(x, z), radius));
    }

    private static object[] Plain() => ["Tile-c", 0f, false, true, false, (byte)1, "300200", 0];

    private static MapTiles Read(byte[] bytes, int blockY = 0)
    {
        var tiles = new MapTiles();
        tiles.Read("world", bytes, 0, blockY);
        return tiles;
    }

    private static byte[] Bytes(object[] fields)
    {
        var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        // The overload of Write is looked up by the runtime type of the field, so a type that
        // BinaryWriter has no overload for fails here.
        foreach (var field in fields)
            typeof(BinaryWriter).GetMethod(nameof(writer.Write), [field.GetType()])!.Invoke(writer, [field]);
        return bytes.ToArray();
    }
}
