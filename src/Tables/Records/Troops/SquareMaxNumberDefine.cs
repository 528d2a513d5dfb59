namespace Tables;

/// <summary>Formation layout: maximum units per group and type.</summary>
public class SquareMaxNumberDefine
{
    public int ID;
    public int group;
    public int type;
    public int num;
}
