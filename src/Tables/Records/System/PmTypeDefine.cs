namespace Tables;

/// <summary>GM command groups.</summary>
public class PmTypeDefine
{
    public int ID;
    public int type;
    public string name = "";
}
