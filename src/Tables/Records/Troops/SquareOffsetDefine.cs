namespace Tables;

/// <summary>Formation layout: x and z offsets per group and type.</summary>
public class SquareOffsetDefine
{
    public int ID;
    [Among(1, 2, 3, 4)]
    public int group;
    [Among(1, 2, 3)]
    public int type;
    [Signed]
    public int offsetX;
    [Signed]
    public int offsetZ;
}
