/*
 * Describes a window reached from JumpTypeDefine, through typeData1 for types 0 and 200 and
 * through typeData2 for type 200.
 */
namespace Tables;

/// <summary>Windows that a jump can open.</summary>
public class OpenUiDefine
{
    public int ID;
    [Template]
    public string nameID = "";
    [Signed]
    public int UIType;
    [Refers<SystemOpenDefine>]
    public int systemOpen;
    [Refers<CityBuildingDefine>]
    public int buildType;
    [Refers<ActivityDefine>]
    public int activity;
    [Refers<RechargeListDefine>]
    public int recharge;
}
