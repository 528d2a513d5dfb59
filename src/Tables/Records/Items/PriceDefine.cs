namespace Tables;

/// <summary>Purchase prices.</summary>
public class PriceDefine
{
    public int id;
    public int recharge_id;
    public int recharge_type_id;
    public int l_nameID;
    [Parts("number")]
    public string price = "";
    public int recharge_type;
}
