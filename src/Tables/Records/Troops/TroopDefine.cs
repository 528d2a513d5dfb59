namespace Tables;

/// <summary>One row per troop kind and level.</summary>
public class TroopDefine
{
    public int id;
    public int name; // text id
    public int type;
    public int l_typeName;
    public int rank;
    public int series;
    public int desc; // text id
    public int client_class_unlock;
    public int class_unlock;
    public string armsShow = "";
    public string icon = "";
    public string armsModel = "";
    public int sort;
    public int order;
    public int action_type;
    public int age;
    public int attack;
    public int short_counterattack;
    public int long_counterattack;
    public int defense;
    public int hp;
    public int speed;
    public int l_speedDes;
    public int sea_speed;
    public int capacity;
    public int power;
    public int skill1;
    public int skill2;
    public int skill3;
    [Price]
    public List<string> resource_cost = null!;
    public int time_cost;
    public int march;
    public int target;
    public int range;
    public int normal_pre_frame;
    public int normal_after_frame;
    public int skill_pre_frame;
    public int skill_after_frame;
    public int dis;
    public int monster_type;
    public List<string> eff_trigger = null!;
    public List<string> eff_shift = null!;
    public List<int> ballistic_id = null!;
    public List<int> position = null!;
    public List<string> eff_type = null!;
    [Price]
    public List<string> treatment_resource_cost = null!;
    public int treatment_time_cost;
    public string bg_name = "";
    public int bg_scale;
    public List<int> bg_pos = null!;
    public int mysteryStoreCD;
}
