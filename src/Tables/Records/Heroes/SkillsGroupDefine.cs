/*
 * Leads from a hero skill and its level to the battle skills in SkillsDefine.
 */
namespace Tables;

/// <summary>Skill groups per skill and level.</summary>
public class SkillsGroupDefine : IComputedKey
{
    public int skillID;
    [Refers<HeroSkillDefine>]
    public int id;
    public int lv;
    [Refers<SkillsDefine>]
    public List<int> skills = null!;
    public int power;
    public string name = "";
    public string icon = "";
    public string des = "";
    public List<int> preview = null!;
    public string short_description = "";

    /// <summary>
    /// Skill 1002 at level 3 gives 1002003; the key uses id and lv, and skillID plays no part.
    /// </summary>
    int IComputedKey.Key => (id * 1000) + lv;
}
