namespace Client;

/// <summary>The HUD manager, as far as the notice bubble and the level label know it: a component that they find in the scene.</summary>
public interface IBuildingHud
{
    /// <summary>Shows an element on the layer "city_top" until the result is disposed.</summary>
    /// <param name="onCreated">Gets the element's object once its template has arrived; never, if it is closed before.</param>
    IDisposable Show(BuildingHudElement element, Action<SceneObject> onCreated);
}

/// <summary>A template that follows a building at an offset on the screen, while the camera's distance measure is within a range.</summary>
public sealed record BuildingHudElement(string AssetName, SceneObject Building, Vector2 Offset)
{
    public float Nearest { get; init; }

    public float Farthest { get; init; } = 250;

    /// <summary>It is hidden and shown again as the camera leaves and enters the range.</summary>
    public bool ReturnsWithCamera { get; init; }

    public bool ScalesWithCamera { get; init; }
}

/// <summary>The proxy "CityBuildingProxy", as far as the notice board knows it.</summary>
public interface INoticeBoardSite
{
    /// <summary>The city object of the highest-level building of the type BulletinBoard (29); null if there is none.</summary>
    SceneObject? NoticeBoardBuilding { get; }
}
