namespace Tables;

/// <summary>Formation layout: x and z offsets per group and type.</summary>
public class SquareOffsetDefine
{
    public int ID;
    public int group;
    public int type;
    public int offsetX;
    public int offsetZ;
}
