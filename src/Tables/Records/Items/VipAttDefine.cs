namespace Tables;

/// <summary>VIP attributes per level group.</summary>
public class VipAttDefine
{
    public int id;
    public int levelGroup;
    public int levelGroupNum;
    public int newSign;
    public int att;
    public int l_attID;
    public int add;
}
