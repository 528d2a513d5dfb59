namespace Tables;

/// <summary>Troop skill texts and icon with the counter-relations shown in the training window.</summary>
public class TroopSkillDefine
{
    public int ID;
    public int l_skillID;
    public int tipsID;
    public string skillIcon = "";
    [Parts("type*thousandths")]
    public List<string> restraintCofig = null!;
}
