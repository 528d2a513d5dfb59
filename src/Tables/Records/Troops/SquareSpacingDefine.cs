namespace Tables;

/// <summary>Formation layout: spacing per facing, group and type.</summary>
public class SquareSpacingDefine
{
    public int ID;
    [Among(1, 2)]
    public int towards;
    [Member("ENMU_FORMATION_TYPE")]
    public int group;
    [Member("ENUM_FORMATION_CATEGORY")]
    public int type;
    public int spacing;
}
