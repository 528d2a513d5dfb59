namespace Tables;

/// <summary>Battle effects of a skill.</summary>
public class EffectInfoDefine
{
    [Refers<HeroSkillDefine>]
    public int skillID; // looked up by skill id ÷ 100
    [Template]
    public string effectID = "";
    public int endTime;
    public int key;
    public string effectLocation = "";
    [Template]
    public string effectArea = "";
    public int radius;
    [Sound]
    public string sound = "";
}
