namespace Tables;

/// <summary>One row per technology and level.</summary>
public class ScienceDefine
{
    public int clientid; // type × 100 + (type ÷ 100) × 100000 + level (integer division)
    public int id;
    public int lv;
    public int name; // text id
    public int desc;
    public int index;
    [Parts("science*level")]
    public List<string> request_science = null!;
    public int request_college_lv;
    public int I_function;
    [Parts("attribute*amount")]
    public List<string> buffType = null!;
    public int I_buffDesID;
    public string I_buffDesNum = "";
    public int power;
    [Price]
    public List<string> resource_cost = null!;
    public int time;
    public string icon = "";
    public int columns;
    public int location;
}
