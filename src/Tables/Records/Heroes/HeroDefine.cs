/*
 * Collects the fixed data of a hero: quality, fragments, skills, talents, models and voices. The
 * row holds no logic and mostly points elsewhere, with skill ids leading to HeroSkillDefine,
 * talent ids to HeroTalentTypeDefine and item ids to ItemDefine. Visual and sound columns hold
 * asset names as text.
 */
namespace Tables;

/// <summary>One row per hero (captain).</summary>
public class HeroDefine
{
    public int hero_id;
    public int l_nameID;
    public int hero_type;
    /// <summary>
    /// Uses the same ChooseInfluenceDefine ids as CityModelDataDefine.civType.
    /// </summary>
    [Refers<ChooseInfluenceDefine>]
    public int country;
    public int l_appellationID;
    public List<int> hero_tag = null!;
    public int initStar;
    public int star;
    /// <summary>
    /// Matches a column that repeats for each star, so a star is needed as well to find one row:
    /// quality 3 at star 2 leads to key 3002 in HeroStarupDefine.
    /// </summary>
    [Refers<HeroStarupDefine>(nameof(HeroStarupDefine.hero_quality))]
    public int hero_quality;
    [Refers<ItemDefine>]
    public int hero_debris;
    public int hero_debris_num;
    public int hero_debris_num2;
    [Refers<ItemDefine>]
    public int exchange;
    [Sprite]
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
    /// <summary>
    /// Holds HeroSkillDefine ids, while the skills_group columns above declare no table that they
    /// refer to.
    /// </summary>
    [Refers<HeroSkillDefine>]
    public List<int> skill = null!;
    [Refers<HeroSkillDefine>]
    public int awakening_skills;
    public int awakening_skills_replace;
    [Refers<HeroTalentTypeDefine>]
    public List<int> talent = null!;
    public int listDisplay;
    [Sprite]
    public string heroIcon = "";
    public int action_type;
    [Skeleton]
    public string heroModel = "";
    public int flyingsoldier;
    public List<string> eff_trigger = null!;
    public List<string> eff_shift = null!;
    public List<int> ballistic_id = null!;
    [Template]
    public string heroAction = "";
    [Sound]
    public string voiceOpening = "";
    /// <summary>
    /// Stored as text but marked as a number, so a reader has to parse it; the other voiceDuration
    /// columns have the same form.
    /// </summary>
    [Parts("number")]
    public string voiceDuration0 = "";
    [Sound]
    public string voiceSelect = "";
    [Sound]
    public string voiceMove = "";
    [Sound]
    public string voiceDialog1 = "";
    [Parts("number")]
    public string voiceDuration1 = "";
    [Sound]
    public string voiceDialog2 = "";
    [Parts("number")]
    public string voiceDuration2 = "";
    [Sound]
    public string voiceDialog3 = "";
    [Parts("number")]
    public string voiceDuration3 = "";
    /// <summary>
    /// The pattern takes what follows the last colon, so the entry "head:fx_glow" yields the asset
    /// name fx_glow.
    /// </summary>
    [Template(Like = "[^:]+$")]
    public string attachEffects = ""; // bone name and an effect asset name joined by ":", separated by "|"
    public string VoiceName = "";
    public string extraMaterials = ""; // material names separated by ","
    /// <summary>
    /// May be negative, as may modelPosY; modelScale carries no such mark.
    /// </summary>
    [Signed]
    public int modelPosX;
    [Signed]
    public int modelPosY;
    public int modelScale;
}
