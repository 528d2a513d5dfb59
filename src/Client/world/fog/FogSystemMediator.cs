/*
 * Keeps and draws the fog over a map of 400 by 400 tiles, and turns taps on it into offers to
 * scout. InitData hooks the camera and loads the fog objects; OnLoaded then creates m_layers and
 * starts the grid in the static FogOfWar, which the queries read. Tiles change through Open, which
 * marks them, and ApplyChangePixels draws the marked batch. Server notices go to m_news, and
 * OnMapClick judges taps by the connections that RebuildConnection builds from the city. While
 * m_layers is null, before loading and after OnRemove, the drawing calls do nothing.
 */
using Protomsg;

namespace Client;

/// <summary>Ties the fog of war to the game: shows it, keeps it as the server says, and answers taps on it.</summary>
public sealed partial class FogSystemMediator : GameMediator
{
    public const string NameMediator = nameof(FogSystemMediator);
    public const int TilesInRow = 400;

    /// <summary>
    /// One bit for each tile: 160000 tiles make 20000 bytes, or 2500 words of 64 bits.
    /// </summary>
    private const int BitmapBytes = TilesInRow * TilesInRow / 8, TilesInWord = 64;
    private const int TileSize = PosHelper.TIlE_BASE_SIZE;
    private const int PulseInMasks = 2;
    private const int UnreachableText = 181149, NoScoutCampText = 610022;

    private readonly TroopSight m_sight;
    private readonly FogWaves m_waves;
    private readonly FogNews m_news;
    private readonly ScoutBlocks m_scoutBlocks;
    private FogLayers? m_layers;
    /// <summary>
    /// m_isDispose is for callbacks that may arrive after OnRemove: the loaded fog and the end of a
    /// camera move.
    /// </summary>
    private bool m_isDispose, m_isConnectionBuilt;

    /// <summary>
    /// The waves must exist before FogNews is made, since it is handed them.
    /// </summary>
    public FogSystemMediator()
    {
        (m_sight, m_waves) = (new TroopSight(this), new FogWaves(this));
        (m_news, m_scoutBlocks) = (new FogNews(this, m_waves), new ScoutBlocks(this));
    }

    /// <summary>Null until it has loaded. The game is entered only then.</summary>
    public SceneObject? FogSystem { get; internal set; }

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    /// <summary>The server's index.</summary>
    public static int PosToTileIndex(float worldX, float worldY)
    {
        var (x, y) = PosHelper.WorldPosToTile(worldX, worldY);
        return PosHelper.TileToFogIndex(x, y);
    }

    /// <summary>Marks a tile that has changed; <see cref="ApplyChangePixels"/> follows the batch.</summary>
    public void DelayChangePixels(int x, int y) => m_layers?.Mark(x, y);

    public void ApplyChangePixels() => m_layers?.RefreshMarked();

    public void MapChangeCheckFog() => m_layers?.Follow(World);

    public void SetFogBorderVisible(bool visible) => FogSystem?.Find("fog_border")!.SetActive(visible);

    /// <summary>
    /// A setting that comes before the fog has loaded is dropped here, but OnLoaded applies the
    /// current quality setting itself.
    /// </summary>
    public void ChangeFogSettings(int arg)
    {
        if (m_layers == null)
            return;

        FogOfWar.ChangeFogSettings(arg);
        m_layers.Show();
    }

    /// <summary>
    /// Connections start from the tile of the player's city, so they must be built again when the
    /// city moves. The castle's position is in server units and is converted before the tile is
    /// looked up.
    /// </summary>
    public void RebuildConnection()
    {
        var city = PosHelper.ServerUnitToClientUnit(Proxy<PlayerProxy>().CastlePos);
        var (x, y) = Pos2Tile(city.X, city.Z);
        FogOfWar.BuildConnections(x, y, Proxy<ScoutProxy>().IsUnLockAllFog);
        m_isConnectionBuilt = true;
    }

    /// <summary>Whether a tap at that point of the screen belongs to the fog.</summary>
    public bool IsClickUnlockFog(int x, int y)
    {
        var ground = World.GetTouchTerrainPos(World.m_Camera, x, y);
        var tile = Pos2Tile(ground.X, ground.Z);
        // Uses the same test as OnMapClick, so fog that cannot be reached from the city still
        // claims the tap.
        return !FogOfWar.AllFogClear && FogOfWar.CanExploreTile(tile.x, tile.y) != FogOfWar.ConnectionOpen;
    }

