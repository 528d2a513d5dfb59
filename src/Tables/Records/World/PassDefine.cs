/*
 * Describes one pass: the two provinces it joins, its monsters and rewards, and the limits and
 * times of fighting over it. Much of its layout is shared with TempleDefine.
 */
namespace Tables;

/// <summary>One row per pass (checkpoint between two provinces).</summary>
[Numbered(20_000)]
public class PassDefine
{
    public int id;
    public int index;
    [Text]
    public int name; // text id with a {0} placeholder for the level
    public int l_desc;
    public int l_desc2;
    [Among(1, 2, 3)]
    public int level;
    /// <summary>
    /// province1 goes with posX1 and posY1, province2 with posX2 and posY2; keep each number with
    /// its own position.
    /// </summary>
    public int province1;
    public int posX1;
    public int posY1;
    public int province2;
    public int posX2;
    public int posY2;
    public string model = "";
    [Signed]
    public int rotation;
    [Template]
    public string img_ui = "";
    [Sprite]
    public string icon_ui = "";
    [Refers<WorldMonsterTroopsDefine>]
    public int monster_id;
    public int army_capacity;
    public int loss_rate;
    [Refers<RewardGroupDefine>]
    public int capture_reward;
    public string tip = "";
    /// <summary>
    /// From here to defaultFlag the columns have the same names and order as in TempleDefine. Only
    /// buff differs in type: a single number here, a list there.
    /// </summary>
    public int openMileStone;
    public int armyCntLimit;
    public int marchCntLimit;
    public int buff;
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
