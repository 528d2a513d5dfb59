using Protomsg;
using static Client.MapViewLevel;

namespace Client;

/// <summary>Turns the camera's zoom into the view level that the map's features share, and announces what follows from it.</summary>
public sealed partial class GlobalViewLevelMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalViewLevelMediator);

    /// <summary>Up to this zoom the view is inside a city.</summary>
    public const float CityBoundDxf = 250;

    /// <summary>Within the first distance of a city the camera may come nearest; from there its limit rises by the slope.</summary>
    private const float StartDistance = 3, EndDistance = 8, Slope = (CityBoundDxf / EndDistance) - StartDistance;

    private const float NoCityNear = 100, FarWaterDxf = 3000;

    private static readonly MapViewLevel[] s_cameraLevelToMapView = [City, Tactical, Strategic, Strategic, Nationwide, Nationwide];
    private static readonly ShaderProperty s_waterLodLerp = "_WaterLodLerp";

    private readonly ProvinceNames m_provinces = new();
    private MapViewLevel m_viewLevel = Continental, m_preViewLevel = None;
    private LodMenuToggle m_curToggleType = LodMenuToggle.Alliance;
    private float m_viewDxf, m_minDxf, m_cityBoundPresetDxf, m_showCityInnerViewDxf;
    private bool m_canActive = true, m_isInCity, m_isStopCityBGM;

    public float TacticsToStrategy_Dxf_1 { get; private set; }

    public float TacticsToStrategy_Dxf_2 { get; private set; }

    /// <summary>The far view's filter for alliances is on.</summary>
    public bool isShowTerritory { get; private set; } = true;

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    public MapViewLevel GetViewLevel() => m_viewLevel;

    public MapViewLevel GetPreMapViewLevel() => m_preViewLevel;

    public bool IsStrategic() => m_viewLevel > TacticsToStrategy_2;

    public bool IsInCity() => m_isInCity;

    public bool IsMenuOrinfo() => m_viewDxf <= CityBoundDxf;

    public LodMenuToggle GetCurToggleType() => m_curToggleType;

    /// <inheritdoc cref="ProvinceNames.KeepClear"/>
    internal void KeepProvinceNamesClear(List<Rect> controls, List<Rect> found, in HudProjection projection) =>
        m_provinces.KeepClear(controls, found, projection);

    /// <summary>While false, the camera's moves are not followed.</summary>
    public void SetCanActive(bool canActive) => m_canActive = canActive;

    public MapViewLevel CalcMapViewLevel(float dxf) =>
        s_cameraLevelToMapView[LevelDetailCamera.instance!.GetLodLevelByDxf(dxf)] switch
        {
            Strategic when dxf <= TacticsToStrategy_Dxf_1 => TacticsToStrategy_1,
            Strategic when dxf <= TacticsToStrategy_Dxf_2 => TacticsToStrategy_2,
            var level => level,
        };

    public ServerMapViewLevel CalcServerViewLevel(float dxf) =>
        CalcMapViewLevel(dxf) >= Strategic ? ServerMapViewLevel.Strategic : ServerMapViewLevel.Tactical;

    public void OnWorldViewChange(float x, float z, float dxf)
    {
        if (!m_canActive)
            return;

        m_viewDxf = dxf;
        var lodDistance = Common.GetLodDistance();
        ShaderGlobals.Values.SetFloat(s_waterLodLerp, Math.Clamp((lodDistance - CityBoundDxf) / (FarWaterDxf - CityBoundDxf), 0, 1));
        if (m_isInCity != lodDistance <= CityBoundDxf)
            CrossCityBound();
        if (!m_isStopCityBGM && (m_isStopCityBGM = lodDistance >= Data.Config.cancel_play_otherPlayers_BGM))
            Notify(CmdConstant.StopCityBGM);
        if (!World.IsAutoMoving())
            m_provinces.Announce(x, z, dxf);
        if (CalcMapViewLevel(dxf) is var level && level != m_viewLevel)
            ChangeLevel(level, x, z);
        ControlCameraHgeight(new Vector2(x, z));
        if (PlayerProxy.LoadCityFinished)
            AudioManager.Instance.SetMapZoomRTPC(World.getCurrentCameraDxf());
    }

    public void UpdateMapProvinceName() => m_provinces.ShowLabels(m_viewLevel == Nationwide, GetLodRoot());

    public override void OnRemove()
    {
        base.OnRemove();
        Reset();
        m_isViewCityIDTactical.Clear();
        m_isViewCityIDDefaultView.Clear();
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
    }

    protected override void InitData()
    {
        World.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        TacticsToStrategy_Dxf_1 = World.getCameraDxf("TacticsToStrategy1");
        TacticsToStrategy_Dxf_2 = World.getCameraDxf("TacticsToStrategy2");
        (m_minDxf, m_cityBoundPresetDxf) = (World.getCameraDxf("min"), World.getCameraDxf("city_bound"));
        m_showCityInnerViewDxf = World.getCameraDxf("city_age");
        m_provinces.TipRange = (m_cityBoundPresetDxf, World.getCameraDxf("dispatch"));
        m_viewLevel = CalcMapViewLevel(World.getCurrentCameraDxf());
        FindProxy<RssProxy>()?.IsSeenFromAfar = IsStrategic();
    }

    protected override void BindUIEvent() => World.AddViewChange(OnWorldViewChange);

    protected override void Listen()
    {
        OnRaw(CmdConstant.OnLodMenuChange, note => OnLodMenuChange(note.BodyAs<LodMenuToggle>(), note.Type == bool.TrueString));
        On([CmdConstant.ReloadGame, CmdConstant.NetWorkReconnecting], Reset);
        On(CmdConstant.NetWorkReconnecting, LeaveForeignCities);

        // The labels that a reconnect has taken away come back with the map.
        On<MsgGS2CLMapDataNotice>(_ => UpdateMapProvinceName());
        ListenToObjects();
    }

    private void CrossCityBound()
    {
        m_isInCity = !m_isInCity;
        Log.Info($"{(m_isInCity ? "进城" : "出城")}{CityBoundDxf}");
        m_isStopCityBGM &= !m_isInCity;
        if (m_isInCity)
            Notify(CmdConstant.EnterCityShow, Proxy<LandObjNodeProxy>().GetLandObjDatas<CastleLandObjData>().Find(IsEntered));
        else
            Notify(CmdConstant.ExitCityHide);
        CheckTerritoryStrategicCanShow();

        bool IsEntered(CastleLandObjData city) =>
            IsLodVisable(city.objectPos.X, city.objectPos.Y) && IsCityInViewPort(city.objectPos.X, city.objectPos.Y, city.playerName);
    }

    private void ChangeLevel(MapViewLevel level, float x, float z)
    {
        var wasStrategic = IsStrategic();
        (m_preViewLevel, m_viewLevel) = (m_viewLevel, level);
        if (m_preViewLevel >= Tactical && level >= Tactical)
            CheckTerritoryStrategicCanShow();

        var lod = Common.GetLodDistance();
        Proxy<RssProxy>().IsSeenFromAfar = IsStrategic();
        if (wasStrategic != IsStrategic())
        {
            Log.Info($"{(wasStrategic ? "StrategicViewToTactical 5-2  8000-3000 " : "TacticalViewToStrategic  2-5  3000-8000 ")}{lod}");
            Proxy<RssProxy>().SendMapMove((long)x, (long)z);
        }

        if (level == TacticsToStrategy_1)
            Log.Info($"EnterTacticalToStrategic_L1  4501-4500 {lod}");
        else if (m_preViewLevel == TacticsToStrategy_1)
            Log.Info($"LeaveTacticalToStrategic_L1  4500-4501 {lod}");
        Log.Info($"{m_preViewLevel}镜头等级切换 =>{level}  lod:{lod} lv:{LevelDetailCamera.instance!.GetCurrentLodLevel()}");
        Notify(CmdConstant.MapViewChange, level);
        UpdateMapProvinceName();
    }

    /// <summary>Only over a city can the camera come nearer than the city's bound.</summary>
    private void ControlCameraHgeight(Vector2 centre)
    {
        if (GuideProxy.IsGuideing || !PlayerProxy.LoginInitIsFinish || Common.GetLodDistance() >= CityBoundDxf)
            return;

        // The player's own counts also while it is put up again after a lost link.
        var nearest = Math.Min(NoCityNear, Vector2.Distance(Proxy<CityBuildingProxy>().RolePos, centre));
        foreach (var city in Proxy<CityBuildingProxy>().GetOtherCityObjData().Values)
        {
            if (city.go.Exists())
                nearest = Math.Min(nearest, Vector2.Distance(city.pos, centre));
        }

        World.setAdditionHeightForMinDxf(Math.Max(0, Math.Min(CityBoundDxf - m_minDxf, Slope * (nearest - StartDistance))));
    }

    private void OnLodMenuChange(LodMenuToggle toggle, bool isOn)
    {
        if (toggle == LodMenuToggle.Alliance)
        {
            isShowTerritory = isOn;
            CheckTerritoryStrategicCanShow();
        }

        if (isOn || toggle == m_curToggleType)
            m_curToggleType = isOn ? toggle : LodMenuToggle.None;
    }

    /// <summary>Shows or hides the territories.</summary>
    private void CheckTerritoryStrategicCanShow() =>
        DomainMgr.SetTerritoryShow_S(!m_isInCity && (m_viewLevel <= Tactical || isShowTerritory));

    private void Reset()
    {
        FindProxy<TinyHudProxy>()?.ClearAllView();
        m_isViewCityID.Clear();
        m_provinces.ShowLabels(false, null);
        WorldMainCamera.Instance?.setAdditionHeightForMinDxf(0);
    }
}
