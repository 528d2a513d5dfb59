/*
 * Turns notes, touches and camera moves into calls on a set of working classes, and forwards
 * public calls to the same instances. The constructor builds those classes around one shared
 * BuildingFocus, which holds what is selected or being placed. Listen ties the notes to their
 * handlers, while BindUIEvent adds the camera and touch callbacks that OnRemove takes off again.
 * ClearScene takes the city down step by step; Clear does so at a reconnect and then resets the
 * records too, and PreLoad builds the city once the login steps are in.
 */
using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>
/// Puts the records of the cities into the scene, and lets the player work on his own. This class says what the city hears and what others
/// may ask of it; the classes that it makes say what follows, each in its room.
/// </summary>
public sealed class CityGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(CityGlobalMediator);

    /// <summary>Up to this zoom the player's city has its wall and towers, and its buildings burn one by one.</summary>
    public const float HEIGHTWALL = 330;

    /// <summary>
    /// In seconds, as Timer.Start takes them; the camera's flights are given in milliseconds.
    /// </summary>
    private const double LandingsBegin = 10;

    private readonly CitySounds m_sounds = new();
    private readonly CityRelocation m_relocation = new();
    /// <summary>
    /// One instance goes to the models, hand, selection, placement, changes, touch and sight, so a
    /// selection made by one is seen by the others. A second instance would split that state.
    /// </summary>
    private readonly BuildingFocus m_focus = new();
    private readonly BuildingModels m_models;
    private readonly BuildingHand m_hand;
    private readonly BuildingSelection m_selection;
    private readonly NewBuildingPlacement m_placement;
    private readonly BuildingChanges m_changes;
    private readonly CityTouch m_touch;
    private readonly OtherCities m_others;
    private readonly CitySight m_sight;
    private readonly CityArrival m_arrival;

    /// <summary>Each is given only what it uses.</summary>
    public CityGlobalMediator()
    {
        // The order follows the dependencies: each class takes finished ones as arguments, so
        // moving a line above one that it needs would pass null.
        m_models = new BuildingModels(m_focus);
        m_hand = new BuildingHand(m_focus, m_models);
        m_selection = new BuildingSelection(m_focus, m_hand);
        m_placement = new NewBuildingPlacement(m_focus, m_models, m_hand, m_selection);
        m_changes = new BuildingChanges(m_focus, m_models, m_selection, m_placement);
        m_touch = new CityTouch(m_focus, m_hand, m_selection, m_placement);
        m_others = new OtherCities(m_sounds);
        AgeShow = new AgeShow(m_models, m_placement);
        // The sight needs IsSettled, which reads m_arrival, and m_arrival needs the sight. The
        // lambda breaks this circle by reading the property when it is called; called before the
        // constructor has ended, it would meet a null m_arrival.
        m_sight = new CitySight(m_focus, m_models, m_placement, AgeShow, () => IsSettled);
        m_arrival = new CityArrival(m_models, m_hand, AgeShow, m_relocation, m_sight, m_sounds);
    }

    /// <summary>
    /// The stages of the show that AgeShow plays when the city reaches a new age.
    /// IsInAgeChangeProcess counts everything but None as running.
    /// </summary>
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

    /// <inheritdoc cref="CityRoot"/>
    public SceneObject? CityBuildingContainer => CityRoot;

    /// <summary>The city stands whole, and the camera has flown into it.</summary>
    public bool IsSettled => m_arrival.IsSettled;

    /// <summary>The city was moved while the player was away, and lands when he has read that.</summary>
    public bool IsWaitingToLand => m_arrival.IsBuilt && PlayerProxy.LoadCityFinished && m_relocation.HasMovedOffline;

    /// <inheritdoc cref="BuildingModels.Cells"/>
    public CityCells? Cells => m_models.Cells;

    public CityLayout Layout => m_models.Layout;

    /// <inheritdoc cref="BuildingFocus.IsBlocked"/>
    public bool IsGridUsed => m_focus.IsBlocked;

    /// <inheritdoc cref="BuildingFocus.New"/>
    public CityBuildingInfo? tempBuildingInfoEntity => m_focus.New;

    /// <summary>
    /// Derived from the step of the shared focus and not stored here, so it turns false by itself
    /// as soon as the focus moves to another step.
    /// </summary>
    public bool isSendCreateBuildRequest => m_focus.Now == BuildingFocus.Step.AskedFor;

    internal AgeShow AgeShow { get; }

    public override void Update()
    {
        if (Input.PointerReleased)
            AgeShow.ChangeAgeSkip();
        // HearTouch drops a touch's end while the world map is not in its normal state, so the
        // hand can still count as pressed with no pointer down. Such a press is ended here.
        if (m_hand.IsPressed && !Input.PointerHeld)
            m_touch.EndLost();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        // Removal works because the same named methods are passed as in BindUIEvent, and delegates
        // of one method on one target are equal. A lambda written out in both places would not
        // match and would stay attached.
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
        CoreUtils.inputManager?.RemoveTouch2DEvent(null, m_touch.Move, OnTouchEnded);
        // While the core itself is being cleared, the scene is left alone.
        if (!CoreUtils.IsClearCore)
            ClearScene();
    }

    /// <summary>Builds the city once all of the login's data has come.</summary>
    public void PreLoad() => m_arrival.PreLoad();

    public void Clear()
    {
        // Set before the early return, so that a reconnect is marked even when the world is kept.
        City.IsReconnect = true;
        // A loaded city stays as it is, with its scene and records, while the guide's limits keep
        // the world. A city that is still loading is cleared regardless.
        if (PlayerProxy.LoadCityFinished && GuideLimits.KeepsWorld)
            return;

        ClearScene();
        // Castles go back to None, except those already Removed, which keep that status. The loop
        // reads the records and so runs before City.ResetData.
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

    /// <summary>
    /// Gives the roads, in a new list: a caller may build or remove roads while walking through it
    /// without disturbing the dictionary.
    /// </summary>
    public List<CityBuildingInfo> GetSpecialBuildingInfos() =>
        [.. City.CityBuildingInfoDic.Values.Where(building => CityBuildingProxy.IsRoad(building.type))];

    /// <summary>The courier station looks different while the merchant is there.</summary>
    public void UpdateMysteryStoreBuilding()
    {
        // Nothing happens before the city has loaded, without a station, or when the station's
        // LoadingIndex is not 0.
        if (PlayerProxy.LoadCityFinished && City.GetBuildingInfoByType(EnumCityBuildingType.CourierStation) is { LoadingIndex: 0 } station)
            CreateCityBuilding(station);
    }

    /// <summary>Selects a building and opens its menu, in place of what the player was doing.</summary>
    public void ShowMenu(CityBuildingInfo building, bool isNewBuild = false, string colliderName = "")
    {
        // A placement under way is let go when the menu goes to a different building. Asking again
        // for the selected one, or passing isNewBuild, keeps it.
        if (building != m_focus.Selected && !isNewBuild)
            m_placement.LetGo();
        m_selection.ShowMenu(building, colliderName);
    }

    /// <summary>A little later, other players' cities begin to land as they come into view.</summary>
    public void StarttimeDownDown() => Timer.Start(LandingsBegin, () => m_others.m_showDownAnim = true, owner: CityRoot);

    // What the classes of the city do for others
    public static Vector3 ScreenToMapPosition(int x, int y) => WorldCamera.GetTouchTerrainPos(WorldCamera.GetCamera(), x, y);
    /// <summary>
    /// The point is taken at height 0 and turned into the root's own axes. Without a city the
    /// result is (0, 0), which looks like a real point at the root, so check CityBuildingContainer
    /// where that matters.
    /// </summary>
    public Vector2 MakeLocalPos(float x, float z) => CityRoot?.InverseTransformPoint(new Vector3(x, 0, z)).XZ() ?? default;
    public bool IsClickCity(string parentName, string colliderName) => CityTouch.IsOnOwnCity(parentName, colliderName);
    public SceneObject? GetTargetSceneObject(long index) => BuildingAnchor.Of(index);
    public void MoveCameraToBuilding(CityBuildingInfo building) => LookAt(building);
    /// <inheritdoc cref="BuildingModels.Create"/>
    public void CreateCityBuilding(CityBuildingInfo building, Action<SceneObject>? ready = null, bool replace = false) =>
        m_models.Create(building, ready, replace);
    public void CreateWithAssetName(string assetName, CityBuildingInfo building, Action<SceneObject>? ready = null, bool replace = false) =>
        m_models.Create(building, ready, replace, assetName);
    public void RemoveCityBuild(CityBuildingInfo building) => m_models.Remove(building);
    public void RefreshBuildingPos(CityBuildingInfo building) => m_models.Place(building);
    public void RefreshUpgradeBoard() => m_models.RefreshBoards();
    public static bool ShowUpgradeBoard(SceneObject? model, bool show) => BuildingModels.ShowBoard(model, show);
    public void UpdateBuildGrids() => m_models.Refresh();
    public bool IsSelectBuildCanMove() => m_hand.CanMove();
    internal void OnLineChanged() => m_hand.OnLineChanged();
    /// <inheritdoc cref="BuildingSelection.Select"/>
    public bool SelectBuild(string parentName, string colliderName = "", bool isTouch = false) =>
        m_selection.Select(parentName, colliderName, isTouch);
    public void ResetSelectBuild() => m_selection.Reset();
    /// <inheritdoc cref="BuildingSelection.ShowMenu(bool, string, bool)"/>
    public void ShowBuildMenu(bool show, string colliderName = "", bool isClickNeedFix = false) =>
        m_selection.ShowMenu(show, colliderName, isClickNeedFix);
    /// <inheritdoc cref="NewBuildingPlacement.LetGo"/>
    public void ResetBuildMovePos(bool isMenuClose) => m_placement.LetGo(isMenuClose);
    /// <inheritdoc cref="NewBuildingPlacement.GiveUp"/>
    public void CreateTempBuildingNo(bool isMenuClose) => m_placement.GiveUp(isMenuClose);
    /// <summary>
    /// Where no flight is possible, such as when the city already stands at the castle, Fly settles
    /// the castle's entity there and returns.
    /// </summary>
    public void RefreshMyCityPos() => m_relocation.Fly();
    /// <summary>
    /// Without a city root, landed is not called, though the marks of the offline move are dropped
    /// all the same.
    /// </summary>
    public void CityDown(Action landed) => m_relocation.Land(landed);
    public bool IsInAgeChangeProcess() => AgeShow.Stage != AgeChangeProcess.None;
    public void StartBuilder() => CityPeople.Start();
    public void StopBuilder() => CityPeople.Stop();
    public void clearBuilder() => CityPeople.Own?.ClearNPC();
    public void CreateRunCitizen() => CityPeople.Own?.CreateRunCitizen();
    public void CreateFIREFIGHTINGCitizen() => CityPeople.Own?.CreateFireFightingCitizen();
    /// <summary>
    /// Zero also stands for a city whose people do not exist yet.
    /// </summary>
    public int GetWorkerNum() => CityPeople.Own?.GetWorkerNum() ?? 0;
    public int GetSoliderNum() => CityPeople.Own?.GetPatrolsNum() ?? 0;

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

    /// <summary>
    /// A rid without a record is passed over in silence, so handlers behind this never receive
    /// null.
    /// </summary>
    private static void ForCity(long rid, Action<CityObjData> action)
    {
        if (City.GetCityObjData(rid) is { } city)
            action(city);
    }

    private void OnWorldViewChange(float x, float y, float dxf) => m_sight.Refresh();

    /// <summary>
    /// Comes straight from the input manager, past the test in HearTouch, so moving stops even when
    /// the map's state would hold back the touch's end.
    /// </summary>
    private void OnTouchEnded(int x, int y) => m_hand.SetMoving(false);

    private void GoToMenu(CityBuildingInfo building)
    {
        // Entering the city starts a flight of its own, so it is asked for before the camera is
        // sent to the building.
        if (!View.IsPlayerCityInView())
            Notify(CmdConstant.ClickEnterCity);
        ShowMenu(building);
        LookAt(building);
    }

    /// <summary>Touches no proxy: at a reload they have gone already.</summary>
    private void ClearScene()
    {
        AgeShow.Cancel();
        // Cancels the timer that would otherwise put the city at the castle after the scene has
        // gone, and gives the camera back. Without a flight it does nothing.
        m_relocation.End();
        m_sounds.StopAmbience();
        m_sounds.StopCountryBgm();
        clearBuilder();
        m_placement.Clear();
        // FindProxy may give null here, and then the assignment is skipped. The record lets go of
        // its root before DestroyAll destroys it.
        FindProxy<CityBuildingProxy>()?.MyCityObjData?.go = null;
        m_hand.Clear();
        m_models.Clear();
        m_focus.Deselect();
        m_sight.Forget();
        // End stops a running flight; this drops the marks of an offline move, so IsWaitingToLand
        // turns false.
        m_relocation.Forget();
        // Cities that come into view next appear without landing until StarttimeDownDown has run
        // its 10 seconds again.
        m_others.m_showDownAnim = false;
        m_arrival.Clear();
        Notify(CmdConstant.CloseBuildingHudMenu);
        // Goes by name and not by record: the part before the first underscore must be the
        // template's name, so both CityBuildingContainer and CityBuildingContainer_12 are
        // destroyed.
        CityRoots.DestroyAll();
        Notify(CmdConstant.HideMask);
    }

    private void ListenToLoading()
    {
        On(CmdConstant.LoginInitFinish, () => Player.Steps.Take(LoginStep.Consent));
        On(CmdConstant.FogSystemLoadEnd, () => Player.Steps.Take(LoginStep.Fog));
        On(CmdConstant.CastlePosInitFinish, () => Player.Steps.Take(LoginStep.CastlePlace));
        On(CmdConstant.CityInfoInitFinish, () => Player.Steps.Take(LoginStep.City));
        // The four notes above each take one step and build nothing themselves; PreLoad waits for
        // the whole of LoginSteps.BeforeCity.
        Player.Steps.Await(LoginSteps.BeforeCity, PreLoad);
        On(CmdConstant.NetWorkReconnecting, Clear);
        On(CmdConstant.ChangeRolePos, RefreshMyCityPos);
        // Puts the city at the castle at once, where ChangeRolePos lets it fly there.
        On(CmdConstant.ChangeRolePosGuide, m_relocation.PutCityBack);
        // This note and the next just set a mark that IsWaitingToLand reads. The mark of
        // RecoverHideCastle also keeps Fly from flying.
        On(CmdConstant.LoadFinishChangePos, m_relocation.OnMovedOffline);
        On(CmdConstant.RecoverHideCastle, m_relocation.OnCastleHidden);
        On(CmdConstant.ForceMoveCastle, CityRelocation.TellOfForcedMove);
    }

    private void ListenToBuildings()
    {
        On(CmdConstant.CityBuildinginfoChange, m_changes.OnChanged);
        On(CmdConstant.CityBuildingStart, m_changes.OnStart);
        On(CmdConstant.CityBuildingLevelUP, m_changes.OnLevelUp);
        On(CmdConstant.RemoveBuild, m_changes.OnRemoved);
        On(CmdConstant.ShowBuildAfterRemoveBuildFail, BuildingChanges.ShowAgain);
        On(CmdConstant.CityBuildingDone, m_changes.OnDone);
        On(
        [
            CmdConstant.CityBuildingBeginUpdate, CmdConstant.CityBuildingUpdateImmediately, CmdConstant.UpdateCurrency,
            CmdConstant.armyQueueChange, CmdConstant.technologyQueueChange, CmdConstant.treatmentChange,
        ], RefreshUpgradeBoard);
        On(CmdConstant.CityAgeChange, OnAgeChange);
        // OnAgeChange sends this note itself, so the cells are made anew as part of its first
        // step.
        On(CmdConstant.CityAgeChangeLevelUpEffect, m_models.MakeCells);
        On(CmdConstant.OnChapterDiaglogEnd, AgeShow.OnDialogEnd);
        On(CmdConstant.buildQueueChange, () =>
        {
            RefreshUpgradeBoard();
            CityPeople.Own?.WorkAssign(fromFireFighting: false);
        });
        // CityPeople.Own is read when the note arrives, not while listening is set up, since the
        // people come and go with the city.
        On(CmdConstant.ArmyTrainStart, building => CityPeople.Own?.BeginTraining(building));
        On(CmdConstant.ArmyTrainEnd, building => CityPeople.Own?.StopTraining(building));
    }

    private void ListenToHand()
    {
        HearTouch(CmdConstant.OnTouche3DBegin, m_touch.Begin);
        HearTouch(CmdConstant.OnTouche3DEnd, m_touch.End);
        On(CmdConstant.MapTouchOtherCity, m_touch.OnOtherCity);
        On(CmdConstant.ShowBuildingMenuOnly, building => ShowMenu(building));
        On(CmdConstant.ShowBuildingMenu, GoToMenu);
        On(CmdConstant.MoveCameraToBuilding, MoveCameraToBuilding);
        On(CmdConstant.ShowBuildingMenuAndMoveCameraToBuilding, MoveCameraToBuilding);
        On(CmdConstant.OnCloseBuildingHudMenu, m_placement.OnMenuClosed);
        On(CmdConstant.CreateTempBuild, m_placement.Begin);
        On(CmdConstant.CreateTempBuildYes, m_placement.Confirm);
        On(CmdConstant.CreateTempBuildNO, () => CreateTempBuildingNo(false));
        On(CmdConstant.CreateBuildingReply, m_placement.OnReply);
        On(CmdConstant.CreateRoadSuccess, m_placement.LayNextRoad);
    }

    private void ListenToView()
    {
        On(CmdConstant.EnterCity, () => m_sight.EnterCity(ZoomMilliseconds));
        On(CmdConstant.ExitCity, m_sight.ExitCity);
        // The cast lets two methods be joined into one delegate, which calls them in this order.
        On(CmdConstant.MapViewChange, (Action)RefreshUpgradeBoard + m_others.OnLevelChange);
        On(CmdConstant.EnterCityShow, castle =>
        {
            // The castle can be null; the country's music is then not checked, but the people
            // start all the same.
            if (castle != null)
                m_sounds.CheckShowCountryBgm(castle.playerRid);
            StartBuilder();
        });
        On(CmdConstant.ExitCityHide, () =>
        {
            m_sounds.StopAmbience();
            StopBuilder();
            ResetBuildMovePos(false);
        });
        On(CmdConstant.StopCityBGM, m_sounds.StopCountryBgm);
        On(CmdConstant.CityInViewPort, m_others.OnInView);
        On(CmdConstant.CityOutViewPort, (Action)m_sounds.StopAmbience + m_sounds.StopCountryBgm);
        On(CmdConstant.DayNightChange, CitySounds.OnDayNightChange);
    }

    private void ListenToOthers()
    {
        On(CmdConstant.AddOtherCity, OtherCities.OnAdded);
        On(CmdConstant.MapCreateOtherCity, m_others.Show);
        On(CmdConstant.MapUpdateOtherCity, m_others.Update);
        // Takes the rid directly and not through ForCity, so the removal is also passed on when no
        // record is found.
        On(CmdConstant.RemoveOtherCity, castle => OtherCities.RemoveCityObjData(castle.playerRid));
        On(CmdConstant.MapUpdateOtherCityGuild, castle => ForCity(castle.playerRid, City.SetColor));
        On<MsgGS2CLQueryKingdomPlayerCityInfoReply>(OtherCities.OnCityInfo);
        HearCity(CmdConstant.MoveOtherCity, OtherCities.OnMoved);
        HearCity(CmdConstant.OtherBuildingChange, m_others.CreateOtherCity);
        HearCity(CmdConstant.CityCitybuffChange, CityEffects.AddBuffEffect);
        HearCity(CmdConstant.CityWallDataChange, OtherCities.TakeBurnTimes);
        HearCity(CmdConstant.CityBeginBurnTimeChange, OtherCities.OnBurnTimeChange);
        On(CmdConstant.CityBattleStatusChange, CityFires.CheckCityWallSmoke);
    }

    private void OnAgeChange()
    {
        Notify(CmdConstant.CityAgeChangeLevelUpEffect);
        City.MyCityObjData?.SetAgeType(City.GetAgeType());
        // At the city's view level the flag is false and the effect plays now. At other levels it
        // stays true, marking a change that is still to be shown.
        City.AgeChange = View.GetViewLevel() != MapViewLevel.City;
        if (!City.AgeChange)
        {
            CloseWindows();
            AgeShow.AgeChangeEffect();
        }

        // Done in both cases, because the ground's size and scale follow the age and not the show.
        // A side of 20 where the largest is 40 gives a greatest scale of 0.5.
        if (CityRoot is { } root)
            CityRoots.Resize(root, City.GetAgeType());
    }

    private void HearCity(Note<long> name, Action<CityObjData> handler) => On(name, rid => ForCity(rid, handler));

    private void HearTouch(Note<Touche3DData> name, Action<Touche3DData> handler) => On(name, touch =>
    {
        // Tested at each touch, so touches made without a city or outside the map's normal state
        // reach no handler.
        if (CityRoot != null && Global<WorldMgrMediator>().IsWorldMapStateNormal())
            handler(touch);
    });
}
