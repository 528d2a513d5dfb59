namespace Client;

/// <summary>The terrain of the world map. Here: its two files, what they say of a point of the ground, and its labels.</summary>
public sealed partial class TerrainManager : MonoSingleton<TerrainManager>
{
    public readonly MapTiles Tiles = new();
    public readonly TerrainUIItemManager Labels = new();

    /// <summary>By tile id: a template's ground pieces with its objects, and its groves.</summary>
    public readonly Dictionary<string, TerrainTileData> m_dict_map_tile_sample_data_tile_plane = [],
        m_dict_map_tile_sample_data_adorning = [];

    private readonly Dictionary<(string TileId, int Lod), string> m_tilePrefabIds = [];

    /// <summary>The labels follow whatever moves in the late update, and come before the HUD's elements.</summary>
    public TerrainManager() => UpdateOrder = HUDManager.LateOrder - 1;

    /// <summary>The samples have been read; nothing is drawn before.</summary>
    public bool m_load_data_done { get; private set; }

    /// <summary>Makes the world ready to be drawn, and then calls back.</summary>
    public void LoadWorld(Action loaded)
    {
        SetMapWidth(MapTiles.WorldWidth);
        m_woodland ??= ReadWoodland();
        LoadTilePlane();
        LoadTiledPieces();
        if (m_load_data_done)
            loaded();
        else
            ReadMapBriefDataFromFile2(MapFile.WorldTiles, 0, 0, () => ReadMapDataFromFile2(MapFile.TileSamples, loaded));
    }

    public void SetMapWidth(int width) => Tiles.BlockWidth = width;

    public int GetKey(int x, int y) => Tiles.GetKey(x, y);

    /// <summary>
    /// Adds a map's tiles to those that are known. A file that cannot be used is logged by name; the action is called all the same.
    /// </summary>
    public void ReadMapBriefDataFromFile2(string address, int serverX, int serverY, Action? action) =>
        Load(address, bytes => Tiles.Read(address, bytes, serverX, serverY), action);

    /// <summary>Replaces the tiles' samples, and fails like <see cref="ReadMapBriefDataFromFile2"/>.</summary>
    public void ReadMapDataFromFile2(string address, Action? action)
    {
        Release(m_dict_map_tile_sample_data_tile_plane);
        Release(m_dict_map_tile_sample_data_adorning);
        FarScenery = null;
        var lod = LodLevel;
        Load(address, bytes => Keep(TileSample.ReadAll(address, bytes, lod)), action);
    }

    /// <summary>Call it before reading another map.</summary>
    public void ClearMapTileBrief()
    {
        m_tilePrefabIds.Clear();
        Tiles.Clear();
    }

    /// <summary>The model of a whole tile.</summary>
    public string GetTilePrefabId(string tileId, int lod)
    {
        if (!m_tilePrefabIds.TryGetValue((tileId, lod), out var id))
            m_tilePrefabIds[(tileId, lod)] = id = $"{tileId}_lod{lod}";
        return id;
    }

    public List<ProvinceName> GetMapProvinceNameStruct() => Tiles.ProvinceLabels();

    /// <inheritdoc cref="MapTiles.ProvinceNameAt"/>
    public string GetMapProvinceName(float x, float z) => Tiles.ProvinceNameAt(x, z);

    /// <inheritdoc cref="MapTiles.ZoneAt"/>
    public int GetMapZone(float x, float z) => Tiles.ZoneAt(x, z);

    /// <inheritdoc cref="MapTiles.ZoneLevelAt"/>
    public int GetMapZoneLevel(float x, float z) => Tiles.ZoneLevelAt(x, z);

    // Late, so that the land is there in the frame in which the camera has moved.
    protected override void OnLateUpdate()
    {
        Refresh();
        Labels.UpdateJob();
    }

    protected override void Clear() => Labels.Clear();

    private static void Release<TKey>(Dictionary<TKey, TerrainTileData> samples) where TKey : notnull
    {
        foreach (var sample in samples.Values)
            TerrainDatatPoolManager.MapTileDataPool.DeSpawn(sample);
        samples.Clear();
    }

    private void Keep(List<TileSample> samples)
    {
        foreach (var (id, plane, groves) in samples)
            (m_dict_map_tile_sample_data_tile_plane[id], m_dict_map_tile_sample_data_adorning[id]) = (plane, groves);
        FarScenery = new FarScenery(samples);
        m_load_data_done = true;
    }

    private void Load(string address, Action<byte[]> read, Action? done) =>
        CoreUtils.assetService.LoadAssetAsync<TextAsset>(address, record =>
    {
        try
        {
            read((record.asset() as TextAsset)?.Bytes ?? throw MapFile.Missing(address));
        }
        catch (MapFileException error)
        {
            Log.Error(error.Message);
        }

        done?.Invoke();
    }, Object);
}
