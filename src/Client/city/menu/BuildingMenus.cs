using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>What the menu of a building and its board offer.</summary>
internal static class BuildingMenus
{
    private const int CancelPlacingMenu = 1;
    private const int ConfirmPlacingMenu = 2;
    private const int OneRoadMenu = 101, SelectLineMenu = 200, TurnLineMenu = 201;

    /// <summary>
    /// The ids of the buttons, in the reverse order of the table. What has been asked for keeps those with which it was placed until the
    /// server has confirmed it.
    /// </summary>
    public static List<int> ButtonsOf(long index, CityBuildingDefine type) =>
        City.GetBuildingInfoByindex(index) is { IsConfirmed: false }
            ? [ConfirmPlacingMenu, CancelPlacingMenu]
            : [.. Enumerable.Reverse(type.menuButtons).Where(menu => IsShown(index, menu))];

    public static bool IsShown(long index, int menuId)
    {
        if (City.GetBuildingInfoByindex(index) is not { } building || Data.Find<BuildingMenuDataDefine>(menuId) is not { } menu
            || building.level < menu.showLevelMin || building.level > menu.showLevelMax
            || (IsUpgrade(menu) && BuildingRules.Level(Data, building.type, building.level + 1) == null))
            return false;

        var (isUpgrading, isBusy) = (City.IsUpgrading(index), BuildingWork.IsBusy(index));
        if ((isUpgrading && menu.showType2 == 0) || (isBusy && menu.showType3 == 0))
            return true;

        return !BuildingRules.IsRoad(building.type) ? !isUpgrading && !isBusy && menu.showType1 == 0 : menuId switch
        {
            OneRoadMenu => !Roads.IsMultiSelected(),
            SelectLineMenu => !Roads.IsMultiSelected() && Roads.CheckHasAdjacentByIndex(index),
            TurnLineMenu => Roads.IsMultiSelected(),
            _ => true,
        };
    }

    public static bool OffersUpgrade(BuildingObjData building) => building.buildingTypeConfigDefine?.menuButtons.Exists(menu =>
        Data.Find<BuildingMenuDataDefine>(menu) is { } row && IsUpgrade(row) && IsShown(building.index, menu)) ?? false;

    /// <summary>The lowest building whose menu offers an upgrade.</summary>
    public static CityBuildingInfo? LowestToUpgrade() =>
        City.GetAllBuldingObjData().Where(OffersUpgrade).MinBy(building => (building.level, building.type))?.buildingInfoEntity;

    /// <summary>The building could be upgraded right now. The wall and the towers have no board.</summary>
    public static bool HasBoard(long index)
    {
        if (City.GetBuildingInfoByindex(index) is not { buildingStatus: BuildingStatus.KBuildingStatusNormal } building
            || !BuildingRules.TakesCells(building.type) || BuildingRules.Level(Data, building.type, building.level + 1) is not { } next)
            return false;

        var need = City.GetBuildingLevelData(next);
        var player = Proxy<PlayerProxy>();
        return City.CheckReqBuildingExist(need)
            && player.Gold >= need.coin && player.Stone >= need.stone && player.Wood >= need.wood && player.Food >= need.food
            && Proxy<BagProxy>().GetItemNum(need.itemType1) >= need.itemCnt
            && BuildingWork.HasBuilderFor(City.GetBuildingNeedTime(next.time))
            && !BuildingWork.IsBusy(index);
    }

    private static bool IsUpgrade(BuildingMenuDataDefine menu) => menu.func is "openBuildingUpdata" or "openBuildingUpdataAge";
}
