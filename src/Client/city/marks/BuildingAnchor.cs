using static Client.CityShortcuts;

namespace Client;

/// <summary>Which object of a building its menu, bar and scaffold follow. A tower has several, and the last one tapped counts.</summary>
public static class BuildingAnchor
{
    private const char Separator = '|';

    /// <summary>The part that was tapped, or the first; null while the building has no model.</summary>
    public static SceneObject? Of(long index)
    {
        if (City.GetBuildObjByID(index) is not { } model)
            return null;

        var parts = model.Get<CityBuildingLogic>()?.Colliders ?? [];
        return City.FollowTarget.Split(Separator) switch
        {
            [var name, { Length: > 0 } part] when name == model.Name => Array.Find(parts, box => box.Object.Name == part)?.Object,
            _ => (parts.FirstOrDefault() ?? model.GetInChildren<BoxCollider>(includeInactive: true))?.Object,
        } ?? model;
    }

    /// <summary>The model of the player's highest building of a type; null without one.</summary>
    public static SceneObject? ModelOf(EnumCityBuildingType type) =>
        City.GetBuildingInfoByType(type) is { } building ? City.GetBuildObjByID(building.buildingIndex).OrNull() : null;

    /// <summary>For a tap on one of a model's colliders, which is remembered for a tower. Null if the tower has no such part.</summary>
    public static SceneObject? Tapped(SceneObject model, EnumCityBuildingType type, string part)
    {
        if (model.Get<CityBuildingLogic>()?.Colliders is not [var first, ..] colliders)
            return model;
        if (type != EnumCityBuildingType.GuardTower)
            return first.Object;

        if (part == "" && City.FollowTarget.Split(Separator) is [_, var remembered])
            part = remembered;
        var chosen = part == "" ? first : Array.Find(colliders, each => each.Object.Name == part);
        if (chosen != null)
            City.FollowTarget = $"{model.Name}{Separator}{chosen.Object.Name}";
        return chosen?.Object;
    }
}
