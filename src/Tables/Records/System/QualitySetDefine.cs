namespace Tables;

/// <summary>Graphics quality values per type for the three quality levels.</summary>
public class QualitySetDefine : IComputedKey
{
    public int ID;
    [Member("QualitySetType")]
    public int type;
    public int quality1;
    public int quality2;
    public int quality3;

    int IComputedKey.Key => type;
}
