namespace Tables;

/// <summary>Function-guide steps, as GuideDefine plus cancel and start-next flags.</summary>
public class GuideExDefine
{
    public int ID; // stage s starts at id s × 100 + 1 and steps through id + 1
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
    public int guideCancel;
    public int guideStartNext;
}
