/*
 * Passes the map's events on to the loader of scene objects, the territory, the placement check
 * and the terrain. Listen binds entity and link messages, while the camera's changes arrive
 * through OnWorldViewChange, which moves the visible grid and makes the loader look again.
 * LateUpdate then does the loader's and the territory's work frame by frame. After a lost link,
 * Forget clears the state and starts a list of named ids; once the new view has been named,
 * DropUnnamed removes from the terrain what is not on it.
 */
using Protomsg;

namespace Client;

/// <summary>
/// Tells the classes of the map what comes and goes: the loader of its scene objects, the land of the alliances, and the check of a place
/// for a city or building.
/// </summary>
public sealed class WorldMgrMediator : GameMediator
{
    public const string NameMediator = nameof(WorldMgrMediator);

    /// <summary>
    /// Shared with the loader: a change of the grid here changes what the loader finds visible.
    /// </summary>
    private readonly VisibleGrid m_grid = new();
    private readonly PlacementCheck m_placement = new();
    private readonly ShownTerritory m_territory;
    private readonly MapObjectLoader m_loader;
    private SceneObject? m_root, m_troops_root;

    /// <summary>What the server has named since the link was lost, until all that the camera shows is among it.</summary>
    private HashSet<string>? m_named;
    /// <summary>
    /// Two steps of one sequence after a lost link: the reply to the view sets the first, the next
    /// notice of entities the second.
    /// </summary>
    private bool m_isViewComing, m_isViewNamed;

    /// <summary>
    /// The territory and the loader receive the very check and grid held here, not ones of their
    /// own.
    /// </summary>
    public WorldMgrMediator() => (m_territory, m_loader) = (new ShownTerritory(m_placement), new MapObjectLoader(this, m_grid));

    private static MapViewLevel ViewLevel => Global<GlobalViewLevelMediator>().GetViewLevel();

    /// <summary>
    /// Looked up again if the kept object has gone, for instance with its scene.
    /// </summary>
    public SceneObject? GetRoot() => m_root = m_root.OrNull() ?? Scene.Find("SceneObject/rss_root");

    public SceneObject? GetTroopsRoot() => m_troops_root = m_troops_root.OrNull() ?? Scene.Find("SceneObject/Troops_root");

    /// <summary>Lower left, lower right, upper left, upper right. The array is reused.</summary>
    public Vector3[] GetMapVisibleCorners() => m_grid.Corners;

    public void OnWorldViewChange(float x, float y, float dxf)
    {
        // Until the city's place is known there is no grid to move, and while the camera moves by
        // itself the work is put off.
        if (!m_grid.IsKnown || WorldMainCamera.Instance!.IsAutoMoving())
            return;

        if (ViewLevel >= MapViewLevel.TacticsToStrategy_1)
            m_territory.HideArea();
        FollowMusic();
        // The loader looks again only if the range of cells has changed; a small move within the
        // same cells costs no new search.
        if (m_grid.Update(WorldMainCamera.Instance.GetCamera()))
            m_loader.LookAgain();
    }

    public override void Update() => m_placement.Check();

    public override void LateUpdate()
    {
        // Comes before the loader's work, and at the end of the frame, not inside the message's
        // handler.
        if (m_isViewNamed)
            DropUnnamed();
        m_loader.Work();
        // Catches places of music that were added while the camera stands still, when no change of
        // view would call FollowMusic.
        if (m_loader.Music.HasNewPlace && WorldMainCamera.Instance?.IsAutoMoving() == false)
            FollowMusic();
        m_territory.DrawNext();
    }

    public override void OnRemove()
    {
        // The listener on the camera was added in BindUIEvent and has to be taken off here, or the
        // camera would go on calling a removed mediator.
        base.OnRemove();
        m_placement.Clear();
        TerrainManager.Instance?.ClearCiity();
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
        m_loader.Music.Clear();
        m_territory.Clear();
    }

    public void AddMapObject(LandObjDataBase data) => m_loader.Add(data);
    public void RemoveMapObject(LandObjDataBase data) => m_loader.Remove(data);
    /// <inheritdoc cref="ShownTerritory.Queue"/>
    public void InsertToTerritoryWaitingQueue(IReadOnlySet<long> alliances) => m_territory.Queue(alliances);

    // Placing a city or building: PlacementCheck
    public bool IsWorldMapStateNormal() => m_placement.IsOff;
    public bool HasCollideMapObject() => m_placement.IsBlocked;
    public void SetWorldMapState(WorldEditState state) => m_placement.Switch(state);
    public void SetGuildCreateBuildPos(Vector3 pos, float radius) => m_placement.Place(pos, radius);
    public void SetIgnoreOwn(bool ignore) => m_placement.IgnoreOwnCity(ignore);
    public void CheckAllBlockOnlyData() => m_placement.Check();
    public void RemoveBlockBuild(LandObjDataBase data) => m_placement.Remove(data.objectId);
    public void ClearBlocks() => m_placement.Clear();

    protected override void InitData() => IsOpenUpdate = true;

    protected override void BindUIEvent() => WorldMainCamera.Instance!.AddViewChange(OnWorldViewChange);

