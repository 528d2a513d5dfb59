namespace Tables;

/// <summary>Alliance member ranks.</summary>
public class AllianceMemberDefine
{
    public int ID;
    public int l_nameID;
    public int lv;
    public int researchersLimit;
    public string icon = "";
}
