namespace Client;

/// <summary>
/// The scenery of a whole tile from afar: the farther, the fewer and the larger its things, until single trees stand for a forest.
/// </summary>
public sealed class TileModel : Component, ITerrainPlaced
{
    public SpriteField scenery = null!;

    private static readonly Dictionary<(TerrainTileData, int), Thing[]> s_chosen = [];

    static TileModel() => GameLoop.Resetting += Forget;

    public void OnPlaced(TerrainTileBrief tile, int lod)
    {
        scenery.Clear();
        scenery.Object.Angles = new Vector3(45, 0, 0);
        var terrain = TerrainManager.Instance!;
        foreach (var thing in Chosen(terrain.m_dict_map_tile_sample_data_tile_plane, ChooseRelief))
            terrain.Countries.Plant(scenery, thing.Look, tile.PlaceOf(thing.Place), thing.Scale);
        foreach (var thing in Chosen(terrain.m_dict_map_tile_sample_data_adorning, ChooseTrees))
        {
            var place = tile.PlaceOf(thing.Place);
            if (thing.IsFiller ? terrain.Woodland.IsForest(place) : terrain.Woodland.IsWooded(place))
                terrain.Countries.Plant(scenery, thing.Look, place, thing.Scale);
        }

        Thing[] Chosen(Dictionary<string, TerrainTileData> samples, Func<IEnumerable<Thing>, int, IEnumerable<Thing>> choose) =>
            samples.GetValueOrDefault(tile.m_tile_id) is not { } sample ? []
            : s_chosen.GetValueOrDefault((sample, lod)) ?? (s_chosen[(sample, lod)] = [.. choose(ThingsOf(sample), lod)]);
    }

    /// <summary>The samples have been replaced.</summary>
    internal static void Forget() => s_chosen.Clear();

    private static IEnumerable<Thing> ThingsOf(TerrainTileData sample) =>
        from record in sample.m_map_obj_data_list
        let look = Scenery.Find(record.m_prefab_id)
        where look != null
        select new Thing(look.Value, record.m_pos, record.m_scale.X);

    private static IEnumerable<Thing> ChooseRelief(IEnumerable<Thing> things, int lod)
    {
        var (apart, enlarged) = lod switch { 2 => (0, 1.15f), 3 => (9, 2.3f), 4 => (16, 3.9f), _ => (26, 6.6f) };
        var shown = things.Where(thing => thing.Look.Kind <= (lod == 2 ? SceneryKind.Hill : SceneryKind.Mountain));
        return Spread(shown.OrderByDescending(thing => thing.Scale), apart, enlarged);
    }

    /// <summary>From level 3 on the great forests close: there trees may stand wherever anything grows.</summary>
    private static IEnumerable<Thing> ChooseTrees(IEnumerable<Thing> things, int lod)
    {
        var groves = things.Where(thing => thing.Look.Kind == SceneryKind.Grove);
        return lod switch
        {
            2 => Spread(groves, 0, 1.15f),
            3 => Spread(groves.Concat(Fillers(SceneryKind.Grove)), 7.2f, 2.7f),
            4 => Spread(Fillers(SceneryKind.Tree), 9, 12),
            _ => Spread(Fillers(SceneryKind.Tree), 14, 19),
        };

        IEnumerable<Thing> Fillers(SceneryKind kind) =>
            things.Select((thing, index) => thing with { Look = new(kind, index % 3 == 0 ? 2 : 1), IsFiller = true });
    }

    private static List<Thing> Spread(IEnumerable<Thing> things, float apart, float enlarged)
    {
        var kept = new List<Thing>();
        foreach (var thing in things)
        {
            if (apart == 0 || kept.TrueForAll(other => Vector3.DistanceSquared(other.Place, thing.Place) >= apart * apart))
                kept.Add(thing with { Scale = thing.Scale * enlarged });
        }

        return kept;
    }

    private readonly record struct Thing(Scenery Look, Vector3 Place, float Scale, bool IsFiller = false);
}
