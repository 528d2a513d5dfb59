/*
 * Describes one civilisation per row: its hero, bonuses and featured troops, and the texts,
 * colours, images and music that present it. Main-task rewards and guide dialogs refer to these
 * rows by id, so renumbering a civilisation means changing those tables too.
 */
namespace Tables;

/// <summary>One row per civilisation.</summary>
public class ChooseInfluenceDefine
{
    public int id; // the civilisation
    /// <summary>
    /// Colour columns take # with 3, 6 or 8 hexadecimal digits, such as #f80 or #ff8800; other
    /// lengths are refused.
    /// </summary>
    [Colour]
    public string civilizationColour = "";
    [Sprite]
    public string icon = "";
    [Refers<HeroDefine>]
    public int hero;
    public string feature_background = "";
    /// <summary>
    /// An entry 5*10 gives attribute 5 the amount 10, and Signed lets the amount fall below 0.
    /// </summary>
    [Parts("attribute*amount")]
    [Refers<BuffTypeDefine>]
    [Signed]
    public List<string> add = null!;
    public int l_civilizationID;
    public int l_addNameID;
    public int l_addDesID;
    [Signed]
    public List<int> addData = null!;
    [Refers<TroopDefine>]
    public List<int> featureArms = null!;
    [Skeleton]
    public string heroRes = "";
    [Colour]
    public string herotitleColour = "";
    [Colour]
    public string heronameColour = "";
    [Sprite]
    public string civilizationMark = "";
    [Colour]
    public string markColour = "";
    [Sprite]
    public string cityShow = "";
    [Sprite]
    public string featureArmsShow = "";
    public string shading = "";
    [Colour]
    public string floorColour = "";
    public int ifShow;
    public int ifLock;
    public int hospitalMark;
    [Sound]
    public string bgm = "";
    [Sprite]
    public string playerImg = "";
    public int armsName;
    public int aboutOffset;
    public string name = "";
    public string introduce = "";
    public int feature;
    public List<int> feature_icon = null!;
    public List<int> feature_arm_title = null!;
    public List<int> feature_arm_introduce = null!;
    public int feature_arm_icon;
    public List<string> function_icon = null!;
    public List<int> feature_battle_buff = null!;
    public List<int> feature_economy_buff = null!;
    [Sprite]
    public string campIcon = "";
    public int l_CV;
    public int firstReward;
    /// <summary>
    /// Coordinates may be negative here, which number columns without Signed may not be.
    /// </summary>
    [Signed]
    public List<int> heroCoords = null!;
}