    /// <returns>The id by which the highlight is removed.</returns>
    public int ShowExplorFogFadeGroup(int tilePosX, int tilePoxY, int groudSize)
    {
        // The id is that of the block's corner, so any tile of one block gives the same id.
        var id = GetFadeGroupIdByTileIndex(PosHelper.TileToFogIndex(tilePosX, tilePoxY), groudSize);
        FogOfWar.CreateFadeGroup(id, FogOfWar.FADE_TYPE_EXPLORE, groudSize);
        return id;
    }

    public void RemoveExplorFogFadeGroup(int fgId) => FogOfWar.RemoveFadeGroupById(fgId);

    /// <summary>Opens the tiles of one word of the server's bitmap.</summary>
    public void OpenFog(long id, ulong flag)
    {
        // Each pass opens the lowest set bit and then clears it: id 2 with flag 5 opens indices
        // 128 and 130. An id outside 0 to 2499 opens nothing. The tiles are only marked, so the
        // caller must follow with ApplyChangePixels.
        for (; flag != 0 && id is >= 0 and < TilesInRow * TilesInRow / TilesInWord; flag &= flag - 1)
            Open(PosHelper.FogIndexToTile(((int)id * TilesInWord) + BitOperations.TrailingZeroCount(flag)));
    }

    /// <summary>The puff and the sound of a tile that opens, if it is on screen.</summary>
    public void OpenFogEffect(int x, int y) => m_waves.BlowAway(x, y, margin: 0);

    /// <summary>
    /// Replaces the whole grid with set bits, which mean open, and so needs no marking tile by
    /// tile. The waves are dropped first, as there is nothing left for them to open.
    /// </summary>
    public void UnlocakAllFog()
    {
        m_waves.Clear();
        FogOfWar.InitFogOfWar(TilesInRow, [.. Enumerable.Repeat(byte.MaxValue, BitmapBytes)]);
        m_layers?.Show();
        AudioManager.Instance.PlaySound(AudioEvent.FogFade);
    }

    public (int x, int y) Pos2Tile(float worldX, float worldY) => PosHelper.WorldPosToTile(worldX, worldY);

    /// <summary>The tile's lowest corner.</summary>
    public Vector2 Tile2Pos(int tx, int ty) => new Vector2(tx, ty) * TileSize;

    public int Tile2Id(int tx, int ty) => FogOfWar.FadeTile2Id(tx, ty);

    public int GetFadeGroupId(float worldX, float worldY, int groupSize) => FadeIdOf(Pos2Tile(worldX, worldY), groupSize);

    public int GetFadeGroupIdByTileIndex(int tileIndex, int groupSize) => FadeIdOf(PosHelper.FogIndexToTile(tileIndex), groupSize);

    public int GetGroupIdByPos(float worldX, float worldY)
    {
        var (x, y) = Pos2Tile(worldX, worldY);
        return FogOfWar.GetGroupIdByTile(x, y);
    }

    /// <summary>The middle of the block whose lowest corner is given.</summary>
    public Vector3 GetGroupFogCenterPos(float worldX, float worldY, int groupSize) =>
        new(worldX + (groupSize * TileSize / 2f), 0, worldY + (groupSize * TileSize / 2f));

    /// <summary>Beyond the map, its nearest tile answers.</summary>
    public bool HasFogAtWorldPos(float x, float y)
    {
        // A tile of (-3, 405) is read as (0, 399).
        var tile = OnMap(Pos2Tile(x, y));
        return FogOfWar.HasFogAt(tile.x, tile.y);
    }

    public Vector2 FindClosestAtWorldPos(float x, float y) => FindClosestAtWorldPos2(x, y, null);

    /// <summary>The same, passing over the blocks that are listed by <see cref="GetGroupIdByPos"/>.</summary>
    public Vector2 FindClosestAtWorldPos2(float x, float y, IReadOnlyDictionary<int, bool>? ignoreGroupDic)
    {
        var from = OnMap(Pos2Tile(x, y));
        var found = FogOfWar.FindFogClosestAt(from.x, from.y, ignoreGroupDic);
        return Tile2Pos(found.x, found.y);
    }

