/*
 * Holds the display side of a skill: its texts, icon, sound and the values of up to four effects.
 * HeroDefine lists these ids, and SkillsGroupDefine leads from them to the battle rows in
 * SkillsDefine.
 */
namespace Tables;

/// <summary>One row per hero skill and level.</summary>
public class HeroSkillDefine
{
    /// <summary>
    /// The division drops the last two digits, so battle skill 100203 leads to row 1002.
    /// </summary>
    public int ID; // battle effects look it up by the battle skill id ÷ 100
    public int l_nameID;
    public int type;
    public int l_typeID;
    public int anger;
    public int open;
    public int l_openID;
    /// <summary>
    /// Points at another row of this same table.
    /// </summary>
    [Refers<HeroSkillDefine>]
    public int awakenEnhance;
    [Sprite]
    public string icon = "";
    public int levelUpCostItem;
    public int l_mesID;
    /// <summary>
    /// Entries are text that must parse as numbers and may be negative; the three lists below
    /// follow the same form.
    /// </summary>
    [Parts("number")]
    [Signed]
    public List<string> lvEffectDate1 = null!;
    public int l_lvEffect1;
    [Parts("number")]
    [Signed]
    public List<string> lvEffectDate2 = null!;
    public int l_lvEffect2;
    [Parts("number")]
    [Signed]
    public List<string> lvEffectDate3 = null!;
    public int l_lvEffect3;
    [Parts("number")]
    [Signed]
    public List<string> lvEffectDate4 = null!;
    public int l_lvEffect4;
    [Template]
    public string armyEffect = "";
    [Sound]
    public string sound = "";
}
