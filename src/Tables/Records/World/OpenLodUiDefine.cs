namespace Tables;

/// <summary>
/// Main-interface modules and which camera levels and window states show them, with animators, guide stage and age update.
/// </summary>
[Numbered]
public class OpenLodUiDefine
{
    public int ID;
    public string uiName = "";
    public string uiId = "";
    public int City;
    public int Tactical;
    public int TacticsToStrategy_1;
    public int TacticsToStrategy_2;
    public int Strategic;
    public int NationWide;
    public int Continental;
    public int openWinDefault;
    public int openWinCreateTroops;
    public int openWinSearch;
    public int openWinNpcDialog;
    public string Animator = "";
    public int guideStage;
    public string unArbAnimator = "";
    public int ageUpdate;
}
