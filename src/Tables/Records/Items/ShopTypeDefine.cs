namespace Tables;

/// <summary>Shops.</summary>
public class ShopTypeDefine
{
    public int id;
    public int exist_time;
    public int cooling_time;
    public int num;
    [Parts("shelf*count")]
    public List<string> commodity_num = null!;
    public int refresh;
    public int time;
    [Parts("currency*amount")]
    public List<string> refresh_price = null!;
}
