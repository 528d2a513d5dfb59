namespace Tables;

/// <summary>One row per barbarian, barbarian fort and world monster.</summary>
public class WorldBarbarianDefine
{
    public int id;
    public int l_nameId;
    public int l_descId;
    public int level;
    public int type;
    public int subtype;
    public string headIcon = "";
    public string mailIcon = "";
    public string mapIcon = "";
    public string subscriptIcon = "";
    public string modelId = "";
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
    public int monster_id;
    public int recover;
    public int lootReward;
    public int damageReward;
    public int allianceGift;
    public string emailId = "";
    public int mysteryStoreCD;
    public int openMileStone;
    public int battleType;
}
