namespace Tables;

/// <summary>Daily special packs.</summary>
public class RechargeDailySpecialDefine
{
    public int id;
    public int l_nameID;
    public int price;
    public int alliance_gift;
    public List<int> hero_limit = null!;
    public List<int> item_package = null!;
    public int l_desID;
    public int giftValue;
    public string icon = "";
    public int rechargeProgress;
    public int mailID;
}