    /// <summary>The unexplored tiles of a tile's block, counted from its corner.</summary>
    public List<(int x, int y)> GetGroupFog((int x, int y) tilePos, int groupSize)
    {
        // With the block's corner at (20, 10), fog on tile (27, 13) is listed as (7, 3). Tiles
        // that are only open for a while still count as fogged, because withTemp is false.
        var (block, fogged) = (FogBlock.Around(OnMap(tilePos).x, OnMap(tilePos).y, groupSize), new List<(int x, int y)>());
        foreach (var (x, y) in block)
        {
            if (FogOfWar.HasFogAt(x, y, withTemp: false))
                fogged.Add((x - block.X, y - block.Y));
        }

        return fogged;
    }

    public List<(int x, int y)> GetGroupFogByTileIndex(int tileIndex, int groupSize) =>
        GetGroupFog(PosHelper.FogIndexToTile(tileIndex), groupSize);

    public List<(int x, int y)> GetGroupFogByWorldPos(float x, float y, int fogGroupSize) => GetGroupFog(Pos2Tile(x, y), fogGroupSize);

    /// <summary>How much of a scout's block is still fogged.</summary>
    public int GetScoutExplorerPercent(long objectId)
    {
        // A scout that is not found gives 0, the same answer as a block with no fog left.
        if (TroopHelp.GetScoutLandObjData(objectId) is not { } scout)
            return 0;

        var size = Data.Find<BuildingScoutCampDefine>(scout.Level.Value)?.scoutview ?? FogOfWar.GROUP_SIZE;
        // Whole-number division rounds down: with a size of 16, one fogged tile of 256 gives 100 /
        // 256, which is 0.
        return GetGroupFogByTileIndex(scout.FogTileIndex, size).Count * 100 / (size * size);
    }

    public override void Update() => m_sight.Update();

    /// <summary>
    /// The flag is set first so that late callbacks see it. The camera may already be gone, hence
    /// the null checks that InitData does without. Each listener added there must be removed here.
    /// </summary>
    public override void OnRemove()
    {
        base.OnRemove();
        m_isDispose = true;
        m_waves.End();
        WorldMainCamera.Instance?.RemoveMapClickListner(OnMapClick);
        WorldMainCamera.Instance?.RemoveViewChange(OnMapViewChange);
        LevelDetailCamera.instance?.RemoveLodChange(LodLevelChange);
        m_layers?.Destroy();
        (m_layers, FogSystem) = (null, null);
    }

    internal void Open((int x, int y) tile)
    {
        DelayChangePixels(tile.x, tile.y);
        FogOfWar.OpenFog(tile.x, tile.y);
    }

    /// <summary>Draws everything again as the grid says.</summary>
    internal void ShowAnew()
    {
        // No single tile was marked for this, so all are marked before ApplyChangePixels, which
        // refreshes only marked ones.
        FogOfWar.Repaint();
        m_layers?.MarkAll();
        m_layers?.Show();
        ApplyChangePixels();
    }

    /// <summary>
    /// The listeners are active before the fog has loaded, so their handlers must cope with
    /// m_layers being null.
    /// </summary>
    protected override void InitData()
    {
        World.AddMapClickListner(OnMapClick);
        World.AddViewChange(OnMapViewChange);
        LevelDetailCamera.instance!.AddLodChange(LodLevelChange);
        CoreUtils.assetService.Instantiate("fogSystem", OnLoaded);
    }

    protected override void Listen()
    {
        On(CmdConstant.CityBuildingLevelUP, OnBuildingLevelUp);
        On(CmdConstant.CityBuildinginfoChange, FollowScoutCamp);
        On(CmdConstant.CityBuildinginfoChange, () => Proxy<ScoutProxy>().UpdateScoutNumber());
        On(CmdConstant.SetFogBorderVisible, SetFogBorderVisible);
        On([CmdConstant.ChangeRolePos, CmdConstant.ChangeRolePosGuide], RebuildConnection);
        On(CmdConstant.ScoutExplorerFogTileUpdate, m_scoutBlocks.Follow);
        On(CmdConstant.NetWorkReconnecting, OnReconnecting);
        On<MsgGS2CLMapFogDataNotice>(m_news.OnFogData);
        On<MsgGS2CLClearMapFogNotice>(m_news.OnClearFog);
        On<MsgGS2CLMapTempFogUpdateNotice>(m_news.OnTempFog);
    }

