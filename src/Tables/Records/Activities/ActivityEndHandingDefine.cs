namespace Tables;

/// <summary>What happens to activity items when an activity ends.</summary>
public class ActivityEndHandingDefine
{
    public int activityId;
    public int conversionItem;
    public int conversionNum;
    public int itemPackage;
    public int mailID;
}
