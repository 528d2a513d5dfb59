namespace Tables;

/// <summary>Battle effects of a skill.</summary>
public class EffectInfoDefine
{
    public int skillID; // looked up by skill id ÷ 100
    public string effectID = "";
    public int endTime;
    public int key;
    public string effectLocation = "";
    public string effectArea = "";
    public int radius;
    public string sound = "";
}
