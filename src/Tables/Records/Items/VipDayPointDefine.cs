namespace Tables;

/// <summary>VIP points per login day.</summary>
[Numbered]
public class VipDayPointDefine
{
    public int id;
    public int day;
    public int point;
}
