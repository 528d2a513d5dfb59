/*
 * Follows the camera and keeps the state that other map code asks for: the view level, the zoom
 * and whether the view is in a city. The camera calls OnWorldViewChange, which updates that state,
 * reports a crossed city bound or a new level, and feeds the province names and the camera's
 * floor. CitiesInView tracks the cities, MapObjectRefresh is advanced from LateUpdate, and
 * WorldRoots supplies the scene roots. InitData must have read the zoom thresholds before levels
 * are calculated, and Reset clears views on a reload, reconnect or removal.
 */
using Protomsg;
using static Client.MapViewLevel;

namespace Client;

/// <summary>Turns the camera's zoom into the view level that the map's features share, and announces what follows from it.</summary>
public sealed class GlobalViewLevelMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalViewLevelMediator);

    /// <summary>Up to this zoom the view is inside a city.</summary>
    public const float CityBoundDxf = 250;

    private const float FarWaterDxf = 3000;

    /// <summary>
    /// Indexed by the detail level of the camera, from 0 to 5; a level outside this range would
    /// throw, so a new camera level needs an entry. Levels 2 and 3 share Strategic, which
    /// CalcMapViewLevel splits by zoom.
    /// </summary>
    private static readonly MapViewLevel[] s_cameraLevelToMapView = [City, Tactical, Strategic, Strategic, Nationwide, Nationwide];
    private static readonly ShaderProperty s_waterLodLerp = "_WaterLodLerp";

    private readonly ProvinceNames m_provinces = new();
    private readonly WorldRoots m_roots = new();
    private readonly CitiesInView m_cities;
    private readonly MapObjectRefresh m_objects;
    private MapViewLevel m_viewLevel = Continental, m_preViewLevel = None;
    private LodMenuToggle m_curToggleType = LodMenuToggle.Alliance;
    /// <summary>
    /// m_viewDxf holds the zoom of the last camera change that was followed, so it can lag behind
    /// the camera after SetCanActive(false); the others are presets read in InitData.
    /// </summary>
    private float m_viewDxf, m_minDxf, m_cityBoundPresetDxf, m_showCityInnerViewDxf;
    private bool m_canActive = true, m_isInCity, m_isStopCityBGM;

    /// <summary>
    /// Both helpers need this instance, which a field initializer cannot pass, and m_objects needs
    /// m_cities to be there first.
    /// </summary>
    public GlobalViewLevelMediator()
    {
        m_cities = new CitiesInView(this);
        m_objects = new MapObjectRefresh(this, m_cities);
    }

    public float TacticsToStrategy_Dxf_1 { get; private set; }

    public float TacticsToStrategy_Dxf_2 { get; private set; }

    /// <summary>The far view's filter for alliances is on.</summary>
    public bool isShowTerritory { get; private set; } = true;

    /// <summary>The owners of the cities in view: at the level of the city, at that or the tactical one, and from inside.</summary>
    public HashSet<long> m_isViewCityID => m_cities.Near;

    /// <inheritdoc cref="m_isViewCityID"/>
    public HashSet<long> m_isViewCityIDTactical => m_cities.Tactical;

    /// <inheritdoc cref="m_isViewCityID"/>
    public HashSet<long> m_isViewCityIDDefaultView => m_cities.Inside;

    /// <summary>The zoom at which a city that is looked into counts as visited.</summary>
    internal bool IsNearEnoughToEnter => m_viewDxf <= m_showCityInnerViewDxf;

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    public MapViewLevel GetViewLevel() => m_viewLevel;

    public MapViewLevel GetPreMapViewLevel() => m_preViewLevel;

    public bool IsStrategic() => m_viewLevel > TacticsToStrategy_2;

    /// <summary>
    /// Follows the camera's LOD distance, while IsMenuOrinfo compares the zoom with the same bound.
    /// </summary>
    public bool IsInCity() => m_isInCity;

    public bool IsMenuOrinfo() => m_viewDxf <= CityBoundDxf;

    public LodMenuToggle GetCurToggleType() => m_curToggleType;

    /// <inheritdoc cref="ProvinceNames.KeepClear"/>
    internal void KeepProvinceNamesClear(List<Rect> controls, List<Rect> found, in HudProjection projection) =>
        m_provinces.KeepClear(controls, found, projection);

    /// <summary>While false, the camera's moves are not followed.</summary>
    public void SetCanActive(bool canActive) => m_canActive = canActive;

    /// <summary>
    /// The arms are tried in order. With thresholds of, say, 1000 and 2000 and a camera level that
    /// maps to Strategic, a zoom of 900 gives TacticsToStrategy_1, 1500 gives TacticsToStrategy_2,
    /// and 2500 stays Strategic.
    /// </summary>
    public MapViewLevel CalcMapViewLevel(float dxf) =>
        s_cameraLevelToMapView[LevelDetailCamera.instance!.GetLodLevelByDxf(dxf)] switch
        {
            Strategic when dxf <= TacticsToStrategy_Dxf_1 => TacticsToStrategy_1,
            Strategic when dxf <= TacticsToStrategy_Dxf_2 => TacticsToStrategy_2,
            var level => level,
        };

    /// <summary>
    /// Both transition levels come before Strategic in the enum, so they count as Tactical here.
    /// </summary>
    public ServerMapViewLevel CalcServerViewLevel(float dxf) =>
        CalcMapViewLevel(dxf) >= Strategic ? ServerMapViewLevel.Strategic : ServerMapViewLevel.Tactical;

    public void OnWorldViewChange(float x, float z, float dxf)
    {
        if (!m_canActive)
            return;

        // Stored before anything is announced, because a listener to the notices below can ask for
        // the zoom.
        m_viewDxf = dxf;
        var lodDistance = Common.GetLodDistance();
        // The water blends from 0 at the city bound to 1 at 3000; a distance of 1625 gives 0.5.
        ShaderGlobals.Values.SetFloat(s_waterLodLerp, Math.Clamp((lodDistance - CityBoundDxf) / (FarWaterDxf - CityBoundDxf), 0, 1));
        // The comparison binds tighter than the inequality, so this asks whether the flag
        // disagrees with the present distance, and a crossing is reported once.
        if (m_isInCity != lodDistance <= CityBoundDxf)
            CrossCityBound();
        // The flag is set within the condition, so the notice goes out once when the distance is
        // reached; CrossCityBound clears it when the view enters a city.
        if (!m_isStopCityBGM && (m_isStopCityBGM = lodDistance >= Data.Config.cancel_play_otherPlayers_BGM))
            Notify(CmdConstant.StopCityBGM);
        if (!World.IsAutoMoving())
            m_provinces.Announce(x, z, dxf);
        if (CalcMapViewLevel(dxf) is var level && level != m_viewLevel)
            ChangeLevel(level, x, z);
        CameraFloor.Follow(new Vector2(x, z), m_minDxf);
        if (PlayerProxy.LoadCityFinished)
            AudioManager.Instance.SetMapZoomRTPC(World.getCurrentCameraDxf());
    }

    public void UpdateMapProvinceName() => m_provinces.ShowLabels(m_viewLevel == Nationwide, GetLodRoot());

    /// <summary>The point is on screen and free of fog.</summary>
    public bool IsLodVisable(float x, float y) => IsOnScreen(x, y) && FindMediator<FogSystemMediator>()?.HasFogAtWorldPos(x, y) == false;

    public bool IsLodVisable(LandObjDataBase data) => data.gameobject.OrNull()?.Position is { } place
        ? IsLodVisable((int)place.X, (int)place.Z)
        : IsLodVisable(data.objectPos.X, data.objectPos.Y);

    public bool IsCityInViewPort(float x, float y, string name = "") => m_viewLevel == City && IsOnScreen(x, y);

    public bool IsCityInViewPortTactical(float x, float y, string name = "") => m_viewLevel <= Tactical && IsOnScreen(x, y);

    public bool IsCityInView(long rid) => m_isViewCityID.Contains(rid) && m_viewDxf <= CityBoundDxf;

    public bool IsCityInViewPortCity(long rid) => m_isViewCityID.Contains(rid) && m_viewLevel < Tactical;

    /// <summary>Some of the player's city is on screen, from near.</summary>
    public bool IsPlayerCityInView()
    {
        if (m_viewDxf > m_cityBoundPresetDxf)
            return false;

        var (city, dxf) = (Proxy<CityBuildingProxy>(), World.getCurrentCameraDxf());
        var growth = city.GetCityAgeSize() / (float)city.GetCityAgeSize(1);
        var aspect = Math.Max(World.m_Camera.Aspect, World.m_Camera.LeastAspect);
        // Fits a border to aspect and zoom, then grows it with the city. With an aspect of 1.5 and
        // a dxf of 100 it is about 1.07, and a city twice its first size gets 2.15.
        var border = (aspect * -0.511175f) + 0.8935f + (2.889e-5f * dxf * dxf) - (0.014f * dxf) + 2.058f;
        return IsOnScreen(city.RolePos.X, city.RolePos.Y, border * growth);
    }

    /// <summary>The view is inside the player's city.</summary>
    public bool IsInSide() => IsInSide(Proxy<CityBuildingProxy>().RolePos.X, Proxy<CityBuildingProxy>().RolePos.Y);

    /// <summary>
    /// The border grows as the camera comes down: 0 at the preset bound, 0.3 at half and 0.9 at a
    /// quarter of it.
    /// </summary>
    public bool IsInSide(float x, float y) => World.getCurrentCameraDxf() is var dxf && dxf < CityBoundDxf && dxf <= m_cityBoundPresetDxf
        && IsOnScreen(x, y, (m_cityBoundPresetDxf / dxf * 0.3f) - 0.3f);

    public void RefreshCityObj(LandObjDataBase data) => m_cities.Refresh(data);

    public void RemoveViewCity(LandObjDataBase data) => m_cities.LeaveNear(data);

    public void RemoveViewCityTactical(LandObjDataBase data) => m_cities.LeaveTactical(data);

    public void RemoveViewCityDefault(LandObjDataBase data) => m_cities.LeaveInside(data);

    public SceneObject? GetLodRoot() => m_roots.Far;

    public SceneObject? GetHudRoot() => m_roots.Hud;

    public SceneObject? GetFightHudRoot() => m_roots.Fights;

    public SceneObject? GetWorldBarbarianHudRoot() => m_roots.Barbarians;

    public SceneObject? GetWorldTroopHudRoot() => m_roots.Troops;

    /// <summary>From afar the leader of the player's alliance stands out.</summary>
    public Color GetCityColor(long cityRid, long guildId) =>
        cityRid == Proxy<PlayerProxy>().Rid ? RS.green
        : !IsOwnAlliance(guildId) ? RS.white
        : m_viewLevel > Tactical && cityRid == Proxy<AllianceProxy>().GetGuildMasterId() ? RS.purple
        : RS.blue;

    public Color GetCheckPointColor(long guildId) => ByHolder(guildId, RS.blue, RS.red, RS.white);

    public Color GetHolyLandColor(long guildId) => ByHolder(guildId, RS.blue, RS.red, RS.yellow);

    /// <summary>The beacon over a holy land; empty from near.</summary>
    public string GetHolyLandEffect(long guildId) => m_viewLevel switch
    {
        TacticsToStrategy_2 => ByHolder(guildId, RS.MyHolylandEffect2, RS.OtherHolylandEffect2, RS.normalHolylandEffect2),
        >= Strategic => ByHolder(guildId, RS.MyHolylandEffect1, RS.OtherHolylandEffect1, RS.normalHolylandEffect1),
        _ => "",
    };

    /// <summary>From now on the object is refreshed in its turn, for as long as it exists.</summary>
    public void AddToCheckList(long objectId) => m_objects.Add(objectId);

    public void DoRefreshMapObjAndHud(LandObjDataBase? data)
    {
        if (data == null)
            return;

        RefreshCityObj(data);
        Proxy<TinyHudProxy>().DoRefreshMapObjAndHud(data);
    }

    public void RemoveMapObjLodAndHud(long objectId) => Proxy<TinyHudProxy>().AddIdChangePlayerTroop(objectId);

    public override void LateUpdate() => m_objects.Advance();

    public override void OnRemove()
    {
        base.OnRemove();
        Reset();
        // Reset does not touch this set or the next; on a reconnect LeaveForeignCities still needs
        // the owners inside. Here both are emptied without a notice.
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
        // Set directly, without ChangeLevel, so no MapViewChange goes out for the first level. It
        // needs both thresholds read above.
        m_viewLevel = CalcMapViewLevel(World.getCurrentCameraDxf());
        FindProxy<RssProxy>()?.IsSeenFromAfar = IsStrategic();
    }

    protected override void BindUIEvent() => World.AddViewChange(OnWorldViewChange);

    protected override void Listen()
    {
        OnRaw(CmdConstant.OnLodMenuChange, note => OnLodMenuChange(note.BodyAs<LodMenuToggle>(), note.Type == bool.TrueString));
        On([CmdConstant.ReloadGame, CmdConstant.NetWorkReconnecting], Reset);
        // Works on the set that Reset leaves untouched, so the leave notices do not depend on
        // which of the two handlers runs first.
        On(CmdConstant.NetWorkReconnecting, m_cities.LeaveForeignCities);
        On(CmdConstant.MoveOtherCity, m_cities.RiseFrom);

        // The labels that a reconnect has taken away come back with the map.
        On<MsgGS2CLMapDataNotice>(_ => UpdateMapProvinceName());

        On(CmdConstant.LandObjHUDUpdate, m_objects.OnHudUpdate);
        On(CmdConstant.LandObjRemove, m_objects.OnRemoved);
        On(CmdConstant.ArmyDataLodPopAdd, MapObjectRefresh.OnMarch);
        On(CmdConstant.ArmyDataLodPopUpdate, MapObjectRefresh.OnMarch);
        On(CmdConstant.ArmyDataLodPopRemove, () => Proxy<TinyHudProxy>().DeleteIdChangePlayerTroop());
    }

    private static bool IsOnScreen(float x, float y, float border = 0) => Common.IsInViewPort2D(World.m_Camera, x, y, border);

    private static bool IsOwnAlliance(long guildId) => guildId != 0 && guildId == Proxy<AllianceProxy>().GetGuildId();

    private static T ByHolder<T>(long guildId, T own, T other, T nobody) => IsOwnAlliance(guildId) ? own : guildId == 0 ? nobody : other;

    private void CrossCityBound()
    {
        m_isInCity = !m_isInCity;
        Log.Info($"{(m_isInCity ? "进城" : "出城")}{CityBoundDxf}");
        // Entering clears the flag, so the stop notice can go out again on the next way up;
        // leaving keeps it as it is.
        m_isStopCityBGM &= !m_isInCity;
        // Find gives null when no castle passes IsEntered, so listeners to EnterCityShow must
        // expect a missing city.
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
        // Read before the assignment below, as IsStrategic looks at m_viewLevel.
        var wasStrategic = IsStrategic();
        (m_preViewLevel, m_viewLevel) = (m_viewLevel, level);
        // A step to or from City skips this; a step from Tactical to Strategic hides the
        // territories if the alliance filter is off.
        if (m_preViewLevel >= Tactical && level >= Tactical)
            CheckTerritoryStrategicCanShow();

        var lod = Common.GetLodDistance();
        Proxy<RssProxy>().IsSeenFromAfar = IsStrategic();
        // Steps within one side, such as Tactical to TacticsToStrategy_2, send no map move.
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
        // Sent after both level fields are set, so a listener can read the new level and the one
        // before it.
        Notify(CmdConstant.MapViewChange, level);
        UpdateMapProvinceName();
    }

    private void OnLodMenuChange(LodMenuToggle toggle, bool isOn)
    {
        if (m_viewLevel > Tactical)
            Afterglow.LeaveWorld(World.m_Camera);
        if (toggle == LodMenuToggle.Alliance)
        {
            isShowTerritory = isOn;
            CheckTerritoryStrategicCanShow();
        }

        // Switching off a toggle that is not the current one changes nothing here. If a new toggle
        // comes on before the old one goes off, the new one stays; the current one going off
        // leaves None.
        if (isOn || toggle == m_curToggleType)
            m_curToggleType = isOn ? toggle : LodMenuToggle.None;
    }

    /// <summary>Shows or hides the territories.</summary>
    private void CheckTerritoryStrategicCanShow() =>
        DomainMgr.SetTerritoryShow_S(!m_isInCity && (m_viewLevel <= Tactical || isShowTerritory));

    /// <summary>
    /// The label proxy and the camera are both allowed to be missing here. The extra height that
    /// CameraFloor has set goes back to 0.
    /// </summary>
    private void Reset()
    {
        FindProxy<TinyHudProxy>()?.ClearAllView();
        m_isViewCityID.Clear();
        m_provinces.ShowLabels(false, null);
        WorldMainCamera.Instance?.setAdditionHeightForMinDxf(0);
    }
}
