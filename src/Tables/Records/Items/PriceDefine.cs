/*
 * Links a purchase to its price and to the row of the recharge table that it belongs to.
 */
namespace Tables;

/// <summary>Purchase prices.</summary>
public class PriceDefine
{
    public int id;
    [Once]
    public int recharge_id;
    /// <summary>
    /// The table depends on recharge_type: 1 leads to VipDefine and 9 to RechargeFirstDefine, for
    /// example. Type 2 matches the group column of RechargeSaleDefine and not its key. For the
    /// types listed the value must be at least 1.
    /// </summary>
    [AtLeast(1, If = "recharge_type=1,2,3,4,5,8,9")]
    [Refers<VipDefine>(If = "recharge_type=1")]
    [Refers<RechargeSaleDefine>(nameof(RechargeSaleDefine.group), If = "recharge_type=2")]
    [Refers<RechargeDailySpecialDefine>(If = "recharge_type=3")]
    [Refers<RechargeGemMallDefine>(If = "recharge_type=4")]
    [Refers<RechargeSupplyDefine>(If = "recharge_type=5")]
    [Refers<RechargeLimitTimeBagDefine>(If = "recharge_type=8")]
    [Refers<RechargeFirstDefine>(If = "recharge_type=9")]
    public int recharge_type_id;
    public int l_nameID;
    [Parts("number")]
    public string price = "";
    [Member("RechargeType")]
    public int recharge_type;
}
