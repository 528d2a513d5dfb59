using System.Numerics;

namespace Tables;

/// <summary>One tile of the world: which template lies there and how, its provinces, and its trees.</summary>
public sealed class TerrainTileBrief
{
    public const int m_province_name_count = 4;

    public int m_x, m_y;
    public float m_tile_width = MapTiles.TileWidth;
    public string m_tile_id = "";

    /// <summary>Degrees about the vertical.</summary>
    public float m_tile_rot;
    public bool m_enable_bridge;

    /// <summary>True where the rivers flow as they are modelled.</summary>
    public bool m_river_flow_direction;
    public bool m_show_province_name;

    /// <summary>A text id in digits for each quarter, row by row from the smallest x and z.</summary>
    public string[] m_province_name_array = [];
    public List<TerrainTileAdorn> m_brief_adorning = [];

    /// <summary>Its middle.</summary>
    public Vector3 GetWorldPos() => new(m_tile_width * (m_x + 0.5f), 0, m_tile_width * (m_y + 0.5f));

    /// <summary>Where a point of its sample lies in the world. Tiles are turned clockwise, seen from above.</summary>
    public Vector3 PlaceOf(Vector3 fromCorner)
    {
        var (sin, cos) = float.SinCosPi(m_tile_rot / 180);
        var (x, z) = (fromCorner.X - (m_tile_width / 2), fromCorner.Z - (m_tile_width / 2));
        return GetWorldPos() + new Vector3((x * cos) + (z * sin), fromCorner.Y, (z * cos) - (x * sin));
    }
}

/// <summary>
/// A grove on a tile, which is a model from near and a sprite up to the level of detail <c>m_range</c>. Tiles share these.
/// </summary>
/// <param name="m_pos">From the tile's corner.</param>
public sealed record TerrainTileAdorn(string m_adorn_id, string m_sprite, int m_range, Vector3 m_pos, float m_rot)
{
    public Vector3 m_scale => Vector3.One;
}

/// <summary>Where a province's name is written on the map.</summary>
public sealed record ProvinceName(Vector3 m_pos, string m_province_name);
