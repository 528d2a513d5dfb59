namespace Tables;

/// <summary>How many buildings of a type a castle level allows.</summary>
public class QuantityDefine
{
    public int quantity_id;
    public int building_id;
    public int castle_lv;
    public int quantities;
}
