namespace Tables;

/// <summary>Exchange behaviours of an activity.</summary>
public class ActivityConversionTypeDefine
{
    public int ID;
    public int activityId;
    public int vipLimit;
    public int timeLimit;
    [Parts("item*amount")]
    public List<string> conversionItem = null!;
    public int itemPackage;
    [Parts("civilisation*group")]
    public List<string> civilizationRewardGroup = null!;
}
