namespace Tables;

/// <summary>Guide dialog lines.</summary>
public class GuideDialogDefine
{
    public int ID;
    public int group;
    public int step;
    public int l_dialogText;
    [Skeleton(Like = "^(?!1$).*")]
    public string model = "";
    [Text]
    public string npcName = ""; // the speaker's name text id, or several text ids joined by "|", one per civilization
    [Skeleton]
    public List<string> npcAgeModel = null!;
    public int delay;
    [Member("DialogEvent")]
    public int dialogEvent;
    [Among(1, 2)]
    public string modelPos = "";
    public int modelMirror;
    public List<int> languageSet = null!;
    public List<string> soundClient = null!;
    [Sound]
    public string sound = "";
    [Refers<ChooseInfluenceDefine>]
    public List<int> civilization = null!;
    public List<string> heroSound = null!;
}
