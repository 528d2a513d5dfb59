namespace Client;

/// <summary>The scenery of a whole tile from afar: the farther, the fewer and the larger its mountains and groves.</summary>
public sealed class TileModel : Component, ITerrainPlaced
{
    public SpriteField scenery = null!;

    public void OnPlaced(TerrainTileBrief tile, int lod)
    {
        scenery.Clear();
        scenery.Object.Angles = new Vector3(45, 0, 0);
        var terrain = TerrainManager.Instance!;
        var (mountainStep, groveStep, enlarged) = lod switch { 2 => (1, 1, 1.15f), 3 => (1, 3, 1.7f), 4 => (3, 0, 3f), _ => (6, 0, 4.6f) };
        Plant(terrain.m_dict_map_tile_sample_data_tile_plane, lod == 2 ? SceneryKind.Hill : SceneryKind.Mountain, mountainStep);
        Plant(terrain.m_dict_map_tile_sample_data_adorning, SceneryKind.Grove, groveStep);

        void Plant(Dictionary<string, TerrainTileData> samples, SceneryKind least, int step)
        {
            var count = 0;
            foreach (var record in step == 0 ? [] : samples.GetValueOrDefault(tile.m_tile_id)?.m_map_obj_data_list ?? [])
            {
                if (Scenery.Find(record.m_prefab_id) is { } thing && thing.Kind <= least && count++ % step == 0)
                    terrain.Countries.Plant(scenery, thing, tile.PlaceOf(record.m_pos), record.m_scale.X * enlarged);
            }
        }
    }
}
