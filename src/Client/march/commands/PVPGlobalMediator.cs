namespace Client;

/// <summary>Commands the marches of the world map for one login, and tells the server where the camera looks.</summary>
public sealed class PVPGlobalMediator : GameMediator
{
    /// <summary>While the camera moves by itself or slides, its place is looked at no more often than this, in seconds.</summary>
    private const double CheckInterval = 0.5;

    /// <summary>From this many client units off the served area's middle, a new one is asked for.</summary>
    private const int ReportDistance = 30;

    private readonly CommandSource m_source = new();
    private readonly MarchFollow m_follow = new();
    private OrderLines m_lines = null!;
    private MarchSelection m_selection = null!;
    private MarchLocator m_locator = null!;
    private MapGestures m_gestures = null!;
    private double m_lastCheck = double.NegativeInfinity;
    private bool m_hasReported;

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    public override void Update()
    {
        MonsterFormations.KeepFighting();
        m_follow.Update();
        m_gestures.Update();
        m_selection.Rings.DropOrphans();
        if (!m_selection.IsDoubleClick)
            m_lines.DrawLine();
    }

    public override void LateUpdate() => AutoMoveMgr.Instance.Update();

    public override void OnRemove()
    {
        base.OnRemove();
        Clear(isNet: true);
        CoreUtils.inputManager?.RemoveTouch2DEvent(m_gestures.OnTouchBegan, m_gestures.OnTouchMoved, m_gestures.OnTouchEnded);
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
    }

    /// <param name="isNet">Whether the rings go for good. A reconnect keeps them for later.</param>
    public void Clear(bool isNet)
    {
        m_follow.CancelFollow();
        m_selection.Rings.Clear();
        m_lines.RemoveTroopLine();
        m_lines.RemoveDrawLine();
        m_lines.RemoveGroupLines();
        Map.Clear();
        SummonerTroopMgr.Instance.Clear();
        AutoMoveMgr.Instance.Clear();

        if (isNet)
        {
            m_source.StopDragAndMove();
            m_gestures.LongPress.Destroy();
            m_gestures.Drag.Hover.Destroy();
            Map.MapSelectEffectHandler?.Remove();
        }
        TroopLodMgr.Instance?.DropPending();
    }

    /// <summary>Draws a line from each march of the group to a place.</summary>
    public void SetMultMoveLinePathsPos(Vector2 end) => m_lines.LayGroupLines(m_selection.Group, end, 0);

    /// <returns>
    /// False if no march, anybody's, was selected or had its buttons shown; or only one that has left the map, as those of the guide's films do.
    /// </returns>
    public bool UnSelect()
    {
        var hadMarch = FindMediator<TroopHUDMediator>()?.GetSelectHudUI() != null
            || (m_source.Kind == CommandSource.Kinds.March && m_source.GetCurSelectArmyData() != null);
        m_gestures.OnTouchUnSelect(keepsMarches: false);
        return hadMarch;
    }

    public void OnWorldViewChange(float x, float y, float dxf)
    {
        // Until the city stands the camera is anywhere, and the server's view is at the city already.
        // An expedition's field lies outside the world that the server knows.
        if (!PlayerProxy.LoadCityFinished || GameModeManager.Instance.CurGameMode != GameModeType.World)
            return;
        if (Time.Now - m_lastCheck < CheckInterval && WorldMainCamera.Instance is { } camera
            && (camera.IsAutoMoving() || camera.IsSlipping()))
            return;

        m_lastCheck = Time.Now;
        CheckMapViewOutDis(x, y);
    }

    /// <summary>The first move is reported however short it is.</summary>
    public void CheckMapViewOutDis(float x, float y)
    {
        var distance = Vector2.Distance(Proxy<RssProxy>().GetAskedCenter(), new Vector2(x, y));
        if (distance == 0 || (m_hasReported && distance < ReportDistance))
            return;

        Proxy<RssProxy>().SendMapMove((long)x, (long)y);
        m_hasReported = true;
    }

    protected override void InitData()
    {
        Map.Initialize();
        SummonerTroopMgr.Instance.Initialize();
        IsOpenUpdate = true;
        WorldMainCamera.Instance?.AddViewChange(OnWorldViewChange);
        if (FindMediator<GlobalViewLevelMediator>() is { } levels)
            Map.TroopLinesHandler?.GetITroopLine().UpdateTroopLine(levels.GetViewLevel());

        m_lines = new OrderLines(m_source);
        m_selection = new MarchSelection(m_source, m_lines);
        m_locator = new MarchLocator(m_source, m_selection, m_follow);
        m_gestures = new MapGestures(m_source, m_selection, m_follow, m_lines);
    }

    protected override void BindUIEvent() =>
        CoreUtils.inputManager.AddTouch2DEvent(m_gestures.OnTouchBegan, m_gestures.OnTouchMoved, m_gestures.OnTouchEnded);