    protected override void Listen()
    {
        // Both events drop the same state, so they share one handler.
        On([CmdConstant.ReloadGame, CmdConstant.NetWorkReconnecting], Forget);
        On(CmdConstant.ChangeRolePos, OnChangeRolePos);
        On(CmdConstant.LandObjAdd, added => added.ForEach(OnAdded));

        // Before the view the server names the goals of marches.
        On<MsgGS2CLViewMapReply>(_ => m_isViewComing = m_named != null);
        // A notice counts only after the reply to the view. One that comes earlier finds the first
        // flag false and starts no clean-up, which would otherwise drop cities not yet named.
        On<MsgGS2CLAddSyncEntitieNotice>(_ => m_isViewNamed = m_isViewComing);
        On(CmdConstant.LandObjRemove, removed => removed.ForEach(OnRemoved));
        On(CmdConstant.LandObjHUDUpdate, OnHudUpdate);
        On(CmdConstant.denseFogOpenFlag, m_loader.LookAgain);
        On(CmdConstant.AllianceBuildingEnd, OnBuildingEnd);
        On(CmdConstant.AllianceTerritoryUpdate, m_territory.Queue);
        On(CmdConstant.OnTouche3DBegin, m_territory.OnTouchBegin);
        On(CmdConstant.OnTouche3DEnd, m_territory.OnTouchEnd);
        On([CmdConstant.EnterCity, CmdConstant.EnterCityShow], m_territory.HideArea);
    }

    private void FollowMusic()
    {
        // Outside the world map, or with the expedition's fight open, the music of the map is left
        // alone.
        if (GameModeManager.Instance.CurGameMode == GameModeType.World && !UI.s_expeditionFight.IsOpen)
            m_loader.Music.Follow(ViewLevel);
    }

    private void OnAdded(LandObjDataBase data)
    {
        // The list exists only between a lost link and the clean-up; at other times nothing is
        // noted.
        m_named?.Add($"{data.objectId}");

        // The player's own city takes off and lands, and says itself where it stands.
        if (data.Family is not (MapFamily.None or MapFamily.March or MapFamily.Monster)
            && data.objectId != Proxy<PlayerProxy>().MyCityEntityId)
        {
            // A city is entered with radius 0 and the city flag, anything else with its own
            // collision radius.
            var isCity = data.Family == MapFamily.City;
            TerrainManager.Instance?.AddCity($"{data.objectId}", data.objectPos.X, data.objectPos.Y, TerrainManager.Clearing, isCity,
                isCity ? 0 : TroopHelp.GetRssCollideRadius(data.objectId));
        }

        m_loader.Add(data);
    }

    private void OnRemoved(LandObjDataBase data)
    {
        // Either way the key is the id as text, the same that OnAdded gave to the terrain.
        if (data.Family is MapFamily.City or MapFamily.Mine or MapFamily.Rune or MapFamily.Fort)
            TerrainManager.Instance?.RemoveCity($"{data.objectId}");
        else
            TerrainManager.Instance?.Countryside.Remove($"{data.objectId}");
        // The label is kept by the HUD manager under the entity's id and not by the loader, so it
        // is removed separately.
        if (data is GuildResPointLandObjData)
            HUDManager.Instance?.RemoveHud(data.objectId);

        m_placement.Remove(data.objectId);
        m_loader.Remove(data);
        m_territory.HideAreaOf(data.objectId);
        // The lines are found through the entity's list, so it may be emptied only after they have
        // been removed.
        foreach (var line in data.aoiIDList)
            WorldMapLogicMgr.Instance.TroopLinesHandler?.GetITroopLine().RemoveAoiTroopLines(line);
        data.ClearAoiIDList();
    }

    private void OnChangeRolePos()
    {
        var (x, y) = Proxy<PlayerProxy>().CastlePos;
        // Only the first place begins the grid, as the single cell of the city; later changes
        // leave it to the camera.
        if (!m_grid.IsKnown)
            m_grid.Begin((PosHelper.ServerUnitToClientGrid(x), PosHelper.ServerUnitToClientGrid(y)));
    }

    private void OnHudUpdate(IEnumerable<long> ids)
    {
        // An id without an entity gives null, which fits neither branch and is passed over.
        foreach (var data in ids.Select(TroopHelp.GetLandObjData))
        {
            if (data is GuildResPointLandObjData point)
                ResourcePointYield.UpdateGuildRssHUD(point);
            else if (data?.ClaimsLand == true)
                m_loader.Effects.UpdateMapObjectEffect(data, MapObjEffectEvent.None);
        }
    }

    private void OnBuildingEnd(long objectId)
    {
        // The entity may have gone by the time its building ends, or belong to another family;
        // then nothing is shown.
        if (TroopHelp.GetLandObjData(objectId) is { Family: MapFamily.AllianceBuilding } building)
            m_loader.Effects.UpdateMapObjectEffect(building, MapObjEffectEvent.BuildingEnd);
    }

    private void Forget()
    {
        // The territory is cleared even when the guide keeps the world. In that case no list of
        // names is started, so no clean-up follows either.
        m_territory.Clear();
        if (GuideLimits.KeepsWorld)
            return;

        m_placement.Switch(WorldEditState.Normal);
        TerrainManager.Instance?.Labels.Clear();
        m_loader.Music.Clear();
        FindProxy<TerritoryProxy>()?.CleanTerritory();
        m_loader.Clear();
        // The list starts with the player's own city, so that the clean-up keeps it even if the
        // server does not name it again.
        m_named = [$"{Proxy<PlayerProxy>().MyCityEntityId}"];
    }

    /// <summary>What has gone while the link was lost leaves the land, too.</summary>
    private void DropUnnamed()
    {
        // The list is not null here: the flag that leads to this call is set only while the list
        // exists, and both are reset together below.
        TerrainManager.Instance?.KeepCities(m_named!);
        (m_named, m_isViewComing, m_isViewNamed) = (null, false, false);
    }
}
