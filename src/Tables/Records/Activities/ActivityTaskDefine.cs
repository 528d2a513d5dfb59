namespace Tables;

/// <summary>Tasks of an activity.</summary>
public class ActivityTaskDefine
{
    public int id; // a stage's task group g holds ids g × 100 + 1 upward, read until the first missing id (at most 99)
    public int activityType;
    public int group;
    public int condition;
    public int lv;
    public List<int> param = null!;
    public int desc; // text id
    public int title; // text id
    public int paging;
    public int order;
    public int hide;
    public int reward_give_type;
    public List<string> reward = null!;
    public int specialReward;
    public int specialNum;
    public int point;
    public int point_group;
    public int mail_ID;
    public int jump_type;
    public string show_icon = "";
}