    protected override void Listen()
    {
        On(CmdConstant.NetWorkReconnecting, OnReconnecting);
        On(CmdConstant.LandObjRemove, RemoveMarches);
        On(CmdConstant.MapViewChange, OnViewLevel);
        On(CmdConstant.MapObjectCheckAnger, FlashAnger);
        On([CmdConstant.EnterCityShow, CmdConstant.ExitCityHide],
            () => Proxy<LandObjNodeProxy>().GetLandObjDatas<MovingLandObjData>().ForEach(MarchSync.ShowOutsideCity));

        On(CmdConstant.OnTouche3DBegin, touch => m_gestures.OnTouche3DBegin(touch));
        On(CmdConstant.OnTouche3DEnd, touch => m_gestures.OnTouche3DEnd(touch));
        On(CmdConstant.ShowBuildingHudMenu, () => m_gestures.Taps.IsClickCityBuilding = true);
        On(CmdConstant.CloseBuildingHudMenu, () => m_gestures.Taps.IsClickCityBuilding = false);
        On(CmdConstant.MapUnSelectCity, () => m_gestures.LongPress.UnSelectCity());
        On(CmdConstant.ClearGlobalTouchMoveCollide, ClearTouchMoveCollide);

        On(CmdConstant.TouchTroopSelect, SelectFromList);
        On(CmdConstant.SetSelectTroop, request => SelectOwn(request.armyObjectId, isDrag: false));
        On(CmdConstant.SelectTroopDragMove, request => SelectOwn(request.armyObjectId, isDrag: true));
        On(CmdConstant.TouchTroopSelectByFightHudIcon, OnRefreshSelcetTroopByFightHudIcon);
        On(CmdConstant.TouchScoutSelect,
            request => m_locator.OnSelectUnarmed(TroopHelp.GetScoutLandObjData(request.objectId), request));
        On(CmdConstant.TouchTransportSelect,
            request => m_locator.OnSelectUnarmed(TroopHelp.GetTransportLandObjData(request.objectId), request));
        On(CmdConstant.OnUnSelectTroop, OnOrderAccepted);
        On(CmdConstant.EnterExpeditionMap, () => UnSelect());
        On(CmdConstant.MapRemoveSelectEffect, () => m_selection.OnRemoveTroopSelectEffect());
        On(CmdConstant.OnUpdateTroopSelectEffect, () => m_selection.Rings.Refresh());
        On(CmdConstant.OnRemoveMultMoveLine, isCleanData => m_selection.RemoveMultMoveLine(isCleanData));

        OnRaw(CmdConstant.MapDrawLineToTarget, DrawLineToTarget);
        On(CmdConstant.MapRemoveDrawLine, () => m_lines.RemoveDrawLine());
        On(CmdConstant.MapSendMapMarChData, TargetOrders.SendTroopMapMarCh);

        On([CmdConstant.CancelCameraFollow, CmdConstant.ArmyDataLodPopRemove], m_follow.CancelFollow);
        On(CmdConstant.AutoFollowTroopReturnCity, march => m_follow.Follow(march, 0, march.Position));
    }

    private static void FlashAnger(ArmyLandObjData army)
    {
        if (Map.TroopMgr?.GetTroop(army.objectId) is { State: ENMU_FORMATION_STATE.FIGHT } formation)
            AngerFlash.AddAngerMaxEffect(formation.Object);
    }

    private void RemoveMarches(List<LandObjDataBase> removed)
    {
        foreach (var data in removed)
        {
            if (!TroopHelp.IsTroopType(data.objectType))
                continue;

            Map.TroopLinesHandler?.GetITroopLine().RemoveTroopLine(data.objectId);
            Map.TroopMgr?.RemoveTroop(data.objectId);
            m_selection.Forget(data.objectId);

            if (data.objectId == m_source.MarchId)
                UnSelect();
        }
    }

    /// <summary>The player may have taken up the next march, or the same again, before the answer came.</summary>
    /// <param name="armyIndex">The march that has its order; null lets go of any.</param>
    private void OnOrderAccepted(int? armyIndex)
    {
        var selected = m_source.GetCurSelectArmyData() ?? TroopHelp.GetArmyLandObjData(m_source.MarchId);
        var isAnother = armyIndex != null && selected != null
            && !(selected.isPlayerHave && selected.armyIndex == armyIndex && Proxy<TroopProxy>().IsSelectionOrdered);
        if (!m_source.IsHeld && !isAnother)
            UnSelect();
    }

    private void OnViewLevel(MapViewLevel level)
    {
        Map.TroopLinesHandler?.GetITroopLine().UpdateTroopLine(level);
        m_selection.Rings.Refresh();
        if (level <= MapViewLevel.City)
            Map.MapSelectEffectHandler?.Clear();
    }

    private void ClearTouchMoveCollide()
    {
        m_gestures.Drag.Hover.Clear();
        m_gestures.LongPress.OnRemoveTerrainSelections();
    }

    /// <summary>A march that is chosen by itself ends a group.</summary>
    private void SelectFromList(TouchTroopSelectParam request)
    {
        if (request.isMultSelect)
            m_selection.AddToGroup(request.armyObjectId);
        else
            m_selection.RemoveMultMoveLine(isCleanData: m_selection.Group.Count > 0);

        m_locator.OnRefreshSelcetTroop(request);
    }

    private void SelectOwn(long id, bool isDrag)
    {
        if (TroopHelp.GetArmyLandObjData(id) is not { isPlayerHave: true } army)
            return;

        m_selection.SelectTroopByArmId(army, isDrag);
        m_source.IsFromInterface = isDrag;
    }

    private void OnRefreshSelcetTroopByFightHudIcon(long id)
    {
        m_source.MarchId = id;
        SelectOwn(id, isDrag: true);
        if (TroopHelp.GetArmyLandObjData(id) != null)
            MarchSelection.ShowHud(id);
    }

    /// <summary>The type "createTroop" starts it at the city.</summary>
    private void DrawLineToTarget(Notification request)
    {
        if (request.Type == "createTroop")
            m_selection.Drop();

        m_lines.SetDrawLine(request.BodyAs<Vector2>());
    }

    /// <summary>The marches of the guide's films are not the server's, and would not come back.</summary>
    private void OnReconnecting()
    {
        if (GuideLimits.StagesMap)
            return;

        UnSelect();
        Notify(CmdConstant.MapClearTroopHud);
        Clear(isNet: false);
    }
}
