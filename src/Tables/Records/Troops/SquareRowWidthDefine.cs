namespace Tables;

/// <summary>Formation layout: row width per group and type.</summary>
public class SquareRowWidthDefine
{
    public int ID;
    public int group;
    public int type;
    public int RowWidth;
}
