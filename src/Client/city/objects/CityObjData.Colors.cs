/*
 * Keeps a city's colour and derives from it, together with AgeType, the sorting orders of its
 * models. RefreshColor stores a new colour and repaints the hall, the buildings and the NPCs. Each
 * building is repainted through its own SetSortingOrder, which comes back to Paint with the
 * building's model and type.
 */
namespace Client;

// The city's colour, and the sorting orders that follow from it: cities of one colour and age are drawn together.
public sealed partial class CityObjData
{
    private const int RoadOrder = 100;
    private const int TreeOrder = 150;
    private const int BuildingOrders = 200;
    private const int SoldierOrders = 500;

    public Color cityColor;

    /// <summary>
    /// White as long as there is no ColorHelper.
    /// </summary>
    public static Color ColorOf(ColorEnumType color) => ColorHelper.Instance?.GetColor(color) ?? Color.White;

    public int CountSortingOrder() => BuildingOrders + OrderOfLook();

    public int CountTrainArmySortingOrder() => SoldierOrders + OrderOfLook();

    public int SortingOrderOf(EnumCityBuildingType type) =>
        CityBuildingProxy.IsTree(type) ? TreeOrder : CityBuildingProxy.IsPaving(type) ? RoadOrder : CountSortingOrder();

    public void SetTownCenter(SceneObject? model)
    {
        townCenter = model;
        Paint(model, EnumCityBuildingType.TownCenter);
    }

    public void RefreshColor(Color color)
    {
        if (color == cityColor)
            return;

        // Stored before the repainting, since Paint and OrderOfLook read it.
        cityColor = color;
        ResetBuldingSortingOrder();
        m_cityNPCManager.RefreshNPCColor(color);
    }

    public void ResetBuldingSortingOrder()
    {
        // Without a root there is nothing to repaint; models set later are painted as they are
        // set.
        if (go == null)
            return;

        Paint(townCenter, EnumCityBuildingType.TownCenter);
        foreach (var building in buildingList.Values)
            building.SetSortingOrder();
    }

    /// <summary>Gives a building's model the city's colour and its place in the drawing order.</summary>
    public void Paint(SceneObject? model, EnumCityBuildingType type)
    {
        if (model.IsMissing())
            return;

        var order = SortingOrderOf(type);
        var logic = model.GetInChildren<CityBuildingLogic>(includeInactive: true);
        logic?.SetChildrenColor(cityColor);
        logic?.FindBuildMaskSprite()?.SetSpriteSortingOrder(order);
        // True for buildings, whose orders start above 200, but not for trees and paving. The
        // board is drawn just behind the building's mask sprite.
        if (order > TreeOrder)
            model.Find(BuildingObjData.UpgradeBoard)?.Get<SpriteRenderer>()?.SortingOrder = order - 1;
    }

    private int OrderOfLook()
    {
        var ofColor = cityColor == ColorOf(ColorEnumType.BuildingBlue) ? 2 : cityColor == ColorOf(ColorEnumType.BuildingRed) ? 4 : 6;
        // Age 3 and blue give 30 + 2 = 32, so buildings sort at 232 and soldiers at 532.
        return (10 * (int)AgeType) + ofColor;
    }
}
