using Protomsg;

namespace Client;

// What a building is busy with, and what its menu and its board offer.
public sealed partial class CityBuildingProxy
{
    private const int CancelPlacingMenu = 1;
    private const int ConfirmPlacingMenu = 2;
    private const int OneRoadMenu = 101, SelectLineMenu = 200, TurnLineMenu = 201;

    /// <summary>The ids of the buttons, in the reverse order of the table.</summary>
    public List<int> GetCurmenuButtons(long index, CityBuildingDefine type) =>
        IsPlaceStatus(index)
            ? [ConfirmPlacingMenu, CancelPlacingMenu]
            : [.. Enumerable.Reverse(type.menuButtons).Where(menu => IsShow(index, menu))];

    public bool IsShow(long index, int menuId)
    {
        if (GetBuildingInfoByindex(index) is not { } building || Data.Find<BuildingMenuDataDefine>(menuId) is not { } menu
            || building.level < menu.showLevelMin || building.level > menu.showLevelMax)
            return false;

        var (isUpgrading, isBusy) = (IsUpgrading(index), IsStudding(index));
        if ((isUpgrading && menu.showType2 == 0) || (isBusy && menu.showType3 == 0))
            return true;

        return !IsRoad(building.type) ? !isUpgrading && !isBusy && menu.showType1 == 0 : menuId switch
        {
            OneRoadMenu => !Roads.IsMultiSelected(),
            SelectLineMenu => !Roads.IsMultiSelected() && Roads.CheckHasAdjacentByIndex(index),
            TurnLineMenu => Roads.IsMultiSelected(),
            _ => true,
        };
    }

    public bool CanUpGradeBuild(BuildingObjData building) => building.buildingTypeConfigDefine?.menuButtons.Exists(menu =>
        Data.Find<BuildingMenuDataDefine>(menu)?.func is "openBuildingUpdata" or "openBuildingUpdataAge"
            && IsShow(building.index, menu)) ?? false;

    /// <summary>The lowest building whose menu offers an upgrade; a record with the index 0 if there is none.</summary>
    public CityBuildingInfo GetBuildingInfominlevel() =>
        GetAllBuldingObjData().Where(CanUpGradeBuild).MinBy(building => (building.level, building.type))?.buildingInfoEntity
        ?? new CityBuildingInfo(0, 0, isPlayer: true);

    /// <summary>The building could be upgraded right now. The wall and the towers have no board.</summary>
    public bool ShowUpgradeBoard(long index)
    {
        if (GetBuildingInfoByindex(index) is not { buildingStatus: BuildingStatus.KBuildingStatusNormal } building
            || !BuildingRules.TakesCells(building.type) || BuildingLevelDataBylevel(building.type, building.level + 1) is not { } next)
            return false;

        var need = GetBuildingLevelData(next);
        return CheckReqBuildingExist(need)
            && Player.Gold >= need.coin && Player.Stone >= need.stone && Player.Wood >= need.wood && Player.Food >= need.food
            && Proxy<BagProxy>().GetItemNum(need.itemType1) >= need.itemCnt
            && IsbuildQueueleisur(GetBuildingNeedTime(next.time))
            && !IsStudding(index);
    }

    /// <summary>A builder is free for work of so many seconds.</summary>
    public bool IsbuildQueueleisur(long time)
    {
        var workers = Proxy<WorkerProxy>();
        return workers.GetMainQueueState() != BuildQueueState.NOLEISURE || workers.GetSecendQueueState(time) == BuildQueueState.LEISURE1;
    }

    public BuildWorkInfo? GetBuildingQueue(long index) => Player.GetBuildQueueByBuildingIndex(index);

    /// <summary>1 while it trains, 2 while its soldiers wait to be collected, else 0.</summary>
    public int GetTrainStatus(long index) => Player.GetTrainInfo(index)?.WorkStatus switch
    {
        TrainWorkStatus.KTrainWorkStatusWorking or TrainWorkStatus.KTrainWorkStatusUpRank => 1,
        TrainWorkStatus.KTrainWorkStatusNoneDeal => 2,
        _ => 0,
    };

    /// <summary>It is training, healing or researching.</summary>
    public bool IsStudding(long index) => GetTrainStatus(index) == 1 || GetBuildingInfoByindex(index)?.type switch
    {
        EnumCityBuildingType.Hospital => ServerNow < Player.GetTreatmentQueue().endTime,
        EnumCityBuildingType.Academy => ServerNow < Player.GetResearchQueueInfo()?.EndTime,
        _ => false,
    };
}
