namespace Tables;

/// <summary>Formation layout: maximum units per group and type.</summary>
public class SquareMaxNumberDefine
{
    public int ID;
    [Member("ENMU_FORMATION_TYPE")]
    public int group;
    [Member("ENUM_FORMATION_CATEGORY")]
    public int type;
    public int num;
}
