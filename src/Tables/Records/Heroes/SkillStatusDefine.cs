/*
 * Describes a status that takes effect in battle: its timing, damage and healing power, stacking,
 * removal, immunity and display. SkillsDefine refers to these rows through status_self and
 * status_enemy, and the attribute columns lead on to BuffTypeDefine.
 */
namespace Tables;

/// <summary>Battle statuses (buffs and debuffs).</summary>
public class SkillStatusDefine
{
    public int id;
    /// <summary>
    /// This text id is held as a string, while descID holds one as an integer.
    /// </summary>
    [Text]
    public string nameID = "";
    public string showIcon = "";
    [Text]
    public int descID; // name text id, 0 = none
    public int level;
    [Template]
    public string showEffect = "";
    public int type;
    [Refers<BuffTypeDefine>]
    public List<int> value_type = null!;
    /// <summary>
    /// Amounts may be negative here; value2 and attrNumber carry no such mark.
    /// </summary>
    [Signed]
    public List<int> value = null!;
    public int is_good;
    public int remain_time;
    public int gab_time;
    public int statusMoment;
    public int statusDamagePower;
    public int statusHealPower;
    public int rate;
    public List<int> skill_id = null!;
    public int battleEffectType;
    public int overlayType;
    public int coexistRule;
    public int overlay;
    public int refreshRoundRule;
    public int delRule;
    public int silentType;
    public int silentRate;
    public int immuneType;
    public int immuneRate;
    /// <summary>
    /// This column and the numbered ones after it carry no text mark, unlike nameID and descID.
    /// </summary>
    public int desc1;
    public int descID1;
    public int desc2;
    public int descID2;
    public int desc3;
    public int descID3;
    public int desc4;
    public int descID4;
    /// <summary>
    /// Holds BuffTypeDefine ids as text, while value_type holds them as integers, so comparing the
    /// two needs a conversion.
    /// </summary>
    [Refers<BuffTypeDefine>]
    public List<string> attrType = null!;
    public List<int> attrNumber = null!;
    public int aciton;
    public int range;
    public List<int> status_rate = null!;
    public List<int> value2 = null!;
    public int vanish;
    public string icon = "";
    public List<int> eff_id = null!;
    public List<int> eff_loc = null!;
    public int overlap_limit;
    public List<int> overlap_value = null!;
    public int group;
}
