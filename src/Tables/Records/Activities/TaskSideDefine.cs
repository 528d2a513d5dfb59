namespace Tables;

/// <summary>Side tasks.</summary>
[TwoKeys]
public class TaskSideDefine
{
    public int group1; // first key; tasks arrive with the key group1 × 10000 + id
    public int id; // second key
    public int l_nameId;
    public int l_desc;
    public int type;
    public int param1;
    public int param2;
    public int param3;
    public int require;
    public int rewardGroup;
    public int showLevelReq;
    public int showBuildingReq;
    public int group2;
    public int order;
    public string iconImg = "";
}
