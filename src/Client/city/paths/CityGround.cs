namespace Client;

/// <summary>Where people can walk in another player's city. The own city's finder is told of each building as it is placed.</summary>
internal static class CityGround
{
    /// <summary>Tells the finder where the buildings stand.</summary>
    public static void Describe(CityObjData city, CityGridPathFinder finder, SceneObject root)
    {
        var buildings = Proxy<CityBuildingProxy>();
        var (map, size) = (buildings.MakeCityMapEmpty(city.AgeType), buildings.GetCityAgeSizeByAge(city.AgeType));
        foreach (var building in city.buildingList.Values)
        {
            if (building is not { buildingInfoEntity.pos: var (x, y), buildingTypeConfigDefine: { } type }
                || !BuildingRules.TakesCells(building.type))
                continue;

            foreach (var cell in new CellArea(x, y, type.size).Cells)
            {
                var isBorder = cell.X == x + type.size - 1 || cell.Y == y + type.size - 1;
                if (CityGridPathFinder.GetGridIndex(cell.X, cell.Y, size) is var index && (uint)index < map.Length)
                    map[index] = isBorder ? CityObjData.CITY_GRID_BODEDER : CityObjData.CITY_GRID_RESERVED_OFFSET;
            }
        }

        finder.SetMapData(map, size, root);
    }
}
