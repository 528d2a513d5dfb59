namespace Client;

/// <summary>A city's colour, and the sorting orders that follow from it: cities of one colour and age are drawn together.</summary>
internal sealed class CityLook(CityObjData city)
{
    private const int RoadOrder = 100;
    private const int TreeOrder = 150;
    private const int BuildingOrders = 200;
    private const int SoldierOrders = 500;

    public Color Color { get; set; }

    public int BuildingOrder => BuildingOrders + OrderOfLook;

    public int SoldierOrder => SoldierOrders + OrderOfLook;

    private int OrderOfLook =>
        (10 * (int)city.AgeType) + (IsOf(ColorEnumType.BuildingBlue) ? 2 : IsOf(ColorEnumType.BuildingRed) ? 4 : 6);

    public int OrderOf(EnumCityBuildingType type) =>
        CityBuildingProxy.IsTree(type) ? TreeOrder : CityBuildingProxy.IsPaving(type) ? RoadOrder : BuildingOrder;

    /// <summary>Every building takes its colour and its place in the drawing order anew.</summary>
    public void Repaint()
    {
        if (city.go == null)
            return;

        Paint(city.townCenter, EnumCityBuildingType.TownCenter);
        foreach (var building in city.buildingList.Values)
            building.SetSortingOrder();
    }

    /// <summary>Gives a building's model the city's colour and its place in the drawing order.</summary>
    public void Paint(SceneObject? model, EnumCityBuildingType type)
    {
        if (model.IsMissing())
            return;

        var order = OrderOf(type);
        var logic = model.GetInChildren<CityBuildingLogic>(includeInactive: true);
        logic?.SetChildrenColor(Color);
        logic?.FindBuildMaskSprite()?.SetSpriteSortingOrder(order);
        if (order > TreeOrder)
            model.Find(BuildingObjData.UpgradeBoard)?.Get<SpriteRenderer>()?.SortingOrder = order - 1;
    }

    private bool IsOf(ColorEnumType color) => Color == CityObjData.ColorOf(color);
}
