using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>What the player's city and the others have in common: their root, and how a model joins it.</summary>
internal static class CityRoots
{
    /// <summary>The template, and the name of the player's own. Another's has his id after it.</summary>
    public const string Template = "CityBuildingContainer";

    /// <summary>Of a city's grid against the map, in degrees.</summary>
    public const float Turn = -45;

    /// <summary>The wall's collider over all of the ground inside it.</summary>
    public const string GroundCollider = "groundCollider";

    public static SceneObject? LandRoot => Scene.Find("SceneObject/land_root");

    public static void SetUp(CityObjData? city, SceneObject root, string name, Vector3 place, EnumAgeType age)
    {
        root.SetParent(LandRoot);
        (root.Name, root.LocalPosition, root.LocalAngles) = (name, place, new Vector3(0, Turn, 0));
        Resize(root, age);
        city?.SetSceneObject(root);
        city?.SetMapFinder(root.Get<CityGridPathFinder>());
    }

    public static void Resize(SceneObject root, EnumAgeType age)
    {
        var side = City.GetCityAgeSizeByAge(age);
        root.Get<TerrainColliderManager>()?.m_size = new Vector2(CityObjData.CITY_GRID_SIZE * (side + 1));
        LevelDetailCity.SetMaxScaleS(root.Get<LevelDetailCity>(), side / (float)City.GetCityAgeMaxSize());
    }

    public static void ForceUpdateScaleS(SceneObject? root) => LevelDetailCity.ForceUpdateScaleS(root.OrNull()?.Get<LevelDetailCity>());

    /// <summary>Lets a model that stands in its place scale with the city, and give way to more important ones.</summary>
    public static void AddCollider(SceneObject root, SceneObject model, EnumCityBuildingType type)
    {
        if (model.Get<TerrainCollider>() is not { } collider || IsDecoration(type))
            return;

        collider.ResetInitLocalPos();
        (collider.m_priority, collider.size) = (CityBuildingProxy.GetprioritydByType(type), CityLayout.GetBuildGirdSize(type));
        root.Get<TerrainColliderManager>()?.Add(collider);
        ForceUpdateScaleS(root);
    }

    public static bool IsDecoration(EnumCityBuildingType type) => City.GetBuildingGroupType(type) == EnumBuildingGroupType.Decorative;

    public static void TakeWall(CityObjData? city, SceneObject wall)
    {
        city?.cityWallPatrolSoldierDummy = wall.Find("PatrolDummy")?.Get<CityWallPatrolSoldier>();
        wall.Find(GroundCollider)?.Get<BoxCollider>()?.Enabled = true;
    }

    public static void ShowWalls(CityObjData? city, bool isShown)
    {
        foreach (var type in (ReadOnlySpan<EnumCityBuildingType>)[CityWall, GuardTower])
        {
            if (city?.buildingListByType.GetValueOrDefault(type) is not { } buildings)
                continue;

            foreach (var building in buildings.Values)
                building.sceneObject?.SetActive(isShown);
        }
    }

    public static void DestroyAll()
    {
        if (LandRoot is not { } land)
            return;

        foreach (var child in land.Children)
        {
            if (child.Name.Split('_')[0] == Template)
                CoreUtils.assetService.Destroy(child);
        }
    }
}
