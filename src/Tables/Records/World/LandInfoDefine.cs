namespace Tables;

/// <summary>Footprint of a map object kind.</summary>
public class LandInfoDefine : IComputedKey
{
    public int id; // an alliance building uses row kentity_type × 100 of its building type
    public int type;
    public int level;
    public int land;
    public int cover;
    public int forbidden_area;
    public int territory_area;
    public int lod;

    int IComputedKey.Key => (type * 100) + level;
}
