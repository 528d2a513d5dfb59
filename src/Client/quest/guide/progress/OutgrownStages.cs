/*
 * Judges from the player's buildings, heroes, soldiers and tasks whether a guide stage is still
 * needed. GuideProxy asks only about stages without a record, and a true from Contains makes it
 * record the stage. A wall under upgrade is asked about separately, as it completes its stage
 * without a record.
 */
namespace Client;

/// <summary>What shows that a player needs a stage of the guide no more.</summary>
internal static class OutgrownStages
{
    private const int TownHallTask = 10;
    private const int FogTask = 20;

    /// <summary>
    /// TrainSoldier asks GuideProxy about CreateFarm, which may record that stage and calls back in
    /// here, so stages must not depend on each other in a circle. Without a wall the level is null,
    /// and null &gt;= 2 is false.
    /// </summary>
    public static bool Contains(EnumNewbieGuide stage) => stage switch
    {
        EnumNewbieGuide.CreateFarm => Best(EnumCityBuildingType.Farm) != null,
        EnumNewbieGuide.TrainSoldier => Proxy<GuideProxy>().IsCompletedByStage(EnumNewbieGuide.CreateFarm) && HasTrained(),
        EnumNewbieGuide.UpgradeWall => Best(EnumCityBuildingType.CityWall)?.level >= 2,
        EnumNewbieGuide.CreateTavern => Best(EnumCityBuildingType.Tavern) != null,
        EnumNewbieGuide.OpenTavernBox => Proxy<PlayerProxy>().GetCountry() is { } civilisation && HasHero(civilisation.hero),
        EnumNewbieGuide.AttackMonster or EnumNewbieGuide.GetSecondHero => HasHero(Data.Config.guideHero),
        EnumNewbieGuide.UpgradeCity => Proxy<PlayerProxy>().GetTownHall() >= 2 && StateOf(TownHallTask) == TaskState.received,
        EnumNewbieGuide.CreateScoutCamp => Best(EnumCityBuildingType.ScoutCamp) != null || StateOf(FogTask) == TaskState.finished,
        EnumNewbieGuide.ExploreFog => StateOf(FogTask) == TaskState.received,
        EnumNewbieGuide.ChapterTaskReward => Proxy<TaskProxy>().ChapterId >= 2,
        _ => false,
    };

    private static TaskState StateOf(int taskId) => Proxy<TaskProxy>().GetTaskState(taskId);

    private static CityBuildingInfo? Best(EnumCityBuildingType type) => Proxy<CityBuildingProxy>().GetBuildingInfoByType(type);

    private static bool HasHero(int heroId)
    {
        Proxy<HeroProxy>().GetHerosBySort(out var own, out _, out _, HeroProxy.SortType.None);
        return own.Exists(hero => hero.config.hero_id == heroId);
    }

    /// <summary>
    /// One entry alone must exceed the sum of all starting numbers: if those were 100 and 50, 150
    /// would not do, but 151 would.
    /// </summary>
    private static bool HasTrained() =>
        Proxy<PlayerProxy>().GetSoldiersInCity().Values.Any(soldiers => soldiers.num > Data.Config.initialArmsNum.Sum());

    public static bool IsWallBeingUpgraded() =>
        Best(EnumCityBuildingType.CityWall) is { } wall && Proxy<PlayerProxy>().GetBuildQueueByBuildingIndex(wall.buildingIndex) != null;
}
