namespace Tables;

/// <summary>How many buildings of a type a castle level allows.</summary>
public class QuantityDefine
{
    public int quantity_id;
    [Refers<CityBuildingDefine>]
    public int building_id;
    [Refers<CityCastleLvDefine>]
    public int castle_lv;
    public int quantities;
}
