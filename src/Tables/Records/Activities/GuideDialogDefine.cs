namespace Tables;

/// <summary>Guide dialog lines.</summary>
public class GuideDialogDefine
{
    public int ID;
    public int group;
    public int step;
    public int l_dialogText;
    public string model = "";
    public string npcName = ""; // the speaker's name text id, or several text ids joined by "|", one per civilization
    public List<string> npcAgeModel = null!;
    public int delay;
    public int dialogEvent;
    public string modelPos = "";
    public int modelMirror;
    public List<int> languageSet = null!;
    public List<string> soundClient = null!;
    public string sound = "";
    public List<int> civilization = null!;
    public List<string> heroSound = null!;
}
