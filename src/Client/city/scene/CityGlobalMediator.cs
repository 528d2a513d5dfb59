using Protomsg;

namespace Client;

/// <summary>
/// Puts the records of the cities into the scene, and lets the player work on his own. This file says what it hears; the rooms of the
/// city say what follows.
/// </summary>
public sealed partial class CityGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(CityGlobalMediator);

    private readonly CitySounds m_sounds = new();
    private readonly OtherCities m_others;

    public CityGlobalMediator() => (AgeShow, m_others) = (new AgeShow(this), new OtherCities(this));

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

    internal static WorldMainCamera WorldCamera => WorldMainCamera.Instance!;

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    private static CityRoadProxy Roads => Proxy<CityRoadProxy>();

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private static GlobalViewLevelMediator View => Global<GlobalViewLevelMediator>();

    public bool IsInAgeChangeProcess() => AgeShow.Stage != AgeChangeProcess.None;

    public override void Update()
    {
        if (Input.PointerReleased)
            AgeShow.ChangeAgeSkip();
        if (m_pressed && !Input.PointerHeld)
            EndLostTouch();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
        CoreUtils.inputManager?.RemoveTouch2DEvent(null, OnTouchMoved, OnTouchEnded);
        if (!CoreUtils.IsClearCore)
            ClearScene();
    }

    protected override void BindUIEvent()
    {
        WorldMainCamera.Instance?.AddViewChange(OnWorldViewChange);
        CoreUtils.inputManager.AddTouch2DEvent(null, OnTouchMoved, OnTouchEnded);
    }

    protected override void Listen()
    {
        ListenToLoading();
        ListenToBuildings();
        ListenToHand();
        ListenToView();
        ListenToOthers();
    }

    private static void Debug(string message)
    {
        if (DebugLogSetting.CityBuildingDebug)
            CoreUtils.logService.Info(message);
    }

    private void ListenToLoading()
    {
        On(CmdConstant.LoginInitFinish, () => PlayerProxy.LoginInitIsFinish = true);
        On(CmdConstant.FogSystemLoadEnd, () => PlayerProxy.IsFogSystemInited = true);
        On(CmdConstant.CastlePosInitFinish, () => PlayerProxy.IsCastlePosInitFinish = true);
        On(CmdConstant.CityInfoInitFinish, () => PlayerProxy.IsCityInfoInitFinish = true);
        On(
            [CmdConstant.LoginInitFinish, CmdConstant.FogSystemLoadEnd, CmdConstant.CastlePosInitFinish, CmdConstant.CityInfoInitFinish],
            PreLoad);
        On(CmdConstant.NetWorkReconnecting, Clear);
        On(CmdConstant.ChangeRolePos, RefreshMyCityPos);
        On(CmdConstant.ChangeRolePosGuide, PutCityBack);
        On(CmdConstant.LoadFinishChangePos, () => m_offlinePosChange = true);
        On(CmdConstant.RecoverHideCastle, () => m_roleRecoverHideCastle = true);
        On(CmdConstant.ForceMoveCastle, TellOfForcedMove);
    }

    private void ListenToBuildings()
    {
        Hear<List<CityBuildingInfo>>(CmdConstant.CityBuildinginfoChange, OnBuildingsChanged);
        Hear<long>(CmdConstant.CityBuildingStart, OnBuildingStart);
        Hear<long>(CmdConstant.CityBuildingLevelUP, OnLevelUp);
        Hear<CityBuildingInfo>(CmdConstant.RemoveBuild, OnRemoveBuild);
        Hear<long>(CmdConstant.ShowBuildAfterRemoveBuildFail, ShowAgain);
        On(CmdConstant.CityBuildingDone, OnBuildingsDone);
        On(
        [
            CmdConstant.CityBuildingBeginUpdate, CmdConstant.CityBuildingUpdateImmediately, CmdConstant.UpdateCurrency,
            CmdConstant.armyQueueChange, CmdConstant.technologyQueueChange, CmdConstant.treatmentChange,
        ], RefreshUpgradeBoard);
        On(CmdConstant.CityAgeChange, OnAgeChange);
        On(CmdConstant.CityAgeChangeLevelUpEffect, MakeCells);
        Hear<int>(CmdConstant.OnChapterDiaglogEnd, AgeShow.OnDialogEnd);
        ListenToPeople();
    }

    private void ListenToHand()
    {
        HearTouch(CmdConstant.OnTouche3DBegin, OnTouche3DBegin);
        HearTouch(CmdConstant.OnTouche3DEnd, OnTouche3DEnd);
        Hear<bool>(CmdConstant.MapTouchOtherCity, isTouched => m_isPvpTouchCity = isTouched);
        Hear<CityBuildingInfo>(CmdConstant.ShowBuildingMenuOnly, building => ShowMenu(building));
        Hear<CityBuildingInfo>(CmdConstant.ShowBuildingMenu, GoToMenu);
        Hear<CityBuildingInfo>(CmdConstant.MoveCameraToBuilding, MoveCameraToBuilding);
        Hear<CityBuildingInfo>(CmdConstant.ShowBuildingMenuAndMoveCameraToBuilding, MoveCameraToBuilding);
        OnRaw(CmdConstant.OnCloseBuildingHudMenu, OnMenuClosed);
        Hear<CityBuildingDefine>(CmdConstant.CreateTempBuild, CreateTempBuild);
        On(CmdConstant.CreateTempBuildYes, ConfirmTempBuild);
        On(CmdConstant.CreateTempBuildNO, () => CreateTempBuildingNo(false));
        On(CmdConstant.CreateBuildingReply, OnCreateReply);
        On(CmdConstant.CreateRoadSuccess, LayNextRoad);
    }

    private void ListenToView()
    {
        OnRaw(CmdConstant.EnterCity, order => EnterCity(order.TryGetBody<int>(out var milliseconds) ? milliseconds : ZoomMilliseconds));
        On(CmdConstant.ExitCity, ExitCity);
        On(CmdConstant.MapViewChange, OnViewLevelChange);
        OnRaw(CmdConstant.EnterCityShow, entry => OnEnterCityShow(entry.Body as CastleLandObjData));
        On(CmdConstant.ExitCityHide, OnExitCityHide);
        On(CmdConstant.StopCityBGM, m_sounds.StopCountryBgm);
        Hear<long>(CmdConstant.CityInViewPort, CityInViewPort);
        On(CmdConstant.CityOutViewPort, (Action)m_sounds.StopAmbience + m_sounds.StopCountryBgm);
        Hear<bool>(CmdConstant.DayNightChange, CitySounds.OnDayNightChange);
    }

    private void ListenToOthers()
    {
        Hear<CastleLandObjData>(CmdConstant.AddOtherCity, OnAddCity);
        Hear<CastleLandObjData>(CmdConstant.MapCreateOtherCity, m_others.Show);
        Hear<CastleLandObjData>(CmdConstant.MapUpdateOtherCity, m_others.Update);
        Hear<CastleLandObjData>(CmdConstant.RemoveOtherCity, castle => OtherCities.RemoveCityObjData(castle.playerRid));
        Hear<CastleLandObjData>(CmdConstant.MapUpdateOtherCityGuild, castle => ForCity(castle.playerRid, City.SetColor));
        Hear<List<MapObjectChangeData>>(CmdConstant.MapObjectChange, OtherCities.CityPosTimeChange);
        On<MsgGS2CLQueryKingdomPlayerCityInfoReply>(OtherCities.OnCityInfo);
        HearCity(CmdConstant.MoveOtherCity, OtherCities.OnMoved);
        HearCity(CmdConstant.OtherBuildingChange, m_others.CreateOtherCity);
        HearCity(CmdConstant.CityCitybuffChange, CityEffects.AddBuffEffect);
        HearCity(CmdConstant.CityWallDataChange, OtherCities.TakeBurnTimes);
        HearCity(CmdConstant.CityBeginBurnTimeChange, OnBurnTimeChange);
        Hear<long>(CmdConstant.CityBattleStatusChange, CityFires.CheckCityWallSmoke);
    }

    /// <summary>Passes over a notification that comes with another body, or none.</summary>
    private void Hear<TBody>(string name, Action<TBody> handler) => OnRaw(name, notification =>
    {
        if (notification.TryGetBody<TBody>(out var body))
            handler(body);
    });

    private void HearCity(string name, Action<CityObjData> handler) => Hear<long>(name, rid => ForCity(rid, handler));

    private static void ForCity(long rid, Action<CityObjData> action)
    {
        if (City.GetCityObjData(rid) is { } city)
            action(city);
    }

    private void HearTouch(string name, Action<Touche3DData> handler) => Hear<Touche3DData>(name, touch =>
    {
        if (CityBuildingContainer != null && Global<WorldMgrMediator>().IsWorldMapStateNormal())
            handler(touch);
    });
}
