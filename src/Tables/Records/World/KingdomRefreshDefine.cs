namespace Tables;

/// <summary>Refresh rules of kingdom objects per area.</summary>
public class KingdomRefreshDefine
{
    public int id;
    public int type_id;
    public int area_id;
    public int refresh_type;
    public List<string> refresh_weight = null!;
    public int count_low;
    public int count_hight;
    public int limit;
    public int time;
    public int area_lv;
}
