namespace Tables;

/// <summary>Attribute (buff) kinds.</summary>
public class BuffTypeDefine
{
    public int buff_id;
    [Text(Entry = 0)]
    public List<string> title = null!; // text id followed by format arguments
    [Text(Entry = 0)]
    public List<string> desc = null!;
    [Among(1, 2)]
    public int buff_type;
    [Among(1, 2)]
    public int number_percent; // 2 = the value is stored in thousandths and shown as a percentage
    [Sprite]
    public string icon = "";
    public int display_order;
}
