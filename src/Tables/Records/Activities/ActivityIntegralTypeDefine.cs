namespace Tables;

/// <summary>Point rules of an activity.</summary>
public class ActivityIntegralTypeDefine
{
    [Refers<ActivityDefine>(nameof(ActivityDefine.activityType), Like = "^[0-9]{1,3}")]
    public int ID;
    public int group;
    [Member("TaskConditionType")]
    public int type;
    public int data;
    public int num;
    public int point;
}
