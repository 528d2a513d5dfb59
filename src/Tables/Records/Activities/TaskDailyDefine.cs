/*
 * Holds the daily tasks of each age, keyed by age and id together, so an id may occur again in
 * another age. The type and its first two parameters follow the column rules of TaskMainDefine.
 */
namespace Tables;

/// <summary>Daily tasks per age.</summary>
[TwoKeys]
[Numbered(0, By = nameof(TaskDailyDefine.age))]
public class TaskDailyDefine
{
    [Refers<CityAgeSizeDefine>(nameof(CityAgeSizeDefine.age))]
    public int age; // first key; tasks arrive with the key age × 10000000 + id
    /// <summary>
    /// Must stay below 10000000 to keep the combined key unambiguous: age 3 and id 12 give
    /// 30000012.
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
    public List<int> param4 = null!;
    public int require;
    [Refers<RewardGroupDefine>]
    public int reward;
    public int order;
    [Sprite]
    public string iconImg = "";
    public int score;
}
