namespace Tables;

/// <summary>Talent kinds.</summary>
public class HeroTalentTypeDefine
{
    public int ID;
    public int l_talentID;
    public int type;
    public string icon = "";
    public string equipIcon = "";
    public string icon1 = "";
    public int l_tipsID;
    public string prefabricate = "";
}
