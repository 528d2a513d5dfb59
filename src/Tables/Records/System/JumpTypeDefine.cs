namespace Tables;

/// <summary>Jump targets of a jump type.</summary>
public class JumpTypeDefine
{
    public int ID; // read as ids type × 1000 + 1 upward until the first missing id
    [Refers<RechargeFirstDefine>(nameof(RechargeFirstDefine.jump_type))]
    public int group;
    [Member("Way")]
    public int type;
    [Refers<OpenUiDefine>(If = "type=0,200")]
    [Refers<CityBuildingDefine>(If = "type=300")]
    [Among<EnumBuildingGroupType>(If = "type=400")]
    [Member("RssType", If = "type=600")]
    public int typeData1;
    [Refers<OpenUiDefine>(If = "type=200")]
    [Refers<BuildingMenuDataDefine>(If = "type=300")]
    public int typeData2;
}
