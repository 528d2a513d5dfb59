namespace Tables;

/// <summary>Exchange behaviours of an activity.</summary>
public class ActivityConversionTypeDefine
{
    public int ID;
    public int activityId;
    public int vipLimit;
    public int timeLimit;
    public List<string> conversionItem = null!; // item id and an amount joined by "*"
    public int itemPackage;
    public List<string> civilizationRewardGroup = null!; // civilisation number and a reward group id joined by "*"
}
