using Protomsg;

namespace Client;

/// <summary>Ties the fog of war to the game: shows it, keeps it as the server says, and answers taps on it.</summary>
public sealed partial class FogSystemMediator : GameMediator
{
    public const string NameMediator = nameof(FogSystemMediator);
    public const int TilesInRow = 400;

    private const int BitmapBytes = TilesInRow * TilesInRow / 8;
    private const int PulseInMasks = 2;
    private const int UnreachableText = 181149, NoScoutCampText = 610022;

    /// <summary>The highlighted block of each scout that is exploring, by its slot.</summary>
    private readonly Dictionary<int, int> m_scoutBlocks = [];
    private readonly TroopSight m_sight;
    private FogLayers? m_layers;
    private bool m_isDispose, m_isConnectionBuilt;

    public FogSystemMediator() => m_sight = new TroopSight(this);

    /// <summary>Null until it has loaded. The game is entered only then.</summary>
    public SceneObject? FogSystem { get; internal set; }

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    /// <summary>Marks a tile that has changed; <see cref="ApplyChangePixels"/> follows the batch.</summary>
    public void DelayChangePixels(int x, int y) => m_layers?.Mark(x, y);

    public void ApplyChangePixels() => m_layers?.RefreshMarked();

    public void MapChangeCheckFog() => m_layers?.Follow(World);

    public void SetFogBorderVisible(bool visible) => FogSystem?.Find("fog_border")!.SetActive(visible);

    public void ChangeFogSettings(int arg)
    {
        if (m_layers == null)
            return;

        FogOfWar.ChangeFogSettings(arg);
        m_layers.Show();
    }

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
        return !FogOfWar.AllFogClear && FogOfWar.CanExploreTile(tile.x, tile.y) != FogOfWar.ConnectionOpen;
    }

    /// <returns>The id by which the highlight is removed.</returns>
    public int ShowExplorFogFadeGroup(int tilePosX, int tilePoxY, int groudSize)
    {
        var id = GetFadeGroupIdByTileIndex(PosHelper.TileToFogIndex(tilePosX, tilePoxY), groudSize);
        FogOfWar.CreateFadeGroup(id, FogOfWar.FADE_TYPE_EXPLORE, groudSize);
        return id;
    }

    public void RemoveExplorFogFadeGroup(int fgId) => FogOfWar.RemoveFadeGroupById(fgId);

    public override void Update() => m_sight.Update();

    public override void OnRemove()
    {
        base.OnRemove();
        m_isDispose = true;
        DropWaves();
        WorldMainCamera.Instance?.RemoveMapClickListner(OnMapClick);
        WorldMainCamera.Instance?.RemoveViewChange(OnMapViewChange);
        LevelDetailCamera.instance?.RemoveLodChange(LodLevelChange);
        m_layers?.Destroy();
        (m_layers, FogSystem) = (null, null);
    }

    protected override void InitData()
    {
        World.AddMapClickListner(OnMapClick);
        World.AddViewChange(OnMapViewChange);
        LevelDetailCamera.instance!.AddLodChange(LodLevelChange);
        CoreUtils.assetService.Instantiate("fogSystem", OnLoaded);
    }

    protected override void Listen()
    {
        On<long>(CmdConstant.CityBuildingLevelUP, OnBuildingLevelUp);
        On(CmdConstant.CityBuildinginfoChange, FollowScoutCamp);
        On(CmdConstant.CityBuildinginfoChange, () => Proxy<ScoutProxy>().UpdateScoutNumber());
        On<bool>(CmdConstant.SetFogBorderVisible, SetFogBorderVisible);
        On([CmdConstant.ChangeRolePos, CmdConstant.ChangeRolePosGuide], RebuildConnection);
        OnRaw(CmdConstant.ScoutExplorerFogTileUpdate, note => OnScoutUpdate(note.Body as ScoutLandObjData));
        On(CmdConstant.NetWorkReconnecting, OnReconnecting);
        On<MsgGS2CLMapFogDataNotice>(OnFogData);
        On<MsgGS2CLClearMapFogNotice>(OnClearFog);
        On<MsgGS2CLMapTempFogUpdateNotice>(OnTempFog);
    }

    private static void FollowScoutCamp() => FogOfWar.GROUP_SIZE = Proxy<ScoutProxy>().GetSoutView();

    private static void OnBuildingLevelUp(long index)
    {
        if (Proxy<CityBuildingProxy>().GetBuildingInfoByindex(index)?.type == EnumCityBuildingType.ScoutCamp)
            FollowScoutCamp();
    }

    private void OnLoaded(SceneObject fog)
    {
        if (m_isDispose)
        {
            CoreUtils.assetService.Destroy(fog);
            return;
        }

        // The first of the nine kingdoms is this one, which has a fog of its own.
        fog.Find("fog_fullKingdom/tile1")!.SetActive(false);
        (FogSystem, m_layers) = (fog, new FogLayers(fog));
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

        if (!m_isConnectionBuilt)
            RebuildConnection();
        FogOfWar.RemoveFadeGroupByType(FogOfWar.FADE_TYPE_CLICK);
        var state = FogOfWar.CanExploreTile(Pos2Tile(x, z).x, Pos2Tile(x, z).y);
        if (state == FogOfWar.ConnectionOpen)
            return;

        if (Proxy<ScoutProxy>().GetScoutCampLevel() == 0)
        {
            Tip.CreateTip(NoScoutCampText, Tip.TipStyle.Middle).Show();
            return;
        }

        FogOfWar.CreateFadeGroup(GetFadeGroupId(x, z, FogOfWar.GROUP_SIZE), FogOfWar.FADE_TYPE_CLICK, FogOfWar.GROUP_SIZE);
        if (state == FogOfWar.NotConnection)
            Tip.CreateTip(UnreachableText, Tip.TipStyle.Middle).Show();
        else if (World.getCameraDxf("dispatch") is var dxf && dxf > World.getCurrentCameraDxf())
            World.SetCameraDxf(dxf, Data.Config.scoutcameramovetime, OfferToExplore);
        else
            OfferToExplore();

        void OfferToExplore()
        {
            if (!m_isDispose)
                UI.s_scoutSearchMenuu.Show(new Vector2(x, z));
        }
    }

    private void OnScoutUpdate(ScoutLandObjData? scout)
    {
        if (scout == null)
            return;

        if (m_scoutBlocks.Remove(scout.scoutsIndex, out var before))
            RemoveExplorFogFadeGroup(before);
        if (Proxy<ScoutProxy>().GetScoutInfo(scout.scoutsIndex - 1) is not { state: ArmyStatus.DISCOVER }
            || Data.Find<BuildingScoutCampDefine>(scout.Level.Value) is not { } camp)
            return;

        var (x, y) = PosHelper.FogIndexToTile(scout.FogTileIndex);
        m_scoutBlocks[scout.scoutsIndex] = ShowExplorFogFadeGroup(x, y, camp.scoutview);
    }

    private void OnReconnecting()
    {
        DropWaves();
        m_sight.Clear();
        m_scoutBlocks.Clear();
        FogOfWar.ResetFogOfWarData();
    }
}
