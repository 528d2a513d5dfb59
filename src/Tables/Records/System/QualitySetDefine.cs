namespace Tables;

/// <summary>Graphics quality values per type for the three quality levels.</summary>
public class QualitySetDefine
{
    public int ID;
    public int type;
    public int quality1;
    public int quality2;
    public int quality3;
}
