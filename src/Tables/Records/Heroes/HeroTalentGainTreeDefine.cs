namespace Tables;

/// <summary>Talent tree nodes per talent and level.</summary>
[TwoKeys]
public class HeroTalentGainTreeDefine
{
    public int ID; // talent; first key
    public int level; // second key
    public int gainTree;
    public int seat_rank;
    [Parts("talent*level")]
    public List<string> pre_id = null!;
    public int score;
    public int dotType;
    public string icon = "";
    public int nameID; // text id
    public int descID; // text id
    public int battleSkillID;
    [Parts("attribute*amount")]
    public List<string> attrType = null!;
}
