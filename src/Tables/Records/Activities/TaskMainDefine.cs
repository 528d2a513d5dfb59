namespace Tables;

/// <summary>Main (chapter) tasks.</summary>
public class TaskMainDefine
{
    public int id;
    public int l_nameId;
    public int l_desc;
    public int type;
    public int param1;
    public int param2;
    public int param3;
    public int require;
    [Parts("civilisation*group")]
    public List<string> civilizationRewardGroup = null!;
    public int rewardGroup;
    public string iconImg = "";
}
