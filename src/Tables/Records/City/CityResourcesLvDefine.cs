namespace Tables;

/// <summary>Production per resource building type and level.</summary>
public class CityResourcesLvDefine : IComputedKey
{
    public int ID; // building type × 100 + level
    public int type;
    public int resources_lv;
    public int resources_basics;
    public int resources_min;
    public int resources_max;

    int IComputedKey.Key => (type * 100) + resources_lv;
}
