namespace Tables;

/// <summary>Formation layout: row width per group and type.</summary>
public class SquareRowWidthDefine
{
    public int ID;
    [Member("ENMU_FORMATION_TYPE")]
    public int group;
    [Member("ENUM_FORMATION_CATEGORY")]
    public int type;
    public int RowWidth;
}
