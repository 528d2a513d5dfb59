namespace Tables;

/// <summary>Loading-screen tips with their chance.</summary>
public class LoadTipsDefine
{
    public int ID;
    public int l_tipId;
    public int chance;
}
