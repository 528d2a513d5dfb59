namespace Tables;

/// <summary>Formation layout: spacing per facing, group and type.</summary>
public class SquareSpacingDefine
{
    public int ID;
    public int towards;
    public int group;
    public int type;
    public int spacing;
}
