namespace Tables;

/// <summary>Wall durability limit per wall level.</summary>
[Numbered]
public class CityWallLvDefine
{
    public int wall_lv;
    public int wall_durability_limit;
}