    private static (int x, int y) OnMap((int x, int y) tile) =>
        (Math.Clamp(tile.x, 0, TilesInRow - 1), Math.Clamp(tile.y, 0, TilesInRow - 1));

    /// <summary>
    /// GROUP_SIZE is shared static state: it sets the block that a tap highlights and is the
    /// fallback size for a scout's percentage.
    /// </summary>
    private static void FollowScoutCamp() => FogOfWar.GROUP_SIZE = Proxy<ScoutProxy>().GetSoutView();

    private static void OnBuildingLevelUp(long index)
    {
        if (Proxy<CityBuildingProxy>().GetBuildingInfoByindex(index)?.type == EnumCityBuildingType.ScoutCamp)
            FollowScoutCamp();
    }

    /// <summary>
    /// Whole-number division snaps a tile to its block's corner: (27, 13) with size 10 becomes (20,
    /// 10). The size must not be zero.
    /// </summary>
    private int FadeIdOf((int x, int y) tile, int groupSize) => Tile2Id(tile.x / groupSize * groupSize, tile.y / groupSize * groupSize);

    private void OnLoaded(SceneObject fog)
    {
        // OnRemove has already run and will not see this object, so it has to be destroyed here.
        if (m_isDispose)
        {
            CoreUtils.assetService.Destroy(fog);
            return;
        }

        // The first of the nine kingdoms is this one, which has a fog of its own.
        fog.Find("fog_fullKingdom/tile1")!.SetActive(false);
        (FogSystem, m_layers) = (fog, new FogLayers(fog));
        // The grid starts with no bit set, thus fully fogged. ChangeFogSettings and
        // MapChangeCheckFog must come after m_layers is assigned, or they would do nothing.
        FogOfWar.InitFogOfWar(TilesInRow, new byte[BitmapBytes]);
        FogOfWar.ChangeLevel(PulseInMasks);
        ChangeFogSettings(GraphicManager.QualitySetData.FogOfWarSetting);
        MapChangeCheckFog();
    }

    private void OnMapViewChange(float x, float z, float dxf) => MapChangeCheckFog();

    private void LodLevelChange(int preLod, int crrLod) => m_layers?.Show();

    private void OnMapClick(float x, float z)
    {
        if (!PlayerProxy.LoadCityFinished || FogOfWar.AllFogClear)
            return;

        // Covers a first tap that comes before anything else has built the connections, which
        // CanExploreTile relies on.
        if (!m_isConnectionBuilt)
            RebuildConnection();
        // Done before the early returns, so a tap on open ground also clears the last highlight.
        FogOfWar.RemoveFadeGroupByType(FogOfWar.FADE_TYPE_CLICK);
        var state = FogOfWar.CanExploreTile(Pos2Tile(x, z).x, Pos2Tile(x, z).y);
        if (state == FogOfWar.ConnectionOpen)
            return;

        if (Proxy<ScoutProxy>().GetScoutCampLevel() == 0)
        {
            Tip.CreateTip(NoScoutCampText, Tip.TipStyle.Middle).Show();
            return;
        }

        // Unreachable fog is highlighted too, but gets only a tip. For the rest, a camera whose
        // dxf is below the "dispatch" value moves there first, and the menu opens when the move
        // calls back; otherwise it opens at once.
        FogOfWar.CreateFadeGroup(GetFadeGroupId(x, z, FogOfWar.GROUP_SIZE), FogOfWar.FADE_TYPE_CLICK, FogOfWar.GROUP_SIZE);
        if (state == FogOfWar.NotConnection)
            Tip.CreateTip(UnreachableText, Tip.TipStyle.Middle).Show();
        else if (World.getCameraDxf("dispatch") is var dxf && dxf > World.getCurrentCameraDxf())
            World.SetCameraDxf(dxf, Data.Config.scoutcameramovetime, OfferToExplore);
        else
            OfferToExplore();

        void OfferToExplore()
        {
            // May run after the camera move, when the mediator has already been removed.
            if (!m_isDispose)
                UI.s_scoutSearchMenuu.Show(new Vector2(x, z));
        }
    }

    /// <summary>
    /// Clears what was built on the old connection's state, then the grid itself; the next fog data
    /// notice goes to m_news.
    /// </summary>
    private void OnReconnecting()
    {
        m_waves.Clear();
        m_sight.Clear();
        m_scoutBlocks.Clear();
        FogOfWar.ResetFogOfWarData();
    }
}
