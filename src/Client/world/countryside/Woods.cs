namespace Client;

/// <summary>The stands of trees that fields keep out of. The worker alone asks.</summary>
internal sealed class Woods(TerrainManager terrain)
{
    /// <summary>How far from its middle a stand hides the ground.</summary>
    private const float Crowns = 1.9f;

    /// <summary>Its trees hide more of what lies behind them.</summary>
    private static readonly Vector2 s_lean = new(0, 0.9f);

    private readonly Dictionary<TerrainTileBrief, Vector2[]> m_stands = [];

    public bool Hide(Plot plot, Vector2 city) => plot.Corners.Select(corner => terrain.Countries.WorldTileAt(corner.X, corner.Y)).Distinct()
        .Any(tile => tile != null && Array.Exists(StandsOn(tile),
            stand => plot.Contains(stand + s_lean, Crowns) && Vector2.Distance(stand, city) > TerrainManager.Clearing));

    private Vector2[] StandsOn(TerrainTileBrief tile)
    {
        if (!m_stands.TryGetValue(tile, out var stands))
        {
            m_stands[tile] = stands = terrain.m_dict_map_tile_sample_data_adorning.TryGetValue(tile.m_tile_id, out var sample)
                ? [.. sample.m_map_obj_data_list.Where(IsStand).Select(stand => tile.PlaceOf(stand.m_pos))
                    .Where(terrain.Woodland.IsWooded).Select(place => place.XZ())]
                : [];
        }

        return stands;
    }

    private static bool IsStand(TerrainTileObjectData thing) =>
        Scenery.Find(thing.m_prefab_id) is { Kind: SceneryKind.Grove, Variant: not Scenery.Glade };
}
