/*
 * Holds the command names that BuildingCommands.Run matches against a menu row's func, and that
 * the menu's mediator uses to mark single buttons. Each value is the constant's own name through
 * nameof, so renaming a constant changes the text and breaks the match with the table. They must
 * stay const, because the switch uses them as patterns.
 */
namespace Client;

/// <summary>
/// What the buttons of a building's menu do: the values of the column <c>func</c> of <see cref="BuildingMenuDataDefine"/>.
/// </summary>
public static class CommandBtnFunction
{
    public const string openBuildingInfo = nameof(openBuildingInfo);
    /// <summary>
    /// BuildingMenus.IsUpgrade spells this value and openBuildingUpdataAge as literals, which a
    /// rename here would not reach.
    /// </summary>
    public const string openBuildingUpdata = nameof(openBuildingUpdata);
    /// <summary>
    /// Its button gets the free icon while IsSpeedUpFree holds.
    /// </summary>
    public const string openBuildingSpeedUp = nameof(openBuildingSpeedUp);
    public const string openUI = nameof(openUI);
    public const string harvestFood = nameof(harvestFood);
    public const string harvestWood = nameof(harvestWood);
    public const string harvestStone = nameof(harvestStone);
    public const string harvestGold = nameof(harvestGold);
    public const string study = nameof(study);
    public const string cure = nameof(cure);
    /// <summary>
    /// Opens the same window as openBuildingUpdata, but its button also shows the labels of an age.
    /// </summary>
    public const string openBuildingUpdataAge = nameof(openBuildingUpdataAge);
    public const string drill = nameof(drill);
    public const string openWorkHouse = nameof(openWorkHouse);
    public const string ordinaryShop = nameof(ordinaryShop);
    public const string tavernCall = nameof(tavernCall);
    public const string destoryBuilding = nameof(destoryBuilding);
    public const string buildingClose = nameof(buildingClose);
    public const string buildingCreate = nameof(buildingCreate);
    public const string openMysteryStore = nameof(openMysteryStore);
    public const string announcement = nameof(announcement);
    public const string openVipStore = nameof(openVipStore);
    public const string openEquipMaterial = nameof(openEquipMaterial);
    public const string openEquipMake = nameof(openEquipMake);
    public const string openMileStone = nameof(openMileStone);
    public const string openFreight = nameof(openFreight);
    public const string openWar = nameof(openWar);
    public const string openAllianceCenter = nameof(openAllianceCenter);
    public const string selectRoad = nameof(selectRoad);
    public const string rotateRoad = nameof(rotateRoad);
}
