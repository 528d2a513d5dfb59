using System.Collections.Concurrent;
using System.Numerics;

namespace Server;

/// <summary>The world's provinces, water and mountains. They never change, so all worlds of a process share them.</summary>
internal sealed class Land(string contentFolder)
{
    private const long Side = MapTiles.WorldWidth * MapTiles.TileWidth * 1000;

    private static readonly ConcurrentDictionary<string, Land> s_loaded = [];

    private readonly MapTiles _tiles = MapTiles.LoadWorld(contentFolder);
    private readonly BlockedGround _blocked = BlockedGround.Load(contentFolder);
    private readonly Dictionary<string, Vector3[]> _woods =
        TileSample.ReadAll(MapFile.TileSamples, MapFile.Load(contentFolder, MapFile.TileSamples))
        .ToDictionary(sample => sample.Id, sample => sample.Groves.m_map_obj_data_list
            .Where(thing => Scenery.Find(thing.m_prefab_id)?.Kind == SceneryKind.Grove).Select(thing => thing.m_pos).ToArray());

    /// <summary>Made at the first march.</summary>
    public WayMap Ways =>
        field ??= new WayMap(_blocked, _tiles.Briefs.Values.Where(tile => tile.m_tile_id.EndsWith("_pass", StringComparison.Ordinal))
        .Select(tile => new Vector2(tile.GetWorldPos().X, tile.GetWorldPos().Z)));

    /// <summary>A place from a request; refuses one beyond the map.</summary>
    public static MapPoint Inside(vector2d? place) =>
        place is { X: >= 0 and < Side, Y: >= 0 and < Side }
            ? new MapPoint(place.X, place.Y) : throw new Refusal(ErrorCode.KEcmapInvalidPos);

    public static Land Of(Turn turn) => s_loaded.GetOrAdd(turn.World.Options.Content, folder => new Land(folder));

    /// <summary>Whether no water, no mountain and no land without a way lies within so many client units.</summary>
    public bool IsFree(MapPoint place, float radius) => !_blocked.Touches(UnitsOf(place), radius);

    /// <summary>Whether no water or mountain does. That is enough for what stands there already, and for what comes and goes.</summary>
    public bool IsDry(MapPoint place, float radius) => !_blocked.Touches(UnitsOf(place), radius, ignoresRemote: true);

    /// <summary>Whether no forest of the place's tile stands within so many client units.</summary>
    public bool IsClearing(MapPoint place, float radius) => UnitsOf(place) is var at && _tiles.TileAt(at.X, at.Y) is { } tile
        && !_woods[tile.m_tile_id].Any(grove => Vector3.Distance(tile.PlaceOf(grove), new Vector3(at.X, 0, at.Y)) < radius);

    /// <summary>New cities begin in the outer provinces.</summary>
    public bool IsInBirthProvince(MapPoint place) => ZoneLevelAt(place) == 1;

    /// <summary>The province's number, from 1.</summary>
    public int ProvinceAt(MapPoint place) => _tiles.ZoneAt(UnitsOf(place).X, UnitsOf(place).Y);

    /// <summary>1 in the outer provinces, 2 in the middle ones, 3 in the centre.</summary>
    public int ZoneLevelAt(MapPoint place) => _tiles.ZoneLevelAt(UnitsOf(place).X, UnitsOf(place).Y);

    public static Vector2 UnitsOf(MapPoint place) => new Vector2(place.X, place.Y) / 1000;
}
