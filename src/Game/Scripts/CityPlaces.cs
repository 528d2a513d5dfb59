using System.Numerics;
using Client;
using Engine.UI;
using Tables;

namespace Launcher;

/// <summary>Where the cells and the buildings of the player's city lie in the world; null while they are not there.</summary>
internal static class CityPlaces
{
    private static CityObjData? InView => Proxy<CityBuildingProxy>().OtherCityDic.Values
        .MinBy(city => Vector2.Distance(city.pos, WorldMainCamera.Instance!.GetViewCenter()));

    /// <summary>Of the city nearest to the middle of the screen: its buildings and roads, and the models that stand in it.</summary>
    public static void AddTo(ScriptNumbers numbers)
    {
        numbers.Readings["buildings"] = _ => InView?.buildingList.Count ?? 0;
        numbers.Readings["standing"] = _ => InView?.go?.GetAllInChildren<CityBuildingLogic>(includeInactive: true).Count ?? 0;
    }

    /// <summary>Its middle. A fraction aims beside that, for a drag, which counts whole cells only.</summary>
    public static Vector3? Cell(Vector2 cell) => FindMediator<CityGlobalMediator>() is { CityBuildingContainer: { } root } city
        ? root.TransformPoint(city.Layout.ConvertMeshGirdToLocal(0, 0) + (new Vector3(cell.X, 0, cell.Y) * CityObjData.CITY_GRID_SIZE))
        : null;

    /// <summary>
    /// A point at which a tap reaches it: near its middle if nothing stands in front of that. While it is out of view, any that is.
    /// </summary>
    /// <param name="name">A type, "Farm[1]" for the second of it, or "new" for the one that is being placed.</param>
    public static Vector3? Building(string name)
    {
        if (Record(name)?.sceneObject is not { } model || WorldMainCamera.Instance?.GetCamera() is not { } camera)
            return null;

        List<Vector3?> points =
        [
            .. from box in model.GetAllInChildren<BoxCollider>()
               where box.Object.Name != "groundCollider"
               from share in (Vector3[])[new(0, -0.5f, 0), Vector3.Zero, new(0, 0.4f, 0), new(0.4f, 0, -0.4f), new(-0.4f, 0, 0.4f)]
               select (Vector3?)box.Object.TransformPoint(box.Center + (share * box.Size)),
        ];
        return points.Find(point => IsInView(PixelOf(point)) && Hit(PixelOf(point)) == model) ?? points.Find(point => !IsInView(PixelOf(point)));

        Vector3 PixelOf(Vector3? point) => camera.WorldToScreenPoint(point!.Value);

        static bool IsInView(Vector3 pixel) =>
            pixel.X >= 0 && pixel.X < Screen.Width && pixel.Y >= 0 && pixel.Y < Screen.Height
            && UIRaycast.Top(pixel.XY()).Object?.Get<InputHandler>() != null;

        static SceneObject? Hit(Vector3 pixel) =>
            CoreUtils.inputManager.RayCashHit3D((int)pixel.X, (int)pixel.Y, out var index) is { Count: > 0 } hits
                ? hits[index].Parent
                : null;
    }

    private static CityBuildingInfo? Record(string name)
    {
        if (name == "new")
            return FindMediator<CityGlobalMediator>()?.tempBuildingInfoEntity;

        var words = name.TrimEnd(']').Split('[');
        return FindProxy<CityBuildingProxy>()?.GetAllBuildingInfoByType(Enum.Parse<EnumCityBuildingType>(words[0], ignoreCase: true))
            .ElementAtOrDefault(words.Length > 1 ? int.Parse(words[1]) : 0);
    }
}
