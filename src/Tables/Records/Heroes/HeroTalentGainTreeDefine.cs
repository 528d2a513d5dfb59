namespace Tables;

/// <summary>Talent tree nodes per talent and level.</summary>
[TwoKeys]
public class HeroTalentGainTreeDefine
{
    public int ID; // talent; first key
    public int level; // second key
    public int gainTree;
    public int seat_rank;
    public List<string> pre_id = null!; // talent id and a level joined by "*"
    public int score;
    public int dotType;
    public string icon = "";
    public int nameID; // text id
    public int descID; // text id
    public int battleSkillID;
    public List<string> attrType = null!; // attribute id and an amount joined by "*"
}
