namespace Tables;

/// <summary>Default building positions on the city grid.</summary>
public class DefaultBuildingDefine
{
    public int id;
    public int x;
    public int y;
    [Refers<CityBuildingDefine>]
    public int building_id;
}
