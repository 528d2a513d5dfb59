/*
 * Holds a map monster's data and computes its own key through IComputedKey, so a row's key can
 * differ from its id. Rewards, troops and alliance gifts are numbers that refer to other tables.
 */
namespace Tables;

/// <summary>One row per barbarian, barbarian fort and world monster.</summary>
public class WorldBarbarianDefine : IComputedKey
{
    private const int Band = 1;

    public int id;
    public int l_nameId;
    public int l_descId;
    public int level;
    [Among(1, 2, 3, 4)]
    public int type;
    public int subtype;
    [Sprite]
    public string headIcon = "";
    [Sprite]
    public string mailIcon = "";
    public string mapIcon = "";
    [Sprite]
    public string subscriptIcon = "";
    [Template]
    public string modelId = "";
    [Refers<RewardGroupDefine>]
    public int reward;
    public int time;
    public int powerAdvise;
    public int armCnt;
    public int armLevel;
    public int ap;
    public int ifRally;
    public int rallyAP;
    public int refreshRadius;
    public int patrol;
    public int chase;
    public int monsterVigilanceRange;
    public int attackRange;
    public int exp;
    public List<int> patrol_time = null!;
    public int patrolSpeed;
    [Refers<WorldMonsterTroopsDefine>]
    public int monster_id;
    public int recover;
    public int lootReward;
    /// <summary>
    /// Refers to group, not ID, so one value can name several stages.
    /// </summary>
    [Refers<WorldMonsterDamageRewardDefine>(nameof(WorldMonsterDamageRewardDefine.group))]
    public int damageReward;
    [Refers<AllianceGiftTypeDefine>]
    public int allianceGift;
    public string emailId = "";
    public int mysteryStoreCD;
    public int openMileStone;
    public int battleType;

    /// <summary>
    /// Type 1 is keyed by level: level 5 gives 1 * 1000 + 5 = 1005, whatever the id. Two such rows
    /// of equal level would share a key, as would another type's row with id 1005.
    /// </summary>
    int IComputedKey.Key => type == Band ? (type * 1000) + level : id;
}
