namespace Client;

/// <summary>The stages of the guide that leads a new player.</summary>
public enum EnumNewbieGuide
{
    CreateFarm = 1,
    TrainSoldier,
    UpgradeWall,
    CreateTavern,
    OpenTavernBox,
    SearchMonster,
    AttackMonster,
    GetSecondHero,
    UpgradeCity,
    CreateScoutCamp,
    ExploreFog,
    ChapterTaskReward,
}
