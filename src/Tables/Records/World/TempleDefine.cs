/*
 * Describes one holy land: its kind and level, the monsters and reward tied to it, the buffs it
 * lists, and the limits and times of fighting over it. Unlike PassDefine it has no province or
 * position columns.
 */
namespace Tables;

/// <summary>One row per holy land (temple, shrine).</summary>
[Numbered(10_000)]
public class TempleDefine
{
    public int id;
    public int index;
    [Text]
    public int name;
    public int l_desc;
    public int l_desc2;
    [Among(1, 2, 3, 4)]
    public int temple_type;
    [Among(1, 2, 3, 4)]
    public int level;
    [Template]
    public string model = "";
    [Template]
    public string img_ui = "";
    [Sprite]
    public string icon_ui = "";
    [Refers<WorldMonsterTroopsDefine>]
    public int monster_id;
    public int army_capacity;
    public int capture_time;
    public int cooldown_time;
    public int loss_rate;
    [Refers<RewardGroupDefine>]
    public int capture_reward;
    public string tip = "";
    /// <summary>
    /// Three separate buff lists without a declared target table, in contrast to buff below, whose
    /// entries refer to NormalStatusDefine.
    /// </summary>
    public List<int> battle_buff = null!;
    public List<int> economy_buff = null!;
    public List<int> guild_buff = null!;
    /// <summary>
    /// The columns from here to defaultFlag repeat those of PassDefine in name and order, so code
    /// handling both has to treat buff apart, as it is a list here.
    /// </summary>
    public int openMileStone;
    public int armyCntLimit;
    public int marchCntLimit;
    [Refers<NormalStatusDefine>]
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
    [Template]
    public string protectEffect = "";
    public string icon = "";
    public string icon1 = "";
    public string defaultFlag = "";
}
