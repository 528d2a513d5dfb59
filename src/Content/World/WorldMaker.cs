/*
 * Turns a WorldPlan into the files that describe the map, with Make as the entry. TilesOf writes a
 * binary table of tiles, and MaskOf marks the cells on which nothing can be built; both must be
 * given the same plan for the two to agree. Samples, country names and templates are saved beside
 * them. The expedition recipe gives a second plan, of which only the tiles are written.
 */
using System.Globalization;
using System.Text;
using System.Xml.Linq;
using Tables;

namespace Content;

/// <summary>Writes the world's tiles with their provinces and scenery, and the ground on which nothing can be built, from one plan.</summary>
public sealed class WorldMaker : IMaker
{
    /// <summary>The units that the middle of a free map position keeps from water and mountains.</summary>
    private const float Margin = 2;

    private const int CellsInTile = MapTiles.TileWidth / BlockedGround.CellWidth, TreeGroups = 4;

    public string Name => "world";

    public IEnumerable<string> Inputs =>
    [
        WorldPlan.Source, WorldPlan.Expedition, TileShape.Source, "src/Content/World", "src/Content/Art/Land/Tiles", "src/Content/Art/Land/Ground/Raster.cs",
        "src/Content/Art/Land/Ground/Chance.cs", "src/Content/Art/Common/Noise.cs", "src/Tables/Map",
    ];

    public static byte[] TilesOf(WorldPlan plan)
    {
        // HeartOf throws for a province that has no dry tile wholly its own, as there is then none
        // to pick.
        var hearts = Enumerable.Range(0, plan.Countries.Count).Select(plan.HeartOf).ToHashSet();
        using var bytes = new MemoryStream();
        using var file = new BinaryWriter(bytes);

        // The shared sets of trees stay empty: a far tile shows the groves of its own sample, which are those seen from near.
        file.Write(TreeGroups);
        // Four counts of zero, sixteen bytes in all; a byte array is written without a length
        // before it.
        file.Write(new byte[TreeGroups * sizeof(int)]);
        file.Write(WorldPlan.Side * WorldPlan.Side);
        file.Write(WorldPlan.Side);
        // WriteTile stores no position, so the order alone places a tile: row by row from the
        // south-west.
        foreach (var tile in Spot.Square(WorldPlan.Side))
            WriteTile(file, plan, tile, hearts.Contains(tile));
        return bytes.ToArray();
    }

    public static byte[] MaskOf(WorldPlan plan)
    {
        var mask = new byte[BlockedGround.Side * BlockedGround.Side];
        // Whether a cell is blocked depends only on shape, turn and place within the tile, so it
        // is tested once for all tiles alike.
        foreach (var alike in Spot.Square(WorldPlan.Side).GroupBy(tile => plan[tile]))
        {
            foreach (var cell in Spot.Square(CellsInTile).Where(cell => IsBlocked(alike.Key, cell)))
            {
                foreach (var tile in alike)
                    mask[BlockedGround.IndexOf((tile.X * CellsInTile) + cell.X, (tile.Y * CellsInTile) + cell.Y)] = 1;
            }
        }

        // The search needs the finished marks of water and mountains. It runs while this loop
        // writes, so it gets a copy of the mask and does not see its own results. It yields only
        // unblocked cells, so no 1 is overwritten.
        foreach (var cell in new RemoteLand(plan, new BlockedGround([.. mask])).Find())
            mask[BlockedGround.IndexOf(cell.X, cell.Y)] = BlockedGround.Remote;
        return mask;
    }

    public void Make(Workspace workspace, string output)
    {
        var plan = new WorldPlan(workspace);
        Save(MapFile.PathOf(MapFile.WorldTiles), TilesOf(plan));
        // Both plans read their shapes from the same source, so the samples saved below serve the
        // expedition's tiles too.
        Save(MapFile.PathOf(MapFile.ExpeditionTiles), TilesOf(new WorldPlan(workspace, WorldPlan.Expedition)));
        Save(MapFile.PathOf(MapFile.BlockedGround), MaskOf(plan));
        Save(MapFile.PathOf(MapFile.TileSamples), TileSamples.Write(plan.Shapes));
        Save(MapFile.PathOf(MapFile.Countries), Encoding.UTF8.GetBytes(string.Join('\n', plan.Countries)));
        Save("world/tiles.templates.xml", Encoding.UTF8.GetBytes(TileSamples.Models(plan.Shapes).ToString()));
        Save("world/no_building.templates.xml", Encoding.UTF8.GetBytes(NoBuildingAreas().ToString()));

        void Save(string file, byte[] bytes)
        {
            var path = Path.Combine(output, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, bytes);
        }
    }

    /// <summary>One for each block of the mask, which it reads itself.</summary>
    private static XElement NoBuildingAreas() => new("templates",
        from block in Spot.Square(BlockedGround.Side / BlockedGround.BlockSide)
        let side = BlockedGround.BlockSide * BlockedGround.CellWidth
        select new XElement("NoBuilding_base", new XAttribute("name", $"map_world_1_NoBuilding_{block.X}_{block.Y}_NavMesh"),
            new XAttribute("pos", $"{block.X * side} 0 {block.Y * side}")));

    /// <summary>
    /// Only the cell's middle is tested, counted from the tile's middle. Either distance is enough:
    /// 1.9 from the shore blocks, exactly 2 does not.
    /// </summary>
    private static bool IsBlocked(TurnedShape tile, Spot cell) =>
        tile.At(((cell.Point + new Vector2(0.5f)) * BlockedGround.CellWidth) - new Vector2(
            TileShape.Half)) is { Shore: < Margin } or { Ridge: < Margin };

    /// <summary>A quarter of a tile belongs to the province of its corner.</summary>
    private static void WriteTile(BinaryWriter file, WorldPlan plan, Spot tile, bool showsName)
    {
        // The order is south-west, south-east, north-west, north-east, unlike that of
        // Spot.Corners.
        int[] quarters = [.. Spot.Square(2).Select(quarter => plan.Provinces[tile + quarter])];
        // The list has one entry or four, never two or three: 3, 3, 4, 4 keeps its repeats,
        // because an entry's position tells its quarter.
        int[] named = quarters.Distinct().Count() == 1 ? quarters[..1] : quarters;
        // The look changes only which sample is named; the turn below stays that of the shape that
        // was fitted.
        file.Write(TileSamples.IdOf(plan.LookOf(tile)));
        file.Write((float)plan[tile].Degrees);
        file.Write(false);
        file.Write(true);
        file.Write(showsName);
        file.Write((byte)named.Length);
        foreach (var province in named)
            file.Write((MapTiles.FirstProvinceText + province).ToString(CultureInfo.InvariantCulture));
        file.Write(0);
    }
}
