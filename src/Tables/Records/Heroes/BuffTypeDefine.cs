namespace Tables;

/// <summary>Attribute (buff) kinds.</summary>
public class BuffTypeDefine
{
    public int buff_id;
    public List<string> title = null!; // text id followed by format arguments
    public List<string> desc = null!;
    public int buff_type;
    public int number_percent; // 2 = the value is stored in thousandths and shown as a percentage
    public string icon = "";
    public int display_order;
}
