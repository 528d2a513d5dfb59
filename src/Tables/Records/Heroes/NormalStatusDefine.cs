namespace Tables;

/// <summary>City and map statuses (buffs) grouped by kind.</summary>
public class NormalStatusDefine
{
    public int id;
    public int group;
    [Text]
    public int group_nameid;
    [Text]
    public int group_desid;
    [Sprite]
    public string group_icon = "";
    public List<int> nomal_buff = null!;
    public List<int> battle_buff = null!;
    [Refers<NormalStatusSeriesDefine>]
    public int series;
    public int overlay;
    public int time;
    [Parts("attribute*amount")]
    [Refers<BuffTypeDefine>]
    [Signed]
    public List<string> attr = null!;
    [Sprite]
    public string icon = "";
    [Template]
    public string effect = "";
    [Text(Entry = 0)]
    public List<string> introduction = null!; // the first entry a text id, the rest its arguments
    [Text(Entry = 0)]
    public List<string> tipName = null!; // text id followed by up to three arguments
    [Refers<ItemDefine>]
    public int item;
    [Sprite]
    public string tagIcon = "";
}
