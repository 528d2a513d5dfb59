namespace Tables;

/// <summary>Jump targets of a jump type.</summary>
public class JumpTypeDefine
{
    public int ID; // read as ids type × 1000 + 1 upward until the first missing id
    public int group;
    public int type;
    public int typeData1;
    public int typeData2;
}
