/*
 * Holds the battle parameters of a skill: when it fires, whom it targets, its damage and recovery,
 * and the statuses it adds or removes. SkillsGroupDefine.skills gathers these rows for a skill
 * level. From here status_self and status_enemy lead to SkillStatusDefine, and attrType leads to
 * BuffTypeDefine.
 */
namespace Tables;

/// <summary>Battle skill parameters.</summary>
public class SkillsDefine
{
    public int id;
    /// <summary>
    /// The attribute lists 0 and 99 as the allowed values, so a new action type has to be added
    /// there too.
    /// </summary>
    [Among(0, 99)]
    public int action_type;
    public List<int> autoActiveParma = null!;
    public int autoTroopsCondition;
    public int autoArmsType;
    public int autoArmsParm;
    public int autoArmsNumType;
    public int autoArmsNumParm;
    public int autoActiveRate;
    public int autoActiveInterval;
    public int skill_cost;
    public int find_target;
    public List<int> target = null!;
    public int cast_type;
    public List<int> skill_target_range = null!;
    public List<int> moreDmgPower = null!;
    public int number_limit;
    public int recovery;
    public List<int> fury_recovery = null!;
    public int fury_deduct;
    public int rate;
    public List<int> status_target = null!;
    public int statusDelType;
    public List<int> statusDelID = null!;
    public int statusDelMaxNumber;
    public int delRate;
    [Refers<BuffTypeDefine>]
    public List<int> attrType = null!;
    /// <summary>
    /// Amounts may be negative, so code that reads them must not assume an increase.
    /// </summary>
    [Signed]
    public List<int> attrNumber = null!;
    public int damage_rate1;
    public int skill_cd;
    public int skill_range;
    /// <summary>
    /// The underscore keeps the name apart from the C# keyword object.
    /// </summary>
    public List<int> object_ = null!;
    public int type;
    public List<int> skill_value = null!;
    /// <summary>
    /// Holds SkillStatusDefine ids; status_self_del and status_enemy_del declare no such reference.
    /// </summary>
    [Refers<SkillStatusDefine>]
    public List<int> status_self = null!;
    [Refers<SkillStatusDefine>]
    public List<int> status_enemy = null!;
    public List<int> status_self_del = null!;
    public List<int> status_enemy_del = null!;
    public List<int> eff_id = null!;
    public List<int> eff_loc = null!;
    public List<int> economy_buff = null!;
    public List<int> battle_buff = null!;
    public int ballistic_id;
    public List<int> dis_status = null!;
    public List<string> dis_skills = null!;
    public int skipping_delay;
}
