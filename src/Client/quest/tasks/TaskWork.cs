using static Client.EnumTaskType;

namespace Client;

/// <summary>Tells whether the city is already at work on what a task asks for, so that the player has nothing to do but wait.</summary>
public static class TaskWork
{
    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    public static bool IsUnderWay(TaskInfo task) => task is { taskMainDefine: { } row, taskState: not TaskState.finished } && task.type switch
    {
        Recruit => City.GetBuildingInfoByType((EnumCityBuildingType)SoldierRules.BarracksOf(row.param1)) is { } barracks
            && Proxy<TrainProxy>().GetTrainInfo(barracks.buildingIndex) != null,
        UpgradeBuilding or BuildSomething =>
            City.GetAllBuildingInfoByType((EnumCityBuildingType)row.param1).Any(building => City.IsUpgrading(building.buildingIndex)),
        TechnologyResearch => Proxy<ResearchProxy>().Running?.technologyType == row.param1,
        _ => false,
    };
}
