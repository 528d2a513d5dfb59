/*
 * Describes one expedition level per row, with its battle, star goals and rewards. Rows are keyed
 * by level through IComputedKey and not by ID, so level has to be unique.
 */
namespace Tables;

/// <summary>Expedition levels.</summary>
public class ExpeditionDefine : IComputedKey
{
    public int ID { get; set; }
    public int level;
    /// <summary>
    /// Names, by ID, the row that must be reached before this one; a chain that loops back could
    /// never be reached.
    /// </summary>
    [Awaits(nameof(ID))]
    public int frontNumber;
    public List<int> battleCoordinate = null!;
    [Member("ExpeditionLevelType")]
    public int type;
    [Refers<ExpeditionBattleDefine>]
    public int battleID;
    public int times;
    public List<int> starCondition2 = null!;
    public List<int> starCondition3 = null!;
    [Text]
    public List<int> starDesc = null!; // text ids of star goals 1, 2 and 3
    public int troopsNumber;
    [Refers<RewardGroupDefine>]
    public int firstReward;
    [Refers<RewardGroupDefine>]
    public int reward1;
    [Refers<RewardGroupDefine>]
    public int reward2;
    [Refers<RewardGroupDefine>]
    public int reward3;

    int IComputedKey.Key => level;
}
