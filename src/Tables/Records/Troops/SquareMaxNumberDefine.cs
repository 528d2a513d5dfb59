namespace Tables;

/// <summary>Formation layout: maximum units per group and type.</summary>
public class SquareMaxNumberDefine
{
    public int ID;
    [Among(0, 1, 2, 3, 4)]
    public int group;
    [Among(0, 1, 2, 3, 4)]
    public int type;
    public int num;
}
