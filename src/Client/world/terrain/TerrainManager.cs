namespace Client;

/// <summary>A city or another building, around which no grove grows, and nearer to it no undergrowth.</summary>
public sealed record TerrainBuildingItem(Vector2 m_pos, float m_remove_grove_distance, float m_footing);

/// <summary>The terrain of the world map: reads its two files, follows the view, and says what a point of the ground is.</summary>
public sealed class TerrainManager : MonoSingleton<TerrainManager>
{
    public readonly MapTiles Tiles = new();
    public readonly TerrainUIItemManager Labels = new();

    /// <summary>By tile id: a template's ground pieces with its objects, and its groves.</summary>
    public readonly Dictionary<string, TerrainTileData> m_dict_map_tile_sample_data_tile_plane = [],
        m_dict_map_tile_sample_data_adorning = [];

    internal const int LastNearLevel = 1;

    /// <summary>No grove stands within so many units of a city or another building.</summary>
    internal const float Clearing = 8;

    private const float TileWidth = MapTiles.TileWidth;

    /// <summary>
    /// How near undergrowth comes to the middle of what stands on the map. Seen from near, a city has its whole town there, and woods of its
    /// own around it.
    /// </summary>
    private const float Footing = 2.6f, CityFooting = 5;

    private readonly Dictionary<(string TileId, int Lod), string> m_tilePrefabIds = [];
    private readonly Clearings m_clearings = new();
    private readonly TilesInView m_inView;
    private Task<Woodland>? m_woodland;
    private Countryside? m_countryside;

    /// <summary>What is shown, and what another zoom level has shown: that stays until all that takes its place has loaded.</summary>
    private TerrainPieces? m_pieces, m_formerPieces;
    private SceneObject? m_globalTiledPlane;
    private bool m_isLoadingTiledPlane, m_forceUpdateOnce, m_isReplacing, m_isReplaced, m_isAhead;
    private Vector2 m_currentTileCenter, m_lastViewCenter;

    /// <summary>The labels follow whatever moves in the late update, and come before the HUD's elements.</summary>
    public TerrainManager() => (UpdateOrder, m_inView) = (HUDManager.LateOrder - 1, new TilesInView(this));

    /// <summary>The samples have been read; nothing is drawn before.</summary>
    public bool m_load_data_done { get; private set; }

    /// <summary>The side of a small piece, and the measure of how far groves and far tiles reach.</summary>
    public float m_piece_width { get; private set; } = 45;

    /// <summary>The same for the large pieces with the ground.</summary>
    public float m_piece_plane_width { get; private set; } = 90;

    internal static int LodLevel => LevelDetailCamera.instance?.GetCurrentLodLevel() ?? 0;

    /// <summary>The looks of the provinces.</summary>
    internal Countries Countries => field ??= new Countries(Tiles);

    /// <summary>A worker begins with it when the world is loaded.</summary>
    internal Woodland Woodland => (m_woodland ??= ReadWoodland()).Result;

    internal FreeHand FreeHand => field ??= new FreeHand();

    /// <summary>What people have made of the land.</summary>
    internal Countryside Countryside => m_countryside ??= new Countryside(this);

    internal FarScenery? FarScenery { get; private set; }

    /// <summary>The middle of the square of that width in which a point lies.</summary>
    public static Vector2 GetCenterByPos(float x, float z, float width) =>
        (new Vector2((int)(x / width), (int)(z / width)) * width) + new Vector2(width / 2);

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

    public void LoadTilePlane()
    {
        if (m_globalTiledPlane.Exists() || m_isLoadingTiledPlane)
            return;

        m_isLoadingTiledPlane = true;
        CoreUtils.assetService.Instantiate("TiledPlane", plane =>
        {
            m_isLoadingTiledPlane = false;
            if (Object.IsMissing())
                CoreUtils.assetService.Destroy(plane);
            else
                (m_globalTiledPlane = plane).SetParent(Object.Parent);
        });
    }

    /// <summary>Makes the pieces, or empties them for another login.</summary>
    public void LoadTiledPieces()
    {
        m_pieces ??= new TerrainPieces(this);
        m_formerPieces ??= new TerrainPieces(this);
        LevelDetailCamera.instance?.UpdateMapPieceWidth();
        Cleanup();
    }

