namespace Tables;

/// <summary>Skill groups per skill and level.</summary>
public class SkillsGroupDefine
{
    public int skillID;
    public int id;
    public int lv;
    public List<int> skills = null!;
    public int power;
    public string name = "";
    public string icon = "";
    public string des = "";
    public List<int> preview = null!;
    public string short_description = "";
}
