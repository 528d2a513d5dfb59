using TileContents = System.Collections.Generic.Dictionary<int, Tables.TerrainTileData>;

namespace Client;

/// <summary>A city, around which no grove grows.</summary>
public sealed record TerrainBuildingItem(Vector2 m_pos, float m_remove_grove_distance);

// What stands on the tiles around the view's middle, in world space and by the tiles' keys; and the cities that clear it.
public sealed partial class TerrainManager
{
    private const float TileWidth = MapTiles.TileWidth;
    private const int LastNearLevel = 1, LastLevel = 5;

    private readonly TileContents m_groves = [], m_tilePlane = [], m_extra = [];
    private readonly Dictionary<TerrainTileBrief, TerrainTileData> m_wholeTiles = [];
    private readonly List<TerrainTileBrief> m_farTiles = [];
    private readonly Clearings m_clearings = new();
    private int m_farLevel;
    private Vector2 m_currentTileCenter;
    private bool m_forceUpdateOnce;

    /// <summary>The side of a small piece, and the measure of how far groves and far tiles reach.</summary>
    public float m_piece_width { get; private set; } = 45;

    /// <summary>The same for the large pieces with the ground.</summary>
    public float m_piece_plane_width { get; private set; } = 90;

    private static int LodLevel => LevelDetailCamera.instance?.GetCurrentLodLevel() ?? 0;

    /// <summary>The middle of the square of that width in which a point lies.</summary>
    public static Vector2 GetCenterByPos(float x, float z, float width) =>
        (new Vector2((int)(x / width), (int)(z / width)) * width) + new Vector2(width / 2);

    /// <summary>Runs in each frame; call it to have the terrain follow within one.</summary>
    public void Refresh()
    {
        if (m_load_data_done && WorldMainCamera.Instance is { isMovingToPos: false } camera)
            UpdateViewCenter(camera.viewCenter.X, camera.viewCenter.Y);
    }

    public void UpdateViewCenter(float x, float z)
    {
        UpdateTile(x, z);
        UpdatePiece(x, z);
        m_forceUpdateOnce = false;
    }

    public void UpdateTile(float x, float z)
    {
        var center = GetCenterByPos(x, z, m_piece_width);
        if (center == m_currentTileCenter && !m_forceUpdateOnce)
            return;

        ReadData((int)(center.X / TileWidth), (int)(center.Y / TileWidth), LodLevel);
        m_currentTileCenter = center;
    }

    /// <summary>From near, the tiles' samples are put in place; from afar each tile is one model.</summary>
    public void ReadData(int tileX, int tileZ, int lod)
    {
        var isNear = lod <= LastNearLevel;
        var (around, aroundPlane) =
            (TilesAround(tileX, tileZ, m_piece_width, isNear), TilesAround(tileX, tileZ, m_piece_plane_width, isNear));
        Keep(m_groves, isNear ? around : [], tile => Placed(m_dict_map_tile_sample_data_adorning, tile));
        Keep(m_tilePlane, isNear ? aroundPlane : [], tile => Placed(m_dict_map_tile_sample_data_tile_plane, tile));

        // These two depend on the level, so nothing of them is kept.
        Release(m_extra);
        Release(m_wholeTiles);
        Keep(m_extra, isNear ? around : [], tile => WholeTile(tile, lod));
        m_farTiles.Clear();
        if (!isNear && lod <= LastLevel)
            m_farTiles.AddRange(around);
        m_farLevel = lod;
        m_globalTiledPlane.OrNull()?.SetActive(!isNear || !IsInland(tileX, tileZ));
    }

    public List<TerrainTileObjectData> GetDataInRange(Rect range) => InRange(range, m_groves, m_extra);

    public List<TerrainTileObjectData> GetTilePlaneDataInRange(Rect range) => InRange(range, m_tilePlane);

