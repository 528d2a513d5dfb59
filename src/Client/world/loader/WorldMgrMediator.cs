using static Client.RssType;

namespace Client;

/// <summary>Gives the entities of the map their scene objects, a few in each frame, and takes them away again.</summary>
public sealed partial class WorldMgrMediator : GameMediator
{
    public const string NameMediator = nameof(WorldMgrMediator);

    /// <summary>No grove stands within so many units of a building.</summary>
    private const float Clearing = 8;

    private readonly VisibleGrid m_grid = new();
    private readonly MapMusic m_music = new();
    private readonly MapObjectEffects m_effects = new();
    private readonly MapObjectQueue m_queue;
    private SceneObject? m_root, m_troops_root;

    public WorldMgrMediator() => m_queue = new MapObjectQueue(InternalUpdateMapObject);

    private static MapViewLevel ViewLevel => Global<GlobalViewLevelMediator>().GetViewLevel();

    public SceneObject? GetRoot() => m_root = m_root.OrNull() ?? Scene.Find("SceneObject/rss_root");

    public SceneObject? GetTroopsRoot() => m_troops_root = m_troops_root.OrNull() ?? Scene.Find("SceneObject/Troops_root");

    /// <summary>Lower left, lower right, upper left, upper right. The array is reused.</summary>
    public Vector3[] GetMapVisibleCorners() => m_grid.Corners;

    public void OnWorldViewChange(float x, float y, float dxf)
    {
        if (!m_grid.IsKnown || WorldMainCamera.Instance!.IsAutoMoving())
            return;

        if (ViewLevel >= MapViewLevel.TacticsToStrategy_1)
            m_area.CleanTerritoryArea();
        if (GameModeManager.Instance.CurGameMode == GameModeType.World && !UI.s_expeditionFight.IsOpen)
            m_music.Follow(ViewLevel);

        if (m_grid.Update(WorldMainCamera.Instance.GetCamera()))
            m_queue.MergeInvisibleMapObjects();
    }

    public override void Update()
    {
        MonsterFormations.KeepFighting();
        CheckAllBlockOnlyData();
    }

    public override void LateUpdate()
    {
        m_queue.Work();
        DrawBorders();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        ClearBlocks();
        TerrainManager.Instance?.ClearCiity();
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
        m_music.Clear();
        ClearTerritory();
    }

    protected override void InitData() => IsOpenUpdate = true;

    protected override void BindUIEvent() => WorldMainCamera.Instance!.AddViewChange(OnWorldViewChange);

    protected override void Listen()
    {
        On([CmdConstant.ReloadGame, CmdConstant.NetWorkReconnecting], Forget);
        On(CmdConstant.ChangeRolePos, OnChangeRolePos);
        OnRaw(CmdConstant.LandObjAdd, note => (note.Body as List<LandObjDataBase>)?.ForEach(OnAdded));
        OnRaw(CmdConstant.LandObjRemove, note => (note.Body as List<LandObjDataBase>)?.ForEach(OnRemoved));
        On<IEnumerable<long>>(CmdConstant.LandObjHUDUpdate, OnHudUpdate);
        On(CmdConstant.denseFogOpenFlag, m_queue.MergeInvisibleMapObjects);
        On<long>(CmdConstant.AllianceBuildingEnd, OnBuildingEnd);
        On([CmdConstant.EnterCityShow, CmdConstant.ExitCityHide],
            () => Proxy<LandObjNodeProxy>().GetLandObjDatas<MovingLandObjData>().ForEach(MarchSync.ShowOutsideCity));
        ListenToTerritory();
    }

    private void OnAdded(LandObjDataBase data)
    {
        if (data.objectType is (>= City and <= Gem) or (>= Village and <= HolyLand) or BarbarianCitadel
            or (>= Sanctuary and <= Checkpoint_3))
            TerrainManager.Instance?.AddCity($"{data.objectId}", data.objectPos.X, data.objectPos.Y, Clearing);
        AddMapObject(data);
    }

    private void OnRemoved(LandObjDataBase data)
    {
        if (data.objectType is (>= City and <= Gem) or Rune or BarbarianCitadel)
            TerrainManager.Instance?.RemoveCity($"{data.objectId}");
        if (data is GuildResPointLandObjData)
            HUDManager.Instance?.RemoveHud(data.objectId);

        RemoveBlockBuild(data);

        RemoveMapObject(data);
        m_area.RemoveOf(data.objectId);
        foreach (var line in data.aoiIDList)
            WorldMapLogicMgr.Instance.TroopLinesHandler?.GetITroopLine().RemoveAoiTroopLines(line);
        data.ClearAoiIDList();
    }

    private void OnChangeRolePos()
    {
        var player = Proxy<PlayerProxy>();
        var (x, y) = player.CastlePos;
        if (!m_grid.IsKnown)
            m_grid.Begin((PosHelper.ServerUnitToClientGrid(x), PosHelper.ServerUnitToClientGrid(y)));
        TerrainManager.Instance?.AddCity(
            $"{player.MyCityEntityId}", PosHelper.ServerUnitToClientUnit(x), PosHelper.ServerUnitToClientUnit(y), Clearing);
    }

    private void OnHudUpdate(IEnumerable<long> ids)
    {
        foreach (var data in ids.Select(TroopHelp.GetLandObjData))
        {
            if (data is GuildResPointLandObjData point)
                ResourcePointYield.UpdateGuildRssHUD(point);
            else if (data?.objectType is HolyLand or CheckPoint or (>= GuildCenter and <= GuildFlag))
                m_effects.UpdateMapObjectEffect(data, MapObjEffectEvent.None);
        }
    }

    private void OnBuildingEnd(long objectId)
    {
        if (TroopHelp.GetLandObjData(objectId) is { objectType: >= GuildCenter and <= GuildFlag } building)
            m_effects.UpdateMapObjectEffect(building, MapObjEffectEvent.BuildingEnd);
    }

    private void Forget()
    {
        ClearTerritory();
        if (GuideProxy.IsGuideing)
            return;

        SetWorldMapState(WorldEditState.Normal);
        TerrainManager.Instance?.Labels.Clear();
        m_music.Clear();
        FindProxy<TerritoryProxy>()?.CleanTerritory();
        m_effects.Clear();
        m_queue.ClearMapObjectData();
    }
}
