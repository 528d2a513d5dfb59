/*
 * Describes the talent kinds that HeroDefine.talent and HeroTalentGainTreeDefine.gainTree refer
 * to, mainly through texts and icons.
 */
namespace Tables;

/// <summary>Talent kinds.</summary>
public class HeroTalentTypeDefine
{
    public int ID;
    public int l_talentID;
    [Among(1, 2, 3)]
    public int type;
    [Sprite]
    public string icon = "";
    [Sprite]
    public string equipIcon = "";
    [Sprite]
    public string icon1 = "";
    public int l_tipsID;
    [Template]
    public string prefabricate = "";
}
