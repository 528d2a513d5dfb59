namespace Tables;

/// <summary>One row per civilisation.</summary>
public class ChooseInfluenceDefine
{
    public int id; // the civilisation
    [Colour]
    public string civilizationColour = "";
    public string icon = "";
    public int hero;
    public string feature_background = "";
    [Parts("attribute*amount")]
    public List<string> add = null!;
    public int l_civilizationID;
    public int l_addNameID;
    public int l_addDesID;
    public List<int> addData = null!;
    public List<int> featureArms = null!;
    public string heroRes = "";
    [Colour]
    public string herotitleColour = "";
    [Colour]
    public string heronameColour = "";
    public string civilizationMark = "";
    [Colour]
    public string markColour = "";
    public string cityShow = "";
    public string featureArmsShow = "";
    public string shading = "";
    [Colour]
    public string floorColour = "";
    public int ifShow;
    public int ifLock;
    public int hospitalMark;
    public string bgm = "";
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
    public string campIcon = "";
    public int l_CV;
    public int firstReward;
    public List<int> heroCoords = null!;
}
