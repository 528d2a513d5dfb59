/*
 * Describes sales that reach PriceDefine in two ways, by a shared column and by key.
 */
namespace Tables;

/// <summary>Super-gift sales.</summary>
public class RechargeSaleDefine
{
    public int id;
    public int l_nameID;
    /// <summary>
    /// Holds a value of PriceDefine.recharge_type_id, while price below holds a key of that table,
    /// so the two numbers are not interchangeable.
    /// </summary>
    [Refers<PriceDefine>(nameof(PriceDefine.recharge_type_id))]
    public int group;
    public int gears;
    [Refers<PriceDefine>]
    public int price;
    [Refers<AllianceGiftTypeDefine>]
    public int alliance_gift;
    [Among<SaleTerm>]
    public int giftType;
    public string data1 = "";
    public int data2;
    [Refers<RewardGroupDefine>]
    public int itemPackage;
    /// <summary>
    /// The "l_" prefix alone makes RecordSchema treat the number as a text id, so renaming the
    /// field without it would drop that rule.
    /// </summary>
    public int l_desID1;
    public int desData1;
    public int l_desID2;
    public int desData2;
    public int l_discountID;
    public int discountData;
    public int l_labelID;
    [Sprite]
    public string background = "";
    [Colour]
    public string bannerColour = "";
    [Sprite]
    public string baseRes = "";
    public int rechargeProgress;
    public int mailID;
}
