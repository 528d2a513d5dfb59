namespace Tables;

/// <summary>What happens to activity items when an activity ends.</summary>
public class ActivityEndHandingDefine
{
    [Refers<ActivityDefine>]
    public int activityId;
    [Refers<ItemDefine>]
    public int conversionItem;
    public int conversionNum;
    [Refers<RewardGroupDefine>]
    public int itemPackage;
    public int mailID;
}
