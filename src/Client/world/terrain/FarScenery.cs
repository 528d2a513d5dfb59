namespace Client;

/// <summary>
/// What each shape of tile shows of its scenery from afar: the farther, the fewer and the larger its things, until single trees stand for a
/// forest. A worker chooses them while the game starts.
/// </summary>
internal sealed class FarScenery
{
    /// <summary>From here on all of it is <see cref="Scenery.IsSeenFromAfar"/>.</summary>
    public const int FarthestLevels = 4;

    private const int FirstLevel = 2, Levels = 4;

    private readonly Task<Dictionary<string, Thing[][]>> m_chosen;

    public FarScenery(List<TileSample> samples)
    {
        // The records belong to a pool, so the worker gets copies.
        var shapes = new Dictionary<string, ILookup<bool, Thing>>();
        foreach (var (id, ground, groves) in samples)
            shapes[id] = ThingsOf(groves).Concat(ThingsOf(ground)).ToLookup(thing => thing.Look.Kind <= SceneryKind.Hill);
        m_chosen = Task.Run(() => shapes.ToDictionary(shape => shape.Key, shape => Enumerable.Range(FirstLevel, Levels)
            .Select(lod => ChooseRelief(shape.Value[true], lod).Concat(ChooseTrees(shape.Value[false], lod)).ToArray()).ToArray()));
    }

    public Thing[] Of(string tileId, int lod) =>
        m_chosen.Result.GetValueOrDefault(tileId)?[Math.Clamp(lod - FirstLevel, 0, Levels - 1)] ?? [];

    private static List<Thing> ThingsOf(TerrainTileData sample)
    {
        var things = new List<Thing>(sample.m_map_obj_data_list.Count);
        foreach (var record in sample.m_map_obj_data_list)
        {
            if (Scenery.Find(record.m_prefab_id) is { } look)
                things.Add(new Thing(look, record.m_pos, record.m_scale.X));
        }

        return things;
    }

    private static IEnumerable<Thing> ChooseRelief(IEnumerable<Thing> things, int lod)
    {
        var (apart, enlarged) = lod switch { 2 => (0, 1.15f), 3 => (9, 2.3f), 4 => (16, 3.9f), _ => (26, 6.6f) };
        var shown = things.Where(thing => thing.Look.Kind <= (lod == 2 ? SceneryKind.Hill : SceneryKind.Mountain));
        return Spread(shown.OrderByDescending(thing => thing.Scale), apart, enlarged);
    }

    /// <summary>From level 3 on the great forests close: there trees may stand wherever anything grows.</summary>
    private static IEnumerable<Thing> ChooseTrees(IEnumerable<Thing> things, int lod)
    {
        var groves = things.Where(thing => thing.Look is { Kind: SceneryKind.Grove, Variant: not Scenery.Glade });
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

    /// <summary>Each thing stays unless an earlier one that has stayed is too near.</summary>
    private static List<Thing> Spread(IEnumerable<Thing> things, float apart, float enlarged)
    {
        var kept = new List<Thing>();
        var taken = new Dictionary<(int X, int Z), List<Vector3>>();
        foreach (var thing in things)
        {
            if (apart > 0 && !TakeRoom(taken, thing.Place, apart))
                continue;
            kept.Add(thing with { Scale = thing.Scale * enlarged });
        }

        return kept;
    }

    /// <summary>Whatever is too near stands in the same cell or one beside it, so the others need not be asked.</summary>
    private static bool TakeRoom(Dictionary<(int X, int Z), List<Vector3>> taken, Vector3 place, float apart)
    {
        var (x, z) = ((int)MathF.Floor(place.X / apart), (int)MathF.Floor(place.Z / apart));
        for (var beside = 0; beside < 9; beside++)
        {
            foreach (var other in taken.GetValueOrDefault((x + (beside % 3) - 1, z + (beside / 3) - 1)) ?? [])
            {
                if (Vector3.DistanceSquared(other, place) < apart * apart)
                    return false;
            }
        }

        if (!taken.TryGetValue((x, z), out var cell))
            taken[(x, z)] = cell = [];
        cell.Add(place);
        return true;
    }

    public readonly record struct Thing(Scenery Look, Vector3 Place, float Scale, bool IsFiller = false);
}
