namespace Client;

/// <summary>
/// What some steps have to do before their target can be found, or while they wait: turn the camera to a building, open its menu, follow
/// the scout into the fog.
/// </summary>
internal sealed class GuideErrands
{
    private const float TravelMilliseconds = 500;
    private const float ZoomMargin = 0.1f;

    private Errand m_errand;
    private GuideDefine? m_step;
    private Timer? m_toScoutHighViewDelay;

    private enum Errand
    {
        None,

        /// <summary>Has a building, or the city, in view.</summary>
        Look,
        Looking,
        OpenMenu,
        AwaitScout,
        FollowScout,
        WatchFog,
    }

    /// <summary>While it is, the step's target is not looked for.</summary>
    public bool IsBusy => m_errand != Errand.None;

    /// <summary>The camera has been sent to the scout.</summary>
    public bool HasShownScout => m_errand >= Errand.FollowScout;

    private static CityBuildingProxy Town => Proxy<CityBuildingProxy>();

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    /// <summary>News of the building, as after a lost link, have closed the menu in which the step's target is.</summary>
    public static bool HasLostMenu(GuideDefine step) => NeedsMenu(step) && !Global<GlobalCityMenuHudMediator>().IsOpen;

    /// <summary>The camera stays where the fog has lifted, and does not follow the scout home.</summary>
    public void Stop()
    {
        if (HasShownScout)
            Notify(CmdConstant.CancelCameraFollow);

        m_toScoutHighViewDelay?.Cancel();
        (m_errand, m_step, m_toScoutHighViewDelay) = (Errand.None, null, null);
    }

    public void Begin(GuideDefine step)
    {
        Stop();
        m_step = step;
        m_errand = step.ID switch
        {
            1106 => Errand.AwaitScout,
            302 or 403 or 502 or 905 or 1102 => Errand.Look,
            _ when (EnumFindWay)step.findWay == EnumFindWay.Building => Errand.Look,
            _ => Errand.None,
        };
    }

    /// <summary>Asked in every frame.</summary>
    public void Process(GuideDefine step)
    {
        switch (m_errand)
        {
            case Errand.Look:
                Look(step);
                break;
            case Errand.OpenMenu when BuildingOf(step) is { } building && Town.GetBuildObjByID(building.buildingIndex) != null:
                m_errand = Errand.None;
                Notify(CmdConstant.ShowBuildingMenu, building);
                break;
            case Errand.AwaitScout:
                FindScout();
                break;
        }
    }

    private static bool NeedsMenu(GuideDefine step) => step.ID is 502 or 905 or 1102;

    private static EnumCityBuildingType TypeOf(GuideDefine step) => step.ID switch
    {
        302 => EnumCityBuildingType.CityWall,
        502 => EnumCityBuildingType.Tavern,
        905 => EnumCityBuildingType.TownCenter,
        1102 => EnumCityBuildingType.ScoutCamp,
        _ => (EnumCityBuildingType)step.guideNodeType,
    };

    private static CityBuildingInfo? BuildingOf(GuideDefine step) => Town.GetBuildingInfoByType(TypeOf(step));

    /// <summary>A new building's place is known before its model stands.</summary>
    private void Look(GuideDefine step)
    {
        if (Camera.IsAutoMoving())
            return;

        var place = step.ID == 403 ? Town.RolePos : PlaceOf(step);
        if (place is not { } target)
            return;

        m_errand = Errand.Looking;
        if (Vector2.Distance(Camera.GetViewCenter(), target) < ZoomMargin)
            Arrive();
        else
            Camera.ViewTerrainPos(target.X, target.Y, TravelMilliseconds, Arrive);

        void Arrive()
        {
            if (m_step == step && m_errand == Errand.Looking)
                m_errand = NeedsMenu(step) ? Errand.OpenMenu : Errand.None;
        }
    }

    private static Vector2? PlaceOf(GuideDefine step)
    {
        if (BuildingOf(step) is not { } building || Town.GetBuildObjByID(building.buildingIndex) is not { } model)
            return null;

        var spot = building.type == EnumCityBuildingType.CityWall ? model.Find("Collider") : model;
        return spot?.Position.XZ();
    }

    /// <summary>Selects the scout as soon as it lifts the fog, and rises over it.</summary>
    private void FindScout()
    {
        if (Proxy<ScoutProxy>().GetScoutInfo(0) is not { state: ArmyStatus.DISCOVER } scout
            || WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(scout.objectId) == null)
            return;

        m_errand = Errand.FollowScout;
        Notify(CmdConstant.TouchScoutSelect, new TouchNotTroopSelect
        {
            objectId = scout.objectId, isAutoMove = false, isShowSelectHud = false,
        });
        m_toScoutHighViewDelay = Timer.Start((Data.Config.scoutcameramovetime + 100) / 1000.0, () =>
            Camera.SetCameraDxf(Camera.getCameraDxf("dispatch"), Data.Config.guideScoutsLens, () => m_errand = Errand.WatchFog));
    }
}
