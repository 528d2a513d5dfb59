/*
 * Lays out one expedition battle per row: the map file, camera, player city, troop and rally
 * starts, a boss, a target city and up to five monster kinds. Columns with the same number belong
 * together, so monster 2 takes its id, start data and refresh rule from the three monster2
 * columns. ExpeditionDefine picks a row through its battleID.
 */
namespace Tables;

/// <summary>Expedition battle maps.</summary>
public class ExpeditionBattleDefine
{
    public int ID { get; set; }
    [Text]
    public int nameID;
    /// <summary>
    /// The name goes in place of {0}, so a mapID of abc stands for the built file
    /// data/abc_data.bytes.
    /// </summary>
    [BuiltFile("data/{0}_data.bytes")]
    public string mapID = "";
    public List<int> mapSize = null!;
    public List<int> initialCamera = null!;
    public int deviationX;
    public int deviationY;
    public string playerCitySkin = "";
    public List<int> playerCityBornInfo = null!;
    public int playerCityMaxNumber;
    public List<int> playerRallyBornInfo = null!;
    /// <summary>
    /// The five joinRally columns are single numbers, unlike the list in playerRallyBornInfo.
    /// </summary>
    public int joinRallyBornInfo1;
    public int joinRallyBornInfo2;
    public int joinRallyBornInfo3;
    public int joinRallyBornInfo4;
    public int joinRallyBornInfo5;
    public List<int> playerBornInfo1 = null!;
    public List<int> playerBornInfo2 = null!;
    public List<int> playerBornInfo3 = null!;
    public List<int> playerBornInfo4 = null!;
    public List<int> playerBornInfo5 = null!;
    /// <summary>
    /// Cell rules pass over 0, so a battle without a boss can leave 0 here.
    /// </summary>
    [Refers<WorldBarbarianDefine>]
    public int bossID;
    public List<int> bossBornInfo = null!;
    public string targetCitySkin = "";
    public int targetCityMonsterID;
    public int targetCityGuardTowerlevel;
    public List<int> targetCityBornInfo = null!;
    public List<int> monsterRefreshTimes = null!;
    [Refers<WorldBarbarianDefine>]
    public int monster1ID;
    public List<int> monster1BornInfo = null!;
    public List<int> monster1RefreshRule = null!;
    [Refers<WorldBarbarianDefine>]
    public int monster2ID;
    public List<int> monster2BornInfo = null!;
    public List<int> monster2RefreshRule = null!;
    [Refers<WorldBarbarianDefine>]
    public int monster3ID;
    public List<int> monster3BornInfo = null!;
    public List<int> monster3RefreshRule = null!;
    [Refers<WorldBarbarianDefine>]
    public int monster4ID;
    public List<int> monster4BornInfo = null!;
    public List<int> monster4RefreshRule = null!;
    [Refers<WorldBarbarianDefine>]
    public int monster5ID;
    public List<int> monster5BornInfo = null!;
    public List<int> monster5RefreshRule = null!;
    public int rangeDistance;
}
