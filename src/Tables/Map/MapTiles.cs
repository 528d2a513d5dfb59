using System.Globalization;

namespace Tables;

/// <summary>The tiles of a map, and the provinces that they give each point of the ground. Points are in client units.</summary>
public sealed class MapTiles
{
    public const int TileWidth = 180;

    /// <summary>The world is one block of so many tiles a side.</summary>
    public const int WorldWidth = 40;

    /// <summary>The text id of the first province's name; the others follow it.</summary>
    public const int FirstProvinceText = 300200;

    private const int AdornGroups = 4;

    /// <summary>Never changed, but replaced, since workers read it.</summary>
    private OrderedDictionary<int, TerrainTileBrief> _briefs = [];

    private int _blockX, _blockY, _tilesInRow;

    /// <summary>In tiles. Another map, such as an expedition's, lies in a block beside the world.</summary>
    public int BlockWidth { get; set; } = WorldWidth;

    /// <summary>By <see cref="GetKey"/>, in the order of the file.</summary>
    public IReadOnlyDictionary<int, TerrainTileBrief> Briefs => _briefs;

    /// <exception cref="MapFileException"/>
    public static MapTiles LoadWorld(string contentFolder)
    {
        var tiles = new MapTiles();
        tiles.Read(MapFile.WorldTiles, MapFile.Load(contentFolder, MapFile.WorldTiles));
        return tiles;
    }

    /// <summary>Adds a file's tiles, but for those beyond its square and those that are known. A faulty file changes nothing.</summary>
    /// <exception cref="MapFileException"/>
    public void Read(string name, byte[] bytes, int blockX = 0, int blockY = 0)
    {
        var (tilesInRow, briefs) = MapFile.Parse(name, bytes, file => ReadBriefs(file, blockX * BlockWidth, blockY * BlockWidth));
        (_blockX, _blockY, _tilesInRow) = (blockX, blockY, tilesInRow);
        var all = new OrderedDictionary<int, TerrainTileBrief>(_briefs);
        foreach (var brief in briefs)
        {
            if (GetKey(brief.m_x, brief.m_y) is >= 0 and var key)
                all.TryAdd(key, brief);
        }

        _briefs = all;
    }

    public void Clear() => _briefs = [];

    /// <summary>-1 for a tile outside the map that was read last.</summary>
    public int GetKey(int x, int y)
    {
        var (column, row) = (x - (BlockWidth * _blockX), y - (BlockWidth * _blockY));
        return column < 0 || row < 0 || column >= _tilesInRow || row >= _tilesInRow ? -1 : column + (_tilesInRow * row);
    }

    /// <summary>Null beyond the map.</summary>
    public TerrainTileBrief? TileAt(float x, float z) =>
        _briefs.GetValueOrDefault(GetKey((int)MathF.Floor(x / TileWidth), (int)MathF.Floor(z / TileWidth)));

    public List<ProvinceName> ProvinceLabels() =>
        [.. _briefs.Values.Where(tile => tile.m_show_province_name)
            .Select(tile => new ProvinceName(tile.GetWorldPos(), tile.m_province_name_array[0]))];

    /// <summary>A text id in digits; empty outside the world.</summary>
    public string ProvinceNameAt(float x, float z)
    {
        var side = TileWidth * BlockWidth;
        if (!(x >= 0 && z >= 0 && x < side && z < side))
            return "";

        var (halfX, halfZ) = ((int)x / (TileWidth / 2), (int)z / (TileWidth / 2));
        return _briefs.TryGetValue(GetKey(halfX / 2, halfZ / 2), out var tile)
            ? tile.m_province_name_array[(halfX % 2) + (halfZ % 2 * 2)] : "";
    }

    /// <summary>The province's number, from 1; 0 where there is none.</summary>
    public int ZoneAt(float x, float z) => ProvinceAt(x, z) + 1 ?? 0;

    /// <summary>1 in the six outer provinces, 2 in the three middle ones, 3 in the centre; 0 where there is none.</summary>
    public int ZoneLevelAt(float x, float z) => ProvinceAt(x, z) switch
    {
        null => 0,
        >= 0 and <= 5 => 1,
        >= 6 and <= 8 => 2,
        _ => 3,
    };

    private static (int TilesInRow, List<TerrainTileBrief> Briefs) ReadBriefs(MapFile file, int firstX, int firstY)
    {
        var groups = file.ReadList(_ => ReadAdornGroup(file));
        var (count, tilesInRow) = (file.ReadCount(), file.ReadInt32());
        if (count > 0 && (tilesInRow <= 0 || groups.Count < AdornGroups))
            throw file.Fault($"has {tilesInRow} tiles in a row and {groups.Count} of the {AdornGroups} groups of trees");

        return (tilesInRow,
            file.ReadList(count, index => ReadBrief(file, firstX + (index % tilesInRow), firstY + (index / tilesInRow), groups)));
    }

    private static List<TerrainTileAdorn> ReadAdornGroup(MapFile file)
    {
        var group = file.ReadList(_ =>
            new TerrainTileAdorn(file.ReadString(), file.ReadString(), file.ReadInt32(), file.ReadVector(), file.ReadSingle()));
        return group.DistinctBy(adorn => adorn.m_pos).Count() == group.Count ? group : throw file.Fault("has two trees in one place");
    }

    /// <summary>Neighbours take turns among four sets of trees, and each lists the places that it leaves bare.</summary>
    private static TerrainTileBrief ReadBrief(MapFile file, int x, int y, List<List<TerrainTileAdorn>> groups)
    {
        const int Quarters = TerrainTileBrief.m_province_name_count;
        var brief = new TerrainTileBrief
        {
            m_x = x,
            m_y = y,
            m_tile_id = file.ReadString(),
            m_tile_rot = file.ReadSingle(),
            m_enable_bridge = file.ReadBoolean(),
            m_river_flow_direction = file.ReadBoolean(),
            m_show_province_name = file.ReadBoolean(),
            m_province_name_array = file.ReadByte() == 1
                ? [.. Enumerable.Repeat(file.ReadString(), Quarters)]
                : [.. file.ReadList(Quarters, _ => file.ReadString())],
        };
        var bare = file.ReadList(_ => file.ReadVector()).ToHashSet();
        brief.m_brief_adorning = groups[(x & 1) + (2 * (y & 1))].FindAll(adorn => !bare.Contains(adorn.m_pos));
        return brief;
    }

    private int? ProvinceAt(float x, float z) =>
        int.TryParse(ProvinceNameAt(x, z), CultureInfo.InvariantCulture, out var text) ? text % FirstProvinceText : null;
}
