namespace Tables;

/// <summary>Daily tasks per age.</summary>
[TwoKeys]
public class TaskDailyDefine
{
    public int age; // first key; tasks arrive with the key age × 10000000 + id
    public int id; // second key
    public int l_nameId;
    public int l_desc;
    public int type;
    public int param1;
    public int param2;
    public int param3;
    public List<int> param4 = null!;
    public int require;
    public int reward;
    public int order;
    public string iconImg = "";
    public int score;
}
