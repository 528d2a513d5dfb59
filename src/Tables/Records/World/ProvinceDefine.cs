namespace Tables;

/// <summary>Provinces.</summary>
public class ProvinceDefine
{
    public int id;
    public int name;
    public int isborn;
    public int reflect;
}
