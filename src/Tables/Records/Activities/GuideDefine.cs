namespace Tables;

/// <summary>Novice-guide steps.</summary>
public class GuideDefine
{
    public int ID;
    public int stage;
    public int step;
    public string trigger = "";
    public int uiId;
    public int uiType;
    public string path = "";
    public int listIndex;
    public int findWay;
    public string guideNode = "";
    public int guideNodeType;
    public string guideEffectPos = "";
    public int guideArrowhead;
    public int guideDialog;
    public int l_guideTipsID;
    public List<int> showUi = null!;
    public int guideTipsPos;
    public List<int> languageSet = null!;
    public List<string> soundClient = null!;
    public string sound = "";
    public List<int> civilization = null!;
    public List<string> heroSound = null!;
    public int guideArena;
}
