using static Tables.EnumCityBuildingType;

namespace Client;

// The selected building, its menu, and the boards of buildings that can be upgraded.
public sealed partial class CityGlobalMediator
{
    private const float NudgeMilliseconds = 100;

    private CityBuildingInfo? m_selected;
    private string m_selectedColliderName = "";

    public CityBuildingInfo? SelectedBuilding => m_selected;

    private SceneObject? SelectedModel => m_selected?.sceneObject.OrNull();

    private CityBuildingLogic? SelectedLook => SelectedModel?.Get<CityBuildingLogic>();

    /// <summary>True if it has hidden a board that was shown.</summary>
    public static bool ShowUpgradeBoard(SceneObject? model, bool show)
    {
        var board = model.OrNull()?.Find(BuildingObjData.UpgradeBoard);
        var wasShown = board is { Active: true };
        board?.SetActive(show);
        return wasShown && !show;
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

    /// <summary>From the map the town hall stands for the city, and has no board.</summary>
    public void RefreshUpgradeBoard()
    {
        var isInCity = View.GetViewLevel() == MapViewLevel.City;
        foreach (var (index, building) in City.CityBuildingInfoDic)
        {
            if (building.type < Road && building.sceneObject is { } model)
                ShowUpgradeBoard(model, building != m_lifted && (isInCity || building.type != TownCenter) && City.ShowUpgradeBoard(index));
        }
    }

    /// <summary>Selects the building whose model has that name, or nothing. True if the menu is to be shown or closed now.</summary>
    /// <param name="parentName">The model.</param>
    /// <param name="colliderName">Its part.</param>
    /// <param name="isTouch">A tap collects what the building has ready, in place of selecting it.</param>
    public bool SelectBuild(string parentName, string colliderName = "", bool isTouch = false)
    {
        if (CityBuildingContainer == null)
            return false;

        var building = BuildingNamed(parentName, colliderName);
        var isNews = building == null || building != m_selected || (building.type == GuardTower && colliderName != m_selectedColliderName);
        if (building != m_selected)
        {
            ResetSelectBuild();
            if (building != null && !(isTouch && BuildingOffers.IsSpecialProcess(building)))
                Select(building, isHeard: colliderName.Length > 0);
        }

        m_selectedColliderName = colliderName;
        RefreshMarkers();
        return isNews;
    }

    /// <summary>A building that is still in hand goes back.</summary>
    public void ResetSelectBuild()
    {
        PutBack();
        Roads.ResetSelectedBuild();
        SelectedLook?.BuildResetMat();
        m_markers?.HideMesh();
        if (m_selected != null)
            Notify(CmdConstant.BuildingMoving_ShowStaging, m_selected.buildingIndex);
        (m_selected, IsGridUsed) = (null, false);
        RefreshMarkers();
    }

    /// <summary>Selects a building and opens its menu.</summary>
    public void ShowMenu(CityBuildingInfo building, bool isNewBuild = false, string colliderName = "")
    {
        var name = City.GetBuildingName(building.type, building.buildingIndex);
        if (building != m_selected)
        {
            if (!isNewBuild)
                ResetBuildMovePos(false);
            SelectBuild(name);
        }

        RefreshMarkers();
        if (m_selected != null)
            Notify(CmdConstant.ShowBuildingHudMenu, $"{name}|{colliderName}");
    }

    /// <summary>Opens the selected building's menu, or closes it. The camera can make room for it at the screen's edge.</summary>
    public void ShowBuildMenu(bool show, string colliderName = "", bool isClickNeedFix = false)
    {
        if (!show || SelectedModel is not { } model)
        {
            Notify(CmdConstant.CloseBuildingHudMenu);
            return;
        }

        // The wall's menu is at its gate, wherever the wall was tapped.
        if (isClickNeedFix && BuildingAnchor.Tapped(model, m_selected!.type, colliderName) is { } anchor)
            MakeRoomForMenu(m_selected, anchor.Position);
        Notify(CmdConstant.ShowBuildingHudMenu, $"{model.Name}|{colliderName}");
    }

    /// <summary>Moves the camera so far that neither the title nor the buttons of a building's menu lie under the screen's bars.</summary>
    public static void MakeRoomForMenu(CityBuildingInfo building, Vector3 place)
    {
        var camera = WorldCamera.GetCamera();
        var seen = camera.WorldToViewportPoint(place).XY();
        var height = CoreUtils.uiManager.GetCanvas().RectTransform.Height;
        var (above, below) = BuildingMenuView.ReachOf(building);
        var (lowest, highest) = ((BuildingMenuView.LowerBar + below) / height, 1 - ((BuildingMenuView.UpperBar + above) / height));
        var wanted = new Vector2(seen.X < 0.1f ? 0.2f : Math.Min(seen.X, 0.9f), Math.Max(Math.Min(seen.Y, highest), lowest));
        if (wanted != seen && WorldCamera.GroundAt(wanted * camera.PixelSize) is { } ground)
            LookAt(WorldCamera.GetViewCenter() + place.XZ() - ground, NudgeMilliseconds);
    }

    /// <summary>Only a model of the player's own city has a record's index in its name.</summary>
    private static CityBuildingInfo? BuildingNamed(string parentName, string colliderName) =>
        colliderName != CityRoots.GroundCollider && parentName.Split('_') is [_, var number] && long.TryParse(number, out var index)
        && City.GetBuildingInfoByindex(index) is { } building && building.sceneObject.OrNull()?.Name == parentName
            ? building
            : null;


    private void Select(CityBuildingInfo building, bool isHeard)
    {
        m_selected = building;
        Roads.SelectRoad(building.buildingIndex);
        if (isHeard && CityBuildingProxy.IsTree(building.type))
            AudioManager.Instance.PlaySound(AudioEvent.WoodsChoose);
        else if (isHeard && CityBuildingProxy.IsRoad(building.type))
            AudioManager.Instance.PlaySound(AudioEvent.RoadChoose);
        SelectedLook?.BuildSelectedMat();
        SelectedLook?.PlayBuildingSelectedAnim();
    }

    private void GoToMenu(CityBuildingInfo building)
    {
        if (!View.IsPlayerCityInView())
            Notify(CmdConstant.ClickEnterCity);
        ShowMenu(building);
        MoveCameraToBuilding(building);
    }

    private void OnMenuClosed(Notification closed)
    {
        // The menu of the building before may end after the next has been taken.
        if (closed.Body != null && !(closed.TryGetBody<long>(out var index) && index == m_selected?.buildingIndex))
            return;

        if (tempBuildingInfoEntity != null)
            CreateTempBuildingNo(false);
        else
            ResetBuildMovePos(true);
    }
}
