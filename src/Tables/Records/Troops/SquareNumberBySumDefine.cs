namespace Tables;

/// <summary>Formation layout: units shown for a range of soldier numbers per group and type.</summary>
public class SquareNumberBySumDefine
{
    public int ID;
    [Member("ENMU_FORMATION_TYPE")]
    public int group;
    [Member("ENUM_FORMATION_CATEGORY")]
    public int type;
    public int rangeMin;
    public int rangeMax;
    public int num;
}
