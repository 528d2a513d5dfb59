namespace Tables;

/// <summary>One row per hero (captain).</summary>
public class HeroDefine
{
    public int hero_id;
    public int l_nameID;
    public int hero_type;
    public int country;
    public int l_appellationID;
    public List<int> hero_tag = null!;
    public int initStar;
    public int star;
    public int hero_quality;
    public int hero_debris;
    public int hero_debris_num;
    public int hero_debris_num2;
    public int exchange;
    public string heroScene = "";
    public List<int> l_heroLanguage = null!;
    public List<int> dialogue_position = null!;
    public int score;
    public List<string> unlocking = null!;
    public List<string> show = null!;
    public int l_desID;
    public int normal_skills_group;
    public int counteratk_skills_group;
    public int anger_skills_group;
    public List<int> passive_skills_group = null!;
    public int manual_skills_group;
    public List<int> skill = null!;
    public int awakening_skills;
    public int awakening_skills_replace;
    public List<int> talent = null!;
    public int listDisplay;
    public string heroIcon = "";
    public int action_type;
    public string heroModel = "";
    public int flyingsoldier;
    public List<string> eff_trigger = null!;
    public List<string> eff_shift = null!;
    public List<int> ballistic_id = null!;
    public string heroAction = "";
    public string voiceOpening = "";
    [Parts("number")]
    public string voiceDuration0 = "";
    public string voiceSelect = "";
    public string voiceMove = "";
    public string voiceDialog1 = "";
    [Parts("number")]
    public string voiceDuration1 = "";
    public string voiceDialog2 = "";
    [Parts("number")]
    public string voiceDuration2 = "";
    public string voiceDialog3 = "";
    [Parts("number")]
    public string voiceDuration3 = "";
    public string attachEffects = ""; // bone name and an effect asset name joined by ":", separated by "|"
    public string VoiceName = "";
    public string extraMaterials = ""; // material names separated by ","
    public int modelPosX;
    public int modelPosY;
    public int modelScale;
}
