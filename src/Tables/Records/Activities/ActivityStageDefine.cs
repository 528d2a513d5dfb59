namespace Tables;

/// <summary>Stages of a staged activity.</summary>
public class ActivityStageDefine
{
    public int id;
    public int stageid;
    public int delay;
    public int duration;
    public int time_show;
    [Sprite]
    public string icon = "";
    [Refers<RankingDefine>]
    [Refers<ActivityRankDefine>]
    public int rankid;
    [Text]
    public int desc; // text id of the stage's description
    [Text]
    public int tips; // text id of the stage help
    [Refers<ActivityTaskDefine>(nameof(ActivityTaskDefine.group))]
    [Once]
    public List<int> taskgroup = null!;
}
