namespace Tables;

/// <summary>VIP points per login day.</summary>
public class VipDayPointDefine
{
    public int id;
    public int day;
    public int point;
}
