using TileContents = System.Collections.Generic.Dictionary<int, Tables.TerrainTileData>;

namespace Client;

/// <summary>What stands on the tiles around the view's middle, in world space and by the tiles' keys.</summary>
internal sealed class TilesInView(TerrainManager terrain)
{
    private const int LastLevel = 5;
    private const float TileWidth = MapTiles.TileWidth;

    private readonly TileContents m_groves = [], m_ground = [], m_extra = [];
    private readonly List<TerrainTileBrief> m_far = [];
    private readonly Dictionary<TerrainTileBrief, TerrainTileData> m_whole = [];
    private int m_farLevel;

    /// <summary>Gives records back to their pool.</summary>
    public static void Release<TKey>(Dictionary<TKey, TerrainTileData> samples) where TKey : notnull
    {
        foreach (var sample in samples.Values)
            TerrainDatatPoolManager.MapTileDataPool.DeSpawn(sample);
        samples.Clear();
    }

    /// <summary>From near, the tiles' samples are put in place; from afar each tile is one model.</summary>
    public void Read(int tileX, int tileZ, int lod)
    {
        var isNear = lod <= TerrainManager.LastNearLevel;
        var around = TilesAround(tileX, tileZ, terrain.m_piece_width, isNear);
        var aroundPlane = TilesAround(tileX, tileZ, terrain.m_piece_plane_width, isNear);
        Keep(m_groves, isNear ? around : [], tile => Placed(terrain.m_dict_map_tile_sample_data_adorning, tile));
        Keep(m_ground, isNear ? aroundPlane : [], tile => Placed(terrain.m_dict_map_tile_sample_data_tile_plane, tile));

        // These two depend on the level, so nothing of them is kept.
        Release(m_extra);
        Release(m_whole);
        Keep(m_extra, isNear ? around : [], tile => WholeTile(tile, lod));
        m_farLevel = lod;
        m_far.Clear();
        if (!isNear && lod <= LastLevel)
            m_far.AddRange(around);
    }

    public List<TerrainTileObjectData> GrovesIn(Rect range) => InRange(range, m_groves, m_extra);

    public List<TerrainTileObjectData> GroundIn(Rect range) => InRange(range, m_ground);

    /// <summary>
    /// The models and trees of the far tiles that touch an area; none at the near levels. They are made when they are first asked for: from
    /// the farthest level the whole kingdom is around, of which little is in view at first.
    /// </summary>
    public IEnumerable<TerrainTileObjectData> FarIn(Rect range)
    {
        foreach (var tile in m_far)
        {
            if (!range.Overlaps(new Rect(tile.m_x * TileWidth, tile.m_y * TileWidth, TileWidth, TileWidth)))
                continue;

            if (!m_whole.TryGetValue(tile, out var whole))
                m_whole[tile] = whole = WholeTile(tile, m_farLevel);
            foreach (var record in whole.m_map_obj_data_list)
                yield return record;
        }
    }

    private static List<TerrainTileObjectData> InRange(Rect range, params ReadOnlySpan<TileContents> layers)
    {
        var found = new List<TerrainTileObjectData>();
        foreach (var tiles in layers)
        {
            foreach (var tile in tiles.Values)
            {
                foreach (var record in tile.m_map_obj_data_list)
                {
                    if (range.Contains(new Vector2(record.m_pos.X, record.m_pos.Z)))
                        found.Add(record);
                }
            }
        }

        return found;
    }

    private static TerrainTileData Placed(Dictionary<string, TerrainTileData> samples, TerrainTileBrief tile)
    {
        var placed = TerrainDatatPoolManager.MapTileDataPool.Spawn();
        foreach (var sample in samples.GetValueOrDefault(tile.m_tile_id)?.m_map_obj_data_list ?? [])
        {
            placed.m_map_obj_data_list.Add(TerrainDatatPoolManager.MapObjectDataPool.Spawn().SetData(
                sample.m_prefab_id, tile.PlaceOf(sample.m_pos), sample.m_rot_y + tile.m_tile_rot, sample.m_scale,
                sample.m_river_flow_direction == tile.m_river_flow_direction, sample.m_lod));
        }

        return placed;
    }

    /// <summary>The tile's model, unless the level is a near one, and those of its brief's trees that show at the level.</summary>
    private TerrainTileData WholeTile(TerrainTileBrief tile, int lod)
    {
        var (whole, isNear) = (TerrainDatatPoolManager.MapTileDataPool.Spawn(), lod <= TerrainManager.LastNearLevel);
        if (!isNear)
            Add(terrain.GetTilePrefabId(tile.m_tile_id, lod), tile.GetWorldPos(), tile.m_tile_rot);
        foreach (var tree in tile.m_brief_adorning.Where(tree => tree.m_range >= lod))
            Add(isNear ? tree.m_adorn_id : tree.m_sprite, (new Vector3(tile.m_x, 0, tile.m_y) * TileWidth) + tree.m_pos, 0);
        return whole;

        void Add(string id, Vector3 place, float turn) =>
            whole.m_map_obj_data_list.Add(TerrainDatatPoolManager.MapObjectDataPool.Spawn()
                .SetData(id, place, turn, Vector3.One, isNear, lod));
    }

    /// <summary>Far tiles reach one row and one column further towards the origin.</summary>
    private List<TerrainTileBrief> TilesAround(int tileX, int tileZ, float width, bool isNear)
    {
        var reach = (int)MathF.Ceiling(MathF.Ceiling(width / TileWidth) * 1.5f);
        var steps = isNear ? Enumerable.Range(1 - reach, (2 * reach) - 1) : Enumerable.Range(-reach, 2 * reach);
        return [.. steps.SelectMany(x => steps.Select(z => terrain.Tiles.Briefs.GetValueOrDefault(terrain.GetKey(tileX + x, tileZ + z))))
            .OfType<TerrainTileBrief>()];
    }

    /// <summary>Tiles that stay keep their records; those of the others go back to the pools.</summary>
    private void Keep(TileContents records, List<TerrainTileBrief> tiles, Func<TerrainTileBrief, TerrainTileData> make)
    {
        var wanted = tiles.ToDictionary(tile => terrain.GetKey(tile.m_x, tile.m_y));
        foreach (var (key, left) in records.Where(tile => !wanted.ContainsKey(tile.Key)).ToList())
        {
            records.Remove(key);
            TerrainDatatPoolManager.MapTileDataPool.DeSpawn(left);
        }

        foreach (var (key, tile) in wanted.Where(tile => !records.ContainsKey(tile.Key)))
            records[key] = make(tile);
    }
}
