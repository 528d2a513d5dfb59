/*
 * A plain record; as the T of a table its fields are filled by position, not by name.
 */
namespace Tables;

/// <summary>Exchange behaviours of an activity.</summary>
public class ActivityConversionTypeDefine
{
    public int ID;
    [Refers<ActivityDefine>]
    public int activityId;
    public int vipLimit;
    public int timeLimit;
    /// <summary>
    /// "1*100|2*50" is read as two strings, "1*100" and "2*50", still unsplit at the star.
    /// </summary>
    [Parts("item*amount")]
    [Refers<ItemDefine>]
    public List<string> conversionItem = null!;
    [Refers<RewardGroupDefine>]
    public int itemPackage;
    [Parts("civilisation*group")]
    [Refers<ChooseInfluenceDefine>]
    [Refers<RewardGroupDefine>(Part = 1)]
    public List<string> civilizationRewardGroup = null!;
}
