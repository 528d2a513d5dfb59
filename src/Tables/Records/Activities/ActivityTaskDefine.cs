/*
 * Describes one activity task per row: a condition with its parameters, and the rewards for
 * meeting it. Ids are grouped by hundreds, so a stage can name a whole group. Several column rules
 * depend on condition or specialNum, so changing either also changes which cells are checked.
 */
namespace Tables;

/// <summary>Tasks of an activity.</summary>
[Numbered(100, By = nameof(ActivityTaskDefine.group))]
public class ActivityTaskDefine
{
    public int id; // a stage's task group g holds ids g × 100 + 1 upward, read until the first missing id (at most 99)
    [Refers<ActivityDefine>]
    public int activityType;
    public int group;
    [Member("TaskConditionType")]
    public int condition;
    public int lv;
    /// <summary>
    /// With condition 1013, entry 0 names a building, and with 1024 a currency. ButLast leaves out
    /// the final entry, so a list of one entry holds just the goal and no reference.
    /// </summary>
    [Refers<CityBuildingDefine>(If = "condition=1013,1044,1045", Entry = 0, ButLast = true)]
    [Refers<CurrencyDefine>(If = "condition=1024,1025,1047,1055", Entry = 0, ButLast = true)]
    [AtLeast(0, If = "condition!=0")]
    public List<int> param = null!;
    [Text]
    public int desc;
    [Text]
    public int title;
    public int paging;
    public int order;
    public int hide;
    public int reward_give_type;
    [AtLeast(1, If = "condition!=0")]
    [Refers<RewardGroupDefine>]
    public List<string> reward = null!;
    [AtLeast(1, If = "specialNum!=0")]
    [Refers<RewardGroupDefine>]
    public int specialReward;
    public int specialNum;
    public int point;
    public int point_group;
    public int mail_ID;
    [Refers<JumpTypeDefine>(Form = "{0}001")]
    public int jump_type;
    [Sprite]
    public string show_icon = "";
}
