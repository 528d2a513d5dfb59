using Protomsg;

namespace Client;

/// <summary>
/// Puts the records of the cities into the scene, and lets the player work on his own. This class says what the city hears and what others
/// may ask of it; the classes that it makes say what follows, each in its room.
/// </summary>
public sealed class CityGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(CityGlobalMediator);

    /// <summary>Up to this zoom the player's city has its wall and towers, and its buildings burn one by one.</summary>
    public const float HEIGHTWALL = 420;

    internal const int ZoomMilliseconds = 300, MoveMilliseconds = 500;

    private const double LandingsBegin = 10;

    private readonly CityArrival m_arrival;
    private readonly CityTouch m_touch;

    public CityGlobalMediator()
    {
        (AgeShow, m_arrival, Relocation, Sight) = (new AgeShow(this), new CityArrival(this), new CityRelocation(this), new CitySight(this));
        (Models, People, Others) = (new BuildingModels(this), new CityPeople(this), new OtherCities(this));
        (Selection, m_touch, Hand, Placement) =
            (new BuildingSelection(this), new CityTouch(this), new BuildingHand(this), new NewBuildingPlacement(this));
    }

    public enum AgeChangeProcess
    {
        None,
        CameraMoveToAge,
        ShowAgeTips,
        BuildingChange,
        ShowAgeUI,
        CloseAgeUI,
        CameraMoveDown,
    }

    /// <summary>The root of the player's city; null until it is built, and from a lost link until it is built again.</summary>
    public SceneObject? CityBuildingContainer { get; private set; }

    public AgeShow AgeShow { get; }

    /// <summary>The city stands whole, and the camera has flown into it.</summary>
    public bool IsSettled => m_arrival.IsSettled;

    /// <summary>The city was moved while the player was away, and lands when he has read that.</summary>
    public bool IsWaitingToLand => m_arrival.IsBuilt && PlayerProxy.LoadCityFinished && Relocation.HasMovedOffline;

    /// <summary>The cells of the player's city; null while it is not in the scene.</summary>
    public CityCells? Cells => Hand.Cells;

    public CityLayout Layout => Hand.Layout;

    public CityBuildingInfo? SelectedBuilding => Selection.Building;

    /// <summary>The building in hand stands where it cannot stay.</summary>
    public bool IsGridUsed => Hand.IsGridUsed;

    /// <summary>The building that is being placed.</summary>
    public CityBuildingInfo? tempBuildingInfoEntity => Placement.Building;

    /// <summary>It has been asked for. It has its first level from then until a refusal.</summary>
    public bool isSendCreateBuildRequest => Placement.IsAskedFor;

    internal static WorldMainCamera WorldCamera => WorldMainCamera.Instance!;

    internal static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    internal static CityRoadProxy Roads => Proxy<CityRoadProxy>();

    internal static PlayerProxy Player => Proxy<PlayerProxy>();

    internal static GlobalViewLevelMediator View => Global<GlobalViewLevelMediator>();

    internal static Vector3 CastlePlace => PosHelper.ServerPosToClient(new Vector2(Player.CastlePos.x, Player.CastlePos.y));

    internal static float Dxf => WorldCamera.getCurrentCameraDxf();

    internal static bool IsNear => Dxf <= HEIGHTWALL;

    /// <summary>Another's is a miniature as soon as the view has left it.</summary>
    internal static bool AreOthersNear => Dxf <= GlobalViewLevelMediator.CityBoundDxf;

    internal CitySounds Sounds { get; } = new();

    internal CityRelocation Relocation { get; }

    internal CitySight Sight { get; }

    internal BuildingModels Models { get; }

    internal CityPeople People { get; }

    internal BuildingSelection Selection { get; }

    internal BuildingHand Hand { get; }

    internal NewBuildingPlacement Placement { get; }

    internal OtherCities Others { get; }

    /// <summary>The ground under a point of the screen.</summary>
    public static Vector3 ScreenToMapPosition(int x, int y) => WorldCamera.GetTouchTerrainPos(WorldCamera.GetCamera(), x, y);

    /// <summary>True if it has hidden a board that was shown.</summary>
    public static bool ShowUpgradeBoard(SceneObject? model, bool show)
    {
        var board = model.OrNull()?.Find(BuildingObjData.UpgradeBoard);
        var wasShown = board is { Active: true };
        board?.SetActive(show);
        return wasShown && !show;
    }

    public override void Update()
    {
        if (Input.PointerReleased)
            AgeShow.ChangeAgeSkip();
        if (Hand.IsPressed && !Input.PointerHeld)
            m_touch.EndLost();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
        CoreUtils.inputManager?.RemoveTouch2DEvent(null, m_touch.Move, OnTouchEnded);
        if (!CoreUtils.IsClearCore)
            ClearScene();
    }

    /// <summary>Builds the city once all of the login's data has come.</summary>
    public void PreLoad() => m_arrival.PreLoad();

    public void Clear()
    {
        City.IsReconnect = true;
        if (PlayerProxy.LoadCityFinished && GuideLimits.KeepsWorld)
            return;

        ClearScene();
        foreach (var city in City.OtherCityDic.Values)
        {
            if (city.castleLandObjData is { LoadStatus: not LandObjLoadStatus.Removed } castle)
                castle.LoadStatus = LandObjLoadStatus.None;
        }

        City.ResetData();
        Roads.Clear();
        View.m_isViewCityIDTactical.Clear();
        Debug("清除NPC! Clear");
    }

    /// <summary>Gives a record the model that it should have. One that is right already stays.</summary>
    /// <param name="building">The record.</param>
    /// <param name="ready">Does not come if a newer model is asked for meanwhile, or the building or the city goes.</param>
    /// <param name="replace">It is part of a change of age.</param>
    public void CreateCityBuilding(CityBuildingInfo building, Action<SceneObject>? ready = null, bool replace = false) =>
        CreateWithAssetName(City.GetModelIdByType(building.type, building.pos), building, ready, replace);

    public void CreateWithAssetName(string assetName, CityBuildingInfo building, Action<SceneObject>? ready = null, bool replace = false) =>
        Models.Load(assetName, building, replace, model =>
        {
            if (model != null)
                ready?.Invoke(model);
        });

    public void RemoveCityBuild(CityBuildingInfo building) => Models.Remove(building);

    public void RefreshBuildingPos(CityBuildingInfo building) => Models.Place(building);

    public List<CityBuildingInfo> GetSpecialBuildingInfos() =>
        [.. City.CityBuildingInfoDic.Values.Where(building => CityBuildingProxy.IsRoad(building.type))];

    /// <summary>The courier station looks different while the merchant is there.</summary>
    public void UpdateMysteryStoreBuilding()
    {
        if (PlayerProxy.LoadCityFinished && City.GetBuildingInfoByType(EnumCityBuildingType.CourierStation) is { LoadingIndex: 0 } station)
            CreateCityBuilding(station);
    }

    /// <summary>From the map the town hall stands for the city, and has no board.</summary>
    public void RefreshUpgradeBoard()
    {
        var isInCity = View.GetViewLevel() == MapViewLevel.City;
        foreach (var (index, building) in City.CityBuildingInfoDic)
        {
            if (building.type >= EnumCityBuildingType.Road || building.sceneObject is not { } model)
                continue;

            var canShow = !Hand.Holds(building) && (isInCity || building.type != EnumCityBuildingType.TownCenter);
            ShowUpgradeBoard(model, canShow && City.ShowUpgradeBoard(index));
        }
    }

    /// <summary>What the menu and the effects of a building follow: the part that was tapped, or its first.</summary>
    public SceneObject? GetTargetSceneObject(long index)
    {
        if (City.GetBuildObjByID(index) is not { } model)
            return null;

        var parts = model.Get<CityBuildingLogic>()?.Colliders ?? [];
        return City.FollowTarget.Split('|') switch
        {
            [var name, { Length: > 0 } part] when name == model.Name => Array.Find(parts, box => box.Object.Name == part)?.Object,
            _ => (parts.FirstOrDefault() ?? model.GetInChildren<BoxCollider>(includeInactive: true))?.Object,
        } ?? model;
    }

    public void MoveCameraToBuilding(CityBuildingInfo building)
    {
        if (GetTargetSceneObject(building.buildingIndex) is { } target)
            LookAt(target.Position.XZ(), MoveMilliseconds);
    }

    public bool IsClickCity(string parentName, string colliderName) =>
        parentName.Length > 0 && colliderName.Length > 0 && CityBuildingContainer?.Find(parentName) != null;

    /// <summary>Selects the building whose model has that name, or nothing. True if the menu is to be shown or closed now.</summary>
    /// <param name="parentName">The model.</param>
    /// <param name="colliderName">Its part.</param>
    /// <param name="isTouch">A tap collects what the building has ready, in place of selecting it.</param>
    public bool SelectBuild(string parentName, string colliderName = "", bool isTouch = false) =>
        Selection.Select(parentName, colliderName, isTouch);

    /// <summary>A building that is still in hand goes back.</summary>
    public void ResetSelectBuild() => Selection.Reset();

    /// <summary>Selects a building and opens its menu.</summary>
    public void ShowMenu(CityBuildingInfo building, bool isNewBuild = false, string colliderName = "") =>
        Selection.ShowMenu(building, isNewBuild, colliderName);

    /// <summary>Opens the selected building's menu, or closes it. The camera can make room for it at the screen's edge.</summary>
    public void ShowBuildMenu(bool show, string colliderName = "", bool isClickNeedFix = false) =>
        Selection.ShowMenu(show, colliderName, isClickNeedFix);

    /// <summary>A point of the map in the frame of the player's city.</summary>
    public Vector2 MakeLocalPos(float x, float z) => CityBuildingContainer?.InverseTransformPoint(new Vector3(x, 0, z)).XZ() ?? default;

    /// <summary>Not while it is scaled up from afar, or waits for the server's word.</summary>
    public bool IsSelectBuildCanMove() => Hand.CanMove();

    /// <summary>Marks the cells anew from the records, so that none is ever left behind.</summary>
    public void UpdateBuildGrids() => Hand.MarkCells();

    /// <summary>Puts back what is in hand, gives up a new building, and selects nothing.</summary>
    /// <param name="isMenuClose">The menu is closing already.</param>
    public void ResetBuildMovePos(bool isMenuClose)
    {
        if (CityBuildingContainer == null)
            return;

        CreateTempBuildingNo(isMenuClose: true);
        ResetSelectBuild();
        if (!isMenuClose)
            ShowBuildMenu(false);
    }

    /// <summary>Gives up the building that is being placed, unless it has been asked for.</summary>
    public void CreateTempBuildingNo(bool isMenuClose) => Placement.GiveUp(isMenuClose);

    /// <summary>The city lifts off and lands at the castle's new position.</summary>
    public void RefreshMyCityPos() => Relocation.Fly();

    /// <summary>The city lands where it has been moved to while the player was away.</summary>
    public void CityDown(Action landed) => Relocation.Land(landed);

    /// <summary>A little later, other players' cities begin to land as they come into view.</summary>
    public void StarttimeDownDown() => Timer.Start(LandingsBegin, () => Others.m_showDownAnim = true, owner: CityBuildingContainer);

    public bool IsInAgeChangeProcess() => AgeShow.Stage != AgeChangeProcess.None;

    public void StartBuilder() => People.Start();

    public void StopBuilder() => CityPeople.Stop();

    public void clearBuilder() => CityPeople.Own?.ClearNPC();

    public void CreateRunCitizen() => CityPeople.Own?.CreateRunCitizen();

    public void CreateFIREFIGHTINGCitizen() => CityPeople.Own?.CreateFireFightingCitizen();

    public int GetWorkerNum() => CityPeople.Own?.GetWorkerNum() ?? 0;

    public int GetSoliderNum() => CityPeople.Own?.GetPatrolsNum() ?? 0;

    /// <summary>Whether a city has its wall and towers at this zoom, and burns building by building.</summary>
    internal static bool IsNearTo(CityObjData city) => city.rid == Player.Rid ? IsNear : AreOthersNear;

    internal static void LookAt(Vector2 place, float milliseconds, Action? done = null) =>
        WorldCamera.ViewTerrainPos(place.X, place.Y, milliseconds, done);

    internal static void Zoom(string preset, float milliseconds, Action? done = null) =>
        WorldCamera.SetCameraDxf(WorldCamera.getCameraDxf(preset), milliseconds, done);

    internal static void CloseWindows()
    {
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowMenuLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
    }

    internal static void Debug(string message)
    {
        if (DebugLogSetting.CityBuildingDebug)
            CoreUtils.logService.Info(message);
    }

    /// <summary>The root of the player's city is there, still empty.</summary>
    internal void SetUp(SceneObject root)
    {
        CityBuildingContainer = root;
        City.MyCityObjData?.SetPos(CastlePlace.XZ());
        CityRoots.SetUp(City.MyCityObjData, root, CityRoots.Template, CastlePlace, City.GetAgeType());
        Hand.SetUp(root);
        CityEffects.AddBuffEffect(City.MyCityObjData);
    }

    /// <summary>A line of roads has been taken or turned.</summary>
    internal void OnLineChanged()
    {
        Hand.IsGridUsed = Roads.MultiSelected_IsUse;
        Hand.RefreshMarkers();
    }

    protected override void BindUIEvent()
    {
        WorldMainCamera.Instance?.AddViewChange(OnWorldViewChange);
        CoreUtils.inputManager.AddTouch2DEvent(null, m_touch.Move, OnTouchEnded);
    }

    protected override void Listen()
    {
        ListenToLoading();
        ListenToBuildings();
        ListenToHand();
        ListenToView();
        ListenToOthers();
    }

    private static void ForCity(long rid, Action<CityObjData> action)
    {
        if (City.GetCityObjData(rid) is { } city)
            action(city);
    }

    private void OnWorldViewChange(float x, float y, float dxf) => Sight.Refresh();

    private void OnTouchEnded(int x, int y) => Hand.EndDrag();

    /// <summary>Touches no proxy: at a reload they have gone already.</summary>
    private void ClearScene()
    {
        AgeShow.Cancel();
        Relocation.End();
        Hand.ReleaseCamera();
        Sounds.StopAmbience();
        Sounds.StopCountryBgm();
        clearBuilder();
        Placement.Clear();
        CityBuildingContainer = null;
        Hand.Clear();
        Selection.Forget();
        Sight.Forget();
        Relocation.Forget();
        Others.m_showDownAnim = false;
        m_arrival.Clear();
        Notify(CmdConstant.CloseBuildingHudMenu);
        CityRoots.DestroyAll();
        Notify(CmdConstant.HideMask);
    }

    private void ListenToLoading()
    {
        On(CmdConstant.LoginInitFinish, () => Player.Steps.Take(LoginStep.Consent));
        On(CmdConstant.FogSystemLoadEnd, () => Player.Steps.Take(LoginStep.Fog));
        On(CmdConstant.CastlePosInitFinish, () => Player.Steps.Take(LoginStep.CastlePlace));
        On(CmdConstant.CityInfoInitFinish, () => Player.Steps.Take(LoginStep.City));
        Player.Steps.Await(LoginSteps.BeforeCity, PreLoad);
        On(CmdConstant.NetWorkReconnecting, Clear);
        On(CmdConstant.ChangeRolePos, RefreshMyCityPos);
        On(CmdConstant.ChangeRolePosGuide, Relocation.PutCityBack);
        On(CmdConstant.LoadFinishChangePos, Relocation.OnMovedOffline);
        On(CmdConstant.RecoverHideCastle, Relocation.OnCastleHidden);
        On(CmdConstant.ForceMoveCastle, CityRelocation.TellOfForcedMove);
    }

    private void ListenToBuildings()
    {
        On(CmdConstant.CityBuildinginfoChange, Models.OnChanged);
        On(CmdConstant.CityBuildingStart, Models.OnStart);
        On(CmdConstant.CityBuildingLevelUP, Models.OnLevelUp);
        On(CmdConstant.RemoveBuild, Models.OnRemoved);
        On(CmdConstant.ShowBuildAfterRemoveBuildFail, BuildingModels.ShowAgain);
        On(CmdConstant.CityBuildingDone, Models.OnDone);
        On(
        [
            CmdConstant.CityBuildingBeginUpdate, CmdConstant.CityBuildingUpdateImmediately, CmdConstant.UpdateCurrency,
            CmdConstant.armyQueueChange, CmdConstant.technologyQueueChange, CmdConstant.treatmentChange,
        ], RefreshUpgradeBoard);
        On(CmdConstant.CityAgeChange, OnAgeChange);
        On(CmdConstant.CityAgeChangeLevelUpEffect, Hand.MakeCells);
        On(CmdConstant.OnChapterDiaglogEnd, AgeShow.OnDialogEnd);
        On(CmdConstant.buildQueueChange, () =>
        {
            RefreshUpgradeBoard();
            CityPeople.Own?.WorkAssign(fromFireFighting: false);
        });
        On(CmdConstant.ArmyTrainStart, building => CityPeople.Own?.BeginTraining(building));
        On(CmdConstant.ArmyTrainEnd, building => CityPeople.Own?.StopTraining(building));
    }

    private void ListenToHand()
    {
        HearTouch(CmdConstant.OnTouche3DBegin, m_touch.Begin);
        HearTouch(CmdConstant.OnTouche3DEnd, m_touch.End);
        On(CmdConstant.MapTouchOtherCity, m_touch.OnOtherCity);
        On(CmdConstant.ShowBuildingMenuOnly, building => ShowMenu(building));
        On(CmdConstant.ShowBuildingMenu, Selection.GoToMenu);
        On(CmdConstant.MoveCameraToBuilding, MoveCameraToBuilding);
        On(CmdConstant.ShowBuildingMenuAndMoveCameraToBuilding, MoveCameraToBuilding);
        On(CmdConstant.OnCloseBuildingHudMenu, Selection.OnMenuClosed);
        On(CmdConstant.CreateTempBuild, Placement.Begin);
        On(CmdConstant.CreateTempBuildYes, Placement.Confirm);
        On(CmdConstant.CreateTempBuildNO, () => CreateTempBuildingNo(false));
        On(CmdConstant.CreateBuildingReply, Placement.OnReply);
        On(CmdConstant.CreateRoadSuccess, Placement.LayNextRoad);
    }

    private void ListenToView()
    {
        On(CmdConstant.EnterCity, () => Sight.EnterCity(ZoomMilliseconds));
        On(CmdConstant.ExitCity, Sight.ExitCity);
        On(CmdConstant.MapViewChange, Sight.OnLevelChange);
        On(CmdConstant.EnterCityShow, castle =>
        {
            if (castle != null)
                Sounds.CheckShowCountryBgm(castle.playerRid);
            StartBuilder();
        });
        On(CmdConstant.ExitCityHide, () =>
        {
            Sounds.StopAmbience();
            StopBuilder();
            ResetBuildMovePos(false);
        });
        On(CmdConstant.StopCityBGM, Sounds.StopCountryBgm);
        On(CmdConstant.CityInViewPort, Others.OnInView);
        On(CmdConstant.CityOutViewPort, (Action)Sounds.StopAmbience + Sounds.StopCountryBgm);
        On(CmdConstant.DayNightChange, CitySounds.OnDayNightChange);
    }

    private void ListenToOthers()
    {
        On(CmdConstant.AddOtherCity, OtherCities.OnAdded);
        On(CmdConstant.MapCreateOtherCity, Others.Show);
        On(CmdConstant.MapUpdateOtherCity, Others.Update);
        On(CmdConstant.RemoveOtherCity, castle => OtherCities.RemoveCityObjData(castle.playerRid));
        On(CmdConstant.MapUpdateOtherCityGuild, castle => ForCity(castle.playerRid, City.SetColor));
        On<MsgGS2CLQueryKingdomPlayerCityInfoReply>(OtherCities.OnCityInfo);
        HearCity(CmdConstant.MoveOtherCity, OtherCities.OnMoved);
        HearCity(CmdConstant.OtherBuildingChange, Others.CreateOtherCity);
        HearCity(CmdConstant.CityCitybuffChange, CityEffects.AddBuffEffect);
        HearCity(CmdConstant.CityWallDataChange, OtherCities.TakeBurnTimes);
        HearCity(CmdConstant.CityBeginBurnTimeChange, OtherCities.OnBurnTimeChange);
        On(CmdConstant.CityBattleStatusChange, CityFires.CheckCityWallSmoke);
    }

    private void OnAgeChange()
    {
        Notify(CmdConstant.CityAgeChangeLevelUpEffect);
        City.MyCityObjData?.SetAgeType(City.GetAgeType());
        City.AgeChange = View.GetViewLevel() != MapViewLevel.City;
        if (!City.AgeChange)
        {
            CloseWindows();
            AgeShow.AgeChangeEffect();
        }

        if (CityBuildingContainer != null)
            CityRoots.Resize(CityBuildingContainer, City.GetAgeType());
    }

    private void HearCity(Note<long> name, Action<CityObjData> handler) => On(name, rid => ForCity(rid, handler));

    private void HearTouch(Note<Touche3DData> name, Action<Touche3DData> handler) => On(name, touch =>
    {
        if (CityBuildingContainer != null && Global<WorldMgrMediator>().IsWorldMapStateNormal())
            handler(touch);
    });
}
