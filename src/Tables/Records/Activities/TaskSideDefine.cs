/*
 * Holds the side tasks, keyed by group1 and id together, with the castle level and building
 * required to show them. The type, param1 and param2 follow the rules of the main tasks.
 */
namespace Tables;

/// <summary>Side tasks.</summary>
[TwoKeys]
[Numbered(0, By = nameof(TaskSideDefine.group1))]
public class TaskSideDefine
{
    public int group1; // first key; tasks arrive with the key group1 × 10000 + id
    /// <summary>
    /// Must stay below 10000 to keep the combined key unambiguous: group1 2 and id 5 give 20005.
    /// </summary>
    public int id; // second key
    public int l_nameId;
    public int l_desc;
    [SameAs<TaskMainDefine>(nameof(TaskMainDefine.type))]
    public int type;
    [SameAs<TaskMainDefine>(nameof(TaskMainDefine.param1))]
    public int param1;
    [SameAs<TaskMainDefine>(nameof(TaskMainDefine.param2))]
    public int param2;
    public int param3;
    public int require;
    [Refers<RewardGroupDefine>]
    public int rewardGroup;
    [Refers<CityCastleLvDefine>]
    public int showLevelReq;
    [Refers<CityBuildingDefine>]
    public int showBuildingReq;
    public int group2;
    public int order;
    [Sprite]
    public string iconImg = "";
}
