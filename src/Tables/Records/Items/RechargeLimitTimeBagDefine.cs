/*
 * Describes packs in which type decides how data1 is to be read, so the two must be changed
 * together.
 */
namespace Tables;

/// <summary>Limited-time packs.</summary>
public class RechargeLimitTimeBagDefine
{
    public int id;
    public int l_nameID;
    [Refers<PriceDefine>]
    public int price;
    [Member("RechargeMallTimeTriggerType")]
    public int type;
    /// <summary>
    /// A CityCastleLvDefine key only in rows whose type is 1; in a row with type 2 the same number
    /// is not held to that table.
    /// </summary>
    [Refers<CityCastleLvDefine>(If = "type=1")]
    public int data1;
    public int data2;
    public List<int> data3 = null!;
    public int limitLvMin;
    public int limitLvMax;
    public int limitTime;
    public int reset;
    public int time;
    [Refers<RewardGroupDefine>]
    public int item_package;
    public int l_desID;
    public int desData1;
    public int desData2;
    [Sprite]
    public string background = "";
    [Sprite]
    public string icon = "";
    public string iconBorder = "";
    [Colour]
    public string stroke_color = "";
    public int mailID;
}
