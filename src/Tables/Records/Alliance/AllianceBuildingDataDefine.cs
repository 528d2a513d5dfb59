namespace Tables;

/// <summary>Cost of the n-th alliance building of a type.</summary>
[Numbered(10_000, By = nameof(AllianceBuildingDataDefine.type))]
public class AllianceBuildingDataDefine
{
    public int ID; // building type × 10000 + n
    [Refers<AllianceBuildingTypeDefine>]
    public int type;
    public int orderNum;
    public int food;
    public int wood;
    public int stone;
    public int coin;
    public int fund;
}
