namespace Tables;

/// <summary>
/// The troops and two heroes (id, star, level, awakening, four skill levels) of a monster, with troop attribute types and values.
/// </summary>
public class WorldMonsterTroopsDefine
{
    public int ID;
    [Refers<WorldMonsterTroopsAttrDefine>]
    public int troopsId;
    [Refers<HeroDefine>]
    public int heroID1;
    public int hero1Star;
    public int heroLevel1;
    public int hero1AwakenSkill;
    public int hero1SkillLevel1;
    public int hero1SkillLevel2;
    public int hero1SkillLevel3;
    public int hero1SkillLevel4;
    [Refers<HeroDefine>]
    public int heroID2;
    public int hero2Star;
    public int heroLevel2;
    public int hero2AwakenSkill;
    public int hero2SkillLevel1;
    public int hero2SkillLevel2;
    public int hero2SkillLevel3;
    public int hero2SkillLevel4;
    public List<int> troopsAttrTypes = null!;
    public List<int> troopsAttrDatas = null!;
}
