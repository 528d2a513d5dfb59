namespace Tables;

/// <summary>Formation layout: spacing per facing, group and type.</summary>
public class SquareSpacingDefine
{
    public int ID;
    [Among(1, 2)]
    public int towards;
    [Among(0, 1, 2, 3, 4)]
    public int group;
    [Among(0, 1, 2, 3, 4)]
    public int type;
    public int spacing;
}