    public void Cleanup()
    {
        m_pieces?.Clear();
        m_formerPieces?.Clear();
        m_forceUpdateOnce = true;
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
        TilesInView.Release(m_dict_map_tile_sample_data_tile_plane);
        TilesInView.Release(m_dict_map_tile_sample_data_adorning);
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

    /// <summary>Runs in each frame; call it to have the terrain follow within one.</summary>
    public void Refresh()
    {
        if (!m_load_data_done || WorldMainCamera.Instance is not { } camera)
            return;

        // A flight that leaves a whole piece behind with each frame is faster than all that loads. So its end is laid out meanwhile.
        var (last, center) = (m_lastViewCenter, camera.viewCenter);
        m_lastViewCenter = center;
        m_isAhead = camera.Destination != null && (m_isAhead || Vector2.Distance(last, center) > m_piece_width);
        if (m_isAhead)
            center = camera.Destination!.Value;
        UpdateViewCenter(center.X, center.Y);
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

    /// <inheritdoc cref="TilesInView.Read"/>
    public void ReadData(int tileX, int tileZ, int lod) => m_inView.Read(tileX, tileZ, lod);

    public List<TerrainTileObjectData> GetDataInRange(Rect range) => m_inView.GrovesIn(range);

    public List<TerrainTileObjectData> GetTilePlaneDataInRange(Rect range) => m_inView.GroundIn(range);

    /// <inheritdoc cref="TilesInView.FarIn"/>
    public IEnumerable<TerrainTileObjectData> GetMapDataTile(Rect range) => m_inView.FarIn(range);

    public void UpdatePiece(float x, float z)
    {
        if (m_forceUpdateOnce && !m_isReplacing)
            (m_pieces, m_formerPieces, m_isReplacing) = (m_formerPieces, m_pieces, true);
        m_pieces?.LayOut(x, z, m_forceUpdateOnce);
    }

    /// <inheritdoc cref="TerrainPieces.ClearGroves"/>
    public void UpdateGrove(float x, float z, float radius, float footing = Footing) => m_pieces?.ClearGroves(x, z, radius, footing);

    /// <inheritdoc cref="TerrainPieces.ClearUndergrowth"/>
    internal void ClearUndergrowth(Func<Vector3, bool> isWorked) => m_pieces?.ClearUndergrowth(isWorked);

    /// <summary>New widths have everything laid out anew.</summary>
    public void UpdatePieceWidth(float pieceWidth, float planeWidth)
    {
        m_forceUpdateOnce |= (pieceWidth, planeWidth) != (m_piece_width, m_piece_plane_width);
        (m_piece_width, m_piece_plane_width) = (pieceWidth, planeWidth);
    }

    /// <summary>A city, or another building, that is known at that place keeps its first radius.</summary>
    public void AddCity(string cityId, float x, float z, float radius, bool isCity = true, float footprint = 0)
    {
        Countryside.Add(cityId, new Vector2(x, z), isCity, footprint);
        var footing = isCity ? CityFooting : Footing;
        if (m_clearings.Add(cityId, new TerrainBuildingItem(new Vector2(x, z), radius, footing)))
            UpdateGrove(x, z, radius, footing);
    }

    public void RemoveCity(string cityId)
    {
        m_clearings.Remove(cityId);
        Countryside.Remove(cityId);
    }

    /// <summary>Removes all others.</summary>
    public void KeepCities(IReadOnlySet<string> cityIds) => m_clearings.Ids.Where(id => !cityIds.Contains(id)).ToList().ForEach(RemoveCity);

    public void ClearCiity()
    {
        m_clearings.Clear();
        m_countryside?.Clear();
    }

    public bool IsInCityRange(Vector2 point) => m_clearings.Contains(point);

    /// <summary>
    /// Whether people have left no room for it: groves keep away from cities, undergrowth from what it would cover, and in open country
    /// nothing stands on a field or a track.
    /// </summary>
    internal bool IsCleared(Scenery scenery, Vector3 place) => scenery.Kind > SceneryKind.Hill && place.XZ() is var point
        && (m_clearings.Contains(point, scenery.IsUndergrowth)
            || (Countryside.Covers(point) && (scenery.IsUndergrowth || !Woodland.IsWooded(place))));

    // Late, so that the land is there in the frame in which the camera has moved.
    protected override void OnLateUpdate()
    {
        // Not in the frame in which the last has arrived: that takes its time too.
        if (m_isReplaced)
        {
            m_isReplacing = false;
            m_formerPieces?.Clear();
        }

        Refresh();
        m_isReplaced = m_isReplacing && m_pieces is { HasLoaded: true };
        m_globalTiledPlane.OrNull()?.SetActive(m_pieces is not { HideGround: true });
        Labels.UpdateJob();
        if (m_load_data_done)
            Countryside.Update();
    }

    protected override void Clear() => Labels.Clear();

    private static Task<Woodland> ReadWoodland()
    {
        var file = Assets.FindFile("textures/map_chart.png") ?? throw new FileNotFoundException("The kingdom's chart is missing.");
        return Task.Run(() => new Woodland(file));
    }

    private void Keep(List<TileSample> samples)
    {
        foreach (var (id, plane, groves) in samples)
            (m_dict_map_tile_sample_data_tile_plane[id], m_dict_map_tile_sample_data_adorning[id]) = (plane, groves);
        FarScenery = new FarScenery(samples);
        Countries.KeepWorld();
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
