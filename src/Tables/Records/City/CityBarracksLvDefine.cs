namespace Tables;

/// <summary>Training capacity per barracks level and army type.</summary>
public class CityBarracksLvDefine : IComputedKey
{
    public int ID; // army type × 100 + barracks level
    public int army_type;
    public int city_barracks_lv;
    public int training_capacity;

    int IComputedKey.Key => (army_type * 100) + city_barracks_lv;
}
