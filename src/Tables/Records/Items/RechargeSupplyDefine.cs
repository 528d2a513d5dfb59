namespace Tables;

/// <summary>City-supply cards.</summary>
public class RechargeSupplyDefine
{
    public int id;
    public int l_nameID;
    public int price;
    public int give_gem;
    public int continue_days;
    public int item_package;
    public int l_desID;
    public int desData;
    public string background = "";
    public int rechargeProgress;
    public int mailID;
    public int discount;
    public int discount_price;
    public int discount_item;
}
