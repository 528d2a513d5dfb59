// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>Shows what records change of the objects that the live map has too.</summary>
internal static class MapChanges
{
    public static void Show(List<MapObjectChangeData> changes)
    {
        foreach (var change in changes)
        {
            if (change is { Entity.cityRid: var rid, MapObjectInfo.HasCityPosTime: true } && rid != Proxy<PlayerProxy>().Rid
                && FindMediator<CityGlobalMediator>() != null)
                OtherCities.MoveOtherCity(Proxy<CityBuildingProxy>().GetCityObjData(rid));
            if (change.LandObjNode is { } data)
                FindMediator<GlobalViewLevelMediator>()?.AddToCheckList(data.objectId);
        }

        if (changes is [{ LandObjNode: { } first }, ..])
            FindMediator<UI_Pop_WorldObjectInfoMediator>()?.OnChanged([first.objectId]);
    }
}
