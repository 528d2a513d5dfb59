using static Client.EnumNewbieGuide;

namespace Client;

/// <summary>What the player has done already, so that the guide need not lead him there.</summary>
internal static class GuideHeadStart
{
    private const string CityButton = "pl_MapAndCity/btn_city", MapButton = "pl_MapAndCity/btn_map", TaskButton = "UI_Item_HotTask/btn_task";
    private const int TownHallTask = 10, FogTask = 20;

    public static bool IsInCity => Global<GlobalViewLevelMediator>().IsPlayerCityInView();

    public static bool IsTraining => Proxy<PlayerProxy>().GetTrainQueue().Values.Any(order => order.Count != 0);

    public static bool IsTownHallUpgrading =>
        Town.GetBuildingInfoByType(EnumCityBuildingType.TownCenter) is { } hall && Town.IsUpgrading(hall.buildingIndex);

    public static bool HasExploredFog => StateOf(FogTask) == TaskState.finished;

    private static CityBuildingProxy Town => Proxy<CityBuildingProxy>();

    /// <summary>The place in the list of steps at which a player goes on who has left in the middle of a stage.</summary>
    public static int In(int stage) => (EnumNewbieGuide)stage switch
    {
        CreateFarm when Has(EnumCityBuildingType.Farm) => 5,
        TrainSoldier when IsTraining => 4,
        UpgradeCity when Proxy<PlayerProxy>().GetTownHall() >= 2 => StateOf(TownHallTask) == TaskState.received ? 0 : 6,
        UpgradeCity when IsInCity => UI.s_Taskinfo.IsOpen ? 2 : 1,
        CreateScoutCamp when Has(EnumCityBuildingType.ScoutCamp) || HasExploredFog => 8,
        ExploreFog when HasExploredFog => 7,
        ChapterTaskReward when IsInCity => 1,
        _ => 0,
    };

    /// <summary>Whether the player already is where the step would lead.</summary>
    public static bool Covers(GuideDefine step) => step.path switch
    {
        CityButton => IsInCity || (step.ID == 1201 && UI.s_Taskinfo.IsOpen),
        MapButton => !IsInCity && step.ID != AwaitedStep.Monster,
        TaskButton => UI.s_Taskinfo.IsOpen,
        _ => false,
    };

    private static TaskState StateOf(int taskId) => Proxy<TaskProxy>().GetTaskState(taskId);

    private static bool Has(EnumCityBuildingType type) => Town.GetBuildingInfoByType(type) != null;
}
