namespace Tables;

/// <summary>Reinforcement capacity and help times per alliance-centre level.</summary>
[Numbered]
public class CityUnionLvDefine
{
    public int city_union_lv;
    public int reinforcement_capacity;
    public int help_times;
}
