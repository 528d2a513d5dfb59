using Protomsg;

namespace Client;

// Entering and leaving cities: the camera's flights, and what is shown at each height.
public sealed partial class CityGlobalMediator
{
    /// <summary>Up to this zoom the player's city has its wall and towers, and its buildings burn one by one.</summary>
    public const float HEIGHTWALL = 420;

    private const int ZoomMilliseconds = 300, MoveMilliseconds = 500;

    /// <summary>Whether the player's city and the others show their buildings; null before the first view.</summary>
    private (bool Own, bool Others)? m_shown;

    /// <summary>The camera is on its way into the player's city.</summary>
    private bool m_isEntering;

    private float m_lastUpdateDxf;

    internal static bool IsNear => Dxf <= HEIGHTWALL;

    /// <summary>Another's is a miniature as soon as the view has left it.</summary>
    private static bool AreOthersNear => Dxf <= GlobalViewLevelMediator.CityBoundDxf;

    private static float Dxf => WorldCamera.getCurrentCameraDxf();

    /// <summary>Whether the player may drag, zoom and tap the world.</summary>
    internal static void AllowCamera(bool isAllowed)
    {
        if (WorldMainCamera.Instance is { } camera)
            camera.canDrag = camera.canZoom = camera.canClick = isAllowed;
    }

    /// <summary>Whether a city has its wall and towers at this zoom, and burns building by building.</summary>
    internal static bool IsNearTo(CityObjData city) => city.rid == Player.Rid ? IsNear : AreOthersNear;

    internal static void Zoom(string preset, float milliseconds, Action? done = null) =>
        WorldCamera.SetCameraDxf(WorldCamera.getCameraDxf(preset), milliseconds, done);

    internal static void CloseWindows()
    {
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowMenuLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
    }

    /// <summary>Another player's city shows what the zoom asks for, and can be heard.</summary>
    internal void UpdateCityView(CityObjData city)
    {
        CityRoots.ForceUpdateScaleS(city.go);
        CityRoots.ShowWalls(city, IsNearTo(city));
        CityFires.SetCityFireState(city);
        ShowPeopleOf(city, View.IsInCity());
        m_sounds.CheckShowCountryBgm(city.rid);
    }

    private static void LookAt(Vector2 place, float milliseconds, Action? done = null) =>
        WorldCamera.ViewTerrainPos(place.X, place.Y, milliseconds, done);

    private void EnterCity(int milliseconds)
    {
        var isAway = Vector2.Distance(WorldCamera.GetViewCenter(), City.RolePos) > 1;
        Debug("迷雾开始拉近镜头");
        m_isEntering = true;
        AllowCamera(false);
        AudioManager.Instance.PlaySound(AudioEvent.Maininterface_MainCityInOut);
        LookAt(City.RolePos, MoveMilliseconds, () =>
        {
            if (isAway)
                AudioManager.Instance.PlaySound(AudioEvent.Maininterface_ZoomMaxMin);
            Zoom("city_default", milliseconds, Arrive);
        });

        void Arrive()
        {
            m_isEntering = false;
            AllowCamera(true);
            WorldCamera.canZoom = !GuideProxy.IsGuideing;
            if (CityBuildingContainer == null)
                return;

            AgeShow.CheckedAgeChange();
            RefreshUpgradeBoard();
        }
    }

    private void ExitCity()
    {
        LookAt(City.RolePos, MoveMilliseconds);
        Zoom("map_tactical", ZoomMilliseconds);
        AudioManager.Instance.PlaySound(AudioEvent.Maininterface_MainCityInOut);
        ShowBuildMenu(false);
    }

    private void OnWorldViewChange(float x, float y, float dxf) => UpdateCityWallState();

    private void UpdateCityWallState()
    {
        if (CityBuildingContainer == null)
            return;

        OnUpdateCityState();
        if (City.AgeChange && IsSettled && !m_isEntering && View.IsPlayerCityInView())
            AgeShow.CheckedAgeChange();

        // A building that was selected from the map stays so while the camera comes down to it.
        if (m_selected != null && !View.IsMenuOrinfo() && Dxf > m_lastUpdateDxf)
            ResetBuildMovePos(false);
        m_lastUpdateDxf = Dxf;
    }

    private void OnUpdateCityState()
    {
        // At every view, because the thinning of a city switches walls too.
        CityRoots.ShowWalls(City.MyCityObjData, IsNear);
        foreach (var rid in View.m_isViewCityIDTactical)
            CityRoots.ShowWalls(City.GetCityObjData(rid), rid == Player.Rid ? IsNear : AreOthersNear);
        if (m_shown == (IsNear, AreOthersNear))
            return;

        m_shown = (IsNear, AreOthersNear);
        ShowGround(IsNear);
        foreach (var city in City.OtherCityDic.Values.Where(city => city.rid != Player.Rid || PlayerProxy.LoadCityFinished).ToList())
            CityFires.SetCityFireState(city, show: !IsNearTo(city));
    }

    private void ShowGround(bool isNear) => m_buildGroundHelper.OrNull()?.BuildingGroundChange(
        isNear ? TownCenterGroundPlane.TownCenterStatus.INCITY : TownCenterGroundPlane.TownCenterStatus.INMAP);

    private void OnViewLevelChange()
    {
        RefreshUpgradeBoard();
        if (View.GetViewLevel() != MapViewLevel.City)
            return;

        foreach (var rid in View.m_isViewCityID.ToList())
            CityInViewPort(rid);
    }

    private void OnEnterCityShow(CastleLandObjData? castle)
    {
        if (castle != null)
            m_sounds.CheckShowCountryBgm(castle.playerRid);
        StartBuilder();
    }

    private void OnExitCityHide()
    {
        m_sounds.StopAmbience();
        StopBuilder();
        ResetBuildMovePos(false);
    }

    private void CityInViewPort(long rid)
    {
        m_sounds.CheckShowCountryBgm(rid);
        if (rid == Player.Rid || !View.IsCityInViewPortCity(rid))
            return;

        if (City.GetCityObjData(rid) is { } city)
        {
            if (city.go != null)
                UpdateCityView(city);
            if (!city.NeedRefresh())
                return;

            city.SetIsGetDetailInfo();
        }

        Send(new MsgCL2GSQueryKingdomPlayerCityInfoRequest { PlayerId = (ulong)rid });
    }

    private static void OnAddCity(CastleLandObjData castle)
    {
        City.AddCityObjData(castle);

        // The player's own city may stand before the map tells of it.
        if (City.GetCityObjData(castle.playerRid) is not { go: { } root } city)
            return;

        city.SetSceneObject(root);
        CityEffects.AddBuffEffect(city);
    }

    private void OnBurnTimeChange(CityObjData city)
    {
        if (city.rid != Player.Rid && city.go != null)
        {
            CityFires.FireOtherCityBuilding(city);
            city.CreateRunCitizen();
        }

        if (city.rid != Player.Rid || PlayerProxy.LoadCityFinished)
            CityFires.SetCityFireState(city);
    }
}
