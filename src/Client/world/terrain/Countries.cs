using System.Collections.Concurrent;
using System.Globalization;
using System.Text;

namespace Client;

/// <summary>
/// The look of the provinces. Each corner of a tile belongs to one, and between unlike corners one is laid over the other.
/// </summary>
internal sealed class Countries(MapTiles tiles)
{
    private readonly string[] m_names = Encoding.UTF8.GetString(Assets.Require<TextAsset>(MapFile.Countries).Bytes).Split('\n');
    private readonly ConcurrentDictionary<TerrainTileBrief, int[]> m_corners = [];
    private readonly Dictionary<(Scenery, int, bool), Sprite> m_sprites = [];
    private Dictionary<(int X, int Z), TerrainTileBrief> m_world = [];

    /// <summary>The countries of a tile from below, each with its share at the corners, row by row from the smallest x and z.</summary>
    public IEnumerable<(string Country, Vector4 Shares)> LayersOf(TerrainTileBrief tile)
    {
        var corners = CornersOf(tile);
        return corners.Distinct().Order().Select(country => (m_names[country], SharesOf(corners, country)));
    }

    /// <summary>All looks, in the order of the provinces.</summary>
    public IReadOnlyList<string> Names => m_names;

    /// <summary>Call it once the world's tiles are read. An expedition puts its own in their place for a while.</summary>
    public void KeepWorld() => m_world = tiles.Briefs.Values.ToDictionary(tile => (tile.m_x, tile.m_y));

    /// <summary>Null outside the world, whichever map is shown. Any thread may ask.</summary>
    public TerrainTileBrief? WorldTileAt(float x, float z) =>
        m_world.GetValueOrDefault((Mathf.FloorToInt(x / MapTiles.TileWidth), Mathf.FloorToInt(z / MapTiles.TileWidth)));

    /// <inheritdoc cref="WorldTileAt"/>
    public string? NameAt(float x, float z) =>
        WorldTileAt(x, z) is { } tile ? m_names[CountryAt(tile, new Vector3(x, 0, z))] : null;

    /// <summary>Scenery in the look of its place; null outside the map.</summary>
    public Sprite? PictureOf(Scenery thing, Vector3 place, bool isSmall = false) =>
        tiles.TileAt(place.X, place.Z) is { } tile ? PictureOf(thing, CountryAt(tile, place), isSmall) : null;

    /// <summary>A country also runs under all later ones, so that no gap opens between them.</summary>
    private static Vector4 SharesOf(int[] corners, int country) =>
        new(corners[0] >= country ? 1 : 0, corners[1] >= country ? 1 : 0, corners[2] >= country ? 1 : 0, corners[3] >= country ? 1 : 0);

    private Sprite PictureOf(Scenery scenery, int country, bool isSmall)
    {
        if (m_sprites.TryGetValue((scenery, country, isSmall), out var sprite))
            return sprite;

        m_sprites[(scenery, country, isSmall)] = sprite = Assets.Require<Sprite>(scenery.SpriteIn(m_names[country], isSmall));

        // A forest of small trees is to look crisp rather than smooth.
        if (isSmall && sprite.Texture.MipLevels > 1)
            sprite.Texture.MipLevels = 1;
        return sprite;
    }

    private int CountryAt(TerrainTileBrief tile, Vector3 place)
    {
        var (x, z) = ((place.X / MapTiles.TileWidth) - tile.m_x, (place.Z / MapTiles.TileWidth) - tile.m_y);
        var weights = new Vector4((1 - x) * (1 - z), x * (1 - z), (1 - x) * z, x * z);
        var (corners, top) = (CornersOf(tile), 0);
        foreach (var country in corners)
        {
            if (country > top && Vector4.Dot(SharesOf(corners, country), weights) > 0.5f)
                top = country;
        }

        return top;
    }

    private int[] CornersOf(TerrainTileBrief tile) => m_corners.GetOrAdd(tile, static (tile, names) =>
        Array.ConvertAll(tile.m_province_name_array, name => int.TryParse(name, CultureInfo.InvariantCulture, out var text)
            ? Math.Clamp(text - MapTiles.FirstProvinceText, 0, names.Length - 1)
            : 0), m_names);
}
