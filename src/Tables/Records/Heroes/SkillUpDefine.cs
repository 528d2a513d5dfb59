namespace Tables;

/// <summary>Skill level-up costs per hero quality and times.</summary>
public class SkillUpDefine : IComputedKey
{
    public int ID; // quality × 1000 + number of skill level-ups already made (sum of the hero's skill levels minus its number of skills)
    public int hero_quality;
    public int times;
    public int neednum;
    public int active_technique_lv;
    public int awakening;

    int IComputedKey.Key => (hero_quality * 1000) + times;
}
