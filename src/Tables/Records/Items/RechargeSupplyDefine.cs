/*
 * Describes cards that name PriceDefine rows twice, in price and in discount_price, so a changed
 * key there has to be followed in both columns, and discount_item likewise follows ItemDefine.
 */
namespace Tables;

/// <summary>City-supply cards.</summary>
public class RechargeSupplyDefine
{
    public int id;
    public int l_nameID;
    [Refers<PriceDefine>]
    public int price;
    public int give_gem;
    public int continue_days;
    [Refers<RewardGroupDefine>]
    public int item_package;
    public int l_desID;
    public int desData;
    [Sprite]
    public string background = "";
    public int rechargeProgress;
    public int mailID;
    public int discount;
    [Refers<PriceDefine>]
    public int discount_price;
    [Refers<ItemDefine>]
    public int discount_item;
}
