namespace Tables;

/// <summary>City and map statuses (buffs) grouped by kind.</summary>
public class NormalStatusDefine
{
    public int id;
    public int group;
    public int group_nameid; // text id
    public int group_desid; // text id
    public string group_icon = "";
    public List<int> nomal_buff = null!;
    public List<int> battle_buff = null!;
    public int series;
    public int overlay;
    public int time;
    [Parts("attribute*amount")]
    public List<string> attr = null!;
    public string icon = "";
    public string effect = "";
    public List<string> introduction = null!; // the first entry a text id, the rest its arguments
    public List<string> tipName = null!; // text id followed by up to three arguments
    public int item;
    public string tagIcon = "";
}
