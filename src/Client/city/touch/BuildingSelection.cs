using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>The selected building and its menu.</summary>
internal sealed class BuildingSelection(BuildingFocus focus, BuildingHand hand)
{
    private const float NudgeMilliseconds = 100;

    /// <summary>The tapped part of its model.</summary>
    public string Part { get; private set; } = "";

    /// <summary>The building of the player's city whose model has that name.</summary>
    public static CityBuildingInfo? BuildingNamed(string parentName, string colliderName) => colliderName == CityRoots.GroundCollider
        ? null
        : City.CityBuildingInfoDic.Values.FirstOrDefault(building => building.sceneObject?.Name == parentName);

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

    /// <summary>Selects the building whose model has that name, or nothing. True if the menu is to be shown or closed now.</summary>
    /// <param name="parentName">The model.</param>
    /// <param name="colliderName">Its part.</param>
    /// <param name="isTouch">A tap collects what the building has ready, in place of selecting it.</param>
    public bool Select(string parentName, string colliderName, bool isTouch)
    {
        if (CityRoot == null)
            return false;

        var building = BuildingNamed(parentName, colliderName);
        var isNews = building == null || building != focus.Selected || (building.type == GuardTower && colliderName != Part);
        if (building != focus.Selected)
        {
            Reset();
            if (building != null && !(isTouch && BuildingOffers.IsSpecialProcess(building)))
                Take(building, isHeard: colliderName.Length > 0);
        }

        Part = colliderName;
        hand.RefreshMarkers();
        return isNews;
    }

    /// <summary>A building that is still in hand goes back.</summary>
    public void Reset()
    {
        hand.PutBack();
        Roads.ResetSelectedBuild();
        focus.Look?.BuildResetMat();
        hand.HideCells();
        if (focus.Selected is { } building)
            Notify(CmdConstant.BuildingMoving_ShowStaging, building.buildingIndex);
        focus.Deselect();
        hand.RefreshMarkers();
    }

    /// <summary>Selects a building and opens its menu.</summary>
    public void ShowMenu(CityBuildingInfo building, string colliderName = "")
    {
        var name = City.GetBuildingName(building.type, building.buildingIndex);
        if (building != focus.Selected)
            Select(name, "", isTouch: false);
        hand.RefreshMarkers();
        if (focus.Selected != null)
            Notify(CmdConstant.ShowBuildingHudMenu, $"{name}|{colliderName}");
    }

    /// <summary>Opens the selected building's menu, or closes it. The camera can make room for it at the screen's edge.</summary>
    public void ShowMenu(bool show, string colliderName = "", bool isClickNeedFix = false)
    {
        if (!show || focus.Model is not { } model)
        {
            Notify(CmdConstant.CloseBuildingHudMenu);
            return;
        }

        // The wall's menu is at its gate, wherever the wall was tapped.
        if (isClickNeedFix && BuildingAnchor.Tapped(model, focus.Selected!.type, colliderName) is { } anchor)
            MakeRoomForMenu(focus.Selected!, anchor.Position);
        Notify(CmdConstant.ShowBuildingHudMenu, $"{model.Name}|{colliderName}");
    }

    private void Take(CityBuildingInfo building, bool isHeard)
    {
        focus.Select(building);
        Roads.SelectRoad(building.buildingIndex);
        if (isHeard && CityBuildingProxy.IsTree(building.type))
            AudioManager.Instance.PlaySound(AudioEvent.WoodsChoose);
        else if (isHeard && CityBuildingProxy.IsRoad(building.type))
            AudioManager.Instance.PlaySound(AudioEvent.RoadChoose);
        focus.Look?.BuildSelectedMat();
        focus.Look?.PlayBuildingSelectedAnim();
    }
}
