namespace Tables;

/// <summary>Shops.</summary>
public class ShopTypeDefine
{
    public int id;
    public int exist_time;
    public int cooling_time;
    public int num;
    public List<string> commodity_num = null!;
    public int refresh;
    public int time;
    public List<string> refresh_price = null!; // one per refresh, each made of parts separated by "*", the second part being the gem price
}
