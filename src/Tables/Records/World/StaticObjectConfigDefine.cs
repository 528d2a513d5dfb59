namespace Tables;

/// <summary>Fixed map object positions.</summary>
public class StaticObjectConfigDefine
{
    public int id;
    public int PosX;
    public int PosY;
}