    /// <summary>
    /// The models and trees of the far tiles that touch an area; none at the near levels. They are made when they are first asked for: from
    /// the farthest level the whole kingdom is around, of which little is in view at first.
    /// </summary>
    public IEnumerable<TerrainTileObjectData> GetMapDataTile(Rect range)
    {
        foreach (var tile in m_farTiles)
        {
            if (!range.Overlaps(new Rect(tile.m_x * TileWidth, tile.m_y * TileWidth, TileWidth, TileWidth)))
                continue;

            if (!m_wholeTiles.TryGetValue(tile, out var whole))
                m_wholeTiles[tile] = whole = WholeTile(tile, m_farLevel);
            foreach (var record in whole.m_map_obj_data_list)
                yield return record;
        }
    }

    /// <summary>New widths have everything laid out anew.</summary>
    public void UpdatePieceWidth(float pieceWidth, float planeWidth)
    {
        m_forceUpdateOnce |= (pieceWidth, planeWidth) != (m_piece_width, m_piece_plane_width);
        (m_piece_width, m_piece_plane_width) = (pieceWidth, planeWidth);
    }

    /// <summary>A city that is known at that place keeps its first radius.</summary>
    public void AddCity(string cityId, float x, float z, float radius)
    {
        if (m_clearings.Add(cityId, new TerrainBuildingItem(new Vector2(x, z), radius)))
            UpdateGrove(x, z, radius);
    }

    public void RemoveCity(string cityId) => m_clearings.Remove(cityId);

    public void ClearCiity() => m_clearings.Clear();

    public bool IsInCityRange(Vector2 point) => m_clearings.Contains(point);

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
        var (whole, isNear) = (TerrainDatatPoolManager.MapTileDataPool.Spawn(), lod <= LastNearLevel);
        if (!isNear)
            Add(GetTilePrefabId(tile.m_tile_id, lod), tile.GetWorldPos(), tile.m_tile_rot);
        foreach (var tree in tile.m_brief_adorning.Where(tree => tree.m_range >= lod))
            Add(isNear ? tree.m_adorn_id : tree.m_sprite, (new Vector3(tile.m_x, 0, tile.m_y) * TileWidth) + tree.m_pos, 0);
        return whole;

        void Add(string id, Vector3 place, float turn) =>
            whole.m_map_obj_data_list.Add(TerrainDatatPoolManager.MapObjectDataPool.Spawn()
                .SetData(id, place, turn, Vector3.One, isNear, lod));
    }

    private bool IsInland(int tileX, int tileZ) => GetKey(tileX - 1, tileZ - 1) >= 0 && GetKey(tileX + 1, tileZ + 1) >= 0;

    /// <summary>Far tiles reach one row and one column further towards the origin.</summary>
    private List<TerrainTileBrief> TilesAround(int tileX, int tileZ, float width, bool isNear)
    {
        var reach = (int)MathF.Ceiling(MathF.Ceiling(width / TileWidth) * 1.5f);
        var steps = isNear ? Enumerable.Range(1 - reach, (2 * reach) - 1) : Enumerable.Range(-reach, 2 * reach);
        return [.. steps.SelectMany(x => steps.Select(z => Tiles.Briefs.GetValueOrDefault(GetKey(tileX + x, tileZ + z))))
            .OfType<TerrainTileBrief>()];
    }

    /// <summary>Tiles that stay keep their records; those of the others go back to the pools.</summary>
    private void Keep(TileContents records, List<TerrainTileBrief> tiles, Func<TerrainTileBrief, TerrainTileData> make)
    {
        var wanted = tiles.ToDictionary(tile => GetKey(tile.m_x, tile.m_y));
        foreach (var (key, left) in records.Where(tile => !wanted.ContainsKey(tile.Key)).ToList())
        {
            records.Remove(key);
            TerrainDatatPoolManager.MapTileDataPool.DeSpawn(left);
        }

        foreach (var (key, tile) in wanted.Where(tile => !records.ContainsKey(tile.Key)))
            records[key] = make(tile);
    }
}
