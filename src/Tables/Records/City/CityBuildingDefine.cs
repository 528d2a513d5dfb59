/*
 * Describes each building type, with its texts, menu buttons and placement data.
 * CityBuildingLevelDefine, DefaultBuildingDefine and QuantityDefine refer to these rows.
 */
namespace Tables;

/// <summary>One row per building type.</summary>
public class CityBuildingDefine : IComputedKey
{
    public int id; // the building type
    public int l_nameId;
    public int l_descId;
    public int l_descId2;
    public int size;
    [Among<EnumBuildingGroupType>]
    public int group;
    [Refers<BuildingMenuDataDefine>]
    public List<int> menuButtons = null!;
    public int isMove;
    public int type;
    public List<int> build_landform = null!;
    public int order;
    public string build_effect = "";
    public int scale_show;
    public int demolish;
    public List<string> strategy_value = null!;
    public int power_load;
    public List<int> displacement = null!;
    public int power_cut;
    public int demolition_time;

    /// <summary>
    /// The key is read from type and not from id, so a change to type moves the row even if id
    /// stays the same.
    /// </summary>
    int IComputedKey.Key => type;
}
