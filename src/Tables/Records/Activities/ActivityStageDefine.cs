namespace Tables;

/// <summary>Stages of a staged activity.</summary>
public class ActivityStageDefine
{
    public int id;
    public int stageid;
    public int delay;
    public int duration;
    public int time_show;
    public string icon = "";
    public int rankid;
    public int desc; // text id of the stage's description
    public int tips; // text id of the stage help
    public List<int> taskgroup = null!;
}
