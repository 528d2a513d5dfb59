namespace Tables;

/// <summary>Troop skill texts and icon with the counter-relations shown in the training window.</summary>
public class TroopSkillDefine
{
    public int ID;
    public int l_skillID;
    [Refers<HelpTipsDefine>]
    public int tipsID;
    [Sprite]
    public string skillIcon = "";
    [Parts("type*thousandths")]
    [Among(1, 2, 3, 4, 5, Part = 0)]
    public List<string> restraintCofig = null!;
}
