/*
 * Carries the data of one troop kind at one level: texts and art, unlocking research, combat
 * values, skills, frame counts, and the costs of training and treatment. It has no logic of its
 * own; the links to research, skills, items and city ages are declared by attributes on the
 * columns.
 */
namespace Tables;

/// <summary>One row per troop kind and level.</summary>
public class TroopDefine
{
    public int id;
    [Text]
    public int name;
    [Among(1, 2, 3, 4, 5)]
    public int type;
    public int l_typeName;
    [Among(1, 2, 3, 4, 5)]
    public int rank;
    public int series;
    [Text]
    public int desc;
    [Refers<ScienceDefine>]
    public int client_class_unlock;
    [Refers<ScienceDefine>]
    public int class_unlock;
    [Sprite]
    public string armsShow = "";
    [Sprite]
    public string icon = "";
    [Template]
    public string armsModel = "";
    public int sort;
    public int order;
    public int action_type;
    /// <summary>
    /// Refers to the age column of CityAgeSizeDefine, named explicitly here.
    /// </summary>
    [Refers<CityAgeSizeDefine>(nameof(CityAgeSizeDefine.age))]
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
    [Refers<TroopSkillDefine>]
    public int skill1;
    [Refers<TroopSkillDefine>]
    public int skill2;
    [Refers<TroopSkillDefine>]
    public int skill3;
    /// <summary>
    /// The pattern picks the digits after a leading "2*", so "2*1001*5" yields item 1001, while
    /// "1*500" yields no item reference at all.
    /// </summary>
    [Price]
    [Refers<ItemDefine>(Like = @"(?<=^2\*)[0-9]+")]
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
    /// <summary>
    /// Uses the same entry form and item pattern as resource_cost, so a change to the price format
    /// touches both.
    /// </summary>
    [Price]
    [Refers<ItemDefine>(Like = @"(?<=^2\*)[0-9]+")]
    public List<string> treatment_resource_cost = null!;
    public int treatment_time_cost;
    public string bg_name = "";
    public int bg_scale;
    public List<int> bg_pos = null!;
    public int mysteryStoreCD;
}
