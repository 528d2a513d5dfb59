namespace Tables;

/// <summary>First-recharge steps.</summary>
public class RechargeFirstDefine
{
    public int id;
    public int front_id;
    public int next_id;
    public int type;
    public int price;
    public int need_denar;
    public int item_package;
    public int vip_special_box;
    public int hero_show;
    public int l_desID;
    public int giftValue;
    public string background = "";
    public int mail_id;
    public int jump_type;
}
