/*
 * Judges from the player's progress whether a stage of the guide can be passed over. HasOutgrown
 * picks one test for the stage, and the small helpers answer it from tasks, buildings, heroes and
 * soldiers. The tests only read state, so they can be asked again at any time.
 */
namespace Client;

// What shows that a player needs a stage no more.
public sealed partial class GuideProxy
{
    private const int TownHallTask = 10;
    private const int FogTask = 20;

    private static TaskState StateOf(int taskId) => Proxy<TaskProxy>().GetTaskState(taskId);

    private static bool HasHero(int heroId) => false; // Joint(player): HeroProxy.GetHerosBySort, first list

    private static bool HasTrained() => false; // Joint(player): GetSoldiersInCity, any num > sum of initialArmsNum

    private static bool IsWallBeingUpgraded() => false; // Joint(city): the wall's index is in GetBuildQueue

    private static long LevelOf(int type) => -1; // Joint(city): GetBuildingInfoByType

    /// <summary>
    /// Both conditions of UpgradeCity must hold: a town hall at 2 with TownHallTask in a state
    /// other than received leaves the stage in force. A stage without a line of its own counts as
    /// still needed.
    /// </summary>
    private bool HasOutgrown(EnumNewbieGuide stage) => stage switch
    {
        EnumNewbieGuide.CreateFarm => LevelOf(2) >= 0,
        EnumNewbieGuide.TrainSoldier => IsCompletedByStage(EnumNewbieGuide.CreateFarm) && HasTrained(),
        EnumNewbieGuide.UpgradeWall => LevelOf(6) >= 2,
        EnumNewbieGuide.CreateTavern => LevelOf(18) >= 0,
        EnumNewbieGuide.OpenTavernBox => Proxy<PlayerProxy>().GetCountry() is { } civilisation && HasHero(civilisation.hero),
        EnumNewbieGuide.AttackMonster or EnumNewbieGuide.GetSecondHero => HasHero(Data.Config.guideHero),
        EnumNewbieGuide.UpgradeCity => Proxy<PlayerProxy>().GetTownHall() >= 2 && StateOf(TownHallTask) == TaskState.received,
        EnumNewbieGuide.CreateScoutCamp => LevelOf(28) >= 0 || StateOf(FogTask) == TaskState.finished,
        EnumNewbieGuide.ExploreFog => StateOf(FogTask) == TaskState.received,
        EnumNewbieGuide.ChapterTaskReward => Proxy<TaskProxy>().ChapterId >= 2,
        _ => false,
    };
}
