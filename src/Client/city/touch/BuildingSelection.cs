using static Client.CityGlobalMediator;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>The selected building and its menu.</summary>
internal sealed class BuildingSelection(CityGlobalMediator scene)
{
    private const float NudgeMilliseconds = 100;

    public CityBuildingInfo? Building { get; private set; }

    /// <summary>The tapped part of its model.</summary>
    public string Part { get; private set; } = "";

    public SceneObject? Model => Building?.sceneObject;

    public CityBuildingLogic? Look => Model?.Get<CityBuildingLogic>();

    /// <summary>Only a model of the player's own city has a record's index in its name.</summary>
    public static CityBuildingInfo? BuildingNamed(string parentName, string colliderName) =>
        colliderName != CityRoots.GroundCollider && parentName.Split('_') is [_, var number] && long.TryParse(number, out var index)
        && City.GetBuildingInfoByindex(index) is { } building && building.sceneObject?.Name == parentName
            ? building
            : null;

    /// <summary>
    /// Moves the camera so far that neither the title nor the buttons of a building's menu lie under the screen's bars or its tasks.
    /// </summary>
    public static void MakeRoomForMenu(CityBuildingInfo building, Vector3 place)
    {
        var camera = WorldCamera.GetCamera();
        var seen = camera.WorldToViewportPoint(place).XY();
        var height = CoreUtils.uiManager.GetCanvas().RectTransform.Height;
        var (above, below) = BuildingMenuView.ReachOf(building);
        var (lowest, highest) = ((BuildingMenuView.LowerBar + below) / height, 1 - ((BuildingMenuView.UpperBar + above) / height));
        var wanted = new Vector2(seen.X < 0.1f ? 0.2f : Math.Min(seen.X, 0.9f), Math.Max(Math.Min(seen.Y, highest), lowest));
        wanted.X += (FindMediator<MainInterfaceMediator>()?.Tasks.PixelsToClear(wanted * camera.PixelSize) ?? 0) / camera.PixelSize.X;
        if (wanted != seen && WorldCamera.GroundAt(wanted * camera.PixelSize) is { } ground)
            LookAt(WorldCamera.GetViewCenter() + place.XZ() - ground, NudgeMilliseconds);
    }

    public bool Select(string parentName, string colliderName, bool isTouch)
    {
        if (scene.CityBuildingContainer == null)
            return false;

        var building = BuildingNamed(parentName, colliderName);
        var isNews = building == null || building != Building || (building.type == GuardTower && colliderName != Part);
        if (building != Building)
        {
            Reset();
            if (building != null && !(isTouch && BuildingOffers.IsSpecialProcess(building)))
                Take(building, isHeard: colliderName.Length > 0);
        }

        Part = colliderName;
        scene.Hand.RefreshMarkers();
        return isNews;
    }

    /// <summary>A building that is still in hand goes back.</summary>
    public void Reset()
    {
        scene.Hand.PutBack();
        Roads.ResetSelectedBuild();
        Look?.BuildResetMat();
        scene.Hand.HideCells();
        if (Building != null)
            Notify(CmdConstant.BuildingMoving_ShowStaging, Building.buildingIndex);
        Building = null;
        scene.Hand.IsGridUsed = false;
        scene.Hand.RefreshMarkers();
    }

    /// <summary>The scene is going, and nobody needs to hear of it.</summary>
    public void Forget() => Building = null;

    public void ShowMenu(CityBuildingInfo building, bool isNewBuild, string colliderName)
    {
        var name = City.GetBuildingName(building.type, building.buildingIndex);
        if (building != Building)
        {
            if (!isNewBuild)
                scene.ResetBuildMovePos(false);
            Select(name, "", isTouch: false);
        }

        scene.Hand.RefreshMarkers();
        if (Building != null)
            Notify(CmdConstant.ShowBuildingHudMenu, $"{name}|{colliderName}");
    }

    public void ShowMenu(bool show, string colliderName, bool isClickNeedFix)
    {
        if (!show || Model is not { } model)
        {
            Notify(CmdConstant.CloseBuildingHudMenu);
            return;
        }

        // The wall's menu is at its gate, wherever the wall was tapped.
        if (isClickNeedFix && BuildingAnchor.Tapped(model, Building!.type, colliderName) is { } anchor)
            MakeRoomForMenu(Building!, anchor.Position);
        Notify(CmdConstant.ShowBuildingHudMenu, $"{model.Name}|{colliderName}");
    }

    public void GoToMenu(CityBuildingInfo building)
    {
        if (!View.IsPlayerCityInView())
            Notify(CmdConstant.ClickEnterCity);
        scene.ShowMenu(building);
        scene.MoveCameraToBuilding(building);
    }

    public void OnMenuClosed(long? index)
    {
        // The menu of the building before may end after the next has been taken.
        if (index != null && index != Building?.buildingIndex)
            return;

        if (scene.tempBuildingInfoEntity != null)
            scene.CreateTempBuildingNo(false);
        else
            scene.ResetBuildMovePos(true);
    }

    private void Take(CityBuildingInfo building, bool isHeard)
    {
        Building = building;
        Roads.SelectRoad(building.buildingIndex);
        if (isHeard && CityBuildingProxy.IsTree(building.type))
            AudioManager.Instance.PlaySound(AudioEvent.WoodsChoose);
        else if (isHeard && CityBuildingProxy.IsRoad(building.type))
            AudioManager.Instance.PlaySound(AudioEvent.RoadChoose);
        Look?.BuildSelectedMat();
        Look?.PlayBuildingSelectedAnim();
    }
}
