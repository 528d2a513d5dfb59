namespace Tables;

/// <summary>One row per holy land (temple, shrine).</summary>
public class TempleDefine
{
    public int id;
    public int index;
    public int name; // text id
    public int l_desc;
    public int l_desc2;
    public int temple_type;
    public int level;
    public string model = "";
    public string img_ui = "";
    public string icon_ui = "";
    public int monster_id;
    public int army_capacity;
    public int capture_time;
    public int cooldown_time;
    public int loss_rate;
    public int capture_reward;
    public string tip = "";
    public List<int> battle_buff = null!;
    public List<int> economy_buff = null!;
    public List<int> guild_buff = null!;
    public int openMileStone;
    public int armyCntLimit;
    public int marchCntLimit;
    public List<int> buff = null!;
    public int buffData2;
    public int buffData3;
    public int territorySize;
    public int firstRewardMail;
    public int firstRewardShow;
    public int initProtectTime;
    public int protectTime;
    public int battleTime;
    public int battleTimeAdd;
    public int initMonster;
    public int monsterType;
    public int monsterNum;
    public int emailId1;
    public int emailId2;
    public string modelId = "";
    public string imgShow = "";
    public string iconImg = "";
    public string protectEffect = "";
    public string icon = "";
    public string icon1 = "";
    public string defaultFlag = "";
}
