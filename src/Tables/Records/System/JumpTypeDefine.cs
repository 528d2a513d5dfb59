namespace Tables;

/// <summary>Jump targets of a jump type.</summary>
public class JumpTypeDefine
{
    public int ID; // read as ids type × 1000 + 1 upward until the first missing id
    [Refers<RechargeFirstDefine>(nameof(RechargeFirstDefine.jump_type))]
    public int group;
    [Among(0, 100, 200, 300, 400, 500, 600)]
    public int type;
    [Refers<OpenUiDefine>(If = "type=0,200")]
    [Refers<CityBuildingDefine>(If = "type=300")]
    [Among(1, 2, 3, If = "type=400")]
    [Among(10, 11, 28, If = "type=600")]
    public int typeData1;
    [Refers<OpenUiDefine>(If = "type=200")]
    [Refers<BuildingMenuDataDefine>(If = "type=300")]
    public int typeData2;
}
